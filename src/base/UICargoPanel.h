// The hold and the saved layouts of the ship.
#pragma once

#include "core/UIBase.h"

class UICargoPanel : public UIBase {};
