/*
 * Writes a looked-up name on the tag and fades it through its canvas group in two routines, each
 * of which sets the layout before its tween. Showing leaves the object active; hiding switches it
 * off after the fade.
 */
#include "partsui/UIShipNameTag.h"

#include "core/animation/Fades.h"
#include "resources/ResManager.h"

template struct Registered<UIShipNameTag>;

static constexpr Vec2 kSize{601, 190};
static constexpr float kHeight = 80;  // above the middle

void UIShipNameTag::SetShipName(const std::string& name) {
    txtShipName->text = ResManager::instance()->GetLocalizingStringWithKey(name);
}

// The mask and the tag behind it hang at the left (0) or the right (1) edge.
void UIShipNameTag::HangAt(float side, float x) {
    const Vec2 edge{side, 0.5f};
    rectMaskNameTag->pivot = rectNameTag->pivot = edge;
    rectNameTag->anchorMin = rectNameTag->anchorMax = edge;
    rectMaskNameTag->at = {x, kHeight};
    rectMaskNameTag->size = kSize;
    rectNameTag->at = Vec2(0);
}

Routine UIShipNameTag::CoShowNameTag() {
    object->SetActive(true);
    // With the pivot at the left, x = -601 puts the mask's left edge one mask width left of its
    // anchor.
    HangAt(0, -kSize.x);
    const auto show = [this](float alpha) { canvasGroup->alpha = alpha; };
    co_await CoTween(0, 1, fAniTime, show);
}

Routine UIShipNameTag::CoHideNameTag() {
    HangAt(1, 0);
    const auto show = [this](float alpha) { canvasGroup->alpha = alpha; };
    co_await CoTween(1, 0, fAniTime, show);
    object->SetActive(false);
}
