#include "engine/objects/World.h"

#include "engine/basics/Format.h"
#include "engine/basics/Log.h"
#include "engine/objects/Rect.h"
#include "engine/objects/Routines.h"
#include "engine/objects/Screens.h"

namespace {

// The shown components that take one kind of step, in the order in which they appeared.
class StepList {
public:
    void Add(Component& component, uint32_t& place) {
        members.push_back(&component);
        place = static_cast<uint32_t>(members.size());
    }
    void Remove(uint32_t& place) {
        members[place - 1] = nullptr;
        ++gaps;
        place = 0;
    }
    // Those that appear meanwhile have their turn in the next round.
    template <class Place>
    void Run(void (Component::*step)(), const Place& placeOf) {
        if (gaps > members.size() / 4) Close(placeOf);
        const size_t count = members.size();
        for (size_t i = 0; i < count; ++i)
            if (Component* component = members[i]) World::Guard(component, [=] { (component->*step)(); });
    }
    void Clear() { members.clear(), gaps = 0; }

private:
    template <class Place>
    void Close(const Place& placeOf) {
        std::erase(members, nullptr);
        for (size_t i = 0; i < members.size(); ++i) placeOf(*members[i]) = static_cast<uint32_t>(i + 1);
        gaps = 0;
    }
    std::vector<Component*> members;
    size_t gaps = 0;
};

enum Step { Fixed, EachFrame, Late };

// Handlers that always make new objects when theirs go are left alone after so many.
constexpr int kMostRounds = 10;

struct {
    std::vector<std::unique_ptr<Object>> owned;
    std::vector<Object*> roots;  // the same, for searches
    std::unordered_map<const Object*, std::string> screens;
    std::vector<const Object*> ending;  // whose components hear of their end just now
    std::vector<std::unique_ptr<Object>> ended;
    std::vector<Ref<Object>> deaths;  // at the end of this frame
    std::vector<Component*> starting;
    StepList steps[3];
} world;

template <class Visit>
void ForAll(const Object& object, const Visit& visit) {
    visit(object);
    for (const auto& child : object.RawChildren()) ForAll(*child, visit);
}

std::vector<Component*> AllComponents(const Object& object) {
    std::vector<Component*> all;
    ForAll(object, [&](const Object& each) {
        for (const auto& component : each.RawComponents()) all.push_back(component.get());
    });
    return all;
}

std::vector<Component*> AllComponents() {
    std::vector<Component*> all;
    for (const Object* root : world.roots)
        for (Component* component : AllComponents(*root)) all.push_back(component);
    return all;
}

}  // namespace

const std::vector<Object*>& WorldRoots() { return world.roots; }

static int exceptionsCaught = 0;

int World::ExceptionsCaught() { return exceptionsCaught; }

void World::Report(const Component* component, const char* what) {
    ++exceptionsCaught;
    if (!component) Log::Error(what);
    else Log::Error(component->Kind().name, " (", component->object ? component->object->name : "", "): ", what);
}

// OnStart of all that were shown since the last step, and of those that appear through it.
void World::Start() {
    for (size_t i = 0; i < world.starting.size(); ++i) {
        Component* component = world.starting[i];
        if (component->started || !component->isShown) continue;
        component->started = true;
        Guard(component, [=] { component->OnStart(); });
    }
    world.starting.clear();
}

void World::FixedStep() {
    Start();
    world.steps[Fixed].Run(&Component::OnFixedStep,
                           [](Component& each) -> uint32_t& { return each.stepPlaces[Fixed]; });
}

void World::Frame() {
    Start();
    world.steps[EachFrame].Run(&Component::OnFrame,
                               [](Component& each) -> uint32_t& { return each.stepPlaces[EachFrame]; });
}

void World::LateFrame() {
    Start();
    world.steps[Late].Run(&Component::OnLateFrame, [](Component& each) -> uint32_t& { return each.stepPlaces[Late]; });
}

void World::EndFrame() {
    for (size_t i = 0; i < world.deaths.size(); ++i)  // handlers may add further ones
        if (const Ref<Object> due = world.deaths[i]) due->DestroyNow();
    world.deaths.clear();
    std::erase_if(world.starting, [](const Component* component) { return component->Ended(); });
    // Freeing may end further ones, through what closures held.
    while (!world.ended.empty()) std::vector<std::unique_ptr<Object>>().swap(world.ended);
}

void World::Pause(bool paused) {
    for (Component* component : AllComponents())
        if (component->isShown) Guard(component, [=] { component->OnPause(paused); });
}

void World::Quit() {
    for (Component* component : AllComponents())
        if (component->created && !component->Ended()) Guard(component, [=] { component->OnQuit(); });
}

void World::Clear() {
    for (int round = 0; round < kMostRounds && !world.roots.empty(); ++round)
        for (Object* root : std::vector(world.roots)) DestroyNow(*root);
    world.deaths.clear();
    world.starting.clear();
    for (StepList& list : world.steps) list.Clear();
    Routines::Clear();
    EndFrame();
}

// Once its object is shown for the first time.
void World::Create(Component& component) {
    if (component.created || component.Ended() || !component.ObjectShown()) return;
    component.created = true;
    Guard(&component, [&] { component.OnCreate(); });
}

