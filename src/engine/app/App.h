// The main loop. A frame: input and its events, finished downloads, the fixed steps that are due (components, then
// clips and particles, then routines that wait for a step), OnFrame, routines that wait for a frame or for seconds,
// OnLateFrame, layout, drawing, routines that wait for the frame's end, destruction.
#pragma once

#include <string>

#include "engine/basics/Geometry.h"

struct AppOptions {
    std::string title;
    int width = 1280, height = 720;
    bool headless = false;   // no window and no drawing at all, as in most tests
    bool offscreen = false;  // draws without a display
    bool fullscreen = false;
    int framesPerSecond = 30;
};

class App {
public:
    static void Open(const AppOptions& options);
    // Frames until the game quits; each lasts its share of a second.
    static void Run();
    // One frame of a given length at once, for tests and tours.
    static void Frame(double seconds = 1.0 / 30);
    // One frame at the pace of real time.
    static void TimedFrame();
    // For who waits without frames: a moment passes, and the window still answers.
    static void Rest();
    // Between the last frame that the player sees and Close: the window goes at once, and what is still under way
    // (BackgroundTask.h) has some seconds to end. Whoever wants the game to quit a second time ends them.
    static void FinishTasks();
    static void Close();

    static void Quit();
    static bool Quitting();
    static void Pause(bool paused);

    static Vec2 WindowSize();  // pixels
    static int FrameRate();
    static void SetFrameRate(int framesPerSecond);
    static bool HasWindow();
    static bool Offscreen();  // draws, but nobody watches
};
