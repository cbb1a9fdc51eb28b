// What stands on ships and in space for show, for sale or for good: prizes of the best captains, the guild hall,
// colonies, and what can be found between the stars.
#include <cmath>

#include "parts/Recipes.h"

namespace {

constexpr Tone kGold{"#4a2a08", "#96601a", "#d89c34", "#f8d068", "#fff8d8"};
constexpr Tone kStone{"#171a20", "#343a44", "#59606a", "#868d94", "#c8ccc8"};

// The wing's root is at x, y; length runs back to the left and reach goes up or down.
void Winged(Pen& p, double x, double y, double length, double reach, int feathers, bool down) {
    // Counting down paints the longest feather first and lays the shorter ones over it. With five
    // feathers share falls from 1 to .2 in steps of .2, and feathers with an odd index are gold.
    for (int i = feathers; i-- > 0;) {
        const double share = (i + 1.) / feathers, side = down ? 1 : -1, back = x - length * share;
        Points wing{{x, y + side * 6},
                    {x - length * .25, y + side * reach * share},
                    {back, y + side * (reach * share + 3)},
                    {back + length * .16, y + side * (reach * share * .6)},
                    {x - length * .2, y + side * 5}};
        p.Plate(wing, 2.6, i % 2 ? kGold : p.T("armour"), 4);
    }
}

// The higher the rank, the more gold.
template <int rank>
void Legend(Pen& p, const Grown& g) {
    // Everything below is laid out from the size in cells, so one drawing fits any format. The
    // rank is a template argument so that each rank is a plain recipe taking just a pen and the
    // growth.
    const double W = g.w * kCell, H = g.h * kCell;
    Hull(p, g.w, g.h, 181, 14);
    Deck(p, BoxPts(6, 6, W - 12, H - 12, 16), 182, 4, 0);
    p.Well(BoxPts(16, 16, W - 32, H - 32, 12), "#0a1a30", 2);
    const double y = H / 2, nose = W - 10;
    p.Disc(W * .55, y, W * .44, Glow("#ffc758", .35), H * .48);
    // A better rank is a lower number: rank 1 gets five feathers on each wing and rank 3 gets
    // three. The domes further down go the same way, with three, two and one.
    for (const bool down : {false, true}) Winged(p, W * .72, y, W * .56, H * .4, 6 - rank, down);
    p.Plate({{20, y - 7},
             {W * .5, y - 15},
             {nose - 20, y - 8},
             {nose, y},
             {nose - 20, y + 8},
             {W * .5, y + 15},
             {20, y + 7}},
            4, kGold, 6);
    // Ten points, 36 degrees apart, alternate between radius 13 and 5.2. Even ones are the tips,
    // and the first tip points towards the nose.
    Points star;
    for (int i = 0; i < 10; i++)
        star.push_back(
            {W * .52 + (i % 2 ? 5.2 : 13) * std::cos(i * M_PI / 5), y + (i % 2 ? 5.2 : 13) * std::sin(i * M_PI / 5)});
    p.Plate(star, 1.6, rank == 1 ? "trim" : "armour", 3);
    for (int i = 0; i < 4 - rank; i++) p.Dome(W * .3 - i * 13, y, 4.5, "light", 14);
}

void GuildHall(Pen& p, const Grown& g) {  // 256 x 320; the guild's emblem lies in the middle
    Hull(p, 8, 10, 191, 16);
    Deck(p, BoxPts(6, 6, 244, 308, 30), 192, 5, 0);
    // Caps turn to gold from the left, one column for each level: at level 3 the first three are
    // gold, and from level 6 all of them.
    Twice(320, [&](const Fold& f) {
        p.Well(f(BoxPts(26, 20, 204, 52, 10)), "#0a1a30", 2);
        for (int i = 0; i < 6; i++) {  // columns
            const double x = 40 + i * 31;
            p.Tube(x, f(24, 44), 13, 44, "armour", true, 2, 5);
            for (const double end : {22., 64.})
                p.Plate(BoxPts(x - 3, f(end, 7), 19, 7, 2), 1.6, g.level > i ? kGold : p.T("steel"), 2);
        }
    });
    p.Ring(128, 160, 84, kGold, 5, 6);
    p.Ring(128, 160, 77, "hull", 4, 0);
    // The pit of radius 64 stays free for the emblem; the lamps at 71 sit between its edge and the
    // ring at 77.
    p.Pit(128, 160, 64, "#071a28");
    p.Disc(128, 160, 84, Glow(p.Light("light"), .45));
    Around(128, 160, 12, 0, [&](const Spoke& at, double) {
        const Point q = at(71, 0);
        p.Lamp(q.x, q.y, "light", 2.2, 4);
    });
    for (const double x : {22., 234.})
        for (const double y : {100., 220.}) Hatch(p, x, y, 12, "warm", true);
}

void Rock(Pen& p, double W, double H, uint32_t seed) {
    Random random(seed);
    Points edge;
    for (int i = 0; i < 16; i++) {
        // The factor round swells the ellipse towards a rectangle. It is 1 on the axes and 1.19 at
        // 45 degrees, where the edge then reaches .84 of the half width instead of .71. With r up
        // to 1.02 a rock may stand out of its box by 2 percent.
        const double a = i * M_PI / 8, r = random.Uniform(.9, 1.02),
                     round = std::pow(std::pow(std::abs(std::cos(a)), 4) + std::pow(std::abs(std::sin(a)), 4), -.25);
        edge.push_back({W / 2 + W / 2 * r * round * std::cos(a), H / 2 + H / 2 * r * round * std::sin(a)});
    }
    // Plate hands back the outline of its top face, which serves as the clip, so that the spots
    // neither hang over the edge nor cover the bevel.
    const Points top = p.Plate(edge, 7, kStone, 3);
    p.Open({.clip = Along(top)});
    // There is one spot to every 700 square units, so a rock of 128 by 192 gets 35 and big rocks
    // look as rough as small ones.
    for (int i = 0; i < int(W * H / 700); i++) {
        const double x = random.Uniform(0, W), y = random.Uniform(0, H), r = random.Uniform(2, 9);
        p.Disc(x, y, r, Lin({{0, "#0a0e14", .5}, {1, "#ffffff", .22}}));
    }
    p.Shut();
}

void FoodColony(Pen& p, const Grown&) {  // 128 x 192
    Rock(p, 128, 192, 5);
    for (const auto& [x, y, r] : {std::array{64., 56., 42.}, {40., 132., 30.}, {92., 142., 26.}}) {
        p.Ring(x, y, r + 4, "armour", 4, 6);
        // The seed comes from the radius, 56, 44 and 40 here, so each dome has its own planting.
        // Two domes of equal radius would look alike.
        Random random(14 + uint32_t(r));
        p.Disc(x, y, r, "#23402a");
        for (int i = 0; i < int(r * 1.6); i++) {
            // The square root spreads the plants evenly over the area; without it they would crowd
            // in the middle. At most .86 of the radius is used, so in the dome of 42 a plant ends
            // at about 40.
            const double a = random.Uniform(0, 6.28), d = r * .86 * std::sqrt(random());
            p.Disc(x + d * std::cos(a), y + d * std::sin(a), 4,
                   random.Choice({Colour("#3f7d3a"), Colour("#57963f"), Colour("#9cc65a"), Colour(kFood)}));
        }
        // The glass comes last, over the plants: a highlight off centre, nearly clear further out
        // and dark at the rim, which makes the flat disc look domed.
        p.Disc(x, y, r,
               Rad({{0, "#ffffff", .6}, {.3, "#dff6ff", .16}, {.8, "#0a1a2c", .05}, {1, "#0a1a2c", .55}}, {.5, .5, .55},
                   {.3, .26}));
    }
    p.Tube(60, 96, 8, 24, "steel", true, 0, 3);
}
void IronColony(Pen& p, const Grown&) {  // 192 x 160
    Rock(p, 192, 160, 6);
    p.Pit(70, 80, 50, "#0c0a0c");
    // The arms reach 56 from the centre, past the pit's radius of 50, so that they rest on the
    // rock and carry the ring in the middle.
    Around(70, 80, 3, .4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{6, -7}, {56, -5}, {56, 5}, {6, 7}}), 2.4, "trim", 5);
    });
    p.Ring(70, 80, 22, "steel", 4, 5);
    // The teeth go from 14 to 26 and so stick out of the ring of 22 by 4.
    Around(70, 80, 9, 0, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{14, -4}, {26, 0}, {14, 4}}), 1.4, "armour", 2);
    });
    for (int i = 0; i < 3; i++) Crate(p, 136, 28 + i * 36, 34, 30, i == 1 ? "trim" : "armour", false);
    p.Tube(116, 76, 22, 9, "steel", false, 0, 3);
}
void UraniumColony(Pen& p, const Grown&) {  // 128 x 256
    Rock(p, 128, 256, 7);
    // The shafts are 68 apart but their rings have a radius of 40, so neighbours overlap by 12.
    // Each shaft is finished before the next, which puts the lower one on top.
    for (const double y : {60., 128., 196.}) {
        p.Ring(64, y, 40, "steel", 4, 6);
        p.Pit(64, y, 30, "#06180e");
        p.Dome(64, y, 22, kUranium, 52);
        Around(64, y, 3, .5, [&](const Spoke& at, double) {
            p.Plate(Bent(at, {{12, -4}, {44, -9}, {44, 9}, {12, 4}}), 2.2, "armour", 4);
        });
    }
    for (const double x : {14., 104.}) p.Tube(x, 70, 9, 116, "brass", true, 3, 3);
}

