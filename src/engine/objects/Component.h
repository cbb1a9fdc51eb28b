// What an object can do: one component for each ability, with its life cycle, its routines and its delayed calls.
// Steps and pointer events that a class overrides stand in its public part.
//
// A component class registers itself in its source, so that templates can name it:
//
//     template struct Registered<UIOption>;
#pragma once

#include <array>
#include <cstdint>
#include <cstring>
#include <functional>
#include <string>
#include <typeinfo>
#include <vector>

#include "engine/basics/Fields.h"
#include "engine/basics/Geometry.h"
#include "engine/basics/Ref.h"
#include "engine/basics/Routine.h"

class Object;
struct ComponentKind;

// A touch or the mouse on its way over the widgets.
struct Pointer {
    int finger = 0;
    Vec2 position{0};  // pixels from the lower left corner of the window
    Vec2 moved{0};     // since the last event, in the same pixels
    Vec2 pressedAt{0};
    float wheel = 0;
    Ref<Object> pressed;  // the object that took the press
    Ref<Object> under;    // the frontmost object under the pointer
    bool dragging = false;
};

class Component : public Living {
public:
    Object* object = nullptr;  // set before any step runs, and valid as long as this component is

    // Once, inside the call that makes the object, or when it is first shown.
    virtual void OnCreate() {}
    // At every change of being shown.
    virtual void OnEnable() {}
    virtual void OnDisable() {}
    // Once, before the first frame in which the object is shown.
    virtual void OnStart() {}
    virtual void OnFixedStep() {}
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}
    virtual void OnDestroy() {}
    // The app goes to the background (true) or comes back.
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}

    // Pointer events go to the nearest object, from the one under the pointer upwards, that has a component for them,
    // and there to every component. A drag stays with its object wherever the pointer goes.
    virtual void OnPointerDown(const Pointer&) {}
    virtual void OnPointerUp(const Pointer&) {}
    virtual void OnPointerLeave(const Pointer&) {}
    virtual void OnClick(const Pointer&) {}
    virtual void OnBeginDrag(const Pointer&) {}
    virtual void OnDrag(const Pointer&) {}
    virtual void OnEndDrag(const Pointer&) {}
    virtual void OnWheel(const Pointer&) {}

    // A component that is switched off gets no steps and draws nothing.
    bool Enabled() const { return enabled; }
    void SetEnabled(bool on);
    // Enabled, and its object is shown.
    bool Shown() const;

    // Starts a routine of this component. On a hidden object it does nothing.
    template <class Class, class... Parameters, class... Arguments>
    RoutineHandle StartRoutine(Routine (Class::*routine)(Parameters...), Arguments&&... arguments) {
        if (!ObjectShown()) return {};
        return Start(KeyOf(routine), (static_cast<Class*>(this)->*routine)(std::forward<Arguments>(arguments)...));
    }
    // Starts a routine that was made but not started yet, of whatever class.
    RoutineHandle StartRoutine(Routine routine) { return Start({}, std::move(routine)); }

    // Stops all copies of it, and what they wait for.
    template <class Class, class... Parameters>
    void StopRoutine(Routine (Class::*routine)(Parameters...)) {
        Stop(KeyOf(routine));
    }
    // From its beginning: copies that run already are stopped.
    template <class Class, class... Parameters, class... Arguments>
    RoutineHandle RestartRoutine(Routine (Class::*routine)(Parameters...), Arguments&&... arguments) {
        StopRoutine(routine);
        return StartRoutine(routine, std::forward<Arguments>(arguments)...);
    }
    void StopAllRoutines();

    template <class Class, class... Parameters>
    bool RoutineRuns(Routine (Class::*routine)(Parameters...)) const {
        return Runs(KeyOf(routine));
    }

    // Calls once after some game seconds. Only destruction cancels it, and CancelCalls.
    void CallLater(float seconds, std::function<void()> call);
    void CancelCalls();

    // Calls an operation that the class lists in OPERATIONS; false when it has none of that name.
    bool CallOperation(const std::string& name, const std::string& argument = {});

    const ComponentKind& Kind() const { return *kind; }

    ~Component() override;

protected:
    Component() = default;

