// A monster's three eyes, one of which flashes with each attack. `arrObjTemp` holds the flashing eye, then those at
// rest.
#pragma once

#include "battle/parts/PartsController.h"

class MonsterEyeFlashController : public PartsController {
public:
    void DoAttack() override;
    void AttackEnd() override;
};

class MonsterLargeEyeFlashController : public MonsterEyeFlashController {};
