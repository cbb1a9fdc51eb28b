// Heads that are not human.
#include <cmath>

#include "people/People.h"
#include "space/Noise.h"

namespace {

// Same stops and direction as the face in DrawHead, so these heads take the light from the same
// side as human ones.
Paint Lid(const Tone& t) { return Lin({{0, t[4]}, {.32, t[3]}, {.62, t[2]}, {1, t[1]}}, {.05, .1, 1, .75}); }

// A large dark eye with a light in it.
void BigEye(Pen& p, double x, double y, double rx, double ry, double tilt, Colour c) {
    // Works around the origin after moving and turning, so the two glints tilt with the eye. They
    // are fractions of rx and ry and keep their place in an eye of another size.
    p.Open({.x = x, .y = y, .rotate = tilt});
    p.Disc(0, 0, rx + 2, "#04080e", ry + 2, {.fillOpacity = .55});
    p.Disc(0, 0, rx,
           Rad({{0, Mix(c, "#04080e", .35)}, {.5, Mix(c, "#04080e", .75)}, {1, "#04080e"}}, {.5, .6, .5},
               std::array{.5, .8}),
           ry);
    p.Disc(-rx * .35, -ry * .4, rx * .26, "#ffffff", ry * .2);
    p.Disc(rx * .3, ry * .45, rx * .14, Mix(c, "#ffffff", .5), ry * .1);
    p.Shut();
}

}  // namespace

// Porcelain over a machine: seams, a light at the temple, eyes that glow.
void AndroidHead(Pen& p, const Person& who) {
    // A copy without the special head passes as an ordinary human, which lets DrawHead and
    // DrawHair do the work while the caller's person stays untouched.
    Person face = who;
    face.head = nullptr;
    DrawHead(p, face);
    const Style seam{.stroke = "#31465d", .strokeWidth = 1.6, .strokeOpacity = .8};
    p.Path({{'M', 70, 126}, {'C', 80, 118, 80, 108, 70, 100}, {'L', 62, 98}}, {}, seam);
    p.Path({{'M', 131, 126}, {'C', 122, 118, 122, 108, 131, 100}, {'L', 140, 98}}, {}, seam);
    p.Path({{'M', 101, 34}, {'L', 101, 62}}, {}, seam);
    p.Path({{'M', 101, 142}, {'L', 101, 152}}, {}, seam);
    for (const double x : {82.1, 120.6}) p.Disc(x, 92, 10, Glow(who.eyes, .8), 8);
    // UnlitFigure skips hair for special heads, so it has to be drawn here, after the seams, to
    // cover the one on the brow where the cut reaches that far.
    DrawHair(p, face);
    // Sits on the far ear, which DrawHead put at (61, 95), and covers it.
    p.Ring(59, 96, 9, "armour", 2.5, 2);
    p.Dome(59, 96, 4, who.eyes, 12);
}

// A machine that never tried to look like anybody.
void RobotHead(Pen& p, const Person& who) {
    // The casing takes its colour from the clothes; skin and hair play no part.
    const Tone shell = ToneOfColour(who.cloth);
    // Three tubes, 8 high and 8 apart, close up into a neck, as DrawNeck leaves the human one out.
    // They begin at 150, where the casing ends.
    for (const double y : {150., 158., 166.}) p.Tube(80, y, 42, 8, "steel", false, 3, 1);
    p.Line({{101, 34}, {101, 14}}, "#8fa0ae", 4);
    p.Dome(101, 12, 6, who.eyes, 20);
    // Drawn ahead of the casing, which spans 54 to 148 and overlaps the inner edge of either plate
    // by 4.
    for (const double x : {44., 144.}) p.Plate(BoxPts(x, 76, 14, 40, 4), 3, "steel", 3);
    p.Plate(BoxPts(54, 30, 94, 120, Cut(26, 26, 18, 18)), 5, shell, 4);
    p.Plating(BoxPts(60, 36, 82, 108, Cut(24, 24, 16, 16)), 5, 30, .45);
    p.Well(BoxPts(62, 66, 78, 38, 12), "#06101e", 2);
    for (const double x : {83., 119.}) {
        p.Disc(x, 85, 22, Glow(who.eyes, .7));
        p.Disc(x, 85, 9, Rad({{0, "#ffffff"}, {.35, Mix(who.eyes, "#ffffff", .5)}, {1, who.eyes}}));
    }
    p.Line({{68, 71}, {110, 71}}, "#ffffff", 2, .5, true);
    p.Vent(78, 116, 46, 20, 5, true);
    p.Rivets({{66, 52}, {136, 52}, {64, 138}, {138, 138}}, 2);
}

