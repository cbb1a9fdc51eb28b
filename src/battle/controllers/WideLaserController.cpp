/*
 * Puts the broken picture of each arm at a fixed place when the part starts, keeping its depth.
 * Both lists need at least two entries, since the broken picture is the second.
 */
#include "battle/controllers/WideLaserController.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

template struct Registered<WideLaserController>;

namespace {
constexpr float brokenUpPosX = 3.59f, brokenUpPosY = 0.97f, brokenDwPosX = 2.52f, brokenDwPosY = -1.66f;
}

void WideLaserController::OnStart() {
    PartsController::OnStart();
    Object& upper = *upWeapone[1]->object;
    Object& lower = *downWeapone[1]->object;
    upper.SetLocalPosition({brokenUpPosX, brokenUpPosY, upper.LocalPosition().z});
    lower.SetLocalPosition({brokenDwPosX, brokenDwPosY, lower.LocalPosition().z});
}
