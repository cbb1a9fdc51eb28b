/*
 * Flies straight ahead until it meets a part that can be targeted, passes the other ship, or the
 * battle reaches its result.
 */
#include "weapons/shots/CerberusMissile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "ship/ShipData.h"

template struct Registered<CerberusMissile>;

void CerberusMissile::MoveMissile() {
    Missile::MoveMissile();
    MoveAhead(GetStepDistance());
    if ((HasPassedOtherShip() && !bLateBomb) || battleManager->eGameState == EGameState::EGame_Result)
        Bomb(v2MissilePos);
}

void CerberusMissile::HitNonTargetingCheck() {
    if (!MayHitParts() || !IsOverOtherShip()) return;
    // The return after the first match keeps overlapping parts from sharing one shot.
    for (PartsController& part : otherShip->AllParts())
        if (part.bounds.Contains(Vec3(v2MissilePos, 0)) && part.AbleTargeted()) return Bomb(part);
}

void CerberusMissile::Bomb(Vec2 v2BombPos) {
    if (HasReached(v2BombPos)) EndFlight();
}
