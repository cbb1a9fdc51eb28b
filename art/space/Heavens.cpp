// What stands between the worlds: stars, the sun's light, holes in space.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "Pictures.h"
#include "space/Noise.h"

namespace {

// A bright star with its cross of light; it twinkles by its alpha.
Pen::Recipe Star(Colour c) {
    // The recipe runs after Star has returned, so it holds its own copy of the colour; the other
    // recipes built here do the same.
    return [c](Pen& p) {
        p.Disc(16, 16, 15, Glow(c, .8));
        const Paint across = Lin({{0, c, 0}, {.5, "#ffffff", .9}, {1, c, 0}}, {0, 0, 1, 0});
        const Paint down = Lin({{0, c, 0}, {.5, "#ffffff", .9}, {1, c, 0}}, {0, 0, 0, 1});
        p.Rect(0, 15.5, 32, 1, across);
        p.Rect(15.5, 0, 1, 32, down);
        p.Disc(16, 16, 1.7, "#ffffff");
    };
}

// A field of small stars that repeats without a seam: one lies behind the other and moves more slowly.
Pen::Recipe Field(uint32_t seed, int count, double size) {
    return [=](Pen& p) {
        // The generator starts again from the seed at each drawing, so the same stars come back.
        // They share one sequence: adding or reordering a draw changes the stars after it.
        Random random(seed);
        for (int i = 0; i < count; i++) {
            const Colour tint =
                random.Choice({Colour("#ffffff"), Colour("#ffffff"), Colour("#bfe0ff"), Colour("#ffe3c2")});
            const double x = random.Uniform(4, 508), y = random.Uniform(4, 508),
                         r = size * random.Choice({.5, .5, .7, .7, 1., 1.4});
            const double alpha = random.Choice({.3, .45, .65, .9});
            if (r > size * 1.2) p.Disc(x, y, r * 4, Glow(tint, alpha * .5));
            p.Disc(x, y, r, tint, 0, {.fillOpacity = alpha});
        }
    };
}

// The sun of a sector, too bright to be seen itself: its light, and the thin rays that it throws into the eye.
Pen::Recipe SunLight(Colour near, Colour far) {
    return [=](Pen& p) {
        // The light reaches zero at 320 units, the edge of the 640 picture, so no border shows.
        p.Disc(320, 320, 320,
               Rad({{0, near, .62},
                    {.05, near, .4},
                    {.14, Mix(near, far, .4), .22},
                    {.34, Mix(near, far, .8), .09},
                    {.64, far, .03},
                    {1, far, 0}}));
        for (const auto& [turn, length, alpha] :
             {std::tuple{-14., 250., .5}, {76., 120., .4}, {31., 84., .3}, {-59., 84., .3}}) {
            p.Open({.x = 320, .y = 320, .rotate = turn});
            p.Disc(0, 0, length, Rad({{0, Mix(near, "#ffffff", .6), alpha}, {.3, near, alpha * .3}, {1, near, 0}}),
                   1.6);
            p.Shut();
        }
        p.Disc(320, 320, 30, Rad({{0, "#ffffff"}, {.22, "#ffffff", .96}, {.42, near, .55}, {1, near, 0}}));
    };
}

void Sun(Pen& p) {
    const Noise noise(5);
    // The glow ends at 1.9 radii, 1.9 * 62 = 118 units from the centre. That is why the field
    // reaches 120 units each way and overhangs the 160 picture by 40.
    ShadeField(p, -40, -40, 240, 240, [&](double x, double y) {
        const double u = (x - 80) / 62, v = (y - 80) / 62, out = std::hypot(u, v), angle = std::atan2(v, u);
        if (out < 1) {
            // z lifts the point onto a ball, so the boiling pattern crowds together towards the
            // rim. It also whitens the middle more than the edge.
            const double z = std::sqrt(1 - out * out), boil = noise.Ridges({u * 3 + 9, v * 3 + 9, z * 3 + 9}, 4);
            return Shade{Mix(Mix("#ff9a34", "#ffe9a8", boil), "#fffdf0", std::pow(z, .6) * .75), 1};
        }
        // Cosine and sine stand in for the angle, because atan2 jumps from pi to -pi and would
        // leave a seam. Distance counts for little, which draws the noise out into rays.
        const double rays = noise.Hills({std::cos(angle) * 3 + 9, std::sin(angle) * 3 + 9, out * .6}, 4);
        const double light = std::pow(std::max(0., 1 - (out - 1) / .9), 3) * (.5 + rays);
        return Shade{Mix("#ff8a3a", "#fff0c4", light), light};
    });
}

// Lensed light around a dark heart: the disc in front, its far side bent over the top.
void BlackHole(Pen& p) {
    const Noise noise(11);
    ShadeField(p, 0, 0, 240, 240, [&](double x, double y) {
        double u = (x - 120) / 115, v = (y - 120) / 115;
        const double turn = -.3, a = u * std::cos(turn) + v * std::sin(turn),
                     b = -u * std::sin(turn) + v * std::cos(turn);
        u = a, v = b;
        const double r = std::hypot(u, v), heart = .27;
        // Matter is densest at radius .56 and gone at .14 and .98. Radius weighs far more than
        // angle in the noise, so the streaks run around the disc.
        const auto matter = [&](double radius, double angle) {
            const double streak = noise.Hills({std::cos(angle) * 1.4 + 9, std::sin(angle) * 1.4 + 9, radius * 16}, 4);
            return std::pow(std::clamp(1 - std::abs(radius - .56) / .42, 0., 1.), 1.4) * (.25 + 1.3 * streak);
        };
        // Dividing v by .2 shows the disc nearly edge on. Its upper half is the far one, hidden
        // within 1.1 hearts; the lower half passes in front.
        const double flat = std::hypot(u, v / .2),
                     front = matter(flat, std::atan2(v / .2, u)) * (v > 0 || r > heart * 1.1 ? 1 : 0);
        const double halo = r > heart ? std::exp(-(r - heart) / .075) * (v < 0 ? 1 : .55) : 0;
        const double ring = std::exp(-std::pow((r - heart * 1.04) / .014, 2));
        // Matter that comes towards us shines brighter.
        const double light = std::min(1.2, (front * 1.1 + halo * .85) * (1 - u * .55) + ring);
        // The edge is softened over .012 * 115, about 1.4 units. Inside it the heart is opaque
        // even without light, while the disc in front still colours it.
        const double dark = std::clamp((heart * 1.02 - r) / .012 + .5, 0., 1.);
        const Colour fire =
            light < .5 ? Mix("#7a2a5a", "#ff8a3a", light * 2) : Mix("#ff8a3a", "#fff6e0", (light - .5) * 1.7);
        return Shade{Mix("#02030a", fire, std::clamp(light * 1.4, 0., 1.)), std::max(dark, std::min(1., light * 1.15))};
    });
}

// A passage: light that winds into it. It turns while it is open.
Pen::Recipe Passage(Colour outer, Colour inner, uint32_t seed) {
    return [=](Pen& p) {
        const Noise noise(seed);
        ShadeField(p, 0, 0, 200, 200, [&](double x, double y) {
            const double u = (x - 100) / 98, v = (y - 100) / 98, r = std::hypot(u, v);
            // Besides clearing the corners, this keeps 1 - r from going negative, which pow with
            // .8 would turn into NaN.
            if (r > 1) return Shade{outer, 0};
            // The logarithm winds the arms tighter towards the centre, about 7.3 radians in all;
            // the .05 keeps it finite at r = 0.
            const double angle = std::atan2(v, u) + std::log(r + .05) * 2.4;
            // The factor must be whole, or the arms would break where atan2 jumps.
            const double arm = .5 + .5 * std::cos(angle * 3);
            const double mist = noise.Hills({std::cos(angle) * 2 + 9, std::sin(angle) * 2 + 9, r * 5}, 5);
            // Taking off .45 leaves gaps between the arms: with arm 0 and mist .3 the sum is -.06,
            // which is clamped to nothing.
            const double body = std::pow(1 - r, .8) * std::clamp(arm * .75 + mist * 1.3 - .45, 0., 1.3);
            const double core = std::exp(-r * r / .012), rim = std::exp(-std::pow((r - .17) / .05, 2)) * .5;
            const double light = std::clamp(body * 1.2 + core + rim, 0., 1.);
            return Shade{Mix(Mix(outer, inner, std::clamp(light * 1.3, 0., 1.)), "#ffffff",
                             std::clamp(core + rim * .6 + body * .3, 0., 1.)),
                         light};
        });
    };
}

// The far stars are smaller and more numerous than the near ones, and their own seed keeps the two
// layers from showing the same pattern.
const Pictures heavens{
    {"star-white", 32, 32, Star("#dfe9ff")},
    {"star-blue", 32, 32, Star("#9fd4ff")},
    {"star-warm", 32, 32, Star("#ffd9ae")},
    Picture("stars-near", 512, 512, Field(5, 70, 1.1)).Margin(0).Density(1.5),
    Picture("stars-far", 512, 512, Field(6, 190, .7)).Margin(0).Density(1.5),
    Picture("sun-light", 640, 640, SunLight("#ffe4b8", "#e0925a")).Density(.75),
    Picture("sun-light-white", 640, 640, SunLight("#e4f2ff", "#6a9ae0")).Density(.75),
    Picture("sun-light-red", 640, 640, SunLight("#ffb890", "#d0443a")).Density(.75),
    Picture("sun", 160, 160, Sun).Margin(44),
    {"black-hole", 240, 240, BlackHole},
    {"worm-hole", 200, 200, Passage("#2f3fc0", "#35e1e1", 14)},
    {"worm-hole-red", 200, 200, Passage("#7a1440", "#ff6a4a", 15)},
};

}  // namespace
