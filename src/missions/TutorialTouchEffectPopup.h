// The pointer that shows a new player where to tap.
#pragma once

#include "engine/objects/Component.h"

class TutorialTouchEffectPopup : public Component {
public:
    void SetEffectPos(Vec2 /*v2Pos*/) {}
    void ClickEffect() {}
};
