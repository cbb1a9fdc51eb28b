/*
 * Finds a manager by its class name among the shown objects of the world, or else builds one from
 * the registered kind on a new object.
 */
#include "core/MonoSingleton.h"

#include "engine/basics/Log.h"

// Searches depth first, an object's own components before its children. A hidden object closes off
// its whole branch, so a manager below it is not found.
static Component* FindShown(const Object& from, std::string_view className) {
    if (!from.Shown()) return nullptr;
    for (const auto& component : from.RawComponents())
        if (component->Kind().Is(className)) return component.get();
    for (const auto& child : from.RawChildren())
        if (Component* found = FindShown(*child, className)) return found;
    return nullptr;
}

Component* FindOrMakeManager(std::string_view className) {
    for (const Object* root : WorldRoots())
        if (Component* found = FindShown(*root, className)) return found;
    if (className == "BattleManager") return nullptr;

    const std::string name(className);
    const ComponentKind* kind = ComponentKind::Find(name);
    if (!kind) {
        Log::Error("Problem during the creation of ", name, ": the class is not registered");
        return nullptr;
    }
    Log::Error("No instance of ", name, ", a temporary one is created.");
    return Object::Make("Temp Instance of " + name)->Add(*kind);
}
