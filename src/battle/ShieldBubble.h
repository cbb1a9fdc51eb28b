// The bubble around a ship whose Aegis shields still hold. It is only a picture: it fades as their pool runs out.
#pragma once

#include "engine/drawing/SpriteRenderer.h"

class ShieldBubble : public Component {
public:
    Ref<SpriteRenderer> picture;
    bool enemy = false;

    void OnLateFrame() override;
    FIELDS(picture, enemy)

private:
    float alpha = 0;
};
