// Signs that a battle lays over the ships: aims, ranges, what a weapon does to a part.
#include <cmath>
#include <numbers>

#include "effects/Effects.h"
#include "space/Noise.h"

namespace {

constexpr double kPi = std::numbers::pi;

// An arc of the mark's ring, in turns.
void Arc(Pen& p, double r, double from, double to, Colour c, double width) {
    // Angles are given as turns, and y grows downward, so 0 lies to the right and .25 points down.
    // The centre is fixed at 64, which suits only pictures of 128 by 128.
    const auto at = [&](double turn) {
        return Point{64 + r * std::cos(2 * kPi * turn), 64 + r * std::sin(2 * kPi * turn)};
    };
    const Point a = at(from), b = at(to);
    // The first flag picks the longer way round once the arc passes half a turn: .04 to .21 gives
    // 0, 0 to .999 gives 1. A full turn would put both ends on one point, so closed rings stop at
    // .999.
    const Steps arc{{'M', a.x, a.y}, {'A', r, to - from > .5 ? 1. : 0., 1, b.x, b.y}};
    // Widest and faintest first, then narrower, then a whitened core, which together read as a
    // glow. A width of 3 is stroked at 10.2, 6 and 3.
    p.Path(arc, {}, {.stroke = c, .strokeWidth = width * 3.4, .strokeOpacity = .16});
    p.Path(arc, {}, {.stroke = c, .strokeWidth = width * 2, .strokeOpacity = .25});
    p.Path(arc, {}, {.stroke = Mix(c, "#ffffff", .35), .strokeWidth = width});
}

// A line that points away from the centre, between two radii. Like the arc, it is laid on a faint,
// wider copy of itself.
void Tick(Pen& p, double turn, double from, double to, Colour c, double width) {
    const double u = std::cos(2 * kPi * turn), v = std::sin(2 * kPi * turn);
    const Points line{{64 + from * u, 64 + from * v}, {64 + to * u, 64 + to * v}};
    p.Line(line, c, width * 2.4, .25);
    p.Line(line, Mix(c, "#ffffff", .5), width);
}

Pen::Recipe Aim(Colour c) {
    // The recipe runs after this function has returned, so it holds its own copy of the colour.
    return [c](Pen& p) {
        for (int i = 0; i < 4; i++) {
            // Each arc ends .04 before the next quarter and starts .04 after it. That leaves a gap
            // of .08 turn, in the middle of which the long tick crosses the ring at 44.
            Arc(p, 44, i / 4. + .04, i / 4. + .21, c, 3);
            Tick(p, i / 4., 30, 56, c, 3);
            Tick(p, i / 4., 8, 16, c, 2);
        }
        p.Disc(64, 64, 2.4, "#ffffff");
    };
}

// All guns on one place.
Pen::Recipe Focus(Colour c) {
    return [c](Pen& p) {
        p.Disc(64, 64, 60, Rad({{0, c, .28}, {.6, c, .06}, {1, c, .16}}));
        Arc(p, 58, 0, .999, c, 2);
        for (int i = 0; i < 3; i++) {
            Arc(p, 40, i / 3. + .05, i / 3. + .26, c, 3.4);
            const double a = 2 * kPi * i / 3, u = std::cos(a), v = std::sin(a);
            // Turns the arrow's own axes towards its third of the circle: the first measure runs
            // outward, the second at right angles to it. For i = 0, at(30, 0) is the point (94,
            // 64).
            const auto at = [&](double along, double across) {
                return Point{64 + along * u - across * v, 64 + along * v + across * u};
            };
            // The tip is at radius 30 and the wings at 50, so the arrow points inward. It sits in
            // the gap that the arcs leave around each third.
            p.Poly({at(30, 0), at(50, -9), at(46, 0), at(50, 9)}, Mix(c, "#ffffff", .45));
        }
        p.Disc(64, 64, 5, {}, 0, {.stroke = "#ffffff", .strokeWidth = 2});
    };
}

// Where the great missile will fall. Its edge is the edge of the blast.
void Nuclear(Pen& p) {
    const Colour c = "#ffc04d";
    p.Disc(64, 64, 62, Rad({{0, "#ff6a3a", .32}, {.7, "#ff8a3a", .1}, {1, c, .28}}));
    Arc(p, 61, 0, .999, c, 1.8);
    for (int i = 0; i < 24; i++) Tick(p, i / 24., 53, 58, c, 1.6);
    for (int i = 0; i < 3; i++) {
        // The first blade points straight down. With .5 radian to each side a blade spans about 57
        // degrees, and the gaps between blades are a little wider, about 63.
        const double a = kPi / 2 + i * 2 * kPi / 3, w = .5;
        const auto at = [&](double r, double b) { return Point{64 + r * std::cos(b), 64 + r * std::sin(b)}; };
        const Point m = at(12, a - w), q = at(40, a - w), s = at(40, a + w), e = at(12, a + w);
        // Out along one side, round the outer edge, back along the other side and round the inner
        // edge. The inner arc needs the opposite sweep flag, since it is travelled backwards.
        p.Path({{'M', m.x, m.y},
                {'L', q.x, q.y},
                {'A', 40, 0, 1, s.x, s.y},
                {'L', e.x, e.y},
                {'A', 12, 0, 0, m.x, m.y},
                {'Z'}},
               c, {.fillOpacity = .8});
    }
    p.Disc(64, 64, 7, c);
}

// A bubble in which time runs slowly.
void SlowZone(Pen& p) {
    const Noise noise(31);
    ShadeField(p, 0, 0, 320, 320, [&](double x, double y) {
        // The radius is 1 at 156 from the middle. The cut at 1.02 falls at about 159, just inside
        // the picture's 160, so the bubble is not clipped by its frame.
        const double u = (x - 160) / 156, v = (y - 160) / 156, r = std::hypot(u, v);
        if (r > 1.02) return Shade{"#b07aff", 0};
        // Adding the radius to the angle winds the streaks into a spiral. The noise is read at the
        // cosine and sine of that angle, not at the angle itself, because atan2 jumps at the left
        // and would leave a seam there.
        const double angle = std::atan2(v, u) + r * 2.2,
                     streak = noise.Ridges({std::cos(angle) * 1.6 + 9, std::sin(angle) * 1.6 + 9, r * 3}, 4);
        // The high power keeps the rim thin: it adds .75 at r = 1, about .17 at .9 and next to
        // nothing at .5.
        const double rim = std::pow(r, 14) * .75, body = .1 + std::pow(streak, 3) * .5 * r;
        // The last factor falls from 1 to 0 between r = 1.003 and 1.02, some two and a half
        // pixels, which smooths the edge.
        return Shade{Mix("#6a3ad0", "#e4d0ff", std::clamp(streak * .5 + rim, 0., 1.)),
                     std::clamp(body + rim, 0., 1.) * std::clamp((1.02 - r) * 60, 0., 1.)};
    });
}

// Small things that rise from a part under an effect. They are scattered as particles.
void IceShard(Pen& p) {
    p.Disc(16, 16, 15, Glow("#9fe4ff", .5));
    // Two facets share the edge from (16, 2) to (16, 30); the left one is the brighter, as if lit
    // from that side.
    p.Poly({{16, 2}, {21, 14}, {16, 30}}, "#5fb4e0");
    p.Poly({{16, 2}, {16, 30}, {11, 14}}, "#f0fcff");
    p.Poly({{24, 8}, {27, 15}, {23, 23}, {21, 15}}, "#a8e0f8");
}

void Virus(Pen& p) {
    // Spikes start at radius 7, inside the dome of radius 8 that is drawn last and hides their
    // roots.
    for (int i = 0; i < 8; i++) {
        const double u = std::cos(kPi * i / 4), v = std::sin(kPi * i / 4);
        p.Line({{16 + 7 * u, 16 + 7 * v}, {16 + 12 * u, 16 + 12 * v}}, "#c07aff", 2);
        p.Disc(16 + 12.5 * u, 16 + 12.5 * v, 2, "#e4c4ff");
    }
    p.Dome(16, 16, 8, "#a04ae8", 15);
}

void AcidDrop(Pen& p) {
    p.Disc(16, 19, 14, Glow("#b8f05a", .5));
    p.Path(
        {{'M', 16, 3}, {'C', 19, 11, 25, 14, 25, 20}, {'C', 25, 32, 7, 32, 7, 20}, {'C', 7, 14, 13, 11, 16, 3}, {'Z'}},
        Lin({{0, "#f0ffc0"}, {.45, "#a8e040"}, {1, "#3a7a14"}}));
    p.Disc(12.5, 19, 2.2, "#ffffff", 3.4, {.fillOpacity = .85});
}

Pen::Recipe Plus(Colour c) {
    return [c](Pen& p) {
        p.Disc(16, 16, 15, Glow(c, .5));
        p.Poly({{12, 5},
                {20, 5},
                {20, 12},
                {27, 12},
                {27, 20},
                {20, 20},
                {20, 27},
                {12, 27},
                {12, 20},
                {5, 20},
                {5, 12},
                {12, 12}},
               Lin({{0, "#ffffff"}, {.4, Mix(c, "#ffffff", .4)}, {1, c}}));
    };
}

void Feather(Pen& p) {  // power that streams to the guns
    p.Disc(16, 16, 15, Glow(kAmber, .5));
    // Two chevrons, the second 9 lower. Each is 6 thick at its peak, so 3 stay free between them.
    for (const double y : {4., 13.})
        p.Poly({{6, y + 10}, {16, y}, {26, y + 10}, {26, y + 15}, {16, y + 6}, {6, y + 15}},
               Lin({{0, "#fff2cc"}, {1, "#f2a32e"}}, {0, 0, 0, 1}));
}

// Recipes draw in fixed coordinates, so a size here must change together with its recipe: 128 goes
// with a centre of 64, 320 with 160 and 32 with 16.
const Pictures marks{
    {"aim-teal", 128, 128, Aim(kTeal)},
    {"aim-red", 128, 128, Aim("#ff4a55")},
    {"mark-focus-teal", 128, 128, Focus(kTeal)},
    {"mark-focus-red", 128, 128, Focus("#ff4a55")},
    {"mark-nuclear", 128, 128, Nuclear},
    Picture("slow-zone", 320, 320, SlowZone).Density(1),
    {"ice-shard", 32, 32, IceShard},
    {"virus", 32, 32, Virus},
    {"acid-drop", 32, 32, AcidDrop},
    {"plus-green", 32, 32, Plus("#5fe08a")},
    {"plus-teal", 32, 32, Plus(kTeal)},
    {"boost", 32, 32, Feather},
};

}  // namespace
