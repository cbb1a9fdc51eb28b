// Shows what lies below it on screens as long as many phones', where much is in sight beside a window.
#pragma once

#include "engine/objects/Component.h"

class LongPhoneOnly : public Component {
public:
    static constexpr bool kOnCanvas = true;
    void OnEnable() override;
    void OnLateFrame() override;  // The window may have got another shape.
};
