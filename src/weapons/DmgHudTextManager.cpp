#include "weapons/DmgHudTextManager.h"

static const Registered<DmgHudTextManager> registered;

void DmgHudTextManager::RemoveAllHudText() {}
