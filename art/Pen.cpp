/*
 * Draws shaded shapes, writing and icons on a Cairo context. Shapes become points or steps, are
 * mirrored if the pen is flipped, and end in Put, which sets the paint, traces the outline, fills
 * it and strokes it. Raised and sunk things are stacks of such shapes in the five shades of a
 * tone, lit from the upper left even when mirrored. Text and Icon pass glyph outlines straight to
 * Put, so neither they nor their places are mirrored. Open and Shut must come in pairs. The random
 * numbers depend on the seed alone, so panels come out the same in each run.
 */
#include "Pen.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_OUTLINE_H
#include <fontconfig/fontconfig.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <mutex>
#include <numbers>
#include <stdexcept>

namespace {

constexpr double kPi = std::numbers::pi;
// A unit vector towards the light; y grows downwards, so both negative means the upper left.
constexpr double kLightX = -0.7071, kLightY = -0.7071;
// Narrow writing is the ordinary outline squeezed to this width. Width and Text must both use it,
// or centred text would drift.
constexpr double kCondensed = .86;

}  // namespace

// Colours and paints

Colour Mix(Colour a, Colour b, double k) {
    return {a.r + (b.r - a.r) * k, a.g + (b.g - a.g) * k, a.b + (b.b - a.b) * k};
}

// Spreads -1 to 1 over the five shades, darkest first. Facing .5 gives k = 3, exactly tone[3];
// facing 1 gives k = 4, and the cap on i makes that all of tone[4] instead of reading past the
// end.
Colour Ramp(const Tone& tone, double facing) {
    const double k = (std::clamp(facing, -1.0, 1.0) + 1) * 2;
    const int i = std::min(3, int(k));
    return Mix(tone[i], tone[i + 1], k - i);
}

// The colour itself becomes the middle shade, between two that lean to dark blue and two that lean
// to white, in the order that Ramp expects.
Tone ToneOfColour(Colour c) {
    return {Mix(c, "#060b18", .78), Mix(c, "#060b18", .42), c, Mix(c, "#ffffff", .42), Mix(c, "#ffffff", .82)};
}

Paint Lin(Stops stops, std::array<double, 4> from_to, bool user) {
    Paint paint;
    paint.kind = Paint::Linear;
    paint.stops = std::move(stops);
    std::copy(from_to.begin(), from_to.end(), paint.where.begin());
    paint.user = user;
    return paint;
}

// where holds the centre, the radius and then the focus, the order in which SetSource reads it.
// The focus is where the first stop sits, so moving it off the centre moves the highlight.
Paint Rad(Stops stops, std::array<double, 3> centreRadius, std::array<double, 2> focus) {
    Paint paint;
    paint.kind = Paint::Radial;
    paint.stops = std::move(stops);
    paint.where = {centreRadius[0], centreRadius[1], centreRadius[2], focus[0], focus[1]};
    return paint;
}

Paint Rad(Stops stops, std::array<double, 3> centreRadius, bool user) {
    Paint paint = Rad(std::move(stops), centreRadius, std::array{centreRadius[0], centreRadius[1]});
    paint.user = user;
    return paint;
}

// The strength drops quickly and reaches zero at the last stop, so the glow ends without a visible
// rim.
Paint Glow(Colour c, double a, Colour core) {
    return Rad({{0, core, a}, {.16, Mix(core, c, .6), .85 * a}, {.4, c, .32 * a}, {.7, c, .09 * a}, {1, c, 0}});
}

Paint Ball(const Tone& tone) {
    return Rad({{0, tone[4]}, {.3, tone[3]}, {.65, tone[2]}, {1, tone[0]}}, {.5, .5, .58}, {.34, .28});
}

const Paint& Lit() {
    static const Paint lit = Lin({{0, "#ffffff", .85}, {.38, "#ffffff", .12}, {.6, "#000814", .1}, {1, "#000814", .7}});
    return lit;
}

// Lit the other way round: dark first and light last, which makes an edge look pressed in.
const Paint& Sunk() {
    static const Paint sunk =
        Lin({{0, "#000814", .85}, {.45, "#000814", .3}, {.6, "#ffffff", .02}, {1, "#ffffff", .38}});
    return sunk;
}

// Outlines

Steps Along(const Points& points, bool close) {
    Steps steps;
    for (const Point& p : points) steps.push_back({steps.empty() ? 'M' : 'L', p.x, p.y});
    if (close) steps.push_back({'Z'});
    return steps;
}

// The left side is taken by value: callers that move it in append without copying the whole
// outline again.
Steps operator+(Steps a, const Steps& b) {
    a.insert(a.end(), b.begin(), b.end());
    return a;
}

// Goes clockwise on the screen from the upper left. A cut corner gives two points instead of one,
// in walking order: a 10 x 10 box at 0, 0 with only tl = 2 is (0,2), (2,0), (10,0), (10,10),
// (0,10).
Points BoxPts(double x, double y, double w, double h, Cut cut) {
    Points points;
    const auto corner = [&](double size, Point sharp, Point first, Point second) {
        if (size) points.insert(points.end(), {first, second});
        else points.push_back(sharp);
    };
    corner(cut.tl, {x, y}, {x, y + cut.tl}, {x + cut.tl, y});
    corner(cut.tr, {x + w, y}, {x + w - cut.tr, y}, {x + w, y + cut.tr});
    corner(cut.br, {x + w, y + h}, {x + w, y + h - cut.br}, {x + w - cut.br, y + h});
    corner(cut.bl, {x, y + h}, {x + cut.bl, y + h}, {x, y + h - cut.bl});
    return points;
}

