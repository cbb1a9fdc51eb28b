// The shot of the three-headed gun. It never changes its heading, and strikes the first standing part in its way.
#pragma once

#include "weapons/Missile.h"

class CerberusMissile : public Missile {
public:
    using Missile::Bomb;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Bomb(PartsController& pc) override { Attack(pc); }  // never a blast, whatever its row says
    void Bomb(Vec2 v2BombPos) override;                      // it only vanishes
    void DelCheck() override { EndOffMapOrWhenHit(); }
};
