// The game's time. It advances by frames and fixed steps, never by itself, so that a test runs a whole battle in a
// moment and the same way every time.
#pragma once

#include <cstdint>
#include <functional>

class Clock {
public:
    // Seconds of game time since the start; stands still at scale 0. Within fixed steps it is the step's own time.
    static float Now();
    static double Exact();  // the same, fine enough to add up
    // Length of the present frame, or of the fixed step within fixed steps, in game seconds.
    static float Delta();
    // Seconds since the start, whatever the scale.
    static double Running();
    // 0 stops fixed steps, waits in seconds, delayed calls, clips and particles; frames and input go on.
    static float Scale();
    static void SetScale(float scale);
    static int Frame();
    // How many frames of the usual length have ended with this one: 1 at 30 frames a second, 3 or 4 at 8, 0 or 1 at 60.
    // What moves on by an amount per frame takes so many steps, and is as fast on every machine.
    static constexpr double kUsualFrame = 1.0 / 30;  // seconds
    static int UsualFrames();

    // Wall time: whole seconds since 1970 (UTC), the same with fractions, and hundred-nanosecond ticks from year 1. It
    // counts on steadily when somebody sets the device's clock.
    static int64_t Unix();
    static double UnixExact();
    static int64_t Ticks();
    // For what happened a while ago: as long as it lives, the wall clock tells that time.
    class Earlier {
    public:
        explicit Earlier(double seconds);
        ~Earlier();
    };
    // The local calendar.
    struct Date {
        int year, month, day, hour, minute, second, dayOfYear;
    };
    static Date Local();
    static Date Utc(int64_t unixSeconds);

    // Tests set the wall clock; an empty function gives the real one back.
    static void ReplaceWall(std::function<double()> unixSeconds);

private:
    friend class App;
    static void BeginFrame(double seconds);
    static bool TakeFixedStep();  // true while a fixed step is due in this frame; makes it the present time
    static void EndFixedSteps();
    static void Reset();
};
