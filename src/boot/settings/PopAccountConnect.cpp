/*
 * Shows the current and the other account side by side, each as level and name, and runs the
 * callback of the one chosen.
 */
#include "boot/settings/PopAccountConnect.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/widgets/Input.h"
#include "net/WWWServer.h"
#include "ship/PartsManager.h"

template struct Registered<PopAccountConnect>;

static std::string Captain(int level, const std::string& name) {
    // An account without a name gets the default one. The name is escaped so that the label does
    // not read it as markup.
    return Concat("Lv", level, ". ", Label::Escape(name.empty() ? PublicFunc::instance()->GetUserDefaultName() : name));
}

void PopAccountConnect::SetBasePopup(int lv, const std::string& oldname, BasePopupDel old, BasePopupDel now,
                                     BasePopupDel exit) {
    // Without a centre the level counts as 1.
    const auto centre = PartsManager::instance()->GetMyCCParts();
    txtNowAccInfo->text = Captain(centre ? centre->level : 1, WWWServer::instance()->GetUserName());
    txtOldAccInfo->text = Captain(lv, oldname);
    delOld = std::move(old);
    delNow = std::move(now);
    // An empty exit leaves delExit as it was.
    if (exit) delExit = std::move(exit);
    Utills::AddButtonEvent(btnExit, [this] { ClickExit(); });
    Utills::AddButtonEvent(btnOld, [this] { ClickOld(); });
    Utills::AddButtonEvent(btnNow, [this] { ClickNow(); });
    Show();
}

void PopAccountConnect::OnFrame() {
    // The return key picks the old account.
    if (Input::KeyPressed("Return")) ClickOld();
}
