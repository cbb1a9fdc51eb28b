// Particles: described by an effect file in assets/Effects, stepped with the fixed steps, drawn or not, and the same
// way each time, since rules wait for their end.
#pragma once

#include "engine/objects/Component.h"

struct Effect;  // ParticleState.h

class ParticleSystem : public Component {
public:
    std::string effect;  // a file below assets/Effects
    bool playOnEnable = true;
    Colour startColour;  // multiplies the effect's own
    float startSize = 1;
    Vec3 startSize3{1};
    float startSpeed = 1;
    Vec3 minVelocity{0}, maxVelocity{0};  // cells a second that each particle drifts besides, drawn for every axis
    float duration = -1, lifetime = -1;   // seconds; -1 as the effect says
    float speed = 1;                      // at which its time passes; at 0 all stand still
    int maximum = -1;                     // particles at a time; -1 as the effect says
    std::string layer;                    // replaces the effect's own when not empty
    int order = 0;

    void Play();
    void Restart();  // from the beginning, without those that still fly
    void Stop();     // no new ones; those that fly fade out
    void Clear();
    bool Playing() const;   // still makes particles
    bool Finished() const;  // none is left either
    float Time() const;
    float Duration() const;
    float Lifetime() const;

    void OnEnable() override;
    void OnDisable() override;
    ParticleSystem();
    ~ParticleSystem() override;
    FIELDS(effect, playOnEnable, startColour, startSize, startSize3, startSpeed, minVelocity, maxVelocity, duration,
           lifetime, speed, maximum, layer, order)

private:
    friend class ParticleSystems;
    friend class ParticleDrawing;
    struct State;
    State& Ready() const;
    mutable std::unique_ptr<State> state;  // made when it is first needed: most effects wait in pools
};

// All systems that play; App steps them after the clips.
class ParticleSystems {
public:
    static void FixedStep();
    static void Clear();
};
