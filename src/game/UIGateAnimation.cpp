/*
 * Turns two pictures by the same angle in opposite directions at each fixed step.
 */
#include "game/UIGateAnimation.h"

static const Registered<UIGateAnimation> registered;

void UIGateAnimation::OnFixedStep() {
    const float turn = speed * FixedStep::Length;
    gateAnim1->object->TurnBy({0, 0, -turn});
    gateAnim2->object->TurnBy({0, 0, turn});
}
