// What a player without a guild finds on the guild's screen. Its two buttons belong to the screen.
#pragma once

#include "engine/objects/Component.h"

class SubUIGuildLobby : public Component {
public:
    static constexpr bool kOnCanvas = true;

    // Nothing calls these at present.
    void Init() {}  // It has nothing to fill.
};
