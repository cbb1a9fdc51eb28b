/*
 * Flies a craft whose beam strikes by contact and not by aim. Each step drags the last shot to the
 * beam's end, sweeps the line from the craft to that end over parts and, in colony battles, over
 * craft, and only then steers. The first contact begins a run and fires, and a step without
 * contact ends it. bAttack and lastFireMissile link the sweeps with the start and the end of a
 * run.
 */
#include "weapons/craft/SwordFishICController.h"

#include "battle/parts/PartsController.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Missile.h"
#include "weapons/beams/LaserLineEffect.h"

template struct Registered<SwordFishICController>;

namespace {

constexpr float kSwordFishTurnAfterAttack = 5;
constexpr float kSwordFishGrowth = 0.7f, kSwordFishScaleSharePerStep = 0.01f;
constexpr int kSwordFishSweepPoints = 10;

}  // namespace

// Each begins with a turn of its own, so that a squadron fans out.
void SwordFishICController::InitInterceptor() {
    InterceptorController::InitInterceptor();
    degree = static_cast<float>(Random::Range(1, 5));
}

void SwordFishICController::Move() {
    InterceptorController::Move();
    const Vec2 target = TargetPosition();
    const Vec3 laserEnd = objLaserEndPos->Position();
    if (lastFireMissile) lastFireMissile->SetMissilePos(laserEnd);
    // Both sweeps run before their results are combined, so one step can strike a part and a
    // craft.
    const bool hitPart = SweepParts(laserEnd);
    const bool hitCraft = bColonyBattle && SweepCraft(laserEnd);
    if (!hitPart && !hitCraft) EndRun();

    // Only the turning is reset here, since the shot comes from BeginRun.
    if (BankIntoRange(target, turnningRate)) {
        degree = kSwordFishTurnAfterAttack;
        turnningRate = 1;
    }
    FlyForward();
    object->SetLocalScale(Lerp(object->LocalScale(), Vec3(toScale + kSwordFishGrowth), kSwordFishScaleSharePerStep));
}

// The first point along the beam that lies within the target.
bool SwordFishICController::IsHit(const Box& boundsTarget, Vec2 v2LaserEndPos, Vec2& rstPos) const {
    const Vec2 craft = PlanePosition(*object);
    // Tests the craft's own place and then every tenth of the way up to nine tenths: a beam 10
    // cells long is tested at 0, 1, 2 and so on to 9. After a miss rstPos is the craft's place.
    for (int i = 0; i < kSwordFishSweepPoints; ++i) {
        rstPos = craft + (v2LaserEndPos - craft) * 0.1f * static_cast<float>(i);
        if (Missile::ContainBndAndPos(boundsTarget, rstPos)) return true;
    }
    rstPos = craft;
    return false;
}

bool SwordFishICController::SweepParts(Vec2 laserEnd) {
    Vec2 hit{0};
    for (PartsController& part : otherShip->AllParts()) {
        if (part.IsDestroyed() || (part.kind_parts >= FirstColony && part.kind_parts <= LastColony)) continue;
        if (!IsHit(part.bounds, laserEnd, hit)) continue;
        if (lastFireMissile) lastFireMissile->Attack(part, hit);
        BeginRun();
        return true;
    }
    return false;
}

bool SwordFishICController::SweepCraft(Vec2 laserEnd) {
    Vec2 hit{0};
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor) {
        if (!craft || !craft->GetTargetAble() || !IsHit(craft->bounds, laserEnd, hit)) continue;
        if (lastFireMissile) lastFireMissile->Attack(*craft, hit);
        BeginRun();
        return true;
    }
    return false;
}

void SwordFishICController::BeginRun() {
    // The flag is set before the shot is tried, so a run makes one attempt, even if DoAttack
    // refuses or both sweeps touch something.
    if (!std::exchange(bAttack, true)) DoAttack();
}

void SwordFishICController::EndRun() {
    if (effFireIng) effFireIng->StopAnimtion();
    if (effFireEnd) effFireEnd->StartAnimation();
    bAttack = false;
    if (!lastFireMissile) return;
    for (const Ref<LaserLineEffect>& beam : lastFireMissile->laserLineEffect) beam->EndLaser();
}

bool SwordFishICController::DoAttack() {
    if (!InterceptorController::DoAttack()) return false;
    if (effFireStart) effFireStart->StartAnimation();
    if (effFireIng) effFireIng->StartAnimation();
    // The base call has just stored this shot, so the pointer is set here.
    lastFireMissile->AttackObjectIDClear();
    return true;
}
