/*
 * Sends what the player does in the shops: listing offers, buying, selling, mixing, drawing and
 * widening the hold or inventory. Most methods only name a page and its fields and hand the answer
 * to `done`. Some purchases are also reported as events under names looked up by item id in the
 * tables below. Where a reply wraps a single list, OneField passes just that list to the caller.
 */
#include "requests/ShopRequests.h"

#include <span>

#include "game/GameManager.h"
#include "market/inventory/UISellPanel.h"
#include "net/WWWServer.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/ShopReplies.h"

namespace {

constexpr const char* kMarket = "Black Market";

// How purchases are called where they are counted: a row of six from the first id on, or a single one.
struct Counted {
    // The id that belongs to `names[0]`; the row reaches up to `first` + 5.
    int first;
    // A null name marks an id within the row that is not counted.
    std::array<const char*, 6> names;
};
constexpr Counted kResources[] = {{1, {"Bakery 10", "Bakery 50", "Bakery 100", "Metal 10", "Metal 50", "Metal 100"}}};
// Rows must not overlap, since the search goes on after a hit and would count a purchase twice.
// Ids between the rows, such as 19 to 64, are not counted.
constexpr Counted kBlueprints[] = {
    {1, {"Geo 1", "Geo 2", "Geo 3", "Geo 4", "Geo 5", "Geo 6"}},
    {7, {"Tsunami 1", "Tsunami 2", "Tsunami 3", "Tsunami 4", "Tsunami 5", "Tsunami 6"}},
    {13, {"Tesla 1", "Tesla 2", "Tesla 3", "Tesla 4", "Tesla 5", "Tesla 6"}},
    {65, {"Nightingale 1", "Nightingale 2", "Nightingale 3", "Nightingale 4", "Nightingale 5", "Nightingale 6"}},
    {100, {"CClass", "BClass", "AClass", "JEngine", "PDrive", nullptr}}};

// The place in the row is the id less `first`: 68 falls into the row from 65, place 3, and is
// counted as "Nightingale 4". Id 105 lies in the last row but has no name, so nothing is sent. The
// range is tested first because it guards the index into `names`.
void CountPurchase(std::span<const Counted> purchases, int id) {
    for (const Counted& row : purchases)
        if (id >= row.first && id < row.first + std::ssize(row.names) && row.names[id - row.first])
            WWWServer::instance()->SendEventSingular(kMarket, row.names[id - row.first]);
}

// Upgrade materials are bought on a panel of their own, which makes no sense without them.
constexpr int kFirstMaterial = 100, kLastMaterial = 110;

// An `onRefusal` step that closes the panel and returns false, so the refusal is still told in the
// usual way.
bool LeaveMaterials(const DoBuyBlueprintOutput&) {
    if (!GameManager::IsCreate()) return false;
    const Ref<UISellPanel> panel = GameManager::instance()->uiSell;
    if (panel) panel->CloseIfShown();  // The player may have closed it already.
    return false;
}

}  // namespace

void ShopRequests::ReqResShop(Reply<List<Shared<LUTResShop>>> done, Refused refused) {
    Post("sc_res_shop.php", {}, OneField(&ReqResShopOutput::arr_res_shop, done), refused);
}

// The purchase is counted as the request goes out, before the answer is known.
void ShopRequests::DoBuyRes(int id_lut_res_shop, Reply<DoBuyResOutput> done, Refused refused) {
    CountPurchase(kResources, id_lut_res_shop);
    Post("do_buy_res.php", {{"id_lut_res_shop", id_lut_res_shop}}, done, refused, {.loading = true});
}

void ShopRequests::ReqUraniumShop(Reply<UraniumShopOutput> done, Refused refused) {
    Post("sc_uranium_shop.php", {}, done, refused);
}

void ShopRequests::ReqPackageShop(Reply<PackageShopOutput> done, Refused refused) {
    // The growth offers are kept in WWWServer too, so they can be read there after this reply is
    // gone.
    const auto keepGrowth = [](PackageShopOutput& reply) { WWWServer::instance()->arr_growth_ura = reply.arr_growth; };
    // True for every refusal: the list just fails to come, without a message.
    const auto silently = [](const PackageShopOutput&) { return true; };
    Post("sc_package_shop.php", {}, done, refused, {.before = keepGrowth, .onRefusal = silently});
}

void ShopRequests::ReqBpShop(int is_bp, Reply<ReqBpShopOutput> done, Refused refused) {
    Post("sc_bp_shop.php", {{"is_bp", is_bp}}, done, refused);
}

void ShopRequests::DoBuyBlueprint(int id_lut_item, int num, Reply<DoBuyBlueprintOutput> done, Refused refused) {
    CountPurchase(kBlueprints, id_lut_item);
    ReplySteps<DoBuyBlueprintOutput> replySteps{.loading = true};
    // Both ends belong to the range: 100 and 110 close the panel on a refusal, 99 and 111 don't.
    // The steps are built up beforehand because this one depends on the item.
    if (id_lut_item >= kFirstMaterial && id_lut_item <= kLastMaterial) replySteps.onRefusal = LeaveMaterials;
    Post("do_buy_blueprint.php", {{"id_lut_item", id_lut_item}, {"num", num}}, done, refused, replySteps);
}

void ShopRequests::DoSellBlueprint(int id_lut_item, int num, int is_bp, Reply<DoSellBlueprintOutput> done,
                                   Refused refused) {
    Post("do_sell_blueprint.php", {{"id_lut_item", id_lut_item}, {"num", num}, {"is_bp", is_bp}}, done, refused);
}

