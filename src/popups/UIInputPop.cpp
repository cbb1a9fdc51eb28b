/*
 * Asks for a name: InitJoinPop wires the buttons and texts, empties the field and shows the popup,
 * and the OK button hands the text to the caller.
 */
#include "popups/UIInputPop.h"

#include "core/ReturnKey.h"
#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<UIInputPop>;

void UIInputPop::InitJoinPop(UIJoinPopDel entered) {
    del = std::move(entered);
    Utills::AddButtonEvent(btnOk, [this] { OnOkNickName(); });
    ClickOnReturn(inputNickName, btnOk);
    Utills::AddButtonEvent(btnExit, [this] { HideInputName(); });
    txtReqName->text = Localized("STRKEY#FORMATION#ENTERNAME");
    if (inputNickName->placeholder)
        inputNickName->placeholder->text = Localized("STRKEY#FORMATION#PLACEHOLDER#ENTERNAME");
    txtBtnOk->text = Localized("STRKEY#FORMATION#ENTERCOM");
    inputNickName->Set("");
    ShowInputName();
}

void UIInputPop::ShowInputName() {
    Show();
    StartRoutine(&UIInputPop::CoFocus);
}

Routine UIInputPop::CoFocus() {
    // The field gets the focus one step after Show, not in the same call.
    co_await FixedStep{};
    inputNickName->Focus();
}

// The text is passed on as typed, even when empty; nothing is checked here.
void UIInputPop::OnOkNickName() { HideAfter(del, inputNickName->text); }
