/*
 * Sets whether a button works and, for a shortage, lets the result of CheckBMPop decide it, while
 * the callback handed to that check adds the click that opens the offer.
 */
#include "base/PanelButtons.h"

#include "core/Utills.h"
#include "engine/widgets/Widgets.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"

void SetUsable(const Ref<Button>& button, bool usable) {
    button->interactable = usable;
    button->object->Get<Image>()->sprite =
        ResManager::instance()->GetSprite(usable ? "btn_public_01_02" : "btn_public_01_03");
}

void BindToOffer(const Ref<Button>& button, EBMPop shortage, int needed) {
    const auto bind = [button](bool buyable, const Shared<PackageShopItem>& package) {
        if (buyable) Utills::AddButtonEvent(button, [package] { PopupManager::instance()->OpenBMPopup(package, {}); });
    };
    SetUsable(button, PublicFunc::instance()->CheckBMPop(shortage, needed, bind));
}
