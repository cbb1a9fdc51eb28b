// Shows its first shown child whole and in its middle, whatever size, scale and place the code has given that picture.
// The frame itself fills its parent, and moves and shrinks as needed.
#pragma once

#include "engine/objects/Component.h"

class PictureFrame : public Component {
public:
    static constexpr bool kOnCanvas = true;
    float largest = 1;  // how far a small picture may be enlarged
    float rim = 5;      // units that stay free on each side

    void OnLateFrame() override;
    FIELDS(largest, rim)
};
