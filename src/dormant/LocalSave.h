// The step of the tutorial as it is kept on this device.
#pragma once

#include "engine/storage/Preferences.h"

struct LocalSave {
    static constexpr const char* STR_TUTORIAL_STEP = "TUTORIAL_STEP";
    inline static int TUTORIAL_STEP = 0;  // as it was read last
    static int GetTutorialStep() { return TUTORIAL_STEP = Preferences::GetInt(STR_TUTORIAL_STEP, -1); }
};
