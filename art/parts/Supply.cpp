// What feeds the ship and its interceptors.
#include <cmath>

#include "parts/Recipes.h"

namespace {

// Food: 128 x 128, greenhouses above warm ovens

void Bed(Pen& p, double x, double y, double w, double h, uint32_t seed, const Grown& g) {
    // The order makes the depth: the sunken bed, its warm glow, the plants, and the glass with its
    // bars above them all.
    p.Well(BoxPts(x, y, w, h, 5), "#2b2412", 1.2);
    p.Disc(x + w / 2, y + h / 2, w * .55, Glow(kFood, .55, "#ffd9a0"), h * .6);
    Random random(seed);
    // Beds 80 wide get int(72 / 8.3) = 8 columns. A bed 51 high has four rows, one 32.3 high has
    // three; the max keeps one row in a very low bed.
    const int rows = std::max(1, int(h / 10.5)), columns = int((w - 8) / 8.3);
    for (int j = 0; j < rows; j++)
        for (int i = 0; i < columns; i++) {
            const double px = x + 8 + i * 8.3 + random.Uniform(-1, 1),
                         py = y + h * (j + .5) / rows + random.Uniform(-1, 1);
            p.Disc(px + 1.2, py + 1.2, 4.4, "#0d1a0c", 0, {.fillOpacity = .6});
            p.Disc(px, py, 4.2, random.Choice({Colour("#3f7d3a"), Colour("#57963f"), Colour("#2f6a38")}));
            p.Disc(px - 1, py - 1.2, 2, "#9cc65a", 0, {.fillOpacity = .75});
            // A fruit takes two more random numbers, so a different share of fruit also shifts the
            // plants that follow, even with the same seed.
            if (random() < g.Size(.3, .75))
                p.Disc(px + random.Uniform(-1.5, 2), py + random.Uniform(-1, 2), 1.9, kFood);
        }
    // The pane is nearly clear at .3 of its height, bright above and dark below, so the plants
    // stay visible through it.
    p.Rect(
        x, y, w, h,
        Lin({{0, "#ffffff", .62}, {.16, "#ffffff", .3}, {.3, "#dff6ff", .06}, {.75, "#0a1a2c", .1}, {1, "#0a1a2c", .5}},
            {0, 0, 0, 1}),
        4);
    p.Rect(x + 5, y + 4, w - 12, 2.4, "#ffffff", 1.2, {.fillOpacity = .6});
    for (int i = 0; i <= int(w / 17); i++) {
        // For w = 80 there are five bars, 19.5 apart. Taking 2 off the width keeps the last one
        // within the bed. The divisor needs a width of at least 17.
        const double at = x + (w - 2) * i / int(w / 17);
        p.Rect(at - .8, y, 2.2, h, p.T("armour")[3]), p.Rect(at + 1.4, y, 1, h, "#0a1422", 0, {.fillOpacity = .5});
    }
}

void FoodFactory(Pen& p, const Grown& g) {
    Hull(p, 4, 4, 71);
    Floor(p, g, 72, 7);
    Deck(p, BoxPts(6, 5, 90, g.Tier() == 1 ? 60 : 118, 7), 73, g, 3, 2);
    const int beds = g.Tier() == 1 ? 1 : g.Tier() < 4 ? 2 : 3;
    // A single bed is given the same pitch of 56 as two, which leaves the lower half free for the
    // ovens. Three beds get 37.3 each, and Bed receives 5 less as a gap.
    const double free = 112, pitch = free / (beds == 1 ? 2 : beds);
    for (int i = 0; i < beds; i++) Bed(p, 11, 9 + i * pitch, 80, pitch - 5, 5 + i, g);
    if (beds == 1) {  // ovens fill the rest
        for (int i = 0; i < 2; i++) {
            p.Plate(BoxPts(12 + i * 40, 70, 36, 44, 4), 2.5, "hull", 3, .2);
            p.Well(BoxPts(18 + i * 40, 78, 24, 14, 3), "#1a0d08"),
                p.Rect(20 + i * 40, 80, 20, 10, Lin({{0, "#fff3d0"}, {1, "#ff8a2e"}}, {0, 0, 0, 1}), 2);
            p.Vent(18 + i * 40, 97, 24, 12, 3);
        }
    }
    const int tanks = g.Count(1, 4);
    // The tanks share 104 units whatever their number: four are 22 high and start 26 apart. The
    // decimal point keeps the division from dropping fractions.
    for (int i = 0; i < tanks; i++)
        Tank(p, 99, 14 + i * 104. / tanks, 17, 104. / tanks - 4, g.Tier() == 4 ? "steel" : "armour", 1);
    if (g.Tier() >= 3) Twice(128, [&](const Fold& f) { p.Plate(BoxPts(30, f(2, 7), 42, 7, 2), 1.6, "trim", 2); });
    // Going back by half the pitch of 9 for each lamp after the first centres the row on 64: five
    // lamps start at 46 and end at 82.
    LampRow(p, 119, 64 - (g.level - 1) * 4.5, 0, 9, g.level, "#ff9a3c", 1.3);
}

// Iron: 128 x 128, jaws that crush scrap, furnaces, ingots on their way

void IronWorks(Pen& p, const Grown& g) {
    Hull(p, 4, 4, 81);
    Floor(p, g, 82, 7);
    if (g.Tier() == 1) Deck(p, BoxPts(6, 5, 86, 83, {14, 6, 14, 14}), 83, g, 3, 2);
    const double r = g.Size(32, 39);
    p.Ring(48, 46, r, g.Tier() == 4 ? "brass" : "steel", 4, 4);
    p.Pit(48, 46, r - 5, "#060c15");
    Random random(9);
    for (int i = 0; i < 34; i++) {  // scrap
        // The root spreads the scrap evenly over the disc. Without it, half of the pieces would
        // lie within half the radius, which is only a quarter of the area.
        const double a = random.Uniform(0, 6.28), d = r * .78 * std::sqrt(random());
        const double x = 48 + d * std::cos(a), y = 46 + d * std::sin(a);
        p.Poly(Ngon(x, y, random.Uniform(2, 4.5), random.Range(3, 6), a), Mix("#4a5866", "#b4c0c8", random()));
    }
    // Each jaw is a wedge, 3 wide near the centre and 13 at the rim. They come after the scrap so
    // that they lie on top of it.
    Around(48, 46, g.Count(3, 6), .5, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{r * .32, -1.5}, {r * .93, -6.5}, {r * .93, 6.5}, {r * .32, 1.5}}), 1.7, "steel", 3, .2);
    });
    p.Well(BoxPts(96, 10, 22, 108, 2));  // the belt
    for (double y = 14; y < 116; y += 4) p.Line({{98, y}, {116, y}}, "#4c5f74", 1, .6);
    const Tone ingot{"#3b4856", "#74838f", "#b4c0c8", "#dfe7ea", "#ffffff"};
    const int ingots = g.Count(2, 7);
    for (int i = 0; i < ingots; i++) {
        // Seven ingots are 14.6 apart and 11 long, so they don't touch, and the last ends at
        // 112.4, before the end of the belt at 118.
        const double y = 14 + i * 102. / ingots;
        p.Plate({{100, y}, {114, y}, {114, y + 11}, {100, y + 11}}, 2.4, ingot, 2);
    }
    const int furnaces = g.Count(1, 4);
    for (int i = 0; i < furnaces; i++) {
        // The furnaces divide the same 80 units, so more of them means narrower ones. The opening
        // takes 13 off w: with four furnaces, w is 20 and 7 remain. Many more wouldn't leave any
        // opening.
        const double w = 80. / furnaces, x = 10 + i * w;
        p.Plate(BoxPts(x, 92, w - 3, 26, 3), 2, "hull", 3, .25);
        p.Rect(x + 4, 99, w - 11, 11, "#1a0d08", 1),
            p.Rect(x + 5, 100, w - 13, 9, Lin({{0, "#fff3d0"}, {1, "#ff8a2e"}}, {0, 0, 0, 1}), 1);
        p.Disc(x + w / 2 - 1.5, 104, w * .7, Glow("#ff8a2e", .45), 14);
    }
    if (g.Tier() >= 3) p.Plate({{84, 12}, {93, 8}, {93, 80}, {84, 74}}, 2, "trim", 3);
}

