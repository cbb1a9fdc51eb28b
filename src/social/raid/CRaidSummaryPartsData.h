// What one part did in the battles of a raid. A battle's records travel as one text: those of the player's ship,
// joined by "#", then "@", then those of the boss.
#pragma once

#include <string>

#include "engine/basics/List.h"

struct CRaidSummaryPartsData {
    int id = 0, ki = 0, lv = 0;  // the part, its kind and its level
    float de = 0;                // damage dealt
    float dd = 0;                // damage taken
    float df = 0;                // damage that shields held off
    float rc = 0;                // hit points restored

    std::string GetData() const;
    // False when the text can't be read; the record then stays as it is.
    bool SetData(std::string text);
};

struct CRaidSummaryPartsDataList {
    List<CRaidSummaryPartsData> list;
};
