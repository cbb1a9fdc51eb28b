// What the player owns, and what can be made of it.
#pragma once

#include "core/PlainPanel.h"
#include "shared/Records.h"

class UIButton;
enum class EInventoryPage { none = -1, inven, craft };
enum class EInventoryTap { none = -1, all, inven_mat, inven_equip, etc, craft_mat = 0, craft_make, craft_mix };

class UIInventory : public PlainPanel {
public:
    List<Ref<UIButton>> arrBtnPage, arrBtnTap;
    EInventoryPage eInvenPage = EInventoryPage::inven;

    UIInventory() : PlainPanel(EUiAnimation::inventory_show, EUiAnimation::inventory_hide) {}
    void SetInvenList(const List<Shared<MyItem>>& items);
    void SetCraftList();
    void ResetInventory();
    void SetPageAndTap(EInventoryPage page, EInventoryTap) { eInvenPage = page; }
    // Something the player owns is new.
    bool CheckInventoryNewMark();
    void InventoryEnter() {}
};
