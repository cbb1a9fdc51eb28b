// Carries the managers that outlive every screen.
#pragma once

#include "engine/objects/Component.h"

class DontDestroyObject : public Component {
public:
    // Makes them unless they are there.
    static void Provide();
    void OnStart() override;
};
