// A ship that carries a colony's goods over the home screen.
#pragma once

#include "engine/Component.h"

class ColonyPdShip : public Component {
public:
    void SetColonyPos(float x, float y, float z);
};
