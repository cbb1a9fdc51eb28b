// The engine's side of the objects: what is loaded, who takes which steps, and what has ended. Game code has no need
// of it; App drives it once a frame.
#pragma once

#include "engine/objects/Object.h"

class World {
public:
    static void FixedStep();  // components' fixed steps
    static void Frame();      // OnStart of the new ones, then OnFrame
    static void LateFrame();
    static void EndFrame();  // destroys what is due, and frees the memory of all that ended in this frame
    static void Pause(bool paused);
    static void Quit();
    // Everything goes, as at the end of a test.
    static void Clear();

    // The objects of a screen (Screens.h), under one root.
    static void AddScreen(const Object& pattern, const std::string& name);
    static void RemoveScreen(const std::string& name);
    // A prototype that is never shown (Templates.h), and an object below it.
    static std::unique_ptr<Object> MakeAsleep(std::string name);
    static Object& AddAsleep(Object& parent, std::string name);
    static void Keep(Object& object);
    // A copy under a parent, with references inside the copied tree pointing to the copies. OnCreate runs inside.
    static Object* Copy(const Object& original, Object* parent);
    // Where a new child goes. One whose parent has ended becomes a root, which nobody meant: it is logged.
    static Object* Lasting(const Ref<Object>& parent, const std::string& child);

    // Runs a handler; an exception ends it, is logged with the component's name, and the game goes on.
    template <class Handler>
    static void Guard(const Component* component, Handler&& handler) {
        try {
            handler();
        } catch (const std::exception& failure) {
            Report(component, failure.what());
        } catch (...) {
            Report(component, "unknown exception");
        }
    }
    static void Report(const Component* component, const char* what);
    // How many exceptions have ended a handler or routine since the program began.
    static int ExceptionsCaught();

private:
    friend class Object;
    friend class Component;
    static void Start();
    static void ShownChanged(Object& object);
    static void Create(Component& component);
    static void Settle(Component& component);
    static void Destroy(Object& object);
    static void DestroyNow(Object& object);
    static void Move(Object& object, Object* parent);
    static void MoveAmongSiblings(Object& object, int index);
    static void Adopt(std::unique_ptr<Object> object, Object* parent, const std::string& screen);
    static std::unique_ptr<Object> Release(Object& object);
    static std::unique_ptr<Object> CopyTree(const Object& from);
    static std::unique_ptr<Object> CopyAll(const Object& from);
    static Object* Copy(const Object& original, Object* parent, const std::string& screen);
    static void NoteCopy(const Living& from, Living& to);
    static void Redirect(void* value, const FieldType& type);
};
