#include "market/UIBlueprintPickGame.h"

static const Registered<UIBlueprintPickGame> registered;

void UIBlueprintPickGame::EndAnimation() {}

void UIBlueprintPickGame::OnBg() {}

void UIBlueprintPickGame::ChangeBpIcon() {}

void UIBlueprintPickGame::SetBpIcon() {}
