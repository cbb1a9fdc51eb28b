/*
 * Takes one number from the player and shows the state of the round. SetPickGamePopup copies the
 * round into output, and ShowRound draws from it: a my_cur_pick_num of 0 means that nothing is
 * entered yet. OnSendMsg checks the text and sends the number; the answer's handler writes it into
 * output and draws again.
 */
#include "market/picks/PickGamePopup.h"

#include "core/IfAlive.h"
#include "core/ReturnKey.h"
#include "core/Utills.h"
#include "engine/basics/ReadNumber.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Trade.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<PickGamePopup>;

// Blanks may stand around the number, and one sign before it.
static std::optional<int> TypedWholeNumber(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    // The plus of "+-5" stays, since the rest would otherwise be passed on as "-5".
    if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
    int number = 0;
    if (!ReadNumber(text, number)) return {};
    return number;
}

void PickGamePopup::SetPickGamePopup(const ReqPickGameOutput& round) {
    output = Make<ReqPickGameOutput>(round);
    Utills::AddButtonEvent(closeBtn, [this] { ClosePopup(); });
    Utills::AddButtonEvent(inputBtn, [this] { OnSendMsg(); });
    ClickOnReturn(inputTxt, inputBtn);
    ShowRound();
}

void PickGamePopup::ShowRound() {
    const bool entered = output->my_cur_pick_num != 0;
    inputTxt->object->SetActive(!entered);
    inputBtn->object->SetActive(!entered);
    inputTxt->placeholder->text = Localized("STRKEY#PICKGAME#EXPLAIN");
    uiText->text = entered ? Format(Localized("STRKEY#PICKGAME#CONTENTS"), output->cur_round,
                                    Utills::GetTime(output->cur_dt_end), output->my_cur_pick_num)
                           : Concat(Localized("STRKEY#PICKGAME#PRENUM"), output->pre_picked_num);
}

void PickGamePopup::OnSendMsg() {
    const Ref<PopupManager> popups = PopupManager::instance();
    strInput = inputTxt->text;
    const std::optional<int> number = TypedWholeNumber(strInput);
    if (!number) return popups->OpenNoticePopup(Localized("STRKEY#PICKGAME#NEEDCONFIM"), false);
    // A number out of range, such as 0, gets another message than text that is no number.
    if (*number < 1 || *number > Trade::kHighestPickGameNumber)
        return popups->OpenNoticePopup(Localized("STRKEY#PICKGAME#EXPLAIN"), false);

    // The number is kept only when the server has answered, so until then the input field stays on
    // show.
    const auto entered = [this, number](BaseOutput&) {
        output->my_cur_pick_num = *number;
        ShowRound();
    };
    // Closing destroys the popup at once, perhaps while the request is under way, and the handler
    // uses this.
    WWWServer::instance()->DoPickGameEnter(*number, IfAlive(this, entered));
}
