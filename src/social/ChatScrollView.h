// The messages of the chat window.
#pragma once

#include "engine/objects/Component.h"

class ChatScrollView : public Component {
public:
    // The player has flown to another sector, which has a channel of its own.
    void EnterSectorChat() {}
};
