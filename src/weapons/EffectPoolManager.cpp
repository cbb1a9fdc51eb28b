#include "weapons/EffectPoolManager.h"

static const Registered<EffectPoolManager> registered;

void EffectPoolManager::RemoveAllEffect() {}
