// Routines: work that goes on over frames and fixed steps, written as one function that waits.
//
//     Routine NoticePopup::CoFade(float seconds) {      // parameters by value: the frame outlives the call
//         for (float t = 0; t < seconds; t += FixedStep::kLength) {
//             group->alpha = 1 - t / seconds;
//             co_await FixedStep{};
//         }
//     }
//
// To wait for a condition, ask once a frame: `while (!load->Done()) co_await NextFrame{};`
//
// Name what an awaited routine needs before the `co_await`. GCC 12 frees twice what lambdas, braced structs and "?:"
// hold inside such an expression; a test looks for them.
//
// A component starts and stops its routines (Component.h). A started routine runs at once up to its first wait. It ends
// when its object is hidden or destroyed; stopped from inside its own step, it finishes that step.
#pragma once

#include <coroutine>
#include <exception>
#include <memory>
#include <utility>

#include "engine/basics/Ref.h"

class Component;
struct RunningRoutine;  // Routines.cpp: one started routine with those it waits for

class [[nodiscard]] Routine {
public:
    struct promise_type {
        RunningRoutine* running = nullptr;
        std::exception_ptr failure;
        // Whose work it is. Another component may run it, but nobody goes on with it once its own has ended.
        LifeMark self;
        bool hasSelf = false;

        promise_type() = default;
        template <class Self, class... Parameters>
        requires std::is_base_of_v<Living, std::remove_reference_t<Self>>
        explicit promise_type(Self& self, const Parameters&...) : self(&self), hasSelf(true) {}
        bool Orphaned() const { return hasSelf && !self.Alive(); }

        Routine get_return_object() { return Routine(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }
    };
    using Handle = std::coroutine_handle<promise_type>;

    Routine() = default;
    explicit Routine(Handle handle) : handle(handle) {}
    Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Routine& operator=(Routine&& other) noexcept;
    ~Routine();

    // Awaited by another routine: runs as part of it, and an exception goes on to the one that waits.
    bool await_ready() const noexcept { return !handle; }
    bool await_suspend(Handle outer);
    void await_resume();

    Handle Release() { return std::exchange(handle, {}); }

private:
    Handle handle;
};

// A started routine.
class RoutineHandle {
public:
    RoutineHandle() = default;
    explicit RoutineHandle(std::weak_ptr<RunningRoutine> running) : running(std::move(running)) {}
    bool Running() const;

private:
    std::weak_ptr<RunningRoutine> running;
};

// What a routine can wait for.
struct NextFrame {
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting) const;
    void await_resume() const noexcept {}
};

struct FixedStep {
    static constexpr float kLength = 0.02f;  // seconds; many movements are amounts per step
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting) const;
    void await_resume() const noexcept {}
};

// Game seconds; they stand still at time scale 0. Less than a usual frame lasts one, whatever the frame rate: loops of
// such waits move something a step at a time, and a slow machine makes up for the steps that it missed.
struct Seconds {
    float seconds;
    explicit Seconds(float seconds) : seconds(seconds) {}
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting) const;
    void await_resume() const noexcept {}
};

// After layout and drawing of this frame.
struct FrameEnd {
    bool await_ready() const noexcept { return false; }
    void await_suspend(Routine::Handle waiting) const;
    void await_resume() const noexcept {}
};
