// What can be done with the selected part, at the lower edge of the screen.
#pragma once

#include "core/ResTextList.h"
#include "engine/objects/Component.h"

class UIPartsMenu : public Component {
public:
    bool bOpenPanel = false;
    ResTextList resTextList;  // prices on its keys
    void Init() {}
    void SetBottomMenuBtn(bool) {}
    void ShowPartsMenuAnimation() {}
    void HidePartsMenuAnimation() { bOpenPanel = false; }
};
