// Blueprints on the black market: those on sale, the draw of one or eleven, and selling one's own.
#include "cells/ScrollViewItem.h"
#include "core/IfAlive.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "market/UIBlackMarketPanel.h"
#include "market/inventory/UISellPanel.h"
#include "market/picks/UIBlueprintPickGame.h"
#include "net/EcodeManager.h"
#include "net/WWWServer.h"
#include "shared/Refusals.h"
#include "shared/Trade.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"

namespace {
// Alpha per second: a full layer is gone after half a second and back after one.
constexpr float kMarketFadeOutPerSecond = 2, kMarketFadeInPerSecond = 1;
// Twice as long as a layer needs to rise from 0 to 1, so during the second half of the fade-in the
// layers merely rest at their target.
constexpr float kMarketFadeInSeconds = 2;
}  // namespace

// Blueprints and upgrade items share listBpShop, so a reply replaces whichever kind was there. The
// loading mark ends even when no list came, but then the old list stays. The rows are redrawn only
// if the tab of that kind is on show; for another tab the list is just kept. Null entries are
// dropped here because the row builders dereference each one.
void UIBlackMarketPanel::SetBpShop(const List<Shared<BpShopItem>>& bps, bool bbp) {
    const EBlackTap tab = bbp ? EBlackTap::eBpt : EBlackTap::eItm;
    if (ShowsShop(tab)) SetVisibleLoading(false);
    if (bps.Absent()) return;
    listBpShop = bps;
    std::erase(listBpShop, nullptr);
    if (ShowsShop(tab)) RefreshBlackMarketScrollview(tab);
}

void UIBlackMarketPanel::CreateBpScrollview(const List<Shared<BpShopItem>>& list) {
    // Must be read before ClearList, which takes the old rows away. It is true only when the page
    // already stood there with a draw on top, and it relies on a row bearing the name of its
    // pattern.
    const bool drawsAreFirst =
        ListContent()->ChildCount() > 0 && ListContent()->Child(0)->name == scrollviewItemPick->object->name;
    ClearList();
    for (const int count : {1, Trade::kLargePick})
        Instantiate(scrollviewItemPick, ListContent())
            ->SetPickItem(IfAlive(this, &UIBlackMarketPanel::OnSelectPickItem), count);
    // Entries without a row in the item table are skipped, and so are upgrade items, which the
    // shared list may also hold.
    for (const Shared<BpShopItem>& item : list)
        if (const Shared<LUTItem> row = WWWS()->GetLUTItem(item->id_lut_item); row && row->is_bp == 1)
            AddItemRow(scrollviewItemBlackBp, item);
    AddPackageRow("nx_bppick_pack");
    // When its offer came late it stands below: what she reaches for stays in its place, also after a purchase.
    const Ref<Object> package = ListContent()->Find(scrollviewItemPackage->object->name);
    if (package && drawsAreFirst) package->SetAsLastSibling();
}

void UIBlackMarketPanel::OnSelectPickItem(Ref<Button>, int count) {
    // Blocks touches until the purchase is settled. Closing the confirmation lifts the block, as
    // does each early return in Pick; after a draw, CoPickEnd does it. A new way out of this path
    // has to call NoTouchBlock too, or the screen stays blocked.
    imgBlockTouch->SetActive(true);
    Shopping::Confirm(IfAlive(this, [this, count] { Pick(count); }), EUraniumBuyType::BpPick, Trade::PickPrice(count),
                      IfAlive(this, &UIBlackMarketPanel::NoTouchBlock));
}

