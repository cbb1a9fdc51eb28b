/*
 * Adds a small turn about z on each fixed step.
 */
#include "core/animation/RotateAnimation.h"

#include "engine/objects/Object.h"

template struct Registered<RotateAnimation>;

void RotateAnimation::OnFixedStep() { object->TurnBy({0, 0, -speed * FixedStep::kLength}); }