// The interceptor factory: 192 x 128, a craft between gantries

void Production(Pen& p, const Grown& g) {
    Hull(p, 6, 4, 91);
    Floor(p, g, 92, 9);
    p.Well(BoxPts(44, 16, 112, 96, 8), "#142236", 2);
    for (double x = 56; x < 154; x += 14) p.Groove({{x, 18}, {x, 110}}, .6);
    const int lines = std::min(3, g.Count(1, 3));
    for (int i = 0; i < lines; i++) {
        // The lines are centred on 64: one lies there, two at 48 and 80, three at 32, 64 and 96.
        // Dividing by 2 without the point would put two at 64 and 96.
        const double y = 64 + (i - (lines - 1) / 2.) * 32;
        p.Disc(100, y, 30, Glow(p.Light("warm"), .35), 16);
        // Craft shrink as lines are added, since neighbouring lines are only 32 apart.
        Show(p, "interceptor_natter_0" + std::to_string(g.level), 100, y, lines == 1 ? 1.35 : lines == 2 ? 1 : .78);
    }
    for (int i = 0; i < 2; i++) {  // gantries with their welding arms
        const double x = i ? 128 : 66;
        p.Plate(BoxPts(x, 10, 9, 108, 2), 2, Tone{"#5a3208", "#a8651a", "#e3a03a", "#f8c96a", "#fff0c4"}, 4);
        p.Lamp(x + 4.5, 64 + (i ? -14 : 14), "#ffe6a0", 2.2, 5);
    }
    Twice(128, [&](const Fold& f) { Crate(p, 10, f(14, 30), 28, 30, g.Tier() >= 3 ? "trim" : "hull"); });
    p.Vent(12, 52, 24, 24, 5);
    Hazard(p, 161, 20, 9, 88);
    LampRow(p, 178, 64 - (g.level - 1) * 8, 0, 16, g.level, "light", 2);
    if (g.Tier() >= 3)
        Twice(128, [&](const Fold& f) { p.Plate(f({{82, -2}, {118, -2}, {126, 8}, {74, 8}}), 2, "trim", 2); });
}

