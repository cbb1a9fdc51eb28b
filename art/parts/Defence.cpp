// What keeps a ship whole: shields, decoys, the healer; and the four parts whose skills turn a battle.
#include <cmath>

#include "Craft.h"
#include "parts/Recipes.h"

namespace {

// Draws the defensive parts and the four skill parts, each by a recipe that PartRecipes lists
// under the part's name. A recipe lays a Hull sized in cells of 32, then decks and wells, then the
// lights and the fittings that overlap them. Level and tier, asked of Grown, set sizes, counts and
// metals, though some parts ignore them. Glowing gives both shields their lit outlines, and Flares
// serves both decoys.
void Glowing(Pen& p, const Points& outline, double width = 1) {
    const Colour c = p.Light("light");
    // Three strokes on one outline, from wide and faint to thin and solid, make the glow. Only the
    // thinnest is mixed with white, which gives it a hot core.
    for (const auto& [w, alpha] : {std::pair{5., .18}, {2.4, .55}, {1., 1.}})
        p.Poly(outline, {},
               {.stroke = Mix(c, "#ffffff", w < 2 ? .35 : 0), .strokeWidth = w * width, .strokeOpacity = alpha});
}

// The shield around the whole ship: 128 x 128

void ShieldAll(Pen& p, const Grown& g) {
    Hull(p, 4, 4, 41);
    const Colour c = p.Light("light");
    p.Plate(Ngon(64, 64, 60, 6), 4.5, "steel", 3, Shine(g));
    Around(64, 64, 6, M_PI / 6, [&](const Spoke& at, double) {
        p.Groove({at(34, 0), at(46, 0)});
        if (g.Tier() >= 3) p.Plate(Bent(at, {{43, -9}, {49, -9}, {49, 9}, {43, 9}}), 1.6, "trim", 2);
    });
    p.Well(Ngon(64, 64, 42, 6), "#071a28", 1.6);
    p.Disc(64, 64, 58, Glow(c, .5));
    // Each hexagon is 6.5 smaller than the one before: 36, 29.5, 23, 16.5. More than four would
    // soon run into the dome.
    for (int i = 0; i < g.Count(1, 4); i++) Glowing(p, Ngon(64, 64, 36 - i * 6.5, 6));
    const int arms = g.Tier() < 3 ? 3 : 6;
    // Arms start at 60 degrees. Three stand at 60, 180 and 300, and when there are six the new
    // ones fall between them, so the old ones keep their places.
    Around(64, 64, arms, M_PI / 3, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{13, -5}, {40, -7}, {48, -4}, {48, 4}, {40, 7}, {13, 5}}), 2.3, "armour", 3, Shine(g));
        const Point q = at(41, 0);
        p.Lamp(q.x, q.y, "light", 1.8, 4);
    });
    p.Ring(64, 64, 19, Metal(g), 4, 4);
    p.Dome(64, 64, g.Size(10, 14), "light", 36);
}

// The shield over its neighbours: 96 x 96

void ShieldSection(Pen& p, const Grown& g) {
    Hull(p, 3, 3, 43);
    p.Plate(BoxPts(6, 6, 84, 84, 20), 3, "hull", 2, .3);
    p.Well(BoxPts(18, 18, 60, 60, 14), "#071a28", 1.5);
    // Each square moves in by 5 and loses 10 of its side, so it stays centred on 48: the fourth
    // starts at 37 with a side of 22. Its corners shrink along with it.
    for (int i = 0; i < g.Count(1, 4); i++)
        Glowing(p, BoxPts(22 + i * 5, 22 + i * 5, 52 - i * 10, 52 - i * 10, 11 - i * 2));
    p.Disc(48, 48, 40, Glow(p.Light("light"), .4));
    Around(48, 48, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{24, -7}, {44, -10}, {50, -6}, {50, 6}, {44, 10}, {24, 7}}), 2.2, "armour", 3, Shine(g));
        if (g.Tier() >= 2)
            p.Plate(Bent(at, {{34, -4}, {43, -5}, {43, 5}, {34, 4}}), 1.2, g.Tier() == 4 ? "brass" : "trim", 1);
        const Point q = at(28, 0);
        p.Lamp(q.x, q.y, "light", 1.8, 4.5);
    });
    p.Plate(Ngon(48, 48, 13, 4), 2.6, Metal(g), 3);
    p.Dome(48, 48, 6, "light", 20);
}

// Decoys: 128 x 128, cartridges that fly off when shots come near

