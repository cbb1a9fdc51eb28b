// A shot that flies straight at its aim point, and ends at the first part or craft that it strikes or at the map's
// edge.
#pragma once

#include "weapons/Missile.h"

class StraightMissile : public Missile {
public:
    using Missile::Bomb;
    void MoveMissile() override {
        Missile::MoveMissile();
        ChaseAimPoint();
    }
    void Bomb(InterceptorController& ic) override {
        Missile::Bomb(ic);
        bBomb = true;
    }
    void DelCheck() override { EndOffMapOrWhenHit(); }
};
