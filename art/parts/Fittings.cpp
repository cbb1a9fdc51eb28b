/*
 * Draws the pieces that ship parts share, from ground plates to barrels, coils, hatches and
 * engines, by laying plates, tubes, discs and gradients over each other on a Pen. Later calls
 * cover earlier ones, so their order shapes the picture. Fold mirrors one half across the axis;
 * Around hands out a function that turns outward and sideways distances into places, and Bent
 * applies it to a whole outline. Named tones and lights come from the palette in use, so a change
 * of palette recolours a piece. AsFoe flips a recipe, and Show flips back for pictures placed
 * inside one.
 */
#include "parts/Fittings.h"

#include <algorithm>
#include <cmath>

static constexpr double kPi = 3.14159265358979323846;
static const Colour kGroovy = "#0a1422", kDeep = "#04121c";

Points Fold::operator()(Points points) const {
    if (!down) return points;
    for (Point& point : points) point.y = height - point.y;
    // Mirroring turns the direction of an outline round, and the reversal restores it, so both
    // halves run the same way. At height 96 a point at y 20 moves to 76.
    std::reverse(points.begin(), points.end());
    return points;
}

void Around(double x, double y, int count, double turn, const std::function<void(const Spoke&, double angle)>& draw) {
    for (int i = 0; i < count; i++) {
        // Outwards is (u, v) and sideways (-v, u), a quarter turn from it. At angle 0 a place is
        // (x + out, y + side), at a quarter turn (x - side, y + out). The function holds copies of
        // its values, so it may outlive this loop.
        const double angle = turn + 2 * kPi * i / count, u = std::cos(angle), v = std::sin(angle);
        draw([=](double out, double side) { return Point{x + out * u - side * v, y + out * v + side * u}; }, angle);
    }
}

Points Bent(const Spoke& spoke, const Points& outAndSide) {
    Points bent;
    for (const Point& point : outAndSide) bent.push_back(spoke(point.x, point.y));
    return bent;
}

Pen::Recipe AsFoe(const Pen::Recipe& draw, double width, const Palette& palette) {
    // The recipe keeps a reference to the palette, which must therefore outlive it; the drawing
    // and the width are copied. Moving by the width and scaling by -1 sends x to width - x: in a
    // field of 96, 10 becomes 86.
    return [=, &palette](Pen& p) {
        cairo_save(p.cr);
        cairo_translate(p.cr, width, 0);
        cairo_scale(p.cr, -1, 1);
        p.Use(draw, palette, width, true);
        cairo_restore(p.cr);
    };
}

void Hull(Pen& p, double w, double h, uint32_t seed, double cut, const ToneOf& tone) {
    const double width = w * kCell, height = h * kCell;
    p.Plate(BoxPts(1, 1, width - 2, height - 2, cut), 2, tone, 0);
    p.Plating(BoxPts(3.5, 3.5, width - 7, height - 7, cut - 1), seed, 13, .8);
}

void Floor(Pen& p, const Grown& grown, uint32_t seed, double cut) {
    // The corner's arms end at reach + 6: 32 units at tier 1, 44 at tier 4.
    const double w = grown.w * kCell, h = grown.h * kCell, reach = 22 + 4 * grown.Tier(), rim = 11;
    p.Plating(p.Plate(BoxPts(5, 5, w - 10, h - 10, cut), 2.5, "hull", 0, .1), seed, 18, .6);
    Points corner{{4, 4 + cut},          {4 + cut, 4},          {reach + 6, 4}, {reach, rim},
                  {rim + cut * .6, rim}, {rim, rim + cut * .6}, {rim, reach},   {4, reach + 6}};
    // The first pass draws the left corners, the second the right ones. Reversing after the flip
    // in x keeps the direction of the outline, as Fold does for y.
    for (int side = 0; side < 2; side++) {
        Twice(h, [&](const Fold& f) { p.Plate(f(corner), 2, "armour", 2, -.15); });
        for (Point& point : corner) point.x = w - point.x;
        std::ranges::reverse(corner);
    }
}

void Deck(Pen& p, const Points& points, uint32_t seed, const Grown& grown, double bevel, double drop) {
    p.Plating(p.Plate(points, bevel, "armour", drop, Shine(grown) - .2), seed, 18, .5);
}

