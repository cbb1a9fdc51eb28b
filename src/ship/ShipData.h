// One ship at run time: the player's, the enemy's or a legend ship.
#pragma once

#include "core/Records.h"

class InterceptorController;
class PartsController;

class ShipData {
public:
    List<Ref<PartsController>> listParts;
    List<Shared<Parts>> listCargo;
    List<Ref<InterceptorController>> listInterceptor;
    int maxhp = 0, maxsp = 0, maxdps = 0;
    float addLegendPartsDamage = 0, fRaidBuffDPS = 0;  // more damage: 0.1 is 10 %

    // Destroys its craft.
    void RemoveAllItct();
    // Gives the weapons in reach of the power supply its bonus.
    void CheckPowerSuplyEquip(bool bIconShow);
};
