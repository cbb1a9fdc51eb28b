/*
 * Gives the time as the date of boot plus the seconds since boot, or as a fixed date while time is
 * held; secondsPassed is added in both cases.
 */
#include "engine/basics/SteadyTime.h"

#include <atomic>
#include <ctime>

#ifdef CLOCK_BOOTTIME
static constexpr clockid_t kSinceBoot = CLOCK_BOOTTIME;
#else
static constexpr clockid_t kSinceBoot = CLOCK_MONOTONIC;  // where it counts sleep as well
#endif

static constexpr double kHeldStart = 1'781'092'800;  // noon of 10 June 2026, a Wednesday and no holiday

static std::atomic<bool> timeIsHeld = false;
static std::atomic<double> secondsPassed = 0;

static double Read(clockid_t clock) {
    std::timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

double SteadyTime() {
    if (timeIsHeld) return kHeldStart + secondsPassed;
    // Worked out once, at the first call while time is not held.
    static const double boot = Read(CLOCK_REALTIME) - Read(kSinceBoot);
    return boot + Read(kSinceBoot) + secondsPassed;
}

void PassTime(double seconds) { secondsPassed += seconds; }

void HoldTime(bool held) {
    timeIsHeld = held;
    // Starts from zero both ways, so letting go also drops what PassTime added.
    secondsPassed = 0;
}

bool TimeIsHeld() { return timeIsHeld; }