// The hangar: 256 x 64, a runway with craft ready to go

void Hangar(Pen& p, const Grown& g) {
    Hull(p, 8, 2, 61);
    Deck(p, BoxPts(4, 3, 248, 58, {10, 4, 4, 10}), 62, g, 3, 0);
    p.Well(BoxPts(34, 10, 212, 44, {6, 2, 2, 6}), "#142236", 2);
    p.Line({{44, 32}, {240, 32}}, "#f3efe2", 1.4, .45);
    const int craft = g.Count(2, 5);
    const double pitch = 190. / craft;
    for (int i = 0; i < craft; i++) {
        // Each craft stands in the middle of its share of the 190 units. Five are 38 apart, just
        // enough for rings 34 across, and the shares end at 234, before the hazard strip at 240.
        const double x = 44 + pitch * (i + .5);
        p.Disc(x, 32, 17, {}, 0, {.stroke = p.Light("warm"), .strokeWidth = 1.5, .strokeOpacity = .7});
        // The craft improve more slowly than the hangar: levels 2 and 3 show number 2, levels 4
        // and 5 number 3, and from level 8 on it stays at 5.
        Show(p, "interceptor_natter_0" + std::to_string(std::min(5, 1 + g.level / 2)), x, 32, .62);
    }
    Hazard(p, 240, 11, 8, 42);
    for (int i = 0; i < 2; i++) Tank(p, 9, 11 + i * 22, 20, 18, g.Tier() == 4 ? "brass" : "steel", 1);
    Twice(64, [&](const Fold& f) {
        // One lamp more than there are gaps: the row runs from 52 to 232 at any level, with four
        // lamps 60 apart at level 1 and eight at level 5.
        LampRow(p, 52, f(6.5), 180. / (g.level + 2), 0, g.level + 3, "light", 1.3);
        if (g.Tier() >= 3) p.Plate(f({{200, -2}, {236, -3}, {248, 6}, {196, 7}}), 1.8, "trim", 2);
    });
}

