/*
 * Shows one item with the amount that is required of it, while item id 0 empties and hides the
 * row. Show greys the images as well as switching the object, so each filled row has to pass
 * through SetNormalColor to undo an earlier empty one.
 */
#include "base/construction/SubUIUpgradeItem.h"

#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "market/ListLimitBreaker.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"

template struct Registered<SubUIUpgradeItem>;

SubUIUpgradeItem::SubUIUpgradeItem() = default;

void SubUIUpgradeItem::SetItem(int id_lut_item, int count) {
    if (id_lut_item == 0) {
        imgIcon->object->SetActive(false);
        txtItemCount->text.clear();
        return SetGrayColor();
    }
    const Sprite* icon = ResManager::instance()->GetItemIcon(id_lut_item);
    const bool asModule = listLimitBreaker && PublicFunc::IsUpgradeModule(id_lut_item);
    if (listLimitBreaker) {
        listLimitBreaker->object->SetActive(asModule);
        listLimitBreaker->SetItem(icon);
    }
    imgIcon->object->SetActive(!asModule);
    imgIcon->sprite = icon;
    imgIcon->SetNativeSize();
    const Vec2 room = rectFrame->RealSize() / imgIcon->object->rect->RealSize();
    // The 1 keeps small icons from growing: an 80x40 icon in a 60x60 frame gets min(0.75, 1.5, 1)
    // = 0.75.
    imgIcon->object->SetLocalScale(std::min({room.x, room.y, 1.0f}));
    SetNormalColor();

    const Shared<MyItem> owned = PublicFunc::instance()->GetHaveItem(id_lut_item);
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id_lut_item);
    // Without a record of the item the text is red, even for a count of 0.
    txtItemCount->colour = owned && owned->item_num >= count ? Colour::White : PublicVar::colorRed;
    txtItemCount->text = Concat(row ? Localized(row->name) : "", "\nx ", count);
}

void SubUIUpgradeItem::Show(bool shown) {
    for (const Ref<Image>& image : object->GetAllInChildren<Image>(Hidden::Include)) image->grey = !shown;
    object->SetActive(shown);
}
