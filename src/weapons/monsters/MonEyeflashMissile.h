// The glance of a monster's eye. It has no flight: it stands on its aim point at once and strikes a moment later.
#pragma once

#include "weapons/Missile.h"

class MonEyeflashMissile : public Missile {
public:
    using Missile::Attack;
    using Missile::Bomb;
    void MoveMissile() override;
    void Bomb(PartsController& pc) override;
    void Bomb(InterceptorController& ic) override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;

private:
    void Flash();
    Routine DamageLargeEyeCross();
    void AttackAtPoints(std::span<const Vec3> points, float bombsize);
    virtual int ArmLength() const { return 0; }  // cells
    // The small eye strikes each part and craft once.
    virtual bool StrikeCounts(int idObject) { return StrikesFirstTime(idObject); }
};

// The great eye's glance also runs outwards in a cross, and each point of that counts.
class MonLargeEyeflashMissile : public MonEyeflashMissile {
private:
    int ArmLength() const override;
    bool StrikeCounts(int idObject) override;
};
