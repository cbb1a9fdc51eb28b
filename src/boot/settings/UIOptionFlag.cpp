// The player's flag: the first change is free.
#include "boot/settings/ScrollViewFlag.h"
#include "boot/settings/UIOption.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "engine/basics/Format.h"
#include "engine/drawing/Sprite.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "game/home/UIMainPanel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/ChangesAhead.h"

// Shows the player's flag in the options, offers a list to pick another, and applies the pick
// before the server has answered. ShowFlag draws what nx_basic holds; OnFlag fills the list and
// passes the current flag to OnSelectFlag, which also serves taps on the cells. OnApplyFlagOk
// checks the uranium and asks, then ChangeFlag writes the new flag, takes the price and sends the
// request. flagAhead is given both outcomes of a change and returns the callbacks for acceptance
// and refusal.
static ChangesAhead flagAhead;
static constexpr int kOwnFlag = 0;

void UIOption::ShowFlag() {
    const NxBasic& player = *WWWS()->nx_basic;
    imgFlag->sprite = RESM()->GetFlag(player.national_flag);
    // Hidden when no picture is found for the stored flag, rather than shown as an empty image.
    imgFlag->object->SetActive(imgFlag->sprite != nullptr);
    GM()->uiMain->SetProfileName("");
    txtFlagOkUranium->text = player.is_changed_flag ? std::to_string(player.change_flag_uranium) : "STRKEY#FREE";
}

void UIOption::OnFlag() {
    Show(objFlagList);
    // Cleared first, so that a flag which is not in the list leaves nothing chosen and the OK
    // button off.
    chosenFlag = nullptr;
    const std::string own = WWWS()->nx_basic->national_flag;
    FillRows(flagCell, RESM()->GetFlags(), [this, &own](ScrollViewFlag& cell, const Sprite* flag) {
        if (flag->name == own) chosenFlag = flag;
        cell.SetFlag(
            flag, [this, flag] { OnSelectFlag(flag); }, flag->name == own);
    });
    // Comes after the rows are filled, because it marks the chosen one by walking the cells.
    OnSelectFlag(chosenFlag);
}

void UIOption::OnSelectFlag(const Sprite* flag) {
    chosenFlag = flag;
    // OnApplyFlagOk reads chosenFlag->name and relies on this button being off while nothing is
    // chosen.
    btnFlagOk->interactable = flag && flag->name != WWWS()->nx_basic->national_flag;
    for (const Ref<ScrollViewFlag>& cell : flagCell->object->Parent()->GetAllInChildren<ScrollViewFlag>())
        cell->SetSelect(flag && cell->flag->sprite == flag);
}

void UIOption::OnApplyFlagOk() {
    const NxBasic& player = *WWWS()->nx_basic;
    // Only a paid change can fail here, and owning exactly the price is enough: at a price of 100,
    // 100 passes and 99 does not.
    if (player.is_changed_flag && player.uranium_num < player.change_flag_uranium)
        return POPM()->OpenBasePopup(Localized("STRKEY#ERR#NOENOUGH#URANIUM"));
    const char* question = player.is_changed_flag ? "STRKEY#ASK#CHANGEFLAGSECOND" : "STRKEY#ASK#CHANGEFLAGFIRST";
    // The name is copied into the answer, so what gets applied is the flag that was chosen when
    // the question opened.
    POPM()->OpenBaseSelectPopup(Format(Localized(question), player.change_flag_uranium),
                                IfAlive(this, [this, code = chosenFlag->name] { ChangeFlag(code); }), {},
                                player.is_changed_flag ? EButtonTone::Spends : EButtonTone::GoesOn);
}

void UIOption::ChangeFlag(const std::string& code) {
    const NxBasic& player = *WWWS()->nx_basic;
    // Read before show(code, true) runs: `player` refers to the same record, and afterwards the
    // first, free change would count as paid.
    const bool paid = player.is_changed_flag;
    const int price = paid ? player.change_flag_uranium : 0;
    const auto show = [this](const std::string& flag, bool changed) {
        return IfAlive(this, [this, flag, changed] {
            WWWS()->nx_basic->national_flag = flag;
            WWWS()->nx_basic->is_changed_flag = changed;
            ShowFlag();
        });
    };
    const ChangesAhead::Answers answers = flagAhead.Note(kOwnFlag, show(code, true), show(player.national_flag, paid));
    const auto refused = [this, answers, price](const DefaultMsg&) {
        // Gives back exactly what was taken below, which is 0 for the free change.
        GM()->AddResUpdate(0, 0, 0, price);
        answers.refused();
    };
    show(code, true)();
    GM()->AddResUpdate(0, 0, 0, -price);
    ResetOption();
    WWWS()->DoChangeInfo(
        ECHANGEINFO::nation_flag, code, paid, [answers](BaseOutput&) { answers.accepted(); }, IfAlive(this, refused));
}
