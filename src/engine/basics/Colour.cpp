#include "engine/basics/Colour.h"

#include <charconv>

namespace {

struct NamedColour {
    std::string_view name;
    uint32_t rgb;
};

// clang-format off
// Names stand for the game's own shades, which stay readable as small text on dark plates.
constexpr NamedColour kNames[] = {
    {"white", 0xffffff},  {"black", 0x000000}, {"red", 0xff5c78},    {"green", 0x5fe08a}, {"blue", 0x5cb8ff},
    {"yellow", 0xffd75e}, {"orange", 0xff9a3c}, {"cyan", 0x35e1e1},  {"aqua", 0x35e1e1},  {"teal", 0x1fc2c6},
    {"grey", 0x9db6cc},   {"gray", 0x9db6cc},  {"silver", 0xc3cdd6}, {"brown", 0xb9783f}, {"lime", 0xb6f05a},
    {"purple", 0xb98cff}, {"magenta", 0xff7ae0}, {"pink", 0xffb3be}, {"clear", 0x000000},
};
// clang-format on

Colour FromBytes(uint32_t rgba) {
    const auto part = [&](int shift) { return static_cast<float>(rgba >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

}  // namespace

std::optional<Colour> Colour::Parse(std::string_view text) {
    if (text.empty()) return {};
    if (text[0] != '#') {
        for (const auto& [name, rgb] : kNames)
            if (name == text) return name == "clear" ? Clear : FromBytes(rgb << 8 | 255);
        return {};
    }
    const std::string_view digits = text.substr(1);
    uint32_t value = 0;
    const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    if (fault != std::errc() || end != digits.data() + digits.size()) return {};
    if (digits.size() == 6) return FromBytes(value << 8 | 255);
    if (digits.size() == 8) return FromBytes(value);
    return {};
}
