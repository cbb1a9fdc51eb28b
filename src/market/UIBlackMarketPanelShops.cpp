// What the black market sells for uranium: upgrade items by count, packs of food and iron, and the special shop's few
// products of the day.
#include "cells/ScrollViewItem.h"
#include "core/IfAlive.h"
#include "core/player/PublicFunc.h"
#include "engine/storage/Json.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/ScrollViewCollector.h"
#include "market/inventory/UISellPanel.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "popups/QuestionPopup.h"
#include "shared/Materials.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"

namespace {
constexpr int kReportedItemPrice = 500;  // what the statistics count for any purchase of items

// Decides the way of buying in OnSelectLUTItem: these go through the panel with a count, anything
// else is confirmed and bought one at a time.
bool IsBoughtByCount(int id) { return kMaterials.Has(id) || id == Goods::kCore; }

void ReportResourcePurchase(const LUTResShop& pack) {
    const auto type = static_cast<EResType>(pack.res_type);
    const std::string event = type == EResType::food   ? "U_USE_FOOD_BUY"
                              : type == EResType::iron ? "U_USE_IRON_BUY"
                                                       : "";
    PublicFunc::instance()->AnalyticsCustomLog(event, {{"USER_NAME", WWWServer::instance()->GetUserName()},
                                                       {"USER_LEVEL", GameManager::instance()->GetCCLevel()},
                                                       {"URANIUM_USE_NUM", event.empty() ? 0 : pack.price}});
}
}  // namespace

List<Shared<BpShopItem>> UIBlackMarketPanel::UpgradeItems() {
    List<Shared<BpShopItem>> items;
    // Both ends of kMaterials belong to it, hence the <=.
    for (int id = kMaterials.first; id <= kMaterials.last; ++id) items.push_back(Make<BpShopItem>(BpShopItem{id, 0}));
    return items;
}

void UIBlackMarketPanel::CreateItemScrollview(List<Shared<BpShopItem>>& list) {
    ClearList();
    // Sorts the caller's list by cost, then by id. The id settles ties, since this sort isn't
    // stable: at equal cost, id 9 comes before id 12. An item without a table row counts as cost 0
    // here and gets no row in the loop below.
    std::ranges::sort(list, {}, [this](const Shared<BpShopItem>& item) {
        const Shared<LUTItem> row = WWWS()->GetLUTItem(item->id_lut_item);
        return std::pair(row ? row->buy_cost : 0, item->id_lut_item);
    });
    for (const Shared<BpShopItem>& item : list)
        if (const Shared<LUTItem> row = WWWS()->GetLUTItem(item->id_lut_item); row && row->is_bp == 0)
            AddItemRow(scrollviewItemBlackUpgradeItem, item);
}

void UIBlackMarketPanel::AddItemRow(Ref<ScrollViewItem> pattern, Shared<BpShopItem> item) {
    Instantiate(pattern, ListContent())->SetBpItem(ListContent(), item, [this, item] { OnSelectLUTItem(item); });
}

// Blueprints are confirmed first and checked for room in BuyBlueprint. Items bought by count are
// checked before the panel opens, and again in BuyUpgradeItems when the player accepts, as the
// inventory may have changed in between.
void UIBlackMarketPanel::OnSelectLUTItem(Shared<BpShopItem> li) {
    const int id = li->id_lut_item;
    if (!IsBoughtByCount(id))
        return Shopping::Confirm(IfAlive(this, [this, id] { BuyBlueprint(id); }), EUraniumBuyType::BpBuy,
                                 kReportedItemPrice);
    if (!GM()->CheckInventoryEmpty(id, {}, 1)) return;
    GM()->uiSell->SetBuyItem(id, li->num, IfAlive(this, &UIBlackMarketPanel::OnBuyClose),
                             IfAlive(this, &UIBlackMarketPanel::OnBuyOk));
    GM()->OpenSellPanel();
}

// Runs after the player has confirmed, so the room is checked as it is at that moment. One piece
// is requested.
void UIBlackMarketPanel::BuyBlueprint(int id_lut_item) {
    if (!GM()->CheckInventoryEmpty(id_lut_item, {}, 1)) return;
    WWWS()->DoBuyBlueprint(
        id_lut_item, 1, IfAlive(this, [this](DoBuyBlueprintOutput& reply) { GM()->ReceivedBuyBpShop(reply, true); }));
}

