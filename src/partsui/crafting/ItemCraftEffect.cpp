/*
 * Fills one celebration popup for several kinds of result. Each form of SetPopup first runs Begin,
 * which undoes what an earlier showing switched on and draws a plain icon in a plain frame. It
 * then replaces frame, badges or icon where the item calls for it, and ends with Present for the
 * name and count. Begin has to come first, since it would wipe out the later steps.
 */
#include "partsui/crafting/ItemCraftEffect.h"

#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "market/Goods.h"
#include "market/ListLimitBreaker.h"
#include "market/Shopping.h"
#include "net/WWWServer.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/paint/ScrollViewPainting.h"
#include "resources/ResManager.h"

template struct Registered<ItemCraftEffect>;

// Shows the item's plain icon under a sign; the forms change what is special about theirs.
void ItemCraftEffect::Begin(int id_lut_item, bool bought, const Sprite* title, BasePopupDel closed) {
    Prepare(std::move(closed));
    if (listLimit) listLimit->object->SetActive(false);
    if (listPainting) listPainting->object->SetActive(false);
    // The title and the sign for bought things exclude each other: one is on when the other is
    // off.
    if (objBuyCom) objBuyCom->SetActive(bought);
    imgTitle->object->SetActive(!bought);
    imgTitle->sprite = title;
    imgTitle->SetNativeSize();
    imgEquipKind->object->SetActive(false);
    imgEquipRank->object->SetActive(false);
    rectBg->object->Get<Image>()->sprite = spFrame;
    itemIcon->object->SetActive(true);
    Shopping::ShowWithin(*itemIcon, ResManager::instance()->GetItemIcon(id_lut_item), rectBg->RealSize());
}

void ItemCraftEffect::ShowEquipment(MyItem& item) {
    rectBg->object->Get<Image>()->sprite = Equipment::FrameOf(item);
    Equipment::ShowBadges(item, imgEquipKind, imgEquipRank);
}

void ItemCraftEffect::Present(const std::string& name, const std::string& count) {
    txtItemName->text = name;
    txtItemCount->text = count;
}

void ItemCraftEffect::SetPopup(Shared<LUTItem> item, int count, BasePopupDel closed) {
    Begin(item->id_lut_item, false, spCraftCom, std::move(closed));
    Present(Localized(item->name), "x" + Utills::GetComma1000(count));
}

void ItemCraftEffect::SetPopup(Shared<MyItem> item, bool craft, BasePopupDel closed) {
    Begin(item->id_lut_item, false, craft ? spCraftCom : spCombinCom, std::move(closed));
    ShowEquipment(*item);
    Present(Goods::NameOf(item->id_lut_item), "");
}

// The count has no name because it is not used. An upgrade module or a paint gets its own view
// only if the popup has that view; otherwise the plain icon from Begin stays.
void ItemCraftEffect::SetPopup(Shared<MyItem> item, bool buy, int, BasePopupDel closed) {
    const int id = item->id_lut_item;
    const Shared<LUTItem> row = WWWServer::instance()->GetLUTItem(id);
    Begin(id, buy, spCraftCom, std::move(closed));
    if (PublicFunc::IsUpgradeModule(id) && listLimit) {
        itemIcon->object->SetActive(false);
        listLimit->object->SetActive(true);
        // Begin has already loaded the item's icon, so its sprite is reused although the image is
        // hidden.
        listLimit->SetItem(itemIcon->sprite);
    } else if (Goods::IsPaint(id) && listPainting && row) {
        itemIcon->object->SetActive(false);
        listPainting->object->SetActive(true);
        listPainting->SetPaintItem(row, false, {}, true);
    } else if (Goods::IsEquipment(id)) {
        ShowEquipment(*item);
    }
    Present(Goods::NameOf(id), "");
}

void ItemCraftEffect::SetPopup(int id_lut_item, bool buy, int count, BasePopupDel closed) {
    Begin(id_lut_item, buy, spCraftCom, std::move(closed));
    // An id that is no resource gets an empty name and only its count, such as "x5".
    Present(Goods::IsResource(id_lut_item) ? Goods::NameOf(id_lut_item) : "", Concat("x", count));
}
