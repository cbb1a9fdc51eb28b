#include "engine/App.h"

#include "engine/Clock.h"
#include "engine/Particles.h"
#include "engine/Renderer.h"
#include "engine/Routines.h"
#include "engine/Window.h"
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
    if (!options.headless) Window::Open(options);
}

void App::Frame(double seconds) {
    Clock::BeginFrame(seconds);
    while (Clock::TakeFixedStep()) {
        World::FixedStep();
        ParticleSystems::FixedStep();
        Routines::AfterFixedStep();
    }
    Clock::EndFixedSteps();
    World::Frame();
    Routines::AfterFrame();
    World::LateFrame();
    Renderer::Draw();
    Routines::AtFrameEnd();
    World::EndFrame();
}

void App::Close() {
    World::Clear();
    ParticleSystems::Clear();
    Window::Close();
}

Vec2 App::WindowSize() {
    return Window::Opened() ? Window::Size() : Vec2(app.options.width, app.options.height);
}

bool App::HasWindow() { return Window::Opened(); }
