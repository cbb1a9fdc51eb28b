// An advert pays for what it lists: does the player want to see it?
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class ADShowPopup : public Component {
public:
    virtual void SetADShowPopup(const std::string& strTitle, const std::string& strQuestion, const std::string& strOk,
                                const std::string& strNo, int food, int iron, int core, int uranium, int id_lut_item,
                                int itemCount, BasePopupDel delOk, BasePopupDel delNo) = 0;
    virtual void ClickExit() = 0;
};
