// What src/market offers by name, though nothing calls it at present.
#include "core/RTLOG.h"
#include "core/animation/EUiAnimation.h"
#include "core/animation/UIAnimationController.h"
#include "game/GameManager.h"
#include "game/home/ScrollViewLoading.h"
#include "market/UIBlackMarketPanel.h"
#include "market/adverts/ADAbleRwdPopup.h"
#include "market/adverts/ListAdAccRwd.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "market/picks/SubUIBPPick.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"

void UIBlackMarketPanel::ClosePopAnimationBpPick(Action action) {
    // Stored before the animation starts, so that it is in place however soon the closing ends.
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::bppick_hide2, EUiAnimation::blackmarket_show_bg});
}

void ADAbleRwdPopup::InitLocal() {
    for (const Ref<ListAdAccRwd>& row : arrListAdAccRwd) row->InitLocal(true);
}

void ScrollViewInventoryItem::ReSetItem() {
    // Repeats SetItem with the values kept in the row; a row that lacks either of the two is left
    // alone.
    if (lutItem && myItem) SetItem(lutItem, myItem, callBack);
}

void UIBlackMarketPanel::OnBlackMarketBuy() {
    if (PM()->tempShopLut) GM()->CloseAllPopUp();
    else RTLOG::CLOGN("m_shop_selectParts is null");
}

void SubUIBPPick::OnBack() {
    GameManager::instance()->uianimation->uianimation->Play(NameOf(EUiAnimation::bppick_hide2));
}

// Adds rows for entries that just arrived. They must already be in the panel's full list, because
// the number of the first new row is worked out from its length.
template <class Legend>
void UIBlackMarketPanel::AddLegendScrollView(const List<Shared<Legend>>& added) {
    // The four lists differ in type, so std::get picks the one for Legend at compile time. The
    // tuple is temporary but holds references, so `all` is the member list itself.
    const auto& all = std::get<List<Shared<Legend>>&>(
        std::tie(listLeagueTop, listLegendaryDeath, listLegendarySlayer, listLegendaryDiplomacy));
    // With 50 entries in all and 20 of them new, the first new row is number 31.
    AddLegendRows(added, all.Count() - added.Count() + 1);
    if (scrollViewLoading) scrollViewLoading->RestAtEnd();
}

// The body stands only in this file, so other files can link to just these kinds. A further kind
// needs its list in the tie above and a line here.
template void UIBlackMarketPanel::AddLegendScrollView(const List<Shared<LeaguePvp>>&);
template void UIBlackMarketPanel::AddLegendScrollView(const List<Shared<LegendaryDeath>>&);
template void UIBlackMarketPanel::AddLegendScrollView(const List<Shared<LegendarySlayer>>&);
template void UIBlackMarketPanel::AddLegendScrollView(const List<Shared<LegendaryDiplomacy>>&);
