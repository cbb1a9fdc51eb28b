// What all ship parts are built from. A cell of the ship is 32 units; every part flies to the right and is the same
// above and below its axis.
#pragma once

#include "Pictures.h"

inline constexpr double kCell = 32;

// How far a part has grown. Recipes ask it for numbers, so that each level adds something of its own.
struct Grown {
    int level = 1, levels = 1;
    double w = 0, h = 0;  // cells

    double Share() const { return levels > 1 ? double(level - 1) / (levels - 1) : .5; }
    double Size(double first, double last) const { return first + (last - first) * Share(); }
    int Count(int first, int last) const { return int(Size(first, last) + .5); }
    // 1 plain armour, 2 more of it, 3 raised trim, 4 brass and glow: each changes the outline.
    int Tier() const { return levels > 1 ? 1 + (level - 1) * 4 / levels : 2; }
};

// How much paler than usual its armour is, and the metal of what stands on it.
inline double Shine(const Grown& g) { return g.Tier() == 1 ? -.1 : .1; }
inline const char* Metal(const Grown& g) { return g.Tier() == 4 ? "brass" : "steel"; }

using Recipe = std::function<void(Pen&, const Grown&)>;

// The upper half of a part as drawn, or folded down below the axis.
struct Fold {
    double height;
    bool down;

    double operator()(double y, double h = 0) const { return down ? height - y - h : y; }
    Points operator()(Points points) const;
};
template <class Draw>
void Twice(double height, const Draw& draw) {
    draw(Fold{height, false});
    draw(Fold{height, true});
}

// Calls with a function from (outwards, sideways) to a place, for each of `count` directions around a point.
using Spoke = std::function<Point(double out, double side)>;
void Around(double x, double y, int count, double turn, const std::function<void(const Spoke&, double angle)>& draw);
Points Bent(const Spoke& spoke, const Points& outAndSide);

// In the enemy's colours, to be shown mirrored.
Pen::Recipe AsFoe(const Pen::Recipe& draw, double width, const Palette& palette = kFoe);

// The dark plate under every part, one unit short of its cells.
void Hull(Pen& p, double w, double h, uint32_t seed, double cut = 5, const ToneOf& tone = "hull");
// The dark floor of a part that is no weapon and no bridge. Only its corners are armoured, more with each tier, so that
// its feature stands out and the ship has dark between its pale parts.
void Floor(Pen& p, const Grown& grown, uint32_t seed, double cut);
// Pale armour with uneven plating.
void Deck(Pen& p, const Points& points, uint32_t seed, const Grown& grown, double bevel = 3, double drop = 2);
void Deck(Pen& p, const Points& points, uint32_t seed, double bevel = 3, double drop = 2);
void Stripe(Pen& p, double x, double y, double w, double h, const ToneOf& tone = "trim");
void Hazard(Pen& p, double x, double y, double w, double h, const Colour& colour = "#e9a23b");
void Corners(Pen& p, double x, double y, double w, double h, double in = 6, double r = 1.2);  // rivets

// Everything that shoots to the right.
void Turntable(Pen& p, double x, double y, double r);
void Barrel(Pen& p, double x, double y, double length, double r, int tier);
// A tube of light between two darker edges, and the light at its end.
void Ray(Pen& p, double x, double y, double w, double h, const LightOf& light = "light", bool up = false);
void Lens(Pen& p, double x, double y, double w, double h, const LightOf& light = "light");
// Copper around a bar that lies along x, or stands.
void Windings(Pen& p, double x, double y, double w, double h, int count, bool up = false);
void RoundCoil(Pen& p, double x, double y, double r, int turns = 2);

void Tank(Pen& p, double x, double y, double w, double h, const ToneOf& tone = "armour", int bands = 2);
void Glass(Pen& p, const Points& points, const LightOf& light = "light");
void Dish(Pen& p, double x, double y, double r);
void Mast(Pen& p, double x, double y, double reach);
void Hatch(Pen& p, double x, double y, double r, const LightOf& light, bool open);
// A jet's bell that opens to the left.
void Engine(Pen& p, double x, double y, double length, double r);
void Crate(Pen& p, double x, double y, double w, double h, const ToneOf& tone, bool up = true);
void LampRow(Pen& p, double x, double y, double dx, double dy, int count, const LightOf& light = "light",
             double r = 1.5);
// A picture that is registered elsewhere, such as a craft in its hangar, around a point.
void Show(Pen& p, const std::string& picture, double x, double y, double scale = 1);
