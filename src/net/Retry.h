// How somebody gets on who can't do without an answer. When it fails, there is always a message, and no new login.
#pragma once

#include <functional>

struct Retry {
    std::function<void()> again = {};  // what OK does on the message
    bool byCaller = false;             // The one who asked offers to do so again.

    explicit operator bool() const { return again || byCaller; }
};