void UIBlackMarketPanel::Pick(int count) {
    if (WWWS()->nx_basic->uranium_num < Trade::PickPrice(count)) {
        EcodeManager::instance()->EcodeMsg(0, Why::NoUranium, "");
        return NoTouchBlock();
    }
    if (!GM()->CheckInventoryEmpty(0, {}, 1)) return NoTouchBlock();
    // The draw opens right after the request is sent, without waiting for the reply. Both outcomes
    // therefore go to the pick game: ReceivedPick hands it the blueprints, and a failure cancels
    // it.
    WWWS()->DoPickBlueprint(count, false, IfAlive(this, &UIBlackMarketPanel::ReceivedPick),
                            IfAlive(this, [this](const DefaultMsg&) { GM()->uiBlueprintPickGame->CancelPick(); }));
    ShowBluePrintPick();
}

void UIBlackMarketPanel::ReceivedPick(DoPickBlueprintOutput& reply) {
    // Each id in the reply stands for one piece, so an id that was drawn twice is added twice. The
    // refresh follows once, after the whole loop.
    for (const int id : reply.id_blueprint) PublicFunc::instance()->AddMyItem(id, 1, false);
    PublicFunc::instance()->RefreshMyItem();
    GM()->TakeStocks(reply);
    GM()->uiBlueprintPickGame->SetPickItem(reply.id_blueprint);
}

void UIBlackMarketPanel::ShowBluePrintPick() {
    // This check has to come before the stops below, after which the routine would no longer count
    // as running.
    if (RoutineRuns(&UIBlackMarketPanel::CoPickEnd)) SetPickEnd();  // or it would come back half faded
    StopRoutine(&UIBlackMarketPanel::CoPickStart);
    StopRoutine(&UIBlackMarketPanel::CoPickEnd);
    StartRoutine(&UIBlackMarketPanel::CoPickStart);
    GM()->ShowBluePlrintPick(false);
}

Routine UIBlackMarketPanel::CoPickStart() {
    // Kept before the loop lowers them, since CoPickEnd raises each layer no higher than these
    // values. Starting from a layer at 0.3 would bring it back only to 0.3 during the fade-in.
    backAlpha = backCanvasGroup->alpha;
    constructionAlpha = constructionCanvasGroup->alpha;
    depthAlpha = depthCanvasGroup->alpha;
    const float step = kMarketFadeOutPerSecond * FixedStep::kLength;
    // `left` falls at the same rate as a full layer. With a fixed step of 0.02 s, for example,
    // `step` is 0.04 and about 25 rounds bring 1 down to 0. A fainter layer gets there sooner and
    // stays at 0.
    for (float left = 1; left > 0; left -= step) {
        for (const Ref<CanvasGroup>& layer : {backCanvasGroup, constructionCanvasGroup, depthCanvasGroup})
            layer->alpha = MoveTowards(layer->alpha, 0.0f, step);
        co_await FixedStep{};
    }
}

void UIBlackMarketPanel::PickEnd() {
    // Otherwise both routines would pull at the same alphas in opposite directions.
    StopRoutine(&UIBlackMarketPanel::CoPickStart);
    RestartRoutine(&UIBlackMarketPanel::CoPickEnd);
}

// The closing clips of the draw hold the back key meanwhile. They also let go of it, whatever becomes of this routine.
Routine UIBlackMarketPanel::CoPickEnd() {
    // Touches are allowed again as the fade-in begins, not when it ends.
    NoTouchBlock();
    const float step = kMarketFadeInPerSecond * FixedStep::kLength;
    for (float passed = 0; passed < kMarketFadeInSeconds; passed += FixedStep::kLength) {
        backCanvasGroup->alpha = std::min(backCanvasGroup->alpha + step, backAlpha);
        constructionCanvasGroup->alpha = std::min(constructionCanvasGroup->alpha + step, constructionAlpha);
        depthCanvasGroup->alpha = std::min(depthCanvasGroup->alpha + step, depthAlpha);
        co_await FixedStep{};
    }
    SetPickEnd();
}

void UIBlackMarketPanel::SetPickEnd() {
    // Full, whatever was remembered, because ShowBluePrintPick also uses this to get a clean start
    // when it cuts a fade-in short.
    backCanvasGroup->alpha = constructionCanvasGroup->alpha = depthCanvasGroup->alpha = 1;
}

