/*
 * Registers the inventory panel and tells whether an owned item is new.
 */
#include "market/UIInventory.h"

#include "core/PublicFunc.h"
#include "core/UIButton.h"

template struct Registered<UIInventory>;

void UIInventory::SetInvenList(const List<Shared<MyItem>>&) {}

void UIInventory::SetCraftList() {}

void UIInventory::ResetInventory() {}

bool UIInventory::CheckInventoryNewMark() {
    // Null entries are passed over, and an empty list gives false.
    return std::ranges::any_of(PublicFunc::instance()->listMyItem,
                               [](const Shared<MyItem>& item) { return item && item->bNew; });
}
