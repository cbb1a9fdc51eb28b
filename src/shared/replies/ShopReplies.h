// What the shops offer and what comes of buying, mixing and selling.
#pragma once

#include "shared/replies/PartReplies.h"
#include "shared/tables/ItemRecords.h"

// One package as the shop shows it.
struct PackageShopItem {
    int index = 0;
    std::string pid, price;  // the store's product, and its price as text
    int is_dc = 0;
    std::string dt_dc_event_end;
    std::string title, description;  // text keys
    int maxcount = 0, count = 0;     // how many may be bought, 0: any number; how many were
    bool GetAbleBuy() const { return count < maxcount; }
};

struct AddCargoPopulationOutput : BaseOutputWithRes {
    int cargo_max_population = 0;
    FIELDS(cargo_max_population)
};

struct DoAddInvenOutput : BaseOutputWithRes {
    int inven_num = 0;
    FIELDS(inven_num)
};

struct ReqResShopOutput : DefaultMsg {
    List<Shared<LUTResShop>> arr_res_shop;
    FIELDS(arr_res_shop)
};

struct DoBuyResOutput : BaseOutputWithRes {
    // The same rows as in ReqResShopOutput, so the answer to a purchase can refresh the shop
    // without a second request.
    List<Shared<LUTResShop>> arr_res_shop;
    FIELDS(arr_res_shop)
};

struct BpShopItem {
    int id_lut_item = 0, num = 0;
    FIELDS(id_lut_item, num)
};

struct ReqBpShopOutput : DefaultMsg {
    List<Shared<BpShopItem>> arr_bp_item;
    FIELDS(arr_bp_item)
};

struct DoBuyBlueprintOutput : BaseOutputWithRes {
    List<Shared<BpShopItem>> arr_bp_item;
    // A single item despite the arr_ prefix, next to the real list above it.
    Shared<MyItem> arr_item;
    FIELDS(arr_bp_item, arr_item)
};

struct DoSellBlueprintOutput : BaseOutputWithRes {
    List<Shared<BpShopItem>> arr_bp_item;
    FIELDS(arr_bp_item)
};

struct CSpecialShopItem {
    int id_special_shop = 0, id_lut_item = 0;
    int price = 0;  // uranium
    int buy_count = 0, item_num = 0, buy_limit_count = 0, dt_refresh_item = 0;
    FIELDS(id_special_shop, id_lut_item, price, buy_count, item_num, buy_limit_count, dt_refresh_item)
};

struct ReqSpecialShopOutput : DefaultMsg {
    List<Shared<CSpecialShopItem>> arrSpecialShop;
    FIELDS(arrSpecialShop)
};

// Names the offer by id_special_shop and brings one item, but no list of offers, unlike the two
// blueprint answers above.
struct DoBuySpecialShopOupput : BaseOutputWithRes {
    int id_special_shop = 0;
    Shared<MyItem> arr_my_item;
    FIELDS(id_special_shop, arr_my_item)
};

struct CCollectorItem {
    int id_collector_shop = 0, id_lut_item = 0;
    int id_need_lut_item = 0;  // what the Collector takes for it: 601, 602 or 603
    // There is no buy_limit_count here as in CSpecialShopItem, so a limit on purchases cannot be
    // read from this record.
    int id_order = 0, price = 0, buy_count = 0, item_num = 0, dt_refresh_item = 0;
    FIELDS(id_collector_shop, id_lut_item, id_need_lut_item, id_order, price, buy_count, item_num, dt_refresh_item)
};

struct ReqCollectorShipListOutput : DefaultMsg {
    List<Shared<CCollectorItem>> arr_collector;
    int dt_remain = 0;
    FIELDS(arr_collector, dt_remain)
};

struct DoBuyCollectorShopOupput : BaseOutputWithRes {
    int id_collector_shop = 0, id_lut_item = 0;
    Shared<MyItem> arr_my_item;
    FIELDS(id_collector_shop, id_lut_item, arr_my_item)
};

// Brings a list of offers like ReqCollectorShipListOutput but no dt_remain, so the time shown
// beside the list has to come from that other reply.
struct DoCollectorShopRefresh : BaseOutputWithRes {
    List<Shared<CCollectorItem>> arr_collector;
    FIELDS(arr_collector)
};

