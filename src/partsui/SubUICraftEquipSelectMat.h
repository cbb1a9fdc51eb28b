// Which material goes into a new piece of equipment.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class SubUICraftEquipSelectMat : public Component {
public:
    virtual void ResetPop(std::function<void(int)> callBackOk, BasePopupDel callBackExit, int lut_item) = 0;
    virtual void OnClickBG() = 0;
};
