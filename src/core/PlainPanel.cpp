/*
 * Plays a panel's opening and closing clips, with companion clips chosen by whether the home view
 * or another panel lies beneath.
 */
#include "core/PlainPanel.h"

#include "core/UIAnimationController.h"
#include "game/GameManager.h"

void PlainPanel::OpenPopAnimation(Action action) {
    openCallback = std::move(action);
    if (!GM()->IsMain()) return PlayOpening({show});
    // The ship is hidden from the clip's callback, not at the moment of queueing.
    Queue().AddAnimation(EUiAnimation::main_hide, [this] {
        if (ship == Ship::Fades) GM()->HideMyShipAndConstructionAndKiv();
    });
    PlayOpening({show});
}

void PlainPanel::ClosePopAnimation(Action action) {
    closeCallback = std::move(action);
    // With two or more entries on the stack another panel remains, so main_show must not play.
    if (GM()->m_uistack.size() > 1) return PlayClosing({hide, EUiAnimation::titleandres_show});
    if (ship == Ship::Fades) GM()->ShowMyShipAndConstructionAndKiv();
    PlayClosing({hide, EUiAnimation::main_show});
}

void PlainPanel::OnExit() { GM()->OnBack(); }
