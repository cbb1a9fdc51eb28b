// Leagues, guilds and the numbers that battles throw up.
#include <cmath>
#include <numbers>

#include "Recipes.h"

namespace {

// Builds the pictures for rank and combat: league emblems and names, level badges, guild signs,
// wreaths and coloured digits. The tables kLeagues and kHits hold what varies, the drawing
// functions turn one entry into shapes, and Ranks pairs names and field sizes with recipes that
// bind an entry or an index. Those recipes refer to the tables by reference, so the tables must
// stay static.
constexpr double kPi = std::numbers::pi;

// A metal's five tones run from dark to light, and the drawing code relies on that order: t[0]
// shades, t[4] shines.
struct League {
    const char* name;
    Tone metal;
    Colour stone;
    int feathers;  // pairs of wings
};
const League kLeagues[] = {
    {"", kUi.grey, "#3d4c59", 0},
    {"BRONZE", {"#3a1a0c", "#7d4324", "#b9703f", "#e39c65", "#ffdcb8"}, "#ff9a5a", 0},
    {"SILVER", {"#29333f", "#5d6c7a", "#9aa9b5", "#cfd8de", "#ffffff"}, "#bfe3f2", 0},
    {"GOLD", {"#5e3208", "#b06a14", "#eba32c", "#ffcb5c", "#fff4cc"}, "#fff0a0", 1},
    {"PLATINUM", {"#0c3a44", "#2a7380", "#6fb6bd", "#b4e4e2", "#f4ffff"}, "#35e1e1", 1},
    {"DIAMOND", {"#142a66", "#2f58b8", "#5f93ee", "#a2c8ff", "#f0f8ff"}, "#a9dcff", 2},
    {"MASTER", {"#2c1458", "#5c30a4", "#8f5ad8", "#c09aff", "#f2e6ff"}, "#e0a8ff", 2},
    {"TITAN", {"#4a0818", "#9a142e", "#dc3048", "#ff7078", "#ffe0d8"}, "#ffc04d", 3},
};

void Emblem(Pen& p, const League& league) {
    const Tone& t = league.metal;
    // Counting down draws the lowest and shortest pair first, so the top one overlaps it. With 3
    // feathers the reach goes 33, 40, 47, and the last ends 1 unit inside the field of 96. A count
    // of 0 skips the loop.
    for (int i = league.feathers; i-- > 0;)
        for (const int side : {-1, 1}) {
            const double y = 30 + i * 13, reach = 47 - i * 7;
            const Points feather{{48 + side * 20, y + 14},
                                 {48 + side * reach, y - 10},
                                 {48 + side * (reach - 2), y + 2},
                                 {48 + side * 22, y + 26}};
            // Mirroring a feather reverses the direction in which its corners run. The sign of the
            // area tells which way they go, and reversing the list where needed gives Plate the
            // same direction for both wings.
            p.Plate(Area(feather) > 0 ? feather : Points(feather.rbegin(), feather.rend()), 2, t, 2);
        }
    const Points shield{{48, 6}, {76, 16}, {76, 52}, {66, 72}, {48, 88}, {30, 72}, {20, 52}, {20, 16}};
    p.Plate(shield, 4.5, t, 3);
    const Points field = Inset(shield, 9);
    p.Poly(field, Lin({{0, Mix(t[1], "#04101e", .35)}, {1, Mix(t[0], "#04101e", .6)}}, kDown),
           {.stroke = Sunk(), .strokeWidth = 1.5});
    // A league without a name keeps the bare shield: the stone and its glow are left out.
    if (!*league.name) return;
    p.Disc(48, 44, 24, Glow(league.stone, .45, league.stone));
    const Points stone{{48, 25}, {60, 42}, {48, 66}, {36, 42}};
    p.Poly(stone, league.stone, {.stroke = Mix(t[0], "#000000", .3), .strokeWidth = 2});
    // Three overlays make the facets: strong white at the upper left, weak white at the upper
    // right, dark at the lower right. The lower left keeps the stone's own colour.
    p.Poly({{48, 25}, {48, 42}, {36, 42}}, "#ffffff", {.fillOpacity = .7});
    p.Poly({{48, 25}, {60, 42}, {48, 42}}, "#ffffff", {.fillOpacity = .3});
    p.Poly({{60, 42}, {48, 66}, {48, 42}}, t[0], {.fillOpacity = .45});
}

// One, two or three bars, as on a sleeve.
void Level(Pen& p, int level) {
    p.Plate(Ngon(16, 16, 15.5, 6, kPi / 2), 2.2, kUi.bone, 2);
    p.Poly(Ngon(16, 16, 11.5, 6, kPi / 2), "#0d3c58", {.stroke = Sunk(), .strokeWidth = 1});
    // Bars are centred as a group around x 16. For level 2 the offsets are -2.5 and 2.5, so the
    // left edges lie at 12 and 17. The point in 2. matters: whole-number division would give 0 and
    // 5 and push the pair to the right.
    for (int i = 0; i < level; i++)
        p.Rect(16 + (i - (level - 1) / 2.) * 5 - 1.5, 10, 3, 12, Lin({{0, "#fff2cc"}, {1, kAmber}}, kDown), .8);
}

void LeagueName(Pen& p, const League& league) {
    const Tone& t = league.metal;
    p.Text(league.name, 110, 32, 30, Lin({{0, t[4]}, {.5, t[3]}, {1, t[2]}}, kDown),
           {.at = At::Middle, .shade = .8, .space = 3});
}

// In greys, since each guild has its colour: a plate of one of four shapes, and a sign.
void GuildEmblem(Pen& p, int number, const char* glyph) {
    constexpr Tone grey{"#4a4a4a", "#7c7c7c", "#b4b4b4", "#e0e0e0", "#ffffff"};
    const Points shapes[] = {BoxPts(6, 6, 68, 68, 16),
                             Ngon(40, 40, 38, 6, 0),
                             {{40, 3}, {72, 12}, {72, 48}, {58, 66}, {40, 77}, {22, 66}, {8, 48}, {8, 12}},
                             Ngon(40, 40, 37, 8, kPi / 8)};
    // The number counts from 0, so the shape repeats every four emblems: number 5 takes shape 1,
    // the hexagon.
    const Points& plate = shapes[number % 4];
    p.Plate(plate, 4, grey, 3);
    p.Poly(Inset(plate, 7), Lin({{0, "#6a6a6a"}, {1, "#2c2c2c"}}, kDown), {.stroke = Sunk(), .strokeWidth = 1.5});
    p.Icon(glyph, 40, 40, 42, "#ffffff", .5);
}

void Position(Pen& p, const char* glyph, const Tone& tone) {
    p.Plate(BoxPts(1, 1, 34, 34, 8), 2.5, tone, 2);
    p.Icon(glyph, 18, 18, 25, kWarm, .6);
}

// A large sign in a wreath, in a field of 170 x 170.
void Honour(Pen& p, const char* glyph, const Tone& metal) {
    constexpr double kMiddle = 85, kWreath = 66;
    for (int leaf = 6; leaf >= 0; leaf--)
        for (const int side : {-1, 1}) {
            // Angles start at the bottom of the wreath and grow upwards on both sides, from .3 to
            // 2.28 radians, which leaves it open at the top. In the helper below, along follows
            // the circle and out leads away from the centre. The farthest corner, (22, 12), is
            // about 81 from the centre, inside the half field of 85.
            const double turn = .3 + leaf * .33, sin = std::sin(turn), cos = std::cos(turn);
            const auto at = [&](double along, double out) {
                return Point{kMiddle + side * ((kWreath + out) * sin + along * cos),
                             kMiddle + (kWreath + out) * cos - along * sin};
            };
            const Points blade{at(-12, -4), at(2, 11), at(22, 12), at(12, -4)};
            p.Plate(Area(blade) > 0 ? blade : Points(blade.rbegin(), blade.rend()), 2, metal, 2);
        }
    const Points plate = Ngon(kMiddle, kMiddle - 4, 58, 6, kPi / 2);
    p.Plate(plate, 5, metal, 5);
    p.Poly(Inset(plate, 10), Lin({{0, "#17304d"}, {1, "#071426"}}, kDown), {.stroke = Sunk(), .strokeWidth = 2});
    p.Disc(kMiddle, kMiddle - 4, 42, Glow(metal[2], .4, metal[3]));
    p.Icon(glyph, kMiddle, kMiddle - 4, 62, Lin({{0, metal[4]}, {1, metal[2]}}, kDown));
}

// The size is both the height of the text and that of the picture; the width is .6 of it.
struct Hit {
    const char* name;
    Colour light, deep;
    double size;
};
constexpr Hit kHits[] = {{"hit", "#fff2e0", "#ff9a7a", 30},
                         {"shield", "#e2fffd", "#35c8d8", 30},
                         {"critical", "#fff4b8", "#ff8a1c", 38},
                         {"heal", "#e5ffe9", "#4fd07a", 30}};

void Digit(Pen& p, const Hit& hit, int digit) {
    const std::string text = std::to_string(digit);
    // Half of the width of .6 puts the digit in the middle: at size 38 the field is 22.8 wide and
    // x is 11.4.
    const double x = hit.size * .3, y = hit.size * .84;
    // Twelve dark copies on a circle of radius 2, 30 degrees apart and .6 lower, form the outline.
    // The coloured digit must come last to cover their middle.
    for (int i = 0; i < 12; i++)
        p.Text(text, x + 2 * std::cos(i * kPi / 6), y + 2 * std::sin(i * kPi / 6) + .6, hit.size, "#050b16",
               {.at = At::Middle, .cond = true, .shade = 0});
    p.Text(text, x, y, hit.size, Lin({{0, hit.light}, {.45, hit.light}, {1, hit.deep}}, kDown),
           {.at = At::Middle, .cond = true, .shade = 0});
}

std::vector<Picture> Ranks() {
    std::vector<Picture> pictures;
    const auto add = [&](const std::string& name, Size size, Pen::Recipe draw) {
        pictures.push_back(Picture(name, size.w, size.h, std::move(draw)));
    };
    // The bound is the number of rows in kLeagues and has to change with it. League 0 gets an
    // emblem but no name picture.
    for (int i = 0; i < 8; i++) {
        const League& league = kLeagues[i];
        add("league-" + std::to_string(i), {96, 96}, [&league](Pen& p) { Emblem(p, league); });
        if (i) add("league-name-" + std::to_string(i), {220, 44}, [&league](Pen& p) { LeagueName(p, league); });
    }
    for (int i = 1; i <= 3; i++) add("league-level-" + std::to_string(i), {32, 32}, [i](Pen& p) { Level(p, i); });

    const char* signs[] = {
        "anchor",      "crown", "fire", "flash",         "star",  "paw",     "rocket",          "meteor",
        "owl",         "cat",   "fish", "sword",         "heart", "diamond", "castle",          "biohazard",
        "radioactive", "ghost", "leaf", "weather-night", "earth", "gavel",   "chemical-weapon", "flower"};
    // Names count from 1 and are padded to two digits: i 8 gives 09, i 9 gives 10. The recipe
    // copies the pointer to the sign, because the array signs is gone once this function returns,
    // while the string literals remain.
    for (int i = 0; i < 24; i++)
        add((i < 9 ? "guild-emblem-0" : "guild-emblem-") + std::to_string(i + 1), {80, 80},
            [i, sign = signs[i]](Pen& p) { GuildEmblem(p, i, sign); });
    add("guild-master", {36, 36}, [](Pen& p) { Position(p, "crown", kUi.amber); });
    add("guild-second-master", {36, 36}, [](Pen& p) { Position(p, "star", kUi.teal); });
    add("guild-epic", {36, 36}, [](Pen& p) { Position(p, "diamond", kUi.normal); });
    add("raid-points", {48, 48}, [](Pen& p) {
        p.Plate(Ngon(24, 24, 22, 6, kPi / 2), 3, kUi.teal, 2);
        p.Icon("sword", 24, 24, 26, kInk, 0);
    });
    // The indices choose metals from kLeagues: 3 is gold, 4 platinum, 6 master. Reordering that
    // table would recolour these wreaths.
    add("ranking-captains", {170, 170}, [](Pen& p) { Honour(p, "trophy", kLeagues[3].metal); });
    add("ranking-guilds", {170, 170}, [](Pen& p) { Honour(p, "flag-variant", kLeagues[4].metal); });
    add("ranking-legends", {170, 170}, [](Pen& p) { Honour(p, "crown", kLeagues[6].metal); });

    // Four kinds of hit with ten digits each give 40 pictures. The hit is captured by reference to
    // its static row, but the digit by value, since the loop variable changes and then ends.
    for (const Hit& hit : kHits)
        for (int digit = 0; digit < 10; digit++)
            add(std::string("digit-") + hit.name + "-" + std::to_string(digit), {hit.size * .6, hit.size},
                [&hit, digit](Pen& p) { Digit(p, hit, digit); });
    return pictures;
}

// Stays below the tables, because objects in one file are initialised from top to bottom.
const Pictures ranks(Ranks());

}  // namespace
