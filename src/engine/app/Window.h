// The window of the desktop or the phone's screen, with the renderer in it. Tests do without.
#pragma once

#include "engine/app/App.h"

class Window {
public:
    // Throws when there is no video at all.
    static void Open(const AppOptions& options);
    static void Hide();
    static void Close();
    static bool Opened();
    static void SetTitle(const std::string& title);
    static Vec2 Size();  // pixels
};
