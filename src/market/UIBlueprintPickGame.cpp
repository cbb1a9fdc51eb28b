#include "market/UIBlueprintPickGame.h"

void UIBlueprintPickGame::EndAnimation() {}

void UIBlueprintPickGame::OnBg() {}

void UIBlueprintPickGame::ChangeBpIcon() {}

void UIBlueprintPickGame::SetBpIcon() {}
