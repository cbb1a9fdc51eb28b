// What the equipment of a part does for it.
#pragma once

#include "core/Records.h"
#include "engine/Component.h"

class PartsEquip : public Component {
public:
    Shared<Parts> dataParts;
    float fExplosiveAddDamagePer = 0, fPowerSupplyAddDamagePer = 0;  // more damage: 0.1 is 10 %
    float fDecreaseMissileDelay = 0;
    // What the part did in this battle, in hit points; the last is what its section shield held off
    int totalDamage = 0, totalDamaged = 0, totalRecovery = 0, totalRecovered = 0, totalDefence = 0;
    // Works out all effects from the part's three slots.
    void CheckMyEquip(bool enemy);
};
