// The disc of the Accord part. It leaves the part at its full size and shrinks on its way. Its blast is one cell wide,
// whatever its row says.
#pragma once

#include "weapons/shots/StraightMissile.h"

class AccordMissile : public StraightMissile {
public:
    Ref<SpriteRenderer> sprMissile;
    float accordfireTime = 0;  // seconds since its launch
    float sizeTime = 0.2f;     // seconds that it shrinks

    void MoveMissile() override;
    FIELDS(sprMissile, sizeTime)

protected:
    void OnLaunch(Aim aim) override;
};