void Deck(Pen& p, const Points& points, uint32_t seed, double bevel, double drop) {
    // Level 2 of 4 stands for a middling part: its tier is 1 + 1 * 4 / 4 = 2, so the shine is .1 -
    // .2 = -.1.
    Deck(p, points, seed, Grown{2, 4}, bevel, drop);
}

void Stripe(Pen& p, double x, double y, double w, double h, const ToneOf& tone) {
    const Tone& t = p.T(tone);
    p.Rect(x, y, w, h, t[2]);
    p.Rect(x, y, w, std::min(1.3, h / 3), t[3]);
    p.Rect(x, y + h - 1, w, 1, t[0], 0, {.fillOpacity = .6});
}

void Hazard(Pen& p, double x, double y, double w, double h, const Colour& colour) {
    p.Open({.clip = Along(BoxPts(x, y, w, h))});
    p.Rect(x, y, w, h, "#20242c");
    // Stripes slant by the shorter side and start that far before the edge, so the first corner is
    // covered too. A 40 by 10 box gives step 11: stripes 8.8 wide, 17.6 apart, at -10, 7.6 and
    // 25.2. The loop advances by a share of the shorter side, so both sides must be above zero.
    const double lean = std::min(w, h), step = std::min(lean, 14.) * 1.1;
    for (double at = -lean; at < std::max(w, h); at += step * 1.6)
        w >= h
            ? p.Poly({{x + at, y + h}, {x + at + lean, y}, {x + at + lean + step * .8, y}, {x + at + step * .8, y + h}},
                     colour)
            : p.Poly({{x, y + at + lean}, {x + w, y + at}, {x + w, y + at + step * .8}, {x, y + at + lean + step * .8}},
                     colour);
    p.Shut();
    p.Rect(x, y, w, h, {}, 0, {.stroke = kGroovy, .strokeOpacity = .6});
}

void Corners(Pen& p, double x, double y, double w, double h, double in, double r) {
    p.Rivets({{x + in, y + in}, {x + w - in, y + in}, {x + in, y + h - in}, {x + w - in, y + h - in}}, r);
}

void Turntable(Pen& p, double x, double y, double r) {
    p.Ring(x, y, r, "steel", 2.5, 2);
    p.Pit(x, y, r - 4);
    Around(x, y, int(r * .6), 0, [&](const Spoke& at, double) {
        p.Line({at(r - 7, 0), at(r - 4, 0)}, "#7d90a3", 1.6, .55);
    });
}

void Barrel(Pen& p, double x, double y, double length, double r, int tier) {
    // The brake is three radii long, at least 8, and is drawn over the barrel's end, which stops 3
    // short of the muzzle. The length therefore includes the brake.
    const double brake = std::max(8., r * 3), muzzle = x + length;
    p.Tube(x, y - r, length - 3, 2 * r, "steel", false, 0, 4);
    p.Tube(muzzle - brake, y - r * 1.38, brake, 2.76 * r, "steel", false, 0, 0);
    for (const double slit : {.3, .6})
        p.Rect(muzzle - brake * slit - 1, y - r * 1.38, 1.2, 2.76 * r, kGroovy, 0, {.fillOpacity = .7});
    p.Rect(muzzle, y - r * .8, 1.6, 1.6 * r, "#060c15");
    if (tier == 4) p.Disc(muzzle + 1, y, r * 2.4, Glow("#ffb040", .8));
    p.Tube(x, y - r * 1.5, std::min(12., length * .3), 3 * r, tier == 4 ? "brass" : "hull", false, 0, 0);
}

void Ray(Pen& p, double x, double y, double w, double h, const LightOf& light, bool up) {
    const Colour c = p.Light(light), edge = Mix(c, kDeep, .7);
    p.Rect(x - 1, y - 1, w + 2, h + 2, kDeep, 2);
    // The gradient runs across the tube, down for one that lies and sideways for one that stands,
    // so the white core follows its length.
    p.Rect(x, y, w, h,
           Lin({{0, edge}, {.35, c}, {.5, "#ffffff"}, {.65, c}, {1, edge}},
               up ? std::array<double, 4>{0, 0, 1, 0} : std::array<double, 4>{0, 0, 0, 1}),
           1.5);
    p.Disc(x + w / 2, y + h / 2, w * (up ? 1.4 : .6), Glow(c, .35), h * (up ? .6 : 1.4));
}

