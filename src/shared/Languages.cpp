/*
 * Finds languages by number or locale and lists them in a chosen order. Results point into the
 * constant table kLanguages, so they stay valid and nobody frees them.
 */
#include "shared/Languages.h"

#include <algorithm>
#include <string>

#include "engine/basics/Split.h"

static constexpr int kEnglish = 10;

// The table must keep its line for English, or an unknown number would make this call itself
// without end.
const Language& Language::Of(int number) {
    const auto* found = std::ranges::find(kLanguages, number, &Language::number);
    return found == kLanguages.end() ? Of(kEnglish) : *found;
}

// Without the country: "de" of "de_AT.UTF-8".
static std::string BareCode(std::string_view locale) {
    std::string code(locale.substr(0, locale.find_first_of("_-.@")));
    for (char& letter : code)
        if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
    return code;
}

// Both sides lose their country, so "zh_TW" finds "zh-cn".
const Language* Language::Find(std::string_view locale) {
    const auto* found =
        std::ranges::find(kLanguages, BareCode(locale), [](const Language& one) { return BareCode(one.code); });
    return found == kLanguages.end() ? nullptr : found;
}

const Language& Language::OfDevice(std::string_view locales) {
    for (const std::string& locale : Split(locales, ':'))
        if (const Language* found = Find(locale)) return *found;
    return Of(kEnglish);
}

// The argument names the field to sort by, such as &Language::inChat.
std::vector<const Language*> Language::By(int Language::*place) {
    std::vector<const Language*> all;
    for (const Language& one : kLanguages) all.push_back(&one);
    std::ranges::sort(all, {}, [place](const Language* one) { return one->*place; });
    return all;
}
