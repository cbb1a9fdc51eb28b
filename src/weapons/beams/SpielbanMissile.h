// A shot that opens into an upright beam where it arrives, and burns every part above and below that point. It never
// harms craft.
#pragma once

#include "weapons/Missile.h"

class SpriteSheetAnimation;

class SpielbanMissile : public Missile {
public:
    Ref<SpriteSheetAnimation> upAnim, dwAnim;  // the two halves of the beam

    using Missile::Attack;
    using Missile::Bomb;
    void MoveMissile() override;
    void HitTargetingCheck() override;
    void Bomb(PartsController& pc) override;
    void Bomb(InterceptorController&) override {}  // craft fly through the beam
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController&, Vec3, float, float) override {}  // craft fly through the beam
    // Each part that it strikes keeps its own damage, whatever the row's range.
    void DamagedSecLaser(PartsController& damagedPc, Missile& missile, float attackSec, float perSec, int damage,
                         float bombDistance, bool bShieldIgnore, float bombrotate) override;

    void OnCreate() override;
    FIELDS(upAnim, dwAnim)

private:
    bool breach = false;                           // it has arrived
    bool bShowAnim = false, bShowAnimEnd = false;  // the beam has begun to open, and is open
    bool bHideAnim = false, bHideAnimEnd = false;  // it has begun to close, and is closed
    float extendTime = 0;                          // seconds of battle for which it has been open

    void OnLaunch(Aim) override { Fold(); }
    void Fold();
    void Open();
    void HoldOpen();
};
