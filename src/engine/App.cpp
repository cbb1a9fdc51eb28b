/*
 * Runs the program's life: Open, then Frame again and again, then Close, each calling the other
 * engine modules in a fixed order. The options and the quit flag share one static record; Quit
 * only sets the flag, and whoever calls Frame has to ask Quitting.
 */
#include "engine/App.h"

#include "engine/ClipPlayer.h"
#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Layout.h"
#include "engine/Particles.h"
#include "engine/Platform.h"
#include "engine/Renderer.h"
#include "engine/Routines.h"
#include "engine/Screens.h"
#include "engine/Window.h"
#include "engine/World.h"

namespace {

struct {
    AppOptions options;
    bool quitting = false;
} app;

}  // namespace

void App::Open(const AppOptions& options) {
    // Replacing the whole record also sets quitting back to false.
    app = {options};
    Clock::Reset();
    if (!options.headless) Window::Open(options);
}

void App::Frame(double seconds) {
    Screens::Update();
    Clock::BeginFrame(seconds);
    Input::Dispatch();
    Platform::Update(static_cast<float>(seconds));
    // A frame may hold no fixed step or several.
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
    Renderer::Draw();
    Routines::AtFrameEnd();
    World::EndFrame();
    Input::EndFrame();
}

void App::Close() {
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

Vec2 App::WindowSize() {
    // Without a window the size from the options stands in.
    return Window::Opened() ? Window::Size() : Vec2(app.options.width, app.options.height);
}

bool App::HasWindow() { return Window::Opened(); }
