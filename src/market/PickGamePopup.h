// The lottery of numbers. It is there as soon as it is made, and destroys itself when it is closed.
#pragma once

#include "engine/objects/Component.h"

struct ReqPickGameOutput;

class PickGamePopup : public Component {
public:
    virtual void SetPickGamePopup(const ReqPickGameOutput& output) = 0;
};
