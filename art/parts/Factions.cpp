// The crews of space. Each has a hue and a sign of its own; their ships carry a bridge, three kinds of hold and an
// ornament that nobody needs.
#include <algorithm>
#include <cmath>

#include "parts/Recipes.h"

namespace {

// The same step of light in another hue (0 to 1).
Colour Hued(Colour c, double hue, double strength) {
    // The light is the mean of the strongest and weakest channel; the old hue and saturation are
    // dropped. Chroma shrinks to nothing towards black and white, so those two stay as they are.
    // With light .5 and strength .24 the chroma is .24, and each channel ends between .38 and .62.
    const double high = std::max({c.r, c.g, c.b}), low = std::min({c.r, c.g, c.b}), light = (high + low) / 2;
    const double chroma = (1 - std::abs(2 * light - 1)) * strength;
    const auto part = [&](double third) {
        // Taking off the floor wraps the sum into 0 to 1, also when a third is subtracted. The
        // next line rises, stays at 1, falls and stays at 0. Hue .38 thus gives 0 for red (at
        // .713), 1 for green (at .38) and .28 for blue (at .047).
        double t = hue + third - std::floor(hue + third);
        t = t < 1. / 6 ? 6 * t : t < .5 ? 1 : t < 2. / 3 ? (2. / 3 - t) * 6 : 0;
        return light + chroma * (t - .5);
    };
    return {part(1. / 3), part(0), part(-1. / 3)};
}
Tone Hued(Tone tone, double hue, double strength) {
    for (Colour& c : tone) c = Hued(c, hue, strength);
    return tone;
}

// Armour and all else stay as in kOwn. The strength applies to the hull alone; the trim has a
// fixed .66 and so keeps the stronger colour.
Palette Fleet(double hull, double trim, Colour light, double strength = .24) {
    Palette fleet = kOwn;
    fleet.hull = Hued(kOwn.hull, hull, strength);
    fleet.trim = Hued(kOwn.trim, trim, .66);
    fleet.light = light;
    return fleet;
}

// Signs, within a circle

void AlienFace(Pen& p, double x, double y, double r) {
    p.Ring(x, y, r, "hull", r * .12, r * .1);
    p.Dome(x, y, r * .82, "light", r * 1.3);
    for (const double side : {-1., 1.}) {  // it looks to the right
        const Points eye{{x + r * .5, y + side * r * .1},
                         {x + r * .3, y + side * r * .48},
                         {x - r * .12, y + side * r * .52},
                         {x + r * .1, y + side * r * .16}};
        p.Poly(eye, "#04140c");
        p.Line({eye[1], eye[2]}, "#ffffff", r * .05, .5);
    }
}

void Star(Pen& p, double x, double y, double r) {
    p.Ring(x, y, r, "armour", r * .14, r * .12);
    p.Pit(x, y, r * .76, p.T("hull")[1]);
    Points star;
    for (int i = 0; i < 10; i++) {
        // Ten directions, 36 degrees apart, alternate between .7r and .3r and make five tips.
        // Index 0 is a tip at angle 0, so the star points to the right.
        const double a = i * M_PI / 5, d = r * (i % 2 ? .3 : .7);
        star.push_back({x + d * std::cos(a), y + d * std::sin(a)});
    }
    p.Plate(star, r * .07, "trim", r * .06);
}

void Trident(Pen& p, double x, double y, double r) {
    p.Plate(Ngon(x, y, r, 3), r * .1, "armour", r * .1);
    p.Plate(Ngon(x, y, r * .62, 3), r * .08, "trim", r * .05);
    p.Dome(x, y, r * .2, "light", r * .7);
    for (const double side : {-1., 1.}) Dish(p, x - r * .15, y + side * r * .82, r * .24);
}

void Arrows(Pen& p, double x, double y, double r) {
    p.Plate(BoxPts(x - r, y - r * .8, 2 * r, 1.6 * r, r * .3), r * .1, "hull", r * .1);
    for (int i = 0; i < 3; i++) {
        // An arrow starts .46r after the one before, whose tip reaches .66r, so each tip enters
        // the next notch. The last tip lies at -.78 + .92 + .66 = .8r, inside the plate's edge at
        // r.
        const double a = x - r * .78 + i * r * .46;
        p.Plate({{a, y - r * .55},
                 {a + r * .24, y - r * .55},
                 {a + r * .66, y},
                 {a + r * .24, y + r * .55},
                 {a, y + r * .55},
                 {a + r * .4, y}},
                r * .06, "trim", r * .05);
    }
}

void Gear(Pen& p, double x, double y, double r) {
    Around(x, y, 10, 0, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{r * .7, -r * .15}, {r, -r * .1}, {r, r * .1}, {r * .7, r * .15}}), r * .05, "trim", r * .08);
    });
    p.Ring(x, y, r * .8, "trim", r * .12, r * .08);
    p.Ring(x, y, r * .5, "steel", r * .1, r * .06);
    p.Pit(x, y, r * .26, "#120806");
    p.Dome(x, y, r * .18, "light", r * .6);
}

