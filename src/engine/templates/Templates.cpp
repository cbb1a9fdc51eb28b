/*
 * Keeps one pattern for each path, read from XML at its first use, and makes objects by copying
 * it. Pattern throws TemplateError, which the Instantiate that takes a path turns into a log entry
 * and an empty reference. A reference from Pattern holds until Clear, after which the next use
 * reads the XML afresh.
 */
#include "engine/templates/Templates.h"

#include "engine/basics/Log.h"
#include "engine/objects/World.h"
#include "engine/templates/TemplateReader.h"
#include "engine/templates/XmlFile.h"

// Null while one is being read. They live on when the process ends: they hold components of every kind.
static auto& Patterns() {
    static auto& patterns = *new std::map<std::string, std::unique_ptr<Object>>;
    return patterns;
}

Object& Templates::Pattern(const std::string& path) {
    if (const auto found = Patterns().find(path); found != Patterns().end()) {
        if (!found->second) throw TemplateError("template " + path + " refers to itself");
        return *found->second;
    }
    const std::unique_ptr<XmlFile> file = XmlFile::Open(path);
    if (!file) throw TemplateError("no template " + path);
    // Entered before reading, so that a nested call for the same path meets the null and throws
    // instead of recursing without end.
    Patterns()[path] = nullptr;
    try {
        // "Prefabs/UI/NoticePopup" gives the name "NoticePopup"; without a slash, npos + 1 wraps
        // to 0 and the whole path stays.
        return *(Patterns()[path] = TemplateReader::Read(*file, path.substr(path.rfind('/') + 1)));
    } catch (...) {
        // A null left behind would make the next attempt report a self-reference instead of the
        // real error.
        Patterns().erase(path);
        throw;
    }
}

bool Templates::Exists(const std::string& path) { return Patterns().contains(path) || XmlFile::Exists(path); }

void Templates::Generate(const std::string& prefix, std::function<std::string(const std::string& path)> maker) {
    XmlFile::Generate(prefix, std::move(maker));
}

void Templates::Clear() {
    Patterns().clear();
    TemplateReader::Forget();
}

Ref<Object> Instantiate(const std::string& path, Ref<Object> parent) {
    try {
        return World::Copy(Templates::Pattern(path), World::Lasting(parent, path));
    } catch (const TemplateError& error) {
        Log::Error(error.what());
        return {};
    }
}

Ref<Object> Instantiate(Ref<Object> original, Ref<Object> parent) {
    return World::Copy(*original, World::Lasting(parent, original->name));
}
