// Scenes of the story that the game plays by itself.
#pragma once

#include "core/MonoSingleton.h"

enum class E_ANCHOR { LEFT_TOP, TOP, RIGHT_TOP, LEFT, CENTER, RIGHT, LEFT_BOTTOM, BOTTOM, RIGHT_BOTTOM };

class ClientEventManager : public MonoSingleton<ClientEventManager> {
public:
    // The black market's ship goes back to where it came from, while its arrival is due.
    void GetCheckBlackMarketMove() {}
    // The guide that points at a place of the screen and calls back when it is tapped.
    void OpenTutorialTouchEffectPopup(E_ANCHOR, Vec2 /*offset*/, std::function<void()> /*tapped*/) {}
    void HideTutorialTouchEffectPopup() {}
    void GoneTutorialTouchEffectPopup() {}
};
