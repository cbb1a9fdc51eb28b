/*
 * Fills or empties one mixing slot. SetItem shows the picture or the prompt, and SetEquip and
 * UnSetEquip call it first and then set lutEquip, which it leaves alone.
 */
#include "partsui/crafting/SubUIEquipMixList.h"

#include "core/Utills.h"
#include "partsui/equipment/Equipment.h"
#include "resources/ResManager.h"

template struct Registered<SubUIEquipMixList>;

static constexpr Colour kChosenMixSlotColour{0.31f, 0.91f, 0.9f, 0.63f};

void SubUIEquipMixList::UnSetEquip(Action tap) {
    SetItem(nullptr);
    lutEquip = nullptr;
    Utills::AddButtonEvent(btnEquipSelect, std::move(tap));
}

void SubUIEquipMixList::SetEquip(Shared<MyItem> item) {
    // SetItem has to come first, because it hides both badges; ShowBadges then turns on those that
    // have a sprite.
    SetItem(item);
    lutEquip = Equipment::RowOf(*item);
    Equipment::ShowBadges(*item, imgEquipKind, imgEquipRank);
}

void SubUIEquipMixList::SetItem(Shared<MyItem> item) {
    myItem = std::move(item);
    txtEquipSelect->object->SetActive(!myItem);
    for (const Ref<Image>& image : {imgEquipIcon, imgEquipKind, imgEquipRank})
        if (image) image->object->SetActive(false);
    // Without an item the slot stays at the prompt, with its three images hidden just above.
    if (!myItem || !imgEquipIcon) return;
    imgEquipIcon->object->SetActive(true);
    imgEquipIcon->sprite = ResManager::instance()->GetItemIcon(myItem->id_lut_item);
    imgEquipIcon->SetNativeSize();
}

void SubUIEquipMixList::SelectItem() {
    imgEquipFrame->sprite = spSelectFrame;
    imgEquipBg->colour = kChosenMixSlotColour;
}

void SubUIEquipMixList::UnSelectItem() {
    imgEquipFrame->sprite = spNormalFrame;
    imgEquipBg->colour = Colour();
}
