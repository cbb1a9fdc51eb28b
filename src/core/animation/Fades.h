// Values that change over time, for fades, slides and blinking marks.
#pragma once

#include <functional>

#include "engine/basics/Colour.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Routine.h"

// Calls `show` at once and on each further fixed step with a value that goes evenly from `from` to `to`. The first call
// is one step under way; the last gets exactly `to`.
inline Routine CoTween(float from, float to, float seconds, std::function<void(float value)> show) {
    for (float time = FixedStep::kLength; time < seconds; time += FixedStep::kLength) {
        show(Lerp(from, to, time / seconds));
        co_await FixedStep{};
    }
    show(to);
}

// An alpha that goes down to 0 and up to 1 in turn.
struct BlinkingAlpha {
    bool falling = false;
    float alpha = 1;

    void Step(float alphaPerSecond) {
        alpha += (falling ? -alphaPerSecond : alphaPerSecond) * FixedStep::kLength;
        falling = falling ? alpha > 0 : alpha >= 1;
    }
    float Alpha() const { return Clamp01(alpha); }
    Colour Tint() const { return Colour::White.WithAlpha(Alpha()); }
};
