/*
 * Supplies the steps from which hovering craft build their flight. Approach flies and turns until
 * it sets bLocking; after that ChangeLockPointWhenDue picks points around the target, HoverStep
 * gives the pace towards them, and AimAndFire shoots.
 */
#include "weapons/craft/HoveringICController.h"

#include "battle/parts/PartsController.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"

namespace {

constexpr float kHoveringCraftTurn = 10;
constexpr float kHighestHoverDepth = 0.2f;
constexpr float kStruggleAgainstTentacle = 5;

// Between a third of the range and all of it, to either side.
float DrawHoverOffset(float range) {
    const float offset = Random::Range(range / 3, range);
    return Random::Range(0, 2) == 0 ? -offset : offset;
}

}  // namespace

void HoveringICController::Approach(float distance) {
    degree = kHoveringCraftTurn;
    // TurnToward comes first because it also does the turning; the range counts only once the nose
    // points at the target.
    if (!TurnToward(TargetPosition(), turnningRate) && InRange(distance)) bLocking = true;
    FlyForward();
}

bool HoveringICController::ChangeLockPointWhenDue() {
    // Counted in the craft's own time: at a conditionSpeedRate of 0.5, a lockUpTime of 2 lasts 4
    // seconds of battle.
    lockingTime += OwnStep();
    if (lockingTime < lockUpTime) return false;
    lockingTime = 0;
    RepositionInterceptor();
    return true;
}

void HoveringICController::RepositionInterceptor() {
    // Without a target the old lock point stays, though its time starts anew.
    if (!targetParts && !targetItct) return;
    const float x = DrawHoverOffset(static_cast<float>(lutItct->atk_range));
    const float y = DrawHoverOffset(static_cast<float>(lutItct->atk_range));
    v3LockPostion = Vec3(TargetPosition() + Vec2(x, y), Random::Range(0.0f, kHighestHoverDepth));
}

float HoveringICController::HoverStep() const {
    return (eCondition == EObjectCondition::eTentacle ? kStruggleAgainstTentacle : 1) * icMoveCoefficient * OwnStep();
}

void HoveringICController::AimAndFire() {
    CheckLocalScale();
    const Vec2 target = TargetPosition();
    const float dx = object->Position().x - target.x;
    SetFlipY(dx >= 0);
    if (InRange(targetParts ? dx : std::abs(dx))) DoAttack();
    RotationInterceptor(PlanePosition(*object), target);
}
