// What the next level of the construction ship brings and costs.
#pragma once

#include "core/PlainPanel.h"

class UIUpgradeSptPanel : public PlainPanel {
public:
    UIUpgradeSptPanel() : PlainPanel(EUiAnimation::upgradespt_show, EUiAnimation::upgradespt_hide) {}
    void SetUpgradeSptPanel() {}
};
