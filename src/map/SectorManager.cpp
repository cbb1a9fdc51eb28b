#include "map/SectorManager.h"

static const Registered<SectorManager> registered;

void SectorManager::AllClearList() {}

int SectorManager::IsEventSectorObject() { return 0; }

int SectorManager::IsQuestSectorObject() { return 0; }

void SectorManager::ReqSectorRefreshUserDeath() {}
