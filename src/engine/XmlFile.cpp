/*
 * Loads XML text with pugixml and turns a failed parse, or a text without an element, into a
 * TemplateError.
 */
#include "engine/XmlFile.h"

#include "engine/Templates.h"

std::unique_ptr<XmlFile> XmlFile::Parse(std::string name, std::string text) {
    auto file = std::make_unique<XmlFile>();
    file->name = std::move(name);
    file->text = std::move(text);
    const pugi::xml_parse_result result = file->xml.load_buffer(file->text.data(), file->text.size());
    if (!result) file->Fail(result.offset, result.description());
    if (!file->Root()) file->Fail(0, "no element");
    return file;
}

void XmlFile::Fail(std::ptrdiff_t offset, const std::string& what) const {
    const auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, std::ssize(text));
    throw TemplateError(name + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": " + what);
}
