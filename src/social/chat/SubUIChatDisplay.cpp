#include "social/chat/SubUIChatDisplay.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "resources/ResManager.h"

template struct Registered<SubUIChatDisplay>;

void SubUIChatDisplay::SetInfo(int lan, Action on, Action off) {
    lancode = lan;
    SetLocal();
    Utills::AddButtonEvent(btnOn, std::move(on));
    Utills::AddButtonEvent(btnOff, std::move(off));
    ShowListed(PublicFunc::instance()->GetlangDisplay(lan));
}

void SubUIChatDisplay::SetLocal() {
    const auto* language = std::ranges::find(kLanguages, lancode, &std::pair<int, const char*>::first);
    txtName->text = Localized(language == std::end(kLanguages) ? "STRKEY#LANGEN" : language->second);
}

void SubUIChatDisplay::ShowListed(bool listed) {
    btnOn->interactable = !listed;
    btnOff->interactable = listed;
}
