// The command centre, 256 x 128: the palest part of every ship, with a tower that overtops its neighbours and the
// bridge towards the bow. The map shows it as the whole ship.
#include <cmath>

#include "parts/Recipes.h"

namespace {

// Builds the command centre in layers around its long axis at y = 64, growing richer with the
// level and tier in Grown. CommandCentre lays the base first, then armour, trench, bridge and
// tower, and each layer counts on the next to cover its ends. The two halves of the armour stop at
// 50 and 78, and the trench fills the channel between them. The tower comes last, over the ends of
// the trench and the bridge.
void Trench(Pen& p, const Grown& g) {
    for (const double y : {55., 61.5, 68.}) p.Tube(4, y, 76, 5, "steel", false, 0, 1);
    for (const double x : {16., 42.}) p.Plate(BoxPts(x, 51, 7, 26, 1), 1.2, g.Tier() == 4 ? "brass" : "hull", 1, .3);
}

void Armour(Pen& p, const Grown& g) {
    // A negative height lies outside the part: at -5 the flanks stick out by 5 above and, through
    // the fold, by 5 below 128.
    const double out = g.Tier() >= 3 ? -5 : 3;  // later its flanks bulge
    Twice(128, [&](const Fold& f) {
        const Points aft{{4, 16}, {17, 3}, {62, 3}, {74, out}, {122, out}, {122, 50}, {4, 50}};
        const Points fore{{134, out}, {180, out}, {190, 3}, {212, 3}, {250, 28}, {250, 44}, {134, 44}};
        for (const Points& plate : {aft, fore}) p.Plating(p.Plate(f(plate), 4, "armour", 4, .3), 131, 22, .4);
        p.Plate(f({{12, 22}, {21, 13}, {44, 13}, {44, 42}, {12, 42}}), 2, "hull", 3, .3);
        p.Vent(17, f(21, 17), 22, 17, 5);
        p.Plate(f({{206, 12}, {212, 12}, {240, 31}, {240, 37}, {206, 37}}), 2, "trim", 2);
        if (g.Tier() >= 2) p.Plate(f({{76, out + 4}, {100, out + 4}, {82, 18}, {68, 18}}), 2, "trim", 2);
        if (g.Tier() >= 4) p.Plate(f({{156, out + 4}, {178, out + 4}, {188, 16}, {174, 16}}), 2, "brass", 2);
        p.Rivets({{50, f(42)}, {64, f(10)}, {190, f(10)}, {194, f(39)}}, 1.1);
    });
    if (g.level >= 3) Dish(p, 30, 27, g.Size(9, 13));
    for (int i = 0; i < g.Count(0, 3); i++) Mast(p, 19 + i * 9, 113, 13 + i % 2 * 6);
}

void Bridge(Pen& p, const Grown& g) {
    // The glass and its bars are measured from bow, so they move with the nose. At 262 it reaches
    // 6 past the part's width of 256.
    const double bow = g.Size(250, 262);
    p.Plate({{170, 38}, {214, 42}, {bow - 8, 50}, {bow, 56}, {bow, 72}, {bow - 8, 78}, {214, 86}, {170, 90}}, 3, "hull",
            5, .15);
    p.Plate({{172, 43}, {212, 47}, {224, 54}, {224, 74}, {212, 81}, {172, 85}}, 4, "armour", 5, .3);
    p.Disc(232, 64, 36, Glow(p.Light("light"), .35));
    Glass(p, {{214, 50}, {224, 50}, {bow - 5, 57}, {bow - 5, 71}, {224, 78}, {214, 78}});
    // Drawn after the glass to divide it into panes, and 1 longer than it at both ends.
    for (const double y : {57.5, 64., 70.5}) p.Line({{213, y}, {bow - 4, y}}, p.T("armour")[2], 1.5);
}

void Tower(Pen& p, const Grown& g) {
    // Nearly all of the tower is measured from r. At 72 it is 144 across and so stands 8 over the
    // part's 128 on both sides.
    const double r = g.Size(54, 72);
    const Colour c = p.Light("light"), dark = "#04202c";
    Around(128, 64, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{r - 8, -10}, {r + 11, -6}, {r + 11, 6}, {r - 8, 10}}), 2.5, "steel", 4);
        const Point q = at(r + 7, 0);
        p.Lamp(q.x, q.y, "light", 1.7, 5);
    });
    p.Ring(128, 64, r, "hull", 4, 9);
    p.Ring(128, 64, r - 6, g.Tier() == 4 ? "brass" : "armour", 4, 3);
    p.Ring(128, 64, r - 10, "armour", 1, 0);
    Around(128, 64, 16, M_PI / 16, [&](const Spoke& at, double) { p.Groove({at(r * .66, 0), at(r - 10, 0)}); });
    p.Pit(128, 64, r * .64, "#071522");
    const int windows = g.Count(8, 16);
    for (int i = 0; i < windows; i++) {
        // Takes .07 off both ends of each window, which leaves .14 between neighbours; with 8
        // windows each spans about .65 of its .79.
        const double a = 2 * M_PI * i / windows + .07, b = 2 * M_PI * (i + 1) / windows - .07, out = r * .6,
                     in = r * .49;
        const auto at = [](double far, double angle) {
            return Point{128 + far * std::cos(angle), 64 + far * std::sin(angle)};
        };
        // Runs from 0 for a window at the upper left, 225 degrees with y downwards, to 1 for the
        // one opposite. Small values give the pale colour and large ones the dark, so the ring
        // looks lit from the upper left.
        const double away = .5 - .5 * std::cos((a + b) / 2 - M_PI * 1.25);
        p.Poly({at(out, a), at(out, b), at(in, b), at(in, a)}, Mix(Mix(c, "#ffffff", .6), Mix(c, dark, .55), away));
    }
    p.Ring(128, 64, r * .43, "armour", 3, 5);
    p.Ring(128, 64, r * .31, "steel", 2, 1);
    p.Dome(128, 64, r * .25, "light", r * 1.1);
}

void CommandCentre(Pen& p, const Grown& g) {
    p.Plate({{1, 12}, {12, 1}, {214, 1}, {255, 26}, {255, 102}, {214, 127}, {12, 127}, {1, 116}}, 3, "hull", 0);
    p.Plating({{5, 14}, {14, 5}, {212, 5}, {251, 28}, {251, 100}, {212, 123}, {14, 123}, {5, 114}}, 121, 18, .9);
    Armour(p, g);
    Trench(p, g);
    Bridge(p, g);
    Tower(p, g);
}

const PartRecipes core{{"parts_comandcenter", {CommandCentre}}};

}  // namespace
