// Plain text: numbers, and marks that stand for other words.
#pragma once

#include <charconv>
#include <string>
#include <string_view>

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
