/*
 * Switches the icon over a part and keeps its holder in step: SetIcon and SetVisiblePw change the
 * icon first, then CheckVisible copies its state to the holder.
 */
#include "battle/screens/UIImagePop.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/SpriteRenderer.h"
#include "ship/PartsManager.h"

template struct Registered<UIImagePop>;

void UIImagePop::SetIcon(PartsController& parts) {
    partsController = &parts;
    sprPwIcon->object->SetActive(false);
    CheckVisible();
}

// Not while a legend ship lies over the player's.
void UIImagePop::SetVisiblePw(bool show) {
    // There may be no such object; then show alone decides.
    const Ref<Object> legend = PartsManager::instance()->objLegendShip;
    sprPwIcon->object->SetActive(show && !(legend && legend->Active()));
    CheckVisible();
}

void UIImagePop::CheckVisible() {
    object->SetActive(sprPwIcon->object->Active());
    if (GetVisible()) sprPwIcon->object->SetLocalPosition(Vec3(0));
}

bool UIImagePop::GetVisible() const { return object->Active(); }
