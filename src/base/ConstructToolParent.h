// The tools that fly around a part under construction.
#pragma once

#include "engine/Component.h"

class ParticleSystem;

class ConstructToolParent : public Component {
public:
    void DestroyNow();
    List<Ref<ParticleSystem>> GetEffect();  // of its robot
};
