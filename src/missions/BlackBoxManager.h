// The missions of the logbook and their progress.
#pragma once

#include "core/MonoSingleton.h"

class BlackBoxManager : public MonoSingleton<BlackBoxManager> {
public:
    void ConnectSocial();
    void BattleEnter();
};
