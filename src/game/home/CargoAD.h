// The ship beside the player's that brings cargo for an advert.
#pragma once

#include "game/home/HoveringShip.h"

class CargoAD : public HoveringShip {
public:
    void SetCargoAD(Vec3 place);
};
