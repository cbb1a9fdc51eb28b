/*
 * Sets up a question with two answers and, each frame, watches its cause and the Return key. The
 * longer SetBasePopup builds on the shorter one and then replaces the texts that were given.
 */
#include "popups/BasePopupSelect.h"

#include "core/Utills.h"
#include "engine/widgets/Input.h"

template struct Registered<BasePopupSelect>;

void BasePopupSelect::SetBasePopup(const std::string& strQuestion, BasePopupDel ok, BasePopupDel no,
                                   EUraniumBuyType type, int uranium) {
    uraniumType = type;
    uraniumNum = uranium;
    // A cause left from an earlier question could hide this one, so a caller sets its own after
    // this call.
    cause = {};
    SetUsualTexts();
    Ask(strQuestion, std::move(ok), no, no);
}

void BasePopupSelect::SetBasePopup(const std::string& strTitle, const std::string& strQuestion,
                                   const std::string& strOk, const std::string& strNo, BasePopupDel ok, BasePopupDel no,
                                   BasePopupDel exit, EUraniumBuyType type, int uranium) {
    SetBasePopup(strQuestion, std::move(ok), std::move(no), type, uranium);
    if (!strTitle.empty()) titleText->text = strTitle;
    if (!strOk.empty()) okText->text = strOk;
    if (!strNo.empty()) noText->text = strNo;
    if (!exit) return;
    // The cross is bound to the second answer first, so that replacing delExit affects the back
    // key alone.
    Utills::AddButtonEvent(btnExit, [this] { ClickNo(); });
    delExit = std::move(exit);
}

void BasePopupSelect::OnFrame() {
    if (cause && !cause()) Hide();
    else if (Input::KeyPressed("Return")) ClickOk();
}
