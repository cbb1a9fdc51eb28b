// The black market with its shops.
#pragma once

#include "core/UIBase.h"

struct PackageShopItem;

class UIBlackMarketPanel : public UIBase {
public:
    Ref<Object> imgBlockTouch;
    List<Shared<PackageShopItem>> listPackage;  // empty until the shop's reply has come
};
