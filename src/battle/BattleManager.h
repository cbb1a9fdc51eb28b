// A battle from its set-up to its result. It exists only on the battle screen.
#pragma once

#include "core/MonoSingleton.h"

class UIBattleResult;

enum class EGameState { EGame_Ready, EGame_Start, EGame_Battle, EGame_Destroy, EGame_Result, EGame_Pause };

class BattleManager : public MonoSingleton<BattleManager> {
public:
    bool bOpeningBattle = false, bWin = false;
    EGameState eGameState = EGameState::EGame_Ready;
    int battleType = 0;
    float distanceShip = 40;  // cells between the ships
    Ref<Object> objCanvas;
    Ref<UIBattleResult> uiBattleResult;
    void InterceptorGoPartsDestroy() {}  // what is left of the craft's hangars
};
