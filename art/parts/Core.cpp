// The command centre, 256 x 128: engines aft, the tower, the bridge towards the bow. The map shows it as the whole
// ship.
#include <cmath>

#include "parts/Recipes.h"

namespace {

void Trench(Pen& p, const Grown& g) {
    for (const double y : {56., 67.}) p.Tube(34, y, 60, 5, "steel", false, 0, 1);
    for (const double x : {46., 64.}) p.Plate(BoxPts(x, 52, 6, 24, 1), 1.2, "hull", 1, .3);
    Twice(128, [&](const Fold& f) {
        for (const double x : {121., 130.}) p.Tube(x, f(6, 26), 5, 26, "steel", true, 0, 1);
        p.Plate(BoxPts(117, f(14, 6), 22, 6, 1), 1.2, g.Tier() == 4 ? "brass" : "hull", 1, .3);
    });
}

void Armour(Pen& p, const Grown& g) {
    Twice(128, [&](const Fold& f) {
        for (int i = 0; i < g.Count(1, 2); i++)
            Engine(p, 2, f(g.Count(1, 2) == 1 ? 26 : 17 + i * 22), 30, g.Count(1, 2) == 1 ? 14 : 10);
        const Points aft{{30, 14}, {40, 6}, {114, 6}, {114, 34}, {98, 50}, {30, 50}};
        const Points fore{{142, 6}, {196, 6}, {226, 24}, {226, 40}, {190, 48}, {142, 36}};
        Deck(p, f(aft), 131, g, 4, 4), Deck(p, f(fore), 132, g, 4, 4);
        if (g.Tier() >= 2) {
            p.Plate(f({{36, 20}, {52, 12}, {66, 12}, {66, 44}, {36, 44}}), 2, "hull", 3, .3);
            p.Vent(41, f(22, 17), 20, 17, 5);
        }
        if (g.Tier() >= 3)
            p.Plate(f({{156, 10}, {192, 10}, {214, 25}, {210, 36}, {186, 40}, {156, 30}}), 2.5, "armour", 3);
        if (g.Tier() >= 3)
            p.Plate(f({{74, 2}, {104, -3}, {112, 6}, {108, 14}, {76, 14}}), 2.5, g.Tier() == 4 ? "brass" : "trim", 3);
        if (g.Tier() >= 4) p.Plate(f({{164, 1}, {200, -3}, {222, 14}, {204, 12}}), 2.5, "brass", 3);
        p.Rivets({{80, f(20)}, {106, f(12)}, {148, f(11)}, {148, f(32)}}, 1.1);
    });
    if (g.level >= 3) Dish(p, 88, 26, g.Size(7, 11));
    for (int i = 0; i < g.Count(0, 4); i++) Mast(p, 78 + i * 8, 104, 15 + i % 2 * 6);
}

void Bridge(Pen& p, const Grown& g) {
    const double bow = g.Size(236, 252);
    p.Plate({{160, 44}, {206, 47}, {bow - 8, 53}, {bow, 58}, {bow, 70}, {bow - 8, 75}, {206, 81}, {160, 84}}, 3, "hull",
            4, .15);
    p.Plate({{162, 48}, {204, 51}, {222, 56}, {222, 72}, {204, 77}, {162, 80}}, 4, "armour", 5);
    const Points panes{{208, 53}, {216, 53}, {bow - 5, 58}, {bow - 5, 70}, {216, 75}, {208, 75}};
    p.Disc(226, 64, 32, Glow(p.Light("light"), .35));
    Glass(p, panes);
    for (const double y : {58.6, 64., 69.4}) p.Line({{207, y}, {bow - 4, y}}, p.T("armour")[2], 1.5);
}

void Tower(Pen& p, const Grown& g) {
    const double r = g.Size(34, 47);
    const Colour c = p.Light("light"), dark = "#04202c";
    Around(128, 64, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{r - 8, -8}, {r + 11, -5}, {r + 11, 5}, {r - 8, 8}}), 2.5, "armour", 4);
        const Point q = at(r + 7, 0);
        p.Lamp(q.x, q.y, "light", 1.7, 5);
    });
    p.Ring(128, 64, r, "hull", 4, 6);
    p.Ring(128, 64, r - 5, g.Tier() == 4 ? "brass" : "armour", 4, 3);
    p.Ring(128, 64, r - 9, "armour", 1, 0);
    Around(128, 64, 16, M_PI / 16, [&](const Spoke& at, double) { p.Groove({at(r * .66, 0), at(r - 10, 0)}); });
    p.Pit(128, 64, r * .64, "#071522");
    const int windows = g.Count(6, 14);
    for (int i = 0; i < windows; i++) {
        const double a = 2 * M_PI * i / windows + .07, b = 2 * M_PI * (i + 1) / windows - .07, out = r * .6,
                     in = r * .49;
        const auto at = [](double far, double angle) {
            return Point{128 + far * std::cos(angle), 64 + far * std::sin(angle)};
        };
        const double away = .5 - .5 * std::cos((a + b) / 2 - M_PI * 1.25);
        p.Poly({at(out, a), at(out, b), at(in, b), at(in, a)}, Mix(Mix(c, "#ffffff", .6), Mix(c, dark, .55), away));
    }
    p.Ring(128, 64, r * .43, "armour", 3, 5);
    p.Ring(128, 64, r * .29, "steel", 2, 1);
    p.Dome(128, 64, r * .23, "light", r * .9);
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
