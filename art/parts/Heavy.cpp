// Weapons that a ship is built around.
#include <cmath>

#include "parts/Recipes.h"

namespace {

// Lightning between two points, with its light.
void Arc(Pen& p, Point from, Point to, uint32_t seed, double bend = 7) {
    // The generator is local and seeded by the caller, so a bolt's shape depends on its own
    // arguments and not on what was drawn before it.
    Random random(seed);
    Points way{from};
    // Six inner points sit at sevenths of the way, each pushed aside by at most bend in x and in
    // y, while both ends stay exact so that the bolt meets what it strikes. From x 94 to 140 a
    // step is about 6.6, no more than the default bend of 7, which is what makes the line jagged.
    for (int i = 1; i < 7; i++)
        way.push_back({from.x + (to.x - from.x) * i / 7 + random.Uniform(-bend, bend),
                       from.y + (to.y - from.y) * i / 7 + random.Uniform(-bend, bend)});
    way.push_back(to);
    const Colour c = p.Light("light");
    // Wide and faint strokes go first and narrow, stronger ones over them, ending in the white
    // core; the other way round the halo would tint the core. Only the first entry spells out its
    // type, and the braced ones after it follow that.
    for (const auto& [width, alpha] : {std::pair{9., .12}, {5., .3}, {2.4, .8}}) p.Line(way, c, width, alpha, true);
    p.Line(way, "#ffffff", 1.1, 1, true);
}

// Energy ball: 192 x 192, a small sun between claws

void EnergyBall(Pen& p, const Grown& g) {
    // Hulls are measured in cells and the rest in units: 6 cells for 192 units makes 32 units a
    // cell.
    Hull(p, 6, 6, 71);
    // This radius also places the claw tips, at sun + 4, and their lamps, at sun + 9. With a sun
    // of 47 the tips stand at 51, still inside the claws' shoulders at 66.
    const double sun = g.Size(32, 47);
    Twice(192, [&](const Fold& f) { Deck(p, f({{6, 6}, {92, 6}, {66, 26}, {38, 50}, {20, 84}, {6, 84}}), 72, g); });
    p.Ring(104, 96, 78, "steel", 3, 3);
    p.Pit(104, 96, 73, "#081a28");
    Around(104, 96, 24, 0, [&](const Spoke& at, double) { p.Line({at(66, 0), at(72, 0)}, p.T("steel")[3], 2, .6); });
    p.Disc(104, 96, 92, Glow(p.Light("light"), .4));
    const int claws = g.Count(3, 6);
    for (int i = 0; i < claws; i++) {
        // Claws fan out evenly around the left side. Three of them stand 1.5 radians apart, at pi
        // - 1.5, pi and pi + 1.5; six stand .75 apart and span 3.75. As the span stays below 4.5
        // of a full 6.28, the right side is left open.
        const double angle = M_PI + (i - (claws - 1) / 2.) * 4.5 / claws;
        // A count of one uses Around just for its turned frame: at(distance, aside) measures from
        // the sun's centre along the claw.
        Around(104, 96, 1, angle, [&](const Spoke& at, double) {
            p.Plate(Bent(at, {{88, -13}, {66, -16}, {sun + 4, -6}, {sun + 4, 6}, {66, 16}, {88, 13}}), 3.5, "armour", 5,
                    Shine(g));
            p.Plate(Bent(at, {{78, -6}, {62, -7}, {62, 7}, {78, 6}}), 1.6, g.Tier() >= 3 ? "brass" : "trim", 2);
            const Point q = at(sun + 9, 0);
            p.Lamp(q.x, q.y, "light", 2, 5);
        });
    }
    const Colour c = p.Light("light");
    // The halo comes after the claws so that it lights their tips, and before the body so that it
    // does not blur the sun's edge.
    p.Disc(104, 96, sun * 1.7, Glow(c, .85));
    p.Disc(104, 96, sun,
           Rad({{0, "#ffffff"}, {.35, Mix(c, "#ffffff", .75)}, {.7, c}, {1, Mix(c, "#063743", .55)}}, {.5, .5, .5}));
    Random random(7);
    for (int i = 0; i < 5; i++) {
        const double a = random.Uniform(0, 6.28), b = a + random.Uniform(.8, 2);
        // Both control points lie in the centre, so each flare starts near the rim, dives inwards
        // and returns .8 to 2 radians further on. Halfway along, only an eighth of each end's
        // offset is left, which takes the curve close to the middle.
        p.Path({{'M', 104 + sun * .8 * std::cos(a), 96 + sun * .8 * std::sin(a)},
                {'C', 104, 96, 104, 96, 104 + sun * .7 * std::cos(b), 96 + sun * .7 * std::sin(b)}},
               {}, {.stroke = "#ffffff", .strokeWidth = 1.6, .strokeOpacity = .55});
    }
    // With a sun of 47 the halo reaches about 80 from x 104, as far as these plates; drawn after
    // it, they keep their own colour.
    Twice(192, [&](const Fold& f) {
        p.Plate(f({{150, 8}, {180, 8}, {184, 14}, {184, 50}, {172, 40}}), 3, "armour", 3, Shine(g));
    });
}

// Chain lightning: 160 x 256, two towers that strike across

void Tesla(Pen& p, double x, double y, double r, const Grown& g) {
    p.Ring(x, y, r, "armour", 4, 5);
    // The windings shrink by 5 each. With r 44 and five of them the radii are 38, 33, 28, 23 and
    // 18, which still leaves room for the core ring of 15.84. A smaller r or more windings would
    // run into it.
    for (int i = 0; i < g.Count(2, 5); i++) {
        const double at = r - 6 - i * 5;
        p.Disc(
            x, y, at, {}, 0,
            {.stroke = Lin({{0, p.T("brass")[4]}, {.5, p.T("brass")[2]}, {1, p.T("brass")[0]}}), .strokeWidth = 3.4});
    }
    p.Ring(x, y, r * .36, "steel", 3, 4);
    p.Dome(x, y, r * .25, "light", r * .9);
}

void Electronic(Pen& p, const Grown& g) {
    Hull(p, 5, 8, 81);
    p.Well(BoxPts(52, 96, 100, 64, 8), "#081a28");
    Twice(256, [&](const Fold& f) {
        Deck(p, f({{6, 6}, {140, 6}, {154, 20}, {154, 96}, {120, 110}, {6, 110}}), 82, g, 4, 3);
        // The brass tubes follow the tier: none at tier 1, one at tier 2, and all three from tier
        // 4. A box is folded with its height, here 82, because its far edge becomes the near one
        // when it is mirrored.
        for (int i = 0; i < 3; i++)
            p.Tube(12 + i * 8, f(18, 82), 5, 82, i < g.Tier() - 1 ? "brass" : "hull", true, 2, 1);
        Tesla(p, 94, f(58), g.Size(36, 44), g);
    });
    Deck(p, BoxPts(6, 104, 44, 48, {2, 10, 10, 2}), 83, g);
    p.Vent(13, 112, 26, 32, 7);
    p.Plate({{120, 116}, {146, 120}, {154, 128}, {146, 136}, {120, 140}}, 2.5, Metal(g), 3);
    // The bolts need a pass of their own: they start on the towers and end at x 140, on the plate
    // just drawn, so both must be there already. The two seeds keep the lower bolt from being a
    // mirror image of the upper one.
    Twice(256, [&](const Fold& f) { Arc(p, {94, f(58)}, {140, 128}, f.down ? 5 : 3); });
    Lens(p, 152, 128, 4, 7);
}

// Wide laser: 256 x 128, a fan of light between two jaws

void WideLaserMount(Pen& p, const Grown& g) {
    // Mount, head and jaw are separate drawings that share one set of coordinates, with y 64 as
    // the middle line. Moving the turntable at 168, 64 means moving the head and the jaw as well.
    Hull(p, 8, 4, 91, 10);
    p.Plate({{6, 12}, {14, 6}, {96, 6}, {112, 22}, {112, 106}, {96, 122}, {14, 122}, {6, 116}}, 3, "hull", 3, .25);
    Deck(p, {{72, 8}, {95, 8}, {110, 23}, {110, 105}, {95, 120}, {72, 120}}, 92, g, 3, 3);
    p.Well(BoxPts(16, 20, 52, 88, 5));
    for (int i = 0; i < 4; i++) {
        // The four tubes are 15 tall at a pitch of 20, from 25 to 100, inside the well that runs
        // from 20 to 108. The windings start 1 higher and are 17 tall, so they stand out by 1 on
        // either side.
        p.Tube(20, 25 + i * 20, 44, 15, "steel", false, 7, 2);
        Windings(p, 26, 24 + i * 20, 32, 17, g.Count(3, 7));
    }
    Stripe(p, 76, 18, 7, 92);
    Ray(p, 100, 56, 70, 16);
    Turntable(p, 168, 64, 50);
}

void WideLaserHead(Pen& p, const Grown& g) {
    p.Plate({{134, 48}, {158, 34}, {196, 38}, {206, 50}, {206, 78}, {196, 90}, {158, 94}, {134, 80}}, 4, "armour", 5,
            Shine(g));
    const Colour c = p.Light("light");
    p.Poly({{196, 54}, {238, 38}, {242, 64}, {238, 90}, {196, 74}},
           Lin({{0, Mix(c, "#ffffff", .5), .95}, {1, c, .25}}, {0, 0, 1, 0}));
    for (int i = 0; i < g.Count(3, 7); i++) {
        // Taking the middle of each slot keeps share inside -.5 to .5, so that no ray touches the
        // edge of the fan. Three rays get -1/3, 0 and 1/3: they leave at y 58, 64 and 70 and
        // arrive at about 47, 64 and 81.
        const double share = (i + .5) / g.Count(3, 7) - .5;
        p.Line({{198, 64 + share * 18}, {240, 64 + share * 50}}, "#ffffff", 1.2, .7);
    }
    p.Ring(176, 64, 17, Metal(g), 3, 3);
    p.Dome(176, 64, 11, "light", 30);
}

void WideLaserJaw(Pen& p, const Grown& g) {  // the upper one
    // The jaw stays above y 44, clear of the middle line, while its tip at x 280 juts 24 beyond
    // the 256 of the hull.
    p.Plate({{146, 28}, {174, 10}, {232, 8}, {270, 24}, {280, 42}, {232, 32}, {196, 40}, {160, 44}}, 3.5, "armour", 5,
            Shine(g));
    p.Plate({{184, 16}, {228, 14}, {252, 24}, {206, 26}}, 1.6, g.Tier() >= 3 ? "trim" : "hull", 1, .2);
    for (int i = 0; i < g.Count(2, 5); i++) p.Lamp(198 + i * 10, 31 - i * .4, "light", 1.6, 4);
}

// Crescendo: 192 x 128, rings that grow towards the mouth of a horn

void Crescendo(Pen& p, const Grown& g) {
    Hull(p, 6, 4, 101);
    Twice(128, [&](const Fold& f) { Deck(p, f({{6, 6}, {112, 6}, {96, 24}, {50, 42}, {6, 44}}), 102, g, 3, 2); });
    const Tone& t = p.T(g.Tier() >= 3 ? "brass" : "steel");
    // The outline runs along the top to the mouth and back along the bottom. The two y values at
    // each x add up to 128, as 50 and 78 do, so a change to one side needs the same on the other.
    const Points horn{{30, 50},   {70, 46},   {112, 34}, {150, 16}, {186, 6},
                      {186, 122}, {150, 112}, {112, 94}, {70, 82},  {30, 78}};
    p.Shadow(horn, 5);
    p.Poly(horn, Lin({{0, t[1]}, {.1, t[2]}, {.28, t[4]}, {.5, t[2]}, {.8, t[1]}, {1, t[0]}}, {0, 0, 0, 1}));
    const int rings = g.Count(4, 8);
    for (int i = 0; i < rings; i++) {
        // The height grows with the square of share to follow the flare of the horn. With four
        // rings the first stands at x 60 with a half height of 18.7, the last at x 158 with 50.2.
        const double share = (i + .5) / rings, x = 44 + share * 130, tall = 18 + 42 * share * share;
        p.Plate(BoxPts(x - 3.5, 64 - tall, 7, 2 * tall, 3), 2, "armour", 3, Shine(g));
        p.Disc(x, 64, 2.2, p.Light("light"), tall * .6 * share + 2, {.fillOpacity = .35 + .6 * share});
    }
    // The last number of a disc is its vertical radius, so the round mouth is seen almost edge-on
    // as a narrow ellipse, 7 by 56.
    p.Disc(186, 64, 7, "#04121c", 56);
    const Colour c = p.Light("light");
    p.Disc(186, 64, 27, Glow(c, .8), 62), p.Disc(186, 64, 5, c, 46), p.Disc(186, 64, 3, "#ffffff", 35);
    p.Ring(30, 64, 24, "armour", 4, 4);
    RoundCoil(p, 30, 64, 17, 2);
}

// Cerberus: 128 x 160, three heads on one body

void CerberusMount(Pen& p, const Grown& g) {
    Hull(p, 4, 5, 111);
    Deck(p,
         {{6, 10},
          {14, 6},
          {70, 6},
          {96, 44},
          {118, 54},
          {122, 62},
          {122, 98},
          {118, 106},
          {96, 116},
          {70, 154},
          {14, 154},
          {6, 150}},
         112, g, 4, 2);
    p.Well({{30, 66}, {60, 66}, {68, 80}, {60, 94}, {30, 94}}, "#081a28");
    p.Dome(46, 80, 9, "light", 26);
    // Each head has its own turntable. The foremost head is drawn around the first of them, at 84,
    // 80, so the two must move together.
    for (const Point& q : {Point{84, 80}, {40, 36}, {40, 124}}) Turntable(p, q.x, q.y, 27);
    if (g.Tier() >= 3)
        Twice(160, [&](const Fold& f) {
            p.Plate(f({{74, 12}, {98, 8}, {116, 20}, {112, 42}, {100, 40}}), 2.5, "trim", 3);
        });
}

void CerberusHead(Pen& p, const Grown& g) {  // the foremost
    const double length = g.Size(30, 40);
    // The barrel is placed at x 92 and drawn before the skull, whose plate reaches to 106 and so
    // covers its root.
    Barrel(p, 92, 80, length, 5, g.Tier());
    p.Plate({{64, 72}, {72, 62}, {92, 64}, {106, 72}, {102, 80}, {106, 88}, {92, 96}, {72, 98}, {64, 88}}, 3, "armour",
            4, Shine(g));
    Twice(160, [&](const Fold& f) {
        p.Plate(f({{70, 60}, {82, 54}, {90, 62}, {78, 66}}), 1.6, g.Tier() >= 3 ? "brass" : "hull", 2, .2);  // ears
        p.Lamp(94, f(73), "light", 2, 4.5);
    });
    Stripe(p, 76, 71, 5, 18);
}

// Accord: 128 x 160, a fork with strings of light

void Accord(Pen& p, const Grown& g) {
    Hull(p, 4, 5, 121);
    Deck(p, {{6, 12}, {12, 6}, {50, 6}, {50, 154}, {12, 154}, {6, 148}}, 122, g, 3, 2);
    p.Well(BoxPts(46, 36, 76, 88, 4), "#081a28");
    const int strings = g.Count(3, 8);
    const Colour c = p.Light("light");
    for (int i = 0; i < strings; i++) {
        // The strings share a height of 72 around y 80, whatever their number: three stand 24
        // apart, at 56, 80 and 104, and eight stand 9 apart, from 48.5 to 111.5. So they keep
        // inside the well, from 36 to 124.
        const double y = 80 + (i - (strings - 1) / 2.) * 72 / strings;
        p.Line({{44, y}, {118, y}}, c, 4, .25), p.Line({{44, y}, {118, y}}, Mix(c, "#ffffff", .5), 1.4);
        p.Ring(34, y, 4, Metal(g), 1.2, 1);
    }
    Twice(160, [&](const Fold& f) {
        p.Plate(f({{30, 12}, {96, 12}, {118, 18}, {124, 26}, {118, 34}, {92, 36}, {44, 38}, {30, 34}}), 4, "armour", 5,
                Shine(g));
        p.Plate(f({{54, 19}, {92, 19}, {104, 24}, {92, 29}, {54, 29}}), 2, g.Tier() >= 3 ? "brass" : "trim", 2);
        p.Lamp(116, f(26), "light", 2.4, 5);
    });
    p.Disc(112, 80, 26, Glow(c, .5));
    Around(112, 80, 1, 0, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{-9, -8}, {2, -10}, {9, 0}, {2, 10}, {-9, 8}}), 2.5, "armour", 3);
    });
    p.Dome(111, 80, 4.5, "light", 12);
}

