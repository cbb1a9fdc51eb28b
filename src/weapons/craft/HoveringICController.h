// Craft that fly up to their target, lock on to it and hover around it, from one point to the next.
#pragma once

#include "weapons/craft/InterceptorController.h"

class HoveringICController : public InterceptorController {
protected:
    float turnningRate = 1;
    bool bLocking = false;  // it hovers at its lock point
    Vec3 v3LockPostion{0};
    float lockUpTime = 2;   // seconds at one lock point
    float lockingTime = 2;  // so that it takes its first point at once

    // One step towards a target at this distance; it locks on once it faces the target within range.
    void Approach(float distance);
    // Counts the time at the lock point. True when it is up and the next point was chosen.
    bool ChangeLockPointWhenDue();
    void RepositionInterceptor();
    // How far it gets towards the lock point in a step. Held by a tentacle, it struggles harder.
    float HoverStep() const;
    // After each step of hovering: fires when in range, and faces the target.
    void AimAndFire();
    virtual void CheckLocalScale() = 0;
};