void Crystal(Pen& p, double x, double y, double r) {
    p.Ring(x, y, r * .95, "armour", r * .12, r * .1);
    p.Pit(x, y, r * .76, "#180a24");
    p.Disc(x, y, r * 1.2, Glow(p.Light("light"), .6));
    Around(x, y, 6, .4, [&](const Spoke& at, double angle) {
        // Spokes are 60 degrees apart, and three times that is half a turn, so the cosine changes
        // sign from one to the next. The first gives cos(2.2) = -.59 and a short spike, the second
        // .59 and a long one. The alternation relies on there being six.
        const double reach = r * (std::cos(angle * 3 + 1) > 0 ? .85 : .6);
        p.Plate(Bent(at, {{0, -r * .1}, {reach * .6, -r * .16}, {reach, 0}, {reach * .6, r * .16}, {0, r * .1}}),
                r * .09, "trim", r * .06);
    });
    p.Dome(x, y, r * .16, "light", r * .4);
}

void Bolt(Pen& p, double x, double y, double r) {
    p.Plate(Ngon(x, y, r, 8, M_PI / 8), r * .1, "armour", r * .1);
    p.Well(Ngon(x, y, r * .74, 8, M_PI / 8), "#081428", 1.5);
    p.Disc(x, y, r, Glow(p.Light("light"), .4));
    p.Plate({{x - r * .5, y - r * .46},
             {x + r * .5, y - r * .46},
             {x + r * .02, y + r * .22},
             {x + r * .5, y + r * .22},
             {x + r * .5, y + r * .46},
             {x - r * .5, y + r * .46},
             {x - r * .02, y - r * .22},
             {x - r * .5, y - r * .22}},
            r * .07, "trim", r * .06);
}

struct Crew {
    const char* name;
    const char* badge;
    Palette fleet;
    void (*sign)(Pen&, double x, double y, double r);
    int bow;  // 0 blunt, 1 pointed, 2 forked
};
// Must stay above badges and bridges: within a file such objects are filled from top to bottom,
// and both of those loop over this one. Their lambdas keep references to these rows, which holds
// because the array lives as long as the program.
const Crew crews[] = {{"alien", "icon_crew_02_s", Fleet(.38, .36, "#7dff8a"), AlienFace, 1},
                      {"bob", "icon_crew_07_s", Fleet(.07, .08, "#ffb84a"), Star, 0},
                      {"dal", "icon_crew_03_s", Fleet(.62, .6, "#6ab4ff"), Trident, 1},
                      {"haste", "icon_crew_01_s", Fleet(.13, .135, "#ffd75e"), Arrows, 2},
                      {"mondo", "icon_crew_04_s", Fleet(.02, .04, "#ff8a5a"), Gear, 0},
                      {"lyx", "icon_crew_05_s", Fleet(.8, .87, "#ff8adc"), Crystal, 2},
                      {"zeta", "icon_crew_06_s", Fleet(.56, .52, "#a5f0ff", .2), Bolt, 1}};

// The sign alone, beside the names of their ships.
const Pictures badges = [] {
    std::vector<Picture> pictures;
    for (const Crew& crew : crews)
        pictures.emplace_back(crew.badge, 36, 36, [&crew](Pen& p) {
            p.Use([&crew](Pen& inner) { crew.sign(inner, 18, 18, 17); }, crew.fleet, 0, false);
        });
    return Pictures(std::move(pictures));
}();

// Their parts, of any size in cells

Points BowOf(double W, double H, int bow) {
    // The shorter side limits the depth of the bow. At 192 by 128 the cut is min(40.96, 30.72) =
    // 30.72, and a pointed bow starts to narrow 2.2 cuts, or 67.6, before the front. Each outline
    // runs along the top to the bow and back along the bottom.
    const double cut = std::min(H * .32, W * .16);
    if (bow == 1)
        return {
            {1, 10},     {10, 1},    {W - cut * 2.2, 1}, {W - 1, H / 2 - 8}, {W - 1, H / 2 + 8}, {W - cut * 2.2, H - 1},
            {10, H - 1}, {1, H - 10}};
    if (bow == 2)
        return {{1, 10},          {10, 1},
                {W - cut, 1},     {W - 1, cut * .5},
                {W - 1, cut},     {W - cut * .9, H / 2},
                {W - 1, H - cut}, {W - 1, H - cut * .5},
                {W - cut, H - 1}, {10, H - 1},
                {1, H - 10}};
    return {{1, 10}, {10, 1}, {W - cut, 1}, {W - 1, cut}, {W - 1, H - cut}, {W - cut, H - 1}, {10, H - 1}, {1, H - 10}};
}

