// What another player wrote, made safe for a label: tags and text keys show as they were typed, line breaks become
// blanks, and what goes beyond `mostLetters` is cut off with an ellipsis.
#pragma once

#include <string>

constexpr size_t kMostNameLetters = 24;

std::string PlayerText(const std::string& written, size_t mostLetters = kMostNameLetters);
