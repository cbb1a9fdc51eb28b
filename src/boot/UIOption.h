// The settings panel.
#pragma once

#include "game/PlainPanel.h"

enum class EOptionTap { none = -1, general, account, other };

class UIOption : public PlainPanel {
public:
    UIOption() : PlainPanel(EUiAnimation::option_show, EUiAnimation::option_hide, Ship::Fades) {}
    // Shows the sign-in buttons and the account's icon as the player is signed in now.
    void LoginBtnsSetting();
    void ResetOption() {}
    void OnRadioButtonTap(EOptionTap) {}
    void SettingPushAlarm(bool) {}
};
