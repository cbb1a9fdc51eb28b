// The numbers that rise from a hit.
#pragma once

#include "core/MonoSingleton.h"

class DmgHudTextManager : public MonoSingleton<DmgHudTextManager> {
public:
    void RemoveAllHudText();
};
