// The hold and the saved layouts of the ship.
#pragma once

#include "core/PlainPanel.h"

class UICargoPanel : public PlainPanel {
public:
    UICargoPanel() : PlainPanel(EUiAnimation::cargo_show, EUiAnimation::cargo_hide) {}
    void ResetCargo(Action entered) { this->entered = std::move(entered); }
    void CargoEnter() {
        if (const Action call = std::exchange(entered, {})) call();
    }
    void ExitLayout() {}  // asks before the layout that is being changed is left

private:
    Action entered;
};