// Whoever pays may write on it.
void Billboard(Pen& p, double W, double H, const ToneOf& frame, const char* line, const char* glyph,
               const Colour& ink) {
    for (const double x : {W * .22, W * .72}) p.Tube(x, H - 34, 9, 34, "steel", true, 0, 3);
    p.Plate(BoxPts(4, 6, W - 8, H - 34, 12), 5, frame, 6);
    p.Well(BoxPts(14, 16, W - 28, H - 54, 6), "#0a1a30", 2);
    p.Rect(16, 18, W - 32, H - 58, Lin({{0, Mix(ink, "#0a1a30", .55)}, {1, Mix(ink, "#0a1a30", .85)}}), 4);
    // An empty line puts the glyph in the middle and adds two stars; otherwise the glyph moves to
    // the left quarter to make room for the words. The first character is read, so line must never
    // be null.
    p.Icon(glyph, W * (*line ? .25 : .5), H * .39, H * .46, ink);
    p.Text(line, W * .64, H * .47, H * .19, kWarm, {.at = At::Middle, .cond = true});
    if (!*line)
        for (const double side : {.24, .76}) p.Icon("star", W * side, H * .39, H * .2, "#ffd75e");
    // Seven lamps share the top edge with 18 free at both ends. At a width of 224 they stand about
    // 31.3 apart, from 18 to 206.
    for (int i = 0; i < 7; i++) p.Lamp(18 + i * (W - 36) / 6, 11, "warm", 1.8, 4);
}
void HasteAdvert(Pen& p, const Grown&) { Billboard(p, 224, 160, kGold, "HASTE", "fast-forward", "#ffd75e"); }
void Advert(Pen& p, const Grown&) { Billboard(p, 224, 160, "armour", "", "gift", kTeal); }
void Kiv(Pen& p, const Grown&) {
    // The engines come before the hull, whose plate then covers their front ends.
    for (const double y : {40., 120.}) Engine(p, 4, y, 36, 16);
    p.Plate({{34, 24}, {150, 24}, {206, 54}, {220, 80}, {206, 106}, {150, 136}, {34, 136}, {22, 80}}, 6, "trim", 7);
    Glass(p, {{150, 46}, {186, 58}, {198, 80}, {186, 102}, {150, 114}});
    p.Plate(BoxPts(46, 40, 92, 80, 10), 4, "armour", 5);
    p.Icon("message-text", 92, 80, 58, kInk, 0);
}

