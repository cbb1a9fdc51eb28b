// The name of a type as written in its source, known without its definition.
#pragma once

#include <string_view>

template <class T>
constexpr std::string_view TypeName() {
    std::string_view name = __PRETTY_FUNCTION__;  // "… [with T = Outer::Name; …]"
    name.remove_prefix(name.find("T = ") + 4);
    name = name.substr(0, name.find_first_of(";]"));
    if (const size_t scope = name.rfind("::"); scope != name.npos) name.remove_prefix(scope + 2);
    return name;
}
