/*
 * Stores the delivery's mail, moves the ship to its place, and only then lets the base class show
 * it.
 */
#include "map/ColonyPdShip.h"

#include "engine/objects/Object.h"

template struct Registered<ColonyPdShip>;

void ColonyPdShip::SetColonyPdShip(Shared<ColonyMail> mail, Vec3 place) {
    colonyMail = std::move(mail);
    SetColonyPos(place.x, place.y, place.z);
    ShowShip();
}

void ColonyPdShip::SetColonyPos(float x, float y, float z) {
    centerPos = {x, y, z};
    object->SetPosition(centerPos);
}
