/*
 * Shows one package in its own window and fits the window to it. SetItem keeps the callback that
 * ClickOk hands over on closing, after which an open upgrade panel is filled again.
 */
#include "market/PopBM.h"

#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "market/Shopping.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<PopBM>;

static constexpr float kHeight = 344, kHeightWithoutLimit = 300;

void PopBM::SetItem(Shared<PackageShopItem> pack, BasePopupDel closed) {
    Show();
    del = std::move(closed);
    Utills::AddButtonEvent(btnExit, [this] { ClickOk(); });
    const bool growth = pack->pid == "nx_growth_pack";
    // The growth and start packages have no limit to show, so their window is 300 high instead of
    // 344.
    objLimit->SetActive(!growth && pack->pid != "nx_start_pack");
    window->size.y = objLimit->Active() ? kHeight : kHeightWithoutLimit;
    // The growth package loses its buy button once its count is above 0; others keep it.
    objBtnBuy->SetActive(!growth || pack->count <= 0);
    item->SetPackageItem(pack, Shopping::AnswerPurchase, false, true);
}

// The panel that was short of something shows its prices anew.
void PopBM::ClickOk() {
    HideAfter(del);
    // Without a game there is no panel to fill again.
    if (!GameManager::IsCreate()) return;
    const Ref<GameManager> game = GameManager::instance();
    if (game->uiUpgradeSpt->object->Shown()) game->uiUpgradeSpt->SetUpgradeSptPanel();
    else if (game->uiUpgrade->object->Shown()) game->uiUpgrade->SetUpgradePanel();
}
