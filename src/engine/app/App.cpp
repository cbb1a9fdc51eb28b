#include "engine/app/App.h"

#include <chrono>
#include <thread>

#include <SDL.h>

#include "engine/app/BackgroundTask.h"
#include "engine/app/Device.h"
#include "engine/app/Platform.h"
#include "engine/app/Window.h"
#include "engine/basics/Clock.h"
#include "engine/basics/SteadyTime.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/Renderer.h"
#include "engine/media/Audio.h"
#include "engine/objects/Routines.h"
#include "engine/objects/Screens.h"
#include "engine/objects/World.h"
#include "engine/templates/ClipPlayer.h"
#include "engine/widgets/Input.h"
#include "engine/widgets/Layout.h"
#include "engine/widgets/Widgets.h"

namespace {

// After a longer stop the game goes on where it was, instead of running all the steps that it missed.
constexpr double kLongestFrame = 0.25;
constexpr int kPausedSleep = 100;  // milliseconds between looks at the window while the game is in the background
// How long a closed game waits for the next of its tasks to end, and for all of them.
constexpr std::chrono::seconds kLongestTask{10}, kLongestFinish{60};

using WallClock = std::chrono::steady_clock;

struct {
    AppOptions options;
    bool quitting = false, paused = false;
    WallClock::time_point due;  // the next frame
} app;

void FollowWindow(const SDL_WindowEvent& event) {
    if (event.event == SDL_WINDOWEVENT_MINIMIZED) App::Pause(true);
    else if (event.event == SDL_WINDOWEVENT_RESTORED) App::Pause(false);
}

void TakeEvents() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
            case SDL_QUIT: App::Quit(); break;
            case SDL_APP_WILLENTERBACKGROUND: App::Pause(true); break;
            case SDL_APP_DIDENTERFOREGROUND: App::Pause(false); break;
            case SDL_WINDOWEVENT: FollowWindow(event.window); [[fallthrough]];
            default: Input::FeedEvent(event);
        }
    }
}

}  // namespace

void App::Open(const AppOptions& options) {
    app = {options};
    app.due = WallClock::now();
    Clock::Reset();
    if (!options.headless) Window::Open(options);
}

void App::Frame(double seconds) {
    if (TimeIsHeld()) PassTime(seconds);
    Clock::BeginFrame(seconds);
    Screens::Update();  // Within the frame, so that no reply to a new screen's request comes in it.
    if (Window::Opened()) TakeEvents();
    Input::Dispatch();
    Platform::Update(static_cast<float>(seconds));
    while (Clock::TakeFixedStep()) {
        World::FixedStep();
        Clips::FixedStep();
        ParticleSystems::FixedStep();
        Routines::AfterFixedStep();
    }
    Clock::EndFixedSteps();
    World::Frame();
    Routines::AfterFrame();
    World::LateFrame();
    Layout::Update();
    if (!app.paused) Renderer::Draw();  // Phones don't let a game draw in the background.
    Routines::AtFrameEnd();
    World::EndFrame();
    Input::EndFrame();
}

void App::TimedFrame() {
    std::this_thread::sleep_until(app.due);
    const std::chrono::duration<double> late = WallClock::now() - app.due;
    // Small delays even out by themselves; what is missed beyond a frame is made up for in this one.
    const double seconds = 1.0 / app.options.framesPerSecond;
    const double caughtUp = late.count() > seconds ? late.count() : 0;
    app.due += std::chrono::duration_cast<WallClock::duration>(std::chrono::duration<double>(seconds + caughtUp));
    Frame(std::min(seconds + caughtUp, kLongestFrame));
}

void App::Run() {
    while (!app.quitting) {
        if (app.paused && !BackgroundTask::AnyRuns()) Rest();
        else TimedFrame();
    }
}

void App::Rest() {
    SDL_Delay(kPausedSleep);
    TakeEvents();
    app.due = WallClock::now();
}

void App::FinishTasks() {
    InputField::LeaveFocused();  // Its text may be an order, too.
    Window::Hide();
    Pause(true);
    app.quitting = false;
    const WallClock::time_point start = WallClock::now();
    const auto mayGoOn = [start] {
        const WallClock::time_point next = std::max(start, BackgroundTask::LastEnd()) + kLongestTask;
        return !app.quitting && WallClock::now() < std::min(next, start + kLongestFinish);
    };
    while (BackgroundTask::AnyRuns() && mayGoOn()) TimedFrame();
}

void App::Close() {
    InputField::LeaveFocused();  // while those who want its text are still there
    World::Quit();
    World::Clear();
    Screens::Reset();
    Clips::Clear();
    ParticleSystems::Clear();
    Input::Reset();
    Platform::Close();
    Window::Close();
}

void App::Quit() { app.quitting = true; }

bool App::Quitting() { return app.quitting; }

void App::Pause(bool paused) {
    if (std::exchange(app.paused, paused) == paused) return;
    if (paused) Input::LetGo();
    Audio::Suspend(paused);
    World::Pause(paused);
}

Vec2 App::WindowSize() { return Window::Opened() ? Window::Size() : Vec2(app.options.width, app.options.height); }

int App::FrameRate() { return app.options.framesPerSecond; }

void App::SetFrameRate(int framesPerSecond) { app.options.framesPerSecond = std::max(framesPerSecond, 1); }

bool App::HasWindow() { return Window::Opened(); }

bool App::Offscreen() { return Window::Opened() && !Device::HasPlayer(); }
