// Values as they are written in templates and clips: "12", "0.5 1", "#FFD75E", "Icons/Iron", "a, b, c".
#pragma once

#include <string>
#include <string_view>

#include "engine/basics/Fields.h"

// Fills a value from its text; false when the text is no such value. One number stands for all parts of a vector, and
// the elements of a list are separated by commas.
bool ReadFieldText(std::string_view text, void* value, const FieldType& type);

// The numbers in a text, separated by blanks or commas; false when something else stands between them.
bool ReadNumbers(std::string_view text, std::vector<float>& numbers);
