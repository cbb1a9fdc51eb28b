// The editor in which developers lay out the ships of others.
#pragma once

class ShipMakerManager {
public:
    inline static bool bRunning = false;  // parts neither play clips nor change their tint meanwhile
};
