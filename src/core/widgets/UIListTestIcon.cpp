/*
 * Fills one slot per level of a part kind and hides the slots whose level has no table row.
 */
#include "core/widgets/UIListTestIcon.h"

#include "net/WWWServer.h"
#include "resources/ResManager.h"

template struct Registered<UIListTestIcon>;

void UIListTestIcon::SetItem(int kind_parts) {
    for (size_t i = 0; i < arrRect.size(); ++i) {
        // Slot 0 stands for level 1. The icon and text lists need an entry for each slot shown.
        const int level = static_cast<int>(i) + 1;
        const Shared<GeneralLUTParts> row = WWWServer::instance()->GetGeneralParts(kind_parts, level);
        arrRect[i]->object->SetActive(row != nullptr);
        if (!row) continue;
        arrPartsIcon[i]->sprite = ResManager::instance()->GetPartsIcon(kind_parts, level);
        arrPartsTxt[i]->text = Concat(Localized(row->name), " ", level);
    }
}
