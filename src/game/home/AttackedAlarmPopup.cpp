/*
 * Fills one window with the page of the ship or of the colonies, and uses it again for the second
 * page. The caller's callback waits in `del` through both and runs after the last one is closed.
 */
#include "game/home/AttackedAlarmPopup.h"

#include "core/Utills.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"

template struct Registered<AttackedAlarmPopup>;

void AttackedAlarmPopup::SetAttackedAlarmPopup(Shared<PvpResult> result, BasePopupDel closed, bool ship) {
    object->SetActive(true);
    pvpResult = std::move(result);
    del = std::move(closed);
    // With `ship` true but no ship battle, the window goes straight to the colonies.
    bPvpAlarm = ship && pvpResult->pvp_battle_count >= 1;
    txtTitle->text = "STRKEY#ALARMATTACKED#TITLE";
    txtConfirm->text = "STRKEY#ALARMATTACKED#CONFIRM";
    const std::string attacked = Localized(bPvpAlarm ? "STRKEY#ALARMATTACKED#SHIP" : "STRKEY#ALARMATTACKED#COLONY");
    questionText->text =
        Format(Localized("STRKEY#ALARMATTACKED#CONTENTS"), Concat("<color=#C5ECF0FF>", attacked, "</color>"),
               bPvpAlarm ? pvpResult->pvp_battle_count : pvpResult->colony_battle_count);
    const int medals = pvpResult->pvp_battle_get_medal;
    objMedal->SetActive(bPvpAlarm);
    // A loss brings its own minus sign: -5 shows as -5, while 5 shows as +5 and 0 as +0.
    txtMedal->text = !bPvpAlarm ? "" : Concat(medals < 0 ? "<color=#f7365c>" : "<color=#2bf09b>+", medals, "</color>");
    Utills::AddButtonEvent(okBtn, [this] { ClickOk(); });
    Utills::AddButtonEvent(exitBtn, [this] { ClickOk(); });
    object->rect->at = Vec2(0);
}

void AttackedAlarmPopup::ClickOk() {
    // The colonies' page sets bPvpAlarm to false, so the next click gets past this line and closes
    // the window.
    if (bPvpAlarm && pvpResult->colony_battle_count >= 1)
        return SetAttackedAlarmPopup(pvpResult, std::move(del), false);
    object->SetActive(false);
    if (const BasePopupDel closed = std::exchange(del, {})) closed();
}
