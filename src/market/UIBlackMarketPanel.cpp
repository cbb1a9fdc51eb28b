#include "market/UIBlackMarketPanel.h"

#include "core/PublicVar.h"
#include "core/UIButton.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<UIBlackMarketPanel>;

void UIBlackMarketPanel::SetPackageShop(const PackageShopOutput& reply) {
    if (!reply.arr_packages) return;
    listPackShop.clear();
    for (const Field& field : TypeInfo::Of<PackageList>().fields) {
        const auto& sold = *static_cast<const Shared<PackageServerItem>*>(field.In(reply.arr_packages.get()));
        const Shared<PackageShopItem>* shown = PublicVar::dicPackageItem.Find(field.name);
        if (!sold || !shown) continue;
        (*shown)->count = sold->count;
        if (!sold->price.empty()) (*shown)->price = sold->price;
        listPackShop.push_back(*shown);
    }
}
