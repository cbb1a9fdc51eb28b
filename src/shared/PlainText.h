// Plain text in pieces: lists and sheets, numbers, and marks that stand for other words.
#pragma once

#include <charconv>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

// The pieces between a sign, empty ones too.
inline std::vector<std::string> Split(const std::string& text, char by) {
    std::vector<std::string> pieces;
    std::istringstream from(text);
    for (std::string piece; std::getline(from, piece, by);) pieces.push_back(piece);
    return pieces;
}

// False, and the number stays, unless all of the text is one. Numbers have a point in every language.
template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
    Number read{};
    const char* end = text.data() + text.size();
    const auto [stopped, fault] = std::from_chars(text.data(), end, read);
    if (fault != std::errc() || stopped != end) return false;
    number = read;
    return true;
}

inline void Replace(std::string& text, std::string_view what, std::string_view by) {
    for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
}

// Nothing that could be read: no letters, or only blanks, also those of Japanese keyboards.
inline bool IsBlank(std::string text) {
    for (const char* blank : {" ", "\u3000"}) Replace(text, blank, "");
    return text.empty();
}
