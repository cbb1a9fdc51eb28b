// What the player owns, and what can be made of it.
#pragma once

#include "core/PlainPanel.h"
#include "shared/Records.h"

class SubUICraftEquipMix;
class UIButton;
struct LUTItemMix;
enum class EInventoryPage { none = -1, inven, craft };
enum class EInventoryTap { none = -1, all, inven_mat, inven_equip, etc, craft_mat = 0, craft_make, craft_mix };

class UIInventory : public PlainPanel {
public:
    List<Ref<UIButton>> arrBtnPage, arrBtnTap;
    Ref<SubUICraftEquipMix> subUICraftEquipMix;
    std::array<List<Shared<MyItem>>, 4> listInvenMyItem;  // by the tabs of the item page
    std::array<List<Shared<LUTItemMix>>, 2> listCraft;    // the first: recipes for materials
    EInventoryPage eInvenPage = EInventoryPage::inven;
    EInventoryTap eInvenTap = EInventoryTap::all;

    UIInventory() : PlainPanel(EUiAnimation::inventory_show, EUiAnimation::inventory_hide) {}
    void SetInvenList(const List<Shared<MyItem>>& items);
    void SetCraftList();
    void ResetInventory();
    void SetPageAndTap(EInventoryPage page, EInventoryTap) { eInvenPage = page; }
    // Something the player owns is new.
    bool CheckInventoryNewMark();
    void InventoryEnter() {}
};
