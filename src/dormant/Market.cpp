// What src/market offers by name, though nothing calls it at present.
#include "market/UIBlackMarketPanel.h"
#include "market/adverts/ADAbleRwdPopup.h"
#include "market/adverts/ListAdAccRwd.h"
#include "market/inventory/ScrollViewInventoryItem.h"

void UIBlackMarketPanel::ClosePopAnimationBpPick(Action action) {
    closeCallback = std::move(action);
    PlayClosing({EUiAnimation::bppick_hide2, EUiAnimation::blackmarket_show_bg});
}

void ADAbleRwdPopup::InitLocal() {
    for (const Ref<ListAdAccRwd>& row : arrListAdAccRwd) row->InitLocal(true);
}

void ScrollViewInventoryItem::ReSetItem() {
    if (lutItem && myItem) SetItem(lutItem, myItem, callBack);
}
