// What remains of things: explosions, smoke, fire, sparks, debris, shields that are hit.
#include <algorithm>
#include <cmath>
#include <numbers>

#include "effects/Effects.h"
#include "space/Noise.h"

namespace {

// Paints what is left after a hit, mostly as recipes that compute colour and opacity from noise or
// lay soft strokes over each other. Heat is the shared scale from smoke to white fire: the
// explosion slides down it from frame to frame, while burning puffs read it at one moment. Remains
// gives each recipe its name, size and seed, and its list fills the remains object during static
// initialisation. The recipes share no changing state, so they may be drawn in any order.
constexpr double kPi = std::numbers::pi;

Colour Heat(double t) {  // 0 smoke, 1 white
    static constexpr Colour steps[] = {"#17131d", "#3a2224", "#8f2a18", "#e0561c", "#ff9a34", "#ffd67a", "#fffbe8"};
    // Stopping short of 1 keeps int(k) at 5 or below, so that the step after it still exists. A t
    // of .25 gives k = 1.5, half way between the second and the third colour.
    const double k = std::clamp(t, 0., .9999) * 6;
    return Mix(steps[int(k)], steps[int(k) + 1], k - int(k));
}

// One picture of a ball of fire that grows, tears open and turns into smoke.
constexpr int kFrames = 16;
Pen::Recipe Explosion(int frame) {
    return [=](Pen& p) {
        const Noise noise(21);
        // t runs from 0 in the first frame to 1 in the last, so kFrames must be at least 2. The
        // ball grows fast and then slows down: reach is 35 at the start, about 63 half way and
        // 67.2 at the end.
        const double t = double(frame) / (kFrames - 1), reach = 70 * (.5 + .46 * (1 - std::pow(1 - t, 3)));
        ShadeField(p, 0, 0, 160, 160, [&](double x, double y) {
            const double u = (x - 80) / reach, v = (y - 80) / reach, r = std::hypot(u, v);
            if (r > 1.7) return Shade{"#ff8a2a", 0};
            // The same cloud in every frame: it swells outwards and drifts a little.
            const Spot place{u * 2.1 + 9, v * 2.1 + 9, 9 + t * 1.1};
            const double cloud = noise.Hills(place, 5),
                         fold = noise.Ridges({place.x * .8, place.y * .8, place.z + 4}, 4);
            // Positive inside the cloud and falling outwards; the noise shifts that border, which
            // tears the ball open. Both the opacity and the heat are taken from it.
            const double body = 1.08 - r + (cloud - .5) * 1.15 - (fold - .5) * .3;
            const double alpha = Ease(.06, .34 + t * .5, body) * (1 - Ease(.68, 1.06, t));
            // The upper left of every fold is lit by the sun, once the fire is out.
            const double lit = noise.Hills({place.x - .12, place.y - .12, place.z}, 4) - cloud;
            // Time cools the whole cloud: with body .5 and fold .4 the heat is .975 in the first
            // frame, almost white, and -.375 in the last, which Heat clamps to smoke.
            const double heat = body * 1.25 + (fold - .4) * .45 + .35 - t * 1.35;
            // A negative lit means less cloud towards the upper left, so the place faces the sun:
            // -.05 gives .5 of the grey, +.05 none. The first factor holds this back until t
            // passes .45.
            const Colour colour = Mix(Heat(heat), "#8a7a7c", Ease(.45, .9, t) * std::clamp(.25 - lit * 5, 0., .6));
            // The flash is over once t passes .35, that is from the seventh frame on.
            const double flash = std::exp(-r * r * 1.6) * std::max(0., .9 - t * 2.6);
            // The bounds are turned round, so this factor falls outwards, from about 73 to 82
            // units from the middle, and the cloud fades before the picture, 80 to each side, cuts
            // it.
            return Shade{Mix(colour, "#fffbe8", flash), std::clamp(std::max(alpha, flash), 0., 1.) *
                                                            Ease(1.14, 1.02, std::hypot(x - 80, y - 80) / 72)};
        });
    };
}

// A single puff, lit on its upper left side. Burning ones have no shade.
Pen::Recipe Cloud(uint32_t seed, bool burns) {
    return [=](Pen& p) {
        const Noise noise(seed);
        ShadeField(p, 0, 0, 64, 64, [&](double x, double y) {
            const double u = (x - 32) / 30, v = (y - 32) / 30, r = std::hypot(u, v);
            // It is asked twice: at the point itself, and a little to the upper left. If the puff
            // is thinner there, the surface faces the light: a difference of .2 lifts the light
            // from .42 to .72.
            const auto thick = [&](double a, double b) {
                return 1.05 - std::hypot(a, b) * 1.1 + (noise.Hills({a * 1.7 + 9, b * 1.7 + 9, 5}, 5) - .5) * 1.3;
            };
            const double body = thick(u, v), alpha = Ease(.05, .75, body) * Ease(1.04, .8, r);
            if (burns) return Shade{Heat(body * .85 + .2), alpha};
            const double light = std::clamp(.42 + (body - thick(u - .13, v - .13)) * 1.5, 0., 1.);
            return Shade{Mix("#22344c", "#d4e2ec", light), alpha * .85};
        });
    };
}

// A torn piece of plating.
Pen::Recipe Debris(uint32_t seed) {
    return [=](Pen& p) {
        Random random(seed);
        Points shape;
        const int corners = random.Range(4, 7);
        for (int i = 0; i < corners; i++) {
            // A corner strays by at most a quarter of its slot, so the corners keep their order
            // and the outline doesn't cross itself. A radius below 10 keeps it inside the picture
            // of 20.
            const double angle = 2 * kPi * (i + random.Uniform(-.25, .25)) / corners, r = random.Uniform(4.5, 9);
            shape.push_back({10 + r * std::cos(angle), 10 + r * std::sin(angle)});
        }
        const Points face = p.Plate(shape, 1, random.Choice({"armour", "hull", "steel"}), 0);
        p.Plating(face, seed, 7);
        // This fills the bevel along the first edge, and relies on face having its corners in the
        // order of shape. It comes after the plating so that the glow stays uncovered.
        p.Poly({shape[0], shape[1], face[1], face[0]}, "#ff9a3c", {.fillOpacity = .8});  // still hot where it tore
    };
}

void Spark(Pen& p) {
    p.Disc(18, 5, 11, Glow("#ffb45a", .6), 4.5);
    p.Poly({{0, 5}, {22, 3.2}, {28, 5}, {22, 6.8}},
           Lin({{0, "#ff8a3a", 0}, {.6, "#ffc35c", .9}, {1, "#fffbe8"}}, {0, 0, 1, 0}));
}

void Ember(Pen& p) {
    p.Disc(8, 8, 8, Glow("#ff7a2a", .8));
    p.Poly(Ngon(8, 8, 2.2, 4, .4), "#ffe2ac");
}

Pen::Recipe ShockRing(Colour bright, Colour c) {
    return [=](Pen& p) {
        p.Disc(80, 80, 74, Rad({{0, c, 0}, {.74, c, 0}, {.93, c, .16}, {1, c, 0}}));
        const Paint edge = Lin({{0, bright}, {.5, c, .55}, {1, c, .25}});
        constexpr struct { double width, alpha; } strokes[] = {{14, .07}, {8, .13}, {4, .28}, {1.6, .9}};
        for (const auto& s : strokes)
            p.Disc(80, 80, 70, {}, 0, {.stroke = edge, .strokeWidth = s.width, .strokeOpacity = s.alpha});
    };
}

// A bubble that is only seen at its rim; stretched to the ship's size.
Pen::Recipe ShieldRim(Colour c) {
    return [=](Pen& p) {
        p.Disc(128, 128, 126, Rad({{0, c, 0}, {.78, c, .015}, {.93, c, .09}, {1, c, .26}}));
        const Paint edge = Lin({{0, "#ffffff"}, {.3, c, .9}, {.6, c, .35}, {1, c, .6}});
        for (const auto& [width, alpha] : {std::pair{7., .08}, {4., .14}, {1.5, .7}})
            p.Disc(128, 128, 126 - width / 4, {}, 0, {.stroke = edge, .strokeWidth = width, .strokeOpacity = alpha});
    };
}

// Where a shield is hit it shows its hexagons, brighter towards the hit.
Pen::Recipe ShieldHit(Colour c) {
    return [=](Pen& p) {
        constexpr double kCell = 12, kReach = 80;
        for (int row = -5; row <= 5; row++)
            for (int column = -5; column <= 5; column++) {
                // Hexagons on their points lie 1.732 radii apart in a row and 1.5 between rows,
                // with odd rows shifted by half a cell. For negative odd rows the remainder is -1,
                // which still counts as true.
                const double x = (column + (row % 2 ? .5 : 0)) * kCell * 1.732, y = row * kCell * 1.5;
                const double near = 1 - std::hypot(x, y) / kReach;
                // Besides sparing cells that would hardly show, this keeps the base of the power
                // below from being negative.
                if (near <= .03) continue;
                p.Poly(Ngon(80 + x, 80 + y, kCell - 1.2, 6, kPi / 6), Mix(c, "#ffffff", near * .6),
                       {.fillOpacity = .62 * std::pow(near, 1.6) + .03,
                        .stroke = Mix(c, "#ffffff", .2 + near * .6),
                        .strokeWidth = 1.4,
                        .strokeOpacity = std::min(1., near * 1.7)});
            }
        p.Disc(80, 80, kReach * .8, Glow(c, .8));
    };
}

// The field of a section shield or of a power supply: a rim and a net of cells, wider than high things may be.
Pen::Recipe Field(Colour c, bool cells) {
    return [=](Pen& p) {
        p.Disc(160, 160, 156, Rad({{0, c, .05}, {.7, c, .07}, {.95, c, .2}, {1, c, .05}}));
        // The clip holds for the net or the rings until Shut. The rim is drawn after it, since the
        // clip at 154 would cut off its outer part.
        p.Open({.clip = {{'O', 160, 160, 154, 154}}});
        for (int row = -8; cells && row <= 8; row++)
            for (int column = -8; column <= 8; column++) {
                const double x = (column + (row % 2 ? .5 : 0)) * 26, y = row * 22.5, far = std::hypot(x, y) / 156;
                p.Poly(Ngon(160 + x, 160 + y, 14, 6, kPi / 6), {},
                       {.stroke = c, .strokeWidth = 1.2, .strokeOpacity = .06 + .35 * far * far});
            }
        // Without cells there are four dashed rings instead, at 40, 68, 96 and 124, a little
        // stronger towards the rim.
        for (double r = 40; !cells && r < 150; r += 28)
            p.Disc(160, 160, r, {}, 0,
                   {.stroke = c, .strokeWidth = 1.4, .strokeOpacity = .12 + r / 700, .dashes = {18, 10}});
        p.Shut();
        for (const auto& [width, alpha] : {std::pair{8., .1}, {4., .2}, {1.6, .9}})
            p.Disc(160, 160, 155, {}, 0,
                   {.stroke = Mix(c, "#ffffff", .3), .strokeWidth = width, .strokeOpacity = alpha});
    };
}

// Battle damage that lies over a part: burnt plate with glowing tears.
Pen::Recipe Scorch(uint32_t seed) {
    return [=](Pen& p) {
        Random random(seed);
        for (int i = 0; i < 12; i++) {
            // A random angle with a random distance, instead of random x and y, crowds the patches
            // towards the middle. All the soot comes before the tears, so that none of it covers
            // their glow.
            const double angle = random.Uniform(0, 2 * kPi), d = 32 * random() * .7;
            p.Disc(32 + d * std::cos(angle), 32 + d * std::sin(angle), 32 * random.Uniform(.3, .62), Puff("#0a0608"), 0,
                   {.fillOpacity = 1});
        }
        for (int i = 0; i < 8; i++) {
            const double angle = random.Uniform(0, 2 * kPi), d = 32 * random() * .55, r = 32 * random.Uniform(.05, .11);
            const double x = 32 + d * std::cos(angle), y = 32 + d * std::sin(angle);
            p.Disc(x, y, r * 4, Glow("#ff7a2a", .8));
            p.Poly(Ngon(x, y, r, 4, random()), "#ffe2ac");
        }
    };
}

std::vector<Picture> Remains() {
    std::vector<Picture> pictures;
    const auto number = [](const char* name, int i) { return name + std::to_string(i); };
    for (int i = 0; i < kFrames; i++)
        pictures.emplace_back(number(i < 9 ? "blast-0" : "blast-", i + 1), 160, 160, Explosion(i))
            .Density(1.25)
            .Margin(0);
    for (int i = 1; i <= 4; i++) {
        pictures.emplace_back(number("smoke-", i), 64, 64, Cloud(i * 5, false)).Density(1.5);
        pictures.emplace_back(number("fire-", i), 64, 64, Cloud(i * 5 + 2, true)).Density(1.5);
        pictures.emplace_back(number("scorch-", i), 64, 64, Scorch(i));
    }
    for (int i = 1; i <= 6; i++) pictures.emplace_back(number("debris-", i), 20, 20, Debris(i + 1));
    for (const Hue& hue : kHues) {
        pictures.emplace_back(Named("ring", hue), 160, 160, ShockRing(Mix(hue.colour, "#ffffff", .75), hue.colour))
            .Density(1.5);
        pictures.emplace_back(Named("shield-hit", hue), 160, 160, ShieldHit(hue.colour)).Density(1.5);
    }
    // Taken by position, so the order of kHues matters here: the first two are teal and red.
    for (const Hue& hue : {kHues[0], kHues[1]}) {
        pictures.emplace_back(Named("shield-rim", hue), 256, 256, ShieldRim(hue.colour));
        pictures.emplace_back(Named("shield-field", hue), 320, 320, Field(hue.colour, true)).Density(1);
    }
    pictures.emplace_back("power-field", 320, 320, Field(kAmber, false)).Density(1);
    pictures.emplace_back("spark", 28, 10, Spark).Pivot(1, .5);
    pictures.emplace_back("ember", 16, 16, Ember);
    return pictures;
}
const Pictures remains(Remains());

}  // namespace
