// A gob of acid that flies in a high arc and strikes where it lands.
#pragma once

#include "weapons/Missile.h"

class MonSpitMissile : public Missile {
public:
    using Missile::Bomb;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Bomb(InterceptorController& ic) override;
    void DelCheck() override { EndOffMapOrWhenHit(); }

private:
    float arcShare = 0;  // how much of the arc it has flown; it has landed above 1

    void OnLaunch(Aim aim) override;
};
