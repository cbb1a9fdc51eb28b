// Who made the game.
#pragma once

#include "game/PlainPanel.h"

class UICredits : public PlainPanel {
public:
    // The base gets the animations for showing and hiding the panel.
    UICredits() : PlainPanel(EUiAnimation::credits_show, EUiAnimation::credits_hide) {}
    void StartMoveScroll() {}
};