// A slender skull with great dark eyes.
void VisitorHead(Pen& p, const Person& who) {
    const Tone& s = who.skin;
    p.Path({{'M', 101, 12},
            {'C', 60, 10, 44, 44, 50, 76},
            {'C', 54, 104, 76, 130, 90, 148},
            {'C', 96, 156, 107, 156, 113, 148},
            {'C', 128, 130, 148, 104, 152, 76},
            {'C', 158, 44, 142, 12, 101, 12},
            {'Z'}},
           Lid(s));
    // Retraces the skull's right edge backwards from (152, 76) to (113, 148), so the shade meets
    // the outline exactly.
    p.Path({{'M', 152, 76},
            {'C', 148, 104, 128, 130, 113, 148},
            {'C', 107, 156, 100, 156, 96, 152},
            {'C', 118, 138, 128, 116, 132, 92},
            {'C', 136, 70, 142, 56, 151, 52},
            {'Z'}},
           s[1], {.fillOpacity = .7});
    const Style vein{.stroke = s[1], .strokeWidth = 1.8, .strokeOpacity = .5, .roundCap = true};
    // The lower ends draw in towards the middle by a fifth: 82 ends at 85.8, 120 at 116.2, and 101
    // stays.
    for (const double x : {82., 101., 120.})
        p.Path({{'M', x, 24}, {'C', x - 3, 36, x + 3, 46, x - (x - 101) * .2, 60}}, {}, vein);
    BigEye(p, 77, 92, 15, 21, -24, who.eyes);
    BigEye(p, 125, 92, 14, 20, 24, who.eyes);
    for (const double x : {97., 105.}) p.Disc(x, 122, 1.4, s[0], 2.4);
    // The mood shows in the mouth alone. Smile lifts the corners from 135 to 132 and lowers the
    // middle a little; Stern drops them to 137; other moods leave the line nearly flat.
    const double rise = who.mood == Mood::Smile ? 3 : who.mood == Mood::Stern ? -2 : 0;
    p.Path({{'M', 90, 135 - rise}, {'C', 96, 137 + rise * .3, 106, 137 + rise * .3, 112, 135 - rise}}, {},
           {.stroke = s[0], .strokeWidth = 2, .roundCap = true});
}

