// Easing curves: how a value gets from its start to its goal.
#pragma once

#include "engine/basics/Geometry.h"

// The values index the table in ChangeFloat, so a new entry must go into both at the same place.
// After Linear each family has four entries in the same order: in, out, in and out, out and in.
enum class MyEase {
    // Stands for EaseNone.
    Linear,
    EaseInQuad,
    EaseOutQuad,
    EaseInOutQuad,
    EaseOutInQuad,
    EaseInCubic,
    EaseOutCubic,
    EaseInOutCubic,
    EaseOutInCubic,
    EaseInQuart,
    EaseOutQuart,
    EaseInOutQuart,
    EaseOutInQuart,
    EaseInQuint,
    EaseOutQuint,
    EaseInOutQuint,
    EaseOutInQuint,
    EaseInSine,
    EaseOutSine,
    EaseInOutSine,
    EaseOutInSine,
    EaseInExpo,
    EaseOutExpo,
    EaseInOutExpo,
    EaseOutInExpo,
    EaseInCirc,
    EaseOutCirc,
    EaseInOutCirc,
    EaseOutInCirc,
    EaseInElastic,
    EaseOutElastic,
    EaseInOutElastic,
    EaseOutInElastic,
    // The Back and Elastic curves leave the range between start and goal for a while.
    EaseInBack,
    EaseOutBack,
    EaseInOutBack,
    EaseOutInBack,
    EaseInBounce,
    EaseOutBounce,
    EaseInOutBounce,
    EaseOutInBounce
};

// Holds no state: a curve is called directly or chosen by MyEase. In both cases c is the way, not
// the goal, so going from 10 to 4 takes c = -6.
class Equations {
public:
    // The value at time t of d, on its way from b by c.
    using Curve = float (*)(float t, float b, float c, float d);
    static const Curve EaseNone;
    static const Curve EaseInQuad, EaseOutQuad, EaseInOutQuad, EaseOutInQuad;
    static const Curve EaseInCubic, EaseOutCubic, EaseInOutCubic, EaseOutInCubic;
    static const Curve EaseInQuart, EaseOutQuart, EaseInOutQuart, EaseOutInQuart;
    static const Curve EaseInQuint, EaseOutQuint, EaseInOutQuint, EaseOutInQuint;
    static const Curve EaseInSine, EaseOutSine, EaseInOutSine, EaseOutInSine;
    static const Curve EaseInExpo, EaseOutExpo, EaseInOutExpo, EaseOutInExpo;
    static const Curve EaseInCirc, EaseOutCirc, EaseInOutCirc, EaseOutInCirc;
    static const Curve EaseInElastic, EaseOutElastic, EaseInOutElastic, EaseOutInElastic;
    static const Curve EaseInBack, EaseOutBack, EaseInOutBack, EaseOutInBack;
    static const Curve EaseInBounce, EaseOutBounce, EaseInOutBounce, EaseOutInBounce;

    // Takes t as it is, without clamping it to d.
    static float ChangeFloat(float t, float b, float c, float d, MyEase curve);
    static Vec3 ChangeVector(float t, Vec3 b, Vec3 c, float d, MyEase curve);
};
