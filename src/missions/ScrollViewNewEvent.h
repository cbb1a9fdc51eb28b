// A reward on one of Kiv's pages.
#pragma once

#include "engine/objects/Component.h"

class ScrollViewNewEvent : public Component {
public:
    void SetLvupItem(int /*id_lut_levelup*/, bool /*haveReward*/, int /*state*/) {}
};
