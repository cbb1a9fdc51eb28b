// What battles, journeys and markets bring: things in fields of 64 x 64, the same in lists, rewards and dialogues.
#include <cmath>
#include <numbers>

#include "Recipes.h"
#include "parts/Fittings.h"

namespace {

// Layer alone uses this; many other drawings have 32 written into them and would not move with
// another field size.
constexpr double kMiddle = kItemField / 2;

// Each tone runs from its darkest colour at 0 to its lightest at 4. The drawings rely on that
// order, with 0 for outlines and 4 for highlights.
constexpr Tone kLeather{"#24100a", "#54301a", "#8e5a34", "#c08a54", "#f4d0a0"},
    kPaper{"#6a5638", "#b09468", "#e0ca9c", "#f4e6c4", "#fffaf0"},
    kMeat{"#2a0a10", "#6a1a24", "#a83a3c", "#d8705c", "#ffc0a0"},
    kBun{"#5a3014", "#a8602a", "#dc9440", "#f4c070", "#ffe8b8"},
    kVinyl{"#020408", "#0a0e16", "#161c28", "#2c3648", "#7a8aa4"};

// A cord of flesh, light along its upper side.
void Cord(Pen& p, const Steps& path, const Tone& tone, double width) {
    // The share is a part of the cord's width, so thick and thin cords keep the same proportions.
    const auto stroke = [&](Colour c, double share, double alpha = 1) {
        p.Path(path, {},
               {.stroke = c, .strokeWidth = width * share, .strokeOpacity = alpha, .round = true, .roundCap = true});
    };
    // From wide to narrow, as each stroke covers the middle of the one before and leaves its rim.
    // A width of 5 gives 7.5 for the shadow, then 6.25, 4.25 and 1.25.
    stroke(kNight, 1.5, .35), stroke(tone[0], 1.25), stroke(tone[2], .85), stroke(tone[4], .25, .9);
}

void Eye(Pen& p) {
    constexpr Tone nerve{"#3a0a18", "#7a1c30", "#b83a48", "#e87a70", "#ffd0c0"};
    // The three nerves leave one point and fan out to the heights 62, 57 and 52. They come before
    // the ball, which hides the point where they meet.
    for (const double bend : {-5., 0., 5.})
        Cord(p, {{'M', 40, 42}, {'C', 48, 48 + bend, 50, 56, 58 + bend * .4, 57 - bend}}, nerve, 3.4);
    p.Disc(31, 32, 24, kNight, 0, {.fillOpacity = .4});
    p.Disc(28.5, 29, 23.5,
           Rad({{0, "#ffffff"}, {.55, "#f6e6d4"}, {.85, "#d89a88"}, {1, "#7a3038"}}, {.5, .5, .56}, {.36, .3}));
    // Each vein begins about 22 from the middle of the ball, within its radius of 23.5, and ends
    // short of the iris.
    for (const Steps& vein :
         {Steps{{'M', 44, 44}, {'C', 38, 44, 38, 40, 33, 41}}, Steps{{'M', 50, 34}, {'C', 46, 32, 46, 28, 43, 28}},
          Steps{{'M', 20, 49}, {'C', 20, 44, 16, 44, 15, 40}}})
        p.Path(vein, {}, {.stroke = "#c83a48", .strokeWidth = 1.3, .strokeOpacity = .75, .roundCap = true});
    p.Disc(26, 27, 12.5, Rad({{0, "#fff2a0"}, {.6, "#f2a32e"}, {1, "#6e2a08"}}));
    // The last number is the upright radius, which makes the pupil a slit, 6.8 wide and 21 high.
    p.Disc(26, 27, 3.4, "#140806", 10.5);
    p.Disc(20, 20, 4, "#ffffff", 3, {.fillOpacity = .95});
}

void Brain(Pen& p) {
    p.Disc(34, 37, 27, kNight, 20, {.fillOpacity = .35});
    constexpr double lobes[][3] = {{16, 36, 12}, {22, 24, 12}, {35, 19, 12.5}, {47, 27, 11.5},
                                   {49, 39, 11}, {38, 45, 12}, {25, 46, 11},   {33, 33, 15}};
    // All dark discs come before the first light one. In a single loop each lobe would draw its
    // dark rim over its neighbours; so it is left at the outline, 1.2 wide.
    for (const auto& [x, y, r] : lobes) p.Disc(x, y, r + 1.2, "#3a0a16");
    for (const auto& [x, y, r] : lobes) p.Disc(x, y, r, Ball({"#5a1626", "#9a2c40", "#d85a68", "#ff9a98", "#ffe0d8"}));
    for (const Steps& fold :
         {Steps{{'M', 32, 8}, {'C', 38, 20, 28, 32, 34, 56}}, Steps{{'M', 8, 32}, {'C', 16, 28, 18, 38, 27, 34}},
          Steps{{'M', 16, 20}, {'C', 24, 20, 22, 28, 30, 25}}, Steps{{'M', 17, 48}, {'C', 20, 42, 26, 48, 30, 43}},
          Steps{{'M', 38, 26}, {'C', 44, 30, 46, 22, 54, 28}}, Steps{{'M', 37, 41}, {'C', 44, 36, 46, 46, 56, 42}}}) {
        // Each fold is a dark groove with a thin light line in it, hence the same path twice, the
        // wide stroke first.
        p.Path(fold, {}, {.stroke = "#5a1424", .strokeWidth = 2.6, .roundCap = true});
        p.Path(fold, {}, {.stroke = "#ffb8b0", .strokeWidth = .8, .strokeOpacity = .5, .roundCap = true});
    }
}

void Nerve(Pen& p) {
    constexpr Tone cord{"#0a1c48", "#1c4aa0", "#4a8ae8", "#9ad0ff", "#f0fbff"};
    p.Disc(32, 32, 32, Glow("#5aa8ff", .5, "#5aa8ff"));
    const Steps paths[] = {{{'M', 8, 58}, {'C', 20, 44, 26, 38, 32, 32}},
                           {{'M', 32, 32}, {'C', 38, 24, 36, 14, 44, 7}},
                           {{'M', 32, 32}, {'C', 44, 30, 48, 24, 58, 24}},
                           {{'M', 25, 40}, {'C', 20, 30, 12, 30, 9, 20}},
                           {{'M', 36, 30}, {'C', 46, 38, 46, 46, 54, 52}}};
    for (const Steps& path : paths) Cord(p, path, cord, 5);
    // Covers the place where three of the cords meet, so it has to follow them.
    p.Disc(31, 33, 9, Ball(cord));
    // These are the ends of the last four paths, written out again. Whoever moves a path has to
    // move its lamp too; the first path has none.
    for (const Point& end : Points{{44, 7}, {58, 24}, {9, 20}, {54, 52}}) p.Lamp(end.x, end.y, "#8fd0ff", 2.6, 7);
}

void Flesh(Pen& p) {
    const Steps cut{
        {'M', 9, 34}, {'C', 6, 16, 26, 6, 42, 11}, {'C', 58, 16, 62, 34, 52, 46}, {'C', 42, 58, 14, 56, 9, 34}, {'Z'}};
    // The same outline serves as the shadow, moved to the right and down. Each Open needs its
    // Shut, or the shift would also apply to what follows.
    p.Open({.x = 2.5, .y = 4});
    p.Path(cut, kNight, {.fillOpacity = .45});
    p.Shut();
    p.Path(cut, Lin({{0, "#fff0d8"}, {1, "#a87850"}}), {.stroke = "#4a2414", .strokeWidth = 1.5});
    // At .88 the field loses 64 * .12, about 7.7, and the shift of 4 is roughly half of that. So
    // the meat stays in the middle and a rim of fat is left around it.
    p.Open({.x = 4, .y = 4, .scale = .88});
    p.Path(cut, Ball(kMeat));
    p.Shut();
    for (const Steps& grain :
         {Steps{{'M', 18, 42}, {'C', 26, 46, 32, 42, 38, 44}}, Steps{{'M', 33, 16}, {'C', 40, 17, 46, 22, 48, 29}},
          Steps{{'M', 41, 38}, {'C', 44, 36, 46, 34, 47, 31}}})
        p.Path(grain, {}, {.stroke = "#ffd8c0", .strokeWidth = 2, .strokeOpacity = .65, .roundCap = true});
    p.Ring(25, 28, 8.5, kPaper, 3, 1);
    p.Disc(25, 28, 4.4, Ball(kMeat));
}

// A face that somebody is looking for.
void Poster(Pen& p) {
    // Inside the turn the coordinates run around 0, so the sheet reaches from about -23 to 23.
    Turned(p, -6, [&] {
        const Points sheet{{-21, -28}, {22, -28}, {21, -8},  {23, 6},  {22, 21},
                           {14, 29},   {-4, 27},  {-22, 28}, {-21, 8}, {-23, -6}};
        p.Shadow(sheet, 3);
        p.Poly(sheet, Lin({{0, kPaper[4]}, {.5, kPaper[2]}, {1, kPaper[1]}}));
        // Two of its corners are those of the sheet's slanted corner, so the dark triangle looks
        // like paper folded over there.
        p.Poly({{22, 21}, {14, 29}, {13, 20}}, kPaper[0]);
        p.Rect(-15, -23, 31, 6, "#5a2414", 1);
        p.Rect(-14, -13, 29, 25, "#c09a64", 1);
        p.Icon("account", .5, .5, 32, "#3a1c10", 0);
        // The stars stand at -9, .5 and 10, centred on .5 like the picture above them.
        for (int star = 0; star < 3; star++) Star(p, -9 + star * 9.5, 19.5, 4.4, "#e02d52");
        p.Disc(0, -27, 2.4, Ball({"#3a0a10", "#8a1a2a", "#e02d52", "#ff8a90", "#ffe0e0"}));
    });
}

void Cross(Pen& p) {
    p.Disc(32, 27, 30, Glow(kAmber, .35, kAmber));
    constexpr double a = 5.5;
    // The ring comes first so that the arms of the cross lie over it.
    p.Ring(32, 25, 15, "brass", 3.4, 2);
    // Runs once around the outline from the upper left. The arms are 2 * a = 11 wide and meet at
    // 32, 25; the lower one goes on to 60.
    p.Plate({{32 - a, 4},
             {32 + a, 4},
             {32 + a, 25 - a},
             {54, 25 - a},
             {54, 25 + a},
             {32 + a, 25 + a},
             {32 + a, 60},
             {32 - a, 60},
             {32 - a, 25 + a},
             {10, 25 + a},
             {10, 25 - a},
             {32 - a, 25 - a}},
            2.6, kUi.amber, 3);
    p.Dome(32, 25, 4.2, "#ff4a6a", 9);
}

// Bound in a colour, with a golden sign.
void Book(Pen& p, const Tone& cover, const char* sign) {
    // The pages reach 3 further right and 6 further down than the cover, which is drawn over them;
    // those strips are all that stays visible.
    p.Plate(BoxPts(13, 10, 42, 50, 2), 1, kPaper, 4);
    // The lines lie at 55.5, 57.2 and 58.9, in the strip of pages below the cover, which ends at
    // 54.
    for (int leaf = 0; leaf < 3; leaf++) p.Line({{16, 55.5 + leaf * 1.7}, {54, 55.5 + leaf * 1.7}}, kPaper[0], .7, .8);
    p.Plate(BoxPts(9, 4, 43, 50, {2, 4, 4, 2}), 2.6, cover, 1);
    p.Rect(14.5, 6.5, 1.6, 45, kNight, 0, {.fillOpacity = .45});
    p.Poly(BoxPts(19, 9, 28, 40, 3), {}, {.stroke = kAmber, .strokeWidth = 1.3, .strokeOpacity = .8});
    p.Icon(sign, 33, 29, 25, Lin({{0, "#fff2cc"}, {1, "#f2a32e"}}, kDown), .6);
}

void CatBible(Pen& p) {
    Book(p, {"#1a0c34", "#3a2068", "#6a44a8", "#a880e0", "#e8d8ff"}, "cat");
    // Three scratches across the finished cover. The light line lies .6 up and left of the dark
    // one, which gives the scratch depth.
    for (const double x : {0., 6., 12.}) {
        p.Line({{27 + x, 47}, {39 + x, 33}}, kNight, 2.4, .7, true);
        p.Line({{26.4 + x, 46.4}, {38.4 + x, 32.4}}, kPaper[3], 1, .9, true);
    }
}

void CatCan(Pen& p) {
    p.Disc(34, 56, 23, kNight, 6, {.fillOpacity = .45});
    // The wall is as wide as the discs at its ends, 32 - 22 to 32 + 22, so the can has no steps at
    // its sides.
    p.Rect(10, 14, 44, 40, Lin({{0, "#6d7e8d"}, {.22, "#f2f7fa"}, {.5, "#a9b7c2"}, {1, "#26323f"}}, kAcross));
    p.Disc(32, 54, 22, Lin({{0, "#6d7e8d"}, {.22, "#e8eff4"}, {.5, "#8a9aa8"}, {1, "#1c2630"}}, kAcross), 6);
    // Both edges of the label sag by 5.25 in the middle, to 27.25 and 51.25, so that it seems to
    // bend around the can.
    p.Path({{'M', 10, 22}, {'C', 18, 29, 46, 29, 54, 22}, {'L', 54, 46}, {'C', 46, 53, 18, 53, 10, 46}, {'Z'}},
           Lin({{0, "#0a7a84"}, {.25, "#5fe8e4"}, {.55, "#1fa5ad"}, {1, "#053c48"}}, kAcross));
    // The lid covers the wall's straight upper end and reaches down to 20.5, just above the
    // label's corners at 22.
    p.Disc(32, 14, 22, Lin({{0, "#ffffff"}, {1, "#8494a1"}}), 6.5);
    p.Disc(32, 14, 18.5, Lin({{0, "#8494a1"}, {1, "#e8eff4"}}), 4.8);
    p.Disc(36, 13, 6, {}, 2, {.stroke = "#4b5b69", .strokeWidth = 1.6});
    p.Icon("fish", 31, 38, 29, kWarm, .6);
}

void Suitcase(Pen& p) {
    // The handle is drawn twice, dark and wide, then light and narrow, which leaves an outline.
    // Its ends at 18 disappear under the case, which begins at 16.
    p.Path({{'M', 23, 18}, {'L', 23, 9}, {'L', 41, 9}, {'L', 41, 18}}, {},
           {.stroke = kLeather[0], .strokeWidth = 6, .round = true});
    p.Path({{'M', 23, 18}, {'L', 23, 9}, {'L', 41, 9}, {'L', 41, 18}}, {},
           {.stroke = kLeather[3], .strokeWidth = 2.6, .round = true});
    p.Plate(BoxPts(4, 16, 56, 42, 5), 3, kLeather, 4);
    p.Rect(7, 35, 50, 1.6, kNight, 0, {.fillOpacity = .45});
    // The straps are 8 wide and mirror each other around 32, with their middles at 17 and 47. The
    // buckle is 7 wide, so half a unit of strap shows on either side.
    for (const double x : {13., 43.}) {
        p.Plate(BoxPts(x, 16, 8, 42), 1.6, Tone{"#140806", "#341a0e", "#5a3420", "#8a5a38", "#d0a074"}, 1);
        p.Plate(BoxPts(x + .5, 31, 7, 9, 1.5), 1.6, "brass", 1);
    }
    p.Plate(BoxPts(27, 31, 10, 8, 2), 1.6, "brass", 1);
    p.Lamp(32, 35, "warm", 1.2, 6);
}

void Whiskey(Pen& p) {
    // The left and right halves mirror each other around x 32; a point moved on one side needs its
    // partner moved too.
    const Points bottle{{17, 30}, {20, 25}, {26, 20}, {27, 11}, {37, 11}, {38, 20},
                        {44, 25}, {47, 30}, {47, 58}, {44, 61}, {20, 61}, {17, 58}};
    p.Shadow(bottle, 4);
    p.Poly(bottle, Lin({{0, "#7a3c0c"}, {.2, "#ffd890"}, {.45, "#e08a24"}, {1, "#4a1e08"}}, kAcross));
    p.Poly(Inset(bottle, 1), {}, {.stroke = "#fff0c8", .strokeWidth = 1.2, .strokeOpacity = .45});
    // The cap reaches down to 13 and so hides the flat end of the neck at 11.
    p.Plate(BoxPts(25.5, 3, 13, 10, 2), 1.6, "brass", 1);
    p.Plate(BoxPts(17, 33, 30, 20), 1, kPaper, 0);
    p.Text("88", 32, 49, 18, "#5a2414", {.at = At::Middle, .shade = 0});
    // Drawn last, as the gleam runs over glass and label alike.
    p.Line({{21.5, 28}, {21.5, 57}}, "#ffffff", 1.8, .6, true);
}

// A burger and what it is made of, around x 32

void BunTop(Pen& p, double y) {
    // The given y is a little above the bun: the curves bring its top to y + 1.25 and its lowest
    // point to y + 23. The seeds count from the same y.
    const Steps top{
        {'M', 6, y + 20}, {'C', 6, y - 5, 58, y - 5, 58, y + 20}, {'C', 50, y + 24, 14, y + 24, 6, y + 20}, {'Z'}};
    p.Path(top, Rad({{0, kBun[4]}, {.5, kBun[2]}, {1, kBun[1]}}, {.5, .6, .7}, {.32, .2}),
           {.stroke = kBun[0], .strokeWidth = 1.5});
    for (const Point& seed : Points{{21, 9}, {31, 5}, {41, 8}, {27, 13}, {36, 13}, {47, 14}, {16, 15}})
        p.Disc(seed.x, y + seed.y, 2, "#fff8e0", 1.3);
}
void Layer(Pen& p, double y, double height, double half, Colour light, Colour dark) {
    // The corner radius is half the height, so the ends are fully round. The outline is the dark
    // colour mixed halfway to black.
    p.Rect(kMiddle - half, y, 2 * half, height, Lin({{0, light}, {1, dark}}, kDown), height / 2,
           {.stroke = Mix(dark, "#000000", .5), .strokeWidth = 1.2});
}
void BunBottom(Pen& p, double y) { Layer(p, y, 11, 25, kBun[3], kBun[1]); }
void Patty(Pen& p, double y) { Layer(p, y, 9, 27, "#9a5636", "#4a2014"); }

void Burger(Pen& p) {
    p.Disc(34, 57, 28, kNight, 5, {.fillOpacity = .45});
    // Built from the bottom up, since each layer has to overlap the one below: the bun begins at
    // 46, the patty reaches to 47, and the upper bun ends at 29 over the layer that begins at 27.
    BunBottom(p, 46);
    Patty(p, 38);
    p.Poly({{7, 37}, {57, 37}, {50, 40}, {44, 46}, {37, 40}, {26, 40}, {20, 44}, {15, 40}}, "#ffc62e");
    Layer(p, 32, 6, 27, "#ff7a60", "#b8302a");
    Layer(p, 27, 7, 29, "#b0ec6c", "#4a9a3a");
    BunTop(p, 6);
}

void BurgerRecipe(Pen& p) {
    Turned(p, 5, [&] {
        const Points sheet{{-23, -28}, {20, -28}, {22, -10}, {21, 28}, {2, 27}, {-22, 29}, {-23, 4}};
        p.Shadow(sheet, 3);
        p.Poly(sheet, Lin({{0, kPaper[4]}, {.6, kPaper[3]}, {1, kPaper[1]}}));
        // The third line stops at 2 instead of 15, like the last line of a text.
        for (const double y : {6., 12., 18.}) p.Line({{-16, y}, {y == 18 ? 2. : 15., y}}, "#6a4a2c", 2, .75, true);
        // A stain: the strong ring marks its edge, and the weak disc fills it.
        p.Disc(11, 16, 12, {}, 0, {.stroke = "#8a4a1c", .strokeWidth = 3, .strokeOpacity = .45});
        p.Disc(11, 16, 11, "#8a4a1c", 0, {.fillOpacity = .18});
    });
    // Outside the turn, so the burger stays upright. At .48 its field is about 31 wide.
    p.Use(Burger, 15, 5, .48);
}

void Buns(Pen& p) {
    p.Disc(34, 56, 28, kNight, 5, {.fillOpacity = .45});
    // The lower half begins at 43 with its pale cut face at 40, while the upper half ends at 34.
    // The gap of 6 keeps the two apart.
    BunBottom(p, 43);
    Layer(p, 40, 6, 24, "#fff4d8", "#e8c48c");
    BunTop(p, 11);
}

void Lettuce(Pen& p) {
    constexpr Tone leaf{"#123a16", "#2c7a30", "#5cb848", "#a0e060", "#ecffb8"};
    const auto head = [&](double x, double y, double r, double turn) {
        Points edge;
        // Forty steps of pi / 20 make a full round. The two waves depend on the point's number and
        // not on chance, so the ragged edge is the same each time. At r 27 it stays between 23.6
        // and 30.4.
        for (int i = 0; i < 40; i++) {
            const double angle = i * std::numbers::pi / 20 + turn,
                         reach = r * (1 + .075 * std::sin(i * 2.5) + .05 * std::sin(i * 4.1));
            edge.push_back({x + reach * std::cos(angle), y + reach * std::sin(angle)});
        }
        p.Poly(edge, Ball(leaf), {.stroke = leaf[0], .strokeWidth = 1.4, .round = true});
    };
    p.Disc(35, 38, 27, kNight, 0, {.fillOpacity = .4});
    // From large to small, so that each head lies on the one before. The turns, in radians, keep
    // the ragged edges from lining up.
    head(32, 33, 27, 0), head(28, 36, 20, 1), head(35, 30, 14, 2);
    for (const Steps& rib :
         {Steps{{'M', 32, 58}, {'C', 30, 44, 34, 36, 37, 24}}, Steps{{'M', 32, 46}, {'C', 24, 42, 20, 36, 18, 28}},
          Steps{{'M', 34, 42}, {'C', 42, 40, 46, 36, 49, 30}}})
        p.Path(rib, {}, {.stroke = leaf[4], .strokeWidth = 1.8, .strokeOpacity = .8, .roundCap = true});
}

void RawPatty(Pen& p) {
    p.Disc(34, 42, 28, kNight, 18, {.fillOpacity = .45});
    // The same ellipse as the patty but 6 lower; what stays visible of it is the patty's
    // thickness.
    p.Disc(32, 39, 27, "#3a160e", 18);
    p.Disc(32, 33, 27, Lin({{0, "#c8805a"}, {.5, "#8a4a30"}, {1, "#5a2818"}}), 18,
           {.stroke = "#3a160e", .strokeWidth = 1.2});
    // The clip is one unit smaller than the patty on each side, so the slanting stripes end before
    // its rim. It has to be shut before the steam, which rises above the patty.
    p.Open({.clip = {{'O', 32, 33, 26, 17}}});
    for (const double x : {4., 16., 28., 40.}) p.Line({{x, 52}, {x + 22, 14}}, "#2a0e08", 4, .8, true);
    p.Shut();
    for (const double x : {22., 33., 44.})  // still hot
        p.Path({{'M', x, 15}, {'C', x - 5, 10, x + 5, 8, x, 2}}, {},
               {.stroke = "#ffffff", .strokeWidth = 2.2, .strokeOpacity = .4, .roundCap = true});
}

// A disc half out of its sleeve.
void Record(Pen& p, Colour colour, const char* cover) {
    // One colour gives the whole range of tones for the sleeve, and its lighter tone 3 is used for
    // the record's label.
    const Tone sleeve = ToneOfColour(colour);
    p.Disc(42, 34, 22, kNight, 0, {.fillOpacity = .45});
    p.Disc(39.5, 31.5, 22, Rad({{0, kVinyl[3]}, {.5, kVinyl[1]}, {1, kVinyl[0]}}), 0,
           {.stroke = kVinyl[3], .strokeWidth = 1});
    for (const double r : {19., 16., 13.})
        p.Disc(39.5, 31.5, r, {}, 0, {.stroke = kVinyl[4], .strokeWidth = .8, .strokeOpacity = .5});
    p.Disc(39.5, 31.5, 8, sleeve[3]);
    // The sleeve ends at 41 and the record at 61.5, so nearly half of the record looks out. It
    // must be drawn after the record to cover the rest.
    p.Plate(BoxPts(3, 10, 38, 44, 1), 1.8, sleeve, 3);
    p.Poly({{5, 12}, {28, 12}, {5, 42}}, "#ffffff", {.fillOpacity = .16});
    p.Icon(cover, 22, 32, 29, kWarm, .6);
}

// Returns a closed outline with four points per tooth: two at the full radius, then two at .78 of
// it. Ten teeth at r 27 give 40 points, 9 degrees apart, with the gaps at about 21. No teeth give
// no points.
Points Cog(double x, double y, double r, int teeth) {
    Points points;
    for (int i = 0; i < teeth * 4; i++) {
        const double angle = (i + .5) * std::numbers::pi / (2 * teeth), reach = i % 4 < 2 ? r : r * .78;
        points.push_back({x + reach * std::cos(angle), y + reach * std::sin(angle)});
    }
    return points;
}

// Nobody knows what it was for. The better ones still run.
void Artifact(Pen& p, int grade) {
    static constexpr Colour lights[] = {"#7f93a4", kTeal, "#ffb03a"};
    const Tone& metal = grade == 1 ? p.T("steel") : grade == 2 ? kUi.teal : kUi.amber;
    const Colour light = lights[grade - 1];
    if (grade > 1) p.Disc(32, 32, 34, Glow(light, .5, light));
    // The remainder picks left or right and the half picks above or below: 0 is the upper left
    // corner, 3 the lower right. They come before the large cog, which overlaps them.
    if (grade > 2)
        for (int i = 0; i < 4; i++) p.Plate(Cog(i % 2 ? 52 : 12, i / 2 ? 52 : 12, 9, 7), 1.6, "steel", 2);
    p.Plate(Cog(32, 32, 27, 10), 3, metal, 4);
    p.Ring(32, 32, 17, "hull", 3, 1);
    // The grade stands in the loop's condition, so the lowest grade gets no spokes at all.
    for (int i = 0; i < 6 && grade > 1; i++) {
        const double angle = i * std::numbers::pi / 3;
        // The spokes run from 8 to 14, between the dome of radius 7.5 and the ring at 17.
        p.Line({{32 + 8 * std::cos(angle), 32 + 8 * std::sin(angle)},
                {32 + 14 * std::cos(angle), 32 + 14 * std::sin(angle)}},
               light, 2, .9, true);
    }
    grade == 1 ? p.Pit(32, 32, 8) : p.Dome(32, 32, 7.5, light, 16);
}

void JetEngine(Pen& p) {
    // The engine is drawn lying along the x axis, with the flame at the left and the mouth at the
    // right, and turned as a whole; so all the numbers inside are those of a level engine.
    Turned(p, -35, [&] {
        p.Disc(-24, 0, 22, Glow(kTeal, .7), 11);
        Engine(p, -22, 0, 22, 12);
        p.Tube(-4, -15, 26, 30, "armour", false, 3, 4);
        for (const double x : {2., 9.}) p.Rect(x, -15, 3, 30, p.T("trim")[2]);
        // The mouth's upright radius of 15 is half the tube's height of 30, so it closes the
        // tube's end exactly.
        p.Disc(22, 0, 6, Lin({{0, "#f2f7fa"}, {1, "#384655"}}), 15);
        p.Disc(22.6, 0, 4.2, "#0b1524", 12);
        for (const double y : {-8., -3., 3., 8.}) p.Line({{20, y * .6}, {24.6, y * 1.1}}, "#a9b7c2", 1.3);
    });
}

void PulseDriver(Pen& p) {
    constexpr Colour violet = "#b79cff";
    p.Disc(32, 32, 32, Glow(violet, .6, violet));
    p.Rect(22, 10, 20, 44, Lin({{0, "#5a30b0"}, {.3, "#f4ecff"}, {.55, violet}, {1, "#2a1060"}}, kAcross));
    // The coils come after the glowing rod, to lie around it, and stay between the end caps at 14
    // and 50.
    for (const double y : {17., 25.5, 34., 42.5}) p.Tube(15, y, 34, 5, "brass", true, 2, 1);
    // The rod runs from 10 to 54, so both of its ends lie hidden under the caps.
    for (const double y : {4., 50.}) p.Plate(BoxPts(12, y, 40, 10, 3), 2.2, "steel", 3);
    for (const double y : {9., 55.}) p.Lamp(32, y, violet, 1.8, 6);
}

void BottleCap(Pen& p) {
    Points crimped;
    // The 42 points lie in turn at 27 and 24, which makes 21 crimps. Their number has to stay
    // even, or two equal points would meet where the outline closes; the angle's divisor is half
    // of it.
    for (int i = 0; i < 42; i++) {
        const double angle = i * std::numbers::pi / 21, reach = i % 2 ? 27 : 24;
        crimped.push_back({32 + reach * std::cos(angle), 31 + reach * std::sin(angle)});
    }
    p.Plate(crimped, 3.4, kUi.amber, 4);
    p.Ring(32, 31, 18.5, kUi.red, 2.4, 0);
    Star(p, 32, 31.5, 12, "#fff2cc");
}

void CreditCard(Pen& p) {
    Turned(p, -14, [&] {
        const Points card = BoxPts(-29, -19, 58, 38, 4);
        p.Plate(card, 1.8, kUi.teal, 4, 0, Lin({{0, "#4fe9e6"}, {.5, "#128d99"}, {1, "#063743"}}));
        p.Rect(-28, -12.5, 56, 7, kNight, 0, {.fillOpacity = .75});
        p.Plate(BoxPts(-23, 0, 12, 10, 2), 1.4, "brass", 0);
        // Three groups of three digits. Digits leave gaps of 1 and groups gaps of 2.6, and the
        // last one ends at 22.4, well within the card's 29.
        for (int group = 0; group < 3; group++)
            for (int digit = 0; digit < 3; digit++)
                p.Rect(-5 + group * 10 + digit * 2.8, 3, 1.8, 4, "#ffffff", .6, {.fillOpacity = .9});
        p.Rect(-5, 10.5, 18, 2, "#ffffff", 1, {.fillOpacity = .5});
    });
}

void UpgradeKit(Pen& p) {
    // The wrench comes first, so that the box hides its lower end and it seems to stick out.
    Turned(p, 38, [&] { p.Icon("wrench", -2, -13, 42, Lin({{0, "#ffffff"}, {1, "#7f93a4"}}, kDown), .6); });
    p.Plate(BoxPts(4, 28, 56, 31, 5), 3, kUi.amber, 4);
    // The lid reaches from 24 to 34 and overlaps the box, which begins at 28. The locks below run
    // from 30 to 39 and so bridge the lid's lower edge.
    p.Plate(BoxPts(4, 24, 56, 10, 3), 2.2, kUi.amber, 1, .2);
    for (const double x : {10., 47.}) p.Plate(BoxPts(x, 30, 7, 9, 1.5), 1.4, "steel", 1);
    p.Icon("chevron-double-up", 32, 46, 27, "#4a2404", 0);
}

void RaidTicket(Pen& p) {
    Turned(p, -16, [&] {
        // The outline has notches at x -10 above and below, and at y 0 on both short sides. The
        // line at x -10 joins the first two and marks where the stub tears off.
        const Points ticket{{-30, -17}, {-13, -17}, {-10, -14}, {-7, -17}, {30, -17}, {30, -5}, {26, 0},  {30, 5},
                            {30, 17},   {-7, 17},   {-10, 14},  {-13, 17}, {-30, 17}, {-30, 5}, {-26, 0}, {-30, -5}};
        p.Plate(ticket, 1.8, kUi.red, 4);
        p.Line({{-10, -11}, {-10, 12}}, "#ffffff", 1.6, .7);
        for (const double y : {-8., 0., 8.}) p.Rect(-22, y - 1.5, 7, 3, "#ffffff", 1, {.fillOpacity = .75});
        p.Disc(10, 0, 13.5, "#1a0620");
        Show(p, "worm-hole", 10, 0, .13);
    });
}

struct Find {
    const char* name;
    // A plain function pointer, so a lambda in the table can't capture anything; that is why the
    // colours, signs and grades are written out inside each one. In return the whole table is
    // constant.
    void (*draw)(Pen&);
};
// clang-format off
constexpr Find kFinds[] = {
    {"icon_item_mon_eye_01", Eye}, {"icon_item_mon_brain_01", Brain}, {"icon_item_mon_nerve_01", Nerve}, {"icon_item_mon_flesh_01", Flesh},
    {"icon_item_wanted_01", Poster}, {"icon_item_cross_01", Cross}, {"icon_item_catbible_01", CatBible}, {"icon_item_catfood_01", CatCan},
    {"icon_item_bible_01", [](Pen& p) { Book(p, {"#0a1c34", "#163c68", "#2c6aa0", "#5fa4d8", "#c8ecff"}, "earth"); }},
    {"icon_item_baggage_01", Suitcase}, {"icon_item_whiskey_01", Whiskey},
    {"icon_item_burger_00", BurgerRecipe}, {"icon_item_burger_01", Buns}, {"icon_item_burger_02", Lettuce}, {"icon_item_burger_03", RawPatty},
    {"icon_item_burger_04", Burger},
    {"icon_item_lp_01", [](Pen& p) { Record(p, "#1fa5ad", "weather-night"); }}, {"icon_item_lp_02", [](Pen& p) { Record(p, "#2f9a5a", "headphones"); }},
    {"icon_item_lp_03", [](Pen& p) { Record(p, "#3a78d0", "star"); }}, {"icon_item_lp_04", [](Pen& p) { Record(p, "#8a5ad8", "ghost"); }},
    {"icon_item_lp_05", [](Pen& p) { Record(p, "#e08a24", "rewind"); }}, {"icon_item_lp_06", [](Pen& p) { Record(p, "#d02d4c", "rocket"); }},
    {"icon_item_mechanical_artifact_01", [](Pen& p) { Artifact(p, 1); }}, {"icon_item_mechanical_artifact_02", [](Pen& p) { Artifact(p, 2); }},
    {"icon_item_mechanical_artifact_03", [](Pen& p) { Artifact(p, 3); }},
    {"icon_item_jet_engine_01", JetEngine}, {"icon_item_pulse_driver_01", PulseDriver}, {"icon_item_bottlecap_01", BottleCap},
    {"icon_item_craditcard_01", CreditCard}, {"icon_item_upgradekit_01", UpgradeKit}, {"icon_raid_ticket_01", RaidTicket},
};
// clang-format on

std::vector<Picture> Drawn() {
    std::vector<Picture> pictures;
    // Each entry becomes a picture of one field, in the table's order, under the name given there.
    // A new find needs no more than its drawing and a line in the table.
    for (const Find& find : kFinds) pictures.emplace_back(find.name, kItemField, kItemField, find.draw);
    return pictures;
}
const Pictures finds(Drawn());

}  // namespace
