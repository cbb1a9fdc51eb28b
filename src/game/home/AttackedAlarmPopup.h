// What happened to the player's ship and colonies while she was away: a page for each.
#pragma once

#include "engine/widgets/Widgets.h"
#include "popups/PopupTypes.h"

struct PvpResult;

class AttackedAlarmPopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> txtTitle, txtConfirm, txtMedal, questionText;
    Ref<Button> okBtn, exitBtn;
    Ref<Object> objMedal;
    Shared<PvpResult> pvpResult;
    bool bPvpAlarm = false;  // the page of the ship

    void SetAttackedAlarmPopup(Shared<PvpResult> result, BasePopupDel closed, bool ship);
    void ClickOk();
    FIELDS(txtTitle, txtConfirm, txtMedal, questionText, okBtn, exitBtn, objMedal)

private:
    BasePopupDel del;
};
