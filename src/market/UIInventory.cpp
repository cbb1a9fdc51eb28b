#include "market/UIInventory.h"

void UIInventory::SetInvenList(const List<Shared<MyItem>>&) {}

void UIInventory::SetCraftList() {}

void UIInventory::ResetInventory() {}
