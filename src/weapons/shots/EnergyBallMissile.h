// The energy ball. It grows at its muzzle, rolls off and swells on its way, and crawls through the other ship for as
// long as it burns something.
#pragma once

#include "weapons/Missile.h"

class EnergyBallMissile : public Missile {
public:
    Ref<ParticleSystem> particleAttack;
    List<Ref<ParticleSystem>> arrParticleAttack;                  // it and those below it
    float fMissileScaleUpTime = 0.4f, fMissileShootTime = 1.25f;  // seconds until it is grown, and until it rolls
    float fNoAtkMoveSpeed = 1, fAtkMoveSpeed = 1;                 // factors: free, and while it burns something
    float fBallBreakAndAcc = 1;
    float energyBalllastAttackTime = 0;    // seconds towards its next tick
    bool bFirstDmg = false;                // its last check hit something
    bool bfirstDamagedEnergyBall = false;  // it has burnt a part since its launch

    using Missile::Attack;
    void CheckMissile() override;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;
    void DelCheck() override;
    Routine DelayDel(float time) override;
    void ForcedDel();
    void ChangeMissileSize(float size) { ChangeMissileSize(size, size, size); }
    void ChangeMissileSize(float x, float y, float z);
    void StartShoot();
    // A random point of a part that lies within the ball.
    static Vec2 GetEnergyBallBombPosition(Vec2 centre, const Box& bounds, float radius);

    void OnCreate() override;
    FIELDS(particleAttack, fMissileScaleUpTime, fMissileShootTime, fNoAtkMoveSpeed, fAtkMoveSpeed)

protected:
    void OnLaunch(Aim aim) override;

private:
    float RollSpeed(float flown, float total);
};