void Lens(Pen& p, double x, double y, double w, double h, const LightOf& light) {
    const Colour c = p.Light(light);
    // Width and height are used as radii here: 3.6 and 10 make a lens 7.2 wide and 20 high.
    p.Disc(x, y, std::max(w, h) * 1.9, Glow(c, .7));
    p.Disc(x, y, w, c, h);
    p.Disc(x, y, w * .6, "#ffffff", h * .75);
}

void Windings(Pen& p, double x, double y, double w, double h, int count, bool up) {
    const Tone& t = p.T("brass");
    const Stops round{{0, t[1]}, {.25, t[4]}, {.5, t[2]}, {1, t[0]}};
    // Wire fills .68 of each step and the rest stays bare. A height of 32 with 8 turns gives steps
    // of 4 and wires of 2.72.
    const double pitch = (up ? h : w) / count;
    for (int i = 0; i < count; i++)
        up ? p.Rect(x, y + i * pitch, w, pitch * .68, Lin(round, {0, 0, 1, 0}), 1)
           : p.Rect(x + i * pitch, y, pitch * .68, h, Lin(round, {0, 0, 0, 1}), 1);
}

void RoundCoil(Pen& p, double x, double y, double r, int turns) {
    const Tone& t = p.T("brass");
    p.Ring(x, y, r, "steel", 2, 2);
    for (int i = 0; i < turns; i++)
        p.Disc(x, y, r - 3 - i * 2.7, {}, 0, {.stroke = Lin({{0, t[4]}, {.5, t[2]}, {1, t[0]}}), .strokeWidth = 2.2});
    // The radius must exceed 3 + 2.5 per turn to leave a pit: more than 8 for two turns. At r = 12
    // the turns lie at 9 and 6.3, and the pit is 4.
    p.Pit(x, y, r - 3 - turns * 2.5, "#062028");
    p.Dome(x, y, std::max(1.5, r - 4.4 - turns * 2.5), "light", r * 1.2);
}

void Tank(Pen& p, double x, double y, double w, double h, const ToneOf& tone, int bands) {
    const bool up = h > w;
    p.Tube(x, y, w, h, tone, up, std::min(w, h) * .45, 3);
    for (int i = 1; i <= bands; i++) {
        const double at = double(i) / (bands + 1);
        up ? p.Tube(x - .8, y + h * at - 1.5, w + 1.6, 3, "steel", true, 0, 0)
           : p.Tube(x + w * at - 1.5, y - .8, 3, h + 1.6, "steel", false, 0, 0);
    }
}

void Glass(Pen& p, const Points& points, const LightOf& light) {
    const Colour c = p.Light(light), dark = "#04202c";
    p.Poly(points, dark);
    p.Poly(Inset(points, 1.3), Lin({{0, "#e9ffff"}, {.3, c}, {.75, Mix(c, dark, .55)}, {1, Mix(c, dark, .75)}}));
}

void Dish(Pen& p, double x, double y, double r) {
    p.Disc(x + 3, y + 4, r, kNight, 0, {.fillOpacity = .45});
    p.Disc(x, y, r, Lin({{0, p.T("armour")[1]}, {.5, p.T("armour")[2]}, {1, p.T("armour")[4]}}));
    p.Disc(x, y, r - .5, {}, 0, {.stroke = p.T("armour")[4], .strokeWidth = 1.2});
    p.Disc(x, y, r * .6, {}, 0, {.stroke = "#3a4c60", .strokeWidth = .8, .strokeOpacity = .5});
    p.Line({{x, y}, {x + r * .45, y - r * .45}}, "#26364a", 1.6);
    p.Disc(x + r * .45, y - r * .45, std::max(1.4, r * .15), "#f3f5f2");
}

void Mast(Pen& p, double x, double y, double reach) {
    // Seen from above, a mast shows its height only by its shadow, which falls .55 of the reach
    // both right and down.
    p.Line({{x + 1, y}, {x + 1 + reach * .55, y + reach * .55}}, kNight, 2.2, .4);
    p.Disc(x, y, 2.8, "#8fa4b6");
    p.Disc(x - .6, y - .6, 1.4, "#ffffff");
}

