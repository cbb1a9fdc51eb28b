// What src/base offers by name, though nothing calls it at present.
#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/hold/SubUICargoEditLayout.h"
#include "base/hold/UICargoPanel.h"
#include "base/robots/ConstructionShipController.h"
#include "battle/parts/PartsController.h"
#include "core/RTLOG.h"
#include "core/animation/Fades.h"
#include "popups/PopupManager.h"
#include "popups/story/DialogLine.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"

// The first bar gives the full width, the second is the filling. With 30 of 120 the share is 0.25,
// so a bar 200 wide is filled to 50. A value or maximum of zero or less empties it, which also
// avoids a division by zero.
void UIConstructionPanel::SetValue(float value, float maximum, const std::array<Ref<Image>, 2>& bars) {
    const float share = value > 0 && maximum > 0 ? value / maximum : 0;
    Rect& filling = *bars[1]->object->rect;
    filling.SetRealSize({bars[0]->object->rect->Width() * share, filling.Height()});
}

void UIUpgradePanel::ShowBuyPackage(Shared<PackageShopItem> package) { POPM()->OpenBMPopup(std::move(package), {}); }

// Formations of the older form set nothing aside by themselves, so only the list and the power are looked at again.
void SubUICargoEditLayout::SettingFormation(const FormationInfo&) {
    CreateEditLayoutScrollview();
    PartsManager::instance()->CheckPartsPower(*PartsManager::instance()->myShip);
}

void UICargoPanel::SettingFormation(const FormationInfo& formation) { subUICargoLayout->SettingFormation(formation); }

Shared<LUTDialog> ConstructionShipController::SetTutorialDialogData(int pack, int npc, int place, std::string text) {
    return MakeDialogLine(pack, npc, place, std::move(text));
}

void UIUpgradePanel::OnPartsUpgarade() { RTLOG::CLOGN("The upgrade button was pressed."); }

void UICargoPanel::ShowInventory() {
    ResetCargo({});
    // Showing and hiding restart the same routine with opposite goals, so that one fade takes the
    // place of the other.
    RestartRoutine(&UICargoPanel::CoFadeInventory, 1.0f);
}

void UICargoPanel::HideInventory() { RestartRoutine(&UICargoPanel::CoFadeInventory, 0.0f); }

// The fade starts at the opposite of its goal, whatever the alpha is now: goal 1 runs from 0 to 1,
// goal 0 from 1 to 0.
Routine UICargoPanel::CoFadeInventory(float goal) {
    return CoTween(1 - goal, goal, 1, [this](float alpha) { canvasRenderer->alpha = alpha; });
}
