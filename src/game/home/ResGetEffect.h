// What rises from a part when its food or iron is harvested.
#pragma once

#include "engine/drawing/Particles.h"

class ResGetEffect : public Component {
public:
    Ref<ParticleSystem> effGet1, effGet2;
    Ref<Object> objEffAdd;  // seen with a bonus
    void SetResGetEffect(bool bAddResEffect);
    void DestroyThis();  // once it has been seen
    void DestroyNowThis();
    void OnStart() override { DestroyThis(); }
    void OnDisable() override { DestroyNowThis(); }
    FIELDS(effGet1, effGet2, objEffAdd)

private:
    Routine DestroySec(float seconds);
};
