// One object of the sector map as it is seen there.
#pragma once

#include "engine/objects/Component.h"
#include "shared/SectorObject.h"

class UISectorIcon : public Component {
public:
    Shared<SectorObject> sectorObject;  // none while the icon is free
};
