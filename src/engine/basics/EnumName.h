// The names of enumerators as written in their source, for clips and files that are called like them.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

template <auto Value>
constexpr std::string_view EnumeratorName() {
    // Ends with "[Value = EAudioClip::Chill]", or with "[Value = (EAudioClip)200]" where no enumerator has that number.
    std::string_view name = __PRETTY_FUNCTION__;
    constexpr std::string_view kStart = "Value = ";
    name.remove_prefix(name.find(kStart) + kStart.size());
    name.remove_suffix(1);
    return name[0] == '(' ? "" : name.substr(name.rfind(':') + 1);
}

template <class Enum, int... Values>
std::vector<std::string> EnumeratorNames(std::integer_sequence<int, Values...>) {
    return {std::string(EnumeratorName<static_cast<Enum>(Values)>())...};
}

// Empty for a number that is none of the enumerators. They are found from 0 to 255.
template <class Enum>
const char* EnumName(Enum value) {
    static const std::vector<std::string> names = EnumeratorNames<Enum>(std::make_integer_sequence<int, 256>());
    const auto number = static_cast<size_t>(value);
    return number < names.size() ? names[number].c_str() : "";
}
