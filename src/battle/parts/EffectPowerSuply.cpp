/*
 * Finds the circle's renderer and puts it on the EFFECT layer; the object must have one.
 */
#include "battle/parts/EffectPowerSuply.h"

#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

template struct Registered<EffectPowerSuply>;

void EffectPowerSuply::OnCreate() {
    sphererenderer = object->GetInChildren<SpriteRenderer>();
    sphererenderer->layer = "EFFECT";
}
