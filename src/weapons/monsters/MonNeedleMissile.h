// A spear of bone. It flies straight on, wounds every part that it passes close to, and ends soon after the first.
#pragma once

#include "weapons/Missile.h"

class MonNeedleMissile : public Missile {
public:
    using Missile::Attack;
    using Missile::Bomb;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Bomb(PartsController& pc) override;
    void Bomb(InterceptorController& ic) override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;

private:
    void BeginEnd();
};
