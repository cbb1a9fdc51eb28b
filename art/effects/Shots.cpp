// What flies between ships: shells, missiles, monsters' weapons. Noses point to the right; tier 4 is the strongest.
#include <cmath>
#include <numbers>

#include "Craft.h"
#include "effects/Effects.h"
#include "space/Noise.h"

namespace {

constexpr double kPi = std::numbers::pi;
// Size of most shots and the axis they fly along. Shapes are laid out around x = 32 and this
// middle line.
constexpr double kWide = 64, kHigh = 32, kMiddle = kHigh / 2;

// A shell: brass case, pointed head. Stronger ones are longer, with collars and a glowing head.
void Shell(Pen& p, int tier) {
    // The shell grows evenly to both ends from x = 32. Tier 1 is 20 long, from 22 to 42; tier 4 is
    // 32 long, from 16 to 48.
    const double length = 16 + tier * 4, half = 3 + tier * .7, tail = 32 - length / 2, nose = tail + length;
    if (tier > 2) p.Disc(nose - 4, kMiddle, 14, Glow(p.Light("warm"), .8));
    p.Tube(tail, kMiddle - half, length * .62, half * 2, tier > 2 ? "armour" : "brass", false, 1, 1);
    // The case takes 62 hundredths of the length and the head the rest. Both have the same half
    // height here, so they join without a step.
    const double neck = tail + length * .62;
    p.Path(
        {{'M', neck, kMiddle - half},
         {'C', neck + 4, kMiddle - half, nose - 2, kMiddle - half * .6, nose, kMiddle},
         {'C', nose - 2, kMiddle + half * .6, neck + 4, kMiddle + half, neck, kMiddle + half},
         {'Z'}},
        Lin({{0, p.T("steel")[3]}, {.3, p.T("steel")[4]}, {.6, p.T("steel")[2]}, {1, p.T("steel")[0]}}, {0, 0, 0, 1}));
    // One collar for each tier, in two shades by turns. The fourth ends 13 behind the tail's
    // start, well within a case of almost 20.
    for (int ring = 0; ring < tier; ring++)
        p.Rect(tail + 2 + ring * 3.2, kMiddle - half, 1.4, half * 2, p.T("trim")[ring % 2 ? 3 : 1]);
    p.Disc(tail, kMiddle, 1.2, "#fff0c4", half * .8);
}

// Guided missiles grow with their tier: fins, a second stage, a seeker that glows.
void GuidedMissile(Pen& p, int tier) {
    // Tier 1 is 35 long and tier 4 is 50, from 7 to 57, which still leaves room in a width of 64.
    const double length = 30 + tier * 5, tail = 32 - length / 2;
    // Fins and side tubes are drawn before the missile, so its body lies over their roots. The
    // fins spread with the tier, up to 10 from the axis at tier 4.
    if (tier > 1) {
        for (const double side : {-1., 1.})
            p.Poly({{tail + 12, kMiddle + 3 * side},
                    {tail + 8, kMiddle + (6 + tier) * side},
                    {tail + 14, kMiddle + (6 + tier) * side},
                    {tail + 24, kMiddle + 3 * side}},
                   p.T("trim")[side < 0 ? 3 : 1]);
    }
    if (tier > 2) {
        for (const double side : {-1., 1.}) p.Tube(tail - 1, kMiddle + 5 * side - 2, 15, 4, "steel", false, 1, 1);
    }
    // One colour for each tier from 1 to 4. The tier is used as an index without a check, so a
    // fifth would need a colour here first.
    static constexpr Colour tips[] = {"#c3ced6", "#f0a23c", "#ff6a3c", "#ffe08a"};
    Missile(p, tail, kMiddle, length, tips[tier - 1]);
    if (tier > 3) p.Lamp(tail + length - 3, kMiddle, "light", 2, 5);
}

void Nuke(Pen& p) {
    // The fins begin inside the hull's outline, which runs from y = 7 to 25, and the hull is drawn
    // over them.
    for (const double side : {-1., 1.})
        p.Plate({{6, 16 + 7 * side}, {2, 16 + 15 * side}, {14, 16 + 15 * side}, {26, 16 + 7 * side}}, 1.4, "trim", 2);
    p.Tube(6, 7, 58, 18, "armour", false, 2, 3);
    p.Path({{'M', 64, 7}, {'C', 74, 7, 84, 11, 88, 16}, {'C', 84, 21, 74, 25, 64, 25}, {'Z'}},
           Lin({{0, "#ffe0a0"}, {.3, "#fff6dc"}, {.55, "#f2a32e"}, {1, "#6e3a0a"}}, {0, 0, 0, 1}));
    p.Rect(58, 7, 4, 18, "#0a1422", 0, {.fillOpacity = .6});
    p.Rect(16, 7, 4, 18, p.T("trim")[2]);
    p.Disc(40, 16, 7, "#ffc04d");
    for (int i = 0; i < 3; i++) {  // the sign for what it carries
        // A half width of .52 radian makes each blade about 60 degrees, so blades and gaps look
        // equal. The blades meet in the middle, where a small disc is drawn over the point.
        const double a = kPi / 2 + i * 2 * kPi / 3, w = .52;
        p.Path({{'M', 40, 16},
                {'L', 40 + 6 * std::cos(a - w), 16 + 6 * std::sin(a - w)},
                {'A', 6, 0, 1, 40 + 6 * std::cos(a + w), 16 + 6 * std::sin(a + w)},
                {'Z'}},
               "#1a1206");
    }
    p.Disc(40, 16, 1.4, "#ffc04d");
    p.Lamp(82, 16, "light", 1.8, 5);
}

// A rail gun's slug, white-hot from the air of its own barrel.
void Slug(Pen& p) {
    p.Disc(44, kMiddle, 16, Glow(p.Light("light"), .9), 8);
    // The body is widest at x = 40 and comes to a point at both ends. Its colour starts fully
    // clear at the tail, so it looks like a streak with a solid head.
    p.Poly(
        {{4, kMiddle}, {40, kMiddle - 3.2}, {56, kMiddle - 1}, {60, kMiddle}, {56, kMiddle + 1}, {40, kMiddle + 3.2}},
        Lin({{0, p.Light("light"), 0}, {.5, p.Light("light"), .7}, {.8, "#ffffff"}}, {0, 0, 1, 0}));
}

// Three bolts of a gun with three heads, flying as one.
void Trident(Pen& p) {
    // The comparison is 1 for the middle bolt only and moves it 8 ahead, to 26 to 48 against 18 to
    // 40. It comes last in the list, so its light lies on top of the others.
    for (const double y : {8., 24., 16.})
        LightLine(p, {{18 + (y == 16) * 8, y}, {40 + (y == 16) * 8, y}}, p.Light("light"), .28);
}

// A crystal that is charged until it bursts.
void Crystal(Pen& p) {
    const Colour c = p.Light("light");
    p.Disc(32, kMiddle, 28, Glow(c, .8), 18);
    // Four facets meet at (32, 16). The upper two are mixed with white and the lower two with
    // dark, so the light seems to come from above; the line along the axis brightens their seam.
    p.Poly({{8, 16}, {26, 6}, {32, 16}}, Mix(c, "#ffffff", .75));
    p.Poly({{26, 6}, {56, 16}, {32, 16}}, Mix(c, "#ffffff", .4));
    p.Poly({{8, 16}, {32, 16}, {26, 26}}, Mix(c, "#04101e", .25));
    p.Poly({{26, 26}, {32, 16}, {56, 16}}, Mix(c, "#04101e", .5));
    p.Line({{8, 16}, {56, 16}}, "#ffffff", 1, .9);
}

// A spinning disc of light.
void Disc(Pen& p) {
    const Colour c = p.Light("light");
    p.Disc(32, 16, 20, Glow(c, .7));
    p.Disc(32, 16, 11, {}, 0, {.stroke = c, .strokeWidth = 4.4, .strokeOpacity = .7});
    p.Disc(32, 16, 11, {}, 0, {.stroke = Lin({{0, "#ffffff"}, {.6, c}, {1, "#ffffff"}}), .strokeWidth = 1.8});
    p.Disc(32, 16, 4, Mix(c, "#ffffff", .6));
}

// Monsters. Their flesh is dark wine, their light sickly green.

constexpr Tone kFlesh{"#1a0a18", "#4a1c38", "#8a3a58", "#c86a7a", "#ffc8b8"},
    kBone{"#3a2c28", "#8a7460", "#c8b498", "#ece0c8", "#fffaf0"};
constexpr Colour kSlime = "#b8f05a";

// A worm of the given number of rings, with a biting head.
void Worm(Pen& p, int rings, double thick) {
    // Rings are set a little closer than their thickness, so they overlap. The value from is the
    // middle of the head. For 5 rings of 9.5 it is about 45, and the fangs reach about 61, so a
    // longer or thicker worm would soon pass the edge at 64.
    const double step = thick * .95, from = 32 + rings * step / 2 - thick;
    // From the tail to the head, so that each ring covers part of the one behind it.
    for (int i = rings - 1; i >= 0; i--) {
        // The wave is zero for i = 0, which keeps the head on the axis where fangs and eye are
        // placed. Radii shrink towards the tail, to .56 of the head for 5 rings.
        const double x = from - i * step, y = kMiddle + std::sin(i * 1.1) * thick * .35,
                     r = thick * (1 - i * .55 / rings);
        p.Disc(x + 1.5, y + 1.5, r, kNight, 0, {.fillOpacity = .35});
        p.Disc(x, y, r,
               Rad({{0, kFlesh[4]}, {.25, kFlesh[3]}, {.6, kFlesh[2]}, {1, kFlesh[0]}}, {.5, .5, .58},
                   std::array{.34, .28}));
    }
    for (const double side : {-1., 1.})
        p.Poly({{from + thick * .5, kMiddle + side * thick * .75},
                {from + thick * 1.7, kMiddle + side * thick * .5},
                {from + thick * .9, kMiddle + side * thick * .15}},
               side < 0 ? kBone[4] : kBone[2]);
    p.Disc(from + thick * .2, kMiddle, thick * .34, kSlime);
    p.Disc(from + thick * .28, kMiddle, thick * .14, "#10200a");
}

void Spit(Pen& p) {
    const Noise noise(4);
    ShadeField(p, 0, 0, 64, 32, [&](double x, double y) {
        // Short and blunt in front, 12 long, and drawn out behind over 30. Behind x = 40 the
        // height is also squeezed more and more, by 1.9 at x = 10. Both halves agree at x = 40, so
        // no seam shows.
        const double u = (x - 40) / (x < 40 ? 30 : 12), v = (y - 16) / 11,
                     r = std::hypot(u, v * (x < 40 ? 1 + (40 - x) * .03 : 1));
        // Noise moves the outline in and out by up to about a quarter of the radius, and the shine
        // is a soft spot up and to the left of the front.
        const double body = 1 - r + (noise.Hills({x * .16, y * .16, 4}, 3) - .5) * .5,
                     shine = std::exp(-((x - 37) * (x - 37) + (y - 11) * (y - 11)) / 14);
        return Shade{Mix(Mix("#3a6a1c", kSlime, std::clamp(body * 1.6, 0., 1.)), "#ffffff", shine * .8),
                     std::clamp(body * 5, 0., 1.)};
    });
}

void BoneSpear(Pen& p) {
    p.Shadow({{4, 16}, {14, 12}, {60, 16}, {14, 20}}, 2, .4);
    p.Poly({{4, 16}, {14, 11}, {62, 16}}, kBone[4]);
    p.Poly({{4, 16}, {62, 16}, {14, 21}}, kBone[1]);
    // Four barbs, at 14, 23, 32 and 41. Their tips lie 7 behind their roots, so they point back
    // like those of a harpoon.
    for (double x = 14; x < 44; x += 9)
        p.Poly({{x, 12.4 + x * .05}, {x - 7, 7 + x * .06}, {x + 5, 13 + x * .05}}, kBone[3]);
}

// A length of tentacle; pieces are laid end to end, the claw closes the row.
void Tentacle(Pen& p) {
    // The body runs 2 past both ends, so that no soft edge shows where two pieces meet.
    p.Rect(-2, 6, 68, 20,
           Lin({{0, kFlesh[1]}, {.2, kFlesh[3]}, {.34, kFlesh[4]}, {.55, kFlesh[2]}, {1, kFlesh[0]}}, {0, 0, 0, 1}));
    // Rings and suckers repeat every 8, and 64 holds eight such steps, so the pattern goes on
    // unbroken into the next piece. A different step must also divide 64.
    for (double x = 0; x < 64; x += 8) p.Rect(x, 6, 1.4, 20, kFlesh[0], 0, {.fillOpacity = .45});
    for (double x = 4; x < 64; x += 8) {
        p.Disc(x, 22.5, 2.6, kFlesh[0]);
        p.Disc(x, 22.1, 1.7, kFlesh[3]);
    }
}

void TentacleClaw(Pen& p) {
    p.Disc(
        14, 16, 12,
        Rad({{0, kFlesh[4]}, {.3, kFlesh[3]}, {.7, kFlesh[2]}, {1, kFlesh[0]}}, {.5, .5, .58}, std::array{.34, .28}));
    // Mirrored pincers whose tips stop 3 from the axis on each side, which leaves the claw
    // slightly open.
    for (const double side : {-1., 1.})
        p.Path({{'M', 14, 16 + side * 11},
                {'C', 30, 16 + side * 18, 46, 16 + side * 14, 54, 16 + side * 3},
                {'C', 42, 16 + side * 7, 30, 16 + side * 7, 20, 16 + side * 3},
                {'Z'}},
               Lin({{0, kBone[3]}, {.5, kBone[4]}, {1, kBone[1]}}, {0, 0, 0, 1}));
}

std::vector<Picture> Shots() {
    std::vector<Picture> pictures;
    // Both fleets fire the same shapes; the enemy's are red.
    const auto add = [&](const std::string& name, double w, double h, const Pen::Recipe& draw) {
        // The same recipe is drawn once for each fleet and is not told which. The inner function
        // copies it, since it runs long after add has returned.
        pictures.emplace_back(name, w, h, [draw](Pen& p) { p.Use(draw, kOwn, 0, false); });
        pictures.emplace_back(name + "-foe", w, h, [draw](Pen& p) { p.Use(draw, kFoe, 0, false); });
    };
    for (int tier = 1; tier <= 4; tier++) {
        add("shell-" + std::to_string(tier), kWide, kHigh, [tier](Pen& p) { Shell(p, tier); });
        add("missile-" + std::to_string(tier), kWide, kHigh, [tier](Pen& p) { GuidedMissile(p, tier); });
    }
    add("missile-nuclear", 92, kHigh, Nuke);
    add("slug", kWide, kHigh, Slug);
    add("trident", kWide, kHigh, Trident);
    add("crystal", kWide, kHigh, Crystal);
    add("disc-shot", kWide, kHigh, Disc);
    const auto monster = [&](const char* name, const Pen::Recipe& draw) -> Picture& {
        // The reference is good only until the next picture is added, since the vector may then
        // move. Margin and Pivot are therefore called in the same statement. Monsters have no
        // second version and are drawn without a fleet, so their recipes use fixed colours only.
        return pictures.emplace_back(name, kWide, kHigh, draw);
    };
    monster("worm-small", [](Pen& p) { Worm(p, 4, 6); });
    monster("worm-big", [](Pen& p) { Worm(p, 5, 9.5); });
    monster("spit", Spit);
    monster("bone-spear", BoneSpear);
    monster("tentacle", Tentacle).Margin(0);
    monster("tentacle-claw", TentacleClaw).Pivot(.1, .5);
    return pictures;
}
const Pictures shots(Shots());

}  // namespace
