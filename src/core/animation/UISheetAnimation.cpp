/*
 * Shows the next cell whenever fixed steps have added up to 1 / frameSec seconds, and begins at
 * cell 0 each time it is enabled.
 */
#include "core/animation/UISheetAnimation.h"

template struct Registered<UISheetAnimation>;

void UISheetAnimation::OnCreate() { imgSheet->SetNativeSize(); }

void UISheetAnimation::OnEnable() { nowSheetNum = 0; }

void UISheetAnimation::OnFixedStep() {
    fTime += FixedStep::kLength;
    if (fTime < 1 / static_cast<float>(frameSec)) return;
    fTime = 0;
    const Vec2 cell = imgSheet->sprite->size / Vec2(row, col);
    imgSheet->object->rect->at = cell * Vec2(-(nowSheetNum % row), nowSheetNum / row);
    // The last cell is shown too: a maxSheetNum of 7 plays 8 cells.
    nowSheetNum = nowSheetNum < maxSheetNum ? nowSheetNum + 1 : 0;
}
