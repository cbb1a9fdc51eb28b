// What can be had for uranium, for what the Collector likes, and for watching adverts.
#pragma once

#include "server/Captain.h"
#include "shared/replies/ShopReplies.h"

constexpr int kMostSlots = 500;
constexpr int kMostAdverts = 20;  // a day

const std::vector<NxEquipSlotUnLock>& MakingSlots();
List<int> LayoutPrices();  // of further layouts, by how many the player has

// Five blueprints, which change every day, or the upgrade items, which are always there. None has a limit.
List<Shared<BpShopItem>> ShopOffers(const Captain& captain, bool blueprints);
// Takes the items and pays their price, or refuses.
void SellItem(Captain& captain, int kind, int count);

// Both shops renew their lists by themselves.
List<CSpecialShopItem>& SpecialShop(Captain& captain);
int64_t SpecialShopEnd(Captain& captain);
void RenewSpecialShop(Captain& captain);
List<CCollectorItem>& Collector(Captain& captain);
void RenewCollector(Captain& captain, int currency = 0);  // 0: for all of his three currencies

template <class Item>
List<Shared<Item>> Copies(const List<Item>& items) {
    List<Shared<Item>> copies;
    copies.MarkSent();
    for (const Item& item : items) copies.push_back(Make<Item>(item));
    return copies;
}