void Prison(Pen& p, bool crashed) {  // 576 x 576
    const double c = 288;
    // Cells and holes draw from this one generator. The cells come first, so the same windows are
    // lit in both versions; another draw before them would change the lights and the damage.
    Random random(8);
    Around(c, c, 8, 0, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{90, -20}, {210, -15}, {210, 15}, {90, 20}}), 5, "hull", 8, .2);
    });
    p.Ring(c, c, 274, "hull", 12, 10);
    // Seventy-two grooves make one every 5 degrees.
    Around(c, c, 72, 0, [&](const Spoke& at, double) { p.Groove({at(260, 0), at(270, 0)}); });
    p.Ring(c, c, 258, "armour", 8, 4);
    p.Disc(c, c, 212, "#05101e", 0, {.stroke = Sunk(), .strokeWidth = 4});
    for (const double r : {196., 150.}) p.Disc(c, c, r, {}, 0, {.stroke = "#1c2c41", .strokeWidth = 7});  // fences
    Around(c, c, 8, 0, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{84, -24}, {216, -18}, {216, 18}, {84, 24}}), 4, "hull", 8, .1);
        p.Plate(Bent(at, {{96, -12}, {212, -9}, {212, 9}, {96, 12}}), 3, "armour", 3);
        for (int i = 0; i < 4; i++) {
            const Point q = at(116 + i * 26, 0);
            p.Lamp(q.x, q.y, "warm", 2.6, 5);
        }
    });
    Around(c, c, 40, 0, [&](const Spoke& at, double) {  // cells
        p.Well(Bent(at, {{222, -11}, {246, -12}, {246, 12}, {222, 11}}), "#0a1320", 1.4);
        const Point light = at(234, 0);
        // About two cells in five are lit. The glow lies under the bars, so that they stand out
        // against it.
        if (random() < .4) p.Disc(light.x, light.y, 13, Glow("#ffc04d", .7, "#ffc04d"));
        for (const double side : {-6., 0., 6.}) p.Line({at(223, side), at(245, side)}, "#8fa4b6", 1.8);
    });
    Around(c, c, 8, 0, [&](const Spoke& at, double angle) {  // watchtowers
        const Point q = at(237, 0);
        // The extra pi / 8 turns a flat side of the octagon, not a corner, along the corridor.
        // Cells are 9 degrees apart and towers 45, so each tower covers every fifth cell.
        p.Plate(Ngon(q.x, q.y, 34, 8, angle + M_PI / 8), 5, "hull", 9, .15);
        p.Ring(q.x, q.y, 23, "armour", 4, 5);
        p.Plate(Bent(at, {{244, -5}, {272, -4}, {272, 4}, {244, 5}}), 2, "steel", 5);
        p.Dome(q.x, q.y, 11, crashed ? LightOf("#ff5a4a") : LightOf("warm"), 30);
    });
    p.Ring(c, c, 104, "hull", 9, 10);
    p.Ring(c, c, 92, "armour", 6, 4);
    Around(c, c, 16, M_PI / 16, [&](const Spoke& at, double) {
        p.Well(Bent(at, {{78, -8}, {87, -9}, {87, 9}, {78, 8}}), "#0a1a30", 1.2);
    });
    p.Ring(c, c, 74, "steel", 6, 6);
    p.Pit(c, c, 56, "#071522");
    p.Dome(c, c, 40, crashed ? LightOf("#ff5a4a") : LightOf("warm"), 110);
    // The damage is painted over the finished prison, so whatever both versions share belongs
    // above this line.
    if (!crashed) return;
    for (const auto& [a, r] : {std::pair{.7, 150.}, {2.6, 110.}, {4.4, 130.}}) {  // torn open
        const double x = c + 235 * std::cos(a), y = c + 235 * std::sin(a);
        Points hole;
        // Fourteen steps of .449 make one full turn. Both coordinates draw their own factor, which
        // makes the edge ragged: with r 150 the points lie between about 52 and 93 from the middle
        // of the hole.
        for (int i = 0; i < 14; i++)
            hole.push_back({x + r * random.Uniform(.35, .62) * std::cos(i * .449),
                            y + r * random.Uniform(.35, .62) * std::sin(i * .449)});
        p.Poly(hole, "#0a0608", {.stroke = Lin({{0, "#1a1210"}, {1, "#8a4a2a"}}), .strokeWidth = 4});
        p.Disc(x, y, r * .6, Glow("#ff8a2e", .5));
        for (int i = 0; i < 5; i++)
            p.Line({{x + random.Uniform(-40, 40), y + random.Uniform(-40, 40)},
                    {x + random.Uniform(-60, 60), y + random.Uniform(-60, 60)}},
                   "#4a5866", 4, .9);
    }
}
void BlackBeach(Pen& p, const Grown&) { Prison(p, false); }
void BlackBeachBroken(Pen& p, const Grown&) { Prison(p, true); }

