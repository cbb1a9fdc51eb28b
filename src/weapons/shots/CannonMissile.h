// The shell of the large cannon. Equipment turns some into power shells, which look different.
#pragma once

#include "weapons/shots/StraightMissile.h"

class CannonMissile : public StraightMissile {
public:
    Ref<Object> objMissileNormal, objMissileEquip;

    void MissileChage(bool bNormal) override;
    FIELDS(objMissileNormal, objMissileEquip)
};
