// The construction ship: parts to build, repairs and paint.
#pragma once

#include "core/PlainPanel.h"

class SubUIPainting;
struct BrokenParts;
enum class EConstructPage { none = -1, construct, repair, painting, scenario = 5 };
enum class EConstructTap { none = -1, functional, attak, defence, skill, sptupgrade };

class UIConstructionPanel : public PlainPanel {
public:
    UIConstructionPanel() : PlainPanel(EUiAnimation::construction_show_construction, EUiAnimation::construction_hide) {}
    void ResetConstruction() {}
    void ShowConstructionInfo() {}  // how many robots are free
    void SetUpgradeBtn() {}
    void RefreshRepairing() {}  // each second
    void RefreshRepairScrollview() {}
    void SetMeneScene(bool /*painting*/) {}
    void SetPageAndTap(EConstructPage, EConstructTap) {}
    void HideDetailViewAnimation() {}
    void OnBrokenSelectItem(Shared<BrokenParts>) {}
    void OnQueueSelectItem(Shared<BrokenParts>) {}
    void OnRepairSelectItem(Shared<BrokenParts>) {}
    void OnRepairImmediately(Action = {}) {}
    void HidePreView() {}  // of a paint
};
