// Effects that are used again and again.
#pragma once

#include "core/MonoSingleton.h"

class EffectPoolManager : public MonoSingleton<EffectPoolManager> {
public:
    void RemoveAllEffect();
};
