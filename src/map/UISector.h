// The map of the present sector.
#pragma once

#include "core/UIBase.h"

class UISector : public UIBase {
public:
    bool bDetailMode = false;              // one object is looked at closely
    bool bDetailModeAnimationIng = false;  // the camera is on its way there or back
};
