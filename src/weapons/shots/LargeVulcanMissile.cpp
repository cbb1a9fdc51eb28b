/*
 * A hit on a part runs the ship-size check before the common burst, and the impact's look depends
 * on the row's range_type.
 */
#include "weapons/shots/LargeVulcanMissile.h"

#include "shared/tables/PartRecords.h"
#include "weapons/EffectAnimation.h"

template struct Registered<LargeVulcanMissile>;

void LargeVulcanMissile::Bomb(PartsController& pc) {
    CheckShipSizeBombSingleRange();
    Missile::Bomb(pc);
}

void LargeVulcanMissile::ChooseImpact(EffectAnimation& impact) const {
    impact.ChangeEffectEquip(lut->range_type != kRangeBlast);
}
