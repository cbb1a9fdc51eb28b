// What the main loop owes the platform modules.
#pragma once

class Platform {
public:
    // At the start of each frame, after input: downloads are handed over, sounds go on, services report.
    static void Update(float frameSeconds);
    // When the game ends: last requests leave, the sound device closes.
    static void Close();
};
