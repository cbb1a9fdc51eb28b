// The planet of the present sector rises at the lower edge of the home view, however far the camera goes.
#pragma once

#include "engine/objects/Component.h"

class HomePlanet : public Component {
public:
    void OnLateFrame() override;

private:
    int sector = 0;
};
