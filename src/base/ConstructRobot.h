// A robot that builds or repairs a part.
#pragma once

#include "engine/objects/Component.h"

class ConstructRobot : public Component {
public:
    bool bBusy = false;  // on its way to a part, or at work
    bool bNewCopy = false;
};
