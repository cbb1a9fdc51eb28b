// What src/missions offers by name, though nothing calls it at present.
#include "missions/EventManager.h"

void EventManager::CAverageDurability(float value) {
    ConditionCheck(ECondition::CheckPartsDurability, FloorToInt(value));
}
