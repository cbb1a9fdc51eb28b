// The amounts that float over parts on the home screen.
#pragma once

#include "core/MonoSingleton.h"

class HudTextManager : public MonoSingleton<HudTextManager> {
public:
    OptionalRef<Object> objTexts;  // holds all of them
    void SetVisibleHuds(bool visible);
    FIELDS(objTexts)
};