// Sends two events at different times: the number of draws at once, and "Random" from the `after`
// step, which hangs on the answer.
void ShopRequests::DoPickBlueprint(int pick_num, bool is_premium, Reply<DoPickBlueprintOutput> done, Refused refused) {
    WWWServer::instance()->SendEventSingular("BP draw ", std::to_string(pick_num));
    const auto count = [](DoPickBlueprintOutput&) { WWWServer::instance()->SendEventSingular(kMarket, "Random"); };
    Post("do_pick_blueprint.php", {{"pick_num", pick_num}, {"is_premium", is_premium}}, done, refused,
         {.after = count, .loading = true});
}

void ShopRequests::ReqSpecialShop(Reply<List<Shared<CSpecialShopItem>>> done, Refused refused) {
    Post("sc_shop_special.php", {}, OneField(&ReqSpecialShopOutput::arrSpecialShop, done), refused);
}

// Gives the same list as ReqSpecialShop, so a caller can show both with one handler.
void ShopRequests::DoSpecialShopRefresh(Reply<List<Shared<CSpecialShopItem>>> done, Refused refused) {
    Post({"do_refresh_specialshop_list.php", {.changesStocks = true}}, {},
         OneField(&ReqSpecialShopOutput::arrSpecialShop, done), refused, {.loading = true});
}

void ShopRequests::DoBuySpecialShop(int id_special_shop, Reply<DoBuySpecialShopOupput> done, Refused refused) {
    Post("do_buy_special_shop.php", {{"id_special_shop", id_special_shop}}, done, refused, {.loading = true});
}

void ShopRequests::ReqCollectorShopList(Reply<ReqCollectorShipListOutput> done, Refused refused) {
    Post("sc_shop_collector.php", {}, done, refused);
}

void ShopRequests::DoBuyCollectorShop(int id_collector_shop, Reply<DoBuyCollectorShopOupput> done, Refused refused) {
    Post("do_buy_collector_shop.php", {{"id_collector_shop", id_collector_shop}}, done, refused, {.loading = true});
}

// The word `struct` before the reply type is needed: within the class the bare name means this
// method. `tap` travels as `id_wq_res`.
void ShopRequests::DoCollectorShopRefresh(bool is_uranium, int tap, Reply<struct DoCollectorShopRefresh> done,
                                          Refused refused) {
    Post("do_refresh_collectorshop_list.php", {{"is_uranium", is_uranium}, {"id_wq_res", tap}}, done, refused,
         {.loading = true});
}

void ShopRequests::DoGotcha(int id_lut_item, Reply<DoGotchaOutput> done, Refused refused) {
    Post({"do_gotcha.php", {.changesStocks = true}}, {{"id_lut_item", id_lut_item}, CcLevel()}, done, refused,
         {.loading = true, .withoutStore = true});
}

void ShopRequests::DoItemMix(int id_lut_item, int mix_num, Reply<DoItemMixOutput> done, Refused refused) {
    Post("do_item_mix.php", {{"id_lut_item", id_lut_item}, {"mix_num", mix_num}}, done, refused, {.loading = true});
}

// The two lists belong together by position, so `nums` needs at least as many entries as `ids`.
// Ids 12 and 30 with numbers 5 and 1 give `item_type_num` 2, `id_lut_item_0` 12, `sell_num_0` 5,
// `id_lut_item_1` 30 and `sell_num_1` 1. With no ids only the count 0 is sent.
void ShopRequests::DoItemSell(const List<int>& ids, const List<int>& nums, Reply<DoItemSellOutput> done,
                              Refused refused) {
    JsonObject fields{{"item_type_num", ids.Count()}};
    for (int i = 0; i < ids.Count(); ++i)
        fields.Add(Concat("id_lut_item_", i), ids[i]).Add(Concat("sell_num_", i), nums[i]);
    Post("do_item_sell.php", fields, done, refused);
}

void ShopRequests::DoAddInven(int add_count, Reply<DoAddInvenOutput> done, Refused refused) {
    Post("do_add_inven.php", {{"add_count", add_count}}, done, refused, {.loading = true});
}

void ShopRequests::DoAddCargoPopulation(Reply<AddCargoPopulationOutput> done, Refused refused) {
    Post("do_add_cargo_population.php", {}, done, refused, {.loading = true});
}

void ShopRequests::DoAddEquipSlot(Reply<DoAddEquipSlotOutput> done, Refused refused) {
    Post("do_add_equip_slot.php", {}, done, refused, {.loading = true});
}

// All five amounts are sent each time, those of 0 included.
void ShopRequests::DoGetAdRwd(int food, int iron, int core, int uranium, int itemc, Reply<DoGetAdRwdOutput> done,
                              Refused refused) {
    Post("do_get_ad_rwd.php",
         {{"food_num", food},
          {"iron_num", iron},
          {"core_num", core},
          {"uraium_num", uranium},
          {"itemc_num", itemc},
          CcLevel()},
         done, refused, {.loading = true});
}

void ShopRequests::ReqPickGame(Reply<ReqPickGameOutput> done, Refused refused) {
    Post("sc_pick_game.php", {}, done, refused);
}

// The answer is taken as a plain BaseOutput, so `done` learns only how the request went; the state
// of the game comes from ReqPickGame.
void ShopRequests::DoPickGameEnter(int pick_num, Reply<BaseOutput> done, Refused refused) {
    Post("do_pick_game_enter.php", {{"pick_num", pick_num}}, done, refused, {.loading = true});
}
