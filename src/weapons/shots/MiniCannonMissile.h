// The shell of the small cannon. It keeps the direction of its barrel and bursts where its target was when it left;
// equipment may guide one that is fired at a craft.
#pragma once

#include "weapons/shots/StraightMissile.h"

class MiniCannonMissile : public StraightMissile {
public:
    float missileDistance = 0;  // still to fly
    bool bGuideMissile = false;

    using StraightMissile::Bomb;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Bomb(Vec2 v2BombPos) override;

protected:
    void OnLaunch(Aim aim) override;
};