// Tron: 160 x 160, drones in a nest of light

void Tron(Pen& p, const Grown&) {
    Hull(p, 5, 5, 131);
    p.Plate(Ngon(80, 80, 76, 8, M_PI / 8), 4, "armour", 3);
    p.Well(Ngon(80, 80, 66, 8, M_PI / 8), "#071522", 2);
    const Colour c = p.Light("light");
    // Both shapes are drawn wide and faint first, then again thin and full. With the passes
    // outside, no glow falls on a finished line where traces meet the octagons.
    for (const auto& [width, alpha] : {std::pair{4., .25}, {1.3, 1.}}) {
        for (const double r : {60., 22.})
            p.Poly(Ngon(80, 80, r, 8, M_PI / 8), {}, {.stroke = c, .strokeWidth = width, .strokeOpacity = alpha});
        Around(80, 80, 6, 0, [&](const Spoke& at, double) {
            p.Line({at(22, 0), at(30, 8), at(52, 8), at(60, 0)}, c, width, alpha);
        });
    }
    // Three drones sit at the angles of every second trace and, drawn later, hide its middle part:
    // 41 out with a radius of 16 covers 25 to 57.
    Around(80, 80, 3, 0, [&](const Spoke& at, double) {
        const Point q = at(41, 0);
        p.Ring(q.x, q.y, 16, "hull", 2.5, 3), p.Ring(q.x, q.y, 12.5, "armour", 2.5, 1);
        p.Disc(q.x, q.y, 7, {}, 0, {.stroke = c, .strokeWidth = 1.6});
        p.Dome(q.x, q.y, 3.4, "light", 12);
    });
    Around(80, 80, 4, M_PI / 4, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{76, -14}, {96, -6}, {96, 6}, {76, 14}}), 2.5, "trim", 2);
    });
    p.Ring(80, 80, 15, "steel", 3, 3);
    p.Dome(80, 80, 9, "light", 28);
}

