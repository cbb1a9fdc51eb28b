// One more of an item for an advert.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class ShowAdPopupSelect : public Component {
public:
    virtual void SetShowAdPopup(int id_lut_item, int count, BasePopupDel delOk, BasePopupDel delNo) = 0;
    virtual void ClickExit() = 0;
};
