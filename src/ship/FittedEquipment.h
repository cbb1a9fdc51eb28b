// What the equipment in a part's record adds to the totals that are shown before an attack.
#pragma once

#include "battle/parts/PartsEquip.h"
#include "ship/AddedFirepower.h"
#include "ship/PartsManager.h"

// Calls `each` with the value of every fitted piece of a kind: thousandths, or tenths for a plain hull plate.
template <class Each>
void ForEachFitted(const Parts& part, EEquip kind, const Each& each) {
    for (const Shared<MyItem>& item : part.arr_my_item)
        if (item && item->id_lut_item == kind) each(static_cast<float>(item->equip_value_1));
}

inline float FittedShare(const Parts& part, EEquip kind) {
    float share = 0;
    ForEachFitted(part, kind, [&](float value) { share += value * 0.001f; });
    return share;
}

// Whether a power system that reaches so many cells supplies a part, as in battle.
inline bool IsSupplied(const Parts& power, const Parts& part, float reach) {
    int width = 0, height = 0;
    PartsManager::GetPartsSizeXY(part.kind_parts, width, height);
    const Box cells{Vec3(part.x, part.y, 0) + Vec3(width % 2, height % 2, 0) * 0.5f, Vec3(width, height, 0)};
    return cells.SquaredDistance(Vec3(power.x, static_cast<float>(power.y) + 0.5f, 0)) <= reach * reach;
}

// What it adds to its ship's damage per second. `supplied` and `bonus` are further shares of damage: from a power
// system, and of the whole ship.
inline int FittedFirepower(const Parts& part, const GeneralLUTParts& row, float supplied, float bonus) {
    const float faster = FittedShare(part, eBeamby) + FittedShare(part, eStrong_motor);
    return AddedFirepower(row, FittedShare(part, eExplosive_ammo) + supplied + bonus, faster);
}
