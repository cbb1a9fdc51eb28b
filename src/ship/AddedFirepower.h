// What a part adds to the firepower of its ship or colony. Skills are used now and then, so they add nothing.
#pragma once

#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "shared/Firepower.h"

// By its kind and level. Equipment and power systems add a share to the damage, and one to the pace.
inline int AddedFirepower(const GeneralLUTParts& row, float moreDamage = 0, float haste = 0) {
    return Firepower::AddsUp(row) ? PublicFunc::instance()->GetDPS(row, moreDamage, haste) : 0;
}

// As it stands on its ship.
inline int AddedFirepower(const PartsController& part) {
    return Firepower::AddsUp(*part.generalLutParts) ? PublicFunc::instance()->GetDPS(part) : 0;
}