void UIBlackMarketPanel::OnBuyOk(int count, int id_lut_item) {
    BuyUpgradeItems(id_lut_item, count);  // The panel with the count and the price was the question.
    // This path doesn't pass through Shopping::Confirm, which is given the same type and price for
    // blueprints, so the spending is reported here.
    QuestionPopup::ReportSpending(EUraniumBuyType::BpBuy, kReportedItemPrice);
}

void UIBlackMarketPanel::BuyUpgradeItems(int id_lut_item, int count) {
    if (!GM()->CheckInventoryEmpty(id_lut_item, {}, 1)) return;
    const auto bought = [this](DoBuyBlueprintOutput& reply) {
        // The panel closes only once the server has answered, and before the reply is handled.
        OnBuyClose();
        GM()->ReceivedBuyBpShop(reply, false);
    };
    WWWS()->DoBuyBlueprint(id_lut_item, count, IfAlive(this, bought));
}

void UIBlackMarketPanel::OnBuyClose() { GM()->uiSell->CloseIfShown(); }

// The loading sign goes away even when no list came; the earlier packs are then kept. Null entries
// are erased because the rows are built without checking for them.
void UIBlackMarketPanel::SetResShop(const List<Shared<LUTResShop>>& packs) {
    if (ShowsShop(EBlackTap::eRes)) SetVisibleLoading(false);
    if (packs.Absent()) return;
    listResShop = packs;
    std::erase(listResShop, nullptr);
    if (ShowsShop(EBlackTap::eRes)) RefreshBlackMarketScrollview(EBlackTap::eRes);
}

void UIBlackMarketPanel::CreateResScrollview(const List<Shared<LUTResShop>>& list) {
    ClearList();
    for (const Shared<LUTResShop>& pack : list) {
        Instantiate(scrollviewItemBlackRes, ListContent())->SetResItem(ListContent(), pack, [this, pack] {
            OnSelectResShopItem(pack);
        });
    }
}

void UIBlackMarketPanel::OnSelectResShopItem(Shared<LUTResShop> rs) {
    // The session is checked before the question is put. The hold on the screen is captured by the
    // callback and so lasts as long as the callback does. The purchase gets an IfAlive of its own,
    // because the player answers later than the server.
    WWWS()->DoSesCheck(IfAlive(this, [this, rs, hold = POPM()->HoldScreen()](BaseOutput&) {
        Shopping::Confirm(IfAlive(this, [this, rs] { BuyResources(*rs); }));
    }));
}

void UIBlackMarketPanel::BuyResources(const LUTResShop& pack) {
    if (static_cast<EResType>(pack.res_type) == EResType::uranium) return;  // sold for money only
    // Worked out before the request is sent, so it describes the stocks as they were then. If
    // WhatFits gives 600 for a pack of 1000, fits is false and the player is told of the mail once
    // the reply is in.
    const bool fits = Shopping::WhatFits(static_cast<EResType>(pack.res_type), pack.num) == pack.num;
    const auto bought = [fits](DoBuyResOutput& reply) {
        GameManager::instance()->ReceivedBuyResShop(reply);
        if (!fits) Shopping::TellOfMail();
    };
    // Bound to the game manager and not to this panel, as the handler uses no member of the panel.
    WWWS()->DoBuyRes(pack.id_lut_res_shop, IfAlive(GM().Get(), bought));
    ReportResourcePurchase(pack);
}

// The mark and the loading sign are dealt with whether or not products came. Without products the
// earlier list stays. OnSpecialRefresh uses this method too, for the list it has paid for.
void UIBlackMarketPanel::SetSpecialShop(const List<Shared<CSpecialShopItem>>& products) {
    PublicFunc::instance()->SetSpecialNewMark();
    ShowOfferMarks();
    if (ShowsShop(EBlackTap::eSpecialShop)) SetVisibleLoading(false);
    if (products.Absent()) return;
    listSpecialShop = products;
    std::erase(listSpecialShop, nullptr);
    if (ShowsShop(EBlackTap::eSpecialShop)) RefreshBlackMarketScrollview(EBlackTap::eSpecialShop);
}

