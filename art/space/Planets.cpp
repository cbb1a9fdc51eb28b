// Worlds and rocks: a sphere lit from the upper left, with a bright rim, air around it and a night side.
#include <algorithm>
#include <cmath>
#include <optional>

#include "Pictures.h"
#include "space/Noise.h"

namespace {

struct Ground {
    Colour colour;
    double height = 0;  // its slopes catch the light
    double glow = 0;    // seen on the night side too
};

// Where a planet's ground and weather come from. The place is a point of the unit sphere, its y along the axis.
class Terrain {
public:
    // What is seen from near shows more of its weather, and finer.
    explicit Terrain(uint32_t seed, bool near = false) : noise(seed), finer(near ? 2 : 1), more(near ? 2 : 0) {
        Random random(seed + 3);
        for (int i = 0; i < 150; i++) {
            const double y = random.Uniform(-1, 1), angle = random.Uniform(0, 6.283), r = std::sqrt(1 - y * y);
            hollows.push_back({{r * std::cos(angle), y, r * std::sin(angle)},
                               random.Choice({.02, .02, .03, .03, .04, .05, .07, .13}) * random.Uniform(.8, 1.3)});
        }
        // The small ones are the youngest.
        std::sort(hollows.begin(), hollows.end(), [](const Hollow& a, const Hollow& b) { return a.size < b.size; });
    }

    double Hills(const Spot& q, double x, double y, int octaves, double shift = 0) const {
        return noise.Hills(Place(q, x, y, shift), octaves + more);
    }
    double Ridges(const Spot& q, double x, double y, int octaves, double shift = 0) const {
        return noise.Ridges(Place(q, x, y, shift), octaves + more);
    }
    // Bowls with a raised rim.
    double Craters(const Spot& q) const {
        double height = 0, left = 1;  // of the older ground inside a younger hollow
        for (const Hollow& h : hollows) {
            const double dx = q.x - h.centre.x, dy = q.y - h.centre.y, dz = q.z - h.centre.z;
            const double d = std::sqrt(dx * dx + dy * dy + dz * dz) / h.size;
            if (d < 1) {
                height += left * ((d * d - 1) * h.size * .22 + h.size * .1 * d * d);
                left *= std::pow(d, 6);
            } else if (d < 1.6) {
                height += left * h.size * .1 * (1.6 - d) / .6;
            }
        }
        return height;
    }