Points Ngon(double x, double y, double r, int corners, double turn) {
    Points points;
    for (int i = 0; i < corners; i++) {
        const double angle = turn + 2 * kPi * i / corners;
        points.push_back({x + r * std::cos(angle), y + r * std::sin(angle)});
    }
    return points;
}

Points Moved(Points points, double dx, double dy) {
    for (Point& p : points) p = {p.x + dx, p.y + dy};
    return points;
}

// The shoelace sum with its sign kept: since y points down, it is positive for points that run
// clockwise on the screen. Clockwise depends on that sign.
double Area(const Points& points) {
    double sum = 0;
    for (size_t i = 0; i < points.size(); i++) {
        const Point &a = points[i ? i - 1 : points.size() - 1], &b = points[i];
        sum += a.x * b.y - b.x * a.y;
    }
    return sum / 2;
}

// Moves each edge sideways by the given distance and lets neighbours meet again. The move goes
// inwards only if the points run clockwise on the screen; otherwise the shape grows.
Points Inset(const Points& points, double by) {
    struct Edge {
        double x, y, dx, dy;
    };
    std::vector<Edge> edges;
    for (size_t i = 0; i < points.size(); i++) {
        const Point &a = points[i], &b = points[(i + 1) % points.size()];
        const double dx = b.x - a.x, dy = b.y - a.y, length = std::max(std::hypot(dx, dy), 1e-9);
        edges.push_back({a.x - dy / length * by, a.y + dx / length * by, dx, dy});
    }
    Points inner;
    // Corner i is where the edge that arrives at point i crosses the one that leaves it, so
    // inner[i] belongs to points[i]; Edges relies on this. For a 10 x 10 box moved by 1, the left
    // edge starts at (1,10), t is .9 and the corner lands on (1,1).
    for (size_t i = 0; i < edges.size(); i++) {
        const Edge &u = edges[i ? i - 1 : edges.size() - 1], &v = edges[i];
        const double det = u.dx * v.dy - u.dy * v.dx;
        // Edges in one line have no single crossing, so the moved start of the second one serves
        // as the corner.
        if (std::abs(det) < 1e-6) {
            inner.push_back({v.x, v.y});
            continue;
        }
        const double t = ((v.x - u.x) * v.dy - (v.y - u.y) * v.dx) / det;
        inner.push_back({u.x + u.dx * t, u.y + u.dy * t});
    }
    return inner;
}

// Plain shapes

const Tone& Pen::T(const ToneOf& tone) const {
    static constexpr std::pair<std::string_view, Tone Palette::*> names[] = {{"armour", &Palette::armour},
                                                                             {"hull", &Palette::hull},
                                                                             {"steel", &Palette::steel},
                                                                             {"trim", &Palette::trim},
                                                                             {"brass", &Palette::brass}};
    // The result refers into the palette or into the argument itself, so a ToneOf with a tone of
    // its own must live as long as the result is used.
    if (tone.name.empty()) return tone.own;
    for (const auto& [name, member] : names)
        if (name == tone.name) return pal->*member;
    throw std::invalid_argument("no such material: " + std::string(tone.name));
}

Colour Pen::Light(const LightOf& light) const {
    if (light.name.empty()) return light.own;
    if (light.name == "light") return pal->light;
    if (light.name == "warm") return pal->warm;
    // Any other name is read as a colour. The view's length is lost here, so the text must end in
    // a zero, as literals do.
    return Colour(light.name.data());
}

Points Pen::P(const Points& points) const {
    if (!flip) return points;
    Points mirrored;
    // Mirroring turns clockwise into anticlockwise; walking backwards turns it back. Doing this
    // twice gives the old points again, which Bevel makes use of.
    for (auto p = points.rbegin(); p != points.rend(); ++p) mirrored.push_back({w - p->x, p->y});
    return mirrored;
}

Steps Pen::P(const Steps& steps) const {
    if (!flip) return steps;
    Steps mirrored = steps;
    // Only x values change: the end of an arc, the centre of an 'O', and both control points and
    // the end of a curve. Radii stay. An arc also swaps its sweep, or it would bulge to the wrong
    // side.
    for (Step& s : mirrored) {
        if (s.kind == 'A') {
            s.c = !s.c;
            s.d = w - s.d;
        } else if (s.kind != 'Z') {
            s.a = w - s.a;
            if (s.kind == 'C') s.c = w - s.c, s.e = w - s.e;
        }
    }
    return mirrored;
}

