#include "engine/objects/Routines.h"

#include "engine/basics/Clock.h"
#include "engine/objects/Component.h"
#include "engine/objects/World.h"

enum class Wait { None, NextFrame, FixedStep, Seconds, FrameEnd };

struct RunningRoutine : std::enable_shared_from_this<RunningRoutine> {
    Component* owner = nullptr;
    Component::RoutineKey key{};
    RunningRoutine* next = nullptr;       // of the same owner
    std::vector<Routine::Handle> frames;  // those it waits for on top; each belongs to the one below it
    Wait wait = Wait::None;
    int frame = 0;  // in which it began to wait
    double until = 0;
    bool inMovement = false;  // waits for less than a usual frame
    int steps = 0;            // of its own that are under way
    bool stopped = false, ended = false;

    void Go();
    void WaitFor(Wait what) {
        wait = what;
        frame = Clock::Frame();
    }
    void Stop();
    void Unlink();
    ~RunningRoutine() { Free(); }

private:
    void Free();
    void Finish();
};

namespace {

constexpr double kTolerance = 1e-6;  // seconds

struct Call {
    Component* component;
    double time;
    int frame;
    std::function<void()> call;
};

std::vector<std::shared_ptr<RunningRoutine>> running;  // in the order in which they were started
std::vector<Call> calls;

// Goes on with all whose wait has ended. Those that start or wait anew meanwhile have their turn in the next round.
// False when there were none.
template <class Due>
bool Resume(const Due& due) {
    const size_t count = running.size();
    bool any = false;
    for (size_t i = 0; i < count; ++i) {
        const std::shared_ptr<RunningRoutine> routine = running[i];
        if (routine->ended || routine->stopped) continue;
        if (!due(*routine)) continue;
        routine->Go();
        any = true;
    }
    std::erase_if(running, [](const auto& routine) { return routine->ended; });
    return any;
}

// One at a time, since a call may cancel others. One made in this frame waits for the next at least.
void RunDelayedCalls() {
    if (Clock::Scale() == 0) return;
    const double now = Clock::Exact() + kTolerance;
    const int frame = Clock::Frame();
    while (true) {
        auto due = calls.end();
        for (auto each = calls.begin(); each != calls.end(); ++each)
            if (each->frame != frame && each->time <= now && (due == calls.end() || each->time < due->time)) due = each;
        if (due == calls.end()) return;
        const Call next = std::move(*due);
        calls.erase(due);
        World::Guard(next.component, next.call);
    }
}

}  // namespace

// One step: up to the next wait of the innermost, or through the end of as many as end now.
void RunningRoutine::Go() {
    const std::shared_ptr<RunningRoutine> alive = shared_from_this();
    wait = Wait::None;
    ++steps;
    while (!frames.empty()) {
        const Routine::Handle top = frames.back();
        if (top.promise().Orphaned())
            top.promise().failure = std::make_exception_ptr(MissingReference("a routine's own component has ended"));
        else top.resume();
        if (!top.done() && !top.promise().failure) break;
        if (frames.size() == 1) {
            const std::exception_ptr failure = top.promise().failure;
            if (failure) World::Guard(owner, [&] { std::rethrow_exception(failure); });
            ended = true;
            break;
        }
        frames.pop_back();
    }
    --steps;
    if (ended && !stopped) Finish();
    else if (stopped && !steps) Free();
}

void RunningRoutine::Finish() {
    Unlink();
    Free();
}

void RunningRoutine::Stop() {
    if (stopped || ended) return;
    stopped = true;
    Unlink();
    if (!steps) Free();  // else it finishes the step it is in
}

void RunningRoutine::Unlink() {
    for (RunningRoutine** link = &owner->routines; *link; link = &(*link)->next) {
        if (*link != this) continue;
        *link = next;
        return;
    }
}

void RunningRoutine::Free() {
    ended = true;
    if (frames.empty()) return;
    const Routine::Handle outermost = frames.front();
    frames.clear();
    outermost.destroy();
}

Routine& Routine::operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
}

Routine::~Routine() {
    if (handle) handle.destroy();
}

