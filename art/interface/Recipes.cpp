/*
 * Shared drawing helpers for the interface's pictures: panels, slots, halos, shadows, stars and
 * gradients, painted onto the pen that the caller passes in. Painting order carries the depth, so
 * shadows and halos go down before the plates that cover them. Only the stretchable picture is not
 * painted at once: it keeps its recipe and replays it in nine clipped pieces when it is drawn.
 */
#include "Recipes.h"

#include <cmath>
#include <numbers>

// The borders keep their scale and only the middle shrinks, so usual must be larger than its
// borders both ways: squeeze divides by what is left. With usual 180 x 28, borders of 9 and a
// middle of 8 x 10, the picture becomes 26 x 28.
Picture Sliced(std::string name, Size usual, Borders b, SizedRecipe draw, Size middle) {
    constexpr double kBeyond = 1000;
    const double w = b.l + b.r + std::min(middle.w, usual.w - b.l - b.r);
    const double h = b.t + b.b + std::min(middle.h, usual.h - b.t - b.b);
    struct Strip {
        double from, to, start, scale;  // the part of the small picture, and where the usual one lies under it
    };
    const auto strips = [](double first, double last, double small, double large) {
        const double squeeze = (small - first - last) / (large - first - last);
        // For that width squeeze is 8 / 162, and the start of the middle strip is chosen so that 9
        // stays at 9 and 171 lands on 17. The outer strips reach far past the edges, so that halos
        // and shadows there are not cut off.
        return std::array{Strip{-kBeyond, first, 0, 1}, Strip{first, small - last, first - first * squeeze, squeeze},
                          Strip{small - last, small + kBeyond, small - large, 1}};
    };
    const auto columns = strips(b.l, b.r, w, usual.w), rows = strips(b.t, b.b, h, usual.h);
    return Picture(std::move(name), w, h,
                   [=](Pen& p) {
                       for (const Strip& column : columns)
                           for (const Strip& row : rows) {
                               cairo_save(p.cr);
                               // The clip is in coordinates of the small picture, so it must be
                               // set before the translation and the scale.
                               cairo_rectangle(p.cr, column.from, row.from, column.to - column.from, row.to - row.from);
                               cairo_clip(p.cr);
                               cairo_translate(p.cr, column.start, row.start);
                               cairo_scale(p.cr, column.scale, row.scale);
                               draw(p, usual.w, usual.h);
                               cairo_restore(p.cr);
                           }
                   })
        .Border(b.l, b.t, b.r, b.b);
}

void Glowing(Pen& p, const Points& outline, Colour colour, std::initializer_list<Halo> strokes) {
    for (const Halo& halo : strokes)
        p.Poly(outline, {}, {.stroke = colour, .strokeWidth = halo.width, .strokeOpacity = halo.alpha, .round = true});
}

void SoftShadow(Pen& p, const Points& outline, double drop, double alpha) {
    const Colour dark = "#01040a";
    const Points cast = Moved(outline, drop * .6, drop);
    Glowing(p, cast, dark, {{26, .1 * alpha}, {18, .14 * alpha}, {11, .2 * alpha}, {5, .28 * alpha}});
    p.Poly(cast, dark, {.fillOpacity = alpha});
}

void Frame(Pen& p, double w, double h, double cut) {
    const Points outline = BoxPts(0, 0, w, h, cut);
    SoftShadow(p, outline);
    p.Poly(outline, Lin({{0, "#1b3a5c"}, {.25, "#14304f"}, {1, "#0a1a30"}}, {0, 0, .25, 1}), {.fillOpacity = .97});
    p.Bevel(outline, 3, kUi.frame);
    p.Poly(Inset(outline, 3.5), {}, {.stroke = kNight, .strokeOpacity = .55});
    p.Poly(Inset(outline, 4.5), {}, {.stroke = "#9fe6ff", .strokeOpacity = .13});
}

void Slot(Pen& p, double x, double y, double w, double h, double cut, Colour fill, double alpha) {
    const Points outline = BoxPts(x + .5, y + .5, w - 1, h - 1, cut);
    p.Poly(outline, fill, {.fillOpacity = alpha});
    p.Poly(outline, {}, {.stroke = Sunk(), .strokeWidth = 1.5});
}

void Knob(Pen& p, double x, double y) {
    p.Plate(BoxPts(x, y, 46, 48, 10), 3, kUi.bone, 3);
    for (const double at : {17, 23, 29}) p.Groove({{x + at, y + 14}, {x + at, y + 34}});
}

void Star(Pen& p, double x, double y, double r, Colour colour) {
    Points points;
    for (int i = 0; i < 10; i++) {
        const double reach = i % 2 ? r * .45 : r, angle = i * std::numbers::pi / 5;
        // The first point is straight up, the others follow clockwise, 36 degrees apart.
        points.push_back({x + reach * std::sin(angle), y - reach * std::cos(angle)});
    }
    // The fill that follows hides the inner half of this stroke and leaves a rim of about r / 8.
    p.Poly(points, {}, {.stroke = "#07121f", .strokeWidth = r / 4});
    p.Poly(points, Mix(colour, "#ffffff", .3));
}

Paint BarFilling(Colour c) {
    const Colour dark = "#04101e";
    return Lin(
        {{0, Mix(c, "#ffffff", .55)}, {.3, Mix(c, "#ffffff", .12)}, {.62, Mix(c, dark, .18)}, {1, Mix(c, dark, .5)}},
        kDown);
}

// draw gets no pen, so it must paint on this same p, taking 0, 0 as the middle of the field.
void Turned(Pen& p, double degrees, const std::function<void()>& draw) {
    p.Open({.x = kItemField / 2, .y = kItemField / 2, .rotate = degrees});
    draw();
    p.Shut();
}
