// Sells a part for what it still is worth.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class PartsSellPopup : public Component {
public:
    virtual void SetPartsSellPopup(const std::string& strTitle, const std::string& strQuestion, int food, int iron,
                                   int core, int uranium, BasePopupDel delOk) = 0;
    virtual void ClickExit() = 0;
};
