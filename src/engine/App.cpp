#include "engine/App.h"

#include "engine/Clock.h"
#include "engine/Routines.h"
#include "engine/World.h"

namespace {

struct {
    AppOptions options;
    bool quitting = false;
} app;

}  // namespace

void App::Open(const AppOptions& options) {
    app = {options};
    Clock::Reset();
}

void App::Frame(double seconds) {
    Clock::BeginFrame(seconds);
    while (Clock::TakeFixedStep()) {
        World::FixedStep();
        Routines::AfterFixedStep();
    }
    Clock::EndFixedSteps();
    World::Frame();
    Routines::AfterFrame();
    World::LateFrame();
    Routines::AtFrameEnd();
    World::EndFrame();
}

void App::Close() { World::Clear(); }

Vec2 App::WindowSize() { return Vec2(app.options.width, app.options.height); }
