// The homing rocket. It speeds up along its tube, then turns towards its target ever more sharply, and jumps onto its
// aim point once it is close and gets no closer. The enemy's rockets fly backwards along their own x axis.
#pragma once

#include "weapons/Missile.h"

class RocketLauncherMissile : public Missile {
public:
    bool bEquipExecute = false;  // it has rolled for a new target in place of the present one
    float targetCloseAddSpeed = 1;

    using Missile::Attack;
    using Missile::Bomb;
    void EquipValueReset();
    void FindDiffrentTarget();
    void MoveMissile() override;
    void Bomb(InterceptorController& ic) override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;
    void DelCheck() override { EndAtTargetOrWhenHit(); }

protected:
    void OnLaunch(Aim aim) override;

private:
    void FollowConvergingFire();
    bool RollNewTarget();
    void CloseIn();
};
