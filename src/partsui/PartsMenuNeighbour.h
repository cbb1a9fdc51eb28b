// Widgets of the home screen that share the lower edge with the selected part's menu, and fade out while it needs
// their place.
#pragma once

#include "engine/widgets/Canvas.h"

class PartsMenuNeighbour : public CanvasGroup {
public:
    float widestMenu = 0;  // A menu up to this width leaves them room.

    void OnLateFrame() override;
    FIELDS(widestMenu)
};
