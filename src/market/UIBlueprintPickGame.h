// The game in which a blueprint is drawn.
#pragma once

#include "core/UIBase.h"

class SubUIBPPick;

class UIBlueprintPickGame : public UIBase {
public:
    bool bSetItem = false, bUseBpPick11 = false;
    Ref<SubUIBPPick> subUIBPPick;
    void EndAnimation();
    void OnBg();
    void ChangeBpIcon();
    void SetBpIcon();
};
