// The beam fighter. It flies across the other ship and burns whatever its sweep passes over.
#pragma once

#include "weapons/craft/InterceptorController.h"

class SwordFishICController : public InterceptorController {
public:
    Ref<Object> objLaserEndPos;
    FIELDS(objLaserEndPos)

private:
    float turnningRate = 1;
    bool bAttack = false;  // a run lasts from the first contact to the first step without one

    using InterceptorController::InitInterceptor;
    void InitInterceptor() override;
    void Move() override;
    bool DoAttack() override;
    bool IsHit(const Box& boundsTarget, Vec2 v2LaserEndPos, Vec2& rstPos) const;
    // These two strike the first that the sweep touches; false when there is none.
    bool SweepParts(Vec2 laserEnd);
    bool SweepCraft(Vec2 laserEnd);
    void BeginRun();
    void EndRun();
};