void Hatch(Pen& p, double x, double y, double r, const LightOf& light, bool open) {
    p.Ring(x, y, r, "armour", 2.5, 2);
    p.Pit(x, y, r - 3.5, "#071522");
    if (open) p.Dome(x, y, r - 5.5, light, r * 1.6);
    else
        Around(x, y, 3, kPi / 6, [&](const Spoke& at, double) {
            p.Plate(Bent(at, {{1, -1}, {r - 5, -r * .45}, {r - 5, r * .45}, {1, 1}}), 1.2, "steel", 0);
        });
}

void Engine(Pen& p, double x, double y, double length, double r) {
    const Tone& t = p.T("steel");
    const double neck = r * .6, throat = r * .77;
    const Points bell{{x, y - r},
                      {x + length * .6, y - throat},
                      {x + length, y - neck},
                      {x + length, y + neck},
                      {x + length * .6, y + throat},
                      {x, y + r}};
    p.Shadow(bell, 3);
    p.Poly(bell, Lin({{0, t[1]}, {.12, t[2]}, {.3, t[4]}, {.5, t[2]}, {.8, t[1]}, {1, t[0]}}, {0, 0, 0, 1}));
    // Four ribs, at .2, .42, .64 and .86 of the length, grow shorter towards the neck.
    for (double at = .2; at < .9; at += .22)
        p.Line({{x + length * at, y - r * .92 + at * r * .25}, {x + length * at, y + r * .92 - at * r * .25}}, kGroovy,
               1.2, .45);
    // The three discs are centred on the mouth, so the light spills to the left of x by up to
    // .27r.
    p.Disc(x, y, r * .27, kGroovy, r);
    p.Disc(x - .2, y, r * .2, p.Light("light"), r * .77);
    p.Disc(x - .4, y, r * .13, "#ffffff", r * .5);
}

void Crate(Pen& p, double x, double y, double w, double h, const ToneOf& tone, bool up) {
    const Tone& t = p.T(tone);
    p.Plate(BoxPts(x, y, w, h, 1.5), 2, tone, 3);
    const double length = up ? h : w;
    // Ribs are about 5.6 apart, with two as the least. A length of 30 leaves 20 between the ends
    // and gives three, 6.67 apart.
    const int ribs = std::max(2, int((length - 10) / 5.6));
    for (int i = 0; i < ribs; i++) {
        const double at = 5 + (length - 10) * (i + .2) / ribs;
        up ? p.Rect(x + 3.5, y + at, w - 7, 2, t[1], 0, {.fillOpacity = .8})
           : p.Rect(x + at, y + 3.5, 2, h - 7, t[1], 0, {.fillOpacity = .8});
        up ? p.Rect(x + 3.5, y + at + 2, w - 7, 1, t[4], 0, {.fillOpacity = .55})
           : p.Rect(x + at + 2, y + 3.5, 1, h - 7, t[4], 0, {.fillOpacity = .55});
    }
    for (const double cx : {x, x + w - 5})
        for (const double cy : {y, y + h - 5}) p.Plate(BoxPts(cx, cy, 5, 5), 1, "steel", 0);
}

void LampRow(Pen& p, double x, double y, double dx, double dy, int count, const LightOf& light, double r) {
    for (int i = 0; i < count; i++) p.Lamp(x + dx * i, y + dy * i, light, r, 4);
}

void Show(Pen& p, const std::string& picture, double x, double y, double scale) {
    if (p.DrawsCoat()) return;
    const Picture& shown = Pictures::Find(picture + (p.DrawsFoe() ? "-foe" : ""));
    cairo_save(p.cr);
    // A mirrored field is flipped a second time, x to width - x and back to x, so that the picture
    // keeps its own left and right. The save and restore confine this to the picture.
    if (p.Mirrored()) cairo_translate(p.cr, p.FieldWidth(), 0), cairo_scale(p.cr, -1, 1);
    Pen(p.cr).Use(shown.draw, x - shown.width / 2 * scale, y - shown.height / 2 * scale, scale);
    cairo_restore(p.cr);
}
