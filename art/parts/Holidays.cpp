// What drifts between the ships of a sector while there is a holiday.
#include <cmath>

#include "parts/Fittings.h"

namespace {

// Each tone runs from its darkest shade at index 0 to its highlight at index 4, and the drawings
// below pick single shades by that index.
constexpr Tone kFir{"#04200e", "#0e4a26", "#1f7a40", "#4cb468", "#c0f4c0"},
    kGold{"#6e3a0a", "#b96d16", "#f2a32e", "#ffc758", "#fff2cc"},
    kRed{"#5f0b22", "#a91739", "#e02d52", "#fb5f78", "#ffd3d6"},
    kSnow{"#5f7f9c", "#a4c0d4", "#dcebf2", "#f6fbfd", "#ffffff"};

void Tree(Pen& p) {  // 80 x 100
    p.Plate({{12, 82}, {68, 82}, {60, 96}, {20, 96}}, 2.6, "steel", 4);
    p.Disc(40, 82, 30, kSnow[3], 6);
    p.Rect(35, 70, 10, 13, "#5a3420");
    // The lowest tier goes first so that each higher one overlaps it. Tier 2 spans y 46 to 76 and
    // is 30 wide to each side; tier 0 spans 10 to 40 with 16.
    for (int tier = 2; tier >= 0; tier--) {
        const double top = 10 + tier * 18, foot = top + 30, half = 16 + tier * 7;
        p.Plate({{40, top},
                 {40 + half, foot - 4},
                 {40 + half * .55, foot},
                 {40, foot - 5},
                 {40 - half * .55, foot},
                 {40 - half, foot - 4}},
                2.4, kFir, 3);
    }
    // The third number picks the hue of the lamp: 0 red, 1 warm, 2 the plain light. The first
    // entry sets the type for all, so its coordinates need their decimal points.
    for (const auto& [x, y, hue] : {std::tuple{34., 32., 0},
                                    {48, 38, 1},
                                    {28, 50, 1},
                                    {42, 54, 2},
                                    {56, 58, 0},
                                    {24, 68, 2},
                                    {38, 72, 0},
                                    {52, 72, 1}})
        p.Lamp(x, y, hue == 0 ? LightOf("#ff5a70") : hue == 1 ? LightOf("warm") : LightOf("light"), 2.2, 7);
    p.Disc(40, 10, 18, Glow(kGold[3], .8));
    p.Icon("star", 40, 10, 24, kGold[3], .4);
}

void Bauble(Pen& p) {  // 64 x 76
    p.Disc(32, 10, 5, {}, 0, {.stroke = kGold[3], .strokeWidth = 2.4});
    p.Disc(35, 47, 26, kNight, 0, {.fillOpacity = .4});
    p.Disc(32, 44, 26, Ball(kRed));
    // The ribbon runs from x 4 to 60, wider than the ball, which ends at 6 and 58. The clip trims
    // it to the ball until Shut; without that call the cap and the shine would be trimmed too.
    p.Open({.clip = {{'O', 32, 44, 26, 26}}});
    p.Path({{'M', 4, 38}, {'C', 18, 48, 46, 48, 60, 38}, {'L', 60, 48}, {'C', 46, 58, 18, 58, 4, 48}, {'Z'}},
           Lin({{0, kGold[4]}, {.5, kGold[2]}, {1, kGold[0]}}));
    p.Shut();
    p.Plate(BoxPts(24, 13, 16, 8, 2), 1.8, kGold, 1);
    p.Disc(22, 32, 5, "#ffffff", 3.4, {.fillOpacity = .8});
}

void Cane(Pen& p) {  // 64 x 88
    // One path serves the shadow, the rim, the white body, the stripes and the shine, so they
    // cannot drift apart.
    const Steps cane{{'M', 42, 80}, {'L', 42, 28}, {'C', 42, 8, 14, 8, 14, 28}, {'L', 14, 34}};
    p.Open({.x = 3, .y = 4});
    p.Path(cane, {}, {.stroke = kNight, .strokeWidth = 14, .strokeOpacity = .4, .round = true, .roundCap = true});
    p.Shut();
    p.Path(cane, {}, {.stroke = kSnow[1], .strokeWidth = 14, .round = true, .roundCap = true});
    p.Path(cane, {}, {.stroke = kSnow[4], .strokeWidth = 10, .round = true, .roundCap = true});
    // The stripes have no round caps on purpose of the dashes: at width 13 a cap would add 6.5 to
    // both ends and close the gaps of 9.
    p.Path(cane, {}, {.stroke = kRed[2], .strokeWidth = 13, .round = true, .dashes = {7, 9}});
    p.Open({.x = -3, .y = -1});
    p.Path(cane, {}, {.stroke = "#ffffff", .strokeWidth = 2, .strokeOpacity = .7, .round = true, .roundCap = true});
    p.Shut();
    for (const int side : {-1, 1})
        p.Plate(side < 0 ? Points{{42, 52}, {22, 44}, {24, 62}} : Points{{42, 52}, {62, 44}, {60, 62}}, 2, kFir, 2);
    p.Disc(42, 53, 5, Ball(kGold));
}

void Snowman(Pen& p) {  // 72 x 96, with a helmet: it is cold out there, but there is no air either
    p.Disc(39, 70, 27, kNight, 25, {.fillOpacity = .35});
    p.Disc(36, 67, 27, Ball(kSnow), 25);
    p.Disc(36, 31, 17, Ball(kSnow));
    for (const double x : {30., 42.}) p.Disc(x, 27, 2.3, "#15151e");
    p.Poly({{36, 31}, {54, 35}, {36, 37}}, Lin({{0, "#ffc680"}, {1, "#d8620f"}}));
    for (const double y : {60., 70., 80.}) p.Disc(36, y, 2.6, "#15151e");
    p.Plate({{18, 42}, {54, 42}, {56, 51}, {46, 52}, {50, 70}, {40, 71}, {37, 52}, {16, 51}}, 2.2, kRed, 2);
    // The glass goes over head and scarf, so it has to be almost clear, .08, where the face is.
    // Its radius of 24 leaves room around the head's 17.
    p.Disc(36, 29, 24, Lin({{0, "#d8fffd", .5}, {.4, "#d8fffd", .08}, {1, "#35c2c6", .3}}), 0,
           {.stroke = "#d8fffd", .strokeWidth = 2.2, .strokeOpacity = .85});
    p.Path({{'M', 20, 24}, {'C', 22, 16, 27, 12, 33, 11}}, {},
           {.stroke = "#ffffff", .strokeWidth = 3, .strokeOpacity = .85, .roundCap = true});
}

// The two numbers are the canvas, and must match the size for which the drawing was laid out.
const Pictures holidays{{"sector_xmas_deco_01", 80, 100, Tree},
                        {"sector_xmas_deco_02", 64, 76, Bauble},
                        {"sector_xmas_deco_03", 64, 88, Cane},
                        {"sector_xmas_deco_04", 72, 96, Snowman}};

}  // namespace
