// The weapons of every ship: small ones in turrets of three cells, large ones with a character of their own.
#include <cmath>

#include "Craft.h"
#include "parts/Recipes.h"

namespace {

// Small turrets: 96 x 96, turning about the middle

void SmallMount(Pen& p, const Grown& g) {
    Hull(p, 3, 3, 11);
    // The plates sit on the diagonals under the turntable's rim. The wide corner at 49 out and 15
    // sideways comes to 48 + (49 + 15) * .707 = 93.3, still inside the 96 of the mount; a wider
    // plate would leave it.
    const double wide = g.Tier() == 1 ? 9 : 15;
    Around(48, 48, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{40, -wide}, {49, -wide}, {57, -7}, {57, 7}, {49, wide}, {40, wide}}), 2.2, "armour", 2, -.2);
        if (g.Tier() == 4) p.Plate(Bent(at, {{42, -9}, {48, -9}, {48, 9}, {42, 9}}), 1.2, "trim", 1);
    });
    Corners(p, 0, 0, 96, 96, 9, 1.5);
    Turntable(p, 48, 48, 40);
}

void VulcanHead(Pen& p, const Grown& g) {
    // At least two, which the division by barrels - 1 below needs. The first level has two at y 42
    // and 54; the last has six, 5 apart from 35.5 to 60.5, and at 4.2 thick they leave .8 between
    // them.
    const int barrels = g.Count(2, 6);
    const double length = g.Size(46, 58), spread = g.Size(12, 25), r = 2.1;
    for (int i = 0; i < barrels; i++) {
        const double y = 48 - spread / 2 + spread * i / (barrels - 1);
        p.Tube(64, y - r, length, 2 * r, "steel", false, 0, 4);
        p.Rect(64 + length - 1, y - r + .6, 2, 2 * r - 1.2, "#060c15");
        if (g.Tier() == 4) p.Disc(66 + length, y, 6, Glow("#ffb040", .6));
    }
    for (const double x : {76., 60 + length - 4})  // clamps hold the bundle
        p.Plate(BoxPts(x, 48 - spread / 2 - 5, 6, spread + 10, 2), 1.4, g.Tier() == 4 ? "brass" : "hull", 1, .2);
    // Drawn after the barrels, which start at 64, so the housing up to 70 covers their rear ends.
    p.Plate({{19, 36}, {27, 24}, {58, 22}, {70, 32}, {70, 64}, {58, 74}, {27, 72}, {19, 60}}, 3, "armour", 5, Shine(g));
    p.Groove({{32, 25}, {32, 71}});
    p.Ring(48, 48, 13, g.Tier() >= 3 ? "trim" : "steel", 2.5, 2);  // the ammunition drum
    Around(48, 48, 8, .2, [&](const Spoke& at, double) {
        const Point q = at(7.5, 0);
        p.Disc(q.x, q.y, 1.9, p.T("brass")[3]);
    });
    p.Vent(22, 39, 8, 18, 5);
    if (g.Tier() >= 3)
        Twice(96, [&](const Fold& f) { p.Plate(f({{36, 16}, {56, 14}, {62, 22}, {36, 24}}), 1.8, "armour", 2); });
    p.Lamp(64, 38, "light", 1.6, 4), p.Lamp(64, 58, "light", 1.6, 4);
}

void MiniLaserHead(Pen& p, const Grown& g) {
    // All at the muzzle is measured from here, so tube, ray, collar and lens move out together as
    // the level rises.
    const double end = g.Size(102, 114);
    if (g.Tier() >= 3) Twice(96, [&](const Fold& f) { p.Tube(58, f(32, 4), end - 66, 4, "hull", false, 1, 3); });
    p.Tube(56, 40, end - 58, 16, "steel", false, 2, 4);
    Ray(p, 64, 45, end - 70, 6);
    const int rings = g.Count(1, 4);
    for (int i = 0; i < rings; i++) {
        // Rings sit in the middle of equal shares of the tube. With end at 114 and four rings they
        // lie at 74.25, 82.75, 91.25 and 99.75, clear of the collar that starts at 106.
        const double x = 70 + (end - 80) * (i + .5) / rings;
        p.Plate(BoxPts(x - 3, 36, 6, 24, 2), 1.8, g.Tier() == 4 ? "brass" : "armour", 2);
    }
    p.Plate({{end - 8, 41}, {end - 1, 37}, {end + 3, 39}, {end + 3, 57}, {end - 1, 59}, {end - 8, 55}}, 1.8, "armour",
            2);
    Lens(p, end + 3, 48, 2.6, 6.5);
    p.Plate({{20, 48}, {26, 31}, {50, 28}, {66, 38}, {66, 58}, {50, 68}, {26, 65}}, 3, "armour", 5, Shine(g));
    p.Well(BoxPts(29, 36, 18, 24, 2));
    Windings(p, 31, 38, 14, 20, g.Count(3, 5), true);
    p.Lamp(56, 48, "light", 2.6, 4.5);
}