void Flares(Pen& p, const LightOf& light, bool square) {
    Deck(p, BoxPts(5, 5, 118, 118, 10), 46, 3, 0);
    p.Well(BoxPts(14, 14, 100, 100, 6));
    for (int row = 0; row < 4; row++)
        for (int column = 0; column < 4; column++) {
            const double x = 28 + column * 24, y = 28 + row * 24;
            // A fixed pattern that looks random: it empties three of the sixteen, at row 0 column
            // 0, row 1 column 3 and row 3 column 2. The same three are empty at each level.
            const bool used = (row * 5 + column * 3) % 7 == 0;
            if (square) p.Plate(Ngon(x, y, 11.5, 6), 2, "steel", 2);
            else p.Ring(x, y, 10.5, "steel", 2, 2);
            if (used) p.Pit(x, y, 6, "#04101a");
            else p.Dome(x, y, 6, light, 13);
        }
    Stripe(p, 10, 60, 5, 8), Stripe(p, 113, 60, 5, 8);
}
// The level is left unnamed because decoys look the same at all levels. The two kinds differ in
// light and in the shape of their cartridges.
void PhysicalFlare(Pen& p, const Grown&) { Hull(p, 4, 4, 45), Flares(p, "warm", false); }
void EnergyFlare(Pen& p, const Grown&) { Hull(p, 4, 4, 47), Flares(p, "#b07aff", true); }

// Nightingale: 96 x 96, heals its neighbours

void Nightingale(Pen& p, const Grown& g) {
    Hull(p, 3, 3, 51);
    const Colour green = "#5fe08a";
    Twice(96, [&](const Fold& f) {  // folded wings
        // Feathers are laid from the outer to the inner, each over the last. The factors are
        // written 7. and not 7, because braces refuse to turn an int variable into a double.
        for (int i = 0; i < g.Count(1, 3); i++)
            p.Plate(f({{8 + i * 7., 38 - i * 11.},
                       {70 - i * 4., 20 - i * 6.},
                       {86 - i * 5., 26 - i * 6.},
                       {60, 36 - i * 7.},
                       {16 + i * 7., 46 - i * 10.}}),
                    2.4, "armour", 3, Shine(g));
    });
    p.Ring(48, 48, 34, "armour", 4, 4);
    p.Pit(48, 48, 26, "#06251c");
    p.Disc(48, 48, 44, Glow(green, .5));
    // a is half the width of the cross's bars and b half their length, so a must stay below b for
    // the outline to be a cross. The corners run around it from the top left.
    const double a = g.Size(6.5, 8), b = g.Size(17, 21);
    const Points cross{{48 - a, 48 - b}, {48 + a, 48 - b}, {48 + a, 48 - a}, {48 + b, 48 - a},
                       {48 + b, 48 + a}, {48 + a, 48 + a}, {48 + a, 48 + b}, {48 - a, 48 + b},
                       {48 - a, 48 + a}, {48 - b, 48 + a}, {48 - b, 48 - a}, {48 - a, 48 - a}};
    p.Plate(cross, 2, Tone{"#0c5a35", "#1f9458", "#43c77a", "#7df0a6", "#e4ffe9"}, 2);
    Around(48, 48, g.Count(2, 8), M_PI / 4, [&](const Spoke& at, double) {
        const Point q = at(30, 0);
        p.Lamp(q.x, q.y, green, 1.5, 3.5);
    });
}

// Power: 128 x 160, carries the ship's power further

void PowerSystem(Pen& p, const Grown&) {
    Hull(p, 4, 5, 53);
    Twice(160, [&](const Fold& f) {
        p.Plate(f({{6, 6}, {122, 6}, {122, 44}, {96, 44}, {84, 30}, {44, 30}, {32, 44}, {6, 44}}), 3, "hull", 2, .3);
        Deck(p, f({{36, 5}, {92, 5}, {92, 18}, {84, 26}, {44, 26}, {36, 18}}), 54);
        RoundCoil(p, 19, f(21), 11, 2), RoundCoil(p, 109, f(21), 11, 2);
        for (const double x : {18., 100.})
            p.Tube(x, f(46, 34), 10, 34, "steel", true, 2, 2), Windings(p, x - 1.5, f(50, 26), 13, 26, 5, true);
    });
    p.Ring(64, 80, 45, "steel", 4, 4);
    p.Pit(64, 80, 38, "#04161c");
    Ray(p, 52, 36, 24, 88, "light", true);
    // The braces come after the ray so that they cross over it. Their heights pair up to 160,
    // which keeps them even about the middle at 80.
    for (const double y : {46., 68., 92., 114.})
        p.Plate(BoxPts(40, y - 5, 48, 10, 3), 2.2, "armour", 4), p.Rect(46, y - 1, 36, 2.4, p.T("trim")[2]);
    Stripe(p, 58, 10, 12, 5), Stripe(p, 58, 145, 12, 5);
}

