// Rooms in which people talk: the wall behind them, a window, lamps. Calm, because texts and faces stand before them.
#include <cmath>

#include "people/People.h"
#include "space/Noise.h"

namespace {

constexpr double W = 1280, H = 720;

struct Place {
    const char* name;
    Tone wall;
    Colour lamps;
    enum { Windows, Shelves, Pipes, Arches, Screens } kind;
};

constexpr Tone Steel{"#060e1a", "#0f2036", "#1d3853", "#34587a", "#7fa6c4"},
    Rust{"#140c0c", "#2c1a18", "#4c2e26", "#74493a", "#b88a6a"},
    Plum{"#0c0816", "#1e1430", "#35234e", "#553a78", "#a184c8"}, Moss{"#06110e", "#10251f", "#1e4036", "#346454",
                                                                      "#7ab49c"},
    Wood{"#120c08", "#2a1c12", "#4a3220", "#725034", "#b8906a"};

const Place Table[] = {{"place-bridge", Steel, Teal, Place::Windows},        {"place-workshop", Rust, "#ffb84a",
    Place::Pipes},
                       {"place-market", Plum, "#c07aff", Place::Shelves},    {"place-laboratory", Moss, "#5fe08a",
                           Place::Screens},
                       {"place-bar", Wood, "#ff9a5a", Place::Arches},        {"place-hall", Steel, Amber,
                           Place::Arches},
                       {"place-hangar", Steel, "#7fc8ff", Place::Pipes},     {"place-enemy",
                           {"#12060c", "#2a0f1a", "#481c2c", "#702c40", "#c87a84"}, "#ff4a55", Place::Screens}};

void Window(Pen& p, double x, double y, double w, double h, const Place& place, uint32_t seed) {
    const Points frame = BoxPts(x, y, w, h, 26), glass = Inset(p.Plate(frame, 6, place.wall, 6), 6);
    p.Poly(glass, Lin({{0, "#17305a"}, {.6, "#0a1834"}, {1, "#050b1a"}}));
    p.Open({.clip = Along(glass)});
    const Noise noise(seed);
    Random random(seed);
    for (int i = 0; i < 260; i++) {
        const double a = random.Uniform(x, x + w), b = random.Uniform(y, y + h);
        if (random() < (noise.Ridges(a / 160, b / 160, 4) - .35) * 2)
            p.Disc(a, b, random.Uniform(18, 60), Puff(Mix("#1c84a0", "#5b3f92", noise.Hills(a / 200, b / 200, 2))), 0,
                   {.fillOpacity = .3});
    }
    for (int i = 0; i < 50; i++)
        p.Disc(random.Uniform(x, x + w), random.Uniform(y, y + h), random.Choice({.8, 1.1, 1.6}), "#ffffff", 0,
               {.fillOpacity = random.Uniform(.3, .9)});
    p.Poly({{x, y + h}, {x + w * .42, y}, {x + w * .6, y}, {x + w * .18, y + h}}, "#ffffff", {.fillOpacity = .05});
    p.Shut();
    p.Poly(glass, {}, {.stroke = Sunk(), .strokeWidth = 3});
}

void Lamp(Pen& p, double x, double y, double w, Colour c) {
    p.Disc(x + w / 2, y, w * .9, Glow(c, .35), 120);
    p.Rect(x, y - 3, w, 6, Mix(c, "#ffffff", .55), 3);
}

void Furnish(Pen& p, const Place& place) {
    const Tone& t = place.wall;
    switch (place.kind) {
        case Place::Windows:
            for (int i = 0; i < 3; i++) Window(p, 70 + i * 390, 110, 360, 300, place, 3 + i);
            break;
        case Place::Screens:
            Window(p, 440, 110, 400, 260, place, 9);
            for (const double x : {110., 900.})
                for (const double y : {120., 260.}) {
                    p.Well(BoxPts(x, y, 270, 116, 12), "#04101a", 2);
                    Random random(uint32_t(x + y));
                    Points graph;
                    for (int i = 0; i <= 12; i++) graph.push_back({x + 16 + i * 19.8,
                                                                   y + 58 + random.Uniform(-34, 34)});
                    p.Line(graph, place.lamps, 6, .15, true);
                    p.Line(graph, place.lamps, 2, .8, true);
                }
            break;
        case Place::Shelves:
            for (const double y : {120., 250., 380.}) {
                Random random(uint32_t(y) + 1);
                for (double x = 90; x < 1170;) {
                    const double w = random.Uniform(44, 110), h = random.Uniform(44, 100);
                    p.Plate(BoxPts(x, y + 104 - h, w, h, 6), 3, ToneOfColour(Mix(t[3],
                        random.Choice({Colour("#b9783f"), Colour("#4c86b0"), Colour("#8a5ad0"), Colour("#5a8a5a")}),
                        .45)), 3);
                    if (random() < .4)
                        p.Lamp(x + w / 2, y + 104 - h / 2, random.Choice({place.lamps, Colour(Teal)}), 3, 6);
                    x += w + random.Uniform(8, 26);
                }
                p.Plate(BoxPts(70, y + 104, 1140, 14, 4), 3, t, 5);
            }
            break;
        case Place::Pipes:
            for (const double y : {100., 132., 420.}) p.Tube(0, y, W, 22, t, false, 0, 6);
            for (const double x : {150., 210., 1050.}) p.Tube(x, 0, 26, 460, t, true, 0, 6);
            for (const double x : {330., 560., 790.}) {
                p.Ring(x + 70, 280, 92, t, 12, 6);
                p.Pit(x + 70, 280, 70, "#060c16");
                for (int i = 0; i < 6; i++) {
                    const double a = i * M_PI / 3;
                    p.Plate({{x + 70 + 14 * std::cos(a - .6), 280 + 14 * std::sin(a - .6)},
                             {x + 70 + 64 * std::cos(a - .2), 280 + 64 * std::sin(a - .2)},
                             {x + 70 + 64 * std::cos(a + .3), 280 + 64 * std::sin(a + .3)}}, 2, t, 3);
                }
            }
            break;
        case Place::Arches:
            for (int i = 0; i < 4; i++) {
                const double x = 60 + i * 300;
                p.Plate({{x, 470}, {x, 190}, {x + 70, 100}, {x + 190, 100}, {x + 260, 190}, {x + 260, 470}}, 8, t, 6);
                const Points inner{{x + 26, 470}, {x + 26, 200}, {x + 80, 130}, {x + 180, 130}, {x + 234, 200},
                                   {x + 234, 470}};
                p.Poly(inner, Lin({{0, Mix(t[1], place.lamps, .22)}, {1, t[0]}}, {0, 0, 0, 1}),
                       {.stroke = Sunk(), .strokeWidth = 3});
                p.Disc(x + 130, 180, 90, Glow(place.lamps, .5));
                p.Disc(x + 130, 180, 9, Mix(place.lamps, "#ffffff", .6));
            }
            break;
    }
}

void Room(Pen& p, const Place& place) {
    const Tone& t = place.wall;
    p.Rect(0, 0, W, H, Lin({{0, t[3]}, {.45, t[2]}, {1, t[0]}}));
    p.Panels(0, 0, W, 480, 7, 120, .55);
    Furnish(p, place);
    // The floor runs towards the wall.
    p.Poly({{0, 480}, {W, 480}, {W, H}, {0, H}}, Lin({{0, t[1]}, {1, t[2]}}, {0, 0, 0, 1}));
    for (int i = -9; i <= 9; i++) p.Line({{640 + i * 86, 480}, {640 + i * 260, H}}, "#000814", 2, .4);
    for (const double y : {506., 546., 608., 690.}) p.Line({{0, y}, {W, y}}, "#000814", 2, .35);
    p.Plate(BoxPts(-10, 468, W + 20, 16), 4, t, 6);
    for (const double x : {150., 540., 930.}) Lamp(p, x, 56, 200, place.lamps);
    // Light from the upper left, dusk in the corners
    p.Rect(0, 0, W, H, Rad({{0, "#fff1d6", .16}, {.5, "#fff1d6", .02}, {1, "#02060f", .5}}, {200, 60, 1400}, true));
    p.Rect(0, 0, W, H, Lin({{0, "#02060f", 0}, {.55, "#02060f", .1}, {1, "#02060f", .75}}, {0, 0, 0, 1}));
}

std::vector<Picture> Places() {
    std::vector<Picture> pictures;
    for (const Place& place : Table) pictures.push_back(Picture(place.name, W, H,
                                                                [&place](Pen& p) { Room(p, place);
                                                                }).Density(1).Alone("jpg"));
    return pictures;
}
const Pictures places(Places());

}  // namespace
