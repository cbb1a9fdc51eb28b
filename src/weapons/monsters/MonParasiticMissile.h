// The monsters' worms. They wriggle out of the body, spin for a moment, and then swim to their target.
#pragma once

#include "weapons/Missile.h"

class WormMissile : public Missile {
public:
    using Missile::Bomb;
    void MoveMissile() override;
    void Bomb(InterceptorController& ic) override;
    void DelCheck() override;

protected:
    void OnLaunch(Aim aim) override;

private:
    float missileDistance = 0;  // how far it has swum since it began to home

    virtual float SpinPerStep() const = 0;
    float HeadingToTarget();
    void LeaveBody();
    float Approach();
    void Swing(float share);
};

// It bites only the part that it reaches, whatever its row says of blasts.
class MonParasiticMissile : public WormMissile {
public:
    Ref<Object> rensformRotateObj;

    using WormMissile::Bomb;
    void HitNonTargetingCheck() override;
    void Bomb(PartsController& pc) override { Attack(pc); }
    FIELDS(rensformRotateObj)

private:
    void OnLaunch(Aim aim) override;
    float SpinPerStep() const override;
};

class MonLargeParasiticMissile : public WormMissile {
private:
    float SpinPerStep() const override;
};
