#include "weapons/monsters/MonEyeflashMissile.h"

#include "battle/parts/PartsController.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<MonEyeflashMissile>;
template struct Registered<MonLargeEyeflashMissile>;

constexpr float kEyeFlashSeconds = 2;

void MonEyeflashMissile::MoveMissile() {
    Missile::MoveMissile();
    PlaceAt(v2ToPos);
}

void MonEyeflashMissile::Flash() {
    StartRoutine(&Missile::DamageLargeEyeCross);
    StartRoutine(&Missile::DelayDel, kEyeFlashSeconds);
}

void MonEyeflashMissile::Bomb(PartsController& pc) {
    Missile::Bomb(pc);
    Flash();
}

void MonEyeflashMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    Flash();
}

void MonEyeflashMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) {
    if (pc.IsUnderWork() || !StrikeCounts(pc.idObject)) return;
    pc.SetHitPos(hitpos);
    pc.Damaged(*this, CalDamage(lut->atk_dmg), bombsize, bombrotate, false);
}

void MonEyeflashMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    if (StrikeCounts(ic.idObject)) Missile::Attack(ic, hitpos, bombsize, 0);
}

bool MonLargeEyeflashMissile::StrikeCounts(int idObject) {
    listAttackedObjectID.push_back(idObject);
    return true;
}