static void TraceArc(cairo_t* cr, double x0, double y0, const Step& s) {
    const double dx = s.d - x0, dy = s.e - y0, chord = std::hypot(dx, dy);
    if (chord < 1e-9) return;
    // A radius too small to span the chord is raised to half of it, which puts the centre on the
    // chord's middle.
    const double r = std::max(s.a, chord / 2), rise = std::sqrt(std::max(0.0, r * r - chord * chord / 4));
    // Two circles fit; the large and sweep flags choose one. From (0,0) to (10,10) with r = 10, b
    // = 0 and c = 1, rise is 7.07 and side 1, so the centre is (0,10), as an upper right corner
    // needs.
    const double side = (s.b != 0) == (s.c != 0) ? -1 : 1;
    const double cx = (x0 + s.d) / 2 - side * rise * dy / chord, cy = (y0 + s.e) / 2 + side * rise * dx / chord;
    const double from = std::atan2(y0 - cy, x0 - cx), to = std::atan2(s.e - cy, s.d - cx);
    // cairo_arc runs towards growing angles, which is clockwise on the screen because y points
    // down.
    if (s.c) cairo_arc(cr, cx, cy, r, from, to);
    else cairo_arc_negative(cr, cx, cy, r, from, to);
}

void Pen::Trace(const Steps& steps) {
    cairo_new_path(cr);
    double x = 0, y = 0;
    for (const Step& s : steps) {
        switch (s.kind) {
            case 'M': cairo_move_to(cr, x = s.a, y = s.b); break;
            case 'L': cairo_line_to(cr, x = s.a, y = s.b); break;
            case 'C': cairo_curve_to(cr, s.a, s.b, s.c, s.d, x = s.e, y = s.f); break;
            case 'A':
                TraceArc(cr, x, y, s);
                // Ends exactly on the given point, whatever the rounding of the arc, and also when
                // TraceArc drew nothing because start and end coincide.
                cairo_line_to(cr, x = s.d, y = s.e);
                break;
            case 'O':
                // Without a new sub-path Cairo would join the previous point to the circle by a
                // line. The matrix is put back before anything is stroked, so a flattened circle
                // keeps a line of even width.
                cairo_new_sub_path(cr);
                cairo_save(cr);
                cairo_translate(cr, s.a, s.b);
                cairo_scale(cr, s.c, s.d);
                cairo_arc(cr, 0, 0, 1, 0, 2 * kPi);
                cairo_restore(cr);
                cairo_close_path(cr);
                break;
            case 'Z':
                cairo_close_path(cr);
                // Closing jumps back to the start of the sub-path, and a following arc has to
                // begin there.
                cairo_get_current_point(cr, &x, &y);
                break;
            default: throw std::invalid_argument("no such step in a path");
        }
    }
}

// In a coat the greys of the armour are drawn, whatever else is opaque cuts itself out, and shadows and lights fall
// only on what is there.
static cairo_operator_t CoatOperator(const Paint& paint, double alpha) {
    const Stops stops = paint.kind == Paint::Solid ? Stops{{0, paint.colour}} : paint.stops;
    if (std::ranges::any_of(stops, [=](const Stop& s) { return s.alpha * alpha < 1; })) return CAIRO_OPERATOR_ATOP;
    // Pure white doesn't count as grey, so opaque white cuts out like a colour.
    const auto isGrey = [](const Stop& s) {
        return s.colour.r == s.colour.g && s.colour.g == s.colour.b && s.colour.r < 1;
    };
    return std::ranges::all_of(stops, isGrey) ? CAIRO_OPERATOR_OVER : CAIRO_OPERATOR_DEST_OUT;
}

// Gradients in fractions of the shape follow its own box, whatever the transform in force.
void Pen::SetSource(const Paint& paint, double alpha, const Steps& shape) {
    alpha = std::clamp(alpha, 0.0, 1.0);
    if (pal->coat) cairo_set_operator(cr, CoatOperator(paint, alpha));
    if (paint.kind == Paint::Solid) {
        cairo_set_source_rgba(cr, paint.colour.r, paint.colour.g, paint.colour.b, alpha);
        return;
    }
    const auto& g = paint.where;
    cairo_pattern_t* pattern = paint.kind == Paint::Linear
                                   ? cairo_pattern_create_linear(g[0], g[1], g[2], g[3])
                                   : cairo_pattern_create_radial(g[3], g[4], 0, g[0], g[1], g[2]);
    for (const Stop& s : paint.stops)
        cairo_pattern_add_color_stop_rgba(pattern, s.at, s.colour.r, s.colour.g, s.colour.b,
                                          std::clamp(s.alpha, 0.0, 1.0) * alpha);
    // The box is measured without the transform, in the shape's own numbers. Cairo's pattern
    // matrix leads from the drawing to the gradient, hence the inversion: in a shape from 10 to
    // 30, x = 20 becomes .5. The lower limit of 1e-3 keeps the matrix invertible for level and
    // upright lines.
    if (!paint.user) {
        double x0, y0, x1, y1;
        cairo_save(cr);
        cairo_identity_matrix(cr);
        Trace(shape);
        cairo_path_extents(cr, &x0, &y0, &x1, &y1);
        cairo_restore(cr);
        cairo_matrix_t box;
        cairo_matrix_init(&box, std::max(x1 - x0, 1e-3), 0, 0, std::max(y1 - y0, 1e-3), x0, y0);
        cairo_matrix_invert(&box);
        cairo_pattern_set_matrix(pattern, &box);
    }
    cairo_set_source(cr, pattern);
    cairo_pattern_destroy(pattern);
}

