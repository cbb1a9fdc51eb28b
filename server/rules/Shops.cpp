#include "server/rules/Shops.h"

#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "server/rules/Time.h"
#include "shared/PartKinds.h"
#include "shared/Prices.h"
#include "shared/parts/PartTable.h"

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
// The Collector hands over one at a time. The first paint stands for any that she lacks.
const std::vector<Ware> collected = {{100, 1, 2, 3},      {103, 1, 3, 3},          {104, 1, 4, 3},   {47, 1, 12, 2},
                                     {kGiftBox, 1, 9, 2}, {1006, 1, 15, 1},        {1002, 1, 18, 1}, {1008, 1, 15, 1},
                                     {101, 1, 16, 2},     {kFirstPaint, 1, 30, 1}, {1013, 1, 15, 1}, {999, 1, 25, 1}};

// One that she neither has nor finds on another of his pages; 0 when there is none.
int NewPaint(const Captain& captain) {
    for (int paint = kFirstPaint; paint <= kLastPaint; ++paint)
        if (!HasPaint(captain, paint) &&
            std::ranges::count(captain.collector, paint, &CCollectorItem::id_lut_item) == 0)
            return paint;
    return 0;
}

// The level from which on she has a use for it: raids are for guilds, equipment needs slots, the steps before the tenth
// ask for no module, and of a blueprint the part must have opened.
int CentreFor(int item) {
    constexpr int kForRaids = 5, kForEquipment = 6, kForModules = 10, kSheets = 6;
    if (item == kRaidTicket) return kForRaids;
    if (IsEquipment(item)) return kForEquipment;
    for (const PartFamily& part : PartFamilies()) {
        if (part.module.item == item) return kForModules;
        if (part.Legendary() && item >= part.blueprint && item < part.blueprint + kSheets)
            return Numbers().GetGeneralParts(part.kind, 1)->cc_level_limit;
    }
    return 1;
}

std::vector<Ware> Some(const Captain& captain, std::vector<Ware> wares, size_t count) {
    std::erase_if(wares, [&captain](const Ware& ware) { return CentreFor(ware.item) > CentreLevel(captain); });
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
    std::vector<int> sheets = Blueprints();
    // Before any of these parts opens, the blueprints of the first ones are on sale.
    const int centre = std::max(CentreLevel(captain), CentreFor(std::ranges::min(sheets, {}, CentreFor)));
    std::erase_if(sheets, [centre](int sheet) { return CentreFor(sheet) > centre; });
    List<Shared<BpShopItem>> offers;
    for (int i = 0; i < kOffers; ++i) {
        const size_t sheet = static_cast<size_t>(Today(captain) * kOffers + i) % sheets.size();
        offers.push_back(Make<BpShopItem>(BpShopItem{blueprints ? sheets[sheet] : kFirstUpgradeItem + i, 0}));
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
    for (Ware ware : Some(captain, specials, 6)) {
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
        for (const Ware& ware : Some(captain, collected, 5)) {
            const int item = ware.item == kFirstPaint ? NewPaint(captain) : ware.item;
            if (item == 0) continue;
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
