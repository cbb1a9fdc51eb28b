// A beam that runs out far beyond the other ship and then sweeps across it, burning every part and craft that it
// crosses.
#pragma once

#include "weapons/beams/BeamMissile.h"

class WideLaserMissile : public BeamMissile {
public:
    int nZigzagCount = 2;  // in its life it would sweep the width of the other ship so many times

    using BeamMissile::Attack;
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;
    void DelCheck() override;
    Routine DelayDel(float time) override;

    // A random point where the band of 1 above and below the line between two points meets a box; none if it doesn't.
    static std::optional<Vec2> IsWideLaserBombCheck(Vec3 from, Vec3 to, const Box& bounds);
    FIELDS(nZigzagCount)

private:
    bool endlaser = false;                     // it has run out, and sweeps
    float laserEndposx = 0, laserEndposy = 0;  // where it runs to; 0 until that is chosen
    bool bUplaser = false;                     // it sweeps towards larger angles
    float addLaserDegree = 0;                  // how far it has swept

    void OnLaunch(Aim aim) override;
    Vec2 FarPoint(float degrees) const;
    void RunOut();
    void Sweep();
    Routine CoWideLaserDamaged(Ref<PartsController> pc, float bombsize);
};