void CatHead(Pen& p, const Person& who) {
    const Tone& s = who.skin;
    for (const double side : {-1., 1.}) {
        // Mirrors a distance from the middle line: 46 gives 55 on the left and 147 on the right.
        // The ears come before the skull, which covers their bases.
        const auto x = [&](double a) { return 101 + side * a; };
        p.Path({{'M', x(14), 44}, {'C', x(24), 26, x(34), 12, x(46), 6}, {'C', x(52), 26, x(52), 48, x(46), 70}, {'Z'}},
               Lin({{0, s[3]}, {1, side < 0 ? s[2] : s[1]}}));
        p.Path(
            {{'M', x(25), 44}, {'C', x(30), 32, x(36), 24, x(42), 20}, {'C', x(45), 34, x(44), 46, x(40), 58}, {'Z'}},
            Mix("#e08a8a", s[1], .35));
    }
    p.Path({{'M', 101, 34},
            {'C', 66, 32, 50, 58, 50, 88},
            {'C', 42, 102, 46, 118, 58, 124},
            {'C', 70, 146, 88, 154, 101, 154},
            {'C', 115, 154, 132, 146, 144, 124},
            {'C', 157, 118, 160, 102, 152, 88},
            {'C', 152, 58, 136, 32, 101, 34},
            {'Z'}},
           Lid(s));
    p.Path({{'M', 152, 88},
            {'C', 160, 102, 157, 118, 144, 124},
            {'C', 132, 146, 115, 154, 101, 154},
            {'C', 118, 144, 128, 128, 130, 108},
            {'C', 130, 92, 140, 76, 150, 70},
            {'Z'}},
           s[1], {.fillOpacity = .6});
    // Brow stripes: the outer two begin 4.2 lower and slant inwards, with tips at 91.2 and 110.8
    // instead of 87 and 115.
    for (const double x : {-14., 0., 14.})
        p.Poly({{98 + x, 38 + std::abs(x) * .3}, {104 + x, 38 + std::abs(x) * .3}, {101 + x * .7, 60}}, s[0],
               {.fillOpacity = .5});
    for (const double x : {78., 123.}) {
        const Steps eye{{'M', x - 14, 92},
                        {'C', x - 7, 79, x + 7, 79, x + 14, 92},
                        {'C', x + 6, 103, x - 6, 103, x - 14, 92},
                        {'Z'}};
        p.Path(
            eye,
            Lin({{0, Mix(who.eyes, "#04101c", .3)}, {.5, who.eyes}, {1, Mix(who.eyes, "#ffffff", .5)}}, {0, 0, 0, 1}),
            {.stroke = "#140c10", .strokeWidth = 3});
        p.Disc(x, 91, 2.6, "#06060a", 9);
        p.Disc(x - 4, 87, 2, "#ffffff");
    }
    p.Disc(91, 124, 13, s[4], 10);
    p.Disc(111, 124, 13, s[3], 10);
    p.Poly({{94, 111}, {108, 111}, {101, 119}}, "#b8545c");
    p.Path({{'M', 101, 119}, {'L', 101, 125}, {'C', 98, 131, 90, 131, 86, 127}}, {},
           {.stroke = s[0], .strokeWidth = 1.8, .roundCap = true});
    // Starts at 125, where the first stroke left the middle line, so the stem below the nose isn't
    // drawn twice.
    p.Path({{'M', 101, 125}, {'C', 104, 131, 112, 131, 116, 127}}, {},
           {.stroke = s[0], .strokeWidth = 1.8, .roundCap = true});
    // Whiskers fan out: y = -5 goes from 119 up to 108, y = 6 from 125.6 down to 130.
    for (const double side : {-1., 1.})
        for (const double y : {-5., 0., 6.})
            p.Line({{101 + side * 20, 122 + y * .6}, {101 + side * 58, 118 + y * 2}}, "#ffffff", 1.1, .75, true);
}

// What hatches from the eggs out there: plates of horn, four eyes, too many teeth.
void BeastHead(Pen& p, const Person& who) {
    const Tone& s = who.skin;
    // Counts down so the outer, lower plates are painted first and the inner ones overlap them.
    // The tips step out and down: i = 0 reaches 60 from the middle at y 10, i = 4 reaches 84 at y
    // 90. The skull then covers the roots.
    for (int i = 4; i >= 0; i--)
        for (const double side : {-1., 1.}) {
            const auto x = [&](double a) { return 101 + side * a; };
            p.Path({{'M', x(20 + i * 6), 60 + i * 10},
                    {'C', x(40 + i * 7), 44 + i * 10, x(54 + i * 6), 26 + i * 14, x(60 + i * 6), 10 + i * 20},
                    {'C', x(64 + i * 6), 40 + i * 14, x(52 + i * 5), 70 + i * 12, x(34), 90 + i * 9},
                    {'Z'}},
                   Lin({{0, side < 0 ? s[3] : s[2]}, {1, s[0]}}));
        }
    p.Path({{'M', 101, 22},
            {'C', 66, 24, 48, 52, 52, 84},
            {'C', 54, 106, 66, 118, 68, 134},
            {'C', 74, 158, 90, 170, 101, 170},
            {'C', 113, 170, 128, 158, 134, 134},
            {'C', 136, 118, 148, 106, 150, 84},
            {'C', 154, 52, 136, 24, 101, 22},
            {'Z'}},
           Lid(s));
    p.Path({{'M', 150, 84},
            {'C', 148, 106, 136, 118, 134, 134},
            {'C', 128, 158, 113, 170, 101, 170},
            {'C', 118, 150, 122, 126, 128, 108},
            {'C', 132, 88, 140, 70, 150, 66},
            {'Z'}},
           s[0], {.fillOpacity = .6});
    // Plates run down the brow, shrinking from half-width 26 to 14. They are 13 apart but 17 high,
    // so the next one covers the point of the one above.
    for (int i = 0; i < 4; i++) {
        const double w = 26 - i * 4, y = 26 + i * 13;
        p.Plate({{101 - w, y + 10}, {101 - w * .5, y}, {101 + w * .5, y}, {101 + w, y + 10}, {101, y + 17}}, 2.4, s, 2);
    }
    for (const double side : {-1., 1.}) {
        p.Disc(101 + side * 25, 92, 20, Glow(who.eyes, .6));
        p.Poly({{101 + side * 10, 98}, {101 + side * 24, 86}, {101 + side * 38, 86}, {101 + side * 28, 99}},
               Lin({{0, "#ffffff"}, {.4, who.eyes}, {1, Mix(who.eyes, "#200404", .5)}}));
        p.Disc(101 + side * 25, 92, 1.8, "#100404", 5);
        p.Disc(101 + side * 36, 74, 4.4, who.eyes);
        p.Disc(101 + side * 36, 74, 1.6, "#100404");
    }
    p.Path({{'M', 74, 122},
            {'C', 88, 114, 114, 114, 128, 122},
            {'C', 124, 146, 114, 160, 101, 160},
            {'C', 88, 160, 78, 146, 74, 122},
            {'Z'}},
           "#14040a");
    // The upper teeth hang from the arched lip: the top lies at about 118.3 for i = 0 and 115.6 in
    // the middle, and the length falls from 13 there to 10 at the ends.
    for (int i = 0; i < 7; i++) {
        const double x = 78 + i * 7.6, top = 119 - 3.4 * std::sin((i + .5) / 7 * 3.1);
        p.Poly({{x - 3.6, top}, {x + 3.6, top}, {x, top + 13 - std::abs(i - 3.)}},
               Lin({{0, "#c8b498"}, {1, "#fffaf0"}}, {0, 0, 0, 1}));
        // The first and last lower teeth are left out, as the mouth narrows there. The others
        // follow its curve: base and tip at 156 and 143 in the middle, 148 and 139 at the ends.
        if (i && i < 6)
            p.Poly({{x - 3, 156 - std::abs(i - 3.) * 4},
                    {x + 3, 156 - std::abs(i - 3.) * 4},
                    {x, 143 - std::abs(i - 3.) * 2}},
                   "#ece0c8");
    }
}