void MiniCannonHead(Pen& p, const Grown& g) {
    const int barrels = g.Tier() == 1 ? 1 : 2;
    const double r = barrels == 1 ? 8 : 6, length = g.Size(46, 58);
    for (int i = 0; i < barrels; i++) Barrel(p, 60, barrels == 1 ? 48 : 38 + 20 * i, length, r, g.Tier());
    p.Plate({{17, 34}, {26, 22}, {62, 24}, {70, 34}, {70, 62}, {62, 72}, {26, 74}, {17, 62}}, 4, "armour", 5, Shine(g));
    Stripe(p, 58, 30, 5, 36);
    p.Well(BoxPts(27, 32, 24, 32, 3));  // shells ready to load
    const int shells = g.Count(2, 4);
    // However many there are, the shells share 28 units: two are 14 apart and 12 high, four are 7
    // apart and 5 high. The decimal points keep the division from dropping its fraction.
    for (int i = 0; i < shells; i++) Tank(p, 29, 34 + i * 28. / shells, 20, 28. / shells - 2, "brass", 1);
    if (g.Tier() >= 3) Twice(96, [&](const Fold& f) { p.Plate(BoxPts(30, f(15, 9), 26, 9, 3), 2, "trim", 2); });
}

// Large vulcan: 160 x 96, turning about 92, 48

void LargeVulcanMount(Pen& p, const Grown& g) {
    Hull(p, 5, 3, 21);
    Deck(p, {{6, 8}, {46, 8}, {56, 20}, {56, 76}, {46, 88}, {6, 88}}, 22, g);
    for (int i = 0; i < 3; i++) Crate(p, 11, 13 + i * 24, 30, 21, i == 1 || g.Tier() >= 3 ? "trim" : "armour", false);
    Twice(96, [&](const Fold& f) {
        p.Plate(f({{134, 6}, {150, 6}, {154, 10}, {154, 34}, {146, 26}, {136, 16}}), 2, "armour", 2, Shine(g));
    });
    Corners(p, 0, 0, 160, 96, 5, 1.3);
    Turntable(p, 92, 48, 44);
}

void LargeVulcanHead(Pen& p, const Grown& g) {
    const double length = g.Size(78, 86);
    const int barrels = g.Count(2, 4);
    Twice(96, [&](const Fold& f) {
        for (int i = 0; i < barrels; i++) {
            // Each half has a bundle of its own centred on 34, so the gun shows twice this count.
            // Two barrels are 10.5 apart with radius 4, four are 5.25 apart with radius 2; the
            // bundle keeps its 21 units while the barrels get thinner.
            const double pitch = 21. / barrels, y = f(34 + (i - (barrels - 1) / 2.) * pitch), r = pitch * .38;
            p.Tube(110, y - r, length, 2 * r, "steel", false, 0, 4);
            p.Rect(109 + length, y - r + .7, 2, 2 * r - 1.4, "#060c15");
            if (g.Tier() == 4) p.Disc(111 + length, y, 6, Glow("#ffb040", .6));
        }
        // The fold takes the clamp's height as well, so the upper one spans 22 to 46 and the lower
        // 50 to 74.
        for (const double x : {126., 94 + length})
            p.Plate(BoxPts(x, f(22, 24), 8, 24, 3), 1.6, g.Tier() == 4 ? "brass" : "armour", 1);
        p.Plate(f({{84, 20}, {108, 20}, {116, 26}, {116, 42}, {84, 42}}), 2.5, "armour", 3, Shine(g));
    });
    p.Plate({{56, 36}, {64, 22}, {96, 24}, {108, 36}, {108, 60}, {96, 72}, {64, 74}, {56, 60}}, 4, "armour", 5,
            Shine(g));
    Stripe(p, 68, 28, 6, 40);
    p.Vent(79, 36, 12, 24, 6);
    if (g.Tier() >= 3) Twice(96, [&](const Fold& f) { p.Plate(BoxPts(64, f(12, 9), 26, 9, 3), 2, "trim", 2); });
    p.Lamp(101, 41, "light", 1.7, 4), p.Lamp(101, 55, "light", 1.7, 4);
}

// Laser: 160 x 128, turning about 76, 64

