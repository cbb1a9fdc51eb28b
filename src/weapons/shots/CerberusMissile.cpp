#include "weapons/shots/CerberusMissile.h"

#include "battle/BattleManager.h"
#include "battle/PartsController.h"
#include "ship/ShipData.h"

template struct Registered<CerberusMissile>;

void CerberusMissile::MoveMissile() {
    Missile::MoveMissile();
    MoveAhead(GetStepDistance());
    const auto side = static_cast<float>(xMinusValue);
    const Ref<PartsController> front = otherShip->frontParts;
    const bool passed =
        front && (front->object->Position().x + otherShip->shipSizeX * side) * side < v2MissilePos.x * side;
    if ((passed && !bLateBomb) || battleManager->eGameState == EGameState::EGame_Result) Bomb(v2MissilePos);
}

void CerberusMissile::HitNonTargetingCheck() {
    if (!MayHitParts() || !IsOverOtherShip()) return;
    for (const Ref<PartsController>& part : otherShip->listParts)
        if (part->bounds.Contains(Vec3(v2MissilePos, 0)) && part->AbleTargeted()) return Bomb(*part);
}

void CerberusMissile::Bomb(Vec2 v2BombPos) {
    if (HasReached(v2BombPos)) EndFlight();
}
