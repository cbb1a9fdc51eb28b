#include "space/Noise.h"

#include <cmath>

Noise::Noise(uint32_t seed) {
    Random random(seed);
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
    for (; octaves--; x = x * 2.03 + 7.1, y = y * 2.03 + 3.7, amount *= .5) {
        sum += amount * At(x, y);
        whole += amount;
    }
    return sum / whole;
}

double Noise::Ridges(double x, double y, int octaves) const {
    double amount = .5, sum = 0, whole = 0;
    for (; octaves--; x = x * 2.1 + 5.3, y = y * 2.1 + 1.9, amount *= .55) {
        const double ridge = 1 - std::abs(2 * At(x, y) - 1);
        sum += amount * ridge * ridge;
        whole += amount;
    }
    return sum / whole;
}

Paint Puff(Colour c) { return Rad({{0, c, .55}, {.3, c, .36}, {.6, c, .13}, {.82, c, .03}, {1, c, 0}}); }