void Archive(Pen& p, const Grown&) {  // 512 x 448, older than anybody remembers
    const Tone old{"#12201e", "#2c4a44", "#56786c", "#8caa98", "#dceed8"};
    // Five terraces, each set in by another 40 at the sides and by .88 of that above and below, to
    // keep the proportions. The topmost is 176 wide and about 150 high.
    for (int i = 0; i < 5; i++) {
        const double in = i * 40;
        p.Plate(BoxPts(8 + in, 8 + in * .88, 496 - 2 * in, 432 - 2 * in * .88, 40 - i * 6), 8, old, 8, i * .04);
        p.Plating(BoxPts(18 + in, 18 + in * .88, 476 - 2 * in, 412 - 2 * in * .88, 36 - i * 6), 195 + i, 34, .7);
        for (int k = 0; k < 4; k++) {
            // k 0 and 1 give the left and right lamp, 2 and 3 the upper and lower one; the other
            // coordinate stays exactly in the middle.
            const double x = 256 + (k % 2 ? 1 : -1) * (k < 2 ? 244 - in : 0),
                         y = 224 + (k % 2 ? 1 : -1) * (k < 2 ? 0 : 212 - in * .88);
            // Each lamp moves 14 inwards, but not along the axis on which it is centred. The first
            // one goes from x 12 to 26, on the strip between 8 and 48 that the next terrace leaves
            // open.
            p.Lamp(x + (x < 256 ? 14 : x > 256 ? -14 : 0), y + (y < 224 ? 14 : y > 224 ? -14 : 0), "#7dffc0", 4, 4);
        }
    }
    p.Well(Ngon(256, 224, 60, 8, M_PI / 8), "#04140f", 3);
    p.Disc(256, 224, 110, Glow("#7dffc0", .6));
    // The radius doubles as the angle in radians, so the two squares are turned differently: 46
    // comes to about .45 past a quarter turn, 30 to about .15.
    for (const double r : {46., 30.}) p.Poly(Ngon(256, 224, r, 4, r), {}, {.stroke = "#c8ffe4", .strokeWidth = 3});
    p.Dome(256, 224, 15, "#7dffc0", 50);
}

