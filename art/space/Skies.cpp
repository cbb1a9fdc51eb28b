// The backdrop of every sector: deep space with a nebula. A sky repeats without a seam in both directions, so that it
// may drift and turn for ever.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Pictures.h"
#include "space/Noise.h"

namespace {

constexpr double kW = 2560, kH = 1440;

struct Sky {
    const char* name;
    uint32_t seed;
    std::array<Colour, 3> space;  // upper left to lower right
    std::array<Colour, 4> hues;   // of the nebula
    Colour light;                 // its brightest ridges
    // Both have to be whole, so that the phase of the band grows by full turns from edge to edge
    // and closes there. Opposite signs slant the band the other way.
    int across, down;             // how often its band crosses the sky
    double narrow;                // 1 fills half the sky, 3 leaves a thin band
};

// Noise that repeats with the sky. `cells` is the number of its coarsest cells across.
class SkyNoise {
public:
    explicit SkyNoise(uint32_t seed) : noise(seed) {}
    double Hills(double x, double y, int cells, int octaves, double shift = 0) const {
        return Sum(x, y, cells, octaves, shift, false);
    }
    double Ridges(double x, double y, int cells, int octaves) const { return Sum(x, y, cells, octaves, 0, true); }

private:
    Noise noise;

    // Adds octaves, each with twice the cells and about half the weight, and divides by the sum of
    // the weights, so the result is a weighted mean. At least one octave is needed, or this would
    // be 0 / 0. Another shift reads another part of the same noise, which gives several fields
    // from one seed.
    double Sum(double x, double y, int cells, int octaves, double shift, bool fold) const {
        double amount = .5, sum = 0, whole = 0;
        // Rounded so that cells stay nearly square and still fit a whole number of times: 7 across
        // give 7 * 1440 / 2560 = 3.94, so 4 down. The lower bound keeps the period from becoming
        // 0.
        int across = cells, down = std::max(1, int(std::lround(cells * kH / kW)));
        for (; octaves--; across *= 2, down *= 2, amount *= fold ? .55 : .5, shift += 5) {
            double v = noise.At(x / kW * across + shift, y / kH * down + shift, across, down);
            // Folding turns the middle of the noise into a crest and squaring sharpens it: .5
            // becomes 1, .25 stays .25, and 0 and 1 both become 0.
            if (fold) v = 1 - std::abs(2 * v - 1), v *= v;
            sum += amount * v;
            whole += amount;
        }
        return sum / whole;
    }
};

// Thousands of puffs are stamped from a few ready-made ones, which is ten times as fast as drawing each.
class Stamps {
public:
    Stamps() {
        // Radii grow by 15% a step, 4, 4.6, 5.29 and so on up to about 230, which makes thirty
        // masks. They hold coverage only, so Put can give the same mask any tint.
        for (double r = kSmallest; r < 260; r *= kStep) {
            const int size = 2 * int(std::ceil(r));
            cairo_surface_t* mask = cairo_image_surface_create(CAIRO_FORMAT_A8, size, size);
            cairo_t* cr = cairo_create(mask);
            Pen(cr).Disc(size / 2, size / 2, r, Puff("#ffffff"));
            cairo_destroy(cr);
            masks.push_back(mask);
        }
    }
    ~Stamps() { std::for_each(masks.begin(), masks.end(), cairo_surface_destroy); }
    Stamps(const Stamps&) = delete;

