// Leads new players through the game.
#pragma once

#include "core/MonoSingleton.h"

class TutorialTouchEffectPopup;

class TutorialManager : public MonoSingleton<TutorialManager> {
public:
    Ref<TutorialTouchEffectPopup> tutorialTouchEffectPopup;  // none while nothing is pointed at
    void SetTutorialManager(int /*chapter*/) {}
    void Tutorial54() {}
    void Tutorial57() {}
    void TutorialTwoBattle() {}
    void EquipTutorial1(int /*id_event*/) {}
};
