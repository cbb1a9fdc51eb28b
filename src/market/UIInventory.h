// What the player owns, and what can be made of it.
#pragma once

#include "core/Records.h"
#include "core/UIBase.h"

class UIInventory : public UIBase {
public:
    void SetInvenList(const List<Shared<MyItem>>& items);
    void SetCraftList();
    void ResetInventory();
};
