// The result screen of a battle.
#pragma once

#include "engine/objects/Component.h"

class UIBattleResult : public Component {
public:
    // Counts the shown food and iron up to what was won.
    Routine BonusAnimaition();
};
