// The Crescendo's beam. Its head crawls from part to part, and it grows stronger with every second that it burns.
#pragma once

#include "weapons/beams/BeamMissile.h"

class SlowhunterMissile : public BeamMissile {
public:
    Ref<ParticleSystem> startParticle, endParticle;  // their parents grow with the beam
    float minscale = 1, maxscale = 1;

    using BeamMissile::Attack;
    using BeamMissile::Bomb;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Bomb(PartsController& pc) override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void DelCheck() override;
    Routine DelayDel(float time) override;
    FIELDS(startParticle, endParticle, minscale, maxscale)

private:
    float shootingtime = 0;   // seconds since the launch
    float lastAtkTime = 0;    // that time at the last hit
    int lastSec = 1;          // the last whole second at which the damage grew
    int slowDamage = 1;       // of the next hit
    float slowAddDamage = 0;  // what a second adds to it
    bool bUseConvergingTarget = false, bUseConvergingTargetEnemy = false;  // its target is a marked part

    void StartBeam() override;
    void FollowConvergingFire(bool runs, const List<Ref<PartsController>>& marked, bool& onMarkedPart);
    void ChangeLaserState();
    void MoveOnToNearestPart();
    void CutOff();
    bool IsFightOver() const;
};
