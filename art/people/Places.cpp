// Rooms in which people talk. What matters hangs in the upper half, since texts and faces stand before the rest.
#include <cmath>

#include "parts/Fittings.h"
#include "people/People.h"
#include "space/Noise.h"

namespace {

// Draws eight rooms of 1280 x 720, described in a table by name, shades, lamp colour and a
// function that furnishes them. Room records the wall with its furniture once, shows it, and shows
// it again upside down in the floor; then come the skirting, the ceiling, the light and last the
// dark things in front. A furnishing function therefore works on the wall, in picture coordinates,
// and what stands on the ground has to reach down to kFloor. Scattered details come from
// generators with fixed seeds, so the order of the random calls decides how a room looks.
constexpr double kW = 1280, kH = 720, kFloor = 480;

// The wall's shades run from dark at 0 to light at 4, and much of the furniture is plated with
// them too. furnish is handed the place itself, so a room takes its colours from the table and not
// from its own code.
struct Place {
    const char* name;
    Tone wall;
    Colour lamps;
    void (*furnish)(Pen&, const Place&);
};

constexpr Tone kSteel{"#060e1a", "#0f2036", "#1d3853", "#34587a", "#7fa6c4"},
    kRust{"#140c0c", "#2c1a18", "#4c2e26", "#74493a", "#b88a6a"},
    kPlum{"#0c0816", "#1e1430", "#35234e", "#553a78", "#a184c8"},
    kMoss{"#06110e", "#10251f", "#1e4036", "#346454", "#7ab49c"},
    kWood{"#120c08", "#2a1c12", "#4a3220", "#725034", "#b8906a"},
    kBlood{"#12060c", "#2a0f1a", "#481c2c", "#702c40", "#c87a84"};

// A thing's own colour, seen in the light of the room.
Tone Within(const Place& place, const Colour& colour, double own = .45) {
    // own is the weight of the thing's colour against the wall's shade 3: at .8 the banners in
    // Hall keep most of their colour, while at the usual .45 a crate takes on more of the wall.
    return ToneOfColour(Mix(place.wall[3], colour, own));
}

// A drawing that is shown more than once.
class Painting {
public:
    // The group gathers what draw paints on a layer of its own, and popping it hands over a
    // pattern that this object has to destroy. draw runs here and not later, so what it captures
    // needs to live only until the constructor returns.
    Painting(Pen& p, const std::function<void()>& draw) : cr(p.cr) {
        cairo_push_group(cr);
        draw();
        pattern = cairo_pop_group(cr);
    }
    ~Painting() { cairo_pattern_destroy(pattern); }
    // Cairo ties a source to the transformation in force when it is set, so a shift or flip made
    // before this call moves the whole drawing. Floor relies on that for its mirror image.
    void Show() const {
        cairo_set_source(cr, pattern);
        cairo_paint(cr);
    }

private:
    cairo_t* cr;
    cairo_pattern_t* pattern;
};

// Space, and before it a view that several windows may share.
void Window(Pen& p, double x, double y, double w, double h, const Place& place, uint32_t seed,
            const std::function<void()>& view) {
    const Points frame = BoxPts(x, y, w, h, 26), glass = Inset(p.Plate(frame, 6, place.wall, 6), 6);
    p.Poly(glass, Lin({{0, "#17305a"}, {.6, "#0a1834"}, {1, "#050b1a"}}));
    p.Open({.clip = Along(glass)});
    const Noise noise(seed);
    Random random(seed);
    for (int i = 0; i < 260; i++) {
        const double a = random.Uniform(x, x + w), b = random.Uniform(y, y + h);
        // A ridge value of .35 or less leaves no chance of a puff, .6 gives a limit of .5, and
        // from .85 on the limit is 1 or more. So the mist gathers along the ridges instead of
        // spreading evenly.
        if (random() < (noise.Ridges(a / 160, b / 160, 4) - .35) * 2)
            p.Disc(a, b, random.Uniform(18, 60), Puff(Mix("#1c84a0", "#5b3f92", noise.Hills(a / 200, b / 200, 2))), 0,
                   {.fillOpacity = .3});
    }
    for (int i = 0; i < 60; i++)
        p.Disc(random.Uniform(x, x + w), random.Uniform(y, y + h), random.Choice({.8, 1.1, 1.6}), "#ffffff", 0,
               {.fillOpacity = random.Uniform(.3, .9)});
    // The view is painted in picture coordinates inside the clip, over the stars and under the
    // pale streak on the glass. Windows that get the same view thus show different parts of it.
    view();
    p.Poly({{x, y + h}, {x + w * .42, y}, {x + w * .6, y}, {x + w * .18, y + h}}, "#ffffff", {.fillOpacity = .05});
    p.Shut();
    // This comes after Shut, as the clip to the glass would cut away the outer half of the line.
    p.Poly(glass, {}, {.stroke = Sunk(), .strokeWidth = 3});
}

// The curve has thirteen points, from 14 inside the left edge to 14 inside the right. Below it
// stand eight bars in columns of (w - 28) / 8, less a gap of 4: at w 272 a column is 30.5 wide and
// its bar 26.5. Keep h above 15, or the upper limit of the bar heights, h * .2, falls below the
// lower one of 3.
void Screen(Pen& p, double x, double y, double w, double h, const Colour& light, uint32_t seed) {
    p.Well(BoxPts(x, y, w, h, 10), "#04101a", 2);
    p.Rect(x + 4, y + 4, w - 8, h - 8, Lin({{0, light, .16}, {1, light, .03}}, {0, 0, 0, 1}), 4);
    Random random(seed);
    Points graph;
    for (int i = 0; i <= 12; i++) graph.push_back({x + 14 + i * (w - 28) / 12, y + h * random.Uniform(.24, .62)});
    // The same curve twice, first wide and faint, then thin and bright, looks like a glowing line.
    p.Line(graph, light, 6, .15, true);
    p.Line(graph, light, 2, .8, true);
    for (int i = 0; i < 8; i++) {
        const double tall = random.Uniform(3, h * .2);
        p.Rect(x + 14 + i * (w - 28) / 8, y + h - 9 - tall, (w - 28) / 8 - 4, tall, light, 1, {.fillOpacity = .45});
    }
}

// The body ends at kFloor so that it meets its own reflection. The seed changes just the curve and
// bars on the screen.
void Desk(Pen& p, double x, double w, const Place& place, uint32_t seed) {
    p.Plate({{x + 18, 404}, {x + w - 18, 404}, {x + w, 426}, {x + w, kFloor}, {x, kFloor}, {x, 426}}, 5, place.wall, 6,
            .1);
    Screen(p, x + 24, 416, w - 48, 44, place.lamps, seed);
}

// The cord starts at 40 because the ceiling, which Room adds later, reaches down to 50 between x
// 60 and 1220 and hides its upper end.
void Lantern(Pen& p, double x, double y, const Place& place) {
    p.Line({{x, 40}, {x, y - 16}}, place.wall[0], 3);
    p.Disc(x, y, 120, Glow(place.lamps, .4));
    p.Plate({{x - 10, y - 18}, {x + 10, y - 18}, {x + 24, y}, {x - 24, y}}, 3, place.wall, 3);
    p.Disc(x, y + 2, 15, Mix(place.lamps, "#ffffff", .65), 5);
}

// An arch is 260 wide with its middle at x + 130, and its opening runs from x + 26 to x + 234. Bar
// fits its shelves and Hall its banners to these measures.
void Arch(Pen& p, double x, const Place& place) {
    p.Plate({{x, kFloor}, {x, 190}, {x + 70, 100}, {x + 190, 100}, {x + 260, 190}, {x + 260, kFloor}}, 8, place.wall,
            6);
    p.Poly({{x + 26, kFloor}, {x + 26, 200}, {x + 80, 130}, {x + 180, 130}, {x + 234, 200}, {x + 234, kFloor}},
           Lin({{0, Mix(place.wall[1], place.lamps, .22)}, {1, place.wall[0]}}, {0, 0, 0, 1}),
           {.stroke = Sunk(), .strokeWidth = 3});
}

void Fan(Pen& p, double x, double y, double r, const Tone& tone) {
    p.Ring(x, y, r, tone, r * .13, 6);
    p.Pit(x, y, r * .76, "#060c16");
    // A blade is given in parts of r. Its farthest corner, at .7 and -.28, lies about .75 r from
    // the middle, just inside the pit of .76 r.
    Around(x, y, 6, .2, [&](const Spoke& at, double) {
        p.Plate(Bent(at, {{r * .14, -r * .1}, {r * .7, -r * .28}, {r * .7, r * .1}}), 2, tone, 3);
    });
    p.Ring(x, y, r * .16, tone, 3, 2);
}

// ---- The rooms

void Bridge(Pen& p, const Place& place) {
    const Painting view(p, [&] {
        Show(p, "sun-light", 210, 176, .5);
        Show(p, "planet-ocean", 690, 800, 6.4);
        Show(p, "planet-moon-far", 1080, 170, .8);
    });
    // A step of 390 and a width of 360 leave bars of 30 between the windows, behind which the
    // shared view runs on. Seeds 3 to 5 give the windows different mist and stars.
    for (int i = 0; i < 3; i++) Window(p, 70 + i * 390, 96, 360, 270, place, 3 + i, [&] { view.Show(); });
    for (const double x : {90., 480., 870.}) Desk(p, x, 320, place, uint32_t(x));
}

void Workshop(Pen& p, const Place& place) {
    for (const double y : {98., 126.}) p.Tube(0, y, kW, 20, place.wall, false, 0, 6);
    for (const double x : {60., 1196.}) p.Tube(x, 0, 26, kFloor, place.wall, true, 0, 6);
    Fan(p, 665, 270, 72, place.wall);
    // What is being mended hangs from a crane, beside whoever stands in the middle.
    for (const double x : {920., 1100.}) p.Line({{x, 140}, {x, 214}}, place.wall[0], 5);
    // The beam covers the upper ends of the cables, which start at 140, so it has to follow them.
    // Its middle is at 890 + 120 = 1010, where the ship hangs.
    p.Plate(BoxPts(890, 136, 240, 20, 4), 4, Within(place, "#e9a23b", .6), 5);
    Show(p, "interceptor_natter_01", 1010, 262, 4.4);
    // Tools on their board
    p.Well(BoxPts(130, 180, 270, 170, 12), place.wall[0], 2);
    for (int i = 0; const char* tool : {"wrench", "screwdriver", "ruler", "magnet", "engine", "flashlight"}) {
        // The tools fill rows of three: number 4, the engine, lands at 180 + 84 = 264 and 224 + 80
        // = 304. A seventh would open a row at 384, below the board, which ends at 350.
        p.Icon(tool, 180 + i % 3 * 84, 224 + i / 3 * 80, 58, place.wall[4]);
        i++;
    }
    for (const double x : {120., 216., 880.}) Crate(p, x, 400, 88, 80, Within(place, "#b9783f"));
    // The height is what remains down to the floor, here 92 and 80, so tanks that start at
    // different heights stand level.
    for (const auto& [x, y] : {std::pair{1000., 388.}, {1060., 400.}})
        Tank(p, x, y, 48, kFloor - y, Within(place, "#e9a23b"), 2);
}

void Market(Pen& p, const Place& place) {
    // The rows lie 126 apart, which is also the height of their dark backs, so the backs join
    // without a gap. The last board covers 466 to 480 and ends right at the floor.
    for (const double y : {110., 236., 362.}) {
        p.Rect(70, y - 22, 1140, 126, Lin({{0, "#000814", .5}, {1, "#000814", .15}}, {0, 0, 0, 1}));
        Random random(uint32_t(y) + 1);
        for (double x = 90; x < 1110;) {
            // The top follows from the height, so goods between 46 and 98 tall all stand on the
            // board at y + 104.
            const double w = random.Uniform(50, 104), h = random.Uniform(46, 98), top = y + 104 - h;
            const Tone tone = Within(place,
                                     random.Choice({Colour("#b9783f"), Colour("#4c86b0"), Colour("#8a5ad0"),
                                                    Colour("#5a8a5a"), Colour("#c9a23a")}),
                                     .55);
            // Both 0 and 1 mean a crate, with and without the last argument set. The last kind
            // draws one more random number for its lamp, so changing what a branch draws
            // rearranges the goods after it in that row.
            const int kind = random.Below(5);
            if (kind < 2) Crate(p, x, top, w, h, tone, kind == 0);
            else if (kind == 2) Tank(p, x, top, w * .6, h, tone, 2);
            else if (kind == 3) {  // something under glass
                p.Disc(x + w / 2, top + h / 2, h * .9, Glow(place.lamps, .4));
                p.Poly(BoxPts(x, top, w, h, 8), Lin({{0, "#ffffff", .3}, {.4, place.lamps, .18}, {1, place.lamps, .4}}),
                       {.stroke = "#ffffff", .strokeOpacity = .4});
                p.Dome(x + w / 2, top + h * .55, h * .24, place.lamps, h * .6);
                p.Plate(BoxPts(x - 3, y + 94, w + 6, 10, 2), 2, tone, 2);
            } else {
                p.Plate(BoxPts(x, top, w, h, 8), 4, tone, 3);
                p.Well(BoxPts(x + 10, top + 10, w - 20, h * .4, 4), "#04101a");
                p.Lamp(x + w / 2, top + h * .75, random.Choice({place.lamps, Colour(kTeal)}), 3, 6);
            }
            // A tank takes up just .6 of w, so the step must shrink with it, or a hole would
            // follow.
            x += (kind == 2 ? w * .6 : w) + random.Uniform(8, 24);
        }
        p.Plate(BoxPts(70, y + 104, 1140, 14, 4), 3, place.wall, 5);
    }
}

void Laboratory(Pen& p, const Place& place) {
    Window(p, 440, 96, 400, 250, place, 9, [&] { Show(p, "planet-moon", 690, 396, 2); });
    // Something grows in them.
    for (const double x : {100., 250., 930., 1080.}) {
        p.Disc(x + 50, 270, 190, Glow(place.lamps, .25));
        p.Rect(x, 120, 100, 320,
               Lin({{0, Mix(place.lamps, "#04141a", .75)},
                    {.25, Mix(place.lamps, "#ffffff", .35)},
                    {.5, Mix(place.lamps, "#06302a", .35)},
                    {1, Mix(place.lamps, "#04141a", .8)}},
                   {0, 0, 1, 0}),
               14, {.fillOpacity = .85});
        Random random(uint32_t(x) + 2);
        // The discs climb by 34 and shrink by 4, from radius 26 at y 330 to 14 at y 228, so the
        // growth tapers upwards.
        for (int i = 0; i < 4; i++)
            p.Disc(x + random.Uniform(34, 66), 330 - i * 34, 26 - i * 4, "#0b3a30", 0, {.fillOpacity = .7});
        for (int i = 0; i < 16; i++)
            p.Disc(x + random.Uniform(12, 88), random.Uniform(130, 430), random.Uniform(1.5, 5), "#ffffff", 0,
                   {.fillOpacity = .35});
        // The caps come last and stand out by 12 on either side. They cover 100 to 134 and 424 to
        // 458, and with that the rounded ends of the tube at 120 and 440.
        for (const double y : {100., 424.}) p.Plate(BoxPts(x - 12, y, 124, 34, 8), 5, place.wall, 5);
    }
    Desk(p, 470, 340, place, 5);
}

void Bar(Pen& p, const Place& place) {
    for (int i = 0; i < 4; i++) {
        const double x = 60 + i * 300;
        Arch(p, x, place);
        Random random(uint32_t(i) + 5);
        for (const double y : {236., 322., 408.}) {
            // The steps of 22 to 34 exceed the greatest width of 18, so bottles do not touch. The
            // last one starts before x + 206 and ends before x + 224, still on the shelf, which
            // reaches x + 232.
            for (double at = x + 42; at < x + 206; at += random.Uniform(22, 34)) {
                const double tall = random.Uniform(34, 58), wide = random.Uniform(12, 18);
                const Colour glass = random.Choice(
                    {Colour("#e3a765"), Colour("#5fe08a"), Colour("#c0405a"), Colour("#4fb3c9"), Colour("#ffd68b")});
                const Paint shine =
                    Lin({{0, Mix(glass, "#ffffff", .5)}, {.4, glass}, {1, Mix(glass, "#04101e", .7)}}, {0, 0, 1, 0});
                p.Rect(at, y - tall * .7, wide, tall * .7, shine, 3, {.fillOpacity = .8});
                // The neck takes the upper .4 of the height and the body the lower .7, so they
                // overlap by a tenth and show no gap.
                p.Rect(at + wide * .3, y - tall, wide * .4, tall * .4, shine, 1, {.fillOpacity = .8});
            }
            p.Plate(BoxPts(x + 28, y, 204, 9, 1), 2, place.wall, 4);
        }
    }
    // The lanterns hang in the gaps between arches: the first arch ends at 320 and the second
    // starts at 360, which puts the middle at 340.
    for (const double x : {340., 640., 940.}) Lantern(p, x, 158, place);
    p.Plate(BoxPts(-10, 424, kW + 20, 64, 6), 7, place.wall, 8, .12);
    p.Rect(0, 452, kW, 4, place.lamps, 0, {.fillOpacity = .5});
}

void Hall(Pen& p, const Place& place) {
    for (int i = 0; i < 4; i++) Arch(p, 60 + i * 300, place);
    // These are the middles of the arches, 60 + 130 = 190 and then on by 300, so both lists have
    // to change together.
    for (const double x : {190., 490., 790., 1090.}) {  // colours of the fleet
        p.Plate({{x - 52, 150}, {x + 52, 150}, {x + 52, 372}, {x, 410}, {x - 52, 372}}, 4, Within(place, "#128d99", .8),
                6);
        p.Poly({{x - 40, 160}, {x - 32, 160}, {x - 32, 374}, {x - 40, 369}}, kAmber, {.fillOpacity = .55});
        p.Poly({{x + 32, 160}, {x + 40, 160}, {x + 40, 369}, {x + 32, 374}}, kAmber, {.fillOpacity = .55});
        p.Icon("star", x, 216, 44, kAmber);
        for (const double y : {262., 290., 318.})
            p.Poly({{x - 26, y}, {x, y + 16}, {x + 26, y}, {x + 20, y + 14}, {x, y + 27}, {x - 20, y + 14}}, "#dff2f4",
                   {.fillOpacity = .8});
    }
}

void Hangar(Pen& p, const Place& place) {
    for (const double y : {92., 118.}) p.Tube(0, y, kW, 18, place.wall, false, 0, 6);
    for (const double x : {90., 670.}) {  // two gates, one of them open
        // The gate reaches down to 486, a little past the floor line, so that the floor and the
        // skirting cover its lower edge later.
        const Points gate = BoxPts(x, 156, 520, kFloor - 150, Cut(40, 40, 0, 0));
        const Points inner = Inset(p.Plate(gate, 7, place.wall, 6), 14);
        p.Poly(inner, Lin({{0, "#17305a"}, {.5, "#0a1834"}, {1, "#050b1a"}}), {.stroke = Sunk(), .strokeWidth = 3});
        p.Open({.clip = Along(inner)});
        // The right gate is shut: eight slats of 65 fill its 520. They run from 150 to 490, beyond
        // the opening, and the clip trims them to it.
        if (x > 400) {
            for (double at = x; at < x + 520; at += 65) p.Plate(BoxPts(at, 150, 65, 340), 4, place.wall, 0, .05);
            Hazard(p, x, 360, 520, 26, Mix(place.wall[2], "#e9a23b", .7));
        } else {
            Random random(8);
            for (int i = 0; i < 70; i++)
                p.Disc(random.Uniform(x, x + 520), random.Uniform(160, 460), random.Choice({.8, 1.2, 1.7}), "#ffffff",
                       0, {.fillOpacity = random.Uniform(.3, .9)});
            Show(p, "planet-ice", x + 400, 500, 2.1);
        }
        p.Shut();
    }
    // The ships follow Shut, since the clip of a gate would cut off what reaches beyond its
    // opening.
    Show(p, "interceptor_natter_01", 290, 320, 4.6);
    Show(p, "interceptor_swordfish_01", 930, 268, 4);
    for (const double x : {616., 1196.}) Hazard(p, x, 180, 48, 290, Mix(place.wall[2], "#e9a23b", .7));
}

void Enemy(Pen& p, const Place& place) {
    Window(p, 400, 90, 480, 280, place, 12, [&] { Show(p, "planet-lava", 657, 426, 2.3); });
    for (const double x : {150., 1010.}) {  // a mask over crossed blades
        p.Plate({{x - 30, 110}, {x + 150, 110}, {x + 150, 330}, {x + 60, 400}, {x - 30, 330}}, 6, place.wall, 8, -.1);
        // side mirrors a blade about x + 60. The two cross near y 244, and the mask drawn next,
        // from 170 to 306, hides the crossing.
        for (const double side : {-1., 1.})
            p.Plate({{x + 60 + side * 66, 140},
                     {x + 60 + side * 50, 136},
                     {x + 60 - side * 54, 330},
                     {x + 60 - side * 44, 336}},
                    3, "steel", 4);
        p.Plate({{x + 20, 170},
                 {x + 60, 190},
                 {x + 100, 170},
                 {x + 108, 230},
                 {x + 84, 290},
                 {x + 60, 306},
                 {x + 36, 290},
                 {x + 12, 230}},
                5, Within(place, "#c8a8a0", .6), 6);
        for (const double side : {-1., 1.}) {
            p.Poly({{x + 60 + side * 10, 236}, {x + 60 + side * 36, 216}, {x + 60 + side * 32, 240}}, "#1b0911");
            p.Disc(x + 60 + side * 26, 230, 12, Glow(place.lamps, .9));
        }
    }
    Desk(p, 420, 440, place, 21);
}

// ---- What stands between the viewer and the room: dark, out of focus, and lit along its upper left

void Near(Pen& p, const Place& place, const Points& outline) {
    const Colour dark = Mix(place.wall[0], "#02060f", .5);
    // Half of a stroke lies outside the outline, so the four reach out 8, 5.5, 3.5 and 1.75. Their
    // cover adds up towards the edge, from .3 through .51 and .66 to .76, which blurs it. The fill
    // below then hides the inner halves.
    for (const double blur : {16., 11., 7., 3.5})
        p.Poly(outline, {}, {.stroke = dark, .strokeWidth = blur, .strokeOpacity = .3, .round = true});
    p.Poly(outline, Lin({{0, Mix(dark, place.lamps, .16)}, {.5, dark}, {1, dark}}));
}

// A bulkhead on each side, and a rail between them
void Foreground(Pen& p, const Place& place) {
    for (const double side : {-1., 1.}) {
        // Measures from the left edge for side -1 and from the right edge for side 1: x(58) is 58
        // and then 1222. Negative values lie outside the picture, where they keep the soft outline
        // out of sight.
        const auto x = [=](double from) { return kW / 2 + side * (kW / 2 - from); };
        Near(p, place, {{x(-40), -40}, {x(58), -40}, {x(20), 150}, {x(20), 470}, {x(64), 760}, {x(-40), 760}});
    }
    for (const double x : {150., 1108.}) Near(p, place, {{x, 590}, {x + 22, 590}, {x + 22, 740}, {x, 740}});
    // The rail spans 566 to 594 and is drawn after the posts, so it covers their tops at 590.
    Near(p, place, {{-30, 566}, {kW + 30, 566}, {kW + 30, 594}, {-30, 594}});
    for (const double wide : {8., 3.5}) p.Line({{-30, 568}, {kW + 30, 568}}, Mix(place.lamps, "#ffffff", .3), wide, .2);
}

// The names are the keys by which other drawings show a room, as the rumours do with "place-bar",
// so a new name has to be changed there too.
const Place kTable[] = {{"place-bridge", kSteel, kTeal, Bridge},     {"place-workshop", kRust, "#ffb84a", Workshop},
                        {"place-market", kPlum, "#c07aff", Market},  {"place-laboratory", kMoss, "#5fe08a", Laboratory},
                        {"place-bar", kWood, "#ff9a5a", Bar},        {"place-hall", kSteel, kAmber, Hall},
                        {"place-hangar", kSteel, "#7fc8ff", Hangar}, {"place-enemy", kBlood, "#ff4a55", Enemy}};

void Wall(Pen& p, const Place& place) {
    const Tone& t = place.wall;
    p.Rect(0, 0, kW, kFloor, Lin({{0, t[3]}, {.45, t[2]}, {1, t[1]}}));
    p.Panels(0, 0, kW, kFloor, 7, 120, .55);
    // The shading precedes furnish, so it darkens the bare wall above and below but not what hangs
    // on it.
    p.Rect(0, 0, kW, kFloor,
           Lin({{0, "#000814", .4}, {.25, "#000814", 0}, {.75, "#000814", 0}, {1, "#000814", .4}}, {0, 0, 0, 1}));
    place.furnish(p, place);
}

// The floor runs towards the wall, which is mirrored in it.
void Floor(Pen& p, const Place& place, const Painting& wall) {
    const Tone& t = place.wall;
    p.Rect(0, kFloor, kW, kH - kFloor, Lin({{0, t[0]}, {1, t[1]}}, {0, 0, 0, 1}));
    p.Open({.opacity = .4, .clip = Along(BoxPts(0, kFloor, kW, kH - kFloor))});
    // Shift and flip together turn y into 960 - y: the floor line at 480 stays put and the
    // picture's lower edge at 720 shows the wall at 240. In the other order the image would land
    // outside the picture. The clip keeps furniture that reaches below 480 from being mirrored up
    // onto the wall.
    cairo_translate(p.cr, 0, 2 * kFloor);
    cairo_scale(p.cr, 1, -1);
    wall.Show();
    p.Shut();
    p.Rect(0, kFloor, kW, kH - kFloor, Lin({{0, t[0], 0}, {1, t[0], .65}}, {0, 0, 0, 1}));
    // The seams spread from 86 apart at the wall to 260 at the lower edge, as if they met near y
    // 361. The cross seams below widen their distances towards the viewer for the same reason.
    for (int i = -9; i <= 9; i++) p.Line({{640 + i * 86, kFloor}, {640 + i * 260, kH}}, "#000814", 2, .4);
    for (const double y : {506., 546., 608., 690.}) p.Line({{0, y}, {kW, y}}, "#000814", 2, .35);
}

// Three lamps below the ceiling. The first is so strong that its light can be seen; the others leave the room in dusk.
void Light(Pen& p, const Place& place) {
    constexpr double kFirst = 250, kCeiling = 52;
    const Colour shine = Mix(place.lamps, "#ffffff", .55);
    // The dusk goes on before the lamps, which would otherwise be dimmed by it.
    p.Rect(0, 0, kW, kH, Rad({{0, "#02060f", 0}, {.35, "#02060f", .12}, {1, "#02060f", .72}}, {300, 120, 1150}, true));
    for (const double x : {kFirst, 640., 1030.}) {
        const bool strong = x == kFirst;
        p.Disc(x, kCeiling, strong ? 300 : 130, Glow(place.lamps, strong ? .7 : .2, shine), strong ? 200 : 80);
        p.Disc(x, 540, strong ? 250 : 170, Glow(place.lamps, strong ? .5 : .18, place.lamps), strong ? 76 : 54);
        p.Rect(x - 100, kCeiling - 6, 200, 6, strong ? shine : Mix(shine, place.wall[1], .5), 3);
    }
    ShadeField(p, 0, kCeiling, 2 * kFirst + 20, kFloor, [&](double x, double y) {
        // The beam is 100 wide to either side at the lamp, matching its strip of 200, and 230 at
        // the bottom, so across is 1 at its edge. It fades out at 1.06 of that, at most 244 from
        // the middle, which the field of 520 holds. Its soft edge grows broader on the way down,
        // as the inner limit falls from .8 to .5.
        const double down = (y - kCeiling) / kFloor, across = std::abs(x - kFirst) / (100 + 130 * down);
        return Shade{shine, .36 * Ease(1.1, 0, down) * Ease(1.06, .8 - .3 * down, across)};
    });
}

void Room(Pen& p, const Place& place) {
    const Painting wall(p, [&] { Wall(p, place); });
    wall.Show();
    Floor(p, place, wall);
    // The skirting covers 468 to 484 and hides the seam between the wall and its reflection.
    p.Plate(BoxPts(-10, kFloor - 12, kW + 20, 16), 4, place.wall, 6);
    p.Plate({{-10, -10}, {kW + 10, -10}, {kW + 10, 34}, {kW - 60, 50}, {60, 50}, {-10, 34}}, 5, place.wall, 8, -.1);
    Light(p, place);
    Foreground(p, place);
}

std::vector<Picture> Places() {
    std::vector<Picture> pictures;
    // The drawing function keeps a reference to the entry, which holds because kTable lasts as
    // long as the program. A local table would leave it dangling.
    for (const Place& place : kTable)
        pictures.push_back(Picture(place.name, kW, kH, [&place](Pen& p) { Room(p, place); }).Density(1).Alone("jpg"));
    return pictures;
}
// This has to stay below kTable: objects in one file are initialised in the order of their
// definition, and Places() reads the table.
const Pictures places(Places());

}  // namespace
