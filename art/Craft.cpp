/*
 * Builds two small craft from the pen's plates, tubes, discs and paths. Each part is painted over
 * the ones before it, so the order of the calls decides what covers what.
 */
#include "Craft.h"

void Fighter(Pen& p, double x, double y, double s, const ToneOf& tone) {
    const auto at = [&](Points points) {
        for (Point& point : points) point = {x + point.x * s, y + point.y * s};
        return points;
    };
    // The wings go first, because the body plate must cover their roots. With armour asked for
    // they take the hull tone, which keeps them apart from the body.
    p.Plate(at({{-9, -3}, {-11, -12}, {-6, -12}, {4, -4}, {4, 4}, {-6, 12}, {-11, 12}, {-9, 3}}), s,
            tone.name == "armour" ? ToneOf("hull") : tone, 2 * s, .25);
    p.Plate(at({{-11, -3}, {2, -4}, {14, -.8}, {14, .8}, {2, 4}, {-11, 3}}), 1.3 * s, tone, s);
    p.Disc(x + 3.5 * s, y, 3.2 * s, p.T("trim")[1], 1.5 * s);
    p.Disc(x + 3 * s, y - .4 * s, 1.6 * s, p.T("trim")[4], .6 * s);
    p.Rect(x - 12.5 * s, y - 2 * s, 2.5 * s, 4 * s, p.Light("light"));
}

void Missile(Pen& p, double x, double y, double length, Colour tip, double thick) {
    const double nose = x + length, r = 3.5 * thick, fin = 6 * thick;
    p.Poly({{x, y - fin}, {x + 10, y - r}, {x + 10, y + r}, {x, y + fin}}, p.T("trim")[1]);
    p.Poly({{x, y - fin}, {x + 10, y - r}, {x + 8, y - r * .6}, {x, y - fin * .77}}, p.T("trim")[3]);
    // Tube and nose share an edge: at length 56 the tube starts at x + 1, is 45 long and ends at x
    // + 46, which is nose - 10.
    p.Tube(x + 1, y - r, length - 11, 2 * r, "armour");
    p.Path(
        {{'M', nose - 10, y - r},
         {'C', nose - 5, y - r, nose - 1, y - r * .43, nose, y},
         {'C', nose - 1, y + r * .43, nose - 5, y + r, nose - 10, y + r},
         {'Z'}},
        Lin({{0, Mix(tip, "#ffffff", .25)}, {.35, Mix(tip, "#ffffff", .45)}, {.6, tip}, {1, Mix(tip, "#20060a", .6)}},
            {0, 0, 0, 1}));
    p.Rect(nose - 14, y - r, 2, 2 * r, "#0a1422", 0, {.fillOpacity = .55});
    p.Rect(x + 14, y - r, 1, 2 * r, "#0a1422", 0, {.fillOpacity = .4});
}
