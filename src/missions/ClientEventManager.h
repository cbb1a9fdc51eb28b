// Scenes of the story that the game plays by itself.
#pragma once

#include "core/MonoSingleton.h"

class ClientEventManager : public MonoSingleton<ClientEventManager> {
public:
    // The black market's ship goes back to where it came from, while its arrival is due.
    void GetCheckBlackMarketMove() {}
};