// Takes a component to the state that follows from its object's being shown: created, enabled or disabled.
void World::Settle(Component& component) {
    if (component.Ended()) return;
    Create(component);
    const bool shown = component.Shown();
    if (!component.Ended() && !component.ObjectShown()) Routines::StopAllOf(component);
    if (shown == component.isShown || component.Ended()) return;
    component.isShown = shown;
    const ComponentKind& kind = component.Kind();
    const bool takes[] = {kind.takesFixedSteps, kind.takesFrames, kind.takesLateFrames};
    for (int step = 0; step < 3; ++step) {
        if (!takes[step]) continue;
        if (shown) world.steps[step].Add(component, component.stepPlaces[step]);
        else world.steps[step].Remove(component.stepPlaces[step]);
    }
    if (shown && !component.started) world.starting.push_back(&component);
    Guard(&component, [&] { shown ? component.OnEnable() : component.OnDisable(); });
}

void World::ShownChanged(Object& object) {
    std::vector<Component*> changed;
    const auto spread = [&](const auto& self, Object& each, bool parentShown) -> void {
        const bool shown = parentShown && each.active && !each.asleep;
        if (shown == each.shown) return;
        each.shown = shown;
        for (const auto& component : each.components) changed.push_back(component.get());
        for (const auto& child : each.children) self(self, *child, shown);
    };
    const bool rooted = !object.parent && world.screens.contains(&object);
    spread(spread, object, object.parent ? object.parent->shown : rooted);
    // All are created before the first is enabled: they may lean on each other.
    for (Component* component : changed) Create(*component);
    for (Component* component : changed) Settle(*component);
}

void World::Destroy(Object& object) { world.deaths.push_back(&object); }

void World::DestroyNow(Object& object) {
    if (object.asleep || object.Ended()) return;
    object.asleep = true;
    ShownChanged(object);
    world.ending.push_back(&object);
    for (bool told = true; std::exchange(told, false);)  // handlers may bring further objects in
        for (Component* component : AllComponents(object)) {
            if (component->Ended()) continue;
            Settle(*component);  // its turn may not have come when a handler of another ended this object
            if (!std::exchange(component->created, false)) continue;
            told = true;
            Guard(component, [=] { component->OnDestroy(); });
        }
    world.ending.pop_back();
    if (object.Ended()) return;  // a handler ended a parent, and this with it
    ForAll(object, [](const Object& each) {
        for (const auto& component : each.components) {
            if (component->hasCalls) Routines::ForgetCallsOf(*component);
            component->EndLife();
        }
        const_cast<Object&>(each).EndLife();
    });
    world.ended.push_back(Release(object));
}

// Takes an object out of the tree. It still knows its parent, for handlers that are on their way.
std::unique_ptr<Object> World::Release(Object& object) {
    auto& siblings = object.parent ? object.parent->children : world.owned;
    const auto place =
        std::find_if(siblings.begin(), siblings.end(), [&](const auto& each) { return each.get() == &object; });
    std::unique_ptr<Object> released = std::move(*place);
    siblings.erase(place);
    if (!object.parent) {
        std::erase(world.roots, &object);
        world.screens.erase(&object);
    }
    return released;
}

void World::Adopt(std::unique_ptr<Object> object, Object* parent, const std::string& screen) {
    object->parent = parent;
    if (parent) {
        parent->children.push_back(std::move(object));
        return;
    }
    world.screens[object.get()] = screen;
    world.roots.push_back(object.get());
    world.owned.push_back(std::move(object));
}

Object* World::Lasting(const Ref<Object>& parent, const std::string& child) {
    if (parent.Lost()) Log::Warn(child, " becomes a root: its parent has ended");
    return parent.Get();
}

void World::Move(Object& object, Object* parent) {
    // Once it hears of its end it is too late to leave.
    if (object.Ended()) return;
    for (const Object* ending : world.ending)
        if (object.IsInside(ending)) return;
    // What becomes a root stays with its screen, and ends with it.
    const auto screen = world.screens.find(object.Root().Get());
    const std::string name = screen == world.screens.end() ? Screens::Active() : screen->second;
    Adopt(Release(object), parent, name);
    ShownChanged(object);
}

void World::MoveAmongSiblings(Object& object, int index) {
    if (object.Ended()) return;
    const auto move = [index](auto& siblings, const auto& isObject) {
        const auto from = std::find_if(siblings.begin(), siblings.end(), isObject);
        const auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
        if (from < to) std::rotate(from, from + 1, to + 1);
        else std::rotate(to, from, from + 1);
    };
    const auto isObject = [&](const auto& each) { return &*each == &object; };
    move(object.parent ? object.parent->children : world.owned, isObject);
    if (!object.parent) move(world.roots, isObject);
}

std::unique_ptr<Object> World::MakeAsleep(std::string name) {
    std::unique_ptr<Object> made(new Object);
    made->name = std::move(name);
    made->asleep = true;
    return made;
}

Object& World::AddAsleep(Object& parent, std::string name) {
    std::unique_ptr<Object> made(new Object);
    made->name = std::move(name);
    if (parent.rect) made->Add<Rect>();
    made->parent = &parent;
    parent.children.push_back(std::move(made));
    return *parent.children.back();
}

void World::RemoveScreen(const std::string& screen) {
    const auto belongs = [&](const Object* root) { return world.screens.at(root) == screen; };
    // Handlers may make new objects as theirs go.
    for (int round = 0; round < kMostRounds && std::any_of(world.roots.begin(), world.roots.end(), belongs); ++round)
        for (Object* root : std::vector(world.roots))
            if (world.screens.contains(root) && belongs(root)) DestroyNow(*root);
}

void World::Keep(Object& object) {
    object.SetParent({});
    world.screens[&object].clear();
}
