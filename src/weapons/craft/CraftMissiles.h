// What interceptor craft fire.
#pragma once

#include "weapons/beams/BeamMissile.h"

// Flies straight at its target, wherever that goes.
class CraftShot : public Missile {
public:
    void MoveMissile() override;
    void DelCheck() override { EndAtTargetOrWhenHit(); }
};

// The monsters' shot strikes a craft again on every step on which it lies within it.
class MonITCTMissile : public CraftShot {};

// Ends with its first strike on a craft.
class NatterMissile : public CraftShot {
public:
    using CraftShot::Bomb;
    void Bomb(InterceptorController& ic) override;
};

class MarcelineMissile : public NatterMissile {};

// The far end of a Swordfish's beam. The craft steers it, tells it what it strikes, and ends it.
class SwordfishMissile : public BeamMissile {
public:
    using BeamMissile::Attack;
    void MoveMissile() override;
    void HitCheck() override {}
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;

private:
    void OnLaunch(Aim) override { StartBeam(); }
};
