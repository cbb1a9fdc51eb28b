/*
 * Fills a language's row and hands its two presses to the caller; the switch starts from what
 * PublicFunc holds for that language.
 */
#include "social/chat/SubUIChatDisplay.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "resources/ResManager.h"
#include "shared/Languages.h"

template struct Registered<SubUIChatDisplay>;

void SubUIChatDisplay::SetInfo(int lan, Action on, Action off) {
    lancode = lan;
    // SetLocal reads `lancode`, so the code has to be stored first.
    SetLocal();
    Utills::AddButtonEvent(btnOn, std::move(on));
    Utills::AddButtonEvent(btnOff, std::move(off));
    ShowListed(PublicFunc::instance()->GetlangDisplay(lan));
}

void SubUIChatDisplay::SetLocal() { txtName->text = Localized(Language::Of(lancode).key); }

void SubUIChatDisplay::ShowListed(bool listed) {
    btnOn->interactable = !listed;
    btnOff->interactable = listed;
}