// Skills

// 96 x 256: all guns aim where its eyes look.
void SpotAttack(Pen& p, const Grown& g) {
    Hull(p, 3, 8, 61);
    Deck(p, {{6, 14}, {14, 6}, {82, 6}, {90, 14}, {90, 242}, {82, 250}, {14, 250}, {6, 242}}, 62, g, 4, 0);
    p.Well(BoxPts(16, 14, 64, 228, 8), "#071a28", 1.5);
    const Colour red = "#ff5a4a";
    for (const double y : {56., 128., 200.}) {
        // The middle eye keeps its size while the outer two grow. Comparing with == holds here
        // because y comes straight from the list as exactly 128.
        const double r = y == 128 ? 31 : g.Size(19, 26);
        p.Ring(48, y, r, y == 128 ? "armour" : "steel", 3.5, 4);
        p.Pit(48, y, r - 5, "#04121c");
        p.Disc(48, y, r - 8, {}, 0, {.stroke = red, .strokeWidth = 1.5});
        // Four ticks, a quarter turn apart, run from r - 5 to r - 13 and so cross the thin circle
        // at r - 8, like the marks of a gun sight.
        for (const double a : {0., 1.5708, 3.1416, 4.7124})
            p.Line({{48 + (r - 5) * std::cos(a), y + (r - 5) * std::sin(a)},
                    {48 + (r - 13) * std::cos(a), y + (r - 13) * std::sin(a)}},
                   red, 2);
        p.Dome(48, y, y == 128 ? 8 : 5.5, red, r);
    }
    Twice(256, [&](const Fold& f) {
        p.Line({{48, f(82)}, {48, f(96)}}, p.T("steel")[3], 4);
        if (g.Tier() >= 2)
            p.Plate(f({{70, 84}, {92, 92}, {92, 112}, {80, 108}}), 2, g.Tier() == 4 ? "brass" : "trim", 3);
        if (g.Tier() >= 3) Dish(p, 26, f(28), 11), Dish(p, 70, f(28), 11);
    });
}

// 128 x 192: one missile in its shaft.
void Nuclear(Pen& p, const Grown& g) {
    Hull(p, 4, 6, 63);
    Deck(p, BoxPts(5, 5, 118, 182, 14), 64, g, 4, 0);
    p.Ring(64, 96, 54, "steel", 4, 4);
    // Cuts the square of hazard stripes to a disc of 49. The pit of 40 drawn after Shut then hides
    // its middle, which leaves a striped band 9 wide around the shaft.
    p.Open({.clip = {{'O', 64, 96, 49, 49}}});
    Hazard(p, 15, 47, 98, 98);
    p.Shut();
    p.Pit(64, 96, 40, "#04101a");
    // The fins begin 18 from the middle, below the missile's body, which is drawn later and hides
    // where they start.
    Around(64, 96, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{18, -3}, {36, -5}, {36, 5}, {18, 3}}), 1.8, "trim", 3);
    });  // fins
    const Tone nose{"#4a0a1c", "#8f1535", "#d0284d", "#ff7a6a", "#ffe4d8"};
    p.Ring(64, 96, g.Size(22, 28), "armour", 4, 5);
    p.Ring(64, 96, g.Size(16, 21), nose, 8, 0);
    p.Disc(60, 91, 4, "#ffffff", 0, {.fillOpacity = .8});
    Twice(192, [&](const Fold& f) {
        p.Plate(f({{14, 10}, {114, 10}, {114, 22}, {92, 36}, {36, 36}, {14, 22}}), 3, "armour", 4,
                Shine(g));  // doors, open
        Stripe(p, 46, f(15, 6), 36, 6);
        // One lamp for each level, 12 apart and centred on 64: at level 3 the row starts at 52 and
        // goes on to 64 and 76.
        LampRow(p, 64 - (g.level - 1) * 6, f(28), 12, 0, g.level, "#ff5a4a", 2);
    });
    if (g.Tier() >= 3)
        for (const double x : {8., 110.}) p.Tube(x, 66, 10, 60, Metal(g), true, 4, 3);
}

