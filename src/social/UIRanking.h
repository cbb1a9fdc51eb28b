// The best players, leagues and guilds.
#pragma once

#include "core/PlainPanel.h"

class UIRanking : public PlainPanel {
public:
    UIRanking() : PlainPanel(EUiAnimation::ranking_show, EUiAnimation::ranking_hide, Ship::Fades) {}
    void ResetRanking(int /*tab*/) {}
    void ShowLegendShipAnimation(Action /*shown*/) {}
    void HideLegendShipAnimation(Action hidden) { hidden(); }
};
