// What happened to the player's ship and colonies while she was away.
#pragma once

#include "engine/Component.h"
#include "popups/PopupTypes.h"

struct PvpResult;

class AttackedAlarmPopup : public Component {
public:
    virtual void SetAttackedAlarmPopup(Shared<PvpResult> pvpResult, BasePopupDel del, bool bPvpAlarm) = 0;
    virtual void ClickOk() = 0;
};
