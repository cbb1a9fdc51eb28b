/*
 * Moves the flashing eye to the place of a chosen resting eye and hides that one until AttackEnd
 * shows it again.
 */
#include "battle/controllers/MonsterEyeFlashController.h"

#include "engine/objects/Object.h"

template struct Registered<MonsterEyeFlashController>;
template struct Registered<MonsterLargeEyeFlashController>;

void MonsterEyeFlashController::DoAttack() {
    PartsController::DoAttack();
    if (arrObjTemp.empty()) return;
    AttackEnd();
    // Entry 0 is the flashing eye, so shooter index 0 stands for entry 1.
    Object& chosen = *arrObjTemp[rndShooterIdx + 1];
    chosen.SetActive(false);
    arrObjTemp[0]->SetLocalPosition(chosen.LocalPosition());
}

void MonsterEyeFlashController::AttackEnd() {
    for (size_t eye = 1; eye < arrObjTemp.size(); ++eye) arrObjTemp[eye]->SetActive(true);
}
