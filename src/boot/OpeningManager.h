// The story with which the very first start of the game begins. It has a battle in its middle.
#pragma once

#include "core/MonoSingleton.h"

class OpeningManager : public MonoSingleton<OpeningManager> {
public:
    inline static bool bDataLoadComplete = false;  // the battle has its tables
    void BattleEndAndNextStep() {}
    void SkipOpening() {}
};
