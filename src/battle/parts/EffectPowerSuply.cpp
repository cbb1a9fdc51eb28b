#include "battle/parts/EffectPowerSuply.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/objects/Object.h"

template struct Registered<EffectPowerSuply>;

void EffectPowerSuply::OnCreate() {
    sphererenderer = object->GetInChildren<SpriteRenderer>();
    sphererenderer->layer = "EFFECT";
}

void EffectPowerSuply::InitEffectPowerSuply(int idParts, int shieldRange, PartsController& parts) {
    id = idParts;
    effRange = shieldRange;
    sheildParts = &parts;
    SetAlpha(0);
}

void EffectPowerSuply::SetAlpha(float alpha) {
    colorShield.a = alpha;
    sphererenderer->colour = colorShield;
}
