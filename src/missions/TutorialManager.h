// Leads new players through the game.
#pragma once

#include "core/MonoSingleton.h"

class PartsController;
class TutorialTouchEffectPopup;

class TutorialManager : public MonoSingleton<TutorialManager> {
public:
    Ref<TutorialTouchEffectPopup> tutorialTouchEffectPopup;  // none while it points at nothing

    void SetTutorialManager(int /*chapter*/) {}
    void Tutorial34() {}                       // the gun has power
    void Tutorial38() {}                       // all parts have
    void Tutorial413(Ref<PartsController>) {}  // the first part is being built
    void Tutorial416() {}                      // it stands
    void Tutorial241() {}
    void Tutorial54() {}
    void Tutorial57() {}
    void Tutorial610() {}  // the first upgrade is done
    void Tutoria59() {}
    void TutorialTwoBattle() {}
    void EquipTutorial1(int /*id_event*/) {}
};