// Both UraniumShopOutput and PackageShopOutput list these rows, so a change here reaches both
// replies.
struct UraniumShopItem {
    Text pid, price;
    int uranium_num = 0, is_dc = 0;
    Text dt_dc_event_end;
    FIELDS(pid, price, uranium_num, is_dc, dt_dc_event_end)
};

struct UraniumShopOutput : DefaultMsg {
    List<Shared<UraniumShopItem>> arr_uranium_shop;
    // The same pair of members also stands in each row. The two levels are separate values:
    // reading one says nothing about the other.
    int is_dc = 0;
    Text dt_dc_event_end;
    FIELDS(arr_uranium_shop, is_dc, dt_dc_event_end)
};

// Holds just the count and the price. The title, description and maxcount of a PackageShopItem
// have no counterpart here and must come from elsewhere.
struct PackageServerItem {
    int count = 0;  // bought so far
    Text price;
    FIELDS(count, price)
};

struct PackageList {
    // The nine packages are named members and not a list, so a new one needs both a member here
    // and an entry in FIELDS. Each pointer starts empty and has to be tested before its count or
    // price is read.
    Shared<PackageServerItem> nx_start_pack, nx_rich_pack, nx_rich_pack_half, nx_1week_pack, nx_growth_pack,
        nx_premium_pack, nx_bppick_pack, nx_upgradeparts_pack, nx_upgradeplus_pack;
    FIELDS(nx_start_pack, nx_rich_pack, nx_rich_pack_half, nx_1week_pack, nx_growth_pack, nx_premium_pack,
           nx_bppick_pack, nx_upgradeparts_pack, nx_upgradeplus_pack)
};

struct PackageShopOutput : DefaultMsg {
    Shared<PackageList> arr_packages;
    List<Shared<UraniumShopItem>> arr_uranium_shop;
    int is_dc = 0;
    Text dt_dc_event_end;
    List<int> arr_growth;
    FIELDS(arr_packages, arr_uranium_shop, is_dc, dt_dc_event_end, arr_growth)
};

struct DoPickBlueprintOutput : BaseOutputWithRes {
    // Several ids may arrive, although the name is in the singular.
    List<int> id_blueprint;
    FIELDS(id_blueprint)
};

struct DoGetPdOutput : BaseOutputWithRes {
    int is_jackpot = 0;
    FIELDS(is_jackpot)
};

struct DoGotchaOutput : DefaultMsg {
    // The items are held by value, so there are no empty pointers to test for in this list.
    List<NewMyItem> arr_item;
    FIELDS(arr_item)
};

// Mixing and selling add no members, but each keeps a reply type of its own, so one can grow
// without touching the other.
struct DoItemMixOutput : BaseOutputWithRes {};
struct DoItemSellOutput : BaseOutputWithRes {};

struct DoGetAdRwdOutput : BaseOutputWithRes {
    Shared<NewMyItem> arr_item;
    // What the reward itself consists of, kept apart from what the base brings. An amount that is
    // not filled in stays 0, and arr_item stays empty when no item is set.
    int rwd_food_num = 0, rwd_iron_num = 0, rwd_core_num = 0, rwd_uranium_num = 0, rwd_item_c_num = 0;
    FIELDS(arr_item, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num, rwd_item_c_num)
};

// A round of the game in which the player picks a number.
struct ReqPickGameOutput : DefaultMsg {
    int cur_round = 0;
    int64_t cur_dt_end = 0;
    // One reply spans two rounds. The pre_ members and my_pre_pick_num belong to the round before,
    // while cur_round, cur_dt_end and my_cur_pick_num belong to the present one; do not compare a
    // pick of one round with the number of the other.
    int pre_round = 0, pre_picked_num = 0, confirm_result = 0, my_pre_pick_num = 0, my_cur_pick_num = 0;
    FIELDS(cur_round, cur_dt_end, pre_round, pre_picked_num, confirm_result, my_pre_pick_num, my_cur_pick_num)
};

// No script answers with it at present.
struct DoPickGameConfirmOutput : DefaultMsg {
    int pre_picked_num = 0, pre_my_pick_num = 0;
    FIELDS(pre_picked_num, pre_my_pick_num)
};
