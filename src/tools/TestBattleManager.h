// The manager of a battle that a test screen runs by itself, between the ships that stand in templates.
#pragma once

#include "battle/BattleManager.h"

class TestBattleManager : public BattleManager {
public:
    void OnCreate() override;
    void OnStart() override;
};
