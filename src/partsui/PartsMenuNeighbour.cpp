/*
 * Fades this canvas group out as the menu's background fades in, while that menu is wider than
 * widestMenu.
 */
#include "partsui/PartsMenuNeighbour.h"

#include "game/GameManager.h"
#include "partsui/FadingGroup.h"
#include "partsui/UIPartsMenu.h"

template struct Registered<PartsMenuNeighbour>;

void PartsMenuNeighbour::OnLateFrame() {
    if (!GameManager::IsCreate()) return;
    const Ref<UIPartsMenu> menu = GameManager::instance()->uiPartsBottomMenu;
    const bool covered =
        menu && menu->background->Shown() && menu->m_img_partsmenubg->object->rect->size.x > widestMenu;
    alpha = covered ? 1 - menu->background->alpha : 1;
    // Touches are let through only once the group has faded out completely.
    blocksTouches = alpha > 0;
}
