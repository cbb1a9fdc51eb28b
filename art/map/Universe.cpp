// The map of all sectors: the galaxy behind it, and a window into each sector in the colours of its sky.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "interface/Recipes.h"
#include "parts/Fittings.h"
#include "shared/sectors/SectorSky.h"
#include "space/Noise.h"

namespace {

// Paints the backdrop of the map, one round window per sector, the marks laid over them and two
// menu keys. UniversePictures pairs each recipe with a name and a size, and kUniversePictures
// takes the finished list when the program starts. A sector's place in kSectorLooks gives its id,
// and that one number goes on to name the picture, seed its noise and its stars, and find its
// planet. The recipes paint back to front, so the order of the calls decides what covers what.
struct SectorLook {
    Colour dark, cloud, light;
};

// The order matters: the first row is sector 1 and the twelfth sector 12. A row put in the middle
// would shift the colours of all sectors after it.
const SectorLook kSectorLooks[] = {
    {"#0b1b38", "#1c6aa0", "#58b8e0"}, {"#0a1730", "#2b4a94", "#6fb4e8"}, {"#08202c", "#1f8f86", "#6fe0c8"},
    {"#150f30", "#7a3f96", "#c88ae8"}, {"#1a1022", "#a8553f", "#f0a070"}, {"#0d1f3c", "#6a90b4", "#d4e8f8"},
    {"#221620", "#c07a34", "#ffd08a"}, {"#0c1434", "#5a4ab4", "#98a8ff"}, {"#0a1a2e", "#1c9a90", "#8af0e8"},
    {"#12233a", "#86aab8", "#eaf6ff"}, {"#1e0f1c", "#b44a3a", "#ff9a84"}, {"#0d1f24", "#5a964a", "#b4e890"},
};

void SectorWindow(Pen& p, const SectorLook& look, uint32_t seed) {
    p.Disc(56, 56, 86, Rad({{.55, look.light, .45}, {1, look.cloud, 0}}));
    p.Ring(56, 56, 55, kUi.frame, 5, 3);
    // The clip holds until Shut and keeps sky, stars and planet inside a circle of 50, within the
    // frame. Without it stars near (6, 6), about 71 from the middle, would lie outside the window.
    p.Open({.clip = {{'O', 56, 56, 50, 50}}});
    const Noise noise(seed);
    ShadeField(p, 4, 4, 104, 104, [&](double x, double y) {
        const double cloud = Ease(.3, .7, noise.Hills(x / 44, y / 44)),
                     ridge = Ease(.55, .9, noise.Ridges(x / 50, y / 50));
        // The ridge is multiplied by the cloud, so light threads show only where there is cloud to
        // carry them; with both at 1 the light colour gets a share of .8.
        return Shade{Mix(Mix(look.dark, look.cloud, cloud), look.light, ridge * cloud * .8)};
    });
    Random random(seed);
    for (int star = 0; star < 26; star++) {
        const double x = random.Uniform(6, 106), y = random.Uniform(6, 106);
        p.Disc(x, y, random.Uniform(.3, .9), "#ffffff");
    }
    // Each row of kSectorLooks needs a sky under the same number, since the result is used at
    // once.
    Show(p, "planet-" + FindSectorSky(int(seed))->planet, 64, 64, .33);
    p.Disc(56, 56, 50, Rad({{.8, kNight, 0}, {1, kNight, .55}}));
    p.Shut();
}

// Arcs with gaps between them.
Pen::Recipe BrokenRing(double radius, int pieces, double share, double width, double alpha) {
    return [=](Pen& p) {
        for (int piece = 0; piece < pieces; piece++) {
            Points arc;
            for (int step = 0; step <= 24; step++) {
                // Each piece gets an equal part of the turn and fills the given share of it: with
                // 3 pieces and .72, an arc of 86.4 degrees, then a gap of 33.6.
                const double angle = 2 * std::numbers::pi * (piece + share * step / 24) / pieces;
                arc.push_back({80 + radius * std::cos(angle), 80 + radius * std::sin(angle)});
            }
            p.Line(arc, "#a8e4ff", width, alpha);
        }
    };
}

void SelectedRing(Pen& p) {
    // Widest and faintest first, so that the sharp line of 3 ends up on top of its own glow.
    for (const Halo halo : {Halo{16, .08}, {9, .16}, {3, .95}})
        p.Disc(80, 80, 57, {}, 0, {.stroke = kTeal, .strokeWidth = halo.width, .strokeOpacity = halo.alpha});
}

// Two arms of dust and young stars, seen at a slant.
void Galaxy(Pen& p) {
    const Noise noise(23);
    ShadeField(p, 0, 0, 1200, 640, [&](double x, double y) {
        // Measures in a tilted ellipse: out is 0 in the middle and 1 at its rim, 590 wide and 265
        // high. The .08 tilts it, so at x = 1200 the axis lies at y = 272 instead of 320.
        const double u = (x - 600) / 590, v = (y - 320 + (x - 600) * .08) / 265, out = std::hypot(u, v);
        // The logarithm winds the arms into a spiral, and .06 keeps it finite in the middle, where
        // out is 0.
        const double angle = std::atan2(v, u) + std::log(out + .06) * 3.1 + noise.Hills(x / 150, y / 110) * 1.1;
        // Doubling the angle gives two crests a turn, hence two arms, and hides the jump of atan2
        // from pi to -pi.
        const double arm = std::pow(.5 + .5 * std::cos(2 * angle), 1.6), threads = noise.Ridges(x / 60, y / 42, 5);
        const double core = std::exp(-out / .11), disc = Ease(1, .1, out);
        const double light = disc * (.14 + arm * (.2 + .75 * threads));
        const Colour cloud = Mix(Mix("#3a3fa8", "#2a9ac4", Ease(.3, .7, noise.Hills(x / 210 + 7, y / 170))), "#cfe9ff",
                                 std::pow(arm * threads, 2.2));
        return Shade{Mix(cloud, "#f4ecff", std::min(1., core * 1.3)),
                     std::min(.95, light * .75 * Ease(0, .25, out) + core * .9)};
    });
}

void Route(Pen& p) {
    p.Rect(0, 0, 32, 14,
           Lin({{0, kTeal, 0}, {.4, kTeal, .22}, {.5, "#d8fffd", .9}, {.6, kTeal, .22}, {1, kTeal, 0}}, kDown));
}

void UniverseKey(Pen& p) {
    p.Disc(28, 28, 26, Rad({{0, "#2b5fa8"}, {1, "#0b1b38"}}));
    const Points stars{{13, 34}, {24, 18}, {34, 35}, {44, 21}};
    p.Line(stars, kTeal, 1.8, .9);
    // The second star is known by its address, so the loop must go by reference; a copy would
    // never match.
    for (const Point& star : stars) p.Dome(star.x, star.y, 4, &star == &stars[1] ? "warm" : "light", 8);
    p.Disc(28, 28, 26, {}, 0, {.stroke = Ball(kUi.bone), .strokeWidth = 3.5});
}

void GateKey(Pen& p) {
    p.Ring(28, 28, 27, "armour", 6, 2);
    p.Pit(28, 28, 20);
    Show(p, "worm-hole", 28, 28, .24);
    Around(28, 28, 4, std::numbers::pi / 4,
           [&](const Spoke& spoke, double) { p.Lamp(spoke(24, 0).x, spoke(24, 0).y); });
}

std::vector<Picture> UniversePictures() {
    std::vector<Picture> pictures{
        {"btn_universe_02", 160, 160, BrokenRing(64, 3, .72, 2, .6)},
        {"btn_universe_03", 160, 160, BrokenRing(72, 18, .35, 3, .28)},
        {"universe-selected", 160, 160, SelectedRing},
        Picture("universe-galaxy", 1200, 640, Galaxy).Density(1.25).Alone(),
        Picture("universe-route", 32, 14, Route).Margin(0).Border(4, 0, 4, 0),
        Sliced("universe-tag", {80, 19}, 5,
               [](Pen& p, double w, double h) {
                   p.Poly(BoxPts(0, 0, w, h, 4), Lin({{0, "#ffffff"}, {1, "#b8bcc4"}}, kDown));
               },
               {4, 9})
            .Density(3),
        {"universe-mini-selected", 14, 14, [](Pen& p) { p.Dome(7, 7, 7, "light", 16); }},
        {"menu-universe", 56, 56, UniverseKey},
        {"menu-gate", 56, 56, GateKey},
    };
    for (uint32_t id = 1; const SectorLook& look : kSectorLooks) {
        // The look may be held by reference because the table lasts as long as the program, but id
        // has to be copied, as it changes with each round and ends with the loop.
        pictures.push_back(
            {"universe-sector-" + std::to_string(id), 112, 112, [&look, id](Pen& p) { SectorWindow(p, look, id); }});
        id++;
    }
    return pictures;
}

const Pictures kUniversePictures(UniversePictures());

}  // namespace
