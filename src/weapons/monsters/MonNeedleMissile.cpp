/*
 * Moves the missile straight ahead and damages the parts near it on each check. A surviving part,
 * or passing the other ship, leads to BeginEnd, which lets the missile fly on for a short time,
 * while a craft ends the flight at once.
 */
#include "weapons/monsters/MonNeedleMissile.h"

#include "battle/parts/PartsController.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<MonNeedleMissile>;

constexpr float kNeedleLivesOnShare = 0.1f;  // of its row's time

void MonNeedleMissile::BeginEnd() {
    // A row time of 2 seconds leaves 0.2 seconds; with bLateBomb set nothing is started here.
    if (!bLateBomb) StartRoutine(&Missile::DelayDel, lut->laser_keep_sec * kNeedleLivesOnShare);
}

void MonNeedleMissile::MoveMissile() {
    Missile::MoveMissile();
    MoveAhead(GetStepDistance());
    if (HasPassedOtherShip()) BeginEnd();
}

void MonNeedleMissile::HitNonTargetingCheck() {
    Missile::HitNonTargetingCheck();
    if (!StrikeCraftUnder()) return;
    for (PartsController& part : otherShip->AllParts())
        if (IsSphereBombCheck(part.bounds, v2MissilePos, static_cast<float>(lut->range))) Bomb(part);
}

void MonNeedleMissile::Bomb(PartsController& pc) {
    Attack(pc);
    // A part that this hit destroys does not stop the needle, which can go on to the parts behind.
    if (!pc.IsDestroyed()) BeginEnd();
}

void MonNeedleMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    EndFlight();
}

void MonNeedleMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    if (pc.IsUnderWork()) return;
    pc.SetHitPos(hitpos);
    pc.DamagedSec(*this, CalDamage(lut->atk_dmg), idParent, bombsize, GetMissileTickTime(), false);
}

void MonNeedleMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    ic.SetHitPos(hitpos);
    ic.DamagedSec(*this, CalDamage(lut->atk_dmg), idParent, bombsize, false);
}
