/*
 * Works out a graphic's fade from the running clock whenever it is asked, with no step per frame.
 */
#include "engine/widgets/Graphic.h"

#include "engine/basics/Clock.h"

void Graphic::FadeTo(float opacity, float seconds) {
    fadeFrom = Opacity();
    fadeTo = opacity;
    fadeSeconds = seconds;
    fadeStart = Clock::Running();
}

float Graphic::Opacity() const {
    const auto passed = static_cast<float>(Clock::Running() - fadeStart);
    // Zero seconds go straight to fadeTo, without dividing by 0.
    return passed < fadeSeconds ? std::lerp(fadeFrom, fadeTo, passed / fadeSeconds) : fadeTo;
}

Tint Graphic::TintAt(float groupAlpha) const {
    return {.colour = colour.WithAlpha(colour.a * Opacity() * groupAlpha), .grey = grey ? 1.0f : 0.0f};
}
