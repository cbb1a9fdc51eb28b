// Ships that call at the player's home, and things adrift that have a name. Ships are seen from above, nose to the
// left, since they wait at the right of the player's.
#include <cmath>
#include <numbers>

#include "interface/Recipes.h"
#include "parts/Fittings.h"
#include "space/Noise.h"

namespace {

// Draws three freighters, a ship with an advert, and three large landmarks. The ships are built
// with the cab at the right, and Use then mirrors them across the width of their picture, so that
// the nose points left. Parts that come in pairs are drawn through Twice, whose Fold turns a
// height in the upper half into its counterpart below. Landmarks are drawn around (125, 125) and
// enlarged four times.
constexpr Tone kRelicStone{"#12201e", "#2c4a44", "#56786c", "#8caa98", "#dceed8"};

void TugCab(Pen& p, double x, double y, const ToneOf& tone) {
    p.Plate({{x, y - 16}, {x + 18, y - 14}, {x + 32, y - 6}, {x + 32, y + 6}, {x + 18, y + 14}, {x, y + 16}}, 3, tone,
            4);
    Glass(p, {{x + 15, y - 8}, {x + 27, y - 4}, {x + 27, y + 4}, {x + 15, y + 8}});
}

// A spine with two engines and a cab; the load hangs above and below it.
Pen::Recipe Freighter(std::function<void(Pen&, const Fold&)> load) {
    // The load is copied into the recipe, which outlives this call. It goes on after the spine and
    // overlaps it: a load from 8 to 40 covers the first 4 of the spine, which begins at 36.
    const Pen::Recipe ship = [load](Pen& p) {
        Twice(96, [&](const Fold& f) { Engine(p, 2, f(39), 20, 7); });
        p.Plate(BoxPts(16, 36, 92, 24, 5), 3, "hull", 5);
        Twice(96, [&](const Fold& f) { load(p, f); });
        Stripe(p, 24, 45, 70, 6);
        TugCab(p, 98, 48, "armour");
    };
    // 132 has to match the width given in kVisitors, and the 96 folded above its height.
    return [ship](Pen& p) { p.Use(ship, kOwn, 132, true); };
}

void Greenhouses(Pen& p, const Fold& f) {
    p.Plate(BoxPts(26, f(8, 32), 68, 32, 7), 3, "armour", 4);
    p.Well(BoxPts(31, f(13, 22), 58, 22, 4), "#14361c");
    for (int i = 0; i < 10; i++) {
        // Five plants to a row, two rows: plant 7 stands in column 2 of row 1, at x = 60 and
        // height 29 before folding.
        const double x = 38 + i % 5 * 11, y = f(19 + i / 5 * 10);
        p.Disc(x, y, 5, Ball(kUi.green));
        // The shift of 1 is added after the fold, so the fruit sits to the lower right in both
        // halves instead of being mirrored.
        p.Disc(x + 1, y + 1, 3, Ball(ToneOfColour(kFood)));
    }
}

void OreCrates(Pen& p, const Fold& f) {
    for (int i = 0; i < 3; i++) Crate(p, 25 + i * 24, f(8, 32), 22, 32, i == 1 ? "brass" : "steel");
}

void UraniumCasks(Pen& p, const Fold& f) {
    p.Plate(BoxPts(26, f(12, 28), 68, 28, 6), 2.5, "hull", 4, .1);
    for (const double x : {43., 77.}) {
        p.Ring(x, f(22), 16, "armour", 4, 3);
        p.Dome(x, f(22), 9, kUranium, 18);
    }
}

// Haste's transporter carries a screen with its own advert.
void AdvertShip(Pen& p) {
    Twice(110, [&](const Fold& f) {
        Engine(p, 2, f(22), 26, 9);
        p.Plate(f({{22, 10}, {70, 4}, {118, 26}, {118, 40}, {22, 40}}), 3, kUi.amber, 4);
        Hazard(p, 34, f(12, 6), 36, 6);
    });
    p.Plate(BoxPts(20, 24, 118, 62, 10), 3.5, "armour", 6);
    p.Well(BoxPts(30, 32, 92, 46, 5), "#062033");
    p.Rect(33, 35, 86, 40, Lin({{0, "#1fc2c6"}, {1, "#17408a"}}));
    TugCab(p, 132, 55, kUi.amber);
    LampRow(p, 38, 28, 15, 0, 6, "warm");
    LampRow(p, 38, 82, 15, 0, 6, "warm");
}

void AdvertShipWithSign(Pen& p) {
    p.Use(AdvertShip, kOwn, 168, true);
    p.Disc(92, 55, 34, Glow(kTeal, .35));
    // The sign is drawn outside Use, so the icon is not mirrored with the ship. Its place is
    // worked out by hand: the screen's middle is at 76, and 168 - 76 = 92.
    p.Icon("play", 92, 55, 44, kWarm);
}

void Relic(Pen& p) {
    // Starts at -pi/2, which is straight up as y grows downwards. The arms begin 44 from the
    // middle, under the ring of 54 that is drawn after them.
    Around(125, 125, 5, -std::numbers::pi / 2, [&](const Spoke& spoke, double) {
        p.Plate(Bent(spoke, {{44, -22}, {96, -30}, {122, 0}, {96, 30}, {44, 22}}), 6, kRelicStone, 6);
        p.Lamp(spoke(92, 0).x, spoke(92, 0).y, "#7dffc0", 5, 4);
    });
    p.Ring(125, 125, 54, kRelicStone, 12, 6);
    p.Pit(125, 125, 36, "#04140f");
    p.Dome(125, 125, 20, "#7dffc0", 60);
}

void Meteor(Pen& p) {
    p.Disc(125, 125, 130, Glow("#ff8a3a", .3, "#ff8a3a"));
    Show(p, "asteroid-2", 36, 62, .8);
    Show(p, "asteroid-3", 214, 200, .9);
    Show(p, "asteroid-uranium", 125, 125, 3.4);
}

void Waste(Pen& p) {
    Random random(8);
    const ToneOf tones[] = {"hull", "steel", "armour", "brass", "hull", "trim"};
    for (int piece = 0; piece < 22; piece++) {
        // A turn of 2.4, about 137.5 degrees, keeps neighbours in the list far apart, while reach
        // shrinks from 92 to 12.2. So the heap is laid from the outside in, with the last pieces
        // on top in the middle. The random calls run in a fixed order; one more would change all
        // pieces after it.
        const double reach = 92 - piece * 3.8, angle = piece * 2.4, w = random.Uniform(26, 58),
                     h = random.Uniform(16, 36);
        p.Open({.x = 125 + reach * std::cos(angle),
                .y = 125 + reach * std::sin(angle) * .8,
                .rotate = random.Uniform(-40, 40)});
        if (piece % 5 == 4) Tank(p, -w / 2, -h / 2, w, h);
        else Crate(p, -w / 2, -h / 2, w, h, tones[piece % 6]);
        p.Shut();
    }
}

// The map shows these at a tenth of their size.
Picture Landmark(const char* name, void (*draw)(Pen&)) {
    return Picture(name, 1000, 1000, [draw](Pen& p) { p.Use(draw, 0, 0, 4); }).Density(.4).Margin(80);
}

const Pictures kVisitors{
    {"colony-ship-food", 132, 96, Freighter(Greenhouses)},
    {"colony-ship-iron", 132, 96, Freighter(OreCrates)},
    {"colony-ship-uranium", 132, 96, Freighter(UraniumCasks)},
    {"advert-ship", 168, 110, AdvertShipWithSign},
    Landmark("ancient_relic_01", Relic),
    Landmark("meteor_01", Meteor),
    Landmark("space_waste_01", Waste),
};

}  // namespace
