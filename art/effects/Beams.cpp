// Light on its way: beams, shots, flashes, jets, lightning.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "effects/Effects.h"
#include "space/Noise.h"

// Draws light in motion, partly as strokes and partly as fields computed point by point.
// LightLine, Flare and Jet paint straight onto the Pen they are given; the functions after them
// return recipes, closures that hold their arguments by value and so can outlive the call that
// made them. Lights pairs names and sizes with recipes for each hue, and its list fills the lights
// object during static initialisation. Chance comes from generators and noise seeded inside the
// drawing code, so no drawing depends on another.
constexpr double kPi = std::numbers::pi;

// The table holds multiples of width: at 1 the faintest stroke is 54 across, which just fits the
// 56 of the beam picture. The widest goes first, so that the narrower ones and the white core lie
// over it.
void LightLine(Pen& p, const Points& line, Colour c, double width) {
    constexpr struct {
        double width, alpha;
    } strokes[] = {{54, .04}, {38, .06}, {26, .1}, {16, .18}, {10, .4}, {6.5, .9}};
    for (const auto& s : strokes) p.Line(line, c, s.width * width, s.alpha, true);
    p.Line(line, "#ffffff", 3 * width, 1, true);
}

void Flare(Pen& p, double x, double y, double r, Colour c, uint32_t seed, int rays) {
    Random random(seed);
    p.Disc(x, y, r, Glow(c));
    for (int i = 0; i < rays; i++) {
        // Each ray has its own slot of the circle and strays by at most .3 of it, so neighbours
        // stay at least .4 of a slot apart: with 11 rays a slot is 32.7 degrees and the smallest
        // gap about 13.
        const double angle = 2 * kPi * (i + random.Uniform(-.3, .3)) / rays, length = r * random.Uniform(.45, 1.05);
        const double u = std::cos(angle), v = std::sin(angle), w = r * .06;
        // The base is set off by w to both sides, at right angles to the ray; the white disc drawn
        // last hides where the bases meet.
        p.Poly({{x - v * -w, y - u * w}, {x + length * u, y + length * v}, {x + v * -w, y + u * w}},
               Mix(c, "#ffffff", .75), {.fillOpacity = random.Uniform(.4, .9)});
    }
    p.Disc(x, y, r * .17, "#ffffff");
}

void Jet(Pen& p, double x, double y, double length, double width, Colour c) {
    p.Disc(x, y, width * 2.6, Glow(c, .55));
    constexpr struct { double length, width, alpha; } flames[] = {{1, 1, .35}, {.72, .62, .6}, {.45, .34, .95}};
    for (const auto& f : flames) {
        const double l = length * f.length, w = width * f.width;
        const Colour heart = f.alpha > .9 ? Colour("#ffffff") : c;
        // The flame starts at the nozzle on the right and ends at x - l. Its gradient also runs
        // from right to left, so the last stop makes the tip transparent.
        p.Path({{'M', x, y - w * .8},
                {'C', x - l * .3, y - w, x - l * .7, y - w * .25, x - l, y},
                {'C', x - l * .7, y + w * .25, x - l * .3, y + w, x, y + w * .8},
                {'Z'}},
               Lin({{0, heart, f.alpha}, {.35, c, f.alpha * .45}, {1, c, 0}}, {1, 0, 0, 0}));
    }
}

