// Texts from patterns such as "{0:N0}". Patterns come from language files that the server extends, so a bad one never
// fails: what can't be understood is shown as it stands. The result never depends on the machine's locale.
//
//     Format("{0:N0} / {1:0.#}%", iron, percent)   "12,500 / 33.3%"
//
// Styles: N2 (thousands in groups), F2 (fixed places), D2 (leading zeros), 0.## and 0000 (places that may or must
// show). Without a style floats show seven digits, with an exponent where it is shorter.
#pragma once

#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

// One value to be written: a number, a flag or a text.
class FormatArgument {
public:
    template <class T>
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T> || std::convertible_to<const T&, std::string_view>)
        FormatArgument(const T& value) {
        if constexpr (std::is_same_v<T, bool>) kind = Kind::Text, text = value ? "True" : "False";
        else if constexpr (std::is_same_v<T, char>) kind = Kind::Text, text = {&value, 1};
        else if constexpr (std::is_same_v<T, float>) kind = Kind::Float, real = value;
        else if constexpr (std::is_floating_point_v<T>) kind = Kind::Double, real = value;
        else if constexpr (std::is_unsigned_v<T>) kind = Kind::Unsigned, integer = static_cast<long long>(value);
        else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>)
            kind = Kind::Integer, integer = static_cast<long long>(value);
        else if constexpr (std::is_pointer_v<T>) kind = Kind::Text, text = value ? value : "";
        else kind = Kind::Text, text = value;
    }

private:
    friend std::string FormatNumber(FormatArgument value, std::string_view style);

    enum class Kind { Text, Integer, Unsigned, Float, Double };
    Kind kind;
    std::string_view text;
    long long integer = 0;
    double real = 0;
};

// One value in a style such as "N0"; without one as Format writes "{0}".
std::string FormatNumber(FormatArgument value, std::string_view style = {});

std::string FormatAll(std::string_view pattern, std::initializer_list<FormatArgument> arguments);

template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
    return FormatAll(pattern, {FormatArgument(arguments)...});
}

std::string ConcatAll(std::initializer_list<FormatArgument> parts);

// The parts one after the other: Concat("level ", 3).
template <class... Parts>
std::string Concat(const Parts&... parts) {
    return ConcatAll({FormatArgument(parts)...});
}
