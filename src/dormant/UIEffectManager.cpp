/*
 * Each SetEffect first lets Show make or wake the effect, then has the displayer move its marker
 * to a point, a widget or a world object. The effect object is made once and kept, and
 * SetEffectGone merely switches it off.
 */
#include "dormant/UIEffectManager.h"

#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"

template struct Registered<UIEffectManager>;
template struct Registered<UIEffectDisplayer>;

static constexpr float kGuideDepth = 40;

static Vec2 PointOf(E_ANCHOR anchor) {
    if (anchor < E_ANCHOR::LEFT_TOP || anchor > E_ANCHOR::RIGHT_BOTTOM) return Vec2(0);
    const int column = static_cast<int>(anchor) % 3, line = static_cast<int>(anchor) / 3;
    return Vec2(column, 2 - line) * 0.5f;
}

void UIEffectDisplayer::SetPosition(Vec2 point, E_ANCHOR anchor) {
    rtEffect->anchorMin = rtEffect->anchorMax = PointOf(anchor);
    rtEffect->at = point;
}

// Anchor and offset are reset first, so nothing of an earlier place affects the new one.
void UIEffectDisplayer::SetPosition(Ref<Rect> widget, Vec2 pivot, Vec2 margin) {
    SetPosition(Vec2(0), E_ANCHOR::CENTER);
    PublicFunc::instance()->MovetAtherObjectWithUI(widget, rtEffect, pivot.x, pivot.y, margin.x, margin.y);
}

void UIEffectManager::Show(E_UI_EFFECT kind) {
    if (kind == E_UI_EFFECT::TUTORIAL_EFF && ePreUIEffect != kind) {
        if (!objTutorialEffect) objTutorialEffect = Instantiate("Effects/NewEffect/Effect_Guide", object);
        objPreUIEffect = objTutorialEffect;
        objPreUIEffect->SetLocalPosition({0, 0, kGuideDepth});
    }
    ePreUIEffect = kind;
    // Needed for an unchanged kind too: SetEffectGone leaves ePreUIEffect as it was, so the block
    // above is skipped when the effect returns.
    if (objPreUIEffect) objPreUIEffect->SetActive(true);
}

void UIEffectManager::SetEffect(E_UI_EFFECT kind, Vec2 point, E_ANCHOR anchor) {
    Show(kind);
    uiEffectDisplayer->SetPosition(point, anchor);
}

void UIEffectManager::SetEffect(E_UI_EFFECT kind, Ref<Rect> widget, Vec2 pivot, Vec2 margin) {
    Show(kind);
    uiEffectDisplayer->SetPosition(widget, pivot, margin);
}

void UIEffectManager::SetEffectGone() {
    if (objTutorialEffect) objTutorialEffect->SetActive(false);
}

// Starts from the lower left corner instead of the centre used for widgets.
void UIEffectDisplayer::SetPosition(Ref<Object> worldObject, Vec2 pivot, Vec2 margin) {
    SetPosition(Vec2(0), E_ANCHOR::LEFT_BOTTOM);
    PublicFunc::instance()->MovetAtherObjectWithUI(worldObject, rtEffect, pivot.x, pivot.y, margin.x, margin.y);
}

void UIEffectManager::SetEffect(E_UI_EFFECT kind, Ref<Object> worldObject, Vec2 pivot, Vec2 margin) {
    Show(kind);
    uiEffectDisplayer->SetPosition(worldObject, pivot, margin);
}
