// A question so weighty that its answer has to be typed.
#pragma once

#include "engine/Component.h"
#include "popups/PopupTypes.h"

class PopAccountConnectSecond : public Component {
public:
    virtual void SetBasePopup(int type, BasePopupDel delOk, BasePopupDel delNo, BasePopupDel delExit) = 0;
    virtual void SetBasePopup(const std::string& title, const std::string& msg, BasePopupDel delOk, BasePopupDel delNo,
                              BasePopupDel delExit) = 0;
    virtual void ClickExit() = 0;
};
