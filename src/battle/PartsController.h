// One part of a ship, at home and in battle.
#pragma once

#include "battle/PartsEquip.h"

class ShipData;
struct GeneralLUTParts;

class PartsController : public PartsEquip {
public:
    int kind_parts = 0;
    int hp = 0;
    int partsSizeX = 1, partsSizeY = 1;  // cells
    Shared<GeneralLUTParts> generalLutParts;
    Shared<ShipData> thisShip;
};