namespace {

// A piece of beam that can be laid end to end.
Pen::Recipe Beam(Colour c, double height, double width) {
    // The line overshoots the 128 wide picture by 60 on both sides, more than half the broadest
    // stroke, so its ends fall outside and both edges show the same section.
    return [=](Pen& p) { LightLine(p, {{-60, height / 2}, {188, height / 2}}, c, width); };
}

// The restless threads around a beam. They meet the middle at both ends, so that pieces join.
Pen::Recipe Threads(Colour c) {
    return [=](Pen& p) {
        Random random(3);
        for (int thread = 0; thread < 2; thread++) {
            Points points{{-6, 16}, {0, 16}};
            // The root of the sine is 0 at both edges and 1 in the middle, so a point may stray by
            // 11 at x = 64 but only by about 5 at x = 8. Stopping before 120 also keeps the sine
            // positive and the root defined.
            for (double x = random.Uniform(6, 16); x < 120; x += random.Uniform(7, 22))
                points.push_back(
                    {x, 16 + std::clamp(random.Gauss(0, 7), -11., 11.) * std::sqrt(std::sin(kPi * x / 128))});
            points.insert(points.end(), {{128, 16}, {134, 16}});
            p.Line(points, c, 3, .25, true);
            p.Line(points, Mix(c, "#ffffff", .7), 1.1, .8, true);
        }
    };
}

// A broad stream of energy, brightest in the middle, with streaks that run along it and join at the ends.
Pen::Recipe Stream(Colour c) {
    return [=](Pen& p) {
        const Noise noise(9);
        ShadeField(p, 0, 0, 128, 96, [&](double x, double y) {
            // x is bent into a circle in the noise, so x = 0 and x = 128 read the same values and
            // the pieces join without a seam.
            const double angle = x / 128 * 2 * kPi, across = (y - 48) / 48;
            const double streak = noise.Hills({std::cos(angle) * .8 + 9, std::sin(angle) * .8 + 9, y * .16}, 4);
            const double edge = std::abs(across) + (streak - .5) * .34;
            // The clamp has to come before the power, since a negative base with the exponent 1.5
            // gives no number. The core drops steeply: .94 at edge .17, .37 at .34, next to
            // nothing at .68.
            const double body = std::pow(std::clamp(1 - edge, 0., 1.), 1.5), core = std::exp(-std::pow(edge / .34, 4));
            return Shade{Mix(c, "#ffffff", std::clamp(core * .9 + (streak - .5) * body, 0., 1.)),
                         std::clamp(body * 1.1 + core, 0., 1.)};
        });
    };
}

Pen::Recipe Bolt(Colour c, double length, double width) {
    return [=](Pen& p) {
        constexpr struct { double width, alpha; } strokes[] = {{6, .05}, {4.6, .08}, {3.4, .14}, {2.3, .3}, {1.4, .9}};
        const double from = width * 1.5, to = length - width * 1.5, y = width * 1.5;
        for (const auto& s : strokes) p.Line({{from, y}, {to, y}}, c, width * s.width, s.alpha, true);
        p.Line({{from + (to - from) * .3, y}, {to, y}}, "#ffffff", width * .7, 1, true);
    };
}

// The flash at a muzzle: burning gas that bursts forwards and to both sides.
Pen::Recipe Muzzle(Colour c) {
    return [=](Pen& p) {
        const Noise noise(8);
        ShadeField(p, -20, -8, 92, 64, [&](double x, double y) {
            const double u = x - 5, v = y - 24, r = std::hypot(u, v), angle = std::abs(std::atan2(v, u));
            const auto tongue = [&](double at, double width, double length) {
                return length * std::exp(-std::pow((angle - at) / width, 2));
            };
            // Straight ahead the gas reaches 7 + 52 = 59 from x = 5, just to the right edge at 64;
            // straight back only 7. The absolute angle mirrors the two side tongues, at about 36
            // and 72 degrees, above and below the axis.
            const double reach = 7 + tongue(0, .2, 52) + tongue(.62, .16, 26) + tongue(1.25, .2, 15);
            const double rough = (noise.Hills({x * .14 + 9, y * .22 + 9, 3}, 3) - .5) * .5;
            const double heat = std::clamp(1 - r / reach + rough * r / reach, 0., 1.);
            // The last factor brings the halo to 0 at 24 behind or beside the muzzle, before the
            // field ends and would cut it off.
            const double halo =
                std::exp(-std::hypot(u * .55, v) / 6.5) * .7 * std::clamp((24 - std::max(-u, std::abs(v))) / 8, 0., 1.);
            const double body = std::clamp(heat * 2.6, 0., 1.);
            return Shade{Mix(c, "#ffffff", std::clamp(heat * 2.2 - .35, 0., 1.)), std::max(halo, body)};
        });
    };
}

// What a missile leaves behind it, thinning out to the left.
Pen::Recipe Trail(Colour c) {
    return [=](Pen& p) {
        constexpr struct { double width, alpha; } strokes[] = {{7, .25}, {3.6, .6}, {1.5, 1}};
        for (const auto& s : strokes)
            p.Path({{'M', 0, 8}, {'L', 96, 8 - s.width}, {'A', s.width, 0, 1, 96, 8 + s.width}, {'Z'}},
                   Lin({{0, c, 0}, {.5, c, s.alpha * .35}, {1, s.width < 2 ? Colour("#ffffff") : c, s.alpha}},
                       {0, 0, 1, 0}));
    };
}

// A leap of lightning from the left to the right end, with short branches.
Pen::Recipe Lightning(Colour c, uint32_t seed) {
    return [=](Pen& p) {
        Random random(seed);
        std::function<void(Point, Point, double, int)> leap = [&](Point from, Point to, double wide, int branches) {
            Points points{from, to};
            // Every round puts a shifted middle into each piece and then roughly halves the shift.
            // The main leap of 124 starts at 21.1 and goes on with 11, 5.7, 3 and 1.5: five rounds
            // that turn 2 points into 33.
            for (double reach = std::hypot(to.x - from.x, to.y - from.y) * .17; reach > 1; reach *= .52) {
                Points finer;
                for (size_t i = 0; i + 1 < points.size(); i++) {
                    const Point &a = points[i], &b = points[i + 1];
                    finer.insert(finer.end(), {a,
                                               {(a.x + b.x) / 2 + random.Uniform(-.4, .4) * reach,
                                                (a.y + b.y) / 2 + random.Uniform(-1, 1) * reach}});
                }
                finer.push_back(points.back());
                points = std::move(finer);
            }
            for (const auto& [width, alpha] : {std::pair{9., .08}, {5.5, .16}, {3., .45}})
                p.Line(points, c, width * wide, alpha, true);
            p.Line(points, Mix(c, "#ffffff", .85), 1.3 * wide, 1, true);
            for (int i = 0; i < branches; i++) {
                // From 33 points this picks an index from 4 to 24, away from both ends. A branch
                // gets 0 branches of its own, which ends the recursion.
                const Point at = points[size_t(points.size() * random.Uniform(.15, .75))];
                leap(at, {at.x + random.Uniform(14, 34), at.y + random.Choice({-1., 1.}) * random.Uniform(8, 17)},
                     wide * .5, 0);
            }
        };
        leap({2, 24}, {126, 24}, 1, 3);
    };
}

// Power held together by a field; it turns as it flies.
Pen::Recipe EnergyBall(Colour c) {
    return [=](Pen& p) {
        const Noise noise(17);
        ShadeField(p, -16, -16, 80, 80, [&](double x, double y) {
            const double u = (x - 24) / 20, v = (y - 24) / 20, r = std::hypot(u, v);
            if (r > 2) return Shade{c, 0};
            const double halo = std::exp(-std::max(0., r - .9) * 4.2) * .55 * std::clamp((2 - r) * 3, 0., 1.);
            // cover softens the rim over less than one unit. z lifts the point onto a sphere, so
            // that the cells crowd towards the rim and the ball looks round; the maximum keeps the
            // root defined outside it.
            const double cover = std::clamp((1 - r) * 24 + .5, 0., 1.), z = std::sqrt(std::max(0., 1 - r * r));
            const double cell = noise.Ridges({u * 1.8 + 9, v * 1.8 + 9, z * 1.8 + 9}, 3);
            const double light = std::clamp(std::pow(cell, 2.4) * 1.5 + std::pow(r, 5) * .7 + .1, 0., 1.);
            return Shade{Mix(c, Mix(Mix(c, "#06101e", .45), Mix(c, "#ffffff", .85), light), cover),
                         std::max(halo, cover * (.85 + light * .15))};
        });
    };
}

// Light that streaks sideways over the lens.
Pen::Recipe LensGlow(Colour c) {
    return [=](Pen& p) {
        p.Disc(96, 32, 32, Glow(c, .9));
        p.Disc(96, 32, 96, Rad({{0, "#ffffff", .9}, {.2, c, .5}, {1, c, 0}}), 2.2);
        p.Disc(96, 32, 60, Rad({{0, "#ffffff", 1}, {.3, c, .4}, {1, c, 0}}), 1);
    };
}

// What a hit throws on the armour around it: no core, since the hit itself is drawn above.
Pen::Recipe Shine(Colour c) {
    return [=](Pen& p) {
        const Colour warm = Mix(c, "#ffffff", .3);
        p.Disc(48, 48, 48, Rad({{0, warm, .62}, {.2, warm, .48}, {.45, c, .22}, {.72, c, .06}, {1, c, 0}}));
    };
}

std::vector<Picture> Lights() {
    std::vector<Picture> pictures;
    for (const Hue& hue : kHues) {
        const Colour c = hue.colour;
        // The returned reference is good only for the chained calls, since the next emplace_back
        // may move the elements.
        const auto add = [&](const char* name, double w, double h, Pen::Recipe draw) -> Picture& {
            return pictures.emplace_back(Named(name, hue), w, h, std::move(draw));
        };
        add("beam", 128, 56, Beam(c, 56, 1)).Margin(0);
        add("beam-threads", 128, 32, Threads(c)).Margin(0);
        add("beam-wide", 128, 96, Stream(c)).Margin(0);
        add("flare", 128, 128, [c](Pen& p) { Flare(p, 64, 64, 62, c, 3); });
        add("bolt", 48, 10, Bolt(c, 48, 3.4));
        add("muzzle", 64, 48, Muzzle(c)).Pivot(.06, .5);
        add("trail", 100, 16, Trail(c)).Pivot(1, .5);
        // The glow at the nozzle has a radius of 13 * 2.6 = 33.8 and spills over the picture,
        // hence the wide margin.
        add("jet", 92, 34, [c](Pen& p) { Jet(p, 92, 17, 90, 13, c); }).Pivot(1, .5).Margin(40);
        add("energy-ball", 48, 48, EnergyBall(c));
        add("lens", 192, 64, LensGlow(c));
        add("shine", 96, 96, Shine(c)).Density(1).Margin(0);
    }
    // Blue and red share the seed, so number i has the same shape in both.
    for (const uint32_t i : {1, 2, 3, 4}) {
        pictures.emplace_back("lightning-" + std::to_string(i), 128, 48, Lightning("#7fc8ff", i * 7)).Pivot(0, .5);
        pictures.emplace_back("lightning-red-" + std::to_string(i), 128, 48, Lightning("#ff5a6a", i * 7)).Pivot(0, .5);
    }
    return pictures;
}
const Pictures lights(Lights());

}  // namespace
