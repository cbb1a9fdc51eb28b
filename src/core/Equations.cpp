/*
 * Eases numbers and vectors over time. Both public functions divide the time t by the duration d,
 * let Share bend the result into a share of the way, and add that part of the change c to the
 * start b. Share picks a family of curves from a table and one of its four forms; two of these are
 * put together from halves of the family's in and out curves.
 */
#include "core/Equations.h"

#include <numbers>

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kOvershoot = 1.70158f;

// A family gives its curves for a time u from 0 to 1, as a share of the way. Some swing differently when the two are
// put together to one that eases in and out (`joined`).
struct Family {
    float (*in)(float u, bool joined);
    float (*out)(float u, bool joined);
};

template <int power>
constexpr Family kPower{[](float u, bool) { return std::pow(u, float{power}); },
                        [](float u, bool) { return 1 - std::pow(1 - u, float{power}); }};

constexpr Family kSine{[](float u, bool) { return 1 - std::cos(u * kPi / 2); },
                       [](float u, bool) { return std::sin(u * kPi / 2); }};

constexpr Family kCirc{[](float u, bool) { return 1 - std::sqrt(1 - u * u); },
                       [](float u, bool) { return std::sqrt(1 - (u - 1) * (u - 1)); }};

// The powers of two never reach 0 and 1 on their own; each form has its own small correction.
constexpr Family kExpo{[](float u, bool) { return u == 0 ? 0 : std::exp2(10 * (u - 1)) - 0.001f; },
                       [](float u, bool joined) {
                           // The formulas below end at about 1.00002, so the end is set exactly.
                           if (u == 1) return 1.0f;
                           const float rest = std::exp2(-10 * u);
                           return joined ? 1.0005f * (2 - rest) - 1 : 1.001f * (1 - rest);
                       }};

float Swing(float u, bool joined) {
    const float period = joined ? 0.45f : 0.3f;
    // The shift by a quarter period makes this -1 at u = 0, so the outward curve starts at 0 and
    // the inward one arrives at 1.
    return std::sin((u - period / 4) * 2 * kPi / period);
}
constexpr Family kElastic{
    [](float u, bool joined) { return u == 0 || u == 1 ? u : -std::exp2(10 * (u - 1)) * Swing(u - 1, joined); },
    [](float u, bool joined) { return u == 0 || u == 1 ? u : std::exp2(-10 * u) * Swing(u, joined) + 1; }};

// The plain curve swings about 0.1 beyond its range. Joined halves are scaled by one half, so the
// larger factor lets them swing about 0.2 and the whole again 0.1.
float Overshoot(bool joined) { return joined ? kOvershoot * 1.525f : kOvershoot; }
constexpr Family kBack{[](float u, bool joined) { return u * u * ((Overshoot(joined) + 1) * u - Overshoot(joined)); },
                       [](float u, bool joined) {
                           const float v = u - 1;
                           return v * v * ((Overshoot(joined) + 1) * v + Overshoot(joined)) + 1;
                       }};

float BounceOut(float u, bool) {
    constexpr float strength = 7.5625f, width = 2.75f;
    constexpr struct {
        float until, middle, height;
    } bounces[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {4, 2.625f, 0.984375f}};
    for (const auto& bounce : bounces) {
        const float v = u - bounce.middle / width;
        // The first arc whose limit lies beyond u counts. For u = 0.5 that is the second: v is
        // about -0.045, which gives 0.0156 + 0.75 = 0.766.
        if (u < bounce.until / width) return strength * v * v + bounce.height;
    }
    return 1;
}
constexpr Family kBounce{[](float u, bool) { return 1 - BounceOut(1 - u, false); }, BounceOut};

// In the order of MyEase, four curves each.
constexpr const Family* kFamilies[] = {&kPower<2>, &kPower<3>, &kPower<4>, &kPower<5>, &kSine,
                                       &kExpo,     &kCirc,     &kElastic,  &kBack,     &kBounce};

float Share(float u, MyEase curve) {
    if (curve == MyEase::Linear) return u;
    // Curves after Linear count from 1. Value 6 gives index 5: family 1, the third power, in form
    // 1, out. The table covers values up to 40.
    const int index = static_cast<int>(curve) - 1;
    const Family& family = *kFamilies[index / 4];
    const bool early = u < 0.5f;
    switch (index % 4) {
        case 0: return family.in(u, false);
        case 1: return family.out(u, false);
        // For the second power, u = 0.25 gives 0.125 and u = 0.75 gives 0.875; the form below
        // gives 0.375 and 0.625.
        case 2: return early ? family.in(2 * u, true) / 2 : (1 + family.out(2 * u - 1, true)) / 2;
        default: return early ? family.out(2 * u, false) / 2 : (1 + family.in(2 * u - 1, false)) / 2;
    }
}

}  // namespace

// c is the distance, not the goal: from b = 10 with c = 20, half the time on a linear curve gives
// 20. Nothing limits t, so it should stay between 0 and d, with d above 0.
float Equations::ChangeFloat(float t, float b, float c, float d, MyEase curve) { return b + c * Share(t / d, curve); }

Vec3 Equations::ChangeVector(float t, Vec3 b, Vec3 c, float d, MyEase curve) { return b + c * Share(t / d, curve); }
