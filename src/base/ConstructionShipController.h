// The construction ship, which flies beside the player's.
#pragma once

#include "battle/PartsController.h"

class ConstructionShipController : public PartsController {
public:
    Vec3 topos{0};  // where it flies to
    void Init();
    // Takes its place on the home screen.
    void EnterMain(Shared<ShipData> ship, int level);
};
