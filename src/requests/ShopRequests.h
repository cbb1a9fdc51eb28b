// Shops, items and the hold: bought, drawn, mixed, sold and extended. Prices are the server's business; most replies
// bring the player's new stocks.
#pragma once

#include "net/Requests.h"

struct AddCargoPopulationOutput;
struct BaseOutputWithRes;
struct CSpecialShopItem;
struct DoAddEquipSlotOutput;
struct DoAddInvenOutput;
struct DoBuyBlueprintOutput;
struct DoBuyCollectorShopOupput;
struct DoBuyResOutput;
struct DoBuySpecialShopOupput;
struct DoCollectorShopRefresh;
struct DoGetAdRwdOutput;
struct DoGotchaOutput;
struct DoItemMixOutput;
struct DoItemSellOutput;
struct DoPickBlueprintOutput;
struct DoSellBlueprintOutput;
struct LUTResShop;
struct PackageShopOutput;
struct ReqBpShopOutput;
struct ReqCollectorShipListOutput;
struct ReqPickGameOutput;
struct UraniumShopOutput;

class ShopRequests : protected Requests {
public:
    // Resources, and uranium for money
    void ReqResShop(Reply<List<Shared<LUTResShop>>> done, Refused refused = {});
    void DoBuyRes(int id_lut_res_shop, Reply<DoBuyResOutput> done, Refused refused = {});
    void ReqUraniumShop(Reply<UraniumShopOutput> done, Refused refused = {});
    void ReqPackageShop(Reply<PackageShopOutput> done, Refused refused = {});  // a refusal shows no message

    // Blueprints. Drawing takes an item (`is_premium`) or uranium.
    void ReqBpShop(int is_bp, Reply<ReqBpShopOutput> done, Refused refused = {});
    void DoBuyBlueprint(int id_lut_item, int num, Reply<DoBuyBlueprintOutput> done, Refused refused = {});
    void DoSellBlueprint(int id_lut_item, int num, int is_bp, Reply<DoSellBlueprintOutput> done, Refused refused = {});
    void DoPickBlueprint(int pick_num, bool is_premium, Reply<DoPickBlueprintOutput> done, Refused refused = {});

    // The special shop
    void ReqSpecialShop(Reply<List<Shared<CSpecialShopItem>>> done, Refused refused = {});
    void DoSpecialShopRefresh(Reply<List<Shared<CSpecialShopItem>>> done, Refused refused = {});
    void DoBuySpecialShop(int id_special_shop, Reply<DoBuySpecialShopOupput> done, Refused refused = {});

    // The Collector. `tap` is the currency of the open page when uranium pays for new offers, else 0.
    void ReqCollectorShopList(Reply<ReqCollectorShipListOutput> done, Refused refused = {});
    void DoBuyCollectorShop(int id_collector_shop, Reply<DoBuyCollectorShopOupput> done, Refused refused = {});
    void DoCollectorShopRefresh(bool is_uranium, int tap, Reply<struct DoCollectorShopRefresh> done,
                                Refused refused = {});

    // Items that hold others, mixing and selling; `nums` belongs to `ids`
    void DoGotcha(int id_lut_item, Reply<DoGotchaOutput> done, Refused refused = {});
    void DoItemMix(int id_lut_item, int mix_num, Reply<DoItemMixOutput> done, Refused refused = {});
    void DoItemSell(const List<int>& ids, const List<int>& nums, Reply<DoItemSellOutput> done, Refused refused = {});

    // More room
    void DoAddInven(int add_count, Reply<DoAddInvenOutput> done, Refused refused = {});
    void DoAddCargoPopulation(Reply<AddCargoPopulationOutput> done, Refused refused = {});
    void DoAddEquipSlot(Reply<DoAddEquipSlotOutput> done, Refused refused = {});

    // What an advert pays
    void DoGetAdRwd(int food, int iron, int core, int uranium, int itemc, Reply<DoGetAdRwdOutput> done,
                    Refused refused = {});

    // The game in which players pick a number
    void ReqPickGame(Reply<ReqPickGameOutput> done, Refused refused = {});
    void DoPickGameEnter(int pick_num, Reply<BaseOutput> done, Refused refused = {});

    // Nothing calls these at present.
    void DoBuyUranium(int id_lut_res_shop, Reply<BaseOutputWithRes> done, Refused refused = {});
};
