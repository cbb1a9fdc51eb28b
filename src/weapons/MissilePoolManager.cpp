#include "weapons/MissilePoolManager.h"

static const Registered<MissilePoolManager> registered;

void MissilePoolManager::RemoveAllMissile() {}
