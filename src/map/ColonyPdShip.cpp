#include "map/ColonyPdShip.h"

#include "engine/Object.h"

void ColonyPdShip::SetColonyPos(float x, float y, float z) { object->SetPosition({x, y, z}); }
