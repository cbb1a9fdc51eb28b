#include "server/rules/Shops.h"

#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "server/rules/Time.h"
#include "shared/PartKinds.h"
#include "shared/Prices.h"

namespace {

constexpr int64_t kSpecialLasts = 24 * 3600, kCollectorLasts = 8 * 3600;

struct Ware {
    int item = 0, number = 0, price = 0, limit = 1;
};

constexpr int kQuarterOfStore = 0;  // in place of a number

// Cheaper than elsewhere, but only so many.
const std::vector<Ware> specials = {{100, 5, 150, 3},
                                    {103, 5, 150, 3},
                                    {104, 3, 140, 3},
                                    {101, 1, 140, 2},
                                    {45, 1, 120, 2},
                                    {kGiftBox, 1, 60, 3},
                                    {kBlueprintTicket, 1, 2'400, 1},
                                    {100'001, kQuarterOfStore, 0, 2},
                                    {100'002, kQuarterOfStore, 0, 2},
                                    {100'003, 100, 180, 2},
                                    {kRaidTicket, 1, 120, 2}};
const std::vector<Ware> collected = {{100, 3, 6, 3},      {103, 2, 6, 3},   {104, 2, 8, 3},          {47, 1, 12, 2},
                                     {kGiftBox, 1, 9, 2}, {1006, 1, 15, 1}, {1002, 1, 18, 1},        {1008, 1, 15, 1},
                                     {19, 5, 3, 5},       {101, 1, 16, 2},  {kFirstPaint, 1, 30, 1}, {1013, 1, 15, 1},
                                     {999, 1, 25, 1}};

// One that the player can't use yet, after so many others.
int NewPaint(const Captain& captain, int skipped) {
    int found = kLastPaint;
    for (int paint = kFirstPaint; paint <= kLastPaint && skipped >= 0; ++paint)
        if (!HasPaint(captain, paint)) {
            found = paint;
            --skipped;
        }
    return found;
}

// Equipment comes once the ship has slots for it.
std::vector<Ware> CollectedFor(const Captain& captain) {
    constexpr int kCentreForEquipment = 6;
    std::vector<Ware> wares = collected;
    if (CentreLevel(captain) < kCentreForEquipment)
        std::erase_if(wares, [](const Ware& ware) { return IsEquipment(ware.item); });
    return wares;
}

std::vector<Ware> Some(std::vector<Ware> wares, size_t count) {
    while (wares.size() > count) wares.erase(wares.begin() + Dice::Roll(0, static_cast<int>(wares.size()) - 1));
    return wares;
}

}  // namespace

const std::vector<NxEquipSlotUnLock>& MakingSlots() {
    static const std::vector<NxEquipSlotUnLock> slots = {
        {1, 1, 0}, {2, 6, 200}, {3, 8, 500}, {4, 11, 1'000}, {5, 14, 2'000}};
    return slots;
}

List<int> LayoutPrices() { return {0, 300, 600, 1'200, 2'400}; }

List<Shared<BpShopItem>> ShopOffers(const Captain& captain, bool blueprints) {
    constexpr int kOffers = 5, kFirstUpgradeItem = 100;
    List<Shared<BpShopItem>> offers;
    for (int i = 0; i < kOffers; ++i) {
        const size_t sheet = static_cast<size_t>(Today(captain) * kOffers + i) % Blueprints().size();
        offers.push_back(Make<BpShopItem>(BpShopItem{blueprints ? Blueprints()[sheet] : kFirstUpgradeItem + i, 0}));
    }
    return offers;
}

void SellItem(Captain& captain, int kind, int count) {
    const auto row = Numbers().GetLUTItem(kind);
    if (!row || row->sell_cost <= 0 || count < 1) Refuse(109);
    TakeItem(captain, kind, count);
    Store(captain, AmountIn(row->sell_res_type, int64_t{row->sell_cost} * count));
}

void RenewSpecialShop(Captain& captain) {
    captain.special.clear();
    captain.specialEnd = (captain.now / kSpecialLasts + 1) * kSpecialLasts;
    // Food and iron fill a quarter of her store, for a third less than the same shortfall costs elsewhere.
    const int quarter = Numbers().GetLUTCCParts(Comandcenter, CentreLevel(captain))->max_food_num / 4;
    for (Ware ware : Some(specials, 6)) {
        if (ware.number == kQuarterOfStore) {
            ware.number = quarter;
            ware.price = Prices::UraniumFromRes(quarter) * 2 / 3;
        }
        captain.special.push_back({captain.NewId(), ware.item, ware.price, 0, ware.number, ware.limit, 0});
    }
}

List<CSpecialShopItem>& SpecialShop(Captain& captain) {
    if (captain.now >= captain.specialEnd) RenewSpecialShop(captain);
    return captain.special;
}

int64_t SpecialShopEnd(Captain& captain) {
    SpecialShop(captain);
    return captain.specialEnd;
}

void RenewCollector(Captain& captain, int currency) {
    if (currency == 0) captain.collectorEnd = captain.now + kCollectorLasts;
    for (int wanted : {kBottleCap, kCatFood, kCreditCard}) {
        if (currency != 0 && currency != wanted) continue;
        std::erase_if(captain.collector,
                      [wanted](const CCollectorItem& item) { return item.id_need_lut_item == wanted; });
        int order = 0;
        for (const Ware& ware : Some(CollectedFor(captain), 5)) {
            // The first paint stands for any that the player lacks: another one for each currency.
            const int item = ware.item == kFirstPaint ? NewPaint(captain, wanted - kBottleCap) : ware.item;
            captain.collector.push_back({captain.NewId(), item, wanted, ++order, ware.price, 0, ware.limit, 0});
        }
    }
}

List<CCollectorItem>& Collector(Captain& captain) {
    if (captain.now >= captain.collectorEnd) RenewCollector(captain);
    for (CCollectorItem& item : captain.collector)
        item.dt_refresh_item = static_cast<int>(captain.collectorEnd - captain.now);
    return captain.collector;
}
