// A parsed XML file that can say in which line something is wrong.
#pragma once

#include <memory>
#include <string>

#include <pugixml.hpp>

struct XmlFile {
    std::string name;  // as errors call it
    std::string text;
    pugi::xml_document xml;

    // Throws TemplateError, as Fail does.
    static std::unique_ptr<XmlFile> Parse(std::string name, std::string text);
    pugi::xml_node Root() const { return xml.document_element(); }
    [[noreturn]] void Fail(std::ptrdiff_t offset, const std::string& what) const;
    [[noreturn]] void Fail(pugi::xml_node node, const std::string& what) const { Fail(node.offset_debug(), what); }
};
