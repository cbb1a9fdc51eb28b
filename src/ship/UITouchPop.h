// The bubble over a part of the player's ship: what it is doing, or what it has ready.
#pragma once

#include "engine/Component.h"

class UITouchPop : public Component {};
