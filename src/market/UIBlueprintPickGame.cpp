/*
 * Registers the panel and defines four methods that do nothing when called.
 */
#include "market/UIBlueprintPickGame.h"

template struct Registered<UIBlueprintPickGame>;

void UIBlueprintPickGame::EndAnimation() {}

void UIBlueprintPickGame::OnBg() {}

void UIBlueprintPickGame::ChangeBpIcon() {}

void UIBlueprintPickGame::SetBpIcon() {}
