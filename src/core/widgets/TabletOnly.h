// Shows what lies below it on screens as high as a tablet's, where a window would be left half empty.
#pragma once

#include "engine/objects/Component.h"

class TabletOnly : public Component {
public:
    static constexpr bool kOnCanvas = true;
    void OnEnable() override;
    void OnLateFrame() override;  // The window may have got another shape.
};
