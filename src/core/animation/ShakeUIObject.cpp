#include "core/animation/ShakeUIObject.h"

#include "battle/BattleManager.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Random.h"

template struct Registered<ShakeUIObject>;

constexpr float kStepSeconds = 0.01f;

void ShakeUIObject::ShakeUI() {
    const Ref<BattleManager> battle = BattleManager::instance();
    if (bShaked || !PublicFunc::instance()->IsBattleIng() || !battle || battle->bOpeningBattle ||
        battle->eGameState == EGameState::EGame_Destroy)
        return;
    StartRoutine(&ShakeUIObject::CoShake);
}

// What was hidden in the middle of it can shake again.
void ShakeUIObject::OnDisable() { bShaked = false; }

Routine ShakeUIObject::CoShake() {
    bShaked = true;
    const Vec3 origin = object->Position();
    for (float intensity = coef_shake_intensity; intensity > 0; intensity -= shake_decay) {
        object->SetPosition(origin + Random::InSphere(intensity));
        co_await Seconds{kStepSeconds};
    }
    bShaked = false;
}
