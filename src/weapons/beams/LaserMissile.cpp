/*
 * Moves the far end of a beam towards the aim point and burns what it meets. DelCheck starts the
 * beam's time; when it is over, DelayDel stops the damage and ends the beam, and the line effect
 * then fades and closes the flight. The two lasers differ in how they hurt craft: one passes on
 * each touch, the other only the first.
 */
#include "weapons/beams/LaserMissile.h"

#include "battle/parts/PartsController.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<LaserMissile>;
template struct Registered<MiniLaserMissile>;

// The Z-zone does not slow light.
void StraightLaser::MoveMissile() {
    Missile::MoveMissile();
    PlaceAt(MoveTowards(PlanePosition(*object), v2ToPos, lut->speed * fGameSpeed * GetFrameSpeed()));
    object->SetAngles(Vec3(0));
    DrawBeam();
    Beam().FollowVirus(fGameSpeed);
}

void StraightLaser::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) { BurnPart(pc, hitpos, bombsize); }

void StraightLaser::DelCheck() { StartRoutine(&Missile::DelayDel, lut->laser_keep_sec); }

Routine StraightLaser::DelayDel(float time) {
    co_await Missile::DelayDel(time);
    StopRoutine(&StraightLaser::CoDamageOverTime);
    EndBeam();
}

void LaserMissile::StartBeam() {
    if (targetParts) {
        // The colour has to be set in either case, as the effect keeps that of its last shot.
        if (fromParts && fromParts->bDamageAddShield && targetParts->GetShieldExist()) Beam().SetLaserColorEquipPower();
        else Beam().SetLaserColorDefault();
    }
    BeamMissile::StartBeam();
}

void LaserMissile::HitTargetingCheck() {
    // While a virus stops the firing part, the beam stays but tests no target.
    if (!FiringPartHasVirus()) Missile::HitTargetingCheck();
}

void LaserMissile::Bomb(PartsController& pc) {
    CheckShipSizeBombSingleRange();
    Missile::Bomb(pc);
}

void LaserMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    BurnCraft(ic, hitpos, bombsize);
}

void LaserMissile::NotShieldAttack() { Beam().SetLaserColorDefault(); }

void MiniLaserMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    if (!StrikesFirstTime(ic.idObject)) return;
    ic.SetHitPos(hitpos);
    ic.DamagedSecMiniLaser(*this, lut->laser_keep_sec, GetMissileTickTime(), CalDamage(lut->atk_dmg), bombsize, false);
}
