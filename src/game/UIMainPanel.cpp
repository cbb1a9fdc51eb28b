/*
 * Both operations are empty here, so calling them changes nothing on screen.
 */
#include "game/UIMainPanel.h"

void UIMainPanel::CheckCantTouchImage() {}

void UIMainPanel::ShowGageInfo(Shared<ShipData>) {}
