/*
 * Starts the ship far away, so that it glides to its centre while fading in.
 */
#include "game/home/CargoAD.h"

#include "engine/objects/Object.h"

template struct Registered<CargoAD>;

static constexpr Vec3 kFarAway{100, 100, -2};

void CargoAD::SetCargoAD(Vec3 place) {
    object->SetPosition(kFarAway);
    centerPos = place;
    ShowAD();
}
