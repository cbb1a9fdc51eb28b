/*
 * Works out a graphic's tint and fades its alpha over time.
 */
#include "engine/Graphic.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"

Tint Graphic::TintAt(float groupAlpha) const {
    return {.colour = colour.WithAlpha(colour.a * fade * groupAlpha), .grey = grey ? 1.0f : 0.0f};
}

void Graphic::FadeTo(float alpha, float seconds) {
    // Two fades would both write to fade, so the old one stops first; the new one starts from the
    // value reached so far.
    StopRoutine(&Graphic::CoFade);
    if (seconds > 0 && Shown()) StartRoutine(&Graphic::CoFade, alpha, seconds);
    else fade = alpha;
}

Routine Graphic::CoFade(float alpha, float seconds) {
    const float from = fade;
    const double start = Clock::Running();
    for (double passed = 0; passed < seconds; passed = Clock::Running() - start) {
        fade = Lerp(from, alpha, static_cast<float>(passed) / seconds);
        co_await NextFrame{};
    }
    fade = alpha;
}
