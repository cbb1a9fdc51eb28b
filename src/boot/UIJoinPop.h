// The player chooses a name. It is there as soon as it is made, and destroys itself once the name is taken.
#pragma once

#include "engine/Component.h"
#include "popups/PopupTypes.h"

class UIJoinPop : public Component {
public:
    virtual void InitJoinPop(UIJoinPopDel named) = 0;
    virtual void OnOkNickName() = 0;
};
