// The colours of a part, and the marks on it.
#include "battle/parts/PartsController.h"
#include "battle/screens/UIImagePop.h"
#include "core/RTLOG.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/GameManager.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {
constexpr Colour kCovered{0, 0.35f, 0.35f, 1}, kGrey{0.27f, 0.27f, 0.27f, 1}, kDark{0.45f, 0.45f, 0.45f, 1};
}

// Only stores the colour. OnFixedStep brings it to the sprites, so nothing changes on screen
// before that runs.
void PartsController::SetColor(Colour col) { colorTemp = col; }

// With bColorBlue set, OnFixedStep uses the colour as a half-strength flash instead of multiplying
// the sprites by it.
void PartsController::SetBlueColor() {
    bColorBlue = true;
    SetColor(kCovered);
}

void PartsController::SetGrayColor() {
    bColorGrey = true;
    SetColor(kGrey);
}

void PartsController::SetDarkColor() {
    bColorDark = true;
    // Blue goes before dark: the flag is noted, but the colour stays.
    if (!bColorBlue) SetColor(kDark);
}

void PartsController::SetNormalColor() {
    bColorDamageUp = bColorBlue = bColorDark = bColorGrey = false;
    SetColor(Colour::White);
}

void PartsController::SetSectionShieldMat(bool shield) {
    // The section shield's own part is never tinted.
    if (kind_parts == DEF_section) return;
    bShield = shield;
    if (shield) return SetBlueColor();
    const Ref<PartsController> selected = GameManager::IsCreate() ? GameManager::instance()->selectParts : nullptr;
    if (!selected || selected == this) return SetNormalColor();
    // Must be cleared before SetDarkColor, which would otherwise leave the blue colour in place.
    // The part goes back to dark because another one is selected.
    bColorBlue = false;
    SetDarkColor();
}

void PartsController::SetEffectPowerSuplyMat(bool show) {
    if (uiImagePop) uiImagePop->SetVisiblePw(show);
}

void PartsController::SetVisibleTopSprite(bool show) {
    for (const auto& list : {m_partsmoveandreoder->listTopSprite, m_partsmoveandreoder->listTopSpriteBroken,
                             m_partsmoveandreoder->listTopSpriteLive})
        for (const Ref<SpriteRenderer>& sprite : list)
            if (sprite) sprite->object->SetActive(show);
}

void PartsController::ShowEngines() {
    for (const Ref<Object>& engine : listEngine)
        engine->SetActive(bStern && bOnPower && eState != EPartsState::destroyed);
}

// It swells, shrinks and comes to rest.
void PartsController::OnPressedAnimation(Ref<Object> gobj) {
    RTLOG::CLOGN("Button PressedAnimation [", gobj->name, "]");
    // A second press during the animation begins it anew, from the scale reached so far.
    RestartRoutine(&PartsController::PressAnimation, gobj);
}

Routine PartsController::PressAnimation(Ref<Object> gobj) {
    for (const float goal : {1.2f, 0.9f, 1.0f})
        while (std::abs(goal - gobj->LocalScale().x) >= FixedStep::kLength) {
            gobj->SetLocalScale(Lerp(gobj->LocalScale().x, goal, FixedStep::kLength / (fscaleAnimationTime * 0.333f)));
            co_await FixedStep{};
        }
    // Removes the small rest that the tolerance leaves.
    gobj->SetLocalScale(1);
}
