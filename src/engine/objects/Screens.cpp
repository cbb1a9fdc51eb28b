/*
 * Keeps the list of loaded screens and a queue of requested changes. Load, LoadOnTop and Unload
 * only queue a request; Update moves each one on by a step, and Appear swaps the objects in World.
 * An unload is done at its first step, while a load first has to reach kReadyProgress.
 */
#include "engine/objects/Screens.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Log.h"
#include "engine/objects/World.h"
#include "engine/templates/Templates.h"

static constexpr float kReadyProgress = 0.9f;
static constexpr float kProgressOfFrame = 0.3f;

static struct {
    std::string active;
    std::vector<std::string> loaded;
    std::vector<Shared<ScreenLoad>> loads;
} screens;

const std::string& Screens::Active() { return screens.active; }

bool Screens::Loaded(const std::string& name) {
    return std::find(screens.loaded.begin(), screens.loaded.end(), name) != screens.loaded.end();
}

Shared<ScreenLoad> Screens::Load(const std::string& name) { return Begin(name, ScreenLoad::Change::Replace); }
Shared<ScreenLoad> Screens::LoadOnTop(const std::string& name) { return Begin(name, ScreenLoad::Change::Add); }
Shared<ScreenLoad> Screens::Unload(const std::string& name) { return Begin(name, ScreenLoad::Change::Remove); }

Shared<ScreenLoad> Screens::Begin(const std::string& name, ScreenLoad::Change change) {
    Shared<ScreenLoad> load = Make<ScreenLoad>();
    load->name = name;
    load->change = change;
    screens.loads.push_back(load);
    return load;
}

void Screens::Update() {
    // Handlers of what goes and comes may ask for further screens.
    const std::vector<Shared<ScreenLoad>> loads = screens.loads;
    for (const Shared<ScreenLoad>& load : loads) Advance(*load);
    std::erase_if(screens.loads, [](const Shared<ScreenLoad>& load) { return load->done; });
}

void Screens::Advance(ScreenLoad& load) {
    // A replacing screen earlier in the same round may have cancelled this one.
    if (load.done) return;
    if (load.change == ScreenLoad::Change::Remove) {
        std::erase(screens.loaded, load.name);
        World::RemoveScreen(load.name);
    } else if (load.progress < kReadyProgress) {
        // 0.3, 0.6, 0.9: ready at the third step. The minimum makes the exact comparison below
        // hold.
        load.progress = std::min(load.progress + kProgressOfFrame, kReadyProgress);
        if (load.progress == kReadyProgress) {
            try {
                // Tried while the old screens still stand, so that a failure costs nothing but
                // this request.
                Templates::Pattern("Screens/" + load.name);
            } catch (const std::exception& error) {
                Log::Error(error.what());
                load.done = true;
            }
        }
        // Even a screen that has just become ready waits for the next update, which leaves time to
        // set held.
        return;
    } else if (load.held) {
        return;
    } else {
        Appear(load);
    }
    load.progress = 1;
    load.done = true;
}

void Screens::Appear(const ScreenLoad& load) {
    if (load.change == ScreenLoad::Change::Replace) {
        // The list is emptied first, since handlers of the objects that go may ask what is loaded.
        // Kept objects have no screen name and stay.
        for (const std::string& name : std::exchange(screens.loaded, {})) World::RemoveScreen(name);
        for (const Shared<ScreenLoad>& other : screens.loads)  // What was to lie on them is not wanted any more.
            other->done |= other->change == ScreenLoad::Change::Add;
        Clock::SetScale(1);  // Whoever stopped the game's time has gone with the old screens.
        screens.active = load.name;
    }
    // Listed before its objects come, so that Loaded is already true for them. A screen loaded on
    // top twice is listed twice, and one Unload removes both entries.
    screens.loaded.push_back(load.name);
    World::AddScreen(Templates::Pattern("Screens/" + load.name), load.name);
}

void Screens::Reset() { screens = {}; }
