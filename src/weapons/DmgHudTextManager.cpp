#include "weapons/DmgHudTextManager.h"

template struct Registered<DmgHudTextManager>;

void DmgHudTextManager::RemoveAllHudText() {}
