// Leaves room for notches: the canvas of a wide screen then measures a little more.
#pragma once

#include "engine/objects/Component.h"

class UITabletRate : public Component {
public:
    static constexpr bool kOnCanvas = true;
    void OnCreate() override;
};
