// Counts down the seconds for which the player's last battle still runs on the server. It destroys itself when it is
// answered.
#pragma once

#include "engine/widgets/Widgets.h"
#include "popups/PopupTypes.h"

class BattleEndCheckPopup : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Label> textRemainTime;
    Ref<Button> okBtn;

    void SetBattleEndCheckPopup(int seconds, BasePopupDel closed);
    void ClickOkBtn();
    static int64_t GetUTCSec();
    FIELDS(textRemainTime, okBtn)

private:
    int64_t StartCheckTime = 0;
    int remainSec = 0;
    BasePopupDel del;
    void ShowSecondsLeft(int64_t seconds);
    Routine CheckBattleEndTime();
};
