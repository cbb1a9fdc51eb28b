/*
 * Moves a group's alpha towards its goal frame by frame and drops the goal once it is reached.
 */
#include "partsui/FadingGroup.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"

template struct Registered<FadingGroup>;

void FadingGroup::FadeTo(float goal, float seconds) {
    if (seconds <= 0 || !Shown()) return SetAlpha(goal);
    goalAlpha = goal;
    fadeSeconds = seconds;
    blocksTouches = goal > 0;
}

void FadingGroup::SetAlpha(float value) {
    goalAlpha.reset();
    alpha = value;
    blocksTouches = value > 0;
}

void FadingGroup::OnFrame() {
    if (!goalAlpha) return;
    // The step is a share of a whole fade: with fadeSeconds at 0.5, a frame of 0.1 seconds moves
    // alpha by 0.2.
    alpha = MoveTowards(alpha, *goalAlpha, Clock::Delta() / fadeSeconds);
    if (alpha == *goalAlpha) goalAlpha.reset();
}
