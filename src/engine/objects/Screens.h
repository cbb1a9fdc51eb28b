// Screens are trees of objects loaded by name from assets/Screens, alone or on top of the others.
#pragma once

#include <string>

#include "engine/basics/Ref.h"

class Object;

// A screen on its way. A routine can wait for it: `while (!load->Done()) co_await NextFrame{};`.
class ScreenLoad {
public:
    // 0 to 1; it stays at 0.9 while the screen is ready but held back.
    float Progress() const { return progress; }
    // Also when there is no such screen, or a broken one: that is logged, and what was there stays.
    bool Done() const { return done; }
    // Set to true to keep a screen that is ready from appearing, until it is set to false again.
    bool held = false;

private:
    friend class Screens;
    enum class Change { Replace, Add, Remove };
    std::string name;
    Change change = Change::Replace;
    bool done = false;
    float progress = 0;
};

class Screens {
public:
    // Takes the place of all others, except for objects that are kept across screens. Loading the running screen by
    // name builds it anew. The change happens between frames, never inside the call.
    static Shared<ScreenLoad> Load(const std::string& name);
    static Shared<ScreenLoad> LoadOnTop(const std::string& name);
    static Shared<ScreenLoad> Unload(const std::string& name);
    // The screen that was loaded last alone; new objects without a parent belong to it.
    static const std::string& Active();
    static bool Loaded(const std::string& name);

private:
    friend class App;
    static void Update();  // before each frame
    static void Reset();
    static Shared<ScreenLoad> Begin(const std::string& name, ScreenLoad::Change change);
    static void Advance(ScreenLoad& load);
    static void Appear(const ScreenLoad& load);
};