void AncientRobot(Pen& p, const Grown&) {  // 128 x 128
    const Tone old{"#12201e", "#2c4a44", "#56786c", "#8caa98", "#dceed8"};
    Twice(128, [&](const Fold& f) {
        p.Plate(f({{30, 30}, {58, 8}, {92, 6}, {116, 20}, {104, 30}, {84, 22}, {62, 28}, {48, 42}}), 4, old, 5);
        p.Ring(32, f(32), 13, old, 4, 4);
        p.Plate(f({{110, 14}, {124, 10}, {127, 22}, {112, 26}}), 2, "brass", 3);
    });
    // The body comes after the limbs and hides where they join.
    p.Plate(Ngon(52, 64, 36, 8, M_PI / 8), 5, old, 6);
    p.Ring(66, 64, 19, "steel", 4, 4);
    p.Dome(68, 64, 12, "#7dffc0", 32);
}

void CollectorShop(Pen& p, const Grown&) {  // 192 x 160
    p.Plate(Ngon(96, 80, 76, 10), 7, "brass", 7);
    p.Plate(Ngon(96, 80, 60, 10), 4, "armour", 3);
    Around(96, 80, 10, M_PI / 10, [&](const Spoke& at, double angle) {
        p.Plate(Bent(at, {{30, -7}, {62, -15}, {62, 15}, {30, 7}}), 2,
                int(angle * 10 / 2 / M_PI) % 2 ? ToneOf(Tone{"#5f0b22", "#a91739", "#e02d52", "#fb5f78", "#ffd3d6"})
                                               : ToneOf("armour"),
                2);
        const Point q = at(70, 0);
        p.Lamp(q.x, q.y, "warm", 3, 4);
    });
    p.Ring(96, 80, 30, "brass", 5, 6);
    p.Icon("diamond", 96, 80, 40, kCore);
}

// Only on the map

