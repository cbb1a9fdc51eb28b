// The settings panel.
#pragma once

#include "core/UIBase.h"

class UIOption : public UIBase {
public:
    // Shows the sign-in buttons and the account's icon as the player is signed in now.
    void LoginBtnsSetting();
};
