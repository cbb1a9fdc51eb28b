/*
 * Blends random numbers at the corners of a grid into smooth noise, stacks octaves of it, and
 * paints shaded fields through Cairo. The constructor fills one table that later calls only read,
 * so an equal seed gives equal noise. Hills and Ridges sum calls of At, in the plane or in space.
 * ShadeField takes its resolution from PixelOf, asks the given function for the shade of each
 * pixel and paints the finished image through the pen.
 */
#include "space/Noise.h"

#include <algorithm>
#include <cmath>

Noise::Noise(uint32_t seed) {
    Random random(seed);
    // The size must stay a power of two, because both forms of At wrap their index with & 4095.
    for (int i = 0; i < 4096; i++) values.push_back(random());
}

double Noise::At(double x, double y, int periodX, int periodY) const {
    const double i = std::floor(x), j = std::floor(y);
    double u = x - i, v = y - j;
    u = u * u * (3 - 2 * u), v = v * v * (3 - 2 * v);
    const auto wrap = [](long k, int period) { return period ? (k % period + period) % period : k; };
    const auto value = [&](int dx, int dy) {
        return values[size_t(wrap(long(i) + dx, periodX) * 73 + wrap(long(j) + dy, periodY) * 1259) & 4095];
    };
    return (value(0, 0) * (1 - u) + value(1, 0) * u) * (1 - v) + (value(0, 1) * (1 - u) + value(1, 1) * u) * v;
}

double Noise::Hills(double x, double y, int octaves) const {
    double amount = .5, sum = 0, whole = 0;
    // The factor 2.03 and the shifts keep the grids of the octaves from lining up. Dividing by
    // whole keeps the result from 0 to 1, and needs at least one octave.
    for (; octaves--; x = x * 2.03 + 7.1, y = y * 2.03 + 3.7, amount *= .5) {
        sum += amount * At(x, y);
        whole += amount;
    }
    return sum / whole;
}

double Noise::Ridges(double x, double y, int octaves) const {
    double amount = .5, sum = 0, whole = 0;
    for (; octaves--; x = x * 2.1 + 5.3, y = y * 2.1 + 1.9, amount *= .55) {
        // A value of .5 becomes the crest, 1, while 0 and 1 both become 0. Squaring thins the
        // crest: .4 gives .8, then .64.
        const double ridge = 1 - std::abs(2 * At(x, y) - 1);
        sum += amount * ridge * ridge;
        whole += amount;
    }
    return sum / whole;
}

double Noise::At(const Spot& place) const {
    const double i = std::floor(place.x), j = std::floor(place.y), k = std::floor(place.z);
    const auto ease = [](double t) { return t * t * (3 - 2 * t); };
    const double u = ease(place.x - i), v = ease(place.y - j), w = ease(place.z - k);
    const long first = long(i) * 73 + long(j) * 1259 + long(k) * 2741;
    const auto layer = [&](long at) {
        const auto value = [&](long n) { return values[size_t(n) & 4095]; };
        return (value(at) * (1 - u) + value(at + 73) * u) * (1 - v) +
               (value(at + 1259) * (1 - u) + value(at + 1332) * u) * v;
    };
    return layer(first) * (1 - w) + layer(first + 2741) * w;
}

double Noise::Hills(Spot q, int octaves) const {
    double amount = .5, sum = 0, whole = 0;
    for (; octaves--; q = {q.x * 2.03 + 7.1, q.y * 2.03 + 3.7, q.z * 2.03 + 1.3}, amount *= .5) {
        sum += amount * At(q);
        whole += amount;
    }
    return sum / whole;
}

double Noise::Ridges(Spot q, int octaves) const {
    double amount = .5, sum = 0, whole = 0;
    for (; octaves--; q = {q.x * 2.1 + 5.3, q.y * 2.1 + 1.9, q.z * 2.1 + 3.1}, amount *= .5) {
        const double ridge = 1 - std::abs(2 * At(q) - 1);
        sum += amount * ridge * ridge;
        whole += amount;
    }
    return sum / whole;
}

double PixelOf(const Pen& pen) {
    cairo_matrix_t matrix;
    cairo_get_matrix(pen.cr, &matrix);
    const bool noted = cairo_surface_get_type(cairo_get_target(pen.cr)) == CAIRO_SURFACE_TYPE_SCRIPT;
    // The length of the transformed x step is the scale, whatever the rotation: at scale 2 a pixel
    // is .5 units, or 6 when noted.
    return (noted ? 12 : 1) / std::hypot(matrix.xx, matrix.yx);
}

void ShadeField(Pen& pen, double x, double y, double width, double height,
                const std::function<Shade(double x, double y)>& shade) {
    const double pixel = PixelOf(pen);
    const int columns = int(std::ceil(width / pixel)), rows = int(std::ceil(height / pixel));
    cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, columns, rows);
    unsigned char* data = cairo_image_surface_get_data(surface);
    const int stride = cairo_image_surface_get_stride(surface);
    for (int j = 0; j < rows; j++)
        for (int i = 0; i < columns; i++) {
            const Shade s = shade(x + (i + .5) * pixel, y + (j + .5) * pixel);
            const double alpha = std::clamp(s.alpha, 0., 1.);
            // ARGB32 wants colour already multiplied by alpha: white at alpha .5 is stored as 128
            // in each channel.
            const auto byte = [&](double v) { return uint32_t(std::lround(std::clamp(v, 0., 1.) * alpha * 255)); };
            reinterpret_cast<uint32_t*>(data + j * stride)[i] = uint32_t(std::lround(alpha * 255)) << 24 |
                                                                byte(s.colour.r) << 16 | byte(s.colour.g) << 8 |
                                                                byte(s.colour.b);
        }
    cairo_surface_mark_dirty(surface);
    cairo_save(pen.cr);
    cairo_translate(pen.cr, x, y);
    cairo_scale(pen.cr, pixel, pixel);
    // Cairo ties the source to the transform in force here, so translate and scale must come
    // first.
    cairo_set_source_surface(pen.cr, surface, 0, 0);
    cairo_paint(pen.cr);
    cairo_restore(pen.cr);
    cairo_surface_destroy(surface);
}

double Ease(double from, double to, double v) {
    // The limits may be given in falling order, which turns the curve round: Ease(.55, .3, v) is 1
    // at .3 and 0 at .55. They must differ, since their distance divides.
    const double t = std::clamp((v - from) / (to - from), 0., 1.);
    return t * t * (3 - 2 * t);
}

Paint Puff(Colour c) { return Rad({{0, c, .55}, {.3, c, .36}, {.6, c, .13}, {.82, c, .03}, {1, c, 0}}); }
