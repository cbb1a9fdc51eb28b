// Points at what the player is to tap next in the tutorial.
#pragma once

#include "engine/objects/Component.h"

class TutorialTouchEffectPopup : public Component {
public:
    void ClickEffect() {}  // as if she had tapped it
    void SetEffectPos(Vec2 /*v2Pos*/) {}
};
