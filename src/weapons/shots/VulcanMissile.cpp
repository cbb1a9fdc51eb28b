/*
 * Each step flies on and then turns the bullet's x axis away from its aim point. A bullet that
 * arrives there after its target is gone is switched off.
 */
#include "weapons/shots/VulcanMissile.h"

#include "battle/parts/PartsController.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<VulcanMissile>;

void VulcanMissile::MoveMissile() {
    StraightMissile::MoveMissile();
    SetHeading(*object, DegreesOf(v2MissilePos - v2ToPos));
    if (v2MissilePos != v2ToPos) return;
    if ((targetParts && targetParts->IsDestroyed()) || (targetIc && !targetIc->object->Active()))
        object->SetActive(false);
}

void VulcanMissile::HitNonTargetingCheck() {
    Missile::HitNonTargetingCheck();
    StrikeOnContact();
}
