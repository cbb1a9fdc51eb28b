/*
 * Each step settles the target first, then speed and turn, then moves, and checks last whether it
 * is close. Marked parts of a running converging fire override the target, a destroyed target may
 * be replaced after a percent roll, and with neither craft nor part the step ends in LostTarget.
 * Speed and turn limit build up from step to step, so a new target needs EquipValueReset to start
 * the turn limit afresh.
 */
#include "weapons/shots/RocketLauncherMissile.h"

#include "battle/parts/PartsController.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Targetable.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

template struct Registered<RocketLauncherMissile>;

namespace {

constexpr float kRocketBlastSize = 3;
constexpr float kRocketFirstTurnRate = 2,
                kRocketTurnRateGain = 0.01f;  // degrees a step; gained by the second of flight
constexpr float kRocketSpeedShare = 0.2f;
constexpr float kRocketChaseDistance = 6, kRocketChaseSpeed = 1.6f;  // near a craft
constexpr float kRocketSnapDistance = 4, kRocketSnapTurnGain = 3;

}  // namespace

void RocketLauncherMissile::OnLaunch(Aim aim) {
    EquipValueReset();
    if (aim == Aim::Point) return;
    lastDistance = std::numeric_limits<float>::max();
    missileAddDegree = 0;
}

void RocketLauncherMissile::EquipValueReset() {
    targetCloseAddSpeed = 1;
    bEquipExecute = false;
    limitRotate = kRocketFirstTurnRate;
}

void RocketLauncherMissile::MoveMissile() {
    Missile::MoveMissile();
    startMoveTime += FixedStep::kLength * fGameSpeed;
    FollowConvergingFire();
    if (!targetIc && !targetParts) return LostTarget();
    if (RollNewTarget()) return FindDiffrentTarget();

    // The gain itself grows with the time of flight, so the limit rises ever faster: a step adds
    // 0.01 degrees at one second and 0.02 at two.
    limitRotate += startMoveTime * kRocketTurnRateGain;
    // The zone shortens the straight phase: a fireTime of 2 lasts 1 second with a zZoneValue of 1.
    if (startMoveTime < fireTime / (zZoneValue + 1)) {
        rotateTime = 0;
        rateSpeed *= (accelate + 1) * fGameSpeed;
    } else {
        rateSpeed *= (accelate2 + 1) * fGameSpeed;
        const Object& target = targetIc ? *targetIc->object : *targetParts->object;
        Steer(GetDegree(object->Angles().z) - GetDegree(RotationMissile(v2MissilePos, PlanePosition(target))),
              limitRotate + (zZoneValue > 1 ? 2 * zZoneValue : 0) + missileAddDegree);
    }
    // The cap comes before the zone and closing factors, so near a craft the step can reach 1.6
    // times limitSpeed even with a zone factor of 1.
    const float speed = std::min(GetStepDistance() * rateSpeed * kRocketSpeedShare, limitSpeed);
    MoveAhead(speed * static_cast<float>(xMinusValue) * zZoneValue * targetCloseAddSpeed);
    CloseIn();
}

// A rocket in flight turns to the marked parts too.
void RocketLauncherMissile::FollowConvergingFire() {
    if (!fromParts || !fromParts->IsConvergingFireRunning()) return;
    const auto& marked =
        fromParts->bEnemy ? skillManager->listSkillTargetMyParts : skillManager->listSkillTargetEnemyParts;
    // A target that is already marked is kept; drawing again at each step would make the rocket
    // waver between the marked parts.
    if (!marked.Contains(targetParts)) targetParts = RandomOf(fromParts->GetMarkedTargets());
    if (targetParts) targetIc = nullptr;
    else if (!targetIc) FindDiffrentTarget();
}

// Equipment gives it one chance for each target that is destroyed before it arrives.
bool RocketLauncherMissile::RollNewTarget() {
    // MoveMissile has returned before this if both targets are null, so without a craft there is a
    // part to ask.
    const bool lost = targetIc ? targetIc->eItctState == EItctState::destroyed : targetParts->IsDestroyed();
    if (!lost || bEquipExecute || !fromParts || fromParts->nChangeBrokenTarget < 1) return false;
    // Set before the roll, so that a failed roll is not repeated at the next step. Finding a new
    // target clears it again.
    bEquipExecute = true;
    return RollsPercent(fromParts->nChangeBrokenTarget);
}

void RocketLauncherMissile::CloseIn() {
    if (targetIc && glm::distance(v2MissilePos, v2ToPos) < kRocketChaseDistance)
        targetCloseAddSpeed = kRocketChaseSpeed;
    if (JumpsToAimPoint(kRocketSnapDistance)) missileAddDegree += kRocketSnapTurnGain;
}

// Craft come first. Of two or more parts the last one is never drawn. With no target left, it bursts where it is.
void RocketLauncherMissile::FindDiffrentTarget() {
    List<Ref<InterceptorController>> craft = otherShip->listInterceptor;
    // The filter works on a copy, so the ship's own list keeps its craft.
    std::erase_if(craft, [](const auto& each) { return !each->bOut || each->eItctState == EItctState::destroyed; });
    targetIc = RandomOf(craft);
    targetParts = nullptr;
    if (!targetIc) {
        List<Ref<PartsController>> parts = TargetableOf(otherShip->listParts);
        if (parts.size() > 1) parts.pop_back();
        targetParts = RandomOf(parts);
        if (!targetParts) return LostTarget();
    }
    toTransform = targetIc ? targetIc->object : targetParts->object;
    // The turn limit starts again at 2 degrees, while rateSpeed and missileAddDegree carry over
    // from the old target.
    EquipValueReset();
}

void RocketLauncherMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    bBomb = true;
}

void RocketLauncherMissile::Attack(PartsController& pc, Vec3 hitpos, float, float bombrotate) {
    Missile::Attack(pc, hitpos, kRocketBlastSize, bombrotate);
}

void RocketLauncherMissile::Attack(InterceptorController& ic, Vec3 hitpos, float, float bombrotate) {
    Missile::Attack(ic, hitpos, kRocketBlastSize, bombrotate);
}