void Pen::Put(const Steps& steps, const Paint& fill, const Style& style) {
    if (fill.kind) {
        SetSource(fill, style.fillOpacity * style.opacity, steps);
        // Must follow SetSource, which may trace the shape itself and leaves that path behind in
        // the context.
        Trace(steps);
        cairo_fill(cr);
    }
    if (style.stroke.kind) {
        SetSource(style.stroke, style.strokeOpacity * style.opacity, steps);
        cairo_set_line_width(cr, style.strokeWidth);
        cairo_set_line_join(cr, style.round ? CAIRO_LINE_JOIN_ROUND : CAIRO_LINE_JOIN_MITER);
        // Corners sharper than about 29 degrees are cut off flat instead of running out into long
        // spikes.
        cairo_set_miter_limit(cr, 4);
        cairo_set_line_cap(cr, style.roundCap ? CAIRO_LINE_CAP_ROUND : CAIRO_LINE_CAP_BUTT);
        // Set for each stroke, since the context would otherwise keep the last dashes; an empty
        // list means a full line.
        cairo_set_dash(cr, style.dashes.data(), int(style.dashes.size()), 0);
        Trace(steps);
        cairo_stroke(cr);
    }
}

void Pen::Poly(const Points& points, const Paint& fill, const Style& style) { Put(Along(P(points)), fill, style); }

void Pen::Path(const Steps& steps, const Paint& fill, const Style& style) { Put(P(steps), fill, style); }

void Pen::Rect(double x, double y, double width, double height, const Paint& fill, double r, const Style& style) {
    // Mirrored here by hand, so the shape goes to Put and not through Path, which would mirror it
    // a second time.
    if (flip) x = w - x - width;
    r = std::min({r, width / 2, height / 2});
    if (r <= 0) return Put(Along(BoxPts(x, y, width, height)), fill, style);
    const double X = x + width, Y = y + height;
    Put({{'M', x + r, y},
         {'L', X - r, y},
         {'A', r, 0, 1, X, y + r},
         {'L', X, Y - r},
         {'A', r, 0, 1, X - r, Y},
         {'L', x + r, Y},
         {'A', r, 0, 1, x, Y - r},
         {'L', x, y + r},
         {'A', r, 0, 1, x + r, y},
         {'Z'}},
        fill, style);
}

void Pen::Disc(double x, double y, double r, const Paint& fill, double ry, const Style& style) {
    Put({{'O', X(x), y, r, ry ? ry : r}}, fill, style);
}

void Pen::Line(const Points& points, const Paint& colour, double width, double alpha, bool round) {
    Put(Along(P(points), false), {},
        {.stroke = colour, .strokeWidth = width, .strokeOpacity = alpha, .round = round, .roundCap = round});
}

void Pen::Open(const Group& group) {
    cairo_save(cr);
    cairo_translate(cr, group.x, group.y);
    cairo_rotate(cr, group.rotate * kPi / 180);
    cairo_scale(cr, group.scale, group.scale);
    // Traced after the transform is set, so the clip is given in the group's own coordinates.
    if (!group.clip.empty()) {
        Trace(P(group.clip));
        cairo_clip(cr);
    }
    // Shut needs the opacity to know whether a group was pushed, so it is noted even when it is 1.
    groups.push_back(group.opacity);
    if (group.opacity < 1) cairo_push_group(cr);
}

// Undoes the latest Open, which must exist. A translucent group is painted as one picture, so
// overlapping parts don't show through each other; the restore then drops its transform and clip.
void Pen::Shut() {
    if (groups.back() < 1) {
        cairo_pop_group_to_source(cr);
        cairo_paint_with_alpha(cr, groups.back());
    }
    groups.pop_back();
    cairo_restore(cr);
}

void Pen::Use(const Recipe& recipe, double x, double y, double scale, double rotate) {
    Use(recipe, *pal, w, flip, {.x = x, .y = y, .scale = scale, .rotate = rotate});
}

void Pen::Use(const Recipe& recipe, const Palette& palette, double width, bool mirrored, const Group& place) {
    Open(place);
    // The inner pen shares the Cairo context but has its own list of groups, so the recipe must
    // shut all that it opens, or Shut below restores the wrong state.
    Pen inner(cr, palette, width, mirrored);
    recipe(inner);
    Shut();
}

// Raised and sunk things

void Pen::Shadow(const Points& points, double drop, double alpha) {
    // Mirrored first and moved afterwards, so the shadow falls to the lower right on a flipped pen
    // too. Three layers, the last one nearer, sharper and stronger, stand in for a blur: with drop
    // 10 they lie at 10, 10 and 7.
    const Points own = P(points);
    struct Layer {
        double reach, blur, strength;
    };
    for (const Layer& l : {Layer{1, 3, .3}, Layer{1, 1, .35}, Layer{.7, 0, .5}})
        Put(Along(Moved(own, drop * l.reach, drop * l.reach)), kNight,
            {.fillOpacity = alpha * l.strength,
             .stroke = l.blur ? Paint(kNight) : Paint(),
             .strokeWidth = l.blur,
             .strokeOpacity = alpha * l.strength});
}

// Inset and the shading in Edges both take clockwise points for granted.
static Points Clockwise(Points points) {
    if (Area(points) < 0) std::reverse(points.begin(), points.end());
    return points;
}

