// The sky of the title screen: it turns slowly, and is that of another sector every few seconds.
#pragma once

#include "engine/objects/Component.h"

class SkyBoxMovement;

class LoginEffectCamera : public Component {
public:
    Ref<SkyBoxMovement> bgCamera;
    void StartBgEffect();
    FIELDS(bgCamera)

private:
    Routine BgScrollAndChange();
};
