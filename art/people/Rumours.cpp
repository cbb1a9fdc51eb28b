// What is whispered on the black market, one picture for each rumour.
#include <cmath>

#include "Craft.h"
#include "parts/Fittings.h"
#include "people/People.h"

namespace {

// Draws six small scenes of 320 x 200, mostly put together from pictures that are fetched by name,
// such as rooms, planets and a portrait, with shapes of their own on top. Scenes are painted from
// back to front: a backdrop from Space or Inside or one of their own, usually a glow, then the
// subject. Rumours wraps them all in the same clip and darkened rim and numbers them by their
// place in its list.
constexpr double kW = 320, kH = 200;

// The mist is made of sixteen large discs that fade from .16 to nothing, so it thickens where they
// overlap. The same seed gives the same sky.
void Space(Pen& p, Colour mist, uint32_t seed) {
    p.Rect(0, 0, kW, kH, Lin({{0, "#14204a"}, {1, "#050814"}}));
    Random random(seed);
    for (int i = 0; i < 16; i++)
        p.Disc(random.Uniform(0, kW), random.Uniform(0, kH), random.Uniform(40, 100),
               Rad({{0, mist, .16}, {1, mist, 0}}));
    for (int i = 0; i < 70; i++)
        p.Disc(random.Uniform(0, kW), random.Uniform(0, kH), random.Choice({.5, .8, 1.3}), "#ffffff", 0,
               {.fillOpacity = random.Uniform(.3, .9)});
}

// A room behind somebody, its middle in view.
void Inside(Pen& p, const char* place) { Show(p, place, kW / 2, 90, .34); }

// At scale .42 y becomes 200 - 100.8 + 6 = 105.2, so a portrait of 240 units that starts there
// ends at 206, and its lower edge stays out of view.
void Someone(Pen& p, const char* who, double x, double scale) { Show(p, who, x, kH - 240 * scale + 6, scale); }

void SingingShip(Pen& p) {
    Space(p, "#7a4ac8", 4);
    Show(p, "planet-ice", 285, 190, .9);
    p.Disc(120, 105, 90, Glow("#b79cff", .35, "#b79cff"));
    Fighter(p, 120, 108, 4.6, "hull");
    // The first entry names the type for the whole list, so it has to stay a std::array of
    // doubles.
    for (const auto& [x, y, size] : {std::array{190., 70., 30.}, {222, 48, 24}, {252, 60, 18}, {205, 112, 20}})
        p.Icon("music-note", x, y, size, Mix("#b79cff", "#ffffff", .4), .5);
    // The waves weaken as they widen, with opacities of about .4, .29 and .18. A radius of 100
    // would reach zero.
    for (const double r : {34., 52., 70.})
        p.Path({{'M', 172 + r * .5, 108 - r * .7},
                {'C', 172 + r, 108 - r * .3, 172 + r, 108 + r * .3, 172 + r * .5, 108 + r * .7}},
               {}, {.stroke = "#d0b8ff", .strokeWidth = 2, .strokeOpacity = .6 - r * .006, .roundCap = true});
}

void Cat(Pen& p) {
    Inside(p, "place-market");
    Someone(p, "npc-21", 120, .42);
    // The tins form a pyramid of three, two and one. Upper tins stand midway between lower ones,
    // as 245 is between 228 and 262, and rows lie 35 apart for tins 33 tall.
    for (const auto& [x, y] : {Point{228, 176}, {262, 176}, {296, 176}, {245, 141}, {279, 141}, {262, 106}}) {
        p.Tube(x - 14, y - 15, 28, 33, "brass", true, 3, 2);
        p.Rect(x - 14, y - 8, 28, 17, "#1fa5ad");
        p.Icon("fish", x, y + .5, 18, kWarm, .4);
    }
}

void Shadow(Pen& p) {
    Inside(p, "place-enemy");
    p.Disc(160, 70, 120, Glow("#ff4a55", .5, "#ff4a55"));
    const Steps shape{{'M', 70, 200},
                      {'C', 74, 152, 110, 138, 138, 132},
                      {'C', 122, 108, 122, 44, 160, 40},
                      {'C', 198, 44, 198, 108, 182, 132},
                      {'C', 210, 138, 246, 152, 250, 200},
                      {'Z'}};
    p.Path(shape, Lin({{0, "#2a0a14"}, {1, "#07030a"}}, {0, 0, 0, 1}),
           {.stroke = "#ff6a70", .strokeWidth = 2, .strokeOpacity = .55});
    // The eyes are mirrored about x 160, the middle line of the outline above.
    for (const int side : {-1, 1}) {
        p.Disc(160 + side * 14, 84, 14, Glow("#ff4a55", .7, "#ff4a55"));
        p.Poly({{160 + side * 6, 86}, {160 + side * 21, 79}, {160 + side * 19, 88}}, "#ffd8d0");
    }
}

void Burger(Pen& p) {
    Inside(p, "place-bar");
    p.Disc(160, 110, 120, Glow(kAmber, .5, kAmber));
    p.Disc(160, 172, 98, kNight, 14, {.fillOpacity = .5});
    p.Disc(160, 166, 92, Lin({{0, "#ffffff"}, {1, "#8fa4b4"}}), 13);
    // half is half the width, counted from the middle at 160. Rounding by h / 2 turns the ends
    // into half circles.
    const auto layer = [&](double y, double h, double half, Colour light, Colour dark) {
        p.Rect(160 - half, y, 2 * half, h, Lin({{0, light}, {1, dark}}, {0, 0, 0, 1}), h / 2,
               {.stroke = Mix(dark, "#000000", .5), .strokeWidth = 1.5});
    };
    // The layers are stacked from the bottom up, and the next one hides the upper edge of the one
    // before: this one starts at 140, while its successor reaches down to 144.
    layer(140, 24, 66, "#f0b060", "#a8602a");
    layer(124, 20, 70, "#8a4a30", "#4a2014");
    p.Poly({{92, 122}, {228, 122}, {206, 130}, {190, 142}, {172, 130}, {140, 130}, {124, 138}, {112, 130}}, "#ffc62e");
    layer(112, 12, 72, "#ff7058", "#b02a24");
    layer(101, 13, 76, "#a0e060", "#3f8a34");
    p.Path({{'M', 92, 102}, {'C', 92, 40, 228, 40, 228, 102}, {'C', 200, 108, 120, 108, 92, 102}, {'Z'}},
           Rad({{0, "#ffe0a0"}, {.5, "#eba64c"}, {1, "#a8602a"}}, {.5, .6, .7}, {.3, .2}),
           {.stroke = "#5a3014", .strokeWidth = 1.5});
    for (const auto& [x, y] :
         {Point{126, 76}, {142, 64}, {162, 60}, {180, 70}, {198, 80}, {154, 80}, {172, 88}, {134, 92}})
        p.Disc(x, y, 3.4, "#fff4d0", 2.1);
    p.Text("7", 262, 96, 66, Lin({{0, "#ffffff"}, {1, kAmber}}, {0, 0, 0, 1}), {.at = At::Middle, .shade = .8});
}

void Eden(Pen& p) {
    Space(p, "#2a9a8a", 8);
    p.Disc(160, 110, 130, Glow("#8af0c0", .3, "#8af0c0"));
    const Points rock{{60, 128},  {84, 120},  {236, 120}, {262, 128}, {226, 156},
                      {196, 166}, {172, 190}, {146, 170}, {104, 160}};
    p.Plate(rock, 5, Tone{"#141a28", "#2c3a4c", "#4c5d70", "#7a8c9c", "#c0d0d8"}, 5);
    p.Disc(161, 124, 96, Lin({{0, "#7fd070"}, {1, "#2c6a3e"}}, {0, 0, 0, 1}), 12);
    // The size also picks the kind of tree: 42 and 36 become pines, 60, 54 and 46 broad trees.
    // Enlarging a pine past 44 thus changes its shape.
    for (const auto& [x, y, size] :
         {std::array{100., 104., 42.}, {128, 92, 60}, {196, 96, 54}, {224, 108, 36}, {164, 100, 46}})
        p.Icon(size > 44 ? "tree" : "pine-tree", x, y, size, Lin({{0, "#c8f890"}, {1, "#2f8a4a"}}, {0, 0, 0, 1}), .5);
    // The path is left open, so the rim is stroked along the curve and not across the ground,
    // while the fill closes by itself. It follows the trees to lay its sheen over them.
    p.Path({{'M', 62, 126}, {'C', 66, 18, 256, 18, 260, 126}},
           Lin({{0, "#d8fff4", .3}, {.5, "#d8fff4", .04}, {1, "#d8fff4", .12}}, {0, 0, 1, 1}),
           {.stroke = "#d8fff4", .strokeWidth = 2.5, .strokeOpacity = .75});
    for (const auto& [x, y] : {Point{150, 58}, {184, 66}, {120, 70}})
        p.Disc(x, y, 2.4, kAmber), p.Disc(x - 2, y - 2, 1.8, "#ffffff", 1.2);
}

void Archives(Pen& p) {
    p.Rect(0, 0, kW, kH, Lin({{0, "#2a2018"}, {1, "#0c0a10"}}));
    Random random(11);
    const Colour backs[] = {"#8a3a34", "#2f5a8a", "#4a7a4a", "#a87a34", "#5a4a8a", "#7a8c9c"};
    // A shelf and its board take 64 units and the rows lie 66 apart, so the last board ends at
    // 200, the lower edge.
    for (const double y : {4., 70., 136.}) {
        for (double x = 6; x < kW - 10;) {
            const double w = random.Uniform(8, 18), h = random.Uniform(38, 54);
            const Colour back = Mix(random.Choice(backs), "#1a1210", .35);
            p.Plate(BoxPts(x, y + 56 - h, w, h, 1.5), 1.5, ToneOfColour(back), 1);
            p.Rect(x + 2, y + 64 - h, w - 4, 2, kAmber, 0, {.fillOpacity = .6});
            // About one book in eight is followed by a gap of 14, as if some were missing.
            x += w + (random() < .12 ? 14 : 1);
        }
        p.Plate(BoxPts(0, y + 56, kW, 8), 2, Tone{"#1a100a", "#3c2616", "#6a4628", "#98683e", "#d8a878"}, 4);
    }
    p.Disc(160, 104, 120, Glow(kTeal, .75, kTeal));
    p.Icon("book-open-variant", 160, 108, 118, Lin({{0, "#ffffff"}, {1, "#7fe8e6"}}, {0, 0, 0, 1}), .7);
}

std::vector<Picture> Rumours() {
    std::vector<Picture> pictures;
    // The position in this list makes the name, from "rumor-01" to "rumor-06", so a new scene
    // belongs at the end, or the later ones are renamed.
    for (void (*draw)(Pen&) : {SingingShip, Cat, Shadow, Burger, Eden, Archives})
        pictures.push_back(
            Picture("rumor-0" + std::to_string(pictures.size() + 1), kW, kH,
                    [draw](Pen& p) {
                        // Mist and rooms reach beyond the frame: a room at .34 measures about 435
                        // x 245. The clip cuts them off there.
                        p.Open({.clip = Along(BoxPts(0, 0, kW, kH))});
                        draw(p);
                        // The rim is darkened after the scene, so it lies over everything in it.
                        p.Rect(0, 0, kW, kH, Rad({{0, kNight, 0}, {.6, kNight, 0}, {1, kNight, .6}}, {.5, .5, .75}));
                        p.Shut();
                    })
                .Density(1.5)
                .Margin(0));
    return pictures;
}

// The scenes show pictures that are defined in other files, and C++ does not fix the order in
// which files are initialised, so no scene may be drawn while this object is built.
const Pictures rumours(Rumours());

}  // namespace
