// Bars, switches, sliders and the small marks of the interface.
#include <cmath>
#include <numbers>

#include "Recipes.h"

namespace {

constexpr double kPi = std::numbers::pi;

struct Named {
    const char* name;
    Colour colour;
};
constexpr Named kBarColours[] = {{"teal", kTeal}, {"amber", kAmber}, {"red", kRed},        {"food", kFood},
                                 {"iron", kIron}, {"core", kCore},   {"uranium", kUranium}};

// The line and the glow at the end of a filling; its right edge lies there.
void Head(Pen& p, double h, Colour c) {
    // The glow is centred on x 2, the right edge of this 2 wide picture, where the filling ends.
    p.Disc(2, h / 2, h * .9, Glow(c, .7), h * .7);
    p.Line({{0, 4}, {0, h - 4}}, "#ffffff", 2, .85);
}

// Gives 15 pictures for each of the two heights: one empty slot, then a filling and a head for
// each of the seven colours, with names such as "bar-teal" and "smallbar-head-red".
std::vector<Picture> Bars() {
    std::vector<Picture> bars;
    struct Height {
        const char* name;
        double h;
    };
    for (const Height& size : {Height{"bar", 32}, Height{"smallbar", 14}}) {
        // For the height 32 the cut is 10.67 and edge is 12, so the cut corner lies wholly within
        // the edge; for 14 they are 4.67 and 6.
        const double h = size.h, cut = h / 3, edge = std::ceil(cut) + 1;
        const std::string name = size.name;
        // The upper and lower edges take h / 2 - 1 each, which leaves a strip of 2 between them.
        // The lambda's own w and h hide the outer h, while cut is copied from outside.
        bars.push_back(Sliced(name, {304, h}, {edge, h / 2 - 1, edge, h / 2 - 1},
                              [=](Pen& p, double w, double h) { Slot(p, 0, 0, w, h, cut, "#050e1b", .95); }));
        for (const Named& c : kBarColours) {
            // The filling is 3 lower than the slot on either side: 26 in a slot of 32, 8 in one of
            // 14.
            const double inner = h - 6;
            bars.push_back(Sliced(name + "-" + c.name, {200, inner}, {edge, inner / 2 - 1, edge, inner / 2 - 1},
                                  [=](Pen& p, double w, double h) {
                                      // The corners shrink with the filling, to 8.67 and 2.67. The
                                      // floor of 0 would matter for bars lower than 6.
                                      p.Poly(BoxPts(0, 0, w, h, std::max(0., cut - 2)), BarFilling(c.colour));
                                  }));
            // The head has the full height of the bar, not that of the filling.
            bars.push_back(Picture(name + "-head-" + c.name, 2, h, [=](Pen& p) { Head(p, h, c.colour); }));
        }
    }
    return bars;
}

void Switch(Pen& p, bool on) {
    Slot(p, 0, 0, 96, 50, 12, "#0a1626", 1);
    if (on) p.Poly(BoxPts(3, 3, 90, 44, 10), Lin({{0, "#0b6d7c"}, {1, "#1fc2c6"}}, kAcross));
    // The mark changes sides: 71 is 96 - 25, the mirror image of the place it has when on.
    p.Icon(on ? "check" : "close", on ? 25 : 71, 25, 28, on ? kInk : Colour("#5d7389"), 0);
}

void Check(Pen& p, bool on) {
    Slot(p, 0, 0, 50, 50, 10, "#0a1626", 1);
    if (!on) return p.Poly(BoxPts(4, 4, 42, 42, 7), {}, {.stroke = "#5f93b8", .strokeWidth = 2});
    p.Plate(BoxPts(4, 4, 42, 42, 7), 2, kUi.teal, 0);
    p.Icon("check", 25, 25, 40, kInk, 0);
}

// One choice of several.
void Choice(Pen& p, bool on) {
    p.Pit(25, 25, 23, "#0a1626");
    if (on) p.Dome(25, 25, 15, "light", 24);
}

void Dot(Pen& p) {
    p.Disc(13, 14, 13, kNight, 0, {.fillOpacity = .5});
    p.Disc(12, 12, 12, Lin({{0, "#ff7d8f"}, {.45, kRed}, {1, "#b5123a"}}));
    // A radius of 11.2 and half the stroke, .9, bring the rim to 12.1, just over the edge of the
    // red disc.
    p.Disc(12, 12, 11.2, {}, 0, {.stroke = "#fff1ee", .strokeWidth = 1.8});
}

// Progress around a round mark. The ring is a picture of its own, to be filled clockwise from the top.
void Timer(Pen& p, int pointer) {
    // The pointer is -1 for up, 1 for down and 0 for none; it also serves as the sign in the sums
    // below.
    constexpr double r = 38;
    // The three shadows lie on each other, so they add up towards the middle: 1 - .93 * .9 * .8
    // gives about .33 where all overlap.
    for (const Halo& h : {Halo{7, .07}, Halo{4, .1}, Halo{1, .2}})
        p.Disc(r + 2, r + 4, r + h.width, "#01040a", 0, {.fillOpacity = h.alpha});
    if (pointer) {
        // Downwards the base lies at 71 and the tip at 88, which is 12 beyond the picture's 76.
        // The base is drawn first and disappears under the round mark.
        const double edge = r + pointer * (r - 5);
        p.Poly({{r - 12, edge}, {r + 12, edge}, {r, r + pointer * (r + 12)}}, "#8fbfdb");
    }
    p.Disc(r, r, r, Lin({{0, "#c4e9fb"}, {.4, "#5f93b8"}, {1, "#17304d"}}));
    p.Disc(r, r, r - 2, "#0a1a30");
    // The groove reaches from 29 to 35, and the narrow stroke of TimerRing has the same radius and
    // width, so it fills the groove exactly. Change them together.
    p.Disc(r, r, r - 6, {}, 0, {.stroke = "#1c3b59", .strokeWidth = 6});
}

void TimerRing(Pen& p) {
    p.Disc(38, 38, 32, {}, 0, {.stroke = kTeal, .strokeWidth = 12, .strokeOpacity = .18});
    p.Disc(38, 38, 32, {}, 0, {.stroke = kTeal, .strokeWidth = 6});
}

void Spinner(Pen& p) {
    constexpr int kTeeth = 12;
    for (int i = 0; i < kTeeth; i++) {
        // Brightness grows clockwise from 1/12 to 1, so the strongest tooth stands next to the
        // faintest, as the head of a turning tail. With the power of 1.6 a brightness of .5 gives
        // an alpha of about .33.
        const double angle = 2 * kPi * i / kTeeth, bright = double(i + 1) / kTeeth, u = std::cos(angle),
                     v = std::sin(angle);
        for (const Halo& h : {Halo{11, .15}, Halo{5, 1}})
            p.Line({{32 + 17 * u, 32 + 17 * v}, {32 + 27 * u, 32 + 27 * v}}, Mix(kTeal, "#ffffff", .3 * bright),
                   h.width, h.alpha * std::pow(bright, 1.6), true);
    }
}

// A beacon that calls: twelve cells in three lines, in which two waves widen and fade.
void BeaconSheet(Pen& p) {
    // Here kAcross counts the cells in a line and hides the gradient direction of the same name,
    // which the methods above use.
    constexpr int kAcross = 4, kCells = 12;
    constexpr double cell = 64, reach = 29;
    for (int i = 0; i < kCells; i++) {
        // Cell 5 is the second of the second line, so its middle is at 96, 96. The division by
        // kAcross must stay one of integers.
        const double x = (i % kAcross + .5) * cell, y = (i / kAcross + .5) * cell;
        for (const double head : {0., .5}) {
            // The two waves are half a round apart, and the remainder brings them back to the
            // middle. In cell 9 the second is at .75 + .5 = 1.25, so .25: radius 11, opacity .75.
            // A thirteenth cell would equal the first, so the round closes without a jump.
            const double way = std::fmod(double(i) / kCells + head, 1);
            p.Disc(x, y, 5 + (reach - 5) * way, {}, 0,
                   {.stroke = kTeal, .strokeWidth = 4 - 2.5 * way, .strokeOpacity = 1 - way});
        }
        p.Dome(x, y, 6);
    }
}

struct Grade {
    const char* name;
    Colour colour;
    // Held by reference, so the tone must outlive the grade and the copies of it in the pictures'
    // lambdas.
    const Tone& rim;
    Paint floorLight;
};
// Ordered from the lowest to the highest, since Items takes the number of stars from the place in
// this table.
const Grade kGrades[] = {{"common", kDim, kUi.frame, Glow(kDim, .25, kDim)},
                         {"rare", kTeal, kUi.teal, Glow(kTeal, .7)},
                         {"epic", kAmber, kUi.amber, Glow(kAmber, .6, kAmber)}};

// A reward stands on light: the better it is, the brighter the light and the more stars.
void Item(Pen& p, const Grade& grade, int stars) {
    constexpr double s = 104;
    const Points outline = BoxPts(0, 0, s, s, 12);
    const Colour c = grade.colour;
    // One star gets no halo; two give .06 and .12, three give .12 and .24.
    if (stars > 1) Glowing(p, outline, c, {{14, .06 * (stars - 1)}, {8, .12 * (stars - 1)}});
    p.Poly(outline, Lin({{0, Mix(c, "#0b1c32", .72)}, {1, "#0a1a2e"}}, {0, 0, .4, 1}));
    p.Disc(s / 2, s / 2, s * .56, grade.floorLight);
    p.Bevel(outline, 3, grade.rim);
    // Centred on the upper edge: three stars stand at 37, 52 and 67, two at 44.5 and 59.5. The 2.
    // keeps the half that integers would lose.
    for (int i = 0; i < stars; i++) Star(p, s / 2 + (i - (stars - 1) / 2.) * 15, 1, 8, c);
}

std::vector<Picture> Items() {
    std::vector<Picture> items;
    int stars = 0;
    for (const Grade& grade : kGrades) {
        stars++;
        items.push_back(Picture(std::string("item-") + grade.name, 104, 104, [=](Pen& p) { Item(p, grade, stars); }));
    }
    return items;
}

void Rays(Pen& p) {
    constexpr double r = 250;
    const Paint ray = Rad({{0, "#8ff3f3", .3}, {1, "#8ff3f3", 0}}, {r, r, r}, true);
    for (int i = 0; i < 14; i++) {
        // Fourteen steps of pi / 7 make a full round, with .2 of each .45 lit. The rays reach to
        // 255, past the radius of 250 where the light is gone, so their straight ends don't show.
        const double from = i * kPi / 7 + .1, to = from + .2, reach = r * 1.02;
        p.Poly({{r, r},
                {r + reach * std::cos(from), r + reach * std::sin(from)},
                {r + reach * std::cos(to), r + reach * std::sin(to)}},
               ray);
    }
}

// Everything below a panel: darker and bluer, most of all behind the panel.
void Shade(Pen& p) {
    p.Rect(0, 0, 1280, 720, "#061021", 0, {.fillOpacity = .58});
    // On top of the even .58 this makes the darkest place 1 - .42 * .7, about .71.
    p.Rect(0, 0, 1280, 720, Rad({{0, "#02060f", .3}, {1, "#02060f", 0}}, {.5, .45, .75}));
}

const Pictures bars(Bars());
// Globals of one file are set up from top to bottom, so kGrades has to stand above this line.
const Pictures items(Items());
const Pictures controls{
    Picture("white", 4, 4, [](Pen& p) { p.Rect(0, 0, 4, 4, "#ffffff"); }).Margin(0),
    Picture("glow", 64, 64, [](Pen& p) { p.Disc(32, 32, 32, Glow("#ffffff")); }),
    Picture("glow-teal", 64, 64, [](Pen& p) { p.Disc(32, 32, 32, Glow(kTeal, .7)); }),
    Picture("disc", 64, 64, [](Pen& p) { p.Disc(32, 32, 32, "#ffffff"); }),
    Sliced("pill", {60, 4}, {2, 1, 2, 1}, [](Pen& p, double w, double h) { p.Rect(0, 0, w, h, "#ffffff", 2); }),
    Picture("fade", 4, 64,
            [](Pen& p) {
                p.Rect(0, 0, 4, 64, Lin({{0, "#ffffff"}, {1, "#ffffff", 0}}, kDown));
            })
        .Margin(0),
    Picture("shade", 1280, 720, Shade).Density(1 / 8.).Margin(0),
    Picture("switch", 96, 50, [](Pen& p) { Switch(p, false); }),
    Picture("switch-on", 96, 50, [](Pen& p) { Switch(p, true); }),
    Picture("check", 50, 50, [](Pen& p) { Check(p, false); }),
    Picture("check-on", 50, 50, [](Pen& p) { Check(p, true); }),
    Picture("choice", 50, 50, [](Pen& p) { Choice(p, false); }),
    Picture("choice-on", 50, 50, [](Pen& p) { Choice(p, true); }),
    Picture("knob", 46, 48, [](Pen& p) { Knob(p, 0, 0); }),
    Sliced("slider", {170, 16}, {9, 7, 9, 7}, [](Pen& p, double w, double h) { Slot(p, 0, 0, w, h, 6, "#050e1b", 1); }),
    Sliced("slider-on", {100, 10}, {5, 4, 5, 4},
           [](Pen& p, double w, double h) { p.Poly(BoxPts(0, 0, w, h, 3), BarFilling(kTeal)); }),
    Sliced("scroll", {8, 496}, {3, 6, 3, 6},
           [](Pen& p, double w, double h) { p.Rect(0, 0, w, h, "#050e1b", 4, {.fillOpacity = .8}); }),
    Sliced("scroll-thumb", {8, 250}, {3, 6, 3, 6},
           [](Pen& p, double w, double h) {
               p.Rect(0, 0, w, h, Lin({{0, "#9fe6ff"}, {1, "#3f7fa6"}}, kDown), 4);
           }),
    Picture("cursor", 2.5, 28, [](Pen& p) { p.Rect(0, 0, 2.5, 28, kTeal); }),
    Picture("dot", 24, 24, Dot),
    Picture("timer", 76, 76, [](Pen& p) { Timer(p, 0); }),
    Picture("timer-up", 76, 76, [](Pen& p) { Timer(p, -1); }),
    Picture("timer-down", 76, 76, [](Pen& p) { Timer(p, 1); }),
    Picture("timer-ring", 76, 76, TimerRing),
    Picture("spinner", 64, 64, Spinner),
    Picture("beacon-sheet", 256, 192, BeaconSheet).Margin(0),
    Picture("star", 40, 40, [](Pen& p) { Star(p, 20, 21, 20, kAmber); }),
    Picture("star-off", 40, 40, [](Pen& p) { Star(p, 20, 21, 20, "#26333f"); }),
    Picture("rays", 500, 500, Rays).Density(1),
};

}  // namespace
