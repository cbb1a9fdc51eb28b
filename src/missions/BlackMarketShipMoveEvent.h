// The black market's ship arrives beside the player's.
#pragma once

#include "engine/objects/Component.h"

class BlackMarketShipMoveEvent : public Component {};
