#include "map/UISector.h"

#include "core/UIButton.h"
#include "game/GameManager.h"

template struct Registered<UISector>;

void UISector::OpenPopAnimation(Action action) {
    GM()->bEndBattleAndOpenSector = false;
    PlainPanel::OpenPopAnimation(std::move(action));
}

// The home camera comes back to the ship.
void UISector::ClosePopAnimation(Action action) {
    GM()->EndSectorScaleMyShip(1, {});
    PlainPanel::ClosePopAnimation(std::move(action));
}
