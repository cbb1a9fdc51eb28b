// The boss that a guild fights together.
#pragma once

#include "core/PlainPanel.h"

class UIWormhole : public PlainPanel {
public:
    UIWormhole() : PlainPanel(EUiAnimation::wormhole_show_sector, EUiAnimation::wormhole_hide) {}
    void StartMyShipBattleEnterAnimation() {}
};
