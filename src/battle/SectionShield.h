// The shield that a part spans over its neighbours.
#pragma once

#include "engine/Component.h"

class SectionShield : public Component {
public:
    int sp = 0;
};
