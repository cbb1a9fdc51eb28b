// A sunk field for one thing. While no picture lies in it, it is drawn at half strength.
#pragma once

#include "engine/objects/Component.h"

class ItemSlot : public Component {
public:
    static constexpr bool kOnCanvas = true;
    static constexpr float kEmptyStrength = 0.5f;
    void OnLateFrame() override;
};
