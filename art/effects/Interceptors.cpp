// Craft seen from above, nose to the right: interceptors in five levels, the monsters' flier, the construction ship.
#include <cmath>

#include "Craft.h"
#include "effects/Effects.h"
#include "parts/Fittings.h"

namespace {

// Builds small craft out of plates, tubes and lamps, with later parts covering earlier ones, so
// the order of calls in each function decides what lies on top. The drawing functions work around
// their own origin and take most colours from the palette in force; Craft places them with Use,
// which sets palette, shift, scale and turn. One drawing thus serves for the player's craft, the
// enemy's and the icon. The level is a plain number that stretches wings and barrels and switches
// parts on. The finished list fills the craft object during static initialisation.
constexpr double kWide = 52, kHigh = 44;  // drawn around the middle

// Both wings at once: the given outline lies above the axis.
void Wings(Pen& p, const Points& upper, double bevel, const ToneOf& tone, double drop = 2, double lighter = 0) {
    // Mirroring alone would reverse the direction in which the outline runs; reading the points
    // backwards restores it, so both wings go round the same way.
    Points lower;
    for (auto q = upper.rbegin(); q != upper.rend(); ++q) lower.push_back({q->x, -q->y});
    p.Plate(upper, bevel, tone, drop, lighter);
    p.Plate(lower, bevel, tone, drop, lighter);
}

// x is the rear end of the tube, which runs 8 to the right from there; the glow sits at that end.
void Engine(Pen& p, double x, double y, double r) {
    p.Tube(x, y - r, 8, r * 2, "steel", false, 0, 1);
    p.Rect(x - 1.5, y - r * .75, 2.2, r * 1.5, p.Light("light"));
    p.Rect(x - 1.5, y - r * .3, 1.4, r * .6, "#ffffff");
}

void Canopy(Pen& p, double x, double length, double half) {
    // A dark disc .8 larger than the glass leaves a thin frame around it. The highlight sits
    // forward and up, on the lit side.
    p.Disc(x, 0, length / 2 + .8, p.T("trim")[0], half + .8);
    p.Disc(x, 0, length / 2, Lin({{0, p.T("trim")[4]}, {.4, p.T("trim")[3]}, {1, p.T("trim")[0]}}), half);
    p.Disc(x + length * .12, -half * .35, length * .2, "#ffffff", half * .25, {.fillOpacity = .85});
}

void Gun(Pen& p, double x, double y, double length) {
    p.Tube(x, y - 1.1, length, 2.2, "steel", false, 0, 1);
    p.Rect(x + length - 1.5, y - 1.1, 1.5, 2.2, p.T("brass")[3]);
}

// Short and sturdy: the gun fighter.
void Natter(Pen& p, int level) {
    // Engines and outer guns come first, so that the wings and the body cover their inner ends.
    for (const double y : {-4., 4.}) Engine(p, -17, y, 2.6);
    if (level >= 3)
        for (const double y : {-10., 10.}) Gun(p, -9, y, 12 + level);
    // Only the tips depend on level: they reach 13 from the axis at level 1 and 17 at level 5,
    // inside the 22 that kHigh leaves on each side.
    Wings(p, {{-13, -3}, {-15, -11 - level}, {-9, -12 - level}, {5, -4}}, 1.4, "hull", 2, .25);
    if (level >= 2) Wings(p, {{-11, -5}, {-12.5, -10 - level}, {-9.5, -10.6 - level}, {0, -5}}, 1, "armour", 0);
    if (level >= 4) Wings(p, {{7, -3}, {6, -9}, {9, -9}, {14, -3}}, 1, "trim", 1);
    for (const double y : {-3.2, 3.2}) Gun(p, 8, y, 10);
    p.Plate({{-14, -4.6}, {4, -5.4}, {15, -2.4}, {17, 0}, {15, 2.4}, {4, 5.4}, {-14, 4.6}}, 1.8, "armour", 2);
    p.Rect(-9, -4, 2.6, 8, p.T("trim")[2]);
    Canopy(p, 5, 8, 2.4);
    if (level >= 5)
        for (const double y : {-15.6, 15.6}) p.Lamp(-11, y, "light", 1.3, 4);
}

// Broad, with bombs under its wings.
void Marceline(Pen& p, int level) {
    for (const double y : {-9., 9., 0.}) Engine(p, -16, y, 2.4);
    Wings(p, {{-13, -3}, {-17, -13 - level}, {-8, -15 - level}, {4, -11}, {12, -3}}, 1.6, "hull", 2, .25);
    if (level >= 2) Wings(p, {{-12, -5}, {-14, -12 - level}, {-8, -13 - level}, {3, -9.6}, {6, -5}}, 1.2, "armour", 0);
    const int bombs = level < 3 ? 1 : 2;
    for (int i = 0; i < bombs; i++)
        for (const double side : {-1., 1.}) {
            // The first pair hangs 8 from the axis, the second 13 and a little further back. Up to
            // level 2 there is only the first.
            const double y = side * (8 + i * 5);
            p.Tube(-7 - i * 2, y - 1.5, 9, 3, "steel", false, 1, 1);
            p.Disc(2 - i * 2, y, 2.4, "#f0a23c", 1.5);
        }
    if (level >= 4) Wings(p, {{-19, -8}, {-22, -14 - level}, {-18, -14 - level}, {-12, -8}}, 1, "trim", 1);
    p.Plate({{-14, -3.6}, {6, -4.6}, {18, -1.6}, {18, 1.6}, {6, 4.6}, {-14, 3.6}}, 1.6, "armour", 2);
    p.Rect(-6, -3.6, 2.6, 7.2, p.T("trim")[2]);
    Canopy(p, 8, 7, 2.2);
    if (level >= 5) p.Lamp(-3, 0, "light", 1.6, 4);
}

// Long and thin around its one laser.
void Swordfish(Pen& p, int level) {
    Engine(p, -18, 0, 3.4);
    // The barrel ends at 23 + .6 * level, so level 5 reaches 26, exactly half of kWide. A longer
    // one would leave the picture.
    p.Tube(6, -1.4, 17 + level * .6, 2.8, "steel", false, 1, 1);
    // There is one ring more than the level. The first, at 10, disappears under the body plate
    // that is drawn later and reaches to 13, so level 1 shows little more than its second.
    for (int ring = 0; ring <= level; ring++)
        p.Rect(10 + ring * 2.4, -2, 1.2, 4, p.T(level >= 4 ? "brass" : "steel")[3]);
    p.Disc(23.5 + level * .6, 0, 6, Glow(p.Light("light"), .8));
    Wings(p, {{-10, -2}, {-20, -10 - level}, {-14, -11 - level}, {4, -2.6}}, 1.4, "hull", 2, .25);
    if (level >= 2) Wings(p, {{-10, -4}, {-17, -9.6 - level}, {-14, -9.8 - level}, {-1, -4}}, 1, "armour", 0);
    if (level >= 3) Wings(p, {{-2, -3}, {4, -9 - level * .6}, {8, -9 - level * .6}, {8, -3}}, 1, "trim", 1);
    p.Plate({{-16, -3}, {2, -4}, {13, -2}, {13, 2}, {2, 4}, {-16, 3}}, 1.6, "armour", 2);
    p.Rect(-10, -3, 2.4, 6, p.T("trim")[2]);
    Canopy(p, 2, 8, 2);
    if (level >= 5)
        for (const double y : {-14.4, 14.4}) p.Lamp(-16, y, "light", 1.3, 4);
}

// A flier of flesh and bone.
void MonsterFlier(Pen& p) {
    // The creature brings its own tones and doesn't ask the palette for them, so its flesh and
    // bone are the same for both sides.
    constexpr Tone flesh{"#1a0a18", "#4a1c38", "#8a3a58", "#c86a7a", "#ffc8b8"},
        bone{"#3a2c28", "#8a7460", "#c8b498", "#ece0c8", "#fffaf0"};
    // s mirrors each outline across the axis. The upper jaw gets the lighter bone, as the light
    // comes from above.
    for (const double s : {-1., 1.}) {
        p.Path({{'M', -4, s * 3},
                {'C', -8, s * 12, -18, s * 17, -22, s * 19},
                {'C', -14, s * 11, -16, s * 6, -14, s * 2},
                {'Z'}},
               Lin({{0, flesh[3]}, {.5, flesh[2]}, {1, flesh[0]}}));
        p.Path({{'M', 8, s * 3}, {'C', 14, s * 8, 20, s * 7, 23, s * 2}, {'C', 18, s * 4, 14, s * 3, 10, s * 1}, {'Z'}},
               s < 0 ? bone[4] : bone[2]);
    }
    for (int i = 0; i < 5; i++) {
        // The segments grow from 3.4 at the tail to 7 at the head, and each covers the front of
        // the one before.
        const double x = -14 + i * 5, r = 3.4 + i * .9;
        p.Disc(
            x, 0, r + 1,
            Rad({{0, flesh[4]}, {.3, flesh[3]}, {.65, flesh[2]}, {1, flesh[0]}}, {.5, .5, .58}, std::array{.34, .28}),
            r);
    }
    p.Lamp(8, 0, "#b8f05a", 2, 5);
}

// A drone of light lines, deployed by its own part.
void Drone(Pen& p) {
    p.Plate(Ngon(0, 0, 12, 6), 2, "hull", 2);
    p.Poly(Ngon(0, 0, 9.5, 6), {}, {.stroke = p.Light("light"), .strokeWidth = 1.4});
    Wings(p, {{-9, -7}, {-14, -14}, {-5, -13}, {2, -9}}, 1.2, "armour", 1);
    p.Dome(0, 0, 4.4, "light", 12);
}

// Only the armour is set; the other tones keep the defaults of Palette.
constexpr Palette kYard{.armour{"#5a3208", "#a8651a", "#e3a03a", "#f8c96a", "#fff0c4"}};

// A girder with warning stripes between two dark ends.
void Girder(Pen& p, double y) {
    p.Plate(BoxPts(22, y, 66, 12, 4), 2.5, "armour", 4);
    // Five stripes, from x = 34 to 70. The last ends at 78.5, just before the end piece at 79, so
    // a change of step or slant has to keep clear of it.
    for (double x = 34; x < 72; x += 9)
        p.Poly({{x, y + 10}, {x + 4.5, y + 2.5}, {x + 8.5, y + 2.5}, {x + 4, y + 10}}, "#20242c");
    for (const double x : {20., 79.}) p.Plate(BoxPts(x, y - 1, 11, 14, 3), 1.6, "hull", 1);
    p.Rivets({{25.5, y + 6}, {84.5, y + 6}}, 1.3);
}

// It ends in a pair of pincers.
void Arm(Pen& p, double side) {
    // The arms mirror each other across y = 42, the middle of the ship: they start at 22 and 62,
    // bend outwards by 7 and come back in.
    const double y = 42 + 20 * side;
    const Points arm{{92, y}, {124, y + 7 * side}, {146, y - 4 * side}};
    // Three passes make each limb: a shifted shadow, the dark body and a thin light line on its
    // upper side. The joints come last and cover the bends.
    p.Line(Moved(arm, 3, 4), kNight, 8, .4, true);
    p.Line(arm, "#2c3845", 7, 1, true);
    p.Line(Moved(arm, 0, -1.2), "#8c9dab", 2, 1, true);
    p.Line({{101, y + 2 * side}, {116, y + 5.4 * side}}, "#c9812a", 3.4);
    for (const double finger : {-1., 1.}) {
        const double root = y - 4 * side;
        const Points bent{{144, root}, {151, root + 7 * finger}, {160, root + 3.5 * finger}};
        p.Line(Moved(bent, 1.5, 2.5), kNight, 4.4, .4);
        p.Line(bent, "#2c3845", 4.4);
        p.Line(Moved(bent, 0, -.7), "#aebcc7", 1.8);
    }
    const double joints[][3] = {{94, y, 7}, {124, y + 7 * side, 6}, {145, y - 4 * side, 4.4}};
    for (const auto& [x, at, r] : joints) {
        p.Ring(x, at, r, "armour", 2, 1);
        p.Disc(x, at, r * .5, "#20242c");
        p.Rivets({{x, at}}, 1.2);
    }
}

// The construction ship, 150 x 84: a dark hull with a yellow cab, girders, and two arms that reach forward.
void Builder(Pen& p) {
    const Points hull{{10, 26}, {30, 16}, {96, 16}, {116, 28}, {116, 56}, {96, 68}, {30, 68}, {10, 58}};
    // Plating gets the face that Plate returns and not the hull outline, so the seams stay off the
    // bevel.
    p.Plating(p.Plate(hull, 3, "hull", 6, -.2), 5, 13, .9);
    for (const double y : {22., 62.}) p.Rivets({{26, y}, {33, y}, {72, y}, {90, y}}, .9);
    for (const double y : {6., 66.}) Girder(p, y);
    for (const double y : {31., 53.}) {
        p.Tube(-2, y - 7, 18, 14, "steel", false, 0, 3);
        for (const double x : {4., 9.}) p.Rect(x, y - 7, 1.4, 14, "#141d29", 0, {.fillOpacity = .6});
        p.Disc(-2, y, 2.4, p.Light("light"), 6);
        p.Disc(-2.3, y, 1.3, "#ffffff", 4);
    }
    p.Plating(p.Plate(BoxPts(34, 24, 34, 36, 4), 3, "armour", 3), 3, 12, .7);
    p.Vent(40, 31, 22, 22, 5);
    p.Rivets({{38, 28}, {64, 28}, {38, 56}, {64, 56}}, 1);
    for (const double side : {-1., 1.}) Arm(p, side);
    // The cab is drawn after the arms, so that it lies over them where they meet.
    p.Plating(p.Plate({{76, 30}, {100, 26}, {118, 34}, {118, 50}, {100, 58}, {76, 54}}, 3, "armour", 4), 8, 12, .7);
    p.Rect(88, 29.5, 3.4, 25, "#20242c", 0, {.fillOpacity = .8});
    p.Rivets({{80.5, 33.5}, {80.5, 50.5}}, 1);
    p.Poly({{98, 31}, {112, 37}, {112, 47}, {98, 53}}, "#04202c");
    p.Poly({{99.5, 33.4}, {110.8, 38}, {110.8, 46}, {99.5, 50.6}},
           Lin({{0, "#d8fffd"}, {.4, p.Light("light")}, {1, "#0b5f6d"}}));
    p.Lamp(83, 42, "warm", 2, 5);
}

// As its own page shows it: every level adds something to lift, hold or see with.
void GrownBuilder(Pen& p, int level) {
    // What is drawn before Use(Builder) lies under the ship, what comes after it on top: the
    // struts and tanks look fastened from below, the hatches and the dome sit on the deck.
    if (level > 1)
        for (const double y : {-13., 83.}) {
            for (const double x : {46., 70.}) p.Plate(BoxPts(x, y < 0 ? -4 : 78, 8, 10), 1.4, "steel", 2);
            Tank(p, 30, y - 1, 62, 16, "hull", 3);
            if (level > 3) Ray(p, 53, y + 5, 16, 4);
        }
    if (level > 3) Engine(p, -9, 42, 9);
    p.Use(Builder);
    if (level > 2)
        for (const double y : {17., 55.}) {
            p.Plate(BoxPts(70, y, 15, 13, 2), 2, "trim", 3);
            p.Rivets({{77.5, y + 6.5}}, 1.6);
        }
    if (level > 3) {
        // The ring and dome share their middle with the vent of the ship below, at 40 + 11 and 31
        // + 11.
        p.Ring(51, 42, 14, "steel", 3, 4);
        p.Dome(51, 42, 6, "light", 18);
    }
}

// The robot that flies ahead: a tool more for each level.
void Helper(Pen& p, int level) {
    for (int tool = 0; tool < level; tool++) {
        // The tools are spread evenly around y = 26: 20 and 32 at level 2, and 8, 20, 32, 44 at
        // level 4. The 2. matters, since whole numbers would push even levels off the middle. Two
        // lengths in turn keep neighbouring lamps from standing in line.
        const double y = 26 + (tool - (level - 1) / 2.) * 12, reach = tool % 2 ? 66 : 72;
        p.Line({{34, 26}, {54, y}, {reach, y}}, "#3a4857", 5, 1, true),
            p.Line({{34, 25}, {54, y - 1}, {reach, y - 1}}, "#b4c1cb", 1.8, 1, true);
        p.Lamp(reach + 2, y, tool % 2 ? LightOf("warm") : LightOf("light"), 2, 7);
    }
    for (const double y : {15., 37.}) Engine(p, 2, y, 4);
    p.Plating(p.Plate(BoxPts(8, 8, 38, 36, 9), 3, "armour", 4), 4, 13, .7);
    p.Rivets({{15, 15}, {39, 15}, {15, 37}, {39, 37}}, 1.1);
    p.Ring(28, 26, 12, "steel", 2.6, 2);
    p.Dome(28, 26, 6.5, "light", 14);
}

// The light in which the construction ship works; its origin lies at the left.
void WorkLight(Pen& p) {
    p.Poly({{0, 25}, {104, 0}, {104, 50}},
           Lin({{0, kTeal, .6}, {.4, kTeal, .16}, {.85, kTeal, .12}, {1, kTeal, .25}}, {0, 0, 1, 0}));
}

std::vector<Picture> Craft() {
    std::vector<Picture> pictures;
    const auto add = [&](const std::string& name, const Pen::Recipe& draw) {
        // The craft are drawn around 0, 0, so they are moved by half the picture to land in its
        // middle.
        const Group middle{.x = kWide / 2, .y = kHigh / 2};
        pictures.emplace_back(name, kWide, kHigh, [=](Pen& p) { p.Use(draw, kOwn, 0, false, middle); });
        pictures.emplace_back(name + "-foe", kWide, kHigh, [=](Pen& p) { p.Use(draw, kFoe, 0, false, middle); });
        // The icon shows it larger, on its way up.
        pictures.emplace_back("icon_" + name, 64, 64, [=](Pen& p) {
            p.Use(draw, kOwn, 0, false, {.x = 32, .y = 32, .scale = 1.2, .rotate = -35});
        });
    };
    constexpr struct {
        const char* name;
        void (*draw)(Pen&, int level);
    } kinds[] = {{"interceptor_natter_0", Natter},
                 {"interceptor_macelline_0", Marceline},
                 {"interceptor_swordfish_0", Swordfish}};
    for (const auto& kind : kinds)
        for (int level = 1; level <= 5; level++)
            add(kind.name + std::to_string(level), [kind, level](Pen& p) { kind.draw(p, level); });
    add("interceptor_04", MonsterFlier);
    // This renames the icon, since add puts it in last. Another order inside add would rename the
    // wrong picture.
    pictures.back().name = "icon_interceptor_04_01";
    add("drone", Drone);
    pictures.emplace_back("builder", 160, 84, [](Pen& p) { p.Use(Builder, kYard, 0, false); });
    pictures.emplace_back("builder-light", 104, 50, WorkLight).Pivot(0, .5).Density(4);
    for (int level = 1; level <= 4; level++) {
        // Level 1 has no infix: it gives sp_construction_01 and 02, level 2
        // sp_construction_lv02_01 and 02.
        const std::string name = "sp_construction_" + (level == 1 ? "" : "lv0" + std::to_string(level) + "_") + "0";
        pictures.emplace_back(name + "1", 336, 200, [level](Pen& p) {
            // The pincers end at x = 160, so 16 + 2 * 160 = 336 is just the width; the height is
            // 16 + 2 * 84 + 16 = 200. Scale, shift and size have to change together.
            p.Use([level](Pen& q) { GrownBuilder(q, level); }, kYard, 0, false, {.x = 16, .y = 16, .scale = 2});
        });
        pictures.emplace_back(name + "2", 120, 78, [level](Pen& p) {
            p.Use([level](Pen& q) { Helper(q, level); }, kYard, 0, false, {.scale = 1.5});
        });
    }
    return pictures;
}
const Pictures craft(Craft());

}  // namespace
