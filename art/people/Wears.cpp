/*
 * Paints what a person wears on or around the head, in two passes. DrawWearBehind lays the back of
 * a hood or helmet and belongs before the head; DrawWear belongs after it and paints the items of
 * who.wear in list order, each through its own function. Colours come from the palette that
 * DrawWear builds, from the person, or are fixed. Items that cover an eye are shifted by kFaceTurn
 * unless who.head is set.
 */
#include <cmath>

#include "people/People.h"

namespace {

// Built on the first call and then shared by Headset and Helmet; being static, it outlives every
// use of the returned reference.
const Paint& Metal() {
    static const Paint metal = Lin({{0, "#fffbef"}, {.4, "#bac5cc"}, {1, "#4d5d73"}});
    return metal;
}

void Headset(Pen& p) {
    const Steps band{{'M', 56, 92}, {'C', 44, 42, 74, 15, 100, 15}, {'C', 128, 15, 158, 40, 148, 92}};
    // The path is stroked twice, dark and wide, then narrower in metal: 8 against 5 leaves a dark
    // rim of 1.5 on each side. In the other order the dark stroke would hide the metal. The boom
    // is built the same way, with a rim of 1.2.
    p.Path(band, {}, {.stroke = "#0b1524", .strokeWidth = 8});
    p.Path(band, {}, {.stroke = Metal(), .strokeWidth = 5});
    for (const double x : {46., 142.}) p.Plate(BoxPts(x, 80, 15, 30, 5), 3, "armour", 3);
    p.Plate(BoxPts(50, 88, 7, 14, 2), 1.5, "trim", 0);
    p.Plate(BoxPts(146, 88, 7, 14, 2), 1.5, "trim", 0);
    const Steps boom{{'M', 52, 108}, {'C', 54, 126, 64, 136, 82, 139}};
    p.Path(boom, {}, {.stroke = "#0b1524", .strokeWidth = 4.4, .roundCap = true});
    p.Path(boom, {}, {.stroke = "#a9b7c2", .strokeWidth = 2, .roundCap = true});
    p.Disc(83, 139, 3.6, "#26364a");
    p.Disc(82.4, 138.4, 1.6, p.Light("light"));
}

void Eyepiece(Pen& p) {
    const Colour c = p.Light("light");
    const Points glass{{106, 82}, {138, 80}, {142, 86}, {140, 103}, {132, 107}, {108, 104}};
    // Each stop has an opacity of .5 or less, so the eye beneath still shows. The tints are mixed
    // from the palette's light and so follow the trim colour.
    p.Poly(glass, Lin({{0, Mix(c, "#ffffff", .8), .5}, {.4, c, .34}, {1, Mix(c, "#04202c", .3), .42}}),
           {.stroke = Mix(c, "#ffffff", .75), .strokeWidth = 1.5, .strokeOpacity = .9});
    p.Line({{112, 100}, {124, 100}}, "#e8ffff", 1.6, .9);
    p.Line({{112, 86}, {118, 86}}, "#e8ffff", 1.6, .9);
    p.Line({{140, 94}, {146, 94}}, "#c3ced6", 4);
}

void Glasses(Pen& p) {
    // The lenses are 30 wide, so they span 66 to 96 and 105.5 to 135.5. The bridge and the two
    // arms below start at exactly these edges and must move with them.
    for (const double x : {81., 120.5}) {
        p.Poly(BoxPts(x - 15, 81, 30, 24, 6), Lin({{0, "#ffffff", .45}, {.35, "#bfe8f4", .14}, {1, "#0c2c40", .25}}),
               {.stroke = "#10202e", .strokeWidth = 3});
        p.Line({{x - 11, 85}, {x - 4, 85}}, "#ffffff", 1.6, .9);
    }
    p.Line({{96, 89}, {105.5, 89}}, "#10202e", 3);
    p.Line({{66, 88}, {63, 89}}, "#10202e", 3);
    p.Line({{135.5, 88}, {142, 90}}, "#10202e", 3);
}

// Pushed up on the forehead.
void Goggles(Pen& p) {
    // The strap comes first so that the rings and lenses sit on top of it.
    p.Path({{'M', 56, 66}, {'C', 70, 50, 132, 50, 146, 66}, {'L', 146, 58}, {'C', 132, 40, 70, 40, 56, 58}, {'Z'}},
           Lin({{0, "#4a3a30"}, {1, "#1a1410"}}));
    for (const double x : {83., 120.}) {
        p.Ring(x, 50, 15, "brass", 4, 3);
        p.Disc(x, 50, 10.5, Lin({{0, "#e8ffff"}, {.4, p.Light("light")}, {1, "#06303c"}}));
        p.Line({{x - 6, 47}, {x, 43}}, "#ffffff", 2, .9, true);
    }
    p.Rect(97, 47, 9, 5, "#7d4a28");
}

void Visor(Pen& p) {
    const Colour c = p.Light("light");
    const Points band{{56, 80},   {66, 78},   {136, 78}, {147, 80}, {146, 100},
                      {128, 107}, {110, 101}, {94, 101}, {76, 107}, {57, 100}};
    // Uses the same outline as the glass and has to lie beneath it.
    p.Shadow(band, 2, .5);
    p.Poly(band, Lin({{0, Mix(c, "#ffffff", .65)}, {.25, c}, {.6, Mix(c, "#04101e", .55)}, {1, Mix(c, "#04101e", .8)}}),
           {.stroke = "#0b1524", .strokeWidth = 2});
    p.Line({{64, 83}, {116, 83}}, "#ffffff", 2, .75, true);
    // Dashes of 5 with gaps of 4 start at 70, 79 and so on up to 124; the last ends at 129, well
    // inside the band.
    for (double x = 70; x < 130; x += 9) p.Line({{x, 94}, {x + 5, 94}}, Mix(c, "#ffffff", .6), 1.4, .7);
}

void Patch(Pen& p) {
    // The strap passes behind the patch, so it is drawn first.
    p.Line({{69, 62}, {146, 98}}, "#0a0d14", 3.4);
    // The tone is spelt out from darkest at index 0 to lightest at index 4, the order on which the
    // gradients here rely. Neither it nor the red lamp follows the trim.
    p.Plate({{106, 82}, {134, 80}, {136, 94}, {128, 106}, {114, 106}, {106, 96}}, 2,
            Tone{"#06080c", "#141a24", "#262f3c", "#465466", "#8a9cae"}, 2);
    p.Lamp(121, 93, "#ff4a55", 2, 4.5);
}

void Mask(Pen& p) {
    p.Plate({{64, 112}, {82, 108}, {101, 112}, {120, 108}, {138, 112}, {132, 138}, {116, 156}, {86, 156}, {70, 138}}, 3,
            "armour", 3);
    for (const double x : {78., 124.}) {
        p.Ring(x, 136, 10, "steel", 2.5, 2);
        // Centres the slats in the ring: x - 6 with width 12 and 131 with height 10 give the
        // middle (x, 136).
        p.Vent(x - 6, 131, 12, 10, 3);
    }
    p.Groove({{101, 114}, {101, 154}});
    p.Vent(93, 138, 17, 12, 3);
}

void Hat(Pen& p, const Person& who) {
    const Tone t = ToneOfColour(who.cloth);
    p.Path({{'M', 62, 52},
            {'C', 60, 22, 72, 8, 88, 10},
            {'C', 96, 14, 106, 14, 114, 9},
            {'C', 132, 8, 142, 24, 140, 52},
            {'Z'}},
           Lin({{0, t[4]}, {.3, t[3]}, {.7, t[1]}, {1, t[0]}}, {0, 0, 1, .5}));
    p.Path({{'M', 61, 44}, {'C', 84, 52, 118, 52, 141, 44}, {'L', 141, 54}, {'L', 61, 54}, {'Z'}}, who.trim);
    // The brim follows the band because it has to cover the band's lower edge.
    p.Path({{'M', 20, 50},
            {'C', 40, 58, 60, 50, 101, 51},
            {'C', 142, 50, 162, 58, 182, 48},
            {'C', 172, 70, 136, 70, 101, 68},
            {'C', 66, 70, 32, 72, 20, 50},
            {'Z'}},
           Lin({{0, t[4]}, {.35, t[2]}, {1, t[0]}}, {0, 0, 1, .6}));
    // The brim's shade on the forehead, thin enough at .35 for the skin to show.
    p.Path({{'M', 62, 70}, {'C', 84, 76, 118, 76, 140, 70}, {'L', 140, 78}, {'C', 118, 84, 84, 84, 62, 78}, {'Z'}},
           "#02070f", {.fillOpacity = .35});
}

void Cap(Pen& p, const Person& who) {
    const Tone t = ToneOfColour(who.cloth);
    p.Path({{'M', 54, 60},
            {'C', 44, 26, 70, 10, 102, 10},
            {'C', 136, 10, 158, 28, 148, 60},
            {'C', 120, 50, 84, 50, 54, 60},
            {'Z'}},
           Lin({{0, t[4]}, {.3, t[3]}, {.7, t[1]}, {1, t[0]}}));
    // The upper edge is the crown's lower curve walked backwards with the same control points, so
    // no gap opens between them. The peak's upper curve bends to 58 where this band's lower one
    // bends to 59, which makes them overlap slightly.
    p.Path({{'M', 54, 60}, {'C', 84, 50, 120, 50, 148, 60}, {'L', 146, 68}, {'C', 120, 59, 84, 59, 56, 68}, {'Z'}},
           who.trim);
    p.Path({{'M', 56, 68},
            {'C', 84, 58, 120, 58, 146, 68},
            {'C', 138, 80, 120, 74, 101, 74},
            {'C', 82, 74, 66, 80, 56, 68},
            {'Z'}},
           Lin({{0, "#3a4a5c"}, {1, "#0a121c"}}));
    p.Plate(Ngon(101, 36, 10, 6), 2, ToneOfColour(kAmber), 2);
}

void Scar(Pen& p, const Person& who) {
    const Steps cut{{'M', 68, 72}, {'C', 74, 86, 76, 100, 74, 118}};
    // Both strokes start from the person's own skin tones, so the scar suits the face. The thin
    // light line must come second to lie within the wide dark one.
    p.Path(cut, {}, {.stroke = who.skin[1], .strokeWidth = 3.4, .strokeOpacity = .7, .roundCap = true});
    p.Path(cut, {}, {.stroke = Mix(who.skin[4], "#ffc8c0", .5), .strokeWidth = 1.5, .roundCap = true});
}

void Marks(Pen& p, const Person& who) {
    for (const double side : {-1., 1.}) {
        // The turned face puts the cheeks at unequal distances: 22 on the left gives 79 and 28 on
        // the right gives 129, both less kFaceTurn. As the shift is made here, Marks must stay out
        // of FollowsEyes, or it could be applied twice.
        const double x = 101 - kFaceTurn + side * (side < 0 ? 22 : 28);
        p.Poly({{x, 106}, {x + side * 6, 104}, {x + side * 2, 124}}, who.trim, {.fillOpacity = .85});
        p.Poly({{x + side * 8, 104}, {x + side * 12, 102}, {x + side * 8, 118}}, who.trim, {.fillOpacity = .85});
    }
    p.Poly({{97 - kFaceTurn, 46}, {105 - kFaceTurn, 46}, {101 - kFaceTurn, 66}}, who.trim, {.fillOpacity = .85});
}

void Horns(Pen& p, const Person& who) {
    const Tone t = ToneOfColour(who.trim);
    for (const double side : {-1., 1.}) {
        // Mirrors one outline for both horns: x(24) is 77 on the left and 125 on the right. Only
        // the middle tone differs, lighter on the left where the light falls.
        const auto x = [&](double a) { return 101 + side * a; };
        p.Path({{'M', x(24), 44}, {'C', x(32), 30, x(38), 22, x(36), 5}, {'C', x(50), 20, x(52), 40, x(40), 56}, {'Z'}},
               Lin({{0, t[4]}, {.5, side < 0 ? t[3] : t[2]}, {1, t[0]}}));
        for (const double y : {24., 32., 40.}) p.Line({{x(34), y + 2}, {x(46), y}}, t[0], 1.4, .5);
    }
}

// Front of an open helmet; its back lies behind the head.
void Helmet(Pen& p) {
    const Steps rim{{'M', 54, 118}, {'C', 44, 60, 60, 24, 101, 24}, {'C', 142, 24, 158, 60, 148, 118}};
    // Three strokes share one path, each narrower than the last: 17 against 13 leaves a dark rim
    // of 2, and the 3.4 of trim becomes a stripe along the middle.
    p.Path(rim, {}, {.stroke = "#0b1524", .strokeWidth = 17});
    p.Path(rim, {}, {.stroke = Metal(), .strokeWidth = 13});
    p.Path(rim, {}, {.stroke = p.T("trim")[2], .strokeWidth = 3.4});
    p.Plate({{84, 10}, {118, 10}, {112, 30}, {90, 30}}, 2.5, "armour", 2);
    p.Lamp(101, 19, "light", 3, 5);
    for (const double x : {42., 142.}) p.Plate(BoxPts(x, 96, 18, 32, 6), 3, "armour", 3);
}

// A warm hat with a bobble, for the holidays.
void Festive(Pen& p) {
    p.Path({{'M', 56, 56},
            {'C', 56, 22, 88, 6, 122, 12},
            {'C', 146, 16, 160, 32, 166, 54},
            {'C', 152, 44, 146, 40, 142, 44},
            {'L', 146, 56},
            {'Z'}},
           Lin({{0, "#ff8a8a"}, {.3, "#e02d42"}, {1, "#6a0a1c"}}));
    // Spans y = 46 to 65 and hides the crown's lower edge at 56, so it comes after the crown.
    p.Rect(48, 46, 106, 19, Lin({{0, "#ffffff"}, {.5, "#eef4f6"}, {1, "#9fb2c0"}}, {0, 0, .3, 1}), 9);
    p.Disc(166, 60, 10, Rad({{0, "#ffffff"}, {.6, "#e6eef2"}, {1, "#9fb2c0"}}, {.5, .5, .56}, std::array{.34, .28}));
}

void HoodFront(Pen& p, const Person& who) {
    const Tone t = ToneOfColour(who.cloth);
    // One closed outline runs down the outer left side, back up and over the face opening, and up
    // the outer right side. The opening lies outside the fill, so the face stays clear. The brow
    // shadow at the end reuses the opening's upper curve; change both together.
    p.Path({{'M', 101, 12},
            {'C', 52, 10, 34, 54, 38, 104},
            {'C', 40, 134, 46, 160, 62, 180},
            {'C', 66, 160, 58, 130, 57, 100},
            {'C', 56, 62, 72, 40, 101, 40},
            {'C', 130, 40, 146, 62, 145, 100},
            {'C', 144, 130, 138, 160, 142, 180},
            {'C', 158, 160, 164, 134, 165, 104},
            {'C', 168, 54, 150, 10, 101, 12},
            {'Z'}},
           Lin({{0, t[4]}, {.25, t[3]}, {.6, t[1]}, {1, t[0]}}));
    const Style fold{.stroke = t[0], .strokeWidth = 2, .strokeOpacity = .6, .roundCap = true};
    p.Path({{'M', 50, 66}, {'C', 46, 96, 50, 130, 58, 156}}, {}, fold);
    p.Path({{'M', 150, 62}, {'C', 158, 96, 154, 130, 148, 158}}, {}, fold);
    // Its shadow falls over the brow.
    p.Path({{'M', 57, 100},
            {'C', 56, 62, 72, 40, 101, 40},
            {'C', 130, 40, 146, 62, 145, 100},
            {'C', 138, 74, 124, 60, 101, 60},
            {'C', 78, 60, 64, 74, 57, 100},
            {'Z'}},
           "#02070f", {.fillOpacity = .6});
}

// What covers an eye moves with it; the rest surrounds the head.
bool FollowsEyes(Wear wear) { return wear == Wear::Eyepiece || wear == Wear::Glasses || wear == Wear::Patch; }

}  // namespace

