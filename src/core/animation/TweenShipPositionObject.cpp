/*
 * Eases curPos towards a target: Start opens a leg and Run moves it on by the clock.
 */
#include "core/animation/TweenShipPositionObject.h"

#include "engine/basics/Clock.h"

void TweenShipPositionObject::Start(Vec3 target, float seconds, MyEase curve) {
    startValue = curPos;
    tweenValue = target;
    totalTime = seconds;
    ease = curve;
    startTime = Clock::Now();
}

bool TweenShipPositionObject::Run() {
    const float time = Elapsed();
    // curPos keeps its last value here, and the next leg starts from it without a jump.
    if (time >= totalTime) return false;
    if (time >= 0) curPos = Equations::ChangeVector(time, startValue, tweenValue - startValue, totalTime, ease);
    return true;
}
