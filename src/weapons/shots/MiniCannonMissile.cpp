/*
 * A launch measures the distance to the target once. Each step then either counts that distance
 * down along the barrel's heading or, for a guided shell, chases the aim point. Both ways end in
 * Bomb, which damages craft and parts in range, shows the effect and ends the flight.
 */
#include "weapons/shots/MiniCannonMissile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"

template struct Registered<MiniCannonMissile>;

void MiniCannonMissile::OnLaunch(Aim aim) {
    missileDistance = glm::distance(v2StartPos, aim == Aim::Point ? v2ToPos : PlanePosition(*toTransform));
    if (aim == Aim::Point) return;
    // A shot at a part gets 0 percent and so is never guided.
    const int percent = aim == Aim::Craft && fromParts ? fromParts->nGuideMissilePercent : 0;
    bGuideMissile = percent > 0 && RollsPercent(percent);
}

void MiniCannonMissile::MoveMissile() {
    Missile::MoveMissile();
    if (bGuideMissile) {
        ChaseAimPoint();
        SetHeading(*object, DegreesOf(v2MissilePos - v2ToPos));
        if (v2MissilePos == v2ToPos) Bomb(v2MissilePos);
        return;
    }
    const Vec2 before = v2MissilePos;
    MoveAhead(GetStepDistance() * static_cast<float>(xMinusValue));
    // The distance flown counts without its sign, so flying backwards also uses it up: 10 left and
    // a step of 3 leave 7.
    missileDistance -= glm::distance(before, v2MissilePos);
    if (missileDistance <= 0) Bomb(v2MissilePos);
}

void MiniCannonMissile::HitNonTargetingCheck() {
    Missile::HitNonTargetingCheck();
    StrikeOnContact();
}

// The burst hits craft and parts alike, whatever the shell was aimed at.
void MiniCannonMissile::Bomb(Vec2 v2BombPos) {
    if (!HasReached(v2BombPos)) return;
    const auto range = static_cast<float>(lut->range);
    AttackCraftInRange();
    for (PartsController& part : otherShip->AllParts())
        if (part.AbleTargeted() && IsSphereBombCheck(part.bounds, v2MissilePos, range)) Attack(part);
    battleManager->ShowEffectImg(*this, Vec3(v2BombPos, 0), range, 0);
    EndFlight();
}
