// The buttons of the saved layouts at the side of the home screen.
#pragma once

#include "engine/objects/Component.h"

class UIFormationSide : public Component {
public:
    void InitFormationBtns();
};
