// A check box whose two states have an action each.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class UICheckBoxButton : public Toggle {
public:
    bool GetCheck() const { return on; }
    // Shows the state without calling anything; from then on each tap calls the action of the new state.
    void SetCheckBoxBtn(bool bOn, Action callbackOn, Action callbackOff);
    void SetBtnState(bool bOn) { Set(bOn, false); }
};
