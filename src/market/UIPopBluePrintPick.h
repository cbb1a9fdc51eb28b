// Which blueprint a mail shall bring.
#pragma once

#include "engine/objects/Component.h"

class UIPopBluePrintPick : public Component {
public:
    virtual void SetListLine(std::function<void(int)> callback) = 0;
    virtual void ClickExit() = 0;
};
