#include "engine/basics/SteadyTime.h"

#include <ctime>

#ifdef CLOCK_BOOTTIME
static constexpr clockid_t kSinceBoot = CLOCK_BOOTTIME;
#else
static constexpr clockid_t kSinceBoot = CLOCK_MONOTONIC;  // where it counts sleep as well
#endif

static double Read(clockid_t clock) {
    std::timespec time{};
    clock_gettime(clock, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

double SteadyTime() {
    static const double boot = Read(CLOCK_REALTIME) - Read(kSinceBoot);
    return boot + Read(kSinceBoot);
}
