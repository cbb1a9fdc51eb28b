#include "popups/SystemPopup.h"

#include "core/PublicFunc.h"

static const Registered<SystemPopup> registered;

void SystemPopup::SetNoticePopup(const std::string& str) {
    ShowText(Format("<color=#2CF49DFF>[system]:{0}</color>", PublicFunc::instance()->GetLocalizingChat(str)),
             "SystemPopup");
}