// Bone under a hood.
void SkullHead(Pen& p, const Person& who) {
    // A fixed palette, dark to light like the other tones, replaces the person's skin; the eyes
    // keep their own colour.
    constexpr Tone bone{"#3a342e", "#8a8070", "#c8beaa", "#ece4d2", "#fffcf2"};
    p.Path({{'M', 101, 36},
            {'C', 72, 36, 58, 56, 60, 84},
            {'C', 60, 100, 66, 108, 74, 112},
            {'L', 78, 136},
            {'C', 84, 152, 118, 152, 124, 136},
            {'L', 128, 112},
            {'C', 136, 108, 142, 100, 142, 84},
            {'C', 144, 56, 130, 36, 101, 36},
            {'Z'}},
           Lid(bone));
    p.Path({{'M', 142, 84},
            {'C', 142, 100, 136, 108, 128, 112},
            {'L', 124, 136},
            {'C', 120, 148, 108, 150, 101, 150},
            {'C', 114, 140, 120, 120, 122, 106},
            {'C', 126, 90, 134, 74, 142, 70},
            {'Z'}},
           bone[1], {.fillOpacity = .65});
    // side mirrors the sockets about x 101, to 81.5 and 120.5. The order matters: hole, glow, then
    // the bright point.
    for (const double side : {-1., 1.}) {
        const double x = 101 + side * 19.5;
        p.Path({{'M', x - side * 13, 96},
                {'C', x - side * 12, 80, x + side * 8, 76, x + side * 13, 86},
                {'C', x + side * 15, 100, x + side * 4, 108, x - side * 8, 104},
                {'Z'}},
               "#0a0608");
        p.Disc(x, 93, 16, Glow(who.eyes, .9));
        p.Disc(x, 93, 2.6, "#ffffff");
    }
    p.Path({{'M', 101, 102}, {'L', 108, 117}, {'L', 101, 114}, {'L', 94, 117}, {'Z'}}, "#0a0608");
    // Gaps between teeth, closing in slightly towards the bottom: the first runs from 83.5 to 84,
    // the last from 118.5 to 118.3.
    for (int i = 0; i < 8; i++) p.Line({{83.5 + i * 5, 126}, {84 + i * 4.9, 142}}, bone[0], 1.6, .8);
    p.Line({{80, 134}, {122, 134}}, bone[0], 2, .9);
    p.Path({{'M', 88, 42}, {'L', 92, 54}, {'L', 88, 60}, {'L', 93, 70}}, {},
           {.stroke = bone[0], .strokeWidth = 1.6, .strokeOpacity = .7});
}
