// Leads new players through the game.
#pragma once

#include "core/MonoSingleton.h"

class TutorialManager : public MonoSingleton<TutorialManager> {
public:
    void SetTutorialManager(int /*chapter*/) {}
    void Tutorial54() {}
    void Tutorial57() {}
    void TutorialTwoBattle() {}
    void EquipTutorial1(int /*id_event*/) {}
};
