/*
 * Plays, freezes and hides the particles over a part. OnCreate gathers the particle systems and
 * hides the object, and StartAnimation places it over the part and plays them.
 * StartAnimationWithPause adds a coroutine that holds the systems at speed 0 for a while.
 */
#include "battle/parts/EffectTimeAnimation.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/Particles.h"
#include "weapons/BattleMath.h"

template struct Registered<EffectTimeAnimation>;

static constexpr float kStatusMotionSeconds = 0.25f;  // the end of `pauseTime`, when the effect moves again

void EffectTimeAnimation::OnCreate() {
    systems = particle->object->GetAllInChildren<ParticleSystem>(Hidden::Include);
    object->SetLocalPosition(Vec3(0));
    StopAnimtion();
}

void EffectTimeAnimation::StartAnimation(const PartsController& parts, bool bOriginScale) {
    object->SetActive(true);
    // An odd size has its middle half a cell further on: a part of 3 by 2 cells gives (0.5, 0, 0).
    object->SetLocalPosition({parts.partsSizeX % 2 ? 0.5f : 0, parts.partsSizeY % 2 ? 0.5f : 0, 0});
    // The part's height goes into z: 3 by 2 cells give a scale of (3, 1, 2).
    if (objTransform && !bOriginScale) objTransform->SetLocalScale(Vec3(parts.partsSizeX, 1, parts.partsSizeY));
    // A pause that was cut short leaves the speed at 0, and the effect would play without moving.
    SetPaused(false);
    for (const Ref<ParticleSystem>& system : systems) system->Play();
    if (objNeedle) objNeedle->SetActive(true);
}

void EffectTimeAnimation::StartAnimationWithPause(const PartsController& parts, float pauseStartTime, float pauseTime) {
    StopAnimtion();
    StartAnimation(parts, false);
    // With pauseStartTime 1 and pauseTime 3, it plays for 1 second, stands still for 2.75 and
    // moves again for the last 0.25.
    StartRoutine(&EffectTimeAnimation::PauseAnimationCor, pauseStartTime, pauseTime - kStatusMotionSeconds);
}

Routine EffectTimeAnimation::PauseAnimationCor(float playSeconds, float pauseSeconds) {
    co_await StepSeconds(playSeconds);
    SetPaused(true);
    co_await StepSeconds(pauseSeconds);
    SetPaused(false);
}

void EffectTimeAnimation::SetPaused(bool paused) {
    for (const Ref<ParticleSystem>& system : systems) system->speed = paused ? 0 : 1;
}

// Hiding it also stops and clears its particles, and ends a pause.
void EffectTimeAnimation::StopAnimtion() { object->SetActive(false); }

bool EffectTimeAnimation::IsPlay() const { return particle->Playing(); }
