// How much food or iron goes into a new piece of equipment.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

class SubUICraftEquipAddRes : public Component {
public:
    virtual void ResetPop(bool food, std::function<void(int)> callBackOk, BasePopupDel callBackExit, int value) = 0;
    virtual void OnClickBG() = 0;
};
