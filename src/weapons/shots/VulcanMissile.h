// The bullet of the small machine gun. It strikes whatever it flies into. Its x axis points backwards.
#pragma once

#include "weapons/shots/StraightMissile.h"

class VulcanMissile : public StraightMissile {
public:
    void MoveMissile() override;
    void HitNonTargetingCheck() override;
};