// Edges of one shade go into one path, so that no seam shows between them.
static std::map<double, Steps> Edges(const Points& outer, const Points& inner) {
    std::map<double, Steps> byShade;
    for (size_t i = 0; i < outer.size(); i++) {
        const size_t j = (i + 1) % outer.size();
        const double dx = outer[j].x - outer[i].x, dy = outer[j].y - outer[i].y;
        const double length = std::max(std::hypot(dx, dy), 1e-9);
        // The edge's outward direction times the light. A top edge gives .7071, which is rounded
        // to .75 below; the right edge gives -.75, and a slope facing the upper left gives 1.
        // Rounding to quarters lets nearly equal edges share a path.
        const double facing = dy / length * kLightX - dx / length * kLightY;
        Steps& steps = byShade[std::nearbyint(facing * 4) / 4];
        steps = std::move(steps) + Along({outer[i], outer[j], inner[j], inner[i]});
    }
    return byShade;
}

Points Pen::Bevel(const Points& points, double bevel, const ToneOf& toneOf) {
    const Points outer = Clockwise(P(points)), inner = Inset(outer, bevel);
    const Tone& tone = T(toneOf);
    // These points are already mirrored, so they go straight to Put. A top edge has .75 * .95 =
    // .7125, which Ramp places between tone[3] and tone[4].
    for (const auto& [facing, steps] : Edges(outer, inner)) Put(steps, Ramp(tone, facing * .95));
    // Mirrored back into the caller's coordinates, because Poly will mirror the points again.
    return P(inner);
}

Points Pen::Plate(const Points& points, double bevel, const ToneOf& toneOf, double drop, double lighter,
                  const Paint& face) {
    const Tone& tone = T(toneOf);
    if (drop) Shadow(points, drop);
    // A dark body under the bevel and the face keeps the background from showing through the seams
    // between them.
    Poly(points, tone[1]);
    const Points inner = Bevel(points, bevel, toneOf);
    Poly(inner, face.kind ? face : Lin({{0, Ramp(tone, .42 + lighter)}, {1, Ramp(tone, .02 + lighter)}}));
    return inner;
}

void Pen::Well(const Points& points, const Paint& fill, double bevel) {
    // The stroke is centred on the outline, so half of its width reaches outside the given points.
    Poly(points, fill, {.stroke = Sunk(), .strokeWidth = bevel * 1.5});
}

void Pen::Groove(const Points& points, double alpha) {
    const Points own = P(points);
    const double dx = std::abs(own.back().x - own.front().x), dy = std::abs(own.back().y - own.front().y);
    // The light line lies below a mostly level groove, to the right of a mostly upright one and
    // diagonally otherwise: 20 across and 5 down gives {0, 1}. Only the first and last points
    // count, so there must be at least one.
    const Point away = dx > dy * 2 ? Point{0, 1} : dy > dx * 2 ? Point{1, 0} : Point{.7, .7};
    Put(Along(own, false), {}, {.stroke = "#0a1422", .strokeOpacity = .62 * alpha});
    Put(Along(Moved(own, away.x, away.y), false), {}, {.stroke = "#ffffff", .strokeOpacity = .3 * alpha});
}

void Pen::Rivets(const Points& points, double r) {
    for (const Point& p : points) {
        // The offsets are added after mirroring, which keeps the shadow at the lower right and the
        // glint at the upper left.
        Put({{'O', X(p.x) + .4, p.y + .4, r, r}}, "#0a1422", {.fillOpacity = .6});
        Put({{'O', X(p.x) - .2, p.y - .2, r * .6, r * .6}}, "#ffffff", {.fillOpacity = .65});
    }
}

void Pen::Lamp(double x, double y, const LightOf& colour, double r, double halo) {
    const Colour c = Light(colour);
    // From the widest to the smallest, as each disc covers the middle of the last. halo is a
    // multiple of r here, while in Dome it is a radius.
    Disc(x, y, r * halo, Glow(c, .75));
    Disc(x, y, r, Mix(c, "#ffffff", .35));
    Disc(x, y, r * .55, "#ffffff");
}

void Pen::Vent(double x, double y, double width, double height, int slots, bool across) {
    Well(BoxPts(x, y, width, height, 1), "#0a1320");
    for (int i = 0; i < slots; i++) {
        // The middle of each of the equal shares: three slots across a width of 33 stand at 6.5,
        // 16.5 and 26.5 from the left, after 1.5 is kept free on both sides.
        const double along = (i + .5) / slots;
        if (across) {
            const double at = x + 1.5 + (width - 3) * along;
            Line({{at, y + 1.5}, {at, y + height - 1.5}}, "#5b7189", 1, .8);
        } else {
            const double at = y + 1.5 + (height - 3) * along;
            Line({{x + 1.5, at}, {x + width - 1.5, at}}, "#5b7189", 1, .8);
        }
    }
}

void Pen::Tube(double x, double y, double width, double height, const ToneOf& toneOf, bool up, double r, double drop) {
    const Tone& t = T(toneOf);
    // Rect mirrors x, so on a flipped pen the offset must be negative to end up on the right.
    if (drop) Rect(x + (flip ? -drop : drop), y + drop, width, height, kNight, r, {.fillOpacity = .45});
    Rect(x, y, width, height,
         Lin({{0, t[1]}, {.12, t[2]}, {.3, t[4]}, {.5, t[3]}, {.78, t[1]}, {1, t[0]}},
             up ? std::array<double, 4>{0, 0, 1, 0} : std::array<double, 4>{0, 0, 0, 1}),
         r);
}

