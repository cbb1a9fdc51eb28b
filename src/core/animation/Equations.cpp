/*
 * Works out eased values from ten families of curves. A family knows only how to ease in and out
 * over a time and a way of 1; four templates turn it into full curves by scaling t by d and the
 * result by b and c. ChangeFloat picks one of these through a table indexed by MyEase, and
 * ChangeVector applies its share to a whole vector. Nothing clamps t, so the caller keeps it
 * between 0 and d, and d must not be 0.
 */
#include "core/animation/Equations.h"

#include <numbers>

namespace {

constexpr float kPi = std::numbers::pi_v<float>;
// Makes the Back curves go about a tenth of the way too far.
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

constexpr Family kQuad = kPower<2>, kCubic = kPower<3>, kQuart = kPower<4>, kQuint = kPower<5>;

constexpr Family kSine{[](float u, bool) { return 1 - std::cos(u * kPi / 2); },
                       [](float u, bool) { return std::sin(u * kPi / 2); }};

// A quarter of a circle. Outside 0 to 1 a root can become negative and the result not a number.
constexpr Family kCirc{[](float u, bool) { return 1 - std::sqrt(1 - u * u); },
                       [](float u, bool) { return std::sqrt(1 - (u - 1) * (u - 1)); }};

// The powers of two never reach 0 and 1 on their own; each form has its own small correction.
constexpr Family kExpo{[](float u, bool) { return u == 0 ? 0 : std::exp2(10 * (u - 1)) - 0.001f; },
                       [](float u, bool joined) {
                           if (u == 1) return 1.0f;
                           const float rest = std::exp2(-10 * u);
                           // Near the end `rest` is still about 0.001. Either factor makes up for
                           // it, so that the curve comes within 0.0001 of 1 before the exact 1
                           // above takes over.
                           return joined ? 1.0005f * (2 - rest) - 1 : 1.001f * (1 - rest);
                       }};

// The shift by a quarter period makes this -1 at u = 0, which lets the outward curve begin at 0
// and the inward one end at 1. Joined halves swing with a longer period, as each runs in half the
// time.
float Swing(float u, bool joined) {
    const float period = joined ? 0.45f : 0.3f;
    return std::sin((u - period / 4) * 2 * kPi / period);
}
// The ends are returned as they are, because the fading factor is still about 0.001 there and
// would leave a remainder of the swing.
constexpr Family kElastic{
    [](float u, bool joined) { return u == 0 || u == 1 ? u : -std::exp2(10 * (u - 1)) * Swing(u - 1, joined); },
    [](float u, bool joined) { return u == 0 || u == 1 ? u : std::exp2(-10 * u) * Swing(u, joined) + 1; }};

// A joined half is halved in height by EasingInOut. The factor raises its overshoot to about 0.2,
// so that a tenth of the whole way remains.
float Overshoot(bool joined) { return joined ? kOvershoot * 1.525f : kOvershoot; }
constexpr Family kBack{[](float u, bool joined) { return u * u * ((Overshoot(joined) + 1) * u - Overshoot(joined)); },
                       [](float u, bool joined) {
                           const float v = u - 1;
                           return v * v * ((Overshoot(joined) + 1) * v + Overshoot(joined)) + 1;
                       }};

// Four parabolas in a row. As strength is width squared, each is (2.75u - middle)² + height, and
// neighbours meet at 1. For u = 0.5 the second applies: (1.375 - 1.5)² + 0.75 = 0.765625.
float BounceOut(float u, bool) {
    constexpr float strength = 7.5625f, width = 2.75f;
    constexpr struct {
        // `until` and `middle` are in units of 1/width. The last `until` lies beyond 2.75, so that
        // u = 1 still falls into the last bounce.
        float until, middle, height;
    } bounces[] = {{1, 0, 0}, {2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {4, 2.625f, 0.984375f}};
    for (const auto& bounce : bounces) {
        const float v = u - bounce.middle / width;
        if (u < bounce.until / width) return strength * v * v + bounce.height;
    }
    // Only times from about 1.45 on get here.
    return 1;
}
constexpr Family kBounce{[](float u, bool) { return 1 - BounceOut(1 - u, false); }, BounceOut};

// The family is a template argument, so each instance is a plain function that fits the Curve
// pointer.
template <const Family& family>
float EasingIn(float t, float b, float c, float d) {
    return b + c * family.in(t / d, false);
}

template <const Family& family>
float EasingOut(float t, float b, float c, float d) {
    return b + c * family.out(t / d, false);
}

// The first half eases in over half the way, the second eases out over the rest. With kQuad, b =
// 10, c = 8 and d = 4, t = 1 gives 11 and t = 3 gives 17.
template <const Family& family>
float EasingInOut(float t, float b, float c, float d) {
    const float u = t / d;
    return b + c * (u < 0.5f ? family.in(2 * u, true) / 2 : (1 + family.out(2 * u - 1, true)) / 2);
}

// The halves change places, so the value slows down towards the middle. They count as separate
// curves and pass false for `joined`. With the numbers of EasingInOut, t = 1 gives 13.
template <const Family& family>
float EasingOutIn(float t, float b, float c, float d) {
    const float u = t / d;
    return b + c * (u < 0.5f ? family.out(2 * u, false) / 2 : (1 + family.in(2 * u - 1, false)) / 2);
}

}  // namespace

const Equations::Curve Equations::EaseNone = [](float t, float b, float c, float d) { return b + c * (t / d); };
const Equations::Curve Equations::EaseInQuad = EasingIn<kQuad>;
const Equations::Curve Equations::EaseOutQuad = EasingOut<kQuad>;
const Equations::Curve Equations::EaseInOutQuad = EasingInOut<kQuad>;
const Equations::Curve Equations::EaseOutInQuad = EasingOutIn<kQuad>;
const Equations::Curve Equations::EaseInCubic = EasingIn<kCubic>;
const Equations::Curve Equations::EaseOutCubic = EasingOut<kCubic>;
const Equations::Curve Equations::EaseInOutCubic = EasingInOut<kCubic>;
const Equations::Curve Equations::EaseOutInCubic = EasingOutIn<kCubic>;
const Equations::Curve Equations::EaseInQuart = EasingIn<kQuart>;
const Equations::Curve Equations::EaseOutQuart = EasingOut<kQuart>;
const Equations::Curve Equations::EaseInOutQuart = EasingInOut<kQuart>;
const Equations::Curve Equations::EaseOutInQuart = EasingOutIn<kQuart>;
const Equations::Curve Equations::EaseInQuint = EasingIn<kQuint>;
const Equations::Curve Equations::EaseOutQuint = EasingOut<kQuint>;
const Equations::Curve Equations::EaseInOutQuint = EasingInOut<kQuint>;
const Equations::Curve Equations::EaseOutInQuint = EasingOutIn<kQuint>;
const Equations::Curve Equations::EaseInSine = EasingIn<kSine>;
const Equations::Curve Equations::EaseOutSine = EasingOut<kSine>;
const Equations::Curve Equations::EaseInOutSine = EasingInOut<kSine>;
const Equations::Curve Equations::EaseOutInSine = EasingOutIn<kSine>;
const Equations::Curve Equations::EaseInExpo = EasingIn<kExpo>;
const Equations::Curve Equations::EaseOutExpo = EasingOut<kExpo>;
const Equations::Curve Equations::EaseInOutExpo = EasingInOut<kExpo>;
const Equations::Curve Equations::EaseOutInExpo = EasingOutIn<kExpo>;
const Equations::Curve Equations::EaseInCirc = EasingIn<kCirc>;
const Equations::Curve Equations::EaseOutCirc = EasingOut<kCirc>;
const Equations::Curve Equations::EaseInOutCirc = EasingInOut<kCirc>;
const Equations::Curve Equations::EaseOutInCirc = EasingOutIn<kCirc>;
const Equations::Curve Equations::EaseInElastic = EasingIn<kElastic>;
const Equations::Curve Equations::EaseOutElastic = EasingOut<kElastic>;
const Equations::Curve Equations::EaseInOutElastic = EasingInOut<kElastic>;
const Equations::Curve Equations::EaseOutInElastic = EasingOutIn<kElastic>;
const Equations::Curve Equations::EaseInBack = EasingIn<kBack>;
const Equations::Curve Equations::EaseOutBack = EasingOut<kBack>;
const Equations::Curve Equations::EaseInOutBack = EasingInOut<kBack>;
const Equations::Curve Equations::EaseOutInBack = EasingOutIn<kBack>;
const Equations::Curve Equations::EaseInBounce = EasingIn<kBounce>;
const Equations::Curve Equations::EaseOutBounce = EasingOut<kBounce>;
const Equations::Curve Equations::EaseInOutBounce = EasingInOut<kBounce>;
const Equations::Curve Equations::EaseOutInBounce = EasingOutIn<kBounce>;

// The enumerator is the index: EaseInCubic is 5 and finds the sixth entry. A value outside the
// table makes at() throw.
float Equations::ChangeFloat(float t, float b, float c, float d, MyEase curve) {
    // In the order of MyEase.
    // clang-format off
    static const std::array curves = {
        EaseNone,
        EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseOutInQuad,
        EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseOutInCubic,
        EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseOutInQuart,
        EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseOutInQuint,
        EaseInSine, EaseOutSine, EaseInOutSine, EaseOutInSine,
        EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseOutInExpo,
        EaseInCirc, EaseOutCirc, EaseInOutCirc, EaseOutInCirc,
        EaseInElastic, EaseOutElastic, EaseInOutElastic, EaseOutInElastic,
        EaseInBack, EaseOutBack, EaseInOutBack, EaseOutInBack,
        EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseOutInBounce,
    };
    // clang-format on
    return curves.at(static_cast<size_t>(curve))(t, b, c, d);
}

// One share serves all components, so the point stays on the straight line through b and b + c,
// even where a curve overshoots.
Vec3 Equations::ChangeVector(float t, Vec3 b, Vec3 c, float d, MyEase curve) {
    return b + c * ChangeFloat(t, 0, 1, d, curve);
}
