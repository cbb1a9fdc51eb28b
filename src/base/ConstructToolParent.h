// The tools that fly around a part under construction.
#pragma once

#include "engine/Component.h"

class ConstructToolParent : public Component {
public:
    void DestroyNow();
};
