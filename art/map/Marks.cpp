// What the sector map draws around its objects: name tags, cursors, the radar and the portal.
#include <cmath>
#include <numbers>

#include "interface/Recipes.h"
#include "space/Noise.h"

namespace {

// One number serves as centre for both x and y, so this fits square fields only. 0 degrees points
// right and angles grow clockwise, as y runs down: centre 320, radius 316 and 90 degrees give 320,
// 636.
Point OnCircle(double centre, double radius, double degrees) {
    const double angle = degrees * std::numbers::pi / 180;
    return {centre + radius * std::cos(angle), centre + radius * std::sin(angle)};
}

void NamePlate(Pen& p, double w, double h) {
    const Points outline = BoxPts(0, 0, w, h, 7);
    p.Poly(outline, Lin({{0, "#16304f"}, {1, "#071426"}}, kDown), {.fillOpacity = .82});
    // Half a unit inwards keeps the line, 1 wide, wholly inside the plate.
    p.Poly(Inset(outline, .5), {}, {.stroke = "#7fb2d6", .strokeWidth = 1, .strokeOpacity = .4});
}

// Three bars, like the strength of a signal.
Pen::Recipe DangerBars(int lit, Colour colour) {
    // The recipe outlives this call, so it holds copies of lit and colour.
    return [=](Pen& p) {
        for (int bar = 0; bar < 3; bar++) {
            // Heights are 7, 12 and 17, all standing on y 18. With lit = 2 the first two bars take
            // the colour and the tallest stays grey.
            const double height = 7 + 5 * bar;
            p.Rect(1 + 6 * bar, 18 - height, 4.4, height, bar < lit ? colour : Colour("#33485e"), .8);
        }
    };
}

void GridCross(Pen& p) {
    p.Line({{1, 6}, {11, 6}}, "#9fd4ff", 1, .3);
    p.Line({{6, 1}, {6, 11}}, "#9fd4ff", 1, .3);
}

// Points to the left, and is tinted like its name.
void CursorArrow(Pen& p) {
    const Points arrow{{2, 14}, {24, 2}, {19, 14}, {24, 26}};
    p.Shadow(arrow, 1.5, .6);
    p.Poly(arrow, Lin({{0, "#ffffff"}, {1, "#c4ced6"}}, kDown),
           {.stroke = kNight, .strokeWidth = 1, .strokeOpacity = .6});
}

void Radar(Pen& p) {
    constexpr double c = 320;
    p.Disc(c, c, 318, Rad({{0, "#0a2a44", .75}, {.7, "#071c33", .55}, {1, "#0c3a55", .3}}));
    for (const double r : {80., 160., 240.})
        p.Disc(c, c, r, {}, 0, {.stroke = kTeal, .strokeWidth = 1, .strokeOpacity = .13});
    p.Disc(c, c, 318, {}, 0, {.stroke = kTeal, .strokeWidth = 1.5, .strokeOpacity = .4});
    // 120 ticks, every tenth of them longer and stronger. The eight faint spokes start at 30 and
    // end at 296, clear of the centre and of the ticks.
    for (int degrees = 0; degrees < 360; degrees += 3) {
        const bool main = degrees % 30 == 0;
        p.Line({OnCircle(c, 316, degrees), OnCircle(c, main ? 300 : 309, degrees)}, kTeal, main ? 2 : 1,
               main ? .6 : .3);
        if (degrees % 45 == 0) p.Line({OnCircle(c, 30, degrees), OnCircle(c, 296, degrees)}, kTeal, 1, .08);
    }
}

void RadarSweep(Pen& p) {
    ShadeField(p, 0, 0, 200, 200, [](double x, double y) {
        // How far a point trails the beam, in half turns from 0 up to 2. The beam points right:
        // straight right gives 0, straight up .5, straight down 1.5, so the trail suits a
        // clockwise turn.
        const double behind = std::fmod(2 - std::atan2(y - 100, x - 100) / std::numbers::pi, 2.);
        // The light decays quickly, from .2 to about .006 a quarter turn behind. Ease softens the
        // leading edge over the first .008, and nothing is painted from radius 99 outwards, so the
        // field's corners stay empty.
        return Shade{kTeal, std::hypot(x - 100, y - 100) < 99 ? .2 * std::exp(-behind * 7) * Ease(0, .008, behind) : 0};
    });
}

void Brackets(Pen& p, double w, double h) {
    for (const double x : {2., w - 2})
        for (const double y : {2., h - 2}) {
            const double dx = x < w / 2 ? 1 : -1, dy = y < h / 2 ? 1 : -1;
            // dx and dy point inwards, so one list of points serves all four corners. The arms end
            // 46 from the edge, within the border of 52 given to Sliced; longer ones would be
            // squeezed with the middle.
            const Points corner{{x, y + 44 * dy}, {x, y + 14 * dy}, {x + 14 * dx, y}, {x + 44 * dx, y}};
            p.Line(corner, kTeal, 8, .12);
            p.Line(corner, "#8ffbf8", 2.5, .85);
        }
}

// A ring seen from the side. Ships pass in front of its far half and behind its near half.
Pen::Recipe PortalHalf(bool nearHalf) {
    return [nearHalf](Pen& p) {
        ShadeField(p, 0, 0, 80, 160, [nearHalf](double x, double y) {
            // out is 1 on an ellipse with half axes 17 and 62, less inside and more outside. The
            // ring is a narrow bell around 1, the halo a wider and weaker one.
            const double u = (x - 40) / 17, v = (y - 80) / 62, out = std::hypot(u, v);
            const double ring = std::exp(-std::pow((out - 1) / .13, 2)),
                         halo = .35 * std::exp(-std::pow((out - 1) / .5, 2));
            // Full up to 66 from the middle and gone at 80, so the halo is not cut off at the
            // upper and lower edge.
            const double fade = Ease(80, 66, std::abs(y - 80));
            // The near half is the left one: full where u is below -.3, gone above .2, that is
            // from x 35 to 43. On the ring the sum reaches 1.35, hence the limit of 1.
            if (nearHalf)
                return Shade{Mix(kTeal, "#ffffff", ring), std::min(1., ring + halo) * Ease(.2, -.3, u) * fade};
            const double inside = Ease(1.05, .85, out);
            // The far picture holds the whole ring and the surface inside it, blue in the middle
            // and teal towards the rim. The near half is meant to be laid over it, with ships
            // between the two.
            return Shade{Mix(Mix("#2f3fc0", kTeal, out * out), "#ffffff", ring * .7),
                         std::min(1., std::max(inside * .85, ring + halo)) * fade};
        });
    };
}

void ShieldBubble(Pen& p) {
    p.Disc(64, 64, 63, Rad({{0, kTeal, .02}, {.72, kTeal, .08}, {.95, kTeal, .45}, {1, "#e2fffd", .8}}));
    for (int degrees = 0; degrees < 360; degrees += 24) {
        const Point at = OnCircle(64, 53, degrees);
        // Fifteen hexagons, each turned with its place on the circle. They reach 53 + 8 = 61 and
        // so stay inside the bubble's rim at 63.
        p.Poly(Ngon(at.x, at.y, 8, 6, degrees * std::numbers::pi / 180), {},
               {.stroke = "#a8f5f0", .strokeOpacity = .3});
    }
}

void ShieldSign(Pen& p) { p.Icon("shield", 49, 49, 38); }

// Sliced shrinks the brackets from 620 x 420 to 112 x 112: two borders of 52 and a middle of 8.
// The plate keeps its height of 28, so its downward gradient is not squeezed.
const Pictures kMapMarks{
    Sliced("map-plate", {180, 28}, 9, NamePlate, {8, 10}),
    {"map-danger-1", 18, 20, DangerBars(1, kUranium)},
    {"map-danger-2", 18, 20, DangerBars(2, kAmber)},
    {"map-danger-3", 18, 20, DangerBars(3, kRed)},
    {"map-pointer", 14, 7,
     [](Pen& p) {
         p.Poly({{0, 7}, {7, 0}, {14, 7}}, "#ffffff");
     }},
    {"map-cross", 12, 12, GridCross},
    {"map-cursor", 26, 28, CursorArrow},
    {"map-shield", 128, 128, ShieldBubble},
    Picture("map-radar", 640, 640, Radar).Density(1.25).Margin(2),
    Picture("map-sweep", 200, 200, RadarSweep).Margin(0),
    Sliced("map-brackets", {620, 420}, 52, Brackets, {8, 8}),
    {"portal-back", 80, 160, PortalHalf(false)},
    {"portal-front", 80, 160, PortalHalf(true)},
    {"btn_parts_Construction_06", 98, 98, ShieldSign},
};

}  // namespace
