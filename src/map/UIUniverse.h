// The map of all sectors.
#pragma once

#include "core/PlainPanel.h"

class UIUniverse : public PlainPanel {
public:
    int showSectorId = -1;     // to be looked at when it opens
    bool bDetailMode = false;  // one sector is looked at closely
    UIUniverse() : PlainPanel(EUiAnimation::universe_show, EUiAnimation::universe_hide) {}
    void InitLocalSectorName() {}
    void SetUniverseEventEnter() {}
    void OnDetailModeOff() { bDetailMode = false; }
    // Moves the view to the player's sector.
    void StartMoveToSector();
};
