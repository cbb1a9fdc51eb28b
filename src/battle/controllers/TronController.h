// The part that launches drones of its own, one with each attack, in place of shots.
#pragma once

#include "battle/parts/PartsController.h"

class TronICController;

class TronController : public PartsController {
public:
    Ref<TronICController> objIc;  // the pattern of its drones
    List<Ref<TronICController>> listDron;
    int itctCount = 0, maxItctCount = 0;  // drones that are out, and those that it has

    void SetInitBattleTron() override;
    void DoBattle() override;
    void CBFireMissile() override;
    void CBEndAttackAnimation() override;
    void AnimationSpeed(float speed);
    FIELDS(objIc)
};
