// The gun fighter: it turns towards its target, fires when it faces it within range, flies past and turns again.
#pragma once

#include "weapons/craft/InterceptorController.h"

class NatterICController : public InterceptorController {
private:
    float turnningRate = 0.1f;
    void Move() override;
    bool DoAttack() override;
};

// The monsters' flier fights in the same way.
class Monster1ICController : public NatterICController {};
