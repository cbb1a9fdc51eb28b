// What another player wrote, made safe to show.
#pragma once

#include <string>

constexpr size_t kMostNameLetters = 24;

// Line breaks become blanks, and what goes beyond `mostLetters` is cut off with an ellipsis.
std::string OneLine(const std::string& written, size_t mostLetters = kMostNameLetters);
// The same for a label: tags and text keys show as they were typed.
std::string PlayerText(const std::string& written, size_t mostLetters = kMostNameLetters);
// The same for the name of a captain. The server has only an English one for those who never chose theirs.
std::string CaptainText(const std::string& name);
