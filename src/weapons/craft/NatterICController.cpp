/*
 * Flies attack runs: each step banks towards the target, tries a shot once BankIntoRange agrees,
 * and moves on in either case, which carries the craft past its target.
 */
#include "weapons/craft/NatterICController.h"

#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"

template struct Registered<NatterICController>;
template struct Registered<Monster1ICController>;

namespace {

constexpr float kNatterTurnAfterAttack = 10;
// It climbs, and so looks larger, the further it is from its target.
constexpr float kNatterScaleAtTarget = 0.7f, kNatterScalePerCell = 0.2f / 28, kNatterScaleSharePerStep = 0.01f;

}  // namespace

void NatterICController::Move() {
    InterceptorController::Move();
    // Without a target this is the origin, so the craft flies there while DoAttack refuses to
    // fire.
    const Vec2 target = TargetPosition();
    const float distance = glm::distance(PlanePosition(*object), target);
    if (BankIntoRange(target, turnningRate)) {
        degree = kNatterTurnAfterAttack;
        turnningRate = 1;
        DoAttack();
    }
    FlyForward();
    // At 28 cells the goal is 0.7 + 0.2 = 0.9.
    const Vec2 scale(distance * kNatterScalePerCell + kNatterScaleAtTarget);
    object->SetLocalScale(Vec3(Lerp(Vec2(object->LocalScale()), scale, kNatterScaleSharePerStep), 0));
}

bool NatterICController::DoAttack() {
    if (!InterceptorController::DoAttack()) return false;
    effFireStart->StartAnimation();
    return true;
}
