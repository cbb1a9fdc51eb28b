/*
 * Shows or hides the mark by switching its whole object on and off, which is also the state that
 * GetVisible reads.
 */
#include "battle/UIImagePop.h"

#include "battle/PartsController.h"
#include "engine/drawing/SpriteRenderer.h"
#include "ship/PartsManager.h"

template struct Registered<UIImagePop>;

void UIImagePop::SetIcon(PartsController& parts) {
    partsController = &parts;
    object->SetActive(false);
}

// Not while a legend ship lies over the player's.
void UIImagePop::SetVisiblePw(bool show) {
    // Without a legend ship, `show` alone decides.
    const Ref<Object> legend = PartsManager::instance()->objLegendShip;
    object->SetActive(show && !(legend && legend->Active()));
}

bool UIImagePop::GetVisible() const { return object->Active(); }
