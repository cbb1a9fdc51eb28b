// Missiles that are used again and again.
#pragma once

#include "core/MonoSingleton.h"

class MissilePoolManager : public MonoSingleton<MissilePoolManager> {
public:
    void RemoveAllMissile();
};
