// A colour with alpha, each part from 0 to 1.
#pragma once

#include <optional>
#include <string_view>

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    // "#RRGGBB", "#RRGGBBAA" or a name such as "yellow"; nothing when it is neither.
    static std::optional<Colour> Parse(std::string_view text);

    // Texts and tables name some colours by loud numbers such as "#00FF00"; as writing, each of them shows in the
    // game's own shade of it.
    Colour AsInk() const;

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    friend constexpr Colour operator*(const Colour& x, const Colour& y) {
        return {x.r * y.r, x.g * y.g, x.b * y.b, x.a * y.a};
    }
    friend constexpr bool operator==(const Colour&, const Colour&) = default;

    static const Colour White, Black, Clear;
};

inline constexpr Colour Colour::White{1, 1, 1, 1};
inline constexpr Colour Colour::Black{0, 0, 0, 1};
inline constexpr Colour Colour::Clear{0, 0, 0, 0};
