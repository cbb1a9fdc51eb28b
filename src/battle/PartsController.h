// One part of a ship, at home and in battle.
#pragma once

#include "battle/PartsEquip.h"

class SectionShield;
class ShipData;
struct GeneralLUTParts;

class PartsController : public PartsEquip {
public:
    int kind_parts = 0;
    int hp = 0;
    int partsSizeX = 1, partsSizeY = 1;  // cells
    Shared<GeneralLUTParts> generalLutParts;
    Shared<ShipData> thisShip;
    // Its share of the shield around the whole ship, and the shield that it spans over its neighbours
    float nAllTypeSp = 0, nAllTypeMaxSp = 0;
    Ref<SectionShield> sectionShield;
    // The most that it can have, with all that strengthens it.
    int GetHP() const;
    int GetSP() const;
    // What it lacks of the table's hit points, in percent; below 0 for a strengthened part.
    float GetLostPercent() const;
    // Legend parts are never broken for good.
    bool IsLegend() const { return kind_parts >= 801 && kind_parts <= 803; }
};
