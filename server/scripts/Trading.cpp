// Shops, and what the player does with the things that he owns.
#include "server/Script.h"
#include "server/rules/Items.h"
#include "server/rules/Occasions.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Stocks.h"
#include "shared/Materials.h"
#include "shared/PartKinds.h"
#include "shared/Trade.h"

namespace {

// Runs the shops and lets the captain enlarge, mix and sell what she owns. A purchase looks up the
// offer, checks it, takes the payment and only then hands over the goods, mostly through Received.
// Refuse ends a script at once, which is why the checks come first. The special shop and the
// collector keep their offers with the captain, and a purchase counts up in the offer itself. Most
// replies pass through Totals at the end, after the last change.
constexpr const char* kSender = "STRKEY#TITLE#BLACKMARKET";  // of what finds no room in the stores

// Hands over goods and returns the record that the reply shows. Kinds above kResourceItemBase are
// resources: the base plus 2 means resource 2. They go to the stores and yield an empty pointer,
// as there is no item to show.
Shared<MyItem> Received(Captain& captain, int kind, int count) {
    if (kind > kResourceItemBase) {
        Give(captain, AmountIn(kind - kResourceItemBase, count), kSender);
        return {};
    }
    AddItem(captain, kind, count);
    auto item = Make<MyItem>();
    // Relies on AddItem putting new equipment at the end of the captain's items. The copy carries
    // that piece's own fields into the reply.
    if (IsEquipment(kind)) *item = captain.items.back();
    item->id_lut_item = kind;
    item->item_num = count;
    return item;
}

// The packs of each resource fill a tenth, a half and all of the player's store, for a little less than the same
// shortfall costs elsewhere.
List<Shared<LUTResShop>> Packs(const Captain& captain) {
    constexpr std::array kPercents = {10, 50, 100};
    // A centre of level 0 is treated as level 1, so that there is a store to measure.
    const auto centre = Numbers().GetLUTCCParts(Comandcenter, std::max(1, CentreLevel(captain)));
    List<Shared<LUTResShop>> packs;
    for (const auto& [id, row] : Numbers().dicLUTResShop) {
        // In 64 bits, because the product with the percentage below can outgrow an int: 30'000'000
        // * 100 already does.
        const int64_t store = row->res_type == 1 ? centre->max_food_num : centre->max_iron_num;
        // A copy, since size and price depend on the captain and the table's row serves everybody.
        LUTResShop& pack = *packs.emplace_back(Make<LUTResShop>(*row));
        // Goes by the row's id: 1, 2 and 3 give 10, 50 and 100 percent, and 4 begins again with
        // 10. Renumbering the rows would change their sizes.
        pack.per = kPercents[(id - 1) % kPercents.size()];
        pack.num = static_cast<int>(store * pack.per / 100);
        // Nine tenths, rounded down: 25 becomes 22. A price of 1 would become 0, so 1 is the
        // least.
        pack.price = std::max(1, Prices::UraniumFromRes(pack.num) * 9 / 10);
    }
    return packs;
}

const Script scResShop("sc_res_shop.php", [](Captain& captain, const Asked&) {
    ReqResShopOutput reply;
    reply.arr_res_shop = Packs(captain);
    return reply;
});

// Only the first purchase moves the gift on; in any other state it stays as it is. Goods from the
// collector are paid for with items and do not count.
void NotePurchase(Captain& captain) {
    if (captain.firstGift == FirstGift::NotEarned) captain.firstGift = FirstGift::Waits;
}

const Script doBuyRes("do_buy_res.php", [](Captain& captain, const Asked& asked) {
    // Worked out anew from the captain's present level, so the request names only the pack, never
    // its size or price.
    const List<Shared<LUTResShop>> packs = Packs(captain);
    const auto found = std::ranges::find(packs, asked["id_lut_res_shop"].AsInt(), &LUTResShop::id_lut_res_shop);
    if (found == packs.end()) Refuse(103);
    const Shared<LUTResShop>& pack = *found;
    PayUranium(captain, pack->price);
    NotePurchase(captain);
    Give(captain, AmountIn(pack->res_type, pack->num), kSender);
    auto reply = Totals<DoBuyResOutput>(captain);
    reply.arr_res_shop = Packs(captain);
    return reply;
});

const Script scBpShop("sc_bp_shop.php", [](Captain& captain, const Asked& asked) {
    ReqBpShopOutput reply;
    reply.arr_bp_item = ShopOffers(captain, asked["is_bp"].AsInt() == 1);
    return reply;
});

const Script doBuyBlueprint("do_buy_blueprint.php", [](Captain& captain, const Asked& asked) {
    const int kind = asked["id_lut_item"].AsInt(), count = asked["num"].AsInt();
    const auto row = Numbers().GetLUTItem(kind);
    // A cost of 0 or less marks an item that is not for sale.
    if (!row || row->buy_cost <= 0 || count < 1 || count > 999) Refuse(104);
    // In 64 bits: 999 pieces at 3'000'000 each come to 2'997'000'000, more than an int holds.
    PayIn(captain, row->buy_res_type, int64_t{row->buy_cost} * count);
    NotePurchase(captain);
    auto reply = DoBuyBlueprintOutput{};
    reply.arr_item = Received(captain, kind, count);
    reply.arr_item->id_item = kind;  // where the game looks for it
    // The row decides which page is sent back, so it is the one that the item belongs to.
    reply.arr_bp_item = ShopOffers(captain, row->is_bp == 1);
    return Totals(captain, reply);
});

const Script doPickBlueprint("do_pick_blueprint.php", [](Captain& captain, const Asked& asked) {
    // There are only two sizes: 2 or more means the large pick, anything less a single one. The
    // request's own number is not used further.
    const int count = asked["pick_num"].AsInt() > 1 ? Trade::kLargePick : 1;
    if (asked["is_premium"].AsInt()) TakeItem(captain, kBlueprintTicket, 1);
    else PayUranium(captain, Trade::PickPrice(count));
    NotePurchase(captain);
    DoPickBlueprintOutput reply;
    // Each draw stands alone, so the same blueprint may come twice and is then listed twice.
    for (int i = 0; i < count; ++i) {
        reply.id_blueprint.push_back(RandomBlueprint());
        AddItem(captain, reply.id_blueprint.back(), 1);
    }
    return Totals(captain, reply);
});

const Script doGotcha("do_gotcha.php", [](Captain& captain, const Asked& asked) {
    if (asked["id_lut_item"].AsInt() != kGiftBox) Refuse(105);
    TakeItem(captain, kGiftBox, 1);
    // Up to level 5 boxes hold the same, or what is in some of them would be worth less than half their price.
    const int level = std::max(5, CentreLevel(captain));
    // At least a fiftieth of her store, or it would soon pay for nothing.
    const int goods = std::max(2'000 * level, Numbers().GetLUTCCParts(Comandcenter, level)->max_food_num / 50);
    // The blueprint is drawn while the list is built, before the pick decides whether it is used.
    const std::vector<std::pair<int, int>> inside = {
        {kHull, 2},       {kEngine, 1},     {kPulse, 1},          {RandomBlueprint(), 1},
        {100'001, goods}, {100'002, goods}, {100'003, 5 * level}, {100'004, 30}};
    const auto& [kind, count] = Dice::Pick(inside);
    // Full stores refuse nothing here: she would open it again until something else comes out.
    if (kind > kResourceItemBase) StoreOrSend(captain, AmountIn(kind - kResourceItemBase, count), "STRKEY#ITEM#GIFT");
    else AddItem(captain, kind, count);
    DoGotchaOutput reply;
    reply.arr_item.push_back(ItemChange(kind, count));
    return reply;
});

const Script scShopSpecial("sc_shop_special.php", [](Captain& captain, const Asked&) {
    ReqSpecialShopOutput reply;
    reply.arrSpecialShop = Copies(SpecialShop(captain));
    return reply;
});

const Script doRefreshSpecialshopList("do_refresh_specialshop_list.php", [](Captain& captain, const Asked&) {
    PayUranium(captain, Trade::kRefreshPrice);
    RenewSpecialShop(captain);
    ReqSpecialShopOutput reply;
    reply.arrSpecialShop = Copies(captain.special);
    return reply;
});

const Script doBuySpecialShop("do_buy_special_shop.php", [](Captain& captain, const Asked& asked) {
    const int id = asked["id_special_shop"].AsInt();
    // A reference, since buy_count must grow in the captain's own offer; in a copy the limit would
    // never be reached.
    for (CSpecialShopItem& offer : SpecialShop(captain)) {
        if (offer.id_special_shop != id) continue;
        // With a limit of 3, the third purchase passes at a count of 2 and the fourth is refused
        // before it costs anything.
        if (offer.buy_count >= offer.buy_limit_count) Refuse(82);
        PayUranium(captain, offer.price);
        ++offer.buy_count;
        NotePurchase(captain);
        auto reply = DoBuySpecialShopOupput{};
        reply.id_special_shop = id;
        reply.arr_my_item = Received(captain, offer.id_lut_item, offer.item_num);
        return Totals(captain, reply);
    }
    // An unknown offer gets the same answer as one that is sold out.
    Refuse(82);
});

const Script scShopCollector("sc_shop_collector.php", [](Captain& captain, const Asked&) {
    ReqCollectorShipListOutput reply;
    reply.arr_collector = Copies(Collector(captain));
    // Read after Collector, which gets the captain to change and so has to run first.
    reply.dt_remain = static_cast<int>(captain.collectorEnd - captain.now);
    return reply;
});

// For uranium only the open page is renewed.
DoCollectorShopRefresh RefreshCollector(Captain& captain, const Asked& asked) {
    const bool paid = asked["is_uranium"].AsInt() > 0;
    const int currency = asked["id_wq_res"].AsInt();
    if (paid) PayUranium(captain, Trade::kRefreshPrice);
    // Called for its effect on the captain alone; the list is read again below, after any renewal.
    Collector(captain);
    if (paid) RenewCollector(captain, currency);
    DoCollectorShopRefresh reply;
    // A free refresh sends all pages, a paid one only the offers that cost the chosen currency.
    for (const auto& item : Copies(Collector(captain)))
        if (!paid || item->id_need_lut_item == currency) reply.arr_collector.push_back(item);
    return Totals(captain, reply);
}
const Script doRefreshCollectorshopList("do_refresh_collectorshop_list.php", RefreshCollector);

const Script doBuyCollectorShop("do_buy_collector_shop.php", [](Captain& captain, const Asked& asked) {
    const int id = asked["id_collector_shop"].AsInt();
    for (CCollectorItem& offer : Collector(captain)) {
        if (offer.id_collector_shop != id) continue;
        // Here item_num is how often the offer can be bought, and each purchase hands over one
        // piece. In the special shop it is the number of pieces per purchase.
        if (offer.buy_count >= offer.item_num) Refuse(72);
        TakeItem(captain, offer.id_need_lut_item, offer.price);
        ++offer.buy_count;
        DoBuyCollectorShopOupput reply;
        reply.id_collector_shop = id;
        reply.id_lut_item = offer.id_lut_item;
        const auto item = Received(captain, offer.id_lut_item, 1);
        // Other goods are told by id_lut_item alone.
        if (IsEquipment(offer.id_lut_item)) reply.arr_my_item = item;
        return Totals(captain, reply);
    }
    Refuse(72);
});

// Packages and uranium are sold by the store of the phone, which no desk has: they are shown with their prices.
// In a sale the store has other products, for a fifth less.
template <class Reply>
void TellUraniumPacks(const Captain& captain, Reply& reply) {
    struct Pack {
        int uranium;
        const char *price, *salePrice;
    };
    constexpr Pack kPacks[] = {{120, "0.99", "0.79"},     {590, "4.99", "3.99"},     {1'400, "9.99", "7.99"},
                               {4'500, "29.99", "23.99"}, {8'200, "49.99", "39.99"}, {16'500, "99.99", "79.99"}};
    // No seconds left means no sale; prices, products and the end's date all follow from this one
    // value.
    const int64_t left = SecondsLeft(captain, Occasion::Sale);
    reply.is_dc = left > 0;
    if (reply.is_dc) {
        const Clock::Date end = Clock::Utc(captain.now + left);
        reply.dt_dc_event_end =
            Format("{0}-{1:D2}-{2:D2} {3:D2}:{4:D2} UTC", end.year, end.month, end.day, end.hour, end.minute);
    }
    // The counter moves only in a sale, when products are named by place: "dc_uranium_1" to
    // "dc_uranium_6". Otherwise the amount names them, as in "nx_ura_120". The order of kPacks is
    // therefore part of the sale's product names.
    for (int number = 1; const Pack& pack : kPacks) {
        UraniumShopItem& told = *reply.arr_uranium_shop.emplace_back(Make<UraniumShopItem>());
        told.pid = reply.is_dc ? "dc_uranium_" + std::to_string(number++) : "nx_ura_" + std::to_string(pack.uranium);
        told.price = reply.is_dc ? pack.salePrice : pack.price;
        told.uranium_num = pack.uranium;
    }
}

const Script scPackageShop("sc_package_shop.php", [](Captain& captain, const Asked&) {
    const auto pack = [](const char* price) {
        auto told = Make<PackageServerItem>();
        told->price = price;
        return told;
    };
    PackageShopOutput reply;
    reply.arr_packages = Make<PackageList>();
    reply.arr_packages->nx_start_pack = pack("$ 4.99");
    reply.arr_packages->nx_rich_pack = pack("$ 99.99");
    reply.arr_packages->nx_rich_pack_half = pack("$ 49.99");
    reply.arr_packages->nx_1week_pack = pack("$ 6.99");
    reply.arr_packages->nx_growth_pack = pack("$ 9.99");
    reply.arr_packages->nx_premium_pack = pack("$ 29.99");
    reply.arr_packages->nx_bppick_pack = pack("$ 14.99");
    reply.arr_packages->nx_upgradeparts_pack = pack("$ 9.99");
    reply.arr_packages->nx_upgradeplus_pack = pack("$ 19.99");
    // The same function fills the uranium page, so both show the same packs.
    TellUraniumPacks(captain, reply);
    reply.arr_growth = List<int>{100, 200, 300, 400, 450, 500, 600, 650, 800};
    return reply;
});

const Script scUraniumShop("sc_uranium_shop.php", [](Captain& captain, const Asked&) {
    UraniumShopOutput reply;
    TellUraniumPacks(captain, reply);
    return reply;
});

const Script doAddInven("do_add_inven.php", [](Captain& captain, const Asked& asked) {
    const int count = asked["add_count"].AsInt();
    // Subtracting from the limit avoids a sum that a huge count could overflow. With a limit of
    // 200 and 190 slots, up to 10 more pass.
    if (count < 1 || count > kMostSlots - captain.slots) Refuse(6, Why::SlotsFull);
    PayUranium(captain, Trade::kUraniumPerSlot * count);
    captain.slots += count;
    auto reply = Totals<DoAddInvenOutput>(captain);
    reply.inven_num = captain.slots;
    return reply;
});

const Script doItemMix("do_item_mix.php", [](Captain& captain, const Asked& asked) {
    const int kind = asked["id_lut_item"].AsInt(), count = asked["mix_num"].AsInt();
    for (const auto& [id, recipe] : Numbers().dicLUTItemMix) {
        // Recipes are found by what they make, and the first match is used. A count out of range
        // skips every row and so ends in the refusal below.
        if (recipe->id_lut_item != kind || count < 1 || count > 9'999) continue;
        for (const auto& [material, number] : recipe->Materials())
            if (material > 0) TakeItem(captain, material, number * count);
        PayIn(captain, recipe->mix_cost_res_type, int64_t{recipe->mix_cost} * count);
        AddItem(captain, kind, count);
        return Totals<DoItemMixOutput>(captain);
    }
    Refuse(102);
});

const Script doItemSell("do_item_sell.php", [](Captain& captain, const Asked& asked) {
    // The fields are numbered from 0: for two kinds, "id_lut_item_0" and "id_lut_item_1" are read
    // with their "sell_num_" partners. With a number of 0 nothing is sold and only the totals go
    // back.
    for (int i = 0; i < asked["item_type_num"].AsInt(); ++i) {
        const int kind = asked["id_lut_item_" + std::to_string(i)].AsInt();
        const int count = asked["sell_num_" + std::to_string(i)].AsInt();
        SellItem(captain, kind, count);
    }
    return Totals<DoItemSellOutput>(captain);
});

}  // namespace
