/*
 * Finds templates by path, keeps each as a pattern and copies patterns into the world.
 * Templates::Pattern reads a path on first use, from a file or a family's maker, and then returns
 * the stored object. Instantiate by path logs a TemplateError and returns an empty reference.
 */
#include "engine/Templates.h"

#include "engine/Assets.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/TemplateReader.h"
#include "engine/World.h"
#include "engine/XmlFile.h"

namespace {

struct Family {
    std::string prefix;
    std::function<std::string(const std::string&)> maker;
};

struct All {
    std::map<std::string, std::unique_ptr<Object>, std::less<>> patterns;  // null while one is being read
    std::vector<Family> families;
};
// Made on first use, since sources announce their families before the program begins. It lives on when the process
// ends: patterns hold components of every kind.
All& Everything() {
    static All& all = *new All;
    return all;
}

// The XML of a template, or nothing.
std::optional<std::string> FindText(const std::string& path) {
    // A file wins over a generated text. Families are asked in the order in which they were added,
    // and an empty text passes the question on.
    if (Files::StaysBelow(path))
        if (std::optional<std::string> text = Files::Read(Assets::Folder() / (path + ".xml"))) return text;
    for (const Family& family : Everything().families)
        if (path.starts_with(family.prefix))
            if (std::string text = family.maker(path); !text.empty()) return text;
    return {};
}

}  // namespace

Object& Templates::Pattern(const std::string& path) {
    if (const auto found = Everything().patterns.find(path); found != Everything().patterns.end()) {
        if (!found->second) throw TemplateError("template " + path + " refers to itself");
        return *found->second;
    }
    std::optional<std::string> text = FindText(path);
    if (!text) throw TemplateError("no template " + path);
    const std::unique_ptr<XmlFile> file = XmlFile::Parse(path + ".xml", std::move(*text));
    // Marks the path as being read: if Read comes back to it through Pattern, the check above
    // throws instead of recursing without end.
    Everything().patterns[path] = nullptr;
    try {
        // The name is what follows the last slash. Without a slash npos + 1 wraps to 0 and the
        // whole path is taken.
        return *(Everything().patterns[path] = TemplateReader::Read(*file, path.substr(path.rfind('/') + 1)));
    } catch (...) {
        // A mark left behind would make later calls report a template that refers to itself.
        Everything().patterns.erase(path);
        throw;
    }
}

bool Templates::Exists(const std::string& path) { return Everything().patterns.contains(path) || FindText(path).has_value(); }

void Templates::Generate(const std::string& prefix, std::function<std::string(const std::string& path)> maker) {
    Everything().families.push_back({prefix, std::move(maker)});
}

void Templates::Clear() {
    // References from Pattern end here; the families stay.
    Everything().patterns.clear();
    TemplateReader::Forget();
}

Ref<Object> Instantiate(const std::string& path, Ref<Object> parent) {
    try {
        return World::Copy(Templates::Pattern(path), parent.Get());
    } catch (const TemplateError& error) {
        Log::Error(error.what());
        return {};
    }
}

Ref<Object> Instantiate(Ref<Object> original, Ref<Object> parent) { return World::Copy(*original, parent.Get()); }
