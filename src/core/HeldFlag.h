// A flag that is on as long as somebody holds it. Nobody can end it for another holder, and none is forgotten: a hold
// ends at the latest with the screen or the routine that keeps it.
#pragma once

#include <memory>

using HoldOfFlag = std::shared_ptr<void>;

class HeldFlag {
public:
    [[nodiscard]] HoldOfFlag Hold() {
        HoldOfFlag hold = held.lock();
        if (!hold) held = hold = std::make_shared<char>();
        return hold;
    }
    explicit operator bool() const { return !held.expired(); }

private:
    std::weak_ptr<void> held;
};