void FactionBridge(Pen& p, const Crew& crew, const Grown& g) {
    const double W = g.w * kCell, H = g.h * kCell, mid = H / 2;
    const Points hull = BowOf(W, H, crew.bow);
    p.Plate(hull, 3, "hull", 0);
    p.Plating(Inset(hull, 4), 151 + int(g.w), 16, .9);
    const int engines = std::max(1, int(g.h / 2));
    for (int i = 0; i < engines; i++)
        Engine(p, 2, H * (i + .5) / engines, std::min(34., W * .12), std::min(H / engines * .33, 18.));
    // Signs stand 2.5r apart. At 384 by 96, r is 36.48, and 324 / 91.2 = 3.55 gives three. At 96
    // by 96 the result is 0, and the loop below then draws no sign.
    const double r = std::min(H * .38, W * .2), towers = std::floor((W - 60) / (r * 2.5));
    Twice(H, [&](const Fold& f) {
        // The deck ends just behind the place where the bow begins to narrow, for a pointed one
        // 2.4 cuts from the front against 2.2 in BowOf. The same proportions return in the glass
        // below, so a change in BowOf must be carried to both.
        const double from = 44, to = W - (crew.bow == 1 ? std::min(H * .32, W * .16) * 2.4 : std::min(H * .34, W * .2));
        Deck(p, f({{from, 7}, {to, 7}, {to - 10, mid * .55}, {from + 14, mid * .62}, {from, mid * .5}}), 152, 3.5, 3);
        for (int i = 0; i < int((to - from) / 44); i++)
            p.Plate(f({{from + 10 + i * 44., 12},
                       {from + 34 + i * 44., 12},
                       {from + 28 + i * 44., mid * .36},
                       {from + 10 + i * 44., mid * .36}}),
                    1.8, i % 2 ? "hull" : "trim", 2, .15);
    });
    const double start = W / 2 - (towers - 1) * r * 1.25;
    for (int i = 0; i < towers; i++) {
        // With three towers the middle one is full size; with two it is the one nearer the bow.
        const double x = start + i * r * 2.5, size = i == int(towers) / 2 ? r : r * .72;
        p.Ring(x, mid, size * 1.16, "hull", 4, 5);
        crew.sign(p, x, mid, size);
    }
    const double bow = W - (crew.bow == 2 ? std::min(H * .32, W * .16) + 12 : 12);
    Glass(p, {{bow - 24, mid - 11},
              {bow - 6, mid - 6},
              {bow, mid - 2},
              {bow, mid + 2},
              {bow - 6, mid + 6},
              {bow - 24, mid + 11}});
}

// The number is a template argument so that each hold is a function of the plain Draw type and can
// be passed to In like the bridge.
template <int number>
void Cargo(Pen& p, const Crew& crew, const Grown& g) {
    const double W = g.w * kCell, H = g.h * kCell;
    Hull(p, g.w, g.h, 160 + number, 8);
    Deck(p, BoxPts(5, 5, W - 10, H - 10, 10), 161 + number, 3, 0);
    p.Well(BoxPts(14, 13, W - 84, H - 26, 4));
    // Loads stretch along the width only. At W = 160 this is 72: crates are 12 apart and 9 wide,
    // the last ending at 86 in a well that ends at 90. Rows of tanks and drums have fixed heights
    // and reach down to 79 and 76, so the part needs about three cells of height.
    const double room = W - 88;
    if (number == 1)
        for (int i = 0; i < 6; i++)
            Crate(p, 17 + i * room / 6, 16, room / 6 - 3, H - 32,
                  i % 3 == 0   ? "trim"
                  : i % 3 == 1 ? "armour"
                               : "steel");
    else if (number == 2)
        for (int i = 0; i < 3; i++) Tank(p, 18, 16 + i * 22, room - 4, 19, i == 1 ? "trim" : "steel", 3);
    else
        for (int i = 0; i < 8; i++) {
            const double x = 28 + i % 4 * room / 4, y = 32 + i / 4 * 32;
            p.Ring(x, y, 12, i % 3 ? "steel" : "trim", 2.5, 3), p.Groove({{x - 6, y}, {x + 6, y}});
        }
    p.Plate(BoxPts(12, H / 2 - 3, W - 80, 6, 2), 1.5, "hull", 2, .2);
    crew.sign(p, W - 38, H / 2, 27);
}

