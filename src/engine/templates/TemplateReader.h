// Builds the pattern of a template from its XML (Templates.h describes the format).
#pragma once

#include <memory>
#include <string>

#include "engine/objects/Object.h"

struct XmlFile;

class TemplateReader {
public:
    // Throws TemplateError. `name` is that of the root, unless it says another.
    static std::unique_ptr<Object> Read(const XmlFile& file, const std::string& name);
    // Blocks and styles are read once and kept until then.
    static void Forget();
};
