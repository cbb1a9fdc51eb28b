// The gun with three heads, each of which turns to a target of its own.
#pragma once

#include "battle/parts/PartsController.h"

class CerberusController : public PartsController {
public:
    bool GetRotateWeapone(bool blaser) override;  // always false: it never waits for its heads
    bool WeaponeRotate(Object& turret, Ref<PartsController> target);
};
