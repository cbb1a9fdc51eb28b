/*
 * Counts down by the clock rather than by adding up pauses, so a late frame cannot make it drift.
 * The OK button stays hidden until the time has run out, and a click on it destroys the popup and
 * then calls the stored callback.
 */
#include "battle/screens/BattleEndCheckPopup.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<BattleEndCheckPopup>;

static constexpr float kBattleEndCheckPause = 0.1f;

int64_t BattleEndCheckPopup::GetUTCSec() { return Clock::Unix(); }

void BattleEndCheckPopup::SetBattleEndCheckPopup(int seconds, BasePopupDel closed) {
    del = std::move(closed);
    remainSec = seconds;
    StartCheckTime = GetUTCSec();
    ShowSecondsLeft(int64_t{remainSec} + 1);
    okBtn->object->SetActive(false);
    RestartRoutine(&BattleEndCheckPopup::CheckBattleEndTime);
}

void BattleEndCheckPopup::ShowSecondsLeft(int64_t seconds) {
    textRemainTime->text =
        seconds > 0 ? Concat(Localized("STRKEY#BATTLE#DOING"), "\n", seconds, Localized("STRKEY#BATTLE#TIME#REMAINING"))
                    : Localized("STRKEY#BATTLE#CONTINUE");
}

Routine BattleEndCheckPopup::CheckBattleEndTime() {
    // Because of `<=`, a wait of 10 seconds begun at 100 ends when the clock reads 111.
    while (GetUTCSec() <= StartCheckTime + remainSec) {
        co_await Seconds{kBattleEndCheckPause};
        ShowSecondsLeft(StartCheckTime + remainSec - GetUTCSec());
    }
    ShowSecondsLeft(0);
    okBtn->object->SetActive(true);
    Utills::AddButtonEvent(okBtn, [this] { ClickOkBtn(); });
}

void BattleEndCheckPopup::ClickOkBtn() {
    object->Destroy();
    // The exchange empties `del` first, so a second click finds nothing to call.
    if (const BasePopupDel closed = std::exchange(del, {})) closed();
}
