#include "weapons/MissilePoolManager.h"

template struct Registered<MissilePoolManager>;

void MissilePoolManager::RemoveAllMissile() {}
