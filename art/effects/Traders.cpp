// Craft of people who come and go beside the player's ship, seen from above, nose to the right.
#include <numbers>

#include "Craft.h"
#include "effects/Effects.h"
#include "interface/Recipes.h"

namespace {

void Engines(Pen& p, double x, std::initializer_list<double> rows) {
    for (const double y : rows) {
        p.Tube(x, y - 6, 16, 12, "steel", false, 0, 3);
        p.Disc(x, y, 2.2, p.Light("light"), 6);
        p.Disc(x - .3, y, 1.2, "#ffffff", 4);
    }
}

void Cab(Pen& p, double x, double y) {
    p.Plate({{x, y - 15}, {x + 20, y - 13}, {x + 34, y - 6}, {x + 34, y + 6}, {x + 20, y + 13}, {x, y + 15}}, 3,
            "armour", 4);
    p.Poly({{x + 17, y - 9}, {x + 29, y - 4}, {x + 29, y + 4}, {x + 17, y + 9}},
           Lin({{0, "#d8fffd"}, {.4, p.Light("light")}, {1, "#0b5f6d"}}), {.stroke = "#04202c", .strokeWidth = 2});
}

// A row of containers on a spine: what it loses, others sell.
void Freighter(Pen& p) {
    p.Plate(BoxPts(14, 32, 110, 16, 4), 3, "hull", 5);
    Engines(p, 3, {34, 46});
    const ToneOf loads[] = {"trim", "brass", "armour", "trim", "steel", "brass"};
    for (int i = 0; i < 6; i++) {
        const double x = 22 + i % 3 * 29, y = i < 3 ? 8 : 44;
        p.Plate(BoxPts(x, y, 27, 28, 2), 2.5, loads[i], 4);
        for (int rib = 0; rib < 4; rib++) p.Rect(x + 5 + rib * 5, y + 4, 1.6, 20, kNight, 0, {.fillOpacity = .35});
    }
    Cab(p, 112, 40);
    p.Lamp(18, 40, "warm", 1.8, 5);
}

// Kiv's studio: a screen that never goes dark, and a dish to be heard everywhere.
void Studio(Pen& p) {
    Engines(p, 2, {26, 54});
    p.Plate({{12, 18}, {30, 8}, {92, 8}, {112, 20}, {112, 60}, {92, 72}, {30, 72}, {12, 62}}, 3.5, "armour", 6);
    p.Plate(BoxPts(24, 60, 72, 7, 2), 1.5, kUi.amber, 1);
    p.Plate(BoxPts(24, 13, 72, 7, 2), 1.5, kUi.amber, 1);
    p.Well(BoxPts(44, 24, 50, 32, 4), "#062033");
    p.Rect(47, 27, 44, 26, Lin({{0, "#d8fffd"}, {.5, kTeal}, {1, "#0b5f6d"}}));
    for (int line = 0; line < 6; line++) p.Rect(47, 29 + line * 4, 44, 1, "#04202c", 0, {.fillOpacity = .3});
    p.Ring(30, 40, 12, "steel", 3, 3);
    p.Dome(30, 40, 4, "warm", 10);
    Cab(p, 104, 40);
}

// The black market: rows of lit stalls on a barge, under a dome.
void MarketShip(Pen& p) {
    Engines(p, 4, {52, 76, 104, 128});
    p.Plate({{16, 44}, {44, 26}, {330, 26}, {392, 66}, {392, 114}, {330, 154}, {44, 154}, {16, 136}}, 5, "hull", 9);
    const ToneOf roofs[] = {"trim", "brass", "armour", "steel"};
    for (int i = 0; i < 12; i++) {
        const double x = 54 + i % 6 * 45, y = i < 6 ? 10 : 126;
        p.Plate(BoxPts(x, y, 40, 44, 4), 3, roofs[(i + i / 6) % 4], 5);
        p.Well(BoxPts(x + 7, y + (i < 6 ? 26 : 8), 26, 10, 2), "#3a1f08");
        p.Lamp(x + 20, y + (i < 6 ? 31 : 13), "warm", 2.6, 9);
    }
    p.Plate(BoxPts(40, 70, 316, 40, 8), 3.5, "armour", 6);
    p.Plate(BoxPts(52, 86, 290, 8, 2), 1.5, kUi.amber, 1);
    p.Ring(190, 90, 32, "brass", 6, 5);
    p.Dome(190, 90, 22, "warm", 26);
    Cab(p, 376, 90);
}

const Pictures traders{
    Picture("market-ship", 420, 180, [](Pen& p) { p.Use(MarketShip, kOwn, 0, false); }),
    Picture("freighter", 150, 80, [](Pen& p) { p.Use(Freighter, kOwn, 0, false); }),
    Picture("kiv-studio", 142, 80, [](Pen& p) { p.Use(Studio, kOwn, 0, false); }),
};

}  // namespace