void UIBlackMarketPanel::CreateSpecialShopScrollview(const List<Shared<CSpecialShopItem>>& list,
                                                     Ref<ScrollViewCollector> pattern) {
    ClearList();
    for (const Shared<CSpecialShopItem>& product : list) {
        // The purchase is wrapped once and copied into the row's callback, so that it is there
        // when the player taps and then confirms.
        const Action buy = IfAlive(this, [this, product] { BuySpecial(product); });
        Instantiate(pattern, ListContent())
            ->SetCollectorShop(
                product->id_lut_item, product->buy_count, product->buy_limit_count, product->price,
                ECollectionShop::eUranium, [buy] { Shopping::Confirm(buy); }, product->item_num);
    }
}

// The product is held by Shared until the reply, so it outlives a list that is replaced in the
// meantime.
void UIBlackMarketPanel::BuySpecial(Shared<CSpecialShopItem> product) {
    WWWS()->DoBuySpecialShop(product->id_special_shop, IfAlive(this, [this, product](DoBuySpecialShopOupput& reply) {
                                 ReceivedSpecial(*product, reply);
                             }));
}

// Counts the purchase and redraws, then takes over the stocks and shows what was gained. A
// resource gets the popup with the stored amount; other items are delivered if the reply brings
// them.
void UIBlackMarketPanel::ReceivedSpecial(const CSpecialShopItem& product, DoBuySpecialShopOupput& reply) {
    // The product is looked up by id, because listSpecialShop may have been replaced since the
    // request and then holds other objects. If the id is gone, nothing is counted.
    for (const Shared<CSpecialShopItem>& listed : listSpecialShop)
        if (listed->id_special_shop == product.id_special_shop) ++listed->buy_count;
    if (ShowsShop(EBlackTap::eSpecialShop)) RefreshBlackMarketScrollview(EBlackTap::eSpecialShop);
    const EResType resource = Goods::ResourceOf(product.id_lut_item);
    // While another purchase waits the totals don't count yet, and what finds room then depends on this one.
    const int stored = static_cast<int>(Shopping::Store(resource, product.item_num));
    // This has to come after Store, which must see the stocks from before this reply.
    GM()->TakeStocks(reply);

    if (resource != EResType::none) POPM()->OpenSpecialCoreBuyComPopup(product.id_lut_item, true, stored, [] {});
    else if (reply.arr_my_item) Shopping::Deliver(reply.arr_my_item);
}

void UIBlackMarketPanel::OnSpecialRefresh() {
    // The fee is read once and captured, so the amount checked is also the amount taken off, even
    // if nx_basic changes before the reply.
    const int fee = WWWS()->nx_basic->change_collector_uranium;
    if (PublicFunc::instance()->CheckNeedMoreUranium(fee)) return;
    WWWS()->DoSpecialShopRefresh(IfAlive(this, [this, fee](List<Shared<CSpecialShopItem>>& products) {
        // The uranium is taken off only when the new list has come.
        GM()->AddResUpdate(0, 0, 0, -fee);
        SetSpecialShop(products);
    }));
}

// Each day at the same time the shop has a new list.
void UIBlackMarketPanel::RefreshSpecialShopMenu() {
    // Whole days are added until the next change lies ahead. If it was due 100,000 seconds ago,
    // one day of 86,400 still leaves it 13,600 in the past, and a second puts it 72,800 ahead.
    constexpr int kDay = 86'400;
    // Without player data or a positive specialshop_time there is nothing to move forward.
    if (const auto& player = WWWS()->nx_basic;
        player && player->specialshop_time > 0 && WWWS()->GetSpecialShopTime() <= 0) {
        while (WWWS()->GetSpecialShopTime() <= 0) player->specialshop_time += kDay;
        // A new list is fetched only while the player is looking at the shop.
        if (object->Active() && ShowsShop(EBlackTap::eSpecialShop)) SelectShop(EBlackTap::eSpecialShop);
    }
    // The countdown is plain text set on each call, so it moves on only as often as this method is
    // called.
    txtSpecialShopMenu->text =
        Shopping::WithCountdown(Localized("STRKEY#BLACK#MIDDLETAP#URASHOP#NOR"), WWWS()->GetSpecialShopTime());
}
