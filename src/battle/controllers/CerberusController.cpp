/*
 * Turns three turrets in one pass, pairing the first with target 0, the second with target 1 and
 * the third with target 2.
 */
#include "battle/controllers/CerberusController.h"

#include "engine/objects/Object.h"

template struct Registered<CerberusController>;

bool CerberusController::GetRotateWeapone(bool) {
    for (size_t head = 0; const Ref<Object>& turret : {objWeapone, objWeapone2, objWeapone3}) {
        // A head past the end of the target list gets null, as does one whose entry is empty.
        WeaponeRotate(*turret, head < arrTargetParts.size() ? arrTargetParts[head] : nullptr);
        ++head;
    }
    return false;
}

bool CerberusController::WeaponeRotate(Object& turret, Ref<PartsController> target) {
    return TurnTurret(turret, target ? target->object : nullptr);
}
