// The game in which a blueprint is drawn.
#pragma once

#include "core/PlainPanel.h"

// Only an OptionalRef to it is held, so a forward declaration is enough.
class SubUIBPPick;

class UIBlueprintPickGame : public PlainPanel {
public:
    bool bSetItem = false, bUseBpPick11 = false;
    bool bAnimate = false;
    OptionalRef<SubUIBPPick> subUIBPPick;
    // The base class gets the clips for showing and hiding.
    UIBlueprintPickGame() : PlainPanel(EUiAnimation::bppick_ready, EUiAnimation::bppick_hide) {}
    void EndAnimation();
    void OnBg();
    void ChangeBpIcon();
    void SetBpIcon();
    void ClosePopMultiAnimation(Action) {}
};
