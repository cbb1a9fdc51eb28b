/*
 * Turns its object about z at each fixed step; positive speed lowers the angle.
 */
#include "core/RotateAnimation.h"

#include "engine/objects/Object.h"

static const Registered<RotateAnimation> registered;

void RotateAnimation::OnFixedStep() { object->TurnBy({0, 0, -speed * FixedStep::Length}); }
