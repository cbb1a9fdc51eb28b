// The bomber: it hovers near its target and fires from there. Without a target it patrols around its hangar.
#pragma once

#include "weapons/craft/HoveringICController.h"

class MarcelineICController : public HoveringICController {
private:
    float reboundAmount = 0.1f;  // cells that a shot pushes it back
    Vec3 stayMovePos{0};         // where its patrol goes; zero while it has none
    bool backHome = false;       // that is near the hangar

    void Move() override;
    void FightPart();
    void FightCraft();
    void Hover();
    void Unlock();
    void Patrol();
    void CheckLocalScale() override;
    bool DoAttack() override;
    void FindTargetItct() override;
    bool CheckAttackAbleArea(Ref<InterceptorController> ic) override;
};
