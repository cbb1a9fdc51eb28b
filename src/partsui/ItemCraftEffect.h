// Shows what was made or bought.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

struct LUTItem;
struct MyItem;

class ItemCraftEffect : public Component {
public:
    virtual void SetPopup(Shared<LUTItem> item, int count, BasePopupDel del) = 0;
    virtual void SetPopup(Shared<MyItem> item, bool craft, BasePopupDel del) = 0;
    // The count tells this overload from the one above: (item, true, del) speaks of crafting,
    // (item, true, 3, del) of buying three.
    virtual void SetPopup(Shared<MyItem> item, bool buy, int count, BasePopupDel del) = 0;
    virtual void SetPopup(int id_lut_item, bool buy, int count, BasePopupDel del) = 0;
    virtual void OnClickBG() = 0;
};
