#include "weapons/shots/CannonMissile.h"

#include "engine/objects/Object.h"
#include "shared/tables/PartRecords.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"

template struct Registered<CannonMissile>;

constexpr int kPowerShellExtraRange = 2;

// Both ships share the shells, so one without the equipment must not keep the look of a power shell.
void CannonMissile::RollPower(const LUTMissile& row, int percent) {
    const bool powered = percent > 0 && RollsPercent(percent);
    pandaRange = row.range + (powered ? kPowerShellExtraRange : 0);
    MissileChage(!powered);
}

void CannonMissile::MissileChage(bool bNormal) {
    bPandEquip = !bNormal;
    objMissileNormal->SetActive(bNormal);
    objMissileEquip->SetActive(!bNormal);
}

void CannonMissile::ChooseImpact(EffectAnimation& impact) const { impact.ChangeEffectEquip(!bPandEquip); }