void LaserMount(Pen& p, const Grown& g) {
    Hull(p, 5, 4, 31);
    Twice(128, [&](const Fold& f) {
        Deck(p, f({{6, 6}, {50, 6}, {38, 18}, {20, 40}, {16, 52}, {6, 52}}), 32, g, 3, 2);
        Deck(p, f({{104, 6}, {146, 6}, {154, 14}, {154, 44}, {136, 44}, {126, 28}}), 33, g, 3, 2);
        for (int i = 0; i < g.Count(1, 4); i++) p.Tube(118 + i * 8, f(11, 14), 5, 14, "brass", true, 1, 1);
    });
    Corners(p, 0, 0, 160, 128, 9, 1.4);
    // Comes last, to cover the inner ends of the decks that reach under it.
    Turntable(p, 76, 64, 55);
}

void LaserHead(Pen& p, const Grown& g) {
    const double end = g.Size(168, 180);
    Twice(128, [&](const Fold& f) { p.Tube(70, f(44, 5), end - 86, 5, "hull", false, 1, 4); });
    p.Tube(64, 54, end - 70, 20, "steel", false, 0, 4);
    Ray(p, 70, 60, end - 82, 8);
    const int rings = g.Count(2, 6);
    for (int i = 0; i < rings; i++) {
        // With end at 180 and six rings they are 14 apart, from 87 to 157, and stop before the
        // collar at 166. From tier 3 on, each second ring is 4 taller at both edges, which gives
        // the barrel a stepped outline.
        const double x = 80 + (end - 96) * (i + .5) / rings, tall = i % 2 && g.Tier() >= 3 ? 24 : 20;
        p.Plate(BoxPts(x - 4, 64 - tall, 8, 2 * tall, 3), 2.3, g.Tier() == 4 ? "brass" : "armour", 3);
        p.Rect(x - 1.2, 64 - tall + 6, 2.4, 2 * tall - 12, p.T("trim")[2]);
    }
    p.Plate({{end - 14, 53}, {end - 6, 47}, {end + 1, 49}, {end + 1, 79}, {end - 6, 81}, {end - 14, 75}}, 2.5, "armour",
            3);
    Lens(p, end + 1, 64, 3.6, 10);
    p.Plate({{30, 50}, {40, 38}, {66, 38}, {74, 48}, {74, 80}, {66, 90}, {40, 90}, {30, 78}}, 4, "armour", 5, Shine(g));
    p.Well(BoxPts(38, 46, 22, 36, 2));
    for (int i = 0; i < 4; i++) p.Tube(40, 48.5 + i * 8, 18, 6, "brass", false, 0, 0);
    Stripe(p, 64, 46, 4, 36);
}

// Railgun: 192 x 64, it lies in the ship's axis

void Railgun(Pen& p, const Grown& g) {
    Hull(p, 6, 2, 41);
    p.Well(BoxPts(52, 8, 134, 48, 5));
    // The rails leave a gap from 27 to 37. At its widest the ray is 7.5, and with its dark frame
    // of one unit on either side it takes 9.5 of those 10. The hull ends at 192, so the rails
    // stand out by 26 to 36.
    const double c = g.Size(5, 7.5), end = g.Size(218, 228);  // the rails reach over the bow
    Ray(p, 56, 32 - c / 2, end - 60, c);
    Twice(64, [&](const Fold& f) {
        p.Plate(f({{50, 15}, {end - 14, 15}, {end, 22}, {end, 27}, {50, 27}}), 2.6, "steel", 3, Shine(g));
        for (int i = 0; i < g.Count(2, 5); i++) {
            // The coils share 104 units: five are 20.8 apart, and the last ends at 154, before the
            // armour at 168.
            const double x = 64 + i * 104. / g.Count(2, 5);
            p.Tube(x, f(11, 17), 7, 17, g.Tier() >= 3 ? "brass" : "hull", false, 1, 1);
        }
        p.Plate(f({{168, 8}, {188, 8}, {198, 15}, {198, 20}, {168, 20}}), 2, "armour", 2, Shine(g));
        if (g.Tier() >= 2) Stripe(p, 174, f(11, 8), 5, 8);
    });
    // Drawn after the rails, so that its front edge at 55 covers their rear ends at 50.
    Deck(p, BoxPts(5, 5, 50, 54, {12, 5, 5, 12}), 42, g);
    p.Well(BoxPts(13, 14, 26, 36, 3));
    Windings(p, 15, 16, 22, 32, g.Count(4, 8), true);
    Stripe(p, 44, 12, 5, 40);
    Lens(p, end - 3, 32, 2.4, 6);
}

// Cannon: 192 x 96, turning about 74, 48

