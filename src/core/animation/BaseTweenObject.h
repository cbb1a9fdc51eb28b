// The way of one value to its goal along an easing curve. Whoever owns such a record advances it.
#pragma once

#include <string>

#include "core/animation/Equations.h"

enum class TweenType { TweenPosition, TweenRotation, TweenAlpha };

struct BaseTweenObject {
    float totalTime = 0, delay = 0;  // seconds
    MyEase ease = MyEase::Linear;
    TweenType tweenType = TweenType::TweenPosition;
    float startTime = 0;    // on the game's clock; the delay counts from here
    bool ended = false;     // it has arrived, or another one has taken its place
    bool canStart = false;  // its delay has passed, and it has taken its start value
    std::string id;

    // Names it after the present moment: tweens of one frame share their name.
    void Init();
    void CopyTween(const BaseTweenObject& other);
    // Seconds since its delay has passed; negative before.
    float Elapsed() const;

    virtual ~BaseTweenObject() = default;
};

template <TweenType kType, class Value>
struct TweenOf : BaseTweenObject {
    Value tweenValue{0}, startValue{0};  // the goal, and where it began
    TweenOf() { tweenType = kType; }
};

using TweenPositionObject = TweenOf<TweenType::TweenPosition, Vec3>;
using TweenRotationObject = TweenOf<TweenType::TweenRotation, Vec3>;  // degrees
using TweenAlphaObject = TweenOf<TweenType::TweenAlpha, float>;
