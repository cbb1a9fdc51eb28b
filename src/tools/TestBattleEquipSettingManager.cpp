/*
 * Turns the chosen kind and level of part into the path that ResManager gives.
 */
#include "tools/TestBattleEquipSettingManager.h"

#include "resources/ResManager.h"

template struct Registered<TestBattleEquipSettingManager>;

std::string TestBattleEquipSettingManager::GetPartsPath() const {
    return ResManager::instance()->GetPartsPath(ePartsKind, partsLevel);
}
