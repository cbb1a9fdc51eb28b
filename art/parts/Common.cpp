// What parts have in common on a ship: the dark hull below them, their paint, burns, and the cells they may stand on.
#include <cmath>

#include "parts/Fittings.h"

namespace {

constexpr double kSide = 64;

// The hull that joins the parts. All rims lie below all plates, so that the outline runs around the whole ship.
void SkirtRim(Pen& p) {
    p.Poly(BoxPts(-6.4, -6.4, kSide + 16, kSide + 16, 8), p.T("hull")[0]);
    p.Poly(BoxPts(-8.4, -8.4, kSide + 14, kSide + 14, 8), Mix(p.T("hull")[4], "#ffffff", .6));
}
void Skirt(Pen& p) {
    p.Poly(BoxPts(-6.2, -6.2, kSide + 12.4, kSide + 12.4, 6), p.T("hull")[1]);
    p.Poly(BoxPts(-2, -2, kSide + 4, kSide + 4, 2), p.T("hull")[0]);
}
void SkirtShadow(Pen& p) {
    for (int i = 0; i < 8; i++) {
        const double wide = 13 - i * 1.1;
        p.Poly(BoxPts(10 - i - wide, 10 - i - wide, kSide + 2 * wide, kSide + 2 * wide, 8), "#01040a",
               {.fillOpacity = .05});
    }
}

// A slanted plate that closes a step of the outline towards the bow, with the hull around it. Its corner lies at the
// lower left, or at the upper left when it is folded down.
Points BowOutline(double side) {
    const double cut = side * .28;
    return {{0, 0}, {cut, 0}, {side, side - cut}, {side, side}, {0, side}};
}
void BowRim(Pen& p, const Fold& f) {
    const Points outline = f(BowOutline(f.height));
    p.Poly(Moved(outline, 1.2, 1.2), p.T("hull")[0], {.stroke = p.T("hull")[0], .strokeWidth = 13});
    p.Poly(Moved(outline, -1, -1), p.T("hull")[4], {.stroke = p.T("hull")[4], .strokeWidth = 11});
}
void Bow(Pen& p, const Fold& f) {
    const double side = f.height, cut = side * .28;
    const Points outline = f(BowOutline(side));
    p.Poly(outline, p.T("hull")[1], {.stroke = p.T("hull")[1], .strokeWidth = 10});
    p.Poly(outline, p.T("hull")[0], {.stroke = p.T("hull")[0], .strokeWidth = 4});
    p.Plate(f({{1, 1}, {cut - 1, 1}, {side - 1, side - cut + 1}, {side - 1, side - 1}, {1, side - 1}}), 2, "hull", 0);
    const double in = side > kCell ? 6 : 4;
    const Points armour{
        {in, in + 3}, {cut, in + 3}, {side - in - 2, side - cut + 1}, {side - in - 2, side - in}, {in, side - in}};
    const Points face = p.Plate(f(armour), 2.5, "armour", 2);
    if (side <= kCell) return p.Groove(f({{7, 20}, {20, 20}}));
    p.Plating(face, 17, 20, .6);
    p.Poly(f({{6, 50}, {47, 50}, {50, 53}, {6, 53}}), p.T("trim")[2]);
    p.Poly(f({{11, 33}, {21, 33}, {31, 43}, {11, 43}}), "#0b1524", {.stroke = Sunk(), .strokeWidth = 1.5});
    for (const double y : {36.5, 40.}) p.Line(f({{13, y}, {y - 13, y}}), "#5b7189", 1.2, .8);
}

// Hull in a hole between parts: a sunk floor with a line of light where their edges meet it.
void Patch(Pen& p) {
    p.Rect(-1, -1, kSide + 2, kSide + 2, p.T("hull")[0]);
    p.Plate(BoxPts(3, 3, kSide - 6, kSide - 6, 4), 2, "hull", 0, -.25);
    for (const double y : {13., kSide - 13}) p.Line({{10, y}, {kSide - 10, y}}, p.T("hull")[0], 1.6, .8);
}

// White, to be tinted.
void Paint(Pen& p) {
    p.Rect(0, 0, 16, 16, Lin({{0, "#ffffff"}, {.5, "#eef0ee"}, {1, "#c4c8c8"}}, {0, 0, 1, 1}), .6);
    p.Rect(0, 0, 16, 1, "#ffffff"), p.Rect(0, 15, 16, 1, "#5a6068", 0, {.fillOpacity = .5});
}

// A hole with torn edges, and what is left inside.
void Wreck(Pen& p, uint32_t seed) {
    Random random(seed);
    Points hole, burnt;
    for (int i = 0; i < 13; i++) {
        const double a = i * 2 * M_PI / 13, r = random.Uniform(13, 25);
        hole.push_back({32 + r * std::cos(a), 32 + r * std::sin(a)});
        burnt.push_back({32 + (r + 5) * std::cos(a), 32 + (r + 5) * std::sin(a)});
    }
    p.Disc(32, 32, 36, Rad({{0, "#05060a", .85}, {.6, "#05060a", .55}, {1, "#05060a", 0}}));
    p.Poly(burnt, "#2a2422", {.fillOpacity = .8});
    p.Poly(hole, "#07070b", {.stroke = Sunk(), .strokeWidth = 2});
    p.Disc(32, 34, 15, Glow("#ff7a2e", .45));
    for (int i = 0; i < 4; i++) {
        const double y = random.Uniform(18, 46);
        p.Line({{random.Uniform(12, 22), y}, {random.Uniform(40, 52), y + random.Uniform(-9, 9)}},
               random.Choice({Colour("#5b6a7a"), Colour("#39434f"), Colour("#8a6a4a")}), 2.4);
    }
}

void Cells(Pen& p, const Colour& colour) {
    p.Rect(0, 0, 64, 64, colour, 0, {.fillOpacity = .3});
    for (const auto& [width, alpha] : {std::pair{5., .25}, {2., .95}})
        p.Rect(1, 1, 62, 62, {}, 0, {.stroke = colour, .strokeWidth = width, .strokeOpacity = alpha});
    for (const double x : {0., 54.})
        for (const double y : {0., 54.}) p.Rect(x, y, 10, 10, colour);
}

// The plan of a part that is being built, drawn in light over its cells.
void Plan(Pen& p) {
    p.Rect(0, 0, kSide, kSide, "#06202e", 0, {.fillOpacity = .45});
    p.Rect(0, 0, kSide, kSide, Lin({{0, kTeal, .5}, {.5, kTeal, .12}, {1, kTeal, .3}}, {0, 0, 0, 1}));
    for (const auto& [width, alpha] : {std::pair{7., .12}, {4., .25}, {1.6, 1.}})
        p.Rect(0, 0, kSide, kSide, {}, 0, {.stroke = "#7ff5f5", .strokeWidth = width, .strokeOpacity = alpha});
}

std::vector<Picture> Skirts() {
    std::vector<Picture> skirts;
    const std::tuple<const char*, void (*)(Pen&)> layers[] = {
        {"part-skirt", Skirt}, {"part-rim", SkirtRim}, {"part-patch", Patch}};
    for (const auto& [name, draw] : layers)
        for (const bool foe : {false, true})
            skirts.push_back(Picture(name + std::string(foe ? "-foe" : ""), kSide, kSide, [=](Pen& p) {
                                 if (foe)
                                     cairo_translate(p.cr, kSide, 0),
                                         cairo_scale(p.cr, -1, 1);  // an enemy's ship is turned about
                                 p.Use(draw, foe ? kFoe : kOwn, 0, false);
                             }).Border(12));
    const std::tuple<std::string, void (*)(Pen&, const Fold&)> bows[] = {{"part-bow", Bow}, {"part-bow-rim", BowRim}};
    for (const auto& [name, draw] : bows)
        for (const int cells : {1, 2})
            for (const bool down : {false, true}) {
                const double side = cells * kCell;
                const std::string title = name + (down ? "-down-" : "-") + std::to_string(cells);
                const Pen::Recipe bow = [=](Pen& p) { draw(p, {side, down}); };
                skirts.emplace_back(title, side, side, bow);
                skirts.emplace_back(title + "-foe", side, side, AsFoe(bow, side));
            }
    skirts.push_back(Picture("part-shadow", kSide, kSide, SkirtShadow).Border(24).Density(1));
    return skirts;
}
const Pictures skirts(Skirts());

// A bell under a cowl of armour, 64 x 56. The last 8 of its width lie below the hull.
void Stern(Pen& p) {
    Engine(p, 2, 28, 34, 21);
    p.Plate(BoxPts(27, 2, 37, 52, {8, 0, 0, 8}), 2, "hull", 4, .1);
    p.Plating(p.Plate(BoxPts(29, 6, 26, 44, {7, 2, 2, 7}), 3, "armour", 2, .1), 7, 18, .5);
    Stripe(p, 43, 11, 5, 34);
}

const Pictures common{
    Picture("part-engine", 64, 56, Stern).Pivot(.875, .5),
    Picture("part-engine-foe", 64, 56, AsFoe(Stern, 64)).Pivot(.875, .5),
    Picture("part-paint", 16, 16, Paint).Border(2),
    Picture("part-paint-foe", 16, 16,
            [](Pen& p) { Paint(p), p.Rect(0, 0, 16, 16, "#2a1218", 0, {.fillOpacity = .35}); })
        .Border(2),
    {"part-wreck-1", 64, 64, [](Pen& p) { Wreck(p, 1); }},
    {"part-wreck-2", 64, 64, [](Pen& p) { Wreck(p, 2); }},
    {"part-wreck-3", 64, 64, [](Pen& p) { Wreck(p, 5); }},
    {"part-wreck-4", 64, 64, [](Pen& p) { Wreck(p, 8); }},
    Picture("part-plan", kSide, kSide, Plan).Border(8),
    Picture("etc_parts_move_grid_01", 64, 64, [](Pen& p) { Cells(p, kTeal); }).Border(12),
    Picture("etc_parts_move_grid_02", 64, 64, [](Pen& p) { Cells(p, kRed); }).Border(12),
};

}  // namespace