// The inner one runs at once up to its first wait; when it ends there, the outer one goes on without a wait.
bool Routine::await_suspend(Handle outer) {
    RunningRoutine& all = *outer.promise().running;
    handle.promise().running = &all;
    all.frames.push_back(handle);
    handle.resume();
    if (!handle.done()) return true;
    all.frames.pop_back();
    return false;
}

void Routine::await_resume() {
    if (handle && handle.promise().failure) std::rethrow_exception(handle.promise().failure);
}

bool RoutineHandle::Running() const {
    const auto routine = running.lock();
    return routine && !routine->ended && !routine->stopped;
}

void NextFrame::await_suspend(Routine::Handle waiting) const { waiting.promise().running->WaitFor(Wait::NextFrame); }
void FixedStep::await_suspend(Routine::Handle waiting) const { waiting.promise().running->WaitFor(Wait::FixedStep); }
void FrameEnd::await_suspend(Routine::Handle waiting) const { waiting.promise().running->WaitFor(Wait::FrameEnd); }

void Seconds::await_suspend(Routine::Handle waiting) const {
    RunningRoutine& routine = *waiting.promise().running;
    routine.WaitFor(Wait::Seconds);
    const double now = Clock::Exact(), endOfLastWait = routine.until;
    routine.inMovement = seconds < Clock::kUsualFrame;
    routine.until = now + (routine.inMovement ? Clock::kUsualFrame : seconds);
    // A step begins when the one before it was due, not when a late frame came to it.
    if (routine.inMovement && endOfLastWait <= now && endOfLastWait > now - Clock::Delta() + kTolerance)
        routine.until = endOfLastWait + Clock::kUsualFrame;
}

RoutineHandle Component::Start(const RoutineKey& key, Routine routine) {
    const Routine::Handle handle = routine.Release();
    if (!handle) return {};
    const auto started = std::make_shared<RunningRoutine>();
    started->frames.push_back(handle);
    if (!ObjectShown()) return {};
    started->owner = this;
    started->key = key;
    started->next = std::exchange(routines, started.get());
    handle.promise().running = started.get();
    running.push_back(started);
    started->Go();
    return RoutineHandle(started);
}

void Component::Stop(const RoutineKey& key) {
    for (RunningRoutine *each = routines, *next; each; each = next) {
        next = each->next;
        if (each->key == key) each->Stop();
    }
}

bool Component::Runs(const RoutineKey& key) const {
    for (const RunningRoutine* each = routines; each; each = each->next)
        if (each->key == key) return true;
    return false;
}

void Component::StopAllRoutines() { Routines::StopAllOf(*this); }

void Component::CallLater(float seconds, std::function<void()> call) {
    if (Ended()) return;
    calls.push_back({this, Clock::Exact() + seconds, Clock::Frame(), std::move(call)});
    hasCalls = true;
}

void Component::CancelCalls() { Routines::ForgetCallsOf(*this); }

void Routines::AfterFixedStep() {
    Resume([](const RunningRoutine& each) { return each.wait == Wait::FixedStep; });
}

void Routines::AfterFrame() {
    const int frame = Clock::Frame();
    const double now = Clock::Exact() + kTolerance;
    const bool still = Clock::Scale() == 0;
    Resume([=](const RunningRoutine& each) {
        if (each.frame == frame) return false;
        return each.wait == Wait::NextFrame || (each.wait == Wait::Seconds && !still && each.until <= now);
    });
    const auto missedStep = [=](const RunningRoutine& each) {
        return each.wait == Wait::Seconds && each.inMovement && !still && each.until <= now;
    };
    while (Resume(missedStep)) {
    }
    RunDelayedCalls();
}

void Routines::AtFrameEnd() {
    Resume([](const RunningRoutine& each) { return each.wait == Wait::FrameEnd; });
}

void Routines::StopAllOf(Component& component) {
    while (component.routines) component.routines->Stop();
}

void Routines::ForgetCallsOf(Component& component) {
    if (!std::exchange(component.hasCalls, false)) return;
    std::erase_if(calls, [&](const Call& each) { return each.component == &component; });
}

void Routines::Clear() {
    for (const auto& routine : std::vector(running)) routine->Stop();
    running.clear();
    calls.clear();
}
