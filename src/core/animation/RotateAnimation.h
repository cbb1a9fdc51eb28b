// Turns its object clockwise for as long as it is shown.
#pragma once

#include "engine/objects/Component.h"

class RotateAnimation : public Component {
public:
    float speed = 100;  // degrees a second
    void OnFixedStep() override;
    FIELDS(speed)
};
