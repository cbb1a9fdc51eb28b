// The missile of the nuclear strike. It rises from its launcher, turns towards a fixed point and bursts there.
#pragma once

#include "weapons/Missile.h"

class SkillNuclearMissile : public Missile {
public:
    using Missile::Bomb;
    void MoveMissile() override;
    void HitTargetingCheck() override { Bomb(v2ToPos); }
    void Bomb(InterceptorController& ic) override;
    void Bomb(Vec2 v2BombPos) override;

private:
    bool bEffectLayerUp = false;  // it has risen above the ships

    void OnLaunch(Aim aim) override;
};