void CannonMount(Pen& p, const Grown& g) {
    Hull(p, 6, 3, 51);
    Deck(p, BoxPts(126, 7, 60, 82, {4, 14, 14, 4}), 52, g);
    p.Well(BoxPts(134, 16, 34, 64, 4));
    // Brass counts the tiers: at tier 3 three shells are brass and the fourth is steel.
    for (int i = 0; i < 4; i++) Tank(p, 137, 19 + i * 15, 28, 12, i < g.Tier() ? "brass" : "steel", 1);  // shells
    Twice(96, [&](const Fold& f) {
        p.Plate(f({{5, 5}, {34, 5}, {20, 16}, {12, 30}, {5, 30}}), 2.5, "armour", 2, Shine(g));
    });
    Corners(p, 0, 0, 192, 96, 5, 1.3);
    Turntable(p, 74, 48, 45);
}

void CannonHead(Pen& p, const Grown& g) {
    const int barrels = g.Tier() < 2 ? 1 : g.Tier() < 4 ? 2 : 3;
    // Thinner barrels make room for more of them. The brake is 1.38 times as wide as the barrel:
    // three at radius 5.6 are 15.5 wide and 18 apart, which leaves 2.5 between them, and two at
    // radius 7 leave 4.7. A larger radius needs a larger gap.
    const double r = barrels == 1 ? 9 : barrels == 2 ? 7 : 5.6, gap = barrels == 2 ? 24 : 18, length = g.Size(112, 126);
    for (int i = 0; i < barrels; i++) Barrel(p, 88, 48 + (i - (barrels - 1) / 2.) * gap, length, r, g.Tier());
    p.Plate({{34, 38}, {44, 20}, {82, 16}, {104, 28}, {104, 68}, {82, 80}, {44, 76}, {34, 58}}, 5, "armour", 6,
            Shine(g));
    p.Groove({{54, 22}, {54, 74}}), p.Groove({{84, 20}, {84, 76}});
    Stripe(p, 90, 32, 6, 32);
    p.Plate(BoxPts(58, 36, 22, 24, 5), 2.5, g.Tier() >= 3 ? "trim" : "hull", 3, .2);
    p.Vent(38, 40, 11, 16, 4);
    if (g.Tier() >= 3)
        Twice(96, [&](const Fold& f) { p.Plate(f({{50, 10}, {80, 7}, {90, 18}, {46, 21}}), 2.5, "armour", 3); });
    p.Rivets({{60, 28}, {78, 26}, {60, 68}, {78, 70}}, 1.2);
}

// Guided missiles: 96 x 128, a tray of missiles that find their own way

void GuidedMissiles(Pen& p, const Grown& g) {
    Hull(p, 3, 4, 61);
    Floor(p, g, 62, 5);
    p.Well(BoxPts(12, 10, 75, 108, 3));
    const int rows = g.Count(3, 5);
    const double pitch = 106. / rows;
    for (int i = 0; i < rows; i++) {
        const double y = 11 + pitch * (i + .5);
        p.Rect(14, y - pitch / 2 + 1, 71, pitch - 2, "#162539");
        // The last argument follows the row's height but is held to 1.6. Three and four rows reach
        // that limit; five rows have a pitch of 21.2 and get 1.51.
        Missile(p, 17, y, 66, g.Tier() == 4 ? "#f7365c" : "#f0a23c", std::min(1.6, pitch / 14));
    }
    // These bars lie over the missiles, and their rivets mark the borders between rows, hence the
    // count from 1.
    for (const double x : {33., 57.}) {
        p.Plate(BoxPts(x, 9, 6, 110, 1), 1.5, "hull", 2, .25);
        for (int i = 1; i < rows; i++) p.Rivets({{x + 3, 11 + pitch * i}}, .9);
    }
    if (g.Tier() >= 3) Twice(128, [&](const Fold& f) { p.Plate(BoxPts(40, f(3, 7), 30, 7, 2), 1.6, "trim", 2); });
    p.Lamp(8.6, 64, "warm", 1.5, 4);
}

// Where an entry has two recipes, the mount comes first and the head that turns on it second. The
// railgun and the missiles draw hull and weapon in one recipe, as they have no turning head.
const PartRecipes guns{
    {"parts_atk_vulcan", {SmallMount, VulcanHead}},
    {"parts_atk_minilaser", {SmallMount, MiniLaserHead}},
    {"parts_atk_minicannon", {SmallMount, MiniCannonHead}},
    {"parts_atk_largevulcan", {LargeVulcanMount, LargeVulcanHead}},
    {"parts_atk_laser", {LaserMount, LaserHead}},
    {"parts_atk_railgun", {Railgun}},
    {"parts_atk_cannon", {CannonMount, CannonHead}},
    {"parts_atk_guidemissile", {GuidedMissiles}},
};

}  // namespace
