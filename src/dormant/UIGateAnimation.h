// Two rings that turn against each other.
#pragma once

#include "engine/widgets/Graphic.h"

class UIGateAnimation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> gateAnim1, gateAnim2;
    float speed = 10;  // degrees a second
    void OnFixedStep() override;
    FIELDS(gateAnim1, gateAnim2, speed)
};
