/*
 * Shakes an object by random offsets that shrink step by step. ShakeUI starts the routine, and
 * bShaked tells OnDisable whether originPosition has to be restored.
 */
#include "core/animation/ShakeUIObject.h"

#include "battle/BattleManager.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Random.h"

template struct Registered<ShakeUIObject>;

constexpr float kStepSeconds = 0.01f;

void ShakeUIObject::ShakeUI() {
    const Ref<BattleManager> battle = BattleManager::instance();
    // A second shake during the first would take a shifted place for its origin.
    if (bShaked || !PublicFunc::instance()->IsBattleIng() || !battle || battle->bOpeningBattle ||
        battle->eGameState == EGameState::EGame_Destroy)
        return;
    StartRoutine(&ShakeUIObject::CoShake);
}

// What was hidden in the middle of it lies at its place again, and can shake again.
void ShakeUIObject::OnDisable() {
    if (std::exchange(bShaked, false)) object->SetPosition(originPosition);
}

Routine ShakeUIObject::CoShake() {
    bShaked = true;
    originPosition = object->Position();
    // Ends only if shake_decay is above 0.
    for (float intensity = coef_shake_intensity; intensity > 0; intensity -= shake_decay) {
        object->SetPosition(originPosition + Random::InSphere(intensity));
        co_await Seconds{kStepSeconds};
    }
    bShaked = false;
}
