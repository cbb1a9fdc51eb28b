// The game's XML files: templates, clips, effects and styles. Each can say in which line something is wrong.
#pragma once

#include <functional>
#include <memory>
#include <string>

#include <pugixml.hpp>

struct XmlFile {
    std::string name;  // as errors call it
    std::string text;
    pugi::xml_document xml;

    // By its path below assets/, without the ending, or from a family that is generated; null when there is neither.
    // Throws TemplateError when it is broken.
    static std::unique_ptr<XmlFile> Open(const std::string& path);
    static bool Exists(const std::string& path);
    // The maker gives the text of any path with this prefix that has no file; an empty one means that there is none.
    static void Generate(const std::string& prefix, std::function<std::string(const std::string& path)> maker);

    pugi::xml_node Root() const { return xml.document_element(); }
    [[noreturn]] void Fail(std::ptrdiff_t offset, const std::string& what) const;
    [[noreturn]] void Fail(pugi::xml_node node, const std::string& what) const { Fail(node.offset_debug(), what); }
};