void DrawWearBehind(Pen& p, const Person& who) {
    // The two tests are separate, so a person with both gets the helmet's back over the hood's.
    // HoodFront and Helmet supply the fronts later.
    if (who.Has(Wear::Hood)) p.Disc(101, 96, 56, Mix(who.cloth, "#02050c", .85), 76);
    if (who.Has(Wear::Helmet)) p.Disc(101, 88, 56, Lin({{0, "#3c5066"}, {1, "#0a121c"}}), 68);
}

// List order is painting order: a later item covers an earlier one, a repeated item is painted
// twice, and an empty list paints nothing. A new Wear needs a case in the switch, plus a place in
// FollowsEyes if it covers an eye or in DrawWearBehind if it has a back.
void DrawWear(Pen& p, const Person& who) {
    Palette palette;
    // The palette's armour is left as constructed, so the plates of headset, mask and helmet do
    // not take the person's cloth colour.
    palette.trim = ToneOfColour(who.trim);
    palette.light = Mix(who.trim, "#5ff5f5", .35);
    p.Use(
        [&](Pen& pen) {
            for (const Wear wear : who.wear) {
                // Opened even for a shift of 0, so the Shut after the switch has its match and no
                // shift leaks into the next item.
                pen.Open({.x = FollowsEyes(wear) && !who.head ? -kFaceTurn : 0});
                switch (wear) {
                    case Wear::Headset: Headset(pen); break;
                    case Wear::Eyepiece: Eyepiece(pen); break;
                    case Wear::Glasses: Glasses(pen); break;
                    case Wear::Goggles: Goggles(pen); break;
                    case Wear::Visor: Visor(pen); break;
                    case Wear::Patch: Patch(pen); break;
                    case Wear::Mask: Mask(pen); break;
                    case Wear::Hat: Hat(pen, who); break;
                    case Wear::Cap: Cap(pen, who); break;
                    case Wear::Hood: HoodFront(pen, who); break;
                    case Wear::Scar: Scar(pen, who); break;
                    case Wear::Marks: Marks(pen, who); break;
                    case Wear::Horns: Horns(pen, who); break;
                    case Wear::Helmet: Helmet(pen); break;
                    case Wear::Festive: Festive(pen); break;
                }
                pen.Shut();
            }
        },
        palette, 0, false);
}
