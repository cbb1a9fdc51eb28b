// Points at what the player is to tap next in the tutorial.
#pragma once

#include "engine/objects/Component.h"
#include "missions/ClientEventManager.h"

class TutorialTouchEffectPopup : public Component {
public:
    void ClickEffect() {}  // as if she had tapped it
    void ShowTutorialTouchEffectPopup(E_ANCHOR, Vec2 /*v2Pos*/, std::function<void()> /*tapped*/) {}
    void TutorialEffectGone() {}
    void SetEffectPos(Vec2 /*v2Pos*/) {}
};
