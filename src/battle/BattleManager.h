// A battle from its set-up to its result. It exists only on the battle screen.
#pragma once

#include "core/MonoSingleton.h"

class UIBattleResult;

class BattleManager : public MonoSingleton<BattleManager> {
public:
    bool bOpeningBattle = false, bWin = false;
    Ref<Object> objCanvas;
    Ref<UIBattleResult> uiBattleResult;
};