void Ornament(Pen& p, const Crew& crew, const Grown& g) {
    const double W = g.w * kCell, H = g.h * kCell, r = std::min(W, H) * .36;
    Hull(p, g.w, g.h, 170 + int(g.w), 12);
    Deck(p, BoxPts(6, 6, W - 12, H - 12, r * .5), 171, 4, 0);
    p.Ring(W / 2, H / 2, r * 1.16, "hull", 5, 5);
    Around(W / 2, H / 2, 16, 0, [&](const Spoke& at, double) {
        const Point q = at(r * 1.07, 0);
        p.Lamp(q.x, q.y, "light", 1.8, 4);
    });
    crew.sign(p, W / 2, H / 2, r * .96);
    Twice(H, [&](const Fold& f) {
        for (const double x : {20., W - 20}) Hatch(p, x, f(20), 10, "light", true);
        // One cell more in width than in height adds 32, which is too little; two add 64. The
        // plate's height goes into the fold as well, so that the lower copy gets its own top edge:
        // at H = 96 the two span 26 to 46 and 50 to 70.
        if (W > H + 40)
            for (const double x : {12., W - 26}) p.Plate(BoxPts(x, f(H / 2 - 22, 20), 14, 20, 3), 2, "trim", 2);
    });
}

// Eight reindeer are on holiday.
void Sleigh(Pen& p, const Grown&) {
    // The grown size is ignored: the coordinates are fixed, four cells high and reaching x 221.
    // Unlike In, this does not ask for a foe, so the palette is the same on both sides.
    Palette red = Fleet(.98, .98, "#ffd75e", .5);
    p.Use(
        [](Pen& p) {
            Twice(128, [&](const Fold& f) {
                p.Line({{10, f(10)}, {190, f(10)}, {212, f(16)}, {221, f(30)}, {214, f(38)}}, p.T("brass")[2], 6, 1,
                       true),
                    p.Line({{10, f(9)}, {190, f(9)}}, p.T("brass")[4], 2, 1, true);
            });
            for (const double x : {40., 100., 160.}) p.Tube(x, 10, 6, 108, "brass", true, 0, 3);
            p.Plate({{8, 32}, {20, 20}, {164, 20}, {200, 40}, {208, 64}, {200, 88}, {164, 108}, {20, 108}, {8, 96}}, 6,
                    "trim", 6);
            p.Well(BoxPts(20, 32, 108, 64, 8), "#3a1a10", 2);
            Random random(12);
            const Tone wraps[] = {{"#0c5a35", "#1f9458", "#43c77a", "#7df0a6", "#e4ffe9"},
                                  p.T("armour"),
                                  p.T("trim"),
                                  {"#10253e", "#1d3f62", "#2f6089", "#4c86b0", "#b9e2f7"}};
            for (int i = 0; i < 10; i++) {
                // With sides of at most 21, the last column ends by 127 and the second row by 90,
                // inside the well's 128 and 96. The parcel below is five further on, so it gets
                // another wrap than the one above.
                const double x = 24 + i % 5 * 20.5, y = 36 + i / 5 * 29, s = random.Uniform(17, 21);
                p.Plate(BoxPts(x, y, s, s + 4), 2.4, wraps[i % 4], 3);
                p.Rect(x + s / 2 - 1.5, y, 3, s + 4, p.T("brass")[3]), p.Rect(x, y + s / 2, s, 3, p.T("brass")[4]);
            }
            Star(p, 160, 64, 24);
            p.Lamp(204, 64, "#ff5a4a", 4, 6);
        },
        red, p.FieldWidth(), p.Mirrored());
}

using Draw = void (*)(Pen&, const Crew&, const Grown&);

// A foe's red lies on hull and armour; sign, trim and lights stay those of the crew.
PartRecipe In(const Crew& crew, Draw draw) {
    return {[&crew, draw](Pen& p, const Grown& g) {
        // A copy, so that the foe's tones never enter the crew's own palette. Field width and
        // mirroring are handed on unchanged, for what is drawn inside may ask for them.
        Palette fleet = crew.fleet;
        if (p.DrawsFoe()) fleet.hull = kFoe.hull, fleet.armour = kFoe.armour, fleet.foe = true;
        p.Use([&](Pen& inner) { draw(inner, crew, g); }, fleet, p.FieldWidth(), p.Mirrored());
    }};
}

const PartRecipes bridges = [] {
    for (const Crew& crew : crews) {
        const std::string name = crew.name;
        // Five entries for each crew go straight into the shared table; only the sleigh is in the
        // object returned. The key of the alien bridge alone has 88 appended.
        PartRecipes::All()["parts_cc_" + name + (name == "alien" ? "88" : "")] = In(crew, FactionBridge);
        PartRecipes::All()["parts_deco_" + name + "_01"] = In(crew, Ornament);
        for (const char hold : {'1', '2', '3'})
            PartRecipes::All()["parts_cargo_" + name + "_0" + hold] = In(crew, hold == '1'   ? Cargo<1>
                                                                               : hold == '2' ? Cargo<2>
                                                                                             : Cargo<3>);
    }
    return PartRecipes{{"parts_cc_xmas", {Sleigh}}};
}();

}  // namespace
