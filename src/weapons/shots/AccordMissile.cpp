/*
 * Flies straight on while its picture shrinks from an enlarged launch scale to 1 and then changes
 * its layer.
 */
#include "weapons/shots/AccordMissile.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"
#include "shared/tables/PartRecords.h"

template struct Registered<AccordMissile>;

static constexpr float kAccordLaunchScale = 1.815f;

void AccordMissile::OnLaunch(Aim) {
    sprMissile->layer = "TOP_PART";
    sprMissile->object->SetLocalScale(kAccordLaunchScale);
    accordfireTime = 0;
    lut->range = 1;  // All shots of this kind share the row, and each wants the same.
}

void AccordMissile::MoveMissile() {
    StraightMissile::MoveMissile();
    // With the default sizeTime of 0.2, the scale at 0.1 seconds is 1.815 - 0.815 / 2 = 1.4075.
    // The layer test below lets the final reset happen once.
    if (accordfireTime <= sizeTime) {
        sprMissile->object->SetLocalScale(kAccordLaunchScale - (kAccordLaunchScale - 1) * accordfireTime / sizeTime);
    } else if (sprMissile->layer == "TOP_PART") {
        sprMissile->layer = "MiSSILE";
        sprMissile->object->SetLocalScale(1);
    }
    accordfireTime += FixedStep::kLength;
}
