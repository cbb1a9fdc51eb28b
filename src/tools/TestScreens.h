// What lets a test screen be the first screen of the program.
#pragma once

#include "engine/objects/Object.h"

// Brings the managers that the game's own start would have made. It must come first in its screen.
class TestScreenManagers : public Component {
public:
    void OnCreate() override;
};

// For test buttons that need a session: the game starts as usual, and they lie over its game screen.
class TestScreenOverGame : public Component {
public:
    Ref<Object> objButtons;

    void OnStart() override;
    void OnFrame() override;
    FIELDS(objButtons)
};
