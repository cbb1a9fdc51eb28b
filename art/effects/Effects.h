// What the pictures of a battle share: the colours of energy and its recipes. All point to the right.
#pragma once

#include "Pictures.h"

struct Hue {
    const char* name;
    Colour colour;
};
// Teal is the player's, red the enemy's; amber is hot metal; green and violet belong to skills and monsters.
inline constexpr Hue kHues[] = {
    {"teal", kTeal}, {"red", "#ff4a55"}, {"amber", "#ffb84a"}, {"green", "#5fe08a"}, {"violet", "#b07aff"}};

inline std::string Named(const char* thing, const Hue& hue) { return std::string(thing) + "-" + hue.name; }

// A line of light: strokes that grow narrower and stronger around a white core.
void LightLine(Pen& p, const Points& line, Colour c, double width);
// A hit: round glow and thin rays of uneven length.
void Flare(Pen& p, double x, double y, double r, Colour c, uint32_t seed = 1, int rays = 11);
// An engine's jet, from x to the left: three nested flames.
void Jet(Pen& p, double x, double y, double length, double width, Colour c);
