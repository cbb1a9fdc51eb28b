// A package of the black market, offered where something is short.
#pragma once

#include "engine/objects/Component.h"
#include "popups/PopupTypes.h"

struct PackageShopItem;

class PopBM : public Component {
public:
    virtual void SetItem(Shared<PackageShopItem> pack, BasePopupDel del) = 0;
    virtual void ClickOk() = 0;
};
