// The pad that moves the selected part by single cells.
#pragma once

#include "engine/objects/Component.h"

class PartsController;

class PartsJoyStick : public Component {
public:
    Ref<PartsController> partsController;
};
