// Food and iron that are missing, for uranium.
#pragma once

#include "engine/Component.h"
#include "popups/PopupTypes.h"

class ResBuyPopup : public Component {
public:
    virtual void SetBuyPopup(const std::string& strTitle, const std::string& strQuestion, int food, int iron, int needUraniumNum,
                             BasePopupDel delOk) = 0;
    virtual void ClickExit() = 0;
};
