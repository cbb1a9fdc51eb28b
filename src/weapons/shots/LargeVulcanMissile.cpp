#include "weapons/shots/LargeVulcanMissile.h"

template struct Registered<LargeVulcanMissile>;

void LargeVulcanMissile::Bomb(PartsController& pc) {
    CheckShipSizeBombSingleRange();
    Missile::Bomb(pc);
}
