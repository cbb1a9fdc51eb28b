// What shows over a part while it is frozen, infected, eaten by acid or repaired.
#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;
class PartsController;

class EffectTimeAnimation : public Component {
public:
    Ref<ParticleSystem> particle;
    OptionalRef<Object> objNeedle;     // shown while it plays
    OptionalRef<Object> objTransform;  // stretched over the part's cells

    void StartAnimation(const PartsController& parts, bool bOriginScale);
    // Plays for `pauseStartTime`, stands still for most of `pauseTime`, and plays on.
    void StartAnimationWithPause(const PartsController& parts, float pauseStartTime, float pauseTime);
    Routine PauseAnimationCor(float playSeconds, float pauseSeconds);
    void StopAnimtion();
    bool IsPlay() const;

    void OnCreate() override;
    FIELDS(particle, objNeedle, objTransform)

    // Nothing calls these at present.
    void EndFreezingEffect() {}  // ice melts by itself

private:
    List<Ref<ParticleSystem>> systems;  // `particle` and those below it
    void SetPaused(bool paused);
};
