#include "weapons/EffectPoolManager.h"

template struct Registered<EffectPoolManager>;

void EffectPoolManager::RemoveAllEffect() {}
