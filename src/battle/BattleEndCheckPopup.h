// The player's last battle still runs on the server. It destroys itself when it is answered.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class BattleEndCheckPopup : public Component {
public:
    virtual void SetBattleEndCheckPopup(int remainSec, BasePopupDel del) = 0;
    virtual void ClickOkBtn() = 0;
};
