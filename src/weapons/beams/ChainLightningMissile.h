// One hop of chain lightning, from the muzzle or the last target to the next. It is drawn as a row of segments and
// strikes by its own clock, without a hit test.
#pragma once

#include "weapons/Missile.h"

class ChainLightningMissile : public Missile {
public:
    // Makes enough segments for a hop of this length, before the battle.
    void CreateChainLightning(float reach);

    using Missile::Attack;
    float StartHop() override;
    void MoveMissile() override;
    void HitCheck() override {}  // its damage runs by a clock of its own
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;

private:
    // A hop has a whole number of segments, which are stretched to fit.
    struct Layout {
        int count = 0;
        float length = 0;  // of one
    };
    Layout SpanEnds();
    void ShowSegment(int index, float x, float length);
    void ShowPlainRow(Layout layout, float runOutShare);
    void ShowRowWithEndFlash(Layout layout);
};
