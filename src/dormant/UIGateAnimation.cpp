/*
 * Turns both rings by equal angles in fixed steps, so the frame rate doesn't matter.
 */
#include "dormant/UIGateAnimation.h"

template struct Registered<UIGateAnimation>;

void UIGateAnimation::OnFixedStep() {
    const float turn = speed * FixedStep::kLength;
    gateAnim1->object->TurnBy({0, 0, -turn});
    gateAnim2->object->TurnBy({0, 0, turn});
}
