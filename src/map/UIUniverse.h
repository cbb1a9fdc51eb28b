// The map of all sectors.
#pragma once

#include "core/UIBase.h"

class UIUniverse : public UIBase {
public:
    // Moves the view to the player's sector.
    void StartMoveToSector();
};
