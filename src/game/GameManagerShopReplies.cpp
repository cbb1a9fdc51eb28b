// What comes of buying, selling and watching adverts, and the room that it takes in the inventory.
#include <numeric>

#include "core/IfAlive.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/storage/Preferences.h"
#include "game/GameManager.h"
#include "map/UISector.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "market/UIBlackMarketPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/RewardList.h"
#include "shared/Trade.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"

namespace {
// Applies the server's replies to purchases, sales and adverts, and sells more inventory slots.
// Replies that carry stock totals go through TakeStocks, and shop lists go to uiBlackMarket. A
// gain in core or uranium is the reply's total minus the one held here, so it has to be worked out
// before TakeStocks replaces the latter. Slots are added ahead of the server's answer and taken
// back if it refuses.
constexpr int kExpansionSlots = 5, kExpansionUranium = kExpansionSlots * Trade::kUraniumPerSlot;
constexpr int kFlickeringBlueprints = 18;
constexpr int64_t kClockTicksPerSecond = 10'000'000;

// The count may be the difference of two totals and so fall below zero; it is then shown as 0.
void ShowReceived(int id_lut_item, int64_t count) {
    PopupManager::instance()->OpenItemRwdPopup({Rewarding::Entry(id_lut_item, std::max<int64_t>(count, 0))}, [] {});
}

// A negative count undoes: -1 takes 5 slots away and gives their uranium back.
void AddExpansions(GameManager& game, int count) {
    game.WWWS()->nx_basic->inven_num += count * kExpansionSlots;
    game.AddResUpdate(0, 0, 0, -count * kExpansionUranium);
}

void ExpandInventory(GameManager& game, const Action& expanded) {
    if (PublicFunc::instance()->CheckNeedMoreUranium(kExpansionUranium)) return;
    // The handler for success is empty because the slots are added right below; a refusal reverses
    // exactly that step. `expanded` doesn't wait for the answer either.
    game.WWWS()->DoAddInven(kExpansionSlots, {},
                            IfAlive(&game, [&game](const DefaultMsg&) { AddExpansions(game, -1); }));
    AddExpansions(game, 1);
    PopupManager::instance()->OpenNoticePopup("STRKEY#ADDINVENTORY", true);
    if (expanded) expanded();
}
}  // namespace

void GameManager::ReceivedBuyBpShop(DoBuyBlueprintOutput& reply, bool bBP) {
    // With 120 held and 150 in the reply, 30 were gained.
    const int64_t coreGained = reply.core_num - WWWS()->nx_basic->core_num;
    TakeStocks(reply);
    uiBlackMarket->SetBpShop(bBP ? reply.arr_bp_item : UIBlackMarketPanel::UpgradeItems(), bBP);
    if (!reply.arr_item) return;

    // This reply names the kind of the item in `id_item`.
    const int bought = reply.arr_item->id_item, count = reply.arr_item->item_num;
    // Core is a stock and has come with TakeStocks, so it isn't entered among the items as well.
    if (bought != Goods::kCore) PublicFunc::instance()->AddMyItem(bought, count, true);
    if (bBP) return;
    if (coreGained < 1) ShowReceived(bought, count);
    else ShowReceived(Goods::kCore, coreGained);
}

void GameManager::ReceivedSellBlueprint(DoSellBlueprintOutput& reply) {
    TakeStocks(reply);
    uiBlackMarket->SetBpShop(reply.arr_bp_item, true);
}

void GameManager::ReceivedSellItem(DoSellBlueprintOutput& reply) {
    TakeStocks(reply);
    uiBlackMarket->SetBpShop(reply.arr_bp_item, false);
}

void GameManager::ReceivedSellItem(DoItemSellOutput& reply) { TakeStocks(reply); }

void GameManager::ReceivedBuyResShop(DoBuyResOutput& reply) {
    TakeStocks(reply);
    uiBlackMarket->SetResShop(reply.arr_res_shop);
}

void GameManager::ReceivedBpShop(ReqBpShopOutput& reply) { uiBlackMarket->SetBpShop(reply.arr_bp_item, true); }

void GameManager::ReceivedDoGetAdRwd(DoGetAdRwdOutput& reply) {
    if (objCantTouchImage) objCantTouchImage->SetActive(false);
    if (uiSector->imgBlockSectorTouch) uiSector->imgBlockSectorTouch->SetActive(false);
    PublicFunc::instance()->AddAdViewCount();

    const int64_t uraniumGained = reply.uranium_num - WWWS()->nx_basic->uranium_num;
    // Asked while nx_basic still holds the stocks from before the reward, hence ahead of
    // TakeStocks.
    if (!Shopping::FitsIntoStores(reply.rwd_food_num, reply.rwd_iron_num)) Shopping::TellOfMail();
    TakeStocks(reply);
    if (reply.arr_item) PublicFunc::instance()->AddMyItem(*reply.arr_item);
    ShowReceived(Goods::kUranium, uraniumGained);
    // Whole seconds: 25,000,000 ticks are stored as 2.
    Preferences::SetText("AD_VIEW_TIME", Concat(Clock::Ticks() / kClockTicksPerSecond));
    Preferences::Save();
}

// True means that there is room, and the caller goes on itself without `callok`. On false the
// player is asked to expand, and `callok` runs later, once the expansion is ordered. An item
// already held joins its stack and needs no slot; equipment is not looked up as a stack. With 30
// slots and 28 in use, an addcount of 2 passes and 3 doesn't.
bool GameManager::CheckInventoryEmpty(int id_lut_item, Action callok, int addcount) {
    const Ref<PublicFunc> inventory = PublicFunc::instance();
    const Shared<MyItem> stack = Goods::IsEquipment(id_lut_item) ? nullptr : inventory->GetHaveItem(id_lut_item);
    if (stack && stack->item_num > 0) return true;
    if (WWWS()->nx_basic->inven_num >= inventory->GetMyInvenItemCount() + addcount) return true;

    Shopping::ConfirmPrice(Format(Localized("STRKEY#ASKINVENFULLANDEXPAND"), kExpansionSlots), kExpansionUranium,
                           IfAlive(this, [this, callok] { ExpandInventory(*this, callok); }));
    return false;
}

void GameManager::ShowBluePlrintPick(bool mail) {
    List<int> blueprints(kFlickeringBlueprints);
    std::iota(blueprints.begin(), blueprints.end(), 1);
    uiBlueprintPickGame->ReadyReward(rm->GetItemIcon(Trade::kRandomBlueprint), mail, blueprints);
    uiBlueprintPickGame->Open();
}

void GameManager::ShowItemPick(const List<int>& rewards, bool mail) {
    uiBlueprintPickGame->ReadyReward(rm->GetItemIcon(kGiftBox), mail, rewards);
    uiBlueprintPickGame->Open();
}

Routine GameManager::CheckOpenBMPop(Shared<PackageShopItem> package) {
    // Lets one step pass even if a popup could open at once, then waits until MayInterrupt agrees.
    do co_await FixedStep{};
    while (!PopupManager::instance()->MayInterrupt());
    PopupManager::instance()->OpenBMPopup(package,
                                          IfAlive(this, [this] { StartRoutine(&GameManager::CoCheckMonthRwd); }));
}
