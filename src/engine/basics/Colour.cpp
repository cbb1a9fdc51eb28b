/*
 * Reads colours from text and exchanges certain exact colours for other shades. Both ways go
 * through whole bytes: Parse builds a packed number that FromBytes spreads into parts, and AsInk
 * packs the parts again to search kInks.
 */
#include "engine/basics/Colour.h"

#include <algorithm>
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

constexpr std::pair<uint32_t, uint32_t> kInks[] = {
    {0x00df18, 0x5fe08a}, {0x00ff00, 0x5fe08a}, {0x2bf09b, 0x5fe08a}, {0x2cf49d, 0x5fe08a}, {0x36f7ad, 0x5fe08a},
    {0x3fffad, 0x5fe08a}, {0x6969ff, 0x8fb4ff}, {0x808080, 0x9db6cc}, {0x999999, 0x9db6cc}, {0xb776de, 0xc8a2ff},
    {0xda7b10, 0xffc758}, {0xf0752b, 0xff9a3c}, {0xf7365c, 0xff6f88}, {0xfa7620, 0xff9a3c}, {0xfa8800, 0xff9a3c},
    {0xfaf23d, 0xffd75e}, {0xfbc809, 0xffc758}, {0xfbca07, 0xffc758}, {0xfdfd00, 0xffd75e}, {0xff0000, 0xff6f88},
    {0xff8000, 0xff9a3c}, {0xffeb04, 0xffd75e}};
// AsInk searches by halves, so a new pair must go in at its place by the first number.
static_assert(std::ranges::is_sorted(kInks));

Colour FromBytes(uint32_t rgba) {
    const auto part = [&](int shift) { return static_cast<float>(rgba >> shift & 255) / 255; };
    return {part(24), part(16), part(8), part(0)};
}

}  // namespace

std::optional<Colour> Colour::Parse(std::string_view text) {
    if (text.empty()) return {};
    if (text[0] != '#') {
        // An opaque alpha is added to each name but "clear", which would otherwise come out as
        // solid black.
        for (const auto& [name, rgb] : kNames)
            if (name == text) return name == "clear" ? Clear : FromBytes(rgb << 8 | 255);
        return {};
    }
    const std::string_view digits = text.substr(1);
    uint32_t value = 0;
    // Reading stops at the first character that is no hex digit, so the end must be checked too:
    // "#12345G" gives nothing. A lone "#" or a number beyond 32 bits is a fault.
    const auto [end, fault] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    if (fault != std::errc() || end != digits.data() + digits.size()) return {};
    // Six digits get full alpha: "#FF8000" becomes 0xFF8000FF.
    if (digits.size() == 6) return FromBytes(value << 8 | 255);
    if (digits.size() == 8) return FromBytes(value);
    return {};
}

Colour Colour::AsInk() const {
    // Adding a half rounds to the nearest byte. Cut off instead, a part that comes back as
    // 127.9999 would be 127 and miss its entry.
    const auto byte = [](float part) { return static_cast<uint32_t>(std::clamp(part, 0.f, 1.f) * 255 + 0.5f); };
    const uint32_t rgb = byte(r) << 16 | byte(g) << 8 | byte(b);
    const auto* ink = std::ranges::lower_bound(kInks, rgb, {}, &std::pair<uint32_t, uint32_t>::first);
    // Only an exact match is exchanged, and the alpha stays: "#00FF0080" becomes 0x5fe08a with
    // alpha 128/255.
    return ink != std::end(kInks) && ink->first == rgb ? FromBytes(ink->second << 8 | 255).WithAlpha(a) : *this;
}
