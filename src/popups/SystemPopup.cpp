#include "popups/SystemPopup.h"

#include "core/player/PublicFunc.h"

template struct Registered<SystemPopup>;

void SystemPopup::SetNoticePopup(const std::string& str) {
    news = str;
    ShowText(Format("<color=#2CF49DFF>[system]:{0}</color>", PublicFunc::instance()->GetLocalizingChat(str)),
             "SystemPopup");
}