    void Put(cairo_t* cr, double x, double y, double r, Colour c, double alpha) const {
        // The inverse of the loop that made the masks: a radius of 100 gives log(25) / log(1.15) =
        // 23.03, so mask 23 with a radius of about 99.6. Clamping sends radii beyond either end to
        // the nearest mask.
        const int size =
            std::clamp(int(std::lround(std::log(r / kSmallest) / std::log(kStep))), 0, int(masks.size()) - 1);
        const int half = cairo_image_surface_get_width(masks[size]) / 2;
        cairo_set_source_rgba(cr, c.r, c.g, c.b, alpha);
        if (cairo_surface_get_type(cairo_get_target(cr)) == CAIRO_SURFACE_TYPE_SCRIPT) {
            // Only noted down, to see whether the sky has changed: its place and size say it all.
            cairo_rectangle(cr, x, y, r, r);
            cairo_fill(cr);
            return;
        }
        cairo_mask_surface(cr, masks[size], std::round(x) - half, std::round(y) - half);
    }

private:
    static constexpr double kSmallest = 4, kStep = 1.15;
    std::vector<cairo_surface_t*> masks;
};

// The constructor samples band, thread, hill and hue once per cell, and Draw scatters puffs by
// looking them up. The layers share one random sequence, so a changed count, chance or order also
// moves the puffs that come later. Pen and sky are kept by reference and have to outlive the
// object.
class Nebula {
public:
    Nebula(Pen& pen, const Sky& sky) : p(pen), sky(sky), random(sky.seed) {
        const SkyNoise ridges(sky.seed), hills(sky.seed + 9);
        for (int j = 0; j < kRows; j++)
            for (int i = 0; i < kColumns; i++) {
                const double x = (i + .5) * kCell, y = (j + .5) * kCell;
                const double turn = 2 * std::numbers::pi *
                                    (sky.across * x / kW + sky.down * y / kH + hills.Hills(x, y, 4, 2, 31) * 1.3);
                // Ridges that are bent by hills: the threads of the cloud.
                const double u = hills.Hills(x, y, 12, 3) - .5, v = hills.Hills(x, y, 12, 3, 40) - .5;
                // Stretches noise from .25 to .75 over the four hues: .5 gives 1.5, halfway
                // between the second and the third. The limit of 2.99 keeps int(hue) + 1 within
                // the array.
                const double hue = std::clamp((hills.Hills(x, y, 7, 2, 3) - .25) / .5 * 3, 0., 2.99);
                // The power thins the band but leaves its middle at 1: where the cosine is 0,
                // narrow = 1 gives .5 and narrow = 2 gives .25. The bent coordinates of the thread
                // may leave the sky, which does no harm as the noise repeats.
                places.push_back({.band = std::pow(.5 + .5 * std::cos(turn), sky.narrow),
                                  .thread = ridges.Ridges(x + u * 300, y + v * 300, 7, 5),
                                  .hill = hills.Hills(x, y, 9, 4, 17),
                                  .hue = Mix(sky.hues[int(hue)], sky.hues[int(hue) + 1], hue - int(hue))});
            }
    }

    // Body, cloud, dust, light, and the crests of the light.
    void Draw() {
        const Colour dark = Mix(sky.space[2], "#02040c", .5), crest = Mix(sky.light, "#ffffff", .35);
        Scatter(
            620, 90, 240, .19, [](const Place& q) { return std::pow(q.band, 1.2) * q.hill; },
            [](const Place& q) { return q.hue; });
        // The chance is negative where thread is below .42, so no puff lands there; at full band
        // it reaches 1 from about .71 on. Light and crests start at .6 and .7 in the same way,
        // while dust gathers where thread is under .46.
        Scatter(
            3000, 24, 84, .12, [](const Place& q) { return q.band * (q.thread - .42) * 3.4; },
            [&](const Place& q) { return Mix(q.hue, sky.light, .2); });
        Scatter(
            2400, 24, 96, .14, [](const Place& q) { return std::pow(q.band, .6) * (.46 - q.thread) * 4; },
            [&](const Place&) { return dark; });
        Scatter(
            4600, 12, 44, .07, [](const Place& q) { return std::pow(q.band, 1.2) * (q.thread - .6) * 6; },
            [&](const Place& q) { return Mix(q.hue, sky.light, .6); });
        Scatter(
            2600, 8, 24, .06, [](const Place& q) { return std::pow(q.band, 1.2) * (q.thread - .7) * 9; },
            [&](const Place&) { return crest; });
    }

private:
    static constexpr int kCell = 8, kColumns = int(kW) / kCell, kRows = int(kH) / kCell;
    struct Place {
        double band, thread, hill;
        Colour hue;
    };

    template <class Chance, class Tint>
    void Scatter(int count, double smallest, double largest, double alpha, Chance chance, Tint tint) {
        // Picks places at random and keeps each with its chance. Only a hit lowers count, so the
        // limit of 60 tries per wanted puff ends a layer whose chances are low, even if it is
        // short of puffs.
        for (int tries = count * 60; count > 0 && tries > 0; tries--) {
            const double x = random.Uniform(0, kW), y = random.Uniform(0, kH);
            const Place& place = places[size_t(y / kCell) * kColumns + size_t(x / kCell)];
            if (random() > chance(place)) continue;
            const double r = random.Uniform(smallest, largest) * (random() < .7 ? 1 : .6);
            const double strength = random.Choice({.7, 1., 1.3}) * alpha;
            // A puff across an edge is stamped again on the opposite side: at x = 10 with r = 50
            // it shows at 10 and at 2570, and across a corner four times. Radius and strength are
            // drawn before these loops so that the copies match.
            for (double left : {x - kW, x, x + kW})
                for (double top : {y - kH, y, y + kH})
                    if (left + r > 0 && left - r < kW && top + r > 0 && top - r < kH)
                        stamps.Put(p.cr, left, top, r, tint(place), strength);
            count--;
        }
    }

