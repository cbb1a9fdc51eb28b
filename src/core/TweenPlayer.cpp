/*
 * Runs a set of tweens on one object. TweenPlayer gathers them from its children, restarts them
 * together and runs each one every frame; the subclasses only read and write the value that
 * BaseTweenObject moves.
 */
#include "core/TweenPlayer.h"

#include "engine/basics/Clock.h"
#include "engine/widgets/Canvas.h"

template struct Registered<TweenPositionObject>;
template struct Registered<TweenRotationObject>;
template struct Registered<TweenAlphaObject>;
template struct Registered<TweenPlayer>;

void BaseTweenObject::Restart() {
    startTime = Clock::Now();
    canStart = ended = false;
}

bool BaseTweenObject::Run(Object& target) {
    const float time = Clock::Now() - (startTime + delay);
    // While the delay lasts this returns true, so a waiting tween keeps the loop from restarting.
    if (ended || time < 0) return !ended;
    // Read once, after the delay, so a later tween sets out from where an earlier one has led the
    // object.
    if (!std::exchange(canStart, true)) startValue = Value(target);
    ended = time >= totalTime;
    // The last step sets the goal itself, which leaves no rounding error. A totalTime of 0 also
    // ends here, without reaching the curve.
    SetValue(target,
             ended ? tweenValue : Equations::ChangeVector(time, startValue, tweenValue - startValue, totalTime, ease));
    return !ended;
}

Vec3 TweenPositionObject::Value(const Object& target) const {
    return target.rect ? target.LocalPosition() : target.Position();
}

void TweenPositionObject::SetValue(Object& target, Vec3 value) const {
    if (target.rect) target.SetLocalPosition(value);
    else target.SetPosition(value);
}

Vec3 TweenRotationObject::Value(const Object& target) const { return target.Angles(); }

void TweenRotationObject::SetValue(Object& target, Vec3 value) const { target.SetAngles(value); }

// The object needs a CanvasGroup; SetValue reads back only x.
Vec3 TweenAlphaObject::Value(const Object& target) const { return Vec3(target.Get<CanvasGroup>()->alpha); }

void TweenAlphaObject::SetValue(Object& target, Vec3 value) const { target.Get<CanvasGroup>()->alpha = value.x; }

void TweenPlayer::OnStart() {
    for (const Ref<Object>& child : object->Children())
        if (const auto tween = child->Get<BaseTweenObject>()) tweens.push_back(tween);
    MakeLoop();
}

void TweenPlayer::OnFrame() {
    bool arrived = true;
    // No early exit: each tween must run every frame.
    for (const Ref<BaseTweenObject>& tween : tweens)
        if (tween->Run(*object)) arrived = false;
    if (arrived && loopArray) MakeLoop();
}

void TweenPlayer::MakeLoop() {
    for (const Ref<BaseTweenObject>& tween : tweens) tween->Restart();
}
