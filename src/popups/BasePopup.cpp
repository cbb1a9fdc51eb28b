#include "popups/BasePopup.h"

#include "core/Utills.h"
#include "resources/ResManager.h"

template struct Registered<BasePopup>;

// A message that takes the place of an unread one is also the answer to that: a login or a new try may wait for it.
static BasePopupDel Both(BasePopupDel unread, BasePopupDel closed) {
    return [unread = std::move(unread), closed = std::move(closed)] {
        unread();
        if (closed) closed();
    };
}

void BasePopup::SetBasePopup(const std::string& title, const std::string& strQuestion, BasePopupDel closed) {
    del = del && object->Active() ? Both(std::move(del), std::move(closed)) : std::move(closed);
    Show();
    txtTitle->text = title;
    questionText->text = strQuestion;
    txtConfirm->text = Localized("STRKEY#JOIN#COMPLETEENTERNAME");
    for (const Ref<Button>& button : {okBtn, exitBtn}) Utills::AddButtonEvent(button, [this] { ClickOk(); });
}

void BasePopup::ClickOk() { HideAfter(std::exchange(del, {})); }
