// Shakes its object while a battle is fought, less and less. Clips call it.
#pragma once

#include "engine/objects/Component.h"

class ShakeUIObject : public Component {
public:
    float coef_shake_intensity = 1;  // how far it is thrown at first
    float shake_decay = 0.005f;      // how much less with every step

    void ShakeUI();
    void OnDisable() override;
    FIELDS(coef_shake_intensity, shake_decay)
    OPERATIONS(ShakeUI)

private:
    bool bShaked = false;  // it shakes
    Vec3 originPosition{0};
    Routine CoShake();
};
