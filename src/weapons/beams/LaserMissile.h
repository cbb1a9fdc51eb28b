// The two straight lasers. The far end runs out to the target and stays on it until the beam's time is over.
#pragma once

#include "weapons/beams/BeamMissile.h"

class StraightLaser : public BeamMissile {
public:
    using BeamMissile::Attack;
    void MoveMissile() override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void DelCheck() override;
    Routine DelayDel(float time) override;
};

// Against ships. With equipment against shields it has another colour for as long as it meets one.
class LaserMissile : public StraightLaser {
public:
    using StraightLaser::Attack;
    using StraightLaser::Bomb;
    void HitTargetingCheck() override;
    void Bomb(PartsController& pc) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;
    void NotShieldAttack() override;

private:
    void StartBeam() override;
};

// Against craft: one touch burns a craft for the whole time of the beam.
class MiniLaserMissile : public StraightLaser {
public:
    using StraightLaser::Attack;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;
};