private:
    friend class Object;
    friend class World;
    friend class Routines;
    friend struct RunningRoutine;
    using RoutineKey = std::array<std::byte, 2 * sizeof(void*)>;

    template <class Pointer>
    static RoutineKey KeyOf(Pointer routine) {
        RoutineKey key{};
        static_assert(sizeof routine <= sizeof key);
        std::memcpy(key.data(), &routine, sizeof routine);
        return key;
    }
    RoutineHandle Start(const RoutineKey& key, Routine routine);
    void Stop(const RoutineKey& key);
    bool Runs(const RoutineKey& key) const;
    bool ObjectShown() const;

    const ComponentKind* kind = nullptr;
    RunningRoutine* routines = nullptr;    // the first of those that it runs
    std::array<uint32_t, 3> stepPlaces{};  // its places in World's lists of steps, counted from 1
    bool enabled = true;
    bool created = false, started = false, isShown = false;
    bool hasCalls = false;  // delayed ones
};

// What the engine knows of a component class: how to make one, and which steps it takes, so that others cost nothing.
struct ComponentKind {
    std::string name;
    size_t number = TakeNumber();  // counted from 0
    const TypeInfo& (*info)() = nullptr;
    Component* (*make)() = nullptr;
    bool takesFixedSteps = false, takesFrames = false, takesLateFrames = false;
    bool takesPresses = false, takesClicks = false, takesDrags = false, takesWheel = false;
    // Its objects have a Rect: the class, or a base, says `static constexpr bool kOnCanvas = true`.
    bool onCanvas = false;

    // The class itself and its bases by name, each with its place inside the component.
    struct Base {
        std::string name;
        std::ptrdiff_t offset;
    };
    std::vector<Base> bases;
    mutable const struct CopyPlan* copyPlan = nullptr;  // WorldCopy.cpp: how its fields are copied
    const Base* FindBase(std::string_view className) const;
    bool Is(std::string_view className) const { return FindBase(className) != nullptr; }

    template <class T>
    static const ComponentKind& Of() {
        static const ComponentKind kind = Describe<T>();
        return kind;
    }
    static const ComponentKind* Find(const std::string& name);
    static void Register(const ComponentKind& kind);
    static size_t Count();

private:
    static size_t TakeNumber();
    static std::vector<Base> BasesOf(const std::type_info& type);

    template <class T>
    static ComponentKind Describe() {
        ComponentKind kind;
        kind.name = TypeName<T>();
        kind.info = &TypeInfo::Of<T>;
        kind.make = []() -> Component* { return new T(); };
        kind.bases = BasesOf(typeid(T));
        kind.onCanvas = requires { T::kOnCanvas; };
        using Step = void (Component::*)();
        using Touch = void (Component::*)(const Pointer&);
        kind.takesFixedSteps = !std::is_same_v<decltype(&T::OnFixedStep), Step>;
        kind.takesFrames = !std::is_same_v<decltype(&T::OnFrame), Step>;
        kind.takesLateFrames = !std::is_same_v<decltype(&T::OnLateFrame), Step>;
        kind.takesPresses = !std::is_same_v<decltype(&T::OnPointerDown), Touch> ||
                            !std::is_same_v<decltype(&T::OnPointerUp), Touch> ||
                            !std::is_same_v<decltype(&T::OnPointerLeave), Touch>;
        kind.takesClicks = !std::is_same_v<decltype(&T::OnClick), Touch>;
        kind.takesDrags = !std::is_same_v<decltype(&T::OnBeginDrag), Touch> ||
                          !std::is_same_v<decltype(&T::OnDrag), Touch> ||
                          !std::is_same_v<decltype(&T::OnEndDrag), Touch>;
        kind.takesWheel = !std::is_same_v<decltype(&T::OnWheel), Touch>;
        return kind;
    }
};

// The component as a T, or null. The way there is the same for all components of a class, so it is worked out once:
// searches ask this very often.
template <class T>
T* As(Component* component) {
    constexpr std::ptrdiff_t kUnknown = PTRDIFF_MIN, kNone = PTRDIFF_MIN + 1;
    static constinit std::vector<std::ptrdiff_t>* ways = nullptr;  // by the number of the class
    if (!ways) ways = new std::vector<std::ptrdiff_t>();
    const size_t number = component->Kind().number;
    if (ways->size() <= number) ways->resize(ComponentKind::Count(), kUnknown);
    char* const start = reinterpret_cast<char*>(component);
    std::ptrdiff_t& way = (*ways)[number];
    if (way == kUnknown) {
        T* found = dynamic_cast<T*>(component);
        way = found ? reinterpret_cast<char*>(found) - start : kNone;
    }
    return way == kNone ? nullptr : reinterpret_cast<T*>(start + way);
}

// Instantiating it in a source, outside any namespace, lets templates name the class from the start of the program.
template <class T>
struct Registered {
    static inline const bool done = [] {
        ComponentKind::Register(ComponentKind::Of<T>());
        return true;
    }();
};
