// Equipment: boards that are pushed into the slots of a part, each with its machine on top, in fields of 64 x 64.
#include <cmath>
#include <numbers>

#include "Recipes.h"
#include "effects/Effects.h"
#include "parts/Fittings.h"

namespace {

// Builds one picture per piece of equipment in two layers: a common board tinted with the module's
// colour, then the drawing of the machine itself. The table kModules holds name, colour and
// drawing function, Drawn turns each row into a Picture whose recipe paints both layers in that
// order, and the object at the end takes the result during static initialisation. Several machines
// reuse pictures defined elsewhere, which Show fetches by name. Inside Turned the origin is the
// middle of the field, so coordinates there run to both sides of 0. Many literals assume a field
// of 64, so a change of kItemField alone would not scale them.
constexpr double kMiddle = kItemField / 2;
constexpr Colour kViolet = "#b79cff", kGreen = "#5fe08a", kIce = "#a9dcff", kBlue = "#6fb4ff";

// Contacts on both sides, and light from below in the colour of what it does.
void Board(Pen& p, Colour colour) {
    // The contacts come first because the board covers their inner ends: the left ones span 1 to 7
    // and the board starts at 5, so 4 units of each stay visible.
    for (const double x : {1., 57.})
        for (int pin = 0; pin < 5; pin++)
            p.Rect(x, 15 + pin * 7.5, 6, 3.6, Lin({{0, "#ffe6bd"}, {1, "#7d4a28"}}, kDown), .8);
    p.Plate(BoxPts(5, 5, 54, 54, 9), 2.6, "hull", 4, .12);
    // The well's dark blue is mixed with a small share of the module's colour, so boards differ
    // even where the glow has faded.
    p.Well(BoxPts(10, 10, 44, 44, 6), Mix("#081a2c", colour, .14));
    p.Disc(kMiddle, kMiddle, 25, Glow(colour, .5, colour));
}

// What flies to the right elsewhere flies up here.
void Flying(Pen& p, const char* picture, double scale, double dx = 0, double dy = 0, double degrees = -45) {
    // The offsets apply inside the turned frame. With the default of -45 degrees a dx of 3
    // therefore moves the picture forward along its flight, about 2.1 to the right and 2.1 up.
    Turned(p, degrees, [&] { Show(p, picture, dx, dy, scale); });
}

void Bread(Pen& p) {
    const Steps loaf{
        {'M', 9, 36}, {'C', 4, 22, 16, 13, 32, 13}, {'C', 48, 13, 60, 22, 55, 36}, {'L', 53, 49}, {'L', 11, 49}, {'Z'}};
    // What is drawn until Shut is shifted by (2, 4), so the loaf's own outline serves as its
    // shadow. Each Open needs its Shut, or the shift would carry over to the shapes that follow.
    p.Open({.x = 2, .y = 4});
    p.Path(loaf, kNight, {.fillOpacity = .5});
    p.Shut();
    p.Path(loaf, Rad({{0, "#ffe8b8"}, {.45, "#dc9440"}, {1, "#8a4a1c"}}, {.5, .6, .7}, {.32, .2}),
           {.stroke = "#4a2410", .strokeWidth = 1.4, .round = true});
    for (const double x : {20., 31., 42.}) {
        // A cut in the crust is a wide dark line with a thin light one half a unit lower, so more
        // of the dark shows on one side.
        p.Line({{x - 4, 30}, {x + 4, 18}}, "#6a3414", 4.4, .8, true);
        p.Line({{x - 4, 30.5}, {x + 4, 18.5}}, "#fff0c8", 2.2, 1, true);
    }
}

void Furnace(Pen& p) {
    p.Plate(BoxPts(39, 4, 9, 16, 1), 1.6, "steel", 2);
    p.Plate({{10, 54}, {12, 20}, {20, 12}, {44, 12}, {52, 20}, {54, 54}}, 3, "steel", 4);
    const Steps mouth{{'M', 19, 48}, {'L', 19, 34}, {'C', 19, 18, 45, 18, 45, 34}, {'L', 45, 48}, {'Z'}};
    p.Disc(32, 38, 24, Glow(kFood, .7, kFood));
    p.Path(mouth, Rad({{0, "#fff6c8"}, {.4, "#ffb03a"}, {1, "#a02a08"}}, {.5, .75, .7}),
           {.stroke = "#141d29", .strokeWidth = 2});
    // The bars are not clipped and start at y 24 to stay within the mouth. The arch is at its
    // lowest for the outer bars, near 23.7 at x 25 and x 39.
    for (const double x : {25., 32., 39.}) p.Line({{x, 24}, {x, 48}}, "#2a1410", 2, .9);
}

void Robot(Pen& p) {
    p.Line({{32, 14}, {32, 6}}, "#a9b7c2", 2.4);
    p.Lamp(32, 6, "warm", 2.6, 8);
    // Ears before head: the left one spans 6 to 14 and the head begins at 11, so it looks plugged
    // in.
    for (const double x : {6., 50.}) p.Plate(BoxPts(x, 27, 8, 14, 2), 1.8, "steel", 2);
    p.Plate(BoxPts(11, 13, 42, 40, 8), 3, "armour", 4);
    p.Well(BoxPts(16, 21, 32, 13, 5), "#062033");
    // The comma keeps both discs in the body of a loop without braces. With a semicolon the pupil
    // would fall outside the loop, where x does not exist.
    for (const double x : {25., 39.}) p.Disc(x, 27.5, 7, Glow(kTeal, .9)), p.Disc(x, 27.5, 3, "#e2fffd");
    for (int tooth = 0; tooth < 5; tooth++) p.Rect(20 + tooth * 5, 40, 3.2, 7, "#26323f", .6);
}

// A hatch, and who leaves through it.
void Escape(Pen& p, const char* craft) {
    p.Ring(32, 32, 24, "brass", 3.4, 2);
    p.Pit(32, 32, 19.5);
    // Half a step of offset puts the rivets at 22.5, 67.5 degrees and so on. Their radius of 22
    // lies between the pit's edge at 19.5 and the ring's at 24.
    for (int i = 0; i < 8; i++) {
        const double angle = (i + .5) * std::numbers::pi / 4;
        p.Rivets({{32 + 22 * std::cos(angle), 32 + 22 * std::sin(angle)}}, 1.2);
    }
    Flying(p, craft, 1.22, 3);
}

void LongShot(Pen& p) {
    // A turn of 0 replaces the default, so this picture stays level and its dx is a plain shift to
    // the right.
    Flying(p, "parts_atk_vulcan_lv5-head", .66, 6, 0);
    p.Disc(44, 20, 10, {}, 0, {.stroke = "#ff4a65", .strokeWidth = 2.4});
    // Each tick runs from 6 to 14 units off the middle of the sight, so it crosses the circle of
    // radius 10 with 4 units on either side.
    for (const auto& [dx, dy] : {Point{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        p.Line({{44 + dx * 6, 20 + dy * 6}, {44 + dx * 14, 20 + dy * 14}}, "#ff8a9a", 2.2, 1, true);
}

void Battery(Pen& p) {
    Turned(p, 18, [&] {
        p.Plate(BoxPts(-7, -28, 14, 8, 2), 1.6, "brass", 1);
        p.Tube(-15, -22, 30, 46, "steel", true, 4, 4);
        p.Rect(-15, -12, 30, 27, Lin({{0, "#04525c"}, {.28, "#a8fffb"}, {.55, "#1fc2c6"}, {1, "#04323c"}}, kAcross));
        p.Icon("plus", 0, 2, 26, kWarm, .6);
    });
}

// A shell in a ray of red light, which it never leaves.
void Tracker(Pen& p) {
    // Light, shell and lamp share the axis y = 0 of the turned frame, so they stay in line
    // whatever the angle. The lamp, 34 out at -45 degrees, lands near (56, 8), still within the
    // field.
    Turned(p, -45, [&] {
        LightLine(p, {{8, 0}, {34, 0}}, "#ff4a55", .12);
        Show(p, "shell-3", -5, 0, 1.5);
        p.Lamp(34, 0, "#ff4a55", 2.6, 9);
    });
}

// One round that arrives as many.
void Shredder(Pen& p) {
    p.Disc(20, 44, 22, Glow(kAmber, .9));
    // The rounds fan out from (17, 47) in steps of 43 degrees, from almost straight up to almost
    // level. Open is used here because Turned has its pivot in the middle of the field.
    for (const double turn : {-88., -45., -2.}) {
        p.Open({.x = 17, .y = 47, .rotate = turn});
        LightLine(p, {{0, 0}, {16, 0}}, kAmber, .1);
        Show(p, "shell-2", 27, 0, 1.05);
        p.Shut();
    }
    // The splinter's own x doubles as its turn in radians. The triangles thus point in different
    // directions, yet come out the same in each run.
    for (const Point& splinter : Points{{30, 22}, {43, 33}, {50, 16}, {25, 13}, {51, 40}})
        p.Poly(Ngon(splinter.x, splinter.y, 2.6, 3, splinter.x), "#ffe08a");
}

// Eight corners, clockwise on the screen from the top, scaled by r around (x, y). The widest
// points are at .88 r and the foot reaches 1.05 r: with r 25 at (32, 31) the shield spans x 10 to
// 54 and y 6 to 57.25.
Points Shield(double x, double y, double r) {
    return {{x, y - r},        {x + r * .88, y - r * .62}, {x + r * .82, y + r * .25}, {x + r * .45, y + r * .75},
            {x, y + r * 1.05}, {x - r * .45, y + r * .75}, {x - r * .82, y + r * .25}, {x - r * .88, y - r * .62}};
}

void ShieldBuster(Pen& p) {
    // The shield is drawn twice, each time cut to one side of the same jagged seam from (38, 0) to
    // (30, 64), and the halves are shifted and tilted apart. The seam's points stand in both clips
    // and must be changed together, or the edges of the break no longer match.
    p.Open({.x = -3,
            .y = 1,
            .rotate = -4,
            .clip = Along({{0, 0}, {38, 0}, {30, 20}, {36, 32}, {26, 44}, {30, 64}, {0, 64}})});
    p.Plate(Shield(32, 31, 23), 3, kUi.teal, 2);
    p.Shut();
    p.Open({.x = 5,
            .y = -1,
            .rotate = 4,
            .clip = Along({{64, 0}, {38, 0}, {30, 20}, {36, 32}, {26, 44}, {30, 64}, {64, 64}})});
    p.Plate(Shield(32, 31, 23), 3, kUi.teal, 2);
    p.Shut();
    p.Disc(34, 30, 24, Glow(kAmber, .8, kAmber));
    p.Icon("flash", 34, 31, 44, Lin({{0, "#ffffff"}, {.5, "#ffe08a"}, {1, "#f2902e"}}, kDown), .7);
}

void Knitting(Pen& p) {
    // The angles mirror each other about the vertical, since -148 is -180 + 32. The knobs sit at
    // the negative end and so come out at the lower left and lower right.
    for (const double turn : {-32., -148.})
        Turned(p, turn, [&] {
            p.Line({{-27, 2}, {27, 2}}, kNight, 3.4, .5, true);
            p.Line({{-27, 0}, {27, 0}}, "#a9b7c2", 3, 1, true), p.Line({{-27, -.7}, {27, -.7}}, "#ffffff", 1, 1, true);
            p.Disc(-27, 0, 3.6, "#ffb03a");
        });
    p.Disc(34, 40, 16.5, kNight, 0, {.fillOpacity = .45});
    p.Disc(32, 38, 16.5, Rad({{0, "#ffb0c0"}, {.4, "#f0445f"}, {1, "#6a0a20"}}, {.5, .5, .58}, {.34, .28}));
    // The clip is the ball's own circle, so the strands may run past it, from x 14 to 50, and
    // still end at its edge.
    p.Open({.clip = {{'O', 32, 38, 16.5, 16.5}}});
    for (const double at : {-12., -6., 0., 6., 12.}) {
        p.Path({{'M', 14, 38 + at}, {'C', 24, 28 + at, 40, 30 + at, 50, 42 + at}}, {},
               {.stroke = "#ffd0d8", .strokeWidth = 1.3, .strokeOpacity = .75});
        // Only the strands at 6 and 12 get a darker one across them, which keeps the crossing
        // threads on the shaded right side.
        if (at > 0)
            p.Path({{'M', 30 + at, 20}, {'C', 38 + at, 30, 36 + at, 42, 26 + at, 56}}, {},
                   {.stroke = "#7a0e28", .strokeWidth = 1.2, .strokeOpacity = .6});
    }
    p.Shut();
}

void Panda(Pen& p) {
    for (const double x : {15., 49.}) p.Disc(x, 16, 8.5, Rad({{0, "#4e5064"}, {1, "#0a0a10"}}));
    p.Disc(34, 37, 23, kNight, 20, {.fillOpacity = .45});
    p.Disc(32, 34, 23.5, Rad({{0, "#ffffff"}, {.6, "#e6ecef"}, {1, "#7a8c9c"}}, {.5, .5, .58}, {.34, .28}), 20.5);
    for (const int side : {-1, 1}) {
        p.Disc(32 + side * 10, 32, 7, "#15151e", 6);
        p.Disc(32 + side * 9.5, 32.5, 3, "#ff4a55");
        p.Line({{32 + side * 18, 20}, {32 + side * 5, 26.5}}, "#15151e", 4, 1, true);  // it has had a bad day
    }
    p.Disc(32, 40, 3.6, "#15151e", 2.6);
    p.Path({{'M', 25, 49}, {'C', 29, 44.5, 35, 44.5, 39, 49}}, {},
           {.stroke = "#15151e", .strokeWidth = 2.4, .roundCap = true});
}

void Seeker(Pen& p) {
    // The waves fade with distance: 1.1 - r / 30 gives about .77 at radius 10, .53 at 17 and .3 at
    // 24. A radius above 33 would make the opacity negative.
    for (const double r : {10., 17., 24.})
        p.Path({{'M', 40 - r * .2, 24 - r}, {'A', r, 0, 1, 40 + r, 24 + r * .2}}, {},
               {.stroke = kGreen, .strokeWidth = 2.4, .strokeOpacity = 1.1 - r / 30, .roundCap = true});
    Flying(p, "missile-3", 1.15, -6);
}

void PulseGenerator(Pen& p) {
    p.Plate(Ngon(32, 32, 25, 6), 3, "armour", 4);
    p.Well(Ngon(32, 32, 18.5, 6), "#062033");
    Glowing(p, Ngon(32, 32, 14, 6), kTeal, {{8, .2}, {5, .4}, {2.4, 1}});
    p.Dome(32, 32, 7.5, "light", 20);
}

void Amplifier(Pen& p) {
    // These five blues, dark to light, are also written out in Girders. Change both if the two are
    // to keep the same metal.
    p.Plate(Shield(32, 31, 25), 3.2, Tone{"#101c48", "#28489a", "#4c7cc8", "#84b0e8", "#d0ecff"}, 4);
    RoundCoil(p, 32, 30, 13, 3);
    p.Dome(32, 30, 4.4, kBlue, 14);
}

void Overclock(Pen& p) {
    for (int pin = 0; pin < 5; pin++)
        for (const double side : {8., 50.}) {
            const double at = 16.5 + pin * 7;
            p.Rect(side, at, 6, 3, "#e3a765", .5), p.Rect(at, side, 3, 6, "#e3a765", .5);
        }
    p.Plate(BoxPts(13, 13, 38, 38, 4), 2.4, Tone{"#04140c", "#0c2e1c", "#16503a", "#2f8a60", "#8af0c0"}, 3);
    p.Icon("flash", 32, 32, 33, Lin({{0, "#ffffff"}, {1, "#5fe08a"}}, kDown), .6);
}

void Frost(Pen& p) {
    // A shard is two triangles that share the edge from (0, 14) to (0, -length), the left one
    // light and the right one dark, which makes the ridge. A paler sliver is laid over it. The
    // pivot is the middle of the field, not the shard's foot.
    const auto shard = [&](double turn, double length, double half) {
        Turned(p, turn, [&] {
            p.Poly({{0, 14}, {-half, 2}, {0, -length}}, "#f4fcff"),
                p.Poly({{0, 14}, {0, -length}, {half, 2}}, "#7ab8e8");
            p.Poly({{-half * .4, 2}, {0, -length * .8}, {half * .2, 2}}, "#c8ecff");
        });
    };
    p.Disc(32, 34, 30, Glow(kIce, .6, kIce));
    // Order runs from the outer shards to the upright one, which is the longest and has to lie
    // over the others.
    for (const auto& [turn, length, half] :
         {std::array{-58., 19., 6.}, {58, 19, 6}, {-28, 24, 7}, {30, 23, 7}, {0, 29, 8}})
        shard(turn, length, half);
    p.Plate(BoxPts(14, 43, 36, 13, 4), 2.4, "steel", 3);
    p.Rect(19, 48, 26, 3, kIce, 1);
}

void Capacitor(Pen& p) {
    // Glass, glow and spark come before the brass caps. The spark runs from y 14 to 50, while the
    // caps reach down to 16 and up to 48, so its ends vanish into them.
    p.Rect(18, 12, 28, 40, Lin({{0, "#8a5a10"}, {.25, "#fff6d8"}, {.5, "#ffc04d"}, {1, "#5a3008"}}, kAcross, false), 3,
           {.fillOpacity = .55});
    p.Disc(32, 32, 20, Glow(kAmber, .9));
    p.Line({{30, 14}, {37, 22}, {27, 28}, {38, 35}, {28, 42}, {33, 50}}, "#ffffff", 2.6, 1, true);
    for (const double y : {5., 48.}) p.Plate(BoxPts(12, y, 40, 11, 3), 2.2, "brass", 3);
}

void Acid(Pen& p) {
    const Steps flask{{'M', 25, 10}, {'L', 25, 25},
                      {'L', 10, 48}, {'C', 8, 54, 12, 57, 17, 57},
                      {'L', 47, 57}, {'C', 52, 57, 56, 54, 54, 48},
                      {'L', 39, 25}, {'L', 39, 10},
                      {'Z'}};
    p.Path(flask, Lin({{0, "#eafff0", .55}, {1, "#7fb8a8", .35}}));
    // Clipping to the flask lets the liquid be a plain rectangle across the whole field. The
    // outline waits until after Shut, because the clip would cut off the outer half of its stroke.
    p.Open({.clip = flask});
    p.Rect(0, 36, 64, 30, Lin({{0, "#d8ff8a"}, {.4, "#6fdc3a"}, {1, "#1c6a1c"}}, kDown));
    for (const auto& [x, y, r] : {std::array{24., 47., 3.6}, {36, 43, 2.6}, {43, 51, 3}, {31, 53, 2}})
        p.Disc(x, y, r, "#f4ffd0", 0, {.fillOpacity = .8});
    p.Shut();
    p.Path(flask, {}, {.stroke = "#eafff4", .strokeWidth = 2.4, .strokeOpacity = .9, .round = true});
    p.Plate(BoxPts(22, 5, 20, 7, 2), 1.6, "steel", 1);
    p.Line({{17, 46}, {27, 30}}, "#ffffff", 2.4, .7, true);
}

void Virus(Pen& p) {
    // Ten spikes, 36 degrees apart, start at radius 14, under the body of 17.5 that is drawn
    // afterwards. Their knobs reach 24.5 + 3.6 = 28.1, short of the field's edge at 32.
    for (int i = 0; i < 10; i++) {
        const double angle = i * std::numbers::pi / 5, x = std::cos(angle), y = std::sin(angle);
        p.Line({{32 + x * 14, 32 + y * 14}, {32 + x * 24, 32 + y * 24}}, "#2c7a30", 3.4, 1, true);
        p.Disc(32 + x * 24.5, 32 + y * 24.5, 3.6, Rad({{0, "#f0ffc0"}, {1, "#5cb848"}}));
    }
    p.Disc(32, 32, 17.5,
           Rad({{0, "#f0ffc0"}, {.35, "#94e05a"}, {.75, "#2c8a34"}, {1, "#0c3a16"}}, {.5, .5, .58}, {.34, .28}));
    p.Icon("biohazard", 32, 32, 26, "#0c3a16", 0);
}

void Absorber(Pen& p) {
    p.Disc(32, 32, 28, Glow(kViolet, .7, kViolet));
    for (int i = 0; i < 3; i++)
        Turned(p, i * 120, [&] {
            p.Plate({{-8, -28}, {0, -31}, {8, -28}, {9, -18}, {0, -5}, {-9, -18}}, 2.4, "armour", 3);
        });
    p.Dome(32, 32, 11.5, kViolet, 20);
}

void SlugRound(Pen& p) { Flying(p, "shell-4", 1.75); }

void Windmill(Pen& p) {
    p.Ring(32, 32, 26, "armour", 4, 4);
    p.Pit(32, 32, 20.5);
    // Each blade is the same path turned by a further 60 degrees. It reaches about 19.6 from the
    // hub and so clears the pit's wall at 20.5, and the dome hides the roots.
    for (int blade = 0; blade < 6; blade++)
        Turned(p, blade * 60, [&] {
            p.Path({{'M', -2, -4}, {'C', -9, -10, -8, -18, -2, -19.5}, {'C', 3, -18, 5, -12, 4, -3}, {'Z'}},
                   Lin({{0, "#e2fffd"}, {.5, "#35c2c6"}, {1, "#0b5f6d"}}));
        });
    p.Dome(32, 32, 5, "warm", 9);
}

// Quilted, with what it has stopped still in it.
void Pad(Pen& p, const Tone& tone, int layers) {
    // Counting down draws the rearmost layer first. With two layers the back one lies at (13, 7)
    // and the front one at (9, 12), so the back shows above and to the right; with one there is
    // just the front.
    for (int layer = layers - 1; layer >= 0; layer--)
        p.Plate(BoxPts(9 + layer * 4, 12 - layer * 5, 44, 42, 6), 3, tone, 3);
    for (const double at : {23., 39.}) p.Groove({{at - 1, 16}, {at - 1, 50}}), p.Groove({{13, at + 1}, {49, at + 1}});
    for (const auto& [x, y] : {Point{17, 22}, {44, 31}, {29, 46}}) {
        p.Pit(x, y, 4.4);
        p.Disc(x, y, 2.8, Rad({{0, "#ffe6bd"}, {.5, "#b9783f"}, {1, "#3a2012"}}, {.5, .5, .6}, {.3, .3}));
    }
}

void NanoKit(Pen& p) {
    p.Plate(BoxPts(8, 13, 48, 41, 7), 3, "armour", 4);
    p.Plate(BoxPts(22, 7, 20, 8, 3), 2, "steel", 1);
    p.Disc(32, 34, 20, Glow(kGreen, .5, kGreen));
    p.Plate({{27, 20},
             {37, 20},
             {37, 29},
             {46, 29},
             {46, 39},
             {37, 39},
             {37, 48},
             {27, 48},
             {27, 39},
             {18, 39},
             {18, 29},
             {27, 29}},
            2.4, kUi.green, 2);
}

void Girders(Pen& p) {
    // The length is measured from the middle, so 29 gives a beam of 58. At 45 degrees its ends lie
    // about 20.5 from the centre both ways, under the corners of the frame that is drawn next.
    const auto beam = [&](double turn, double length) {
        Turned(p, turn, [&] {
            p.Plate(BoxPts(-length, -3.6, 2 * length, 7.2, 1), 2,
                    Tone{"#101c48", "#28489a", "#4c7cc8", "#84b0e8", "#d0ecff"}, 2);
        });
    };
    beam(45, 29), beam(-45, 29);
    for (const double at : {8., 48.}) {
        p.Plate(BoxPts(8, at, 48, 8, 2), 2.2, "armour", 2);
        p.Plate(BoxPts(at, 8, 8, 48, 2), 2.2, "armour", 2);
    }
    p.Rivets({{12, 12}, {52, 12}, {12, 52}, {52, 52}, {32, 12}, {32, 52}, {12, 32}, {52, 32}}, 1.6);
    p.Ring(32, 32, 8, "brass", 2.6, 2);
}

void AntiAny(Pen& p) {
    p.Disc(32, 31, 30, Glow(kTeal, .6, kTeal));
    p.Plate(Shield(32, 31, 25), 3.4, "armour", 4);
    p.Plate(Shield(32, 31, 18), 2, kUi.teal, 0);
    p.Icon("check", 32, 31, 34, kWarm, .6);
}

void Spring(Pen& p) {
    Turned(p, 30, [&] {
        p.Tube(-5, -24, 10, 48, "steel", true, 1, 3);
        // Five coils, from -15 to 15. The step of 7.5 is exact in binary, so no rounding can add
        // or drop one. Shadow, colour and light of a coil are each 1 unit higher than the last.
        for (double y = -15; y < 17; y += 7.5) {
            p.Line({{-15, y + 5}, {15, y}}, kNight, 6.5, .5, true);
            p.Line({{-15, y + 4}, {15, y - 1}}, "#5a30b0", 5.4, 1, true),
                p.Line({{-15, y + 3}, {15, y - 2}}, "#e8dcff", 1.8, 1, true);
        }
        for (const double y : {-29., 20.}) p.Plate(BoxPts(-17, y, 34, 9, 3), 2.2, "armour", 2);
    });
}

// One row of the table. The member draw is a plain function pointer, so a lambda in a row converts
// to it only if it captures nothing; extra arguments, such as the craft for Escape, must be
// written inside its body.
struct Module {
    const char* name;
    Colour colour;
    void (*draw)(Pen&);
};
// clang-format off
constexpr Module kModules[] = {
    {"equipment_woozoobakery", kFood, Bread}, {"equipment_ironworks", kFood, Furnace}, {"equipment_interceptor_factory", kTeal, Robot},
    {"equipment_natter", kTeal, [](Pen& p) { Escape(p, "interceptor_natter_04"); }},
    {"equipment_marcelline", kViolet, [](Pen& p) { Escape(p, "interceptor_macelline_04"); }},
    {"equipment_swordfish", kAmber, [](Pen& p) { Escape(p, "interceptor_swordfish_04"); }},
    {"equipment_badtouch", kRed, LongShot}, {"equipment_beamby", kTeal, Battery}, {"equipment_hammer", kRed, Tracker},
    {"equipment_vulcan", kAmber, Shredder}, {"equipment_sunpower", kAmber, ShieldBuster}, {"equipment_no_mercy", kRed, Knitting},
    {"equipment_pandatank", kRed, Panda}, {"equipment_wing_buster", kGreen, Seeker}, {"equipment_aegis_shield", kTeal, PulseGenerator},
    {"equipment_induction_shield", kBlue, Amplifier}, {"equipment_power_supply", kGreen, Overclock}, {"equipment_ice_bomb", kIce, Frost},
    {"equipment_energy_amplifier", kAmber, Capacitor}, {"equipment_acid_bomb", kGreen, Acid}, {"equipment_virus_grenade", kGreen, Virus},
    {"equipment_energy_absorbing", kViolet, Absorber}, {"equipment_explosive_shell", kAmber, SlugRound}, {"equipment_strong_motor", kTeal, Windmill},
    {"equipment_steel_bulletproof_ver_01", kIron, [](Pen& p) { Pad(p, p.T("steel"), 1); }},
    {"equipment_steel_bulletproof_ver_02", kIron, [](Pen& p) { Pad(p, p.T("armour"), 2); }},
    {"equipment_energy_emergency_recovery", kGreen, NanoKit}, {"equipment_thick_sillicon", kBlue, Girders}, {"equipment_energy_shield", kTeal, AntiAny},
    {"equipment_demage_absorption_pad", kViolet, Spring},
};
// clang-format on

std::vector<Picture> Drawn() {
    std::vector<Picture> pictures;
    // The recipe keeps a reference to the row, not a copy. That holds because kModules has static
    // storage and outlives the loop; a loop over copies would leave the reference dangling.
    for (const Module& module : kModules)
        pictures.emplace_back(module.name, kItemField, kItemField,
                              [&module](Pen& p) { Board(p, module.colour), module.draw(p); });
    return pictures;
}
const Pictures modules(Drawn());

}  // namespace
