// Messages that the game's server pushes to the phone. The desk gets a token, and no messages.
#pragma once

#include <string>

#include "engine/services/Service.h"

class Push : public Service<Push> {
public:
    // Both are called on the main thread: with each new token of this device, and when a message came.
    virtual void Start(std::function<void(const std::string& token)> onToken, std::function<void()> onMessage) = 0;

    static std::unique_ptr<Push> Make();
};

class DeskPush : public Push {
public:
    void Start(std::function<void(const std::string& token)> onToken, std::function<void()> onMessage) override;
};
