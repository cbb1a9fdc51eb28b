/*
 * Turns limbs into a map of heights and paints it as one lit body. Grow bends a limb's path into a
 * chain of places, finds for the pixels around it the nearest spot on that chain, and writes
 * height, gloss and tone into the shared grains wherever the limb stands higher than what is
 * there. Paint reads the grains: slopes give the light, while Shadow and Hollow compare a pixel
 * with others around it. Since these look across limbs, a limb has to be grown before Paint is
 * called to be seen.
 */
#include "parts/Relief.h"

#include <algorithm>
#include <cmath>

#include "space/Noise.h"

namespace {

// A place on the axis of a limb.
struct Place {
    Point at;
    double half, height, along;  // along: from the beginning of the axis
};

// The place of the axis that is nearest to a pixel: somewhere behind one of its joints.
struct Nearest {
    double away = 1e9, side = 0;  // side: the same with a sign
    size_t joint = 0;
    double share = 0;  // of the way to the next joint
};

// The values are spread evenly over the axis, so their number needn't match that of the points. Of
// {4, 14, 3}, share .75 gives k = 1.5 and blends 14 with 3; share 1 stays on the last value
// because next is capped. At least one value is needed.
double Between(const std::vector<double>& values, double share) {
    const double k = share * double(values.size() - 1);
    const size_t i = std::min(size_t(k), values.size() - 1), next = std::min(i + 1, values.size() - 1);
    return std::lerp(values[i], values[next], Ease(0, 1, k - double(i)));
}

// A smooth line through the points (Catmull-Rom).
std::vector<Place> Axis(const Limb& limb) {
    constexpr int kSteps = 6;
    const int last = int(limb.path.size()) - 1;
    const auto point = [&](int i) { return limb.path[std::clamp(i, 0, last)]; };
    std::vector<Place> axis;
    for (int step = 0; step <= last * kSteps; step++) {
        // The last step stays in the last stretch with t = 1, as no further one follows: three
        // points give 13 places, and step 12 has i = 1, t = 1, share = 1. A path needs at least
        // two points.
        const int i = std::min(step / kSteps, last - 1);
        const double t = double(step) / kSteps - i, share = (i + t) / last;
        const Point a = point(i - 1), b = point(i), c = point(i + 1), d = point(i + 2);
        const auto through = [t](double p, double q, double r, double s) {
            return q + .5 * t * (r - p + t * (2 * p - 5 * q + 4 * r - s + t * (3 * q - p - 3 * r + s)));
        };
        const Point at{through(a.x, b.x, c.x, d.x), through(a.y, b.y, c.y, d.y)};
        const double along =
            axis.empty() ? 0 : axis.back().along + std::hypot(at.x - axis.back().at.x, at.y - axis.back().at.y);
        axis.push_back({at, Between(limb.half, share), Between(limb.height, share), along});
    }
    return axis;
}

// Beyond an end of the stretch away is measured to the joint, but side still to the endless line.
// From (0, 0) to (10, 0), the pixel (13, 4) has share 1, away 5 and side -4.
Nearest NearestBehind(const std::vector<Place>& axis, size_t joint, Point to) {
    const Point a = axis[joint].at, b = axis[joint + 1].at;
    const double dx = b.x - a.x, dy = b.y - a.y, length = std::max(1e-6, std::hypot(dx, dy)), x = to.x - a.x,
                 y = to.y - a.y, share = std::clamp((x * dx + y * dy) / length / length, 0., 1.);
    return {std::hypot(x - dx * share, y - dy * share), (x * dy - y * dx) / length, joint, share};
}

Place PlaceAt(const std::vector<Place>& axis, const Nearest& at) {
    const Place &a = axis[at.joint], &b = axis[at.joint + 1];
    return {{},
            std::lerp(a.half, b.half, at.share),
            std::lerp(a.height, b.height, at.share),
            std::lerp(a.along, b.along, at.share)};
}

// How high a limb stands beside its axis. Grooves run along it and wander a little.
double HeightOf(const Limb& limb, const Place& axis, const Nearest& at) {
    // The section is an ellipse: with half 10 and flat .8 the axis rises by 8, and 6 beside it by
    // 6.4. The max keeps the root real for edge pixels just outside half, and the factor round
    // lets grooves fade out there.
    const double across = at.away / axis.half, round = std::max(0., 1 - across * across),
                 groove = std::sin(at.side * .55 + std::sin(axis.along * .05) + std::sin(at.side * .21));
    return axis.height + limb.flat * axis.half * std::sqrt(round) - limb.fibres * groove * groove * round;
}

}  // namespace

Relief::Relief(Pen& pen, double left, double top, double width, double height)
    : pen(pen),
      left(pen.Mirrored() ? pen.FieldWidth() - left - width : left),
      top(top),
      pixel(PixelOf(pen)),
      field{0, 0, int(std::ceil(width / pixel)), int(std::ceil(height / pixel))},
      grains(size_t(field.right) * field.bottom) {}

