// Notices when a player comes back to a game that lay idle for long, and asks whether the session still counts.
#pragma once

#include "engine/objects/Component.h"

class SesCheckManager : public Component {
public:
    void OnFrame() override;

private:
    int64_t checkTime = 0;  // the last touch, in ticks of the wall clock
};
