#include "popups/UIInputPop.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

static const Registered<UIInputPop> registered;

void UIInputPop::InitJoinPop(UIJoinPopDel entered) {
    const Ref<ResManager> texts = ResManager::instance();
    del = std::move(entered);
    Utills::AddButtonEvent(btnOk, [this] { OnOkNickName(); });
    Utills::AddButtonEvent(btnExit, [this] { HideInputName(); });
    txtReqName->text = texts->GetLocalizingStringWithKey("STRKEY#FORMATION#ENTERNAME");
    if (inputNickName->placeholder)
        inputNickName->placeholder->text = texts->GetLocalizingStringWithKey("STRKEY#FORMATION#PLACEHOLDER#ENTERNAME");
    txtBtnOk->text = texts->GetLocalizingStringWithKey("STRKEY#FORMATION#ENTERCOM");
    inputNickName->Set("");
    ShowInputName();
}

void UIInputPop::ShowInputName() {
    Show();
    StartRoutine(&UIInputPop::CoFocus);
}

Routine UIInputPop::CoFocus() {
    co_await FixedStep{};
    inputNickName->Focus();
}

void UIInputPop::OnOkNickName() {
    HideAfter(del, inputNickName->text);
}
