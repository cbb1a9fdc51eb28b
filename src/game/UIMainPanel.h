// The home screen's own buttons and gauges.
#pragma once

#include "core/UIBase.h"

class ShipData;

class UIMainPanel : public UIBase {
public:
    // The blocker over the screen was hidden: a button that waited for it shows itself.
    void CheckCantTouchImage();
    void ShowGageInfo(Shared<ShipData> ship);
};