// Spielban: 128 x 160, shafts from which the fire rises

void Spielban(Pen& p, const Grown& g) {
    Hull(p, 4, 5, 141);
    Deck(p, BoxPts(5, 5, 118, 150, 12), 142, g, 4, 0);
    Hazard(p, 12, 74, 104, 12);
    Twice(160, [&](const Fold& f) {
        // With r 29 the collar reaches 34 from its centre at y 42, which is 76, just short of the
        // middle at 80. A bigger r would make the two collars collide.
        const double r = g.Size(23, 29), y = f(42);
        p.Ring(64, y, r + 5, Metal(g), 3, 4);
        p.Pit(64, y, r, "#1a0b08");
        p.Disc(64, y, r * 1.7, Glow("#ff8a2e", .8, "#fff3d0"));
        p.Disc(64, y, r * .62, Rad({{0, "#ffffff"}, {.4, "#ffe6a0"}, {.75, "#ff9a3c"}, {1, "#a8330e"}}));
        Around(64, y, g.Count(4, 8), M_PI / 4, [&](const Spoke& at, double) {
            // The flaps begin at .7 of r, outside the fire's .62, so they frame it without
            // covering it.
            p.Plate(Bent(at, {{r * .7, -2.5}, {r + 8, -5}, {r + 8, 5}, {r * .7, 2.5}}), 1.6, "armour", 3, Shine(g));
        });
        if (g.Tier() >= 2) p.Plate(f({{100, 12}, {114, 14}, {118, 22}, {118, 62}, {108, 62}, {108, 28}}), 2, "trim", 2);
        for (int i = 0; i < g.Count(1, 4); i++) Tank(p, 11, f(14 + i * 13, 11), 19, 11, "brass", 1);
    });
}

// Several drawings under one name are the pieces of one weapon, listed from the mount upwards.
const PartRecipes heavy{
    {"parts_atk_energyball", {EnergyBall}},
    {"parts_atk_electronic", {Electronic}},
    {"parts_atk_widelaser", {WideLaserMount, WideLaserHead, WideLaserJaw}},
    {"parts_atk_crescendo", {Crescendo}},
    {"parts_atk_cerberus", {CerberusMount, CerberusHead}},
    {"parts_atk_accord", {Accord}},
    {"parts_atk_tron", {Tron}},
    {"parts_atk_spielban", {Spielban}},
};

}  // namespace