void UIBlackMarketPanel::CreateMyBpScrollview(Ref<Object> parent, Ref<ScrollViewItem> scrollitem) {
    const bool blueprints = ShowsShop(EBlackTap::eBpt), materials = ShowsShop(EBlackTap::eItm);
    List<Shared<MyItem>>& inventory = PublicFunc::instance()->listMyItem;
    // Sorts the player's own inventory in place, cheapest first, so the new order outlasts this
    // list. Items of equal cost keep their order, and one without a table row counts as 0.
    if (materials)
        std::ranges::stable_sort(inventory, {}, [this](const Shared<MyItem>& item) {
            const Shared<LUTItem> row = WWWS()->GetLUTItem(item->id_lut_item);
            return row ? row->buy_cost : 0;
        });

    // The old rows must be gone before the new ones come, since the child count below decides
    // whether the empty notice shows.
    parent->DestroyChildrenNow();
    for (const Shared<MyItem>& item : inventory) {
        const Shared<LUTItem> row = WWWS()->GetLUTItem(item->id_lut_item);
        if (!row || item->item_num < 1) continue;
        if ((blueprints && row->is_bp == 1) || (materials && Goods::IsUpgradeMaterial(item->id_lut_item)))
            Instantiate(scrollitem, parent)->SetMyBluePrint(parent, item, [this, item] { OpenSellPop(item); });
    }

    myBluePrint->object->SetActive(true);
    txtNoItemInMyBp->object->SetActive(parent->ChildCount() == 0);
    // On other tabs no row was added, and the two labels keep their last text.
    if (!blueprints && !materials) return;
    myBluePrint->text = Localized(materials ? "STRKEY#BLACK#UPGRADEITEM#MYUPGRADEITEM" : "STRKEY#BLACK#BLUEPRINT#MYBP");
    txtNoItemInMyBp->text =
        Localized(materials ? "STRKEY#BLACKMARKET#UPGRADEITEM_NOITEM" : "STRKEY#BLACKMARKET#MYBLUEPRINT_NOITEM");
}

void UIBlackMarketPanel::OpenSellPop(Shared<MyItem> item) {
    GM()->uiSell->SetSellBluePrint(item, IfAlive(this, &UIBlackMarketPanel::OnSellClose),
                                   IfAlive(this, &UIBlackMarketPanel::OnSellOk));
    GM()->OpenSellPanel();
}

void UIBlackMarketPanel::OnSellOk(int count, Shared<MyItem> item) {
    const Ref<PublicFunc> inventory = PublicFunc::instance();
    const int id = item->id_lut_item;
    // Looked up again by id, as the stack may have changed since the row was built. If it is gone,
    // `taken` is 0 and nothing is removed.
    const Shared<MyItem> stack = inventory->GetHaveItem(id);
    const int taken = stack ? std::min(count, stack->item_num) : 0;
    // Noted now, since the player may have changed tabs by the time the reply comes.
    const bool blueprint = ShowsShop(EBlackTap::eBpt);

    const auto sold = [this, blueprint](DoSellBlueprintOutput& reply) {
        if (blueprint) GM()->ReceivedSellBlueprint(reply);
        else GM()->ReceivedSellItem(reply);
    };
    // The pieces leave the inventory before the server has answered, so a refusal must return
    // exactly what was taken. Selling 5 of 7 leaves 2, and a failure adds 5 again; if only 3 were
    // held, 3 come back.
    const auto putBack = [inventory, id, taken](const DefaultMsg&) { inventory->AddMyItem(id, taken, true); };
    WWWS()->DoSellBlueprint(id, count, blueprint, IfAlive(this, sold), IfAlive(this, putBack));

    if (stack) stack->item_num -= taken;
    // An emptied stack leaves the list altogether, before the refresh.
    if (stack && stack->item_num == 0) inventory->listMyItem.Remove(stack);
    inventory->RefreshMyBluePrintItem();
    OnSellClose();
}
