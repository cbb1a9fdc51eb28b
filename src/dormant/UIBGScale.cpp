/*
 * Scales by the larger of the two ratios between window and picture, so neither direction stays
 * bare.
 */
#include "dormant/UIBGScale.h"

#include "engine/app/App.h"

template struct Registered<UIBGScale>;

void UIBGScale::OnCreate() {
    if (!imgBg) imgBg = object->GetInChildren<Image>(Hidden::Include);
    SetScale();
}

void UIBGScale::SetScale() {
    if (!imgBg || !imgBg->sprite) return;
    const Vec2 window = App::WindowSize(), picture = imgBg->sprite->size;
    // A window of 1000 by 500 with a rate of 0.05 becomes 1050 by 550.
    const Vec2 covered = window + marginRate * window.y * 2;
    const float scale = std::max(covered.x / picture.x, covered.y / picture.y) / Canvas::Of(*object)->ScaleFactor();
    object->SetLocalScale({scale, scale, 1});
}
