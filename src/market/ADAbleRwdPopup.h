// An advert whose reward is open until it has been seen.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class ADAbleRwdPopup : public Component {
public:
    virtual void SetAbleRwdPopup(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                                 const std::string& strNo, BasePopupDel delOk, BasePopupDel delNo) = 0;
    virtual void ClickExit() = 0;
};
