/*
 * Shows an operator's message in the banner, localized and coloured.
 */
#include "popups/SystemPopup.h"

#include "core/player/PublicFunc.h"
#include "engine/templates/ClipPlayer.h"

template struct Registered<SystemPopup>;

void SystemPopup::Hold(bool held) {
    // Speed 0 halts the clip where it stands, so the same notice goes on from there.
    NoticeAnimation->speed = held ? 0 : 1;
    if (held) cg->alpha = 0;
}

void SystemPopup::SetNoticePopup(const std::string& str) {
    ShowText(Format("<color=#2CF49DFF>[system]:{0}</color>", PublicFunc::instance()->GetLocalizingChat(str)),
             "SystemPopup");
}
