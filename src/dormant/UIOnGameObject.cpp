/*
 * SetLvInfo ties the label to a part and writes the level once, so a new level needs another call;
 * OnLateFrame then follows the part.
 */
#include "dormant/UIOnGameObject.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/Camera.h"
#include "game/GameManager.h"
#include "ship/PartsMoveAndSelect.h"

template struct Registered<UIOnGameObject>;

void UIOnGameObject::SetLvInfo(PartsController& parts) {
    object->SetParent(GameManager::instance()->uiTouchPops->object, false);
    // Anchored at the lower left, where screen points are counted from.
    object->rect->anchorMin = object->rect->anchorMax = Vec2(0);
    parentParts = &parts;
    txtLv->text = Concat("Lv.", parts.dataParts->level);
}

void UIOnGameObject::OnLateFrame() {
    if (!parentParts) return;
    const float zoom = GameManager::instance()->m_cameramoveandzoom->cameraScale;
    // Screen pixels become canvas units: 600 at a scale factor of 2 gives 300.
    object->rect->at = Camera::Main()->ToScreen(parentParts->bounds.Low()) / Canvas::Of(*object)->ScaleFactor();
    object->SetLocalScale({zoom, zoom, 1});
}
