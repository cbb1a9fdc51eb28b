/*
 * Dresses one grid cell for its page and ties the tap to it. Equipment gets a frame by grade and
 * badges, other pages a fixed frame and a count. Greying a cell also gives it a tap that explains
 * why the item can't be mixed.
 */
#include "partsui/equipment/GridViewEquip.h"

#include "core/SetGrey.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "market/inventory/UIInventory.h"
#include "partsui/crafting/SubUICraftEquipMix.h"
#include "partsui/equipment/Equipment.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"

template struct Registered<GridViewEquip>;

void GridViewEquip::SetEquipGrid(Shared<MyItem> item, Action tap, int page, int count) {
    const auto look = static_cast<size_t>(page);
    const bool equipment = page == kEquipmentPage;
    equipItem = item;
    imgbg->colour = arrColbgColor[look];
    imgbg->sprite = arrSpBg[look];
    btnEquip->object->Get<Image>()->sprite = equipment ? Equipment::FrameOf(*item) : arrImgNormar[look];
    txtCount->object->SetActive(!equipment);
    txtCount->text = Format("x {0}", count);
    imgEquipIcon->sprite = ResManager::instance()->GetItemIcon(item->id_lut_item);
    // A cell may have shown equipment before, so both badges are hidden until ShowBadges decides.
    imgEquipMark->object->SetActive(false);
    imgEquipRank->object->SetActive(false);
    if (equipment) Equipment::ShowBadges(*item, imgEquipMark, imgEquipRank);
    if (imgEquipUsed) imgEquipUsed->object->SetActive(item->bused_formation);
    Utills::AddButtonEvent(btnEquip, std::move(tap));
}

// The handlers go together with the item, because the one for grey cells dereferences equipItem.
void GridViewEquip::SetNull() {
    equipItem = nullptr;
    btnEquip->RemoveHandlers();
}

void GridViewEquip::SetGrayScale() {
    SetGrey(*object, true);
    // The reason is worked out at the tap, so it follows what is chosen for mixing at that moment.
    Utills::AddButtonEvent(btnEquip, [this] {
        const char* why = GameManager::instance()->uiInventory->subUICraftEquipMix->WhyNotMixable(*equipItem);
        PopupManager::instance()->OpenNoticePopup(Localized(why), false);
    });
}

void GridViewEquip::SetUnGrayScale() { SetGrey(*object, false); }
