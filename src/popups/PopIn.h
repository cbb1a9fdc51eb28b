// Brings a small window up with a quick swell, also while the game stands still: questions are asked in its pauses.
#pragma once

#include "engine/objects/Component.h"

class PopIn : public Component {
public:
    static constexpr bool kOnCanvas = true;
    void OnEnable() override;
    void OnFrame() override;

private:
    double since = 0;
    bool done = false;
};