void Pen::Ring(double x, double y, double r, const ToneOf& toneOf, double rim, double drop) {
    const Tone& t = T(toneOf);
    if (drop) {
        Put({{'O', X(x) + drop, y + drop, r + 1.5, r + 1.5}}, kNight, {.fillOpacity = .18});
        Put({{'O', X(x) + drop * .8, y + drop * .8, r, r}}, kNight, {.fillOpacity = .4});
    }
    Disc(x, y, r, Lin({{0, t[4]}, {.35, t[3]}, {.65, t[1]}, {1, t[0]}}));
    Disc(x, y, r - rim, Lin({{0, Ramp(t, .5)}, {1, Ramp(t, 0)}}));
}

void Pen::Pit(double x, double y, double r, const Paint& fill) {
    Disc(x, y, r, fill, 0, {.stroke = Sunk(), .strokeWidth = 1.5});
}

void Pen::Dome(double x, double y, double r, const LightOf& colour, double halo) {
    const Colour c = Light(colour), dark = "#04101e";
    if (halo) Disc(x, y, halo, Glow(c, .55));
    Disc(x, y, r,
         Rad({{0, "#ffffff"}, {.22, Mix(c, "#ffffff", .5)}, {.55, c}, {.85, Mix(c, dark, .55)}, {1, Mix(c, dark, .75)}},
             {.5, .5, .56}, {.34, .3}));
    Disc(x, y, r - .5, {}, 0, {.stroke = Lit()});
}

void Pen::Panels(double x, double y, double width, double height, uint32_t seed, double size, double alpha) {
    struct Field {
        double x, y, w, h;
    };
    // Every number drawn below shifts the ones after it, so adding, dropping or reordering a draw
    // changes all panels of the existing seeds.
    Random random(seed);
    std::vector<Field> todo{{x, y, width, height}}, done;
    while (!todo.empty()) {
        const Field f = todo.back();
        todo.pop_back();
        if (std::max(f.w, f.h) < size * random.Uniform(1.1, 2.2)) {
            done.push_back(f);
            continue;
        }
        const double share = random.Choice({.5, .5, .38, .62});
        if (f.w > f.h) {
            // Cuts fall on whole units from the field's edge: 50 * .38 splits into 19 and 31. size
            // should stay well above one unit, since a rounded cut can no longer make a field of
            // one unit smaller.
            const double cut = std::nearbyint(f.w * share);
            todo.insert(todo.end(), {{f.x, f.y, cut, f.h}, {f.x + cut, f.y, f.w - cut, f.h}});
        } else {
            const double cut = std::nearbyint(f.h * share);
            todo.insert(todo.end(), {{f.x, f.y, f.w, cut}, {f.x, f.y + cut, f.w, f.h - cut}});
        }
    }
    for (const Field& f : done) {
        const double v = random.Uniform(-1, 1);
        Rect(f.x, f.y, f.w, f.h, v > 0 ? "#ffffff" : "#0a1a30", 0,
             {.fillOpacity = std::abs(v) * (v > 0 ? .13 : .16) * alpha});
        // The seams go past the mirroring to Put, so they need the edge that is on the left of the
        // screen. The dark line runs there and along the bottom, with the light one just inside.
        const double left = flip ? X(f.x + f.w) : f.x;
        Put({{'M', left + .5, f.y}, {'L', left + .5, f.y + f.h - .5}, {'L', left + .5 + f.w, f.y + f.h - .5}}, {},
            {.stroke = "#0a1422", .strokeOpacity = .38 * alpha});
        Put({{'M', left + 1.5, f.y}, {'L', left + 1.5, f.y + f.h - 1}}, {},
            {.stroke = "#ffffff", .strokeOpacity = .22 * alpha});
        // The random number is drawn before the size is tested, so small fields use one up as
        // well.
        if (random() < .3 * alpha && std::min(f.w, f.h) > 7) Rivets({{f.x + f.w - 2.5, f.y + 2.5}}, .8);
    }
}

void Pen::Plating(const Points& points, uint32_t seed, double size, double alpha) {
    const auto [left, right] =
        std::minmax_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.x < b.x; });
    const auto [top, bottom] =
        std::minmax_element(points.begin(), points.end(), [](auto& a, auto& b) { return a.y < b.y; });
    Open({.clip = Along(points)});
    // The extra unit makes up for rounding the corner down: from 2.6 to 10.2 the panels start at
    // 2, are 8 + 1 wide and reach 11. What sticks out is cut by the clip.
    Panels(std::floor(left->x), std::floor(top->y), std::ceil(right->x - left->x) + 1,
           std::ceil(bottom->y - top->y) + 1, seed, size, alpha);
    Shut();
}

// Writing and glyphs

namespace {

// Outlines straight from the font files, so that every size and every machine gives the same shapes.
class Font {
public:
    explicit Font(const char* pattern) {
        static FT_Library library = [] {
            FT_Library made;
            FT_Init_FreeType(&made);
            return made;
        }();
        FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(pattern));
        FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
        FcDefaultSubstitute(wanted);
        FcResult result;
        FcPattern* found = FcFontMatch(nullptr, wanted, &result);
        FcChar8* file = nullptr;
        if (!found || FcPatternGetString(found, FC_FILE, 0, &file) != FcResultMatch ||
            FT_New_Face(library, reinterpret_cast<const char*>(file), 0, &face))
            throw std::runtime_error(std::string("missing font: ") + pattern);
        // The file name belongs to found, so the patterns may go only after the face is opened.
        FcPatternDestroy(wanted);
        if (found) FcPatternDestroy(found);
    }