    Pen& p;
    const Sky& sky;
    Random random;
    Stamps stamps;
    std::vector<Place> places;
};

// Only the faint ones: bright stars are sprites of their own and twinkle.
void FaintStars(Pen& p, uint32_t seed) {
    Random random(seed);
    for (int i = 0; i < 1500; i++) {
        const Colour tint = random.Choice({Colour("#ffffff"), Colour("#ffffff"), Colour("#bfe0ff"), Colour("#ffe3c2")});
        p.Disc(random.Range(4, int(kW) - 4) + .5, random.Range(4, int(kH) - 4) + .5,
               random.Choice({.6, .6, .6, .8, 1.1}), tint, 0, {.fillOpacity = random.Choice({.2, .35, .5, .75})});
    }
}

void DrawSky(Pen& p, const Sky& sky) {
    // The depth of space lightens and darkens once over the sky, so that its edges meet.
    p.Rect(0, 0, kW, kH,
           Lin({{0, sky.space[1]}, {.28, sky.space[0]}, {.55, sky.space[1]}, {.78, sky.space[2]}, {1, sky.space[1]}},
               {0, 0, kW, 0}, true));
    p.Rect(0, 0, kW, kH,
           Lin({{0, sky.space[2], .6}, {.3, sky.space[1], 0}, {.6, sky.space[0], .35}, {1, sky.space[2], .6}},
               {0, 0, 0, kH}, true));
    Nebula(p, sky).Draw();
    FaintStars(p, sky.seed + 1);
}

// clang-format off
const Sky kTable[] = {
    {"sky-01", 4, {"#17305a", "#0b1b38", "#050b1a"}, {"#1a4a90", "#1c84a0", "#2b5fa8", "#5b3f92"}, "#58b8e0", 1, 1, 1},
    {"sky-02", 52, {"#143057", "#0a1730", "#070c1c"}, {"#1a4a90", "#1c7d9c", "#2b4a94", "#4a3a86"}, "#6fb4e8", 1, -1,
     1.4},
    {"sky-03", 13, {"#123a46", "#08202c", "#040e16"}, {"#14606a", "#1f8f86", "#1c6a90", "#234a86"}, "#6fe0c8", 2, 1,
     1.3},
    {"sky-04", 21, {"#2c2350", "#150f30", "#080716"}, {"#4a2f8a", "#7a3f96", "#34479c", "#a04a86"}, "#c88ae8", 1, 1,
     1.2},
    {"sky-05", 34, {"#3a2436", "#1a1022", "#0a0712"}, {"#7a3a52", "#a8553f", "#5a3470", "#2f4a80"}, "#f0a070", 1, -1,
     1.5},
    {"sky-06", 47, {"#1c3a63", "#0d1f3c", "#060e1e"}, {"#3a6a9c", "#6a90b4", "#2f5488", "#7a78a8"}, "#d4e8f8", 2, -1,
     1.8},
    {"sky-07", 58, {"#4a3020", "#221620", "#0c0a14"}, {"#96562a", "#c07a34", "#7a3a3a", "#3a4676"}, "#ffd08a", 1, 0,
     1.6},
    {"sky-08", 63, {"#1a2a5c", "#0c1434", "#050818"}, {"#2f3fa0", "#5a4ab4", "#2a6ab0", "#8a4aa0"}, "#98a8ff", 1, 2,
     1.3},
    {"sky-09", 71, {"#14324a", "#0a1a2e", "#040a16"}, {"#1a7a8a", "#2f5a9c", "#6a3a8c", "#1c9a90"}, "#8af0e8", 2, 2,
     1.7},
    {"sky-10", 82, {"#28405a", "#12233a", "#070f1c"}, {"#4a7a96", "#86aab8", "#3c6488", "#5a7a9a"}, "#eaf6ff", 1, 1, 2},
    {"sky-11", 96, {"#40202c", "#1e0f1c", "#0b060e"}, {"#8a2f3c", "#b44a3a", "#5c2a5c", "#3c3470"}, "#ff9a84", 1, -2,
     1.5},
    {"sky-12", 105, {"#1c3a38", "#0d1f24", "#050e12"}, {"#2f7a5a", "#5a964a", "#1c6a78", "#2f4a78"}, "#b4e890", 2, -1,
     1.5},
};
// clang-format on

std::vector<Picture> Skies() {
    std::vector<Picture> pictures;
    // The lambda refers to the table entry itself and may run after this function has returned,
    // which works because kTable lives as long as the program. A local table would be gone by
    // then.
    for (const Sky& sky : kTable)
        pictures.push_back(Picture(sky.name, kW, kH, [&sky](Pen& p) { DrawSky(p, sky); }).Density(1).Alone("jpg"));
    return pictures;
}
const Pictures skies(Skies());

}  // namespace
