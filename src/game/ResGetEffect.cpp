/*
 * Sets the size of a harvest effect, which removes itself two seconds after its start, or at once
 * when it is disabled.
 */
#include "game/ResGetEffect.h"

#include "engine/Object.h"

static const Registered<ResGetEffect> registered;

static constexpr int kPieces = 6, kPiecesWithBonus = 12;
static constexpr float kLife = 2;  // seconds

void ResGetEffect::SetResGetEffect(bool bAddResEffect) {
    // Each of the two emitters gets this limit.
    effGet1->maximum = effGet2->maximum = bAddResEffect ? kPiecesWithBonus : kPieces;
    objEffAdd->SetActive(bAddResEffect);
}

void ResGetEffect::OnStart() { StartRoutine(&ResGetEffect::DestroySec, kLife); }

void ResGetEffect::OnDisable() { object->Destroy(); }

Routine ResGetEffect::DestroySec(float seconds) {
    co_await Seconds{seconds};
    object->Destroy();
}