    struct Glyph {
        Steps steps;  // in em, baseline at 0, y downwards
        double advance = 0;
    };
    // A letter that the font lacks has index 0 and draws the font's missing-glyph shape; ByName
    // refuses that index instead.
    const Glyph& ByLetter(char32_t letter) { return Get(FT_Get_Char_Index(face, letter)); }
    const Glyph& ByName(const char* name) {
        const FT_UInt index = FT_Get_Name_Index(face, name);
        if (!index) throw std::invalid_argument(std::string("the icon font has no glyph ") + name);
        return Get(index);
    }
    double Ascent() const { return double(face->ascender) / face->units_per_EM; }

private:
    FT_Face face = nullptr;
    std::map<FT_UInt, Glyph> glyphs;

    const Glyph& Get(FT_UInt index) {
        const auto [entry, isNew] = glyphs.try_emplace(index);
        if (!isNew) return entry->second;
        // Unscaled outlines come in whole font units without hinting; dividing by units_per_EM
        // makes them fit any size, so one entry per glyph is enough.
        FT_Load_Glyph(face, index, FT_LOAD_NO_SCALE);
        struct Tracer {
            Steps steps;
            double em, x = 0, y = 0;
            void Add(char kind, const FT_Vector* a, const FT_Vector* b = nullptr, const FT_Vector* c = nullptr) {
                Step step{kind, a->x / em, -a->y / em};
                if (b) step.c = b->x / em, step.d = -b->y / em;
                if (c) step.e = c->x / em, step.f = -c->y / em;
                const FT_Vector* last = c ? c : b ? b : a;
                x = last->x, y = last->y;
                steps.push_back(step);
            }
        } tracer{{}, double(face->units_per_EM)};
        FT_Outline_Funcs funcs{};
        funcs.move_to = [](const FT_Vector* to, void* t) {
            auto& tracer = *static_cast<Tracer*>(t);
            // FreeType doesn't report the end of a contour, so each new one closes the one before,
            // and the last is closed after the walk.
            if (!tracer.steps.empty()) tracer.steps.push_back({'Z'});
            tracer.Add('M', to);
            return 0;
        };
        funcs.line_to = [](const FT_Vector* to, void* t) {
            static_cast<Tracer*>(t)->Add('L', to);
            return 0;
        };
        funcs.conic_to = [](const FT_Vector* c, const FT_Vector* to, void* t) {
            auto& tracer = *static_cast<Tracer*>(t);
            const double em = tracer.em, x = tracer.x, y = tracer.y;
            // Turns a curve with one control point into one with two, each two thirds of the way
            // from an end to the old point: from 0 over 30 to 60 gives 20 and 40. The start comes
            // from the tracer, as FreeType doesn't pass it.
            tracer.steps.push_back({'C', (x + 2 * c->x) / 3 / em, -(y + 2 * c->y) / 3 / em,
                                    (to->x + 2 * c->x) / 3. / em, -(to->y + 2 * c->y) / 3. / em, to->x / em,
                                    -to->y / em});
            tracer.x = to->x, tracer.y = to->y;
            return 0;
        };
        funcs.cubic_to = [](const FT_Vector* a, const FT_Vector* b, const FT_Vector* to, void* t) {
            static_cast<Tracer*>(t)->Add('C', a, b, to);
            return 0;
        };
        FT_Outline_Decompose(&face->glyph->outline, &funcs, &tracer);
        if (!tracer.steps.empty()) tracer.steps.push_back({'Z'});
        entry->second = {std::move(tracer.steps), face->glyph->metrics.horiAdvance / tracer.em};
        return entry->second;
    }
};

// Guards the faces and their glyph maps, which all threads share. It can't be taken twice by one
// thread, so Text must call Width before it locks.
std::mutex fontLock;

std::u32string Letters(std::string_view utf8) {
    std::u32string letters;
    for (const unsigned char c : utf8) {
        // A first byte gives its low bits and each following byte adds six: C3 A9 becomes 3, then
        // 3 << 6 | 0x29 = 0xE9. The text must be valid UTF-8, for a following byte needs a letter
        // before it.
        if ((c & 0xC0) == 0x80) letters.back() = letters.back() << 6 | (c & 0x3F);
        else letters.push_back(c < 0x80 ? c : c < 0xE0 ? c & 0x1F : c < 0xF0 ? c & 0x0F : c & 0x07);
    }
    return letters;
}

Font& Letterface(bool bold) {
    static Font heavy("Play:bold"), regular("Play:regular");
    return bold ? heavy : regular;
}

Steps Scaled(const Steps& steps, double x, double y, double sx, double sy) {
    Steps scaled = steps;
    // Treats the values as pairs of x and y, which suits the moves, lines and curves of glyphs but
    // not the radii and flags of 'A' and 'O'.
    for (Step& s : scaled)
        s = {s.kind, x + s.a * sx, y + s.b * sy, x + s.c * sx, y + s.d * sy, x + s.e * sx, y + s.f * sy};
    return scaled;
}

}  // namespace

