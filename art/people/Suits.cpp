/*
 * Paints a person's clothing below the neck as paths and plates on a Pen. DrawSuit is the way in:
 * it builds a palette from the person's cloth and trim colours, then runs the one painter that
 * who.suit selects inside that palette. The cloth suits begin with Shoulders and add folds, lapels
 * and details over it, so later calls cover earlier ones and their order matters. Plates that come
 * in pairs mirror about x = 101: a left x and its right twin add up to 202.
 */
#include "people/People.h"

namespace {

constexpr double kFloor = 244;  // below the edge of the picture

// The base of every suit here but Armour. Light falls from the upper left, so the gradient runs on
// a slant from tone[3] down to tone[0], the darkest shade.
void Shoulders(Pen& p, const Tone& tone) {
    p.Path({{'M', 4, kFloor},
            {'C', 4, 210, 10, 192, 44, 180},
            {'C', 62, 174, 74, 170, 80, 164},
            {'L', 122, 164},
            {'C', 130, 170, 142, 174, 158, 180},
            {'C', 192, 192, 198, 210, 198, kFloor},
            {'Z'}},
           Lin({{0, tone[3]}, {.35, tone[2]}, {.8, tone[1]}, {1, tone[0]}}, {0, 0, .9, .9}));
}

// Two pieces of cloth that meet in front; the inner edge runs from the neck to the middle.
void Lapels(Pen& p, const Tone& tone, double wide) {
    // A larger wide moves the outer corner away from the middle: 10 puts it at 66 and 136, 6 at 70
    // and 132. This half takes the lighter tones, as it faces the light.
    p.Path({{'M', 78, 164},
            {'L', 66, 176},
            {'L', 76 - wide, 200},
            {'L', 100, kFloor},
            {'L', 101, 214},
            {'C', 90, 200, 82, 184, 78, 164},
            {'Z'}},
           Lin({{0, tone[4]}, {.5, tone[3]}, {1, tone[2]}}));
    p.Path({{'M', 124, 164},
            {'L', 136, 176},
            {'L', 126 + wide, 200},
            {'L', 102, kFloor},
            {'L', 101, 214},
            {'C', 112, 200, 120, 184, 124, 164},
            {'Z'}},
           Lin({{0, tone[2]}, {1, tone[0]}}));
    // These strokes repeat the corners and slopes of the two fills, so a change to one must reach
    // the other.
    p.Line({{76 - wide, 200}, {100, 242}}, "#0a1422", 1.4, .5);
    p.Line({{126 + wide, 200}, {102, 242}}, "#0a1422", 1.4, .5);
}

// Call it after Shoulders, whose fill would hide the creases. They have an empty fill and a dark
// stroke at under half opacity, so the cloth shows through.
void Folds(Pen& p, const Tone& tone) {
    const Style fold{.stroke = tone[0], .strokeWidth = 2.4, .strokeOpacity = .45, .roundCap = true};
    p.Path({{'M', 36, 198}, {'C', 40, 212, 42, 226, 40, 240}}, {}, fold);
    p.Path({{'M', 60, 186}, {'C', 64, 204, 66, 222, 64, 240}}, {}, fold);
    p.Path({{'M', 164, 196}, {'C', 160, 212, 158, 226, 160, 240}}, {}, fold);
}

void Armour(Pen& p, const Person& who) {
    // Lifts the whole suit by 11, so the lower edge at 254 lands at 243, close to kFloor. Without
    // the matching Shut the shift would carry over to whatever is drawn next.
    p.Open({.y = -11});
    // The names are looked up in the palette that DrawSuit passes on, which is how the person's
    // colours arrive without being read from who.
    p.Plate({{8, 254}, {14, 202}, {44, 186}, {78, 178}, {124, 178}, {158, 186}, {188, 202}, {194, 254}}, 4, "hull", 0);
    p.Plate({{10, 254}, {18, 206}, {46, 191}, {66, 196}, {70, 254}}, 4, "armour", 3);
    p.Plate({{192, 254}, {184, 206}, {156, 191}, {136, 196}, {132, 254}}, 4, "armour", 3);
    p.Plate({{26, 214}, {48, 203}, {56, 206}, {57, 214}, {30, 224}}, 2, "trim", 2);
    p.Plate({{176, 214}, {154, 203}, {146, 206}, {145, 214}, {172, 224}}, 2, "trim", 2);
    if (who.broad) {  // heavy shoulders
        p.Plate({{2, 236}, {6, 200}, {30, 182}, {52, 190}, {40, 206}, {24, 240}}, 3.5, "armour", 3);
        p.Plate({{200, 236}, {196, 200}, {172, 182}, {150, 190}, {162, 206}, {178, 240}}, 3.5, "armour", 3);
    }
    p.Plate({{66, 176},
             {78, 168},
             {92, 186},
             {101, 190},
             {110, 186},
             {124, 168},
             {136, 176},
             {130, 204},
             {101, 216},
             {72, 204}},
            3.5, "armour", 4);
    p.Groove({{101, 192}, {101, 214}});
    p.Lamp(101, 226, "light", 2.6, 5);
    p.Shut();
}

void Uniform(Pen& p, const Person& who) {
    const Tone cloth = ToneOfColour(who.cloth), trim = ToneOfColour(who.trim);
    Shoulders(p, cloth);
    Folds(p, cloth);
    p.Plate({{66, 168},
             {78, 158},
             {90, 178},
             {101, 184},
             {112, 178},
             {124, 158},
             {136, 168},
             {132, 188},
             {101, 200},
             {70, 188}},
            2.5, trim, 3);
    p.Line({{101, 200}, {101, 240}}, "#0a1422", 1.6, .6);
    // One list of offsets serves both shoulders: 88 gives x = 13 on the left and 189 on the right.
    for (const double side : {-1., 1.})
        p.Plate({{101 + side * 88, 206},
                 {101 + side * 78, 190},
                 {101 + side * 52, 181},
                 {101 + side * 50, 188},
                 {101 + side * 72, 198},
                 {101 + side * 80, 214}},
                2, trim, 2);
    // Tabs 9 wide at steps of 11 start at 44, 55 and 66, which leaves gaps of 2. The middle one is
    // amber whatever the trim.
    for (int i = 0; i < 3; i++)
        p.Plate(BoxPts(44 + i * 11, 214, 9, 7, 2), 1.4, ToneOfColour(i == 1 ? kAmber : who.trim), 1);
    p.Lamp(146, 218, who.trim, 2.2, 5);
}

void Coat(Pen& p, const Person& who) {
    const Tone cloth = ToneOfColour(who.cloth), shirt = ToneOfColour(who.trim);
    Shoulders(p, cloth);
    // The shirt, dyed in the trim colour, is a plain wedge; Lapels must come later to cover its
    // sloping sides.
    p.Path({{'M', 78, 164}, {'L', 124, 164}, {'L', 112, kFloor}, {'L', 90, kFloor}, {'Z'}},
           Lin({{0, shirt[2]}, {1, shirt[0]}}));
    p.Line({{101, 190}, {101, 240}}, shirt[0], 1.4, .7);
    Folds(p, cloth);
    Lapels(p, cloth, 10);
    p.Plate(BoxPts(140, 212, 26, 5, 1), 1, "steel", 1);
    for (const double x : {145., 152.}) p.Rect(x, 204, 2.4, 10, x < 150 ? kTeal : kAmber, 1);  // pens
}

void Formal(Pen& p, const Person& who) {
    const Tone cloth = ToneOfColour(who.cloth), tie = ToneOfColour(who.trim);
    Shoulders(p, cloth);
    p.Path({{'M', 76, 164}, {'L', 126, 164}, {'L', 104, kFloor}, {'L', 98, kFloor}, {'Z'}},
           Lin({{0, "#ffffff"}, {1, "#9fb2c0"}}));
    p.Path({{'M', 95, 178},
            {'L', 107, 178},
            {'L', 105, 188},
            {'L', 110, 232},
            {'L', 101, kFloor},
            {'L', 92, 232},
            {'L', 97, 188},
            {'Z'}},
           Lin({{0, tie[3]}, {.5, tie[2]}, {1, tie[0]}}));
    // The collar halves meet at (101, 182), lower than the tie's top at 178, so they follow the
    // tie and cover its upper corners.
    p.Path({{'M', 76, 162}, {'L', 101, 182}, {'L', 88, 190}, {'L', 72, 170}, {'Z'}}, "#ffffff");
    p.Path({{'M', 126, 162}, {'L', 101, 182}, {'L', 114, 190}, {'L', 130, 170}, {'Z'}}, "#c3d0da");
    Folds(p, cloth);
    Lapels(p, cloth, 6);
    p.Poly({{146, 206}, {160, 203}, {158, 212}, {147, 212}}, tie[3]);
}

void Robe(Pen& p, const Person& who) {
    const Tone cloth = ToneOfColour(who.cloth), band = ToneOfColour(who.trim);
    Shoulders(p, cloth);
    Folds(p, cloth);
    // With side at 1 the band starts at x = 125 and ends between 65 and 49; with -1 it runs from
    // 77 to between 137 and 153. A larger from moves the middle tone further along the gradient.
    const auto fold = [&](double side, const Tone& t, double from) {  // one side crosses over the other
        p.Path({{'M', 101 + side * 24, 162},
                {'L', 101 + side * 36, 172},
                {'C', 101 + side * 20, 200, 101 - side * 10, 222, 101 - side * 36, kFloor},
                {'L', 101 - side * 52, kFloor},
                {'C', 101 - side * 20, 216, 101 + side * 10, 196, 101 + side * 24, 162},
                {'Z'}},
               Lin({{0, t[3]}, {from, t[2]}, {1, t[0]}}));
    };
    fold(1, band, .3);
    // Painted second, so the band from the left shoulder lies on top.
    fold(-1, band, .5);
    p.Plate({{0, 224}, {8, 192}, {38, 180}, {46, 192}, {26, 232}}, 3, "armour", 3);
    p.Plate({{202, 224}, {194, 192}, {164, 180}, {156, 192}, {176, 232}}, 3, "armour", 3);
    for (const double y : {200., 210., 220.}) p.Line({{8, y}, {34, y - 12}}, who.trim, 1.6, .9);
}

void Cloak(Pen& p, const Person& who) {
    const Tone cloth = ToneOfColour(who.cloth);
    Shoulders(p, cloth);
    Folds(p, cloth);
    // Follows Folds because it has to cover the top of the crease that starts at (60, 186).
    p.Path({{'M', 52, 178},
            {'C', 60, 150, 80, 158, 101, 172},
            {'C', 122, 158, 142, 150, 150, 178},
            {'C', 146, 204, 122, 214, 101, 210},
            {'C', 80, 214, 56, 204, 52, 178},
            {'Z'}},
           Lin({{0, cloth[3]}, {.4, cloth[2]}, {1, cloth[0]}}));
    const Style fold{.stroke = cloth[0], .strokeWidth = 2, .strokeOpacity = .6, .roundCap = true};
    p.Path({{'M', 60, 176}, {'C', 74, 192, 92, 198, 112, 196}}, {}, fold);
    p.Path({{'M', 68, 164}, {'C', 78, 180, 94, 186, 108, 184}}, {}, fold);
    p.Ring(132, 196, 8, ToneOfColour(who.trim), 2.4, 2);
}

void Work(Pen& p, const Person& who) {
    const Tone cloth = ToneOfColour(who.cloth);
    Shoulders(p, ToneOfColour("#4d667e"));
    p.Path({{'M', 40, 182},
            {'L', 70, 172},
            {'C', 82, 196, 120, 196, 132, 172},
            {'L', 162, 182},
            {'L', 168, kFloor},
            {'L', 34, kFloor},
            {'Z'}},
           Lin({{0, cloth[3]}, {.5, cloth[2]}, {1, cloth[1]}}));
    for (const double side : {-1., 1.}) {  // bands that shine in a lamp's light
        // The centres are 57 and 145. The dark lines trace the edges of a strip 14 wide, so each 7
        // below changes together.
        const double x = 101 + side * 44;
        p.Poly({{x - 7, 178}, {x + 7, 178}, {x + 7, kFloor}, {x - 7, kFloor}}, Lin({{0, "#ffffff"}, {1, "#b4c0c8"}}));
        p.Line({{x - 7, 178}, {x - 7, 244}}, "#0a1422", 1, .4);
        p.Line({{x + 7, 178}, {x + 7, 244}}, "#0a1422", 1, .4);
    }
    // Laid after the upright strips so that it crosses over them.
    p.Poly({{34, 222}, {168, 222}, {168, 234}, {34, 234}}, Lin({{0, "#ffffff"}, {1, "#b4c0c8"}}));
    p.Line({{101, 190}, {101, 244}}, "#0a1422", 1.8, .6);
    p.Plate({{68, 172}, {78, 164}, {94, 184}, {108, 184}, {124, 164}, {134, 172}, {122, 194}, {80, 194}}, 2.5, "steel",
            3);
}

}  // namespace

void DrawSuit(Pen& p, const Person& who) {
    // The number behind who.suit is the index, so this order must match the Suit enum, and
    // who.suit must be one of these seven values. A new suit needs its entry at the same position.
    static constexpr void (*suits[])(Pen&, const Person&) = {Armour, Uniform, Coat, Formal, Robe, Cloak, Work};
    Palette palette;
    palette.armour = ToneOfColour(who.cloth);
    // Armour in cloth with red and blue both above .7 takes the armour tone of kOwn: r = .8 with b
    // = .75 is replaced, r = .8 with b = .5 is kept. Robe also uses "armour" but keeps its cloth
    // tone.
    if (who.suit == Suit::Armour && who.cloth.r > .7 && who.cloth.b > .7) palette.armour = kOwn.armour;
    palette.trim = ToneOfColour(who.trim);
    palette.light = Mix(who.trim, "#ffffff", .3);
    p.Use([&](Pen& pen) { suits[int(who.suit)](pen, who); }, palette, 0, false);
}
