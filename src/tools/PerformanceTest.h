// Measures how much a device can draw: it fills the screen with the game's own effects, craft and parts, shows the
// frame rate, and keeps the last reading that was below 30 frames a second.
#pragma once

#include "engine/widgets/Label.h"

class InterceptorController;
class PartsController;

class PerformanceTest : public Component {
public:
    Ref<Label> m_txt, m_txt_limit;
    List<Ref<Object>> effect, missle;
    List<Ref<InterceptorController>> itct;
    List<Ref<PartsController>> parts;

    void GetText();
    void AddEffect();
    void AddInterceptor();
    void AddParts();
    void AddMissile() {}  // a missile can't fly without a battle
    // Ten more, one with each fixed step. A second call begins the ten anew.
    void AddEffect10();
    void AddInterceptor10();
    void AddParts10();
    void AddMissile10();
    void Reset();

    void OnFrame() override;
    FIELDS(m_txt, m_txt_limit)
    OPERATIONS(GetText, AddEffect, AddInterceptor, AddParts, AddMissile, AddEffect10, AddInterceptor10, AddParts10,
               AddMissile10, Reset)

private:
    using Spawn = void (PerformanceTest::*)();
    std::string limit;
    bool existitct = false;  // CheckAnimaion runs

    // Templates, so that each kind has a routine of its own to stop.
    template <Spawn spawn>
    void AddTen();
    template <Spawn spawn>
    Routine CoAddTen();
    Routine CheckAnimaion();
};
