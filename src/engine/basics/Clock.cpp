/*
 * Keeps game time, which moves only through BeginFrame and TakeFixedStep, beside a wall clock that
 * each thread may replace or set back. A frame starts with BeginFrame, then takes fixed steps
 * until TakeFixedStep returns false, and EndFixedSteps ends them. Between a taken step and that
 * end, Exact and Delta answer from the step counter instead of the sums of the frames.
 */
#include "engine/basics/Clock.h"

#include <cmath>
#include <ctime>

#include "engine/basics/Routine.h"
#include "engine/basics/SteadyTime.h"

namespace {

// Frames and steps add up in double precision; a hair of tolerance keeps 30 frames at 50 steps.
constexpr double kTolerance = 1e-7, kFrameTolerance = 1e-3;
// 719162 days lie between year 1 and 1970, each of 864000000000 ticks.
constexpr int64_t kTicksAt1970 = 621355968000000000;

struct {
    double running = 0, game = 0, delta = 0;
    int64_t steps = 0;
    bool inStep = false;
    float scale = 1;
    int frame = 0, usualFrames = 0;
} state;

// What the game's own thread has changed about the time of day. The local server goes by the true one.
struct Wall {
    std::function<double()> replaced;
    double setBack = 0;
};
thread_local Wall wall;

// Sums of 1/30 can end a hair below a whole number. Without the tolerance, 29.99999 would count as
// 29 frames, and the missing one would come a frame late.
int64_t UsualFramesUntil(double running) {
    return static_cast<int64_t>(running / Clock::kUsualFrame + kFrameTolerance);
}

Clock::Date FromCalendar(const std::tm& time) {
    return {time.tm_year + 1900, time.tm_mon + 1, time.tm_mday,    time.tm_hour,
            time.tm_min,         time.tm_sec,     time.tm_yday + 1};
}

}  // namespace

double Clock::Exact() { return state.inStep ? static_cast<double>(state.steps) * FixedStep::kLength : state.game; }
float Clock::Now() { return static_cast<float>(Exact()); }
float Clock::Delta() { return state.inStep ? FixedStep::kLength : static_cast<float>(state.delta); }
double Clock::Running() { return state.running; }
float Clock::Scale() { return state.scale; }
// Negative scales, and NaN, which fails the comparison, become 0.
void Clock::SetScale(float scale) { state.scale = scale > 0 ? scale : 0; }
int Clock::Frame() { return state.frame; }
int Clock::UsualFrames() { return state.usualFrames; }

double Clock::UnixExact() { return (wall.replaced ? wall.replaced() : SteadyTime()) - wall.setBack; }
int64_t Clock::Unix() { return static_cast<int64_t>(std::floor(UnixExact())); }

Clock::Earlier::Earlier(double seconds) { wall.setBack = seconds; }
Clock::Earlier::~Earlier() { wall.setBack = 0; }

int64_t Clock::Ticks() {
    // Seconds and fraction are scaled apart: today's seconds times 1e7 exceed the 2^53 up to which
    // a double holds every whole number.
    const double exact = UnixExact(), whole = std::floor(exact);
    return kTicksAt1970 + static_cast<int64_t>(whole) * 10000000 + static_cast<int64_t>((exact - whole) * 1e7);
}

Clock::Date Clock::Local() {
    const std::time_t now = Unix();
    std::tm time{};
    localtime_r(&now, &time);
    return FromCalendar(time);
}

Clock::Date Clock::Utc(int64_t unixSeconds) {
    const std::time_t then = unixSeconds;
    std::tm time{};
    gmtime_r(&then, &time);
    return FromCalendar(time);
}

void Clock::ReplaceWall(std::function<double()> unixSeconds) { wall.replaced = std::move(unixSeconds); }

void Clock::BeginFrame(double seconds) {
    ++state.frame;
    // The difference of two totals carries fractions over. Frames of 0.125 s are 3.75 usual ones,
    // so the totals 3, 7, 11, 15 give 3, 4, 4, 4.
    const int64_t before = UsualFramesUntil(state.running);
    state.running += seconds;
    state.usualFrames = static_cast<int>(UsualFramesUntil(state.running) - before);
    state.delta = seconds * state.scale;
    state.game += state.delta;
}

bool Clock::TakeFixedStep() {
    // A step is due once its end lies within game time. Scale 0 is tested by itself, as the
    // tolerance could still let one through.
    if (state.scale == 0 || static_cast<double>(state.steps + 1) * FixedStep::kLength > state.game + kTolerance)
        return false;
    ++state.steps;
    state.inStep = true;
    return true;
}

void Clock::EndFixedSteps() { state.inStep = false; }

void Clock::Reset() {
    // The scale returns to 1 with the rest. A replaced wall clock stays in place.
    state = {};
    wall.setBack = 0;
}
