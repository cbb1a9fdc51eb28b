// Loads a skill again for uranium.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

struct Parts;

class SkillReloadPopup : public Component {
public:
    virtual void SetSkillReloadPopup(Shared<Parts> dataParts, BasePopupDel delOk) = 0;
    virtual void ClickNo() = 0;
};
