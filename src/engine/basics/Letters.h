// Texts as the letters that one sees and counts, and back.
#pragma once

#include <string>
#include <string_view>

// Empty when the text is no valid UTF-8.
std::u32string ToLetters(std::string_view text);
std::string ToText(std::u32string_view letters);
