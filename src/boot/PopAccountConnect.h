// The sign-in account belongs to another game account: which of the two shall it be?
#pragma once

#include "engine/Component.h"
#include "popups/PopupTypes.h"

class PopAccountConnect : public Component {
public:
    virtual void SetBasePopup(int lv, const std::string& oldname, BasePopupDel delOld, BasePopupDel delNow, BasePopupDel delExit) = 0;
    virtual void ClickExit() = 0;
};
