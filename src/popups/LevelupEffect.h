// A part was built or upgraded: the old and the new level, until the player taps.
#pragma once

#include "engine/Component.h"

class LevelupEffect : public Component {
public:
    // Called at the end of its two clips.
    void EndOpenAnimation();
    void EndCloseAnimation();
};
