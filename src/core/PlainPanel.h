// A panel that comes and goes with a pair of clips: in place of the home view, or over the panel that lies open
// already.
#pragma once

#include "core/UIBase.h"

class PlainPanel : public UIBase {
public:
    void Init() {}
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    void OnExit();  // its back button
    OPERATIONS(OnExit)

protected:
    enum class Ship { Stays, Fades };  // the player's ship, behind the panel
    PlainPanel(EUiAnimation show, EUiAnimation hide, Ship ship = Ship::Stays) : show(show), hide(hide), ship(ship) {}

private:
    EUiAnimation show, hide;
    Ship ship;
};
