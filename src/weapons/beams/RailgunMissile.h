// A slug that goes right through the other ship and hits each part once for every cell of its way in it. With equipment
// that changes targets, it bounces from part to part instead. It never hits craft.
#pragma once

#include "weapons/Missile.h"

class RailgunMissile : public Missile {
public:
    using Missile::Attack;
    using Missile::Bomb;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;

private:
    bool bChangeTargetStart = false;  // the time that it may bounce is running
    Vec2 v2PreDamagePos{0};           // up to where its way has been tested
    List<Vec2> listvector;            // the points of this step's way

    void OnLaunch(Aim) override { bChangeTargetStart = false; }
    float BounceSeconds() const;
    void Bounce();
    Ref<PartsController> FindNextTargetParts() const;
    void Bomb(PartsController& pc, Vec2 point);
};
