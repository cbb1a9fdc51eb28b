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
// Lives on when the process ends, since patterns hold components of every kind.
All& templates = *new All;

// The XML of a template, or nothing.
std::optional<std::string> FindText(const std::string& path) {
    if (Files::StaysBelow(path))
        if (std::optional<std::string> text = Files::Read(Assets::Folder() / (path + ".xml"))) return text;
    for (const Family& family : templates.families)
        if (path.starts_with(family.prefix))
            if (std::string text = family.maker(path); !text.empty()) return text;
    return {};
}

}  // namespace

Object& Templates::Pattern(const std::string& path) {
    if (const auto found = templates.patterns.find(path); found != templates.patterns.end()) {
        if (!found->second) throw TemplateError("template " + path + " refers to itself");
        return *found->second;
    }
    std::optional<std::string> text = FindText(path);
    if (!text) throw TemplateError("no template " + path);
    const std::unique_ptr<XmlFile> file = XmlFile::Parse(path + ".xml", std::move(*text));
    templates.patterns[path] = nullptr;
    try {
        return *(templates.patterns[path] = TemplateReader::Read(*file, path.substr(path.rfind('/') + 1)));
    } catch (...) {
        templates.patterns.erase(path);
        throw;
    }
}

bool Templates::Exists(const std::string& path) { return templates.patterns.contains(path) || FindText(path).has_value(); }

void Templates::Generate(const std::string& prefix, std::function<std::string(const std::string& path)> maker) {
    templates.families.push_back({prefix, std::move(maker)});
}

void Templates::Clear() {
    templates.patterns.clear();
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
