#include "shared/Languages.h"

#include <algorithm>

static constexpr int kEnglish = 10;

const Language& Language::Of(int number) {
    const auto* found = std::ranges::find(kLanguages, number, &Language::number);
    return found == kLanguages.end() ? Of(kEnglish) : *found;
}

const Language& Language::OfDevice(std::string_view code) {
    const auto* found = std::ranges::find_if(
        kLanguages, [code](const Language& one) { return !code.empty() && one.code.starts_with(code); });
    return found == kLanguages.end() ? Of(kEnglish) : *found;
}

std::vector<const Language*> Language::By(int Language::*place) {
    std::vector<const Language*> all;
    for (const Language& one : kLanguages) all.push_back(&one);
    std::ranges::sort(all, {}, [place](const Language* one) { return one->*place; });
    return all;
}
