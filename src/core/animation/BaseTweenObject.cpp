/*
 * Names a tween, copies its settings and measures its time.
 */
#include "core/animation/BaseTweenObject.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Format.h"

void BaseTweenObject::Init() { id = Concat("tween", Clock::Now()); }

// Leaves the id, start time, flags and values as they are.
void BaseTweenObject::CopyTween(const BaseTweenObject& other) {
    totalTime = other.totalTime;
    delay = other.delay;
    ease = other.ease;
    tweenType = other.tweenType;
}

float BaseTweenObject::Elapsed() const { return Clock::Now() - (startTime + delay); }
