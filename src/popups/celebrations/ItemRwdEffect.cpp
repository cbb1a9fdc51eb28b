/*
 * Shows received items in the cells found below the popup, one for each item, and fits the
 * window's width to them. Items beyond the number of cells are not shown.
 */
#include "popups/celebrations/ItemRwdEffect.h"

#include "net/WWWServer.h"
#include "popups/celebrations/SubUIRwdItem.h"
#include "resources/ResManager.h"

template struct Registered<ItemRwdEffect>;

static constexpr float kNarrowest = 480, kCell = 142, kRim = 50;

// Unused cells are switched off, so the search has to include hidden ones.
void ItemRwdEffect::OnCreate() { listRwd = object->GetAllInChildren<SubUIRwdItem>(Hidden::Include); }

void ItemRwdEffect::SetPopup(const List<Shared<MyItem>>& items, BasePopupDel closed) {
    Prepare(std::move(closed));
    for (size_t i = 0; i < listRwd.size(); ++i) {
        listRwd[i]->object->SetActive(i < items.size());
        if (i >= items.size()) continue;
        const MyItem& item = *items[i];
        const auto row = WWWServer::instance()->GetLUTItem(item.id_lut_item);
        const std::string name = row ? Localized(row->name) : "";
        listRwd[i]->SetItem(item.id_lut_item, name, item.item_num, item.grade);
    }
    const size_t shown = std::min(items.size(), listRwd.size());
    // Three items need 3 * 142 + 50 = 476 and get the least width of 480; four get 618.
    window->size.x = std::max(kNarrowest, static_cast<float>(shown) * kCell + kRim);
}

void ItemRwdEffect::Leave(const BasePopupDel& closed) {
    Hide();
    if (closed) closed();
}
