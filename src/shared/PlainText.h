// Plain text, and marks in it that stand for other words.
#pragma once

#include <string>
#include <string_view>

inline void Replace(std::string& text, std::string_view what, std::string_view by) {
    for (size_t at = text.find(what); at != text.npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
}

// Nothing that could be read: no letters, or only blanks, also those of Japanese keyboards.
inline bool IsBlank(std::string text) {
    for (const char* blank : {" ", "\u3000"}) Replace(text, blank, "");
    return text.empty();
}