void Satellite(Pen& p) {  // 96 x 72
    for (const double x : {2., 64.}) {
        p.Plate(BoxPts(x, 22, 30, 28, 2), 1.6, Tone{"#10253e", "#1d3f62", "#2f6089", "#4c86b0", "#b9e2f7"}, 3);
        for (int i = 1; i < 4; i++) p.Groove({{x + i * 7.5, 24}, {x + i * 7.5, 48}});
    }
    // The body is 17 in radius around x 48 and drawn after the panels, so it overlaps their inner
    // ends at 32 and 64 by 1.
    p.Plate(Ngon(48, 36, 17, 6), 3, "armour", 4);
    Dish(p, 48, 36, 10);
}
void Buoy(Pen& p) {  // 64 x 64
    Around(32, 32, 3, .5, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{8, -3}, {27, -4}, {30, 0}, {27, 4}, {8, 3}}), 1.4, "steel", 3);
    });
    p.Ring(32, 32, 14, kGold, 3, 3);
    p.Dome(32, 32, 7, "warm", 24);
}
void Wreck(Pen& p) {  // 112 x 80
    p.Plate(
        {{6, 22}, {44, 10}, {58, 26}, {72, 16}, {104, 30}, {96, 44}, {106, 58}, {70, 70}, {56, 58}, {30, 72}, {18, 52}},
        4, "hull", 4, .1);
    Deck(p, {{14, 26}, {40, 17}, {50, 32}, {40, 48}, {24, 48}}, 198);
    Twice(80, [&](const Fold& f) { p.Line({{62, f(30)}, {84, f(24)}, {98, f(34)}}, "#8fa4b6", 2.5); });
    p.Disc(66, 42, 14, "#0a0608", 9), p.Disc(66, 42, 16, Glow("#ff8a2e", .4));
}
void Artifact(Pen& p) {  // 80 x 80
    const Tone old{"#12201e", "#2c4a44", "#56786c", "#8caa98", "#dceed8"};
    p.Disc(40, 40, 44, Glow("#7dffc0", .5));
    // Triangles of radius 36, 25 and 14 are stacked from the largest up. A turn of 60 degrees
    // makes each point the opposite way from the one beneath.
    for (int i = 0; i < 3; i++) p.Plate(Ngon(40, 40, 36 - i * 11, 3, i * M_PI / 3), 3.5, old, 3, i * .1);
    p.Dome(40, 40, 6, "#7dffc0", 20);
}
void Aglow(Pen& p) {  // over the billboard, blinking
    // The fill is translucent throughout, so the board below still shows while this is lit.
    p.Rect(0, 0, 150, 106, Lin({{0, "#ffffff", .5}, {.4, kTeal, .1}, {1, kTeal, .35}}), 6);
    p.Disc(75, 53, 90, Glow(kTeal, .5), 60);
}
void ArchiveLight(Pen& p) {
    p.Disc(130, 130, 130, Glow("#7dffc0", .9));
    for (const double r : {110., 80.}) p.Poly(Ngon(130, 130, r, 4, r), {}, {.stroke = "#c8ffe4", .strokeWidth = 6});
}

Pen::Recipe Small(const Recipe& draw, double scale) {
    // The outer function copies draw and scale, since it is kept in a table long after Small has
    // returned. The drawing gets an empty Grown, so only recipes that ignore their growth fit
    // here, as the three below do.
    return [=](Pen& p) { p.Use([&](Pen& q) { draw(q, {}); }, 0, 0, scale); };
}

// The sizes are those after scaling: the shop's 192 by 160 at .6 gives 115 by 96. Change a scale
// and its size together.
const Pictures onMap{
    {"sector_deco_01", 96, 72, Satellite},
    {"sector_deco_02", 64, 64, Buoy},
    {"sector_deco_03", 112, 80, Wreck},
    {"sector_deco_05", 64, 64, Small(AncientRobot, .5)},
    {"sector_deco_06", 80, 80, Artifact},
    {"advert_n_02", 150, 106, Aglow},
    Picture("ancient_archive_02", 260, 260, ArchiveLight).Density(.5),
    {"kiv_01", 112, 80, Small(Kiv, .5)},
    {"sector_collectorshop_01", 115, 96, Small(CollectorShop, .6)},
};

// Unlike the pictures for the map, these parts are listed without a size of their own.
const PartRecipes landmarks{
    {"parts_legendship_rank1", {Legend<1>}},
    {"parts_legendship_rank2", {Legend<2>}},
    {"parts_legendship_rank3", {Legend<3>}},
    {"parts_guild01", {GuildHall}},
    {"parts_colony_food01", {FoodColony}},
    {"parts_colony_iron01", {IronColony}},
    {"parts_colony_uranium01", {UraniumColony}},
    {"parts_adbert_haste", {HasteAdvert}},
    {"parts_adbert_n", {Advert}},
    {"parts_blackbeach_prison", {BlackBeach}},
    {"parts_blackbeach_prison_broken", {BlackBeachBroken}},
    {"parts_ancient_archive", {Archive}},
    {"parts_ancient_robot", {AncientRobot}},
};

}  // namespace
