#include "popups/BasePopup.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<BasePopup>;

void BasePopup::SetBasePopup(const std::string& title, const std::string& strQuestion, BasePopupDel closed) {
    Show();
    del = std::move(closed);
    txtTitle->text = title;
    questionText->text = strQuestion;
    txtConfirm->text = Localized("STRKEY#JOIN#COMPLETEENTERNAME");
    for (const Ref<Button>& button : {okBtn, exitBtn}) Utills::AddButtonEvent(button, [this] { ClickOk(); });
}

void BasePopup::ClickOk() { HideAfter(del); }
