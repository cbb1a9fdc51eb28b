/*
 * Runs a missile whose picture is a set of line effects among its children. They are gathered at
 * creation, started at launch, stretched from the muzzle to the missile by DrawBeam and switched
 * off through EndBeam. Damage goes through BurnPart and BurnCraft, which derived missiles can call
 * from their Attack.
 */
#include "weapons/beams/BeamMissile.h"

#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/craft/InterceptorController.h"

void BeamMissile::OnCreate() {
    Missile::OnCreate();
    const List<Ref<LaserLineEffect>> lines = object->GetAllInChildren<LaserLineEffect>();
    laserLineEffect.assign(lines.begin(), lines.end());
}

void BeamMissile::OnLaunch(Aim aim) {
    if (aim != Aim::Point) StartBeam();
}

void BeamMissile::StartBeam() {
    for (const Ref<LaserLineEffect>& line : laserLineEffect) line->StartLaser();
}

LaserLineEffect& BeamMissile::Beam() const { return *laserLineEffect[0]; }

void BeamMissile::DrawBeam() {
    // With the muzzle gone there is no near end to draw from, so the flight ends.
    if (!fromTransform) return EndFlight();
    for (const Ref<LaserLineEffect>& line : laserLineEffect)
        line->SetPosition(Vec3(PlanePosition(*fromTransform), 0), Vec3(v2MissilePos, 0));
}

void BeamMissile::EndBeam() {
    Beam().EndLaser();
    if (fromParts) soundManager->PlaySoundAttackEnd(fromParts->kind_parts);
}

bool BeamMissile::FiringPartHasVirus() const { return fromParts && fromParts->fVirusStopTime > 0; }

void BeamMissile::BurnPart(PartsController& pc, Vec3 hitpos, float bombsize) {
    if (pc.IsUnderWork()) return;
    pc.SetHitPos(hitpos);
    // A later touch still moves the hit position, but must not start a second run of damage on the
    // same part.
    if (!StrikesFirstTime(pc.idObject)) return;
    DamagedSecLaser(pc, *this, lut->laser_keep_sec, GetMissileTickTime(), lut->atk_dmg, bombsize, false, 0);
    Beam().HitObject();
}

void BeamMissile::BurnCraft(InterceptorController& ic, Vec3 hitpos, float bombsize) {
    ic.SetHitPos(hitpos);
    ic.DamagedSec(*this, CalDamage(lut->atk_dmg), idParent, bombsize, false);
}