// Laboratories: 128 x 128, each shows its craft as light in a round chamber

void Laboratory(Pen& p, const Grown& g, const std::string& craft, const Colour& light, const ToneOf& tone) {
    Hull(p, 4, 4, 101);
    Floor(p, g, 102, 12);
    p.Ring(64, 64, 49, tone, 4, 4);
    p.Pit(64, 64, 42, "#071a28");
    p.Disc(64, 64, 54, Glow(light, .55));
    // The circles have radii 34, 26 and 18, from the outside in, all within the pit of 42.
    for (int i = 1; i <= g.Count(1, 3); i++)
        p.Disc(64, 64, 42 - i * 8, {}, 0, {.stroke = light, .strokeWidth = 1, .strokeOpacity = .6});
    p.Line({{24, 64}, {104, 64}}, light, 1, .35), p.Line({{64, 24}, {64, 104}}, light, 1, .35);
    Show(p, craft, 64, 64, 1.3);
    // The quarter turn puts the four clamps on the diagonals, clear of the cross of light. They
    // reach from inside the pit across its ring, with a lamp near the inner end.
    Around(64, 64, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{34, -6}, {56, -9}, {62, -5}, {62, 5}, {56, 9}, {34, 6}}), 2.3, "armour", 4, Shine(g));
        const Point q = at(38, 0);
        p.Lamp(q.x, q.y, light, 2, 5);
    });
    LampRow(p, 64 - (g.level - 1) * 6, 10, 12, 0, g.level, light, 1.6);
    if (g.Tier() >= 3) Twice(128, [&](const Fold& f) { p.Plate(BoxPts(44, f(-2, 8), 40, 8, 3), 2, "trim", 2); });
}
// The zero is fixed, so the name has two digits only for levels below 10.
std::string Craft(const char* name, const Grown& g) {
    return std::string("interceptor_") + name + "_0" + std::to_string(g.level);
}
void NatterLab(Pen& p, const Grown& g) { Laboratory(p, g, Craft("natter", g), kTeal, "steel"); }
// The craft's name goes into the picture's name as it is spelled here, which differs from the
// template's name in the table below.
void MarcelineLab(Pen& p, const Grown& g) { Laboratory(p, g, Craft("macelline", g), "#ffb84a", "brass"); }
void SwordfishLab(Pen& p, const Grown& g) { Laboratory(p, g, Craft("swordfish", g), "#b07aff", "armour"); }
// The level is ignored: a fixed Grown and a picture without a number make this laboratory the same
// at any level.
void ViperLab(Pen& p, const Grown&) { Laboratory(p, {3, 5, 4, 4}, "drone", "#5fe08a", "hull"); }

// Nothing reads this object; building it enters the recipes into PartRecipes::All() before
// RegisterParts needs them. A name that is already registered keeps its first recipe. These parts
// have a body only, without head or arm.
const PartRecipes supply{
    {"parts_food_production", {FoodFactory}},     {"parts_iron_production", {IronWorks}},
    {"parts_ic_production", {Production}},        {"parts_ic_hangar", {Hangar}},
    {"parts_ic_study_natter", {NatterLab}},       {"parts_ic_study_marceline", {MarcelineLab}},
    {"parts_ic_study_swordfish", {SwordfishLab}}, {"parts_ic_study_viper", {ViperLab}},
};

}  // namespace
