// What the next level of a part brings and costs.
#pragma once

#include "core/PlainPanel.h"

class PartsController;

class UIUpgradePanel : public PlainPanel {
public:
    UIUpgradePanel() : PlainPanel(EUiAnimation::upgrade_show, EUiAnimation::upgrade_hide) {}
    void SetUpgradePanel(Ref<PartsController>) {}
    void SetUpgradePanel() {}
    void ShowUpgradeButton() {}
};
