// The shell of the large cannon. Equipment turns some into power shells, which look different.
#pragma once

#include "weapons/shots/StraightMissile.h"

class CannonMissile : public StraightMissile {
public:
    Ref<Object> objMissileNormal, objMissileEquip;
    int pandaRange = 0;       // the size of its blast
    bool bPandEquip = false;  // it is a power shell

    void RollPower(const LUTMissile& row, int percent) override;
    int BlastSize() const override { return pandaRange; }
    void ChooseImpact(EffectAnimation& impact) const override;
    void MissileChage(bool bNormal);
    FIELDS(objMissileNormal, objMissileEquip)
};