// 160 x 160: slows whatever flies through its zone.
void ZZone(Pen& p, const Grown& g) {
    Hull(p, 5, 5, 65);
    Deck(p, BoxPts(5, 5, 150, 150, 26), 66, g, 4, 0);
    const Colour violet = "#b07aff";
    p.Ring(80, 80, 66, "steel", 4, 4);
    p.Pit(80, 80, 59, "#120a26");
    p.Disc(80, 80, 80, Glow(violet, .5));
    for (int arm = 0; arm < g.Count(2, 5); arm++) {
        Points spiral;
        for (double t = 0; t <= 1; t += .04) {
            // Arms are spread evenly over the turn, so both uses of Count(2, 5) have to agree.
            // Along an arm t adds up to 4 radians, while r goes from 16, under the hub, to at most
            // 56, inside the pit of 59.
            const double a = arm * 2 * M_PI / g.Count(2, 5) + t * 4, r = 16 + 40 * t;
            spiral.push_back({80 + r * std::cos(a), 80 + r * std::sin(a)});
        }
        p.Line(spiral, violet, 7, .3, true), p.Line(spiral, Mix(violet, "#ffffff", .5), 2.2, 1, true);
    }
    Around(80, 80, 12, 0, [&](const Spoke& at, double angle) {  // a dial, like that of a clock
        // Turns the angle into a mark from 0 to 11 and picks each third, so a quarter turn gives 3
        // and a large mark. It rounds because a plain cast would turn 2.999 into 2.
        const bool hour = int(std::lround(angle / M_PI * 6)) % 3 == 0;
        p.Plate(
            Bent(at, {{52, hour ? -4. : -2.}, {62, hour ? -5. : -2.5}, {62, hour ? 5. : 2.5}, {52, hour ? 4. : 2.}}),
            1.4, hour && g.Tier() >= 3 ? "brass" : "armour", 2);
    });
    p.Ring(80, 80, 20, "armour", 4, 5);
    p.Dome(80, 80, 12, violet, 32);
    Around(80, 80, 4, M_PI / 4, [&](const Spoke& at, double) {
        // 82 out on a diagonal is about 58 along each axis, which puts the hatches near 22 and
        // 138, in the corners outside the ring.
        const Point q = at(82, 0);
        Hatch(p, q.x, q.y, 11, violet, g.Tier() >= 2);
    });
}

// 128 x 256: calls every small gun to arms.
void WideRaider(Pen& p, const Grown& g) {
    Hull(p, 4, 8, 67);
    Floor(p, g, 68, 10);
    p.Well(BoxPts(84, 20, 36, 216, 6));
    Random random(3);
    for (int i = 0; i < 9; i++) {  // a comb of short barrels
        // Nine barrels, from 30 to 226, centred on 128.
        const double y = 30 + i * 24.5;
        p.Tube(80, y - 4, g.Size(34, 44), 8, i % 2 && g.Tier() == 4 ? "brass" : "steel", false, 0, 3);
        // The dark muzzle must start where the barrel ends, so both lines need the same Size.
        p.Rect(80 + g.Size(34, 44), y - 2.6, 1.6, 5.2, "#060c15");
    }
    // Laid over the barrels' rear ends, which start at 80, so they seem to come out of one block.
    p.Plate(BoxPts(72, 14, 16, 228, 3), 3, "armour", 4, Shine(g));
    for (int i = 0; i < 4; i++) {
        const double y = 74 + i * 30, x = i % 2 ? 34 : 22;
        p.Plate({{x, y}, {x + 12, y}, {x + 26, y + 11}, {x + 12, y + 22}, {x, y + 22}, {x + 14, y + 11}}, 1.8,
                i < g.Tier() ? "trim" : "steel", 2, .15);
    }
    Twice(256, [&](const Fold& f) {
        Dish(p, 38, f(36), g.Size(16, 23));
        if (g.Tier() >= 3) Mast(p, 62, f(16), 24), Mast(p, 14, f(62), 20);
    });
}

const PartRecipes defence{
    {"parts_def_all", {ShieldAll}},
    {"parts_def_section", {ShieldSection}},
    {"parts_def_physical_flare", {PhysicalFlare}},
    {"parts_def_energy_flare", {EnergyFlare}},
    {"parts_def_nightingale", {Nightingale}},
    {"parts_power_system", {PowerSystem}},
    {"parts_skill_spotattack", {SpotAttack}},
    {"parts_skill_nuclear", {Nuclear}},
    {"parts_skill_zzone", {ZZone}},
    {"parts_skill_wideraider", {WideRaider}},
};

}  // namespace
