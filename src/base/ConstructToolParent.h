// The scaffold around a part that is being built or repaired.
#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

class ConstructToolParent : public Component {
public:
    void DestroyNow();
    List<Ref<ParticleSystem>> GetEffect();  // where it is worked on
};