    // The depth of what has steep sides. From near they are a few pixels wide, and deep ones would be cut out in steps.
    double Steep(double depth) const { return more ? depth * .15 : depth; }

private:
    struct Hollow {
        Spot centre;
        double size;
    };
    Spot Place(const Spot& q, double x, double y, double shift) const {
        return {q.x * x * finer + shift + 9, q.y * y * finer + shift + 9, q.z * x * finer + shift + 9};
    }
    Noise noise;
    double finer;
    int more;
    std::vector<Hollow> hollows;
};

Colour Along(std::initializer_list<Colour> colours, double t) {
    const double k = std::clamp(t, 0., .9999) * (colours.size() - 1);
    return Mix(colours.begin()[int(k)], colours.begin()[int(k) + 1], k - int(k));
}

Ground Ocean(const Terrain& t, const Spot& q) {
    const double bend = t.Hills(q, 2, 4, 4) * 1.6;
    const double deep = t.Hills({q.x + bend * .1, q.y, q.z}, 2.2, 4, 5);
    const double front = t.Ridges({q.x, q.y + bend * .2, q.z + bend * .16}, 1.6, 4, 6), wisps = t.Hills(q, 8, 17, 7);
    const Colour water = Along({"#05182c", "#0c3a5c", "#1c7594", "#58bccb"}, (deep - .25) * 1.9);
    return {Mix(water, "#f2fcff", Ease(.56, .98, front * .62 + wisps * .72 + (deep - .5) * .3) * .95)};
}

Ground Gas(const Terrain& t, const Spot& q) {
    const double whirl = t.Hills(q, 3, 9, 4) - .5, drift = t.Hills(q, 1.2, 3, 2) - .5;
    const double dx = q.x - .25, dy = q.y - .32, storm = std::sqrt(dx * dx * 5 + dy * dy * 26);
    const double band =
        t.Hills({0, q.y * 3.4 + whirl * .34 + drift * .3 + (storm < 1 ? (1 - storm) * .35 : 0), 0}, 1, 2.1, 3, 20);
    const Colour belt =
        Along({"#5a3230", "#94583e", "#cf9260", "#f0cf9c", "#fff0d4", "#d49a68", "#a8683f"}, (band - .2) * 1.7);
    return {Mix(belt, "#c85a3a", Ease(.55, .3, storm) * .75), t.Steep(whirl * .03)};
}

Ground Ice(const Terrain& t, const Spot& q) {
    const double plain = t.Hills(q, 2.6, 2.6, 6), crack = t.Ridges(q, 2.4, 2.4, 5, 4);
    const Colour ice = Along({"#3a7ca8", "#7fb8d6", "#bfe2f2", "#f4fcff"}, (plain - .25) * 1.9 + std::abs(q.y) * .25);
    const double split = Ease(.66, .84, crack);
    return {Mix(ice, "#1a4a74", split * .8), plain * .1 - t.Steep(split * .03)};
}

Ground Desert(const Terrain& t, const Spot& q) {
    const double bend = t.Hills(q, 2.6, 4, 4) * 1.6, rock = t.Hills(q, 2.2, 3, 6, 7),
                 canyon = t.Ridges(q, 2, 4, 6, bend);
    const Colour sand = Along({"#6a2c18", "#a85a2e", "#d88c48", "#f4c080", "#ffe4b4"}, (rock - .22) * 1.8);
    const double cut = Ease(.6, .85, canyon);
    return {Mix(sand, "#4a1c12", cut * .7), rock * .16 - t.Steep(cut * .06)};
}

Ground Lava(const Terrain& t, const Spot& q) {
    const double bend = t.Hills(q, 3, 3, 3), rock = t.Hills(q, 3, 3, 6, 5);
    const double crack = t.Ridges({q.x + bend * .16, q.y + bend * .16, q.z}, 1.7, 1.7, 5),
                 heat = Ease(.66, .95, crack + (rock - .5) * .2);
    const Colour crust = Along({"#140d12", "#2c1c20", "#5c3c38", "#94685a"}, (rock - .25) * 1.8);
    return {Mix(crust, Along({"#7a1408", "#e8461a", "#ff9a34", "#fff0b0"}, heat), std::min(1., heat * 2.4)), rock * .16,
            std::min(1., heat * 2)};
}

Ground Dust(const Terrain& t, const Spot& q) {
    const double plain = t.Hills(q, 2, 2, 6), fine = t.Hills(q, 9, 9, 5);
    return {Along({"#33485e", "#5c768c", "#8ca6b8", "#c8dae4"}, (plain - .3) * 2.2 + (fine - .5) * .4),
            t.Craters(q) + fine * .03};
}

Ground Stone(const Terrain& t, const Spot& q) {
    const double rough = t.Hills(q, 2.4, 2.4, 6), fine = t.Hills(q, 8, 8, 3);
    return {Along({"#3a3840", "#716a66", "#a89e92", "#dcd2c0"}, (rough - .26) * 1.7 + (fine - .5) * .4),
            t.Craters(q) * 1.6 + rough * .3};
}

Ground Ore(const Terrain& t, const Spot& q) {
    const Ground stone = Stone(t, q);
    const double vein = Ease(.62, .8, t.Ridges(q, 1.8, 1.8, 4, 6));
    return {Mix(stone.colour, Along({"#7a4a34", "#c08a64", "#f4dcc0"}, t.Hills(q, 9, 9, 2)), vein * .85),
            stone.height + vein * .05};
}

Ground Frost(const Terrain& t, const Spot& q) {
    const Ground stone = Stone(t, q);
    const double cover = Ease(.42, .58, t.Hills(q, 2, 2, 4, 8));
    return {Mix(stone.colour, Along({"#6aa8cc", "#d4f0fc", "#ffffff"}, t.Hills(q, 5, 5, 3)), cover * .85),
            stone.height + cover * .04};
}

Ground Uranium(const Terrain& t, const Spot& q) {
    const Ground stone = Stone(t, q);
    const double vein = Ease(.66, .84, t.Ridges(q, 1.6, 1.6, 4, 3));
    return {Mix(Mix(stone.colour, "#20302c", .5), Along({"#1c8a4a", "#5fe08a", "#e4ffe8"}, vein), vein), stone.height,
            vein * .9};
}

struct World {
    const char* name;
    uint32_t seed;
    Ground (*ground)(const Terrain&, const Spot&);
    Colour air;
    double haze;       // how much of the air is seen
    double lumps = 0;  // how far a rock is from round
    Colour ring = {};  // of the dust around it, in the pictures that show one
};

const World kTable[] = {{"ocean", 7, Ocean, "#7fe6ff", 1},
                        {"gas", 15, Gas, "#ffd9a8", .6, 0, "#e8c49a"},
                        {"ice", 23, Ice, "#c8f0ff", .8, 0, "#bfe2f2"},
                        {"desert", 31, Desert, "#ffc48a", .55},
                        {"lava", 42, Lava, "#ff7a4a", .6},
                        {"moon", 12, Dust, "#a8d4ee", .2}};

const World kRocks[] = {
    {"asteroid-1", 3, Stone, "#ffffff", 0, .75},   {"asteroid-2", 8, Stone, "#ffffff", 0, .9},
    {"asteroid-3", 27, Stone, "#ffffff", 0, .65},  {"asteroid-iron", 18, Ore, "#ffffff", 0, .8},
    {"asteroid-ice", 26, Frost, "#ffffff", 0, .7}, {"asteroid-uranium", 33, Uranium, "#5fe08a", .1, .8}};

struct Sun {
    Spot at;                   // direction
    double noon, dusk = -.18;  // how directly it must shine for full daylight, and for any
};
// High for worlds that are shown for themselves. In a sector's sky the sun stands behind them: near ones are lit along
// their edge only, and stay dark where a screen has its buttons; of far ones half is seen.
constexpr Sun kHigh{{-.52, -.6, .61}, .92}, kBehind{{-.36, -.29, -.887}, .36, -.1}, kBeside{{-.63, -.73, .26}, .6};

double Dot(const Spot& a, const Spot& b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Spot Plus(const Spot& a, const Spot& b, double times) {
    return {a.x + b.x * times, a.y + b.y * times, a.z + b.z * times};
}
double Length(const Spot& a) { return std::sqrt(Dot(a, a)); }

// Dust around a planet. Its near half hangs lower, and its left end higher.
class Ring {
public:
    Ring(const World& world, const Spot& sun) : noise(world.seed + 60), colour(world.ring), sun(sun) {}

    // What is seen of one half at a place of the picture, measured in radii of the planet.
    Shade At(double u, double v, bool nearHalf) const {
        const double along = u * kAlong.x + v * kAlong.y, across = (v * kAlong.x - u * kAlong.y) / kFlat;
        if (across > 0 != nearHalf) return {colour, 0};
        const Spot place = Plus({along * kAlong.x, along * kAlong.y, 0}, kAcross, across);
        const double towards = Dot(place, sun);
        const double shadow = towards < 0 ? Ease(1.03, .95, Length(Plus(place, sun, -towards))) : 0;
        const double dust = Dust(std::hypot(along, across));
        return {Mix(Mix(colour, "#ffffff", dust * .4), "#040b19", shadow * .96), dust * (.82 - .3 * shadow)};
    }
    // How much of the sun's light reaches a place of the planet.
    double Light(const Spot& place) const {
        const double way = -Dot(place, kUp) / Dot(sun, kUp);
        return way > 0 ? 1 - .75 * Dust(Length(Plus(place, sun, way))) : 1;
    }

private:
    static constexpr double kInner = 1.32, kOuter = 2.12, kFlat = .24, kLean = .971;
    static constexpr Spot kAlong{.906, .423, 0}, kAcross{-.423 * kFlat, .906 * kFlat, kLean},
        kUp{.423 * kLean, -.906 * kLean, kFlat};

    double Dust(double out) const {
        if (out < kInner || out > kOuter) return 0;
        const double share = (out - kInner) / (kOuter - kInner);
        const double gap = 1 - .9 * std::exp(-std::pow((share - .64) / .035, 2));
        const double lanes = .35 + .9 * noise.Hills({out * 26, 3, 5}, 4);
        return std::clamp(lanes * gap * Ease(0, .06, share) * Ease(1, .86, share) * (1 - .35 * share), 0., 1.);
    }

    Noise noise;
    Colour colour;
    Spot sun;
};

Shade Over(const Shade& front, const Shade& back) {
    const double alpha = front.alpha + back.alpha * (1 - front.alpha);
    return {alpha > 0 ? Mix(back.colour, front.colour, front.alpha / alpha) : front.colour, alpha};
}

class Sphere {
public:
    Sphere(const World& world, double x, double y, double r, double pixel, const Sun& sun, bool ringed = false)
        : world(world), terrain(world.seed, r > 200), x(x), y(y), r(r), pixel(pixel), light(sun) {
        if (ringed) ring.emplace(world, sun.at);
    }

    Shade operator()(double px, double py) const {
        const double u = (px - x) / r, v = (py - y) / r;
        const Shade body = Body(u, v);
        return ring ? Over(ring->At(u, v, true), Over(body, ring->At(u, v, false))) : body;
    }

private:
    static constexpr double kTilt = -.42;

    Shade Body(double u, double v) const {
        const double radius = Radius(std::atan2(v, u));
        u /= radius, v /= radius;
        const double out = std::sqrt(u * u + v * v);
        const double side = out > 0 ? (u * sun.x + v * sun.y) / out / std::hypot(sun.x, sun.y) : 0;  // 1 faces the sun
        const Shade air = Air(out, side);
        const double cover = std::clamp((1 - out) * r / pixel + .5, 0., 1.);
        if (cover == 0) return air;
        const double z = std::sqrt(std::max(0., 1 - out * out));
        const Colour ground = Lit(u, v, z, out, side);
        return Over({ground, cover}, air);
    }

    double Radius(double angle) const {
        if (world.lumps == 0) return 1;
        const Spot q{std::cos(angle), std::sin(angle), 0};
        return .82 + world.lumps * (terrain.Hills(q, 1.1, 1.1, 1) - .5) +
               world.lumps * .25 * (terrain.Hills(q, 3, 3, 2) - .5);
    }

    // The planet's own axis is tilted.
    static Spot Turned(double u, double v, double z) {
        return {u * std::cos(kTilt) + v * std::sin(kTilt), -u * std::sin(kTilt) + v * std::cos(kTilt), z};
    }

    Shade Air(double out, double side) const {
        const double height = std::max(0., out - 1) / .075;
        const double shine = std::pow(std::clamp(side * .6 + .55, 0., 1.), 1.6);
        return {Mix(world.air, "#ffffff", .25 * std::exp(-height * 3)),
                height > 1 ? 0 : world.haze * .62 * shine * std::pow(1 - height, 2.6)};
    }

    Colour Lit(double u, double v, double z, double out, double side) const {
        constexpr double kStep = .012;
        const Ground ground = world.ground(terrain, Turned(u, v, z));
        const double towards =
            world.ground(terrain, Turned(u + sun.x * kStep, v + sun.y * kStep, z + sun.z * kStep)).height;
        const double slope = std::clamp((ground.height - towards) / kStep, -.6, .6);
        const double facing = u * sun.x + v * sun.y + z * sun.z;
        const double day = Ease(light.dusk, light.noon, facing + slope * std::clamp(facing + .3, 0., 1.) * .8) *
                           (ring ? ring->Light({u, v, z}) : 1);
        // Dusk has the colour of the air: what is white by day must not turn grey.
        const Colour night = Mix("#040b19", ground.colour, .05),
                     sky = Mix(Mix(world.air, "#10406c", .55), "#ffffff", Ease(0, .62, day));
        Colour c = Mix(night, {ground.colour.r * sky.r, ground.colour.g * sky.g, ground.colour.b * sky.b}, day);
        c = Mix(c, ground.colour, ground.glow * .85 * (1 - day) * Ease(-.8, -.25, facing));
        // Air gathers towards the rim; at the very edge the sun shines through it.
        const double towardsSun = std::clamp(side * .75 + .42, 0., 1.);
        c = Mix(c, world.air, std::pow(out, 9) * .55 * world.haze * towardsSun);
        return Mix(c, "#ffffff", Ease(1 - std::min(.025, 7 / r), 1, out) * .85 * std::sqrt(world.haze) * towardsSun);
    }

    const World& world;
    const Terrain terrain;
    const double x, y, r, pixel;
    const Sun light;
    const Spot sun = light.at;
    std::optional<Ring> ring;
};

constexpr double kBeltWidth = 1100, kBeltHeight = 280;

// Rocks by the hundred on a wide arc, in their own dust. Most are far away and take the colour of the sky.
void Belt(Pen& p) {
    constexpr int kCount = 1700;
    constexpr double kLargest = 19, kSpeck = 2.6;
    Random random(19);
    const auto onArc = [&](double x, double spread) {
        const double along = x / kBeltWidth - .5;
        return 90 + 440 * along * along + random.Gauss(0, spread);
    };
    for (int i = 0; i < 90; i++) {
        const double x = random.Uniform(90, kBeltWidth - 90);
        p.Disc(x, onArc(x, 9), random.Uniform(20, 52), Puff("#8fb0c8"), 0, {.fillOpacity = .14});
    }
    std::vector<double> sizes(kCount);
    for (double& size : sizes) size = .6 + kLargest * std::pow(random(), 70);
    std::ranges::sort(sizes);
    for (const double size : sizes) {
        const double x = random.Uniform(36, kBeltWidth - 36), y = onArc(x, 15 + size), near = Ease(1, 12, size);
        if (size < kSpeck) {
            p.Disc(x, y, size * .6, Mix("#58708a", "#dce8ee", std::pow(random(), 3)), 0, {.fillOpacity = .8});
            continue;
        }
        World rock = kRocks[random.Below(3)];
        rock.seed += uint32_t(random.Below(900));
        const double reach = size * 1.4;
        p.Open({.x = x, .y = y, .opacity = .55 + .45 * near});
        ShadeField(p, -reach, -reach, 2 * reach, 2 * reach, Sphere(rock, 0, 0, size, .7, kHigh));
        p.Shut();
    }
}

std::vector<Picture> Planets() {
    std::vector<Picture> pictures;
    pictures.push_back(Picture("belt", kBeltWidth, kBeltHeight, Belt).Density(1).Alone());
    for (const World& rock : kRocks)
        pictures.push_back(Picture(
            rock.name, 64, 64, [&rock](Pen& p) { ShadeField(p, 0, 0, 64, 64, Sphere(rock, 32, 32, 29, .5, kHigh)); }));
    for (const World& world : kTable) {
        const std::string name = std::string("planet-") + world.name;
        // Whole, for maps and distant backgrounds
        pictures.push_back(Picture(name, 200, 200, [&world](Pen& p) {
            ShadeField(p, -20, -20, 240, 240, Sphere(world, 100, 100, 100, .5, kHigh));
        }));
        // Far away in the sky of a sector
        pictures.push_back(Picture(name + "-far", 80, 80, [&world](Pen& p) {
            ShadeField(p, -8, -8, 96, 96, Sphere(world, 40, 40, 40, .5, kBeside));
        }));
        // The upper part of a near one, which rises from the lower edge of the screen
        pictures.push_back(
            Picture(name + "-rise", 1400, 560,
                    [&world](Pen& p) { ShadeField(p, 0, 0, 1400, 560, Sphere(world, 700, 700, 640, 1, kBehind)); })
                .Density(1)
                .Alone());
        if (world.ring.r == 0) continue;
        pictures.push_back(Picture(name + "-ring", 1400, 560,
                                   [&world](Pen& p) {
                                       ShadeField(p, 0, 0, 1400, 560, Sphere(world, 760, 470, 320, 1, kBehind, true));
                                   })
                               .Density(1)
                               .Alone());
    }
    return pictures;
}
const Pictures planets(Planets());

}  // namespace
