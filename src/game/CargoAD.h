// The ship beside the player's that brings cargo for an advert.
#pragma once

#include "engine/Component.h"

class CargoAD : public Component {};
