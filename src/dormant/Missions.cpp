// What src/missions offers by name, though nothing calls it at present.
#include "missions/EventManager.h"

void EventManager::CAverageDurability(float value) {
    ConditionCheck(CONDITION_TYPE::CHECK_PARTS_DURABILITY, FloorToInt(value));
}
