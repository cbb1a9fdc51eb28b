#include "missions/EventManager.h"

static const Registered<EventManager> registered;

int EventManager::GetLutEventId(int) { return 0; }
