// A harbour far away in the sky of a sector: seen from the side, dark before the light, with its windows lit.
#include <cmath>

#include "Pictures.h"

namespace {

const Tone kFar{"#0c1a2c", "#284660", "#4c7390", "#8fb8d0", "#f0faff"};  // seen through a lot of space

// Half of a wheel around the mast: the far one lies behind it.
void Wheel(Pen& p, double y, double reach, double thick, bool nearHalf) {
    const double flat = reach * .2;
    Points outline;
    for (int i = 0; i <= 40; i++) {
        const double a = M_PI * i / 40 + (nearHalf ? 0 : M_PI);
        outline.push_back({reach * std::cos(a), y + flat * std::sin(a)});
    }
    p.Line(outline, kFar[0], thick + 1.6);
    p.Line(outline, nearHalf ? kFar[1] : kFar[0], thick);
    p.Line(Moved(outline, -.3, -thick * .42), Lin({{0, kFar[4]}, {.4, kFar[3]}, {1, kFar[1]}}, {0, 0, 1, 0}), .9, .9);
    if (!nearHalf) return;
    for (int i = 2; i < 39; i++)
        if (i * 7 % 5 > 1)
            p.Disc(outline[i].x, outline[i].y + .8, .9, i % 3 ? Colour("#ffd9a0") : kTeal, 0, {.fillOpacity = .95});
}

void Harbour(Pen& p) {
    p.Open({.x = 80, .y = 80, .rotate = -16});
    Wheel(p, -2, 62, 9, false);
    Wheel(p, 26, 38, 7, false);
    const Paint side = Lin({{0, kFar[4]}, {.16, kFar[3]}, {.4, kFar[1]}, {1, kFar[0]}}, {0, 0, 1, 0});
    p.Rect(-1, -66, 2, 130, side);
    p.Poly({{-6, -46}, {6, -46}, {11, -30}, {11, 36}, {5, 54}, {-5, 54}, {-11, 36}, {-11, -30}}, side);
    for (const double x : {-62., 62.}) p.Line({{x, -2}, {0, -2}}, kFar[1], 3);
    for (double y = -28; y < 36; y += 5)
        for (const double x : {-4.5, -.5, 3.5, 7.}) p.Rect(x, y, 1.8, 1.4, "#ffd9a0", 0, {.fillOpacity = .9});
    Wheel(p, -2, 62, 9, true);
    Wheel(p, 26, 38, 7, true);
    p.Lamp(0, -67, kRed, 1, 5);
    p.Shut();
}

const Pictures stations{{"harbour-far", 160, 160, Harbour}};

}  // namespace
