// A number from its text, which has a point in every language.
#pragma once

#include <charconv>
#include <cmath>
#include <concepts>
#include <string_view>

// False, and the number stays, unless all of the text is one. Infinity is none.
template <class Number>
bool ReadNumber(std::string_view text, Number& number) {
    Number read{};
    const char* end = text.data() + text.size();
    const auto [stopped, fault] = std::from_chars(text.data(), end, read);
    if (fault != std::errc() || stopped != end) return false;
    if constexpr (std::floating_point<Number>)
        if (!std::isfinite(read)) return false;
    number = read;
    return true;
}