// The box is clamped to the field and ends before right and bottom. Its margin leaves room for the
// soft edge, which reaches half a pixel beyond the limb.
Relief::Box Relief::Around(Point a, Point b, double reach) const {
    const auto column = [&](double x) { return std::clamp(int((x - left) / pixel), 0, field.right); };
    const auto row = [&](double y) { return std::clamp(int((y - top) / pixel), 0, field.bottom); };
    const double edge = reach + pixel;
    return {column(std::min(a.x, b.x) - edge), row(std::min(a.y, b.y) - edge),
            column(std::max(a.x, b.x) + edge + pixel), row(std::max(a.y, b.y) + edge + pixel)};
}

void Relief::Grow(const Limb& limb) {
    tones.push_back(limb.tone);
    std::vector<Place> axis = Axis(limb);
    // The constructor has mirrored left already, so the axis must follow to meet the same pixels.
    if (pen.Mirrored())
        for (Place& place : axis) place.at.x = pen.FieldWidth() - place.at.x;

    Point low = axis[0].at, high = low;
    double widest = 0;
    for (const Place& place : axis) {
        low = {std::min(low.x, place.at.x), std::min(low.y, place.at.y)};
        high = {std::max(high.x, place.at.x), std::max(high.y, place.at.y)};
        widest = std::max(widest, place.half);
    }
    const Box all = Around(low, high, widest);
    // The index just below the first column equals the area of the box. Pixels that no stretch
    // reaches keep away = 1e9 and so get no cover.
    std::vector<Nearest> nearest(all.Index(all.left, all.bottom));
    const auto forEach = [](const Box& box, const auto& act) {
        for (int row = box.top; row < box.bottom; row++)
            for (int column = box.left; column < box.right; column++) act(column, row);
    };
    for (size_t i = 0; i + 1 < axis.size(); i++) {
        const double reach = std::max(axis[i].half, axis[i + 1].half);
        forEach(Around(axis[i].at, axis[i + 1].at, reach), [&](int column, int row) {
            const Nearest found = NearestBehind(axis, i, PlaceOf(column, row));
            Nearest& best = nearest[all.Index(column, row)];
            if (found.away < best.away) best = found;
        });
    }
    forEach(all, [&](int column, int row) {
        const Nearest& at = nearest[all.Index(column, row)];
        const Place place = PlaceAt(axis, at);
        // The edge fades over one pixel: cover is 1 half a pixel inside, .5 on the outline and 0
        // half a pixel outside.
        const float cover = float(std::clamp((place.half - at.away) / pixel + .5, 0., 1.));
        if (cover <= 0) return;
        const float height = float(HeightOf(limb, place, at));
        Grain& grain = grains[field.Index(column, row)];
        grain.cover = std::max(grain.cover, cover);
        // Only a higher limb takes the pixel over; at equal height the earlier one stays. The tone
        // is kept as an index because tones may move in memory as it grows.
        if (height > grain.height) grain = {height, grain.cover, float(limb.gloss), int(tones.size()) - 1};
    });
}

const Relief::Grain& Relief::At(int column, int row) const {
    return grains[field.Index(std::clamp(column, 0, field.right - 1), std::clamp(row, 0, field.bottom - 1))];
}

// How much of the light from the upper left is kept off by something higher.
double Relief::Shadow(int column, int row) const {
    constexpr double kRise = .9, kReach = 14, kSoft = 6;
    const double height = At(column, row).height;
    double dark = 0;
    for (double away = 2 * pixel; away < kReach; away += 2 * pixel) {
        // The way runs diagonally, so each axis gets .7071 of it. Something 12 higher at a
        // distance of 10 exceeds the ray by 12 - 9 = 3, which makes half a shadow.
        const int step = int(away / pixel * .7071 + .5);
        dark = std::max(dark, (At(column - step, row - step).height - height - away * kRise) / kSoft);
    }
    return std::min(dark, 1.);
}

// How deep it lies between its surroundings.
double Relief::Hollow(int column, int row) const {
    constexpr double kReach = 5, kDeep = 10;
    const int far = std::max(1, int(kReach / pixel));
    double deep = 0;
    for (const auto& [i, j] : {std::pair{far, 0}, {-far, 0}, {0, far}, {0, -far}})
        deep += std::clamp((At(column + i, row + j).height - At(column, row).height) / kDeep, 0., 1.) / 4;
    return deep;
}

void Relief::Paint() const {
    constexpr double kLeft = .5, kUp = .55, kAbove = .67;  // where the light comes from
    ShadeField(pen, left, top, field.right * pixel, field.bottom * pixel, [&](double x, double y) -> Shade {
        const int i = int((x - left) / pixel), j = int((y - top) / pixel);
        const Grain& grain = At(i, j);
        if (grain.cover <= 0) return {{}, 0};
        const double slopeX = (At(i + 1, j).height - At(i - 1, j).height) / (2 * pixel),
                     slopeY = (At(i, j + 1).height - At(i, j - 1).height) / (2 * pixel),
                     facing =
                         (slopeX * kLeft + slopeY * kUp + kAbove) / std::sqrt(1 + slopeX * slopeX + slopeY * slopeY),
                     shadow = Shadow(i, j);
        const Tone& tone = tones[size_t(grain.tone)];
        const Colour matt = Ramp(tone, facing * 1.9 - 1.25 - Hollow(i, j) * 1.2 - shadow * .8);
        // Without the max, the even power would give a highlight to slopes that face away from the
        // light as well.
        return {Mix(matt, tone[4], std::pow(std::max(0., facing), 18) * grain.gloss * (1 - shadow)), grain.cover};
    });
}