double Width(std::string_view text, double size, bool cond, bool bold, double space) {
    const std::lock_guard lock(fontLock);
    double width = 0;
    // The space follows the last letter too and is squeezed with the rest, just as Text advances.
    for (const char32_t letter : Letters(text)) width += Letterface(bold).ByLetter(letter).advance * size + space;
    return width * (cond ? kCondensed : 1);
}

void Pen::Text(std::string_view text, double x, double y, double size, const Paint& fill, const Type& type) {
    if (type.at != At::Start)
        x -= Width(text, size, type.cond, type.bold, type.space) * (type.at == At::Middle ? .5 : 1);
    const double stretch = type.cond ? kCondensed : 1;
    Steps steps;
    {
        const std::lock_guard lock(fontLock);
        for (const char32_t letter : Letters(text)) {
            const Font::Glyph& glyph = Letterface(type.bold).ByLetter(letter);
            // All letters go into one outline, so a gradient runs over the whole text and not over
            // each letter anew.
            steps = std::move(steps) + Scaled(glyph.steps, x, y, size * stretch, size);
            x += (glyph.advance * size + type.space) * stretch;
        }
    }
    // Shade and letters fade as one group, otherwise the shade would show through the letters.
    if (type.opacity < 1) Open({.opacity = type.opacity});
    if (type.shade) {
        Open({.y = std::max(1.0, std::nearbyint(size / 16))});
        Put(steps, kNight, {.fillOpacity = type.shade});
        Shut();
    }
    Put(steps, fill);
    if (type.opacity < 1) Shut();
}

void Pen::Icon(const char* name, double x, double y, double size, const Paint& fill, double shade) {
    Steps steps;
    {
        const std::lock_guard lock(fontLock);
        static Font icons("Material Design Icons");
        const double em = size;  // one em is the whole field
        // The field of one em is centred on x and y; its top plus the ascent is the baseline from
        // which glyphs are measured.
        steps = Scaled(icons.ByName(name).steps, x - size / 2, y - size / 2 + icons.Ascent() * em, em, em);
    }
    static const Paint face = Lin({{0, "#ffffff"}, {.5, "#eef4f2"}, {1, "#a8c2d4"}}, {.2, 0, .6, 1});
    if (shade) {
        Open({.x = size / 28, .y = size / 18});
        Put(steps, kNight, {.fillOpacity = shade});
        Shut();
    }
    Put(steps, fill.kind ? fill : face);
}

// Random numbers

Random::Random(uint32_t seed) {
    constexpr int kN = 624;
    state[0] = 19650218;
    for (int i = 1; i < kN; i++) state[i] = 1812433253u * (state[i - 1] ^ state[i - 1] >> 30) + i;
    int i = 1;
    const auto step = [&] {
        // The last word is copied to the front because the next step mixes in its left neighbour,
        // state[i - 1].
        if (++i >= kN) state[0] = state[kN - 1], i = 1;
    };
    for (int k = 0; k < kN; k++) {
        state[i] = (state[i] ^ (state[i - 1] ^ state[i - 1] >> 30) * 1664525u) + seed;
        step();
    }
    for (int k = 0; k < kN - 1; k++) {
        state[i] = (state[i] ^ (state[i - 1] ^ state[i - 1] >> 30) * 1566083941u) - i;
        step();
    }
    // The top bit makes sure that the state is never all zeros, from which the generator could not
    // leave.
    state[0] = 0x80000000u;
}

uint32_t Random::Next() {
    constexpr int kN = 624, kM = 397;
    // All 624 words are renewed at once when the last is used up. This works in place: towards the
    // end, the word 397 further on is one already renewed.
    if (at == kN) {
        for (int i = 0; i < kN; i++) {
            const uint32_t y = (state[i] & 0x80000000u) | (state[(i + 1) % kN] & 0x7fffffffu);
            state[i] = state[(i + kM) % kN] ^ y >> 1 ^ (y & 1 ? 0x9908b0dfu : 0);
        }
        at = 0;
    }
    uint32_t y = state[at++];
    y ^= y >> 11;
    y ^= y << 7 & 0x9d2c5680u;
    y ^= y << 15 & 0xefc60000u;
    return y ^ y >> 18;
}

double Random::operator()() {
    const uint32_t a = Next() >> 5, b = Next() >> 6;
    // Puts 27 and 26 bits together into 53, all that a double holds: a * 2^26 + b, divided by
    // 2^53, is at least 0 and less than 1.
    return (a * 67108864.0 + b) / 9007199254740992.0;
}

int Random::Below(int n) {
    int bits = 0;
    while (n >> bits) bits++;
    // Values that are too large are drawn again instead of wrapped round, which would favour small
    // ones: n = 6 takes 3 bits and rejects 6 and 7. n must be positive, as nothing is below 0.
    uint32_t r = Bits(bits);
    while (r >= uint32_t(n)) r = Bits(bits);
    return int(r);
}

double Random::Gauss(double mean, double spread) {
    if (hasSpare) {
        hasSpare = false;
        return mean + spare * spread;
    }
    // Box-Muller gives two values from two draws. The second is kept without mean and spread, so
    // the next call applies its own. 1 - x is never 0, which the logarithm could not take.
    const double angle = (*this)() * 2 * kPi, reach = std::sqrt(-2 * std::log(1 - (*this)()));
    spare = std::sin(angle) * reach;
    hasSpare = true;
    return mean + std::cos(angle) * reach * spread;
}
