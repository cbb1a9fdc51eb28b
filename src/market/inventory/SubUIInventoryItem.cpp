/*
 * Shows one tab of the inventory as a grid of reused cells, with a pane beside it for the selected
 * item. CreateScrollview fills the cells, arranges them and selects the first visible one;
 * OnSelectItem then opens the pane that suits the item. In sale mode the same taps go to
 * TickForSale, which keeps the ticks and the batch pane in step. selectIdx is a position in
 * listInven and is reset whenever the list is rebuilt. Init must come first, since the tabs are
 * read from the screen that it stores.
 */
#include "market/inventory/SubUIInventoryItem.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "game/GameManager.h"
#include "market/Goods.h"
#include "market/Shopping.h"
#include "market/SubUISelectView.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "market/inventory/SubUIBatchSale.h"
#include "net/WWWServer.h"
#include "partsui/equipment/SubUIEquipInfo.h"
#include "popups/PopupManager.h"
#include "shared/Trade.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/replies/ShopReplies.h"

template struct Registered<SubUIInventoryItem>;

namespace {
constexpr int kMostSlotsAtOnce = 50;
constexpr std::array kEquipmentWithoutValues = {909, 999, 1012};

bool CanBeSoldInBatch(const LUTItem& row) {
    const int id = row.id_lut_item;
    // Both ends of the currency range are kept from sale: an id equal to kBottleCap or kCreditCard
    // fails the test, as do those between them.
    return EItemType{row.item_type} != EItemType::other && row.is_bp < 1 && (id < kBottleCap || id > kCreditCard) &&
           !Goods::IsUpgradeMaterial(id) && !Goods::IsEquipment(id);
}

// Equipment is out of sight while it is fitted to a part, and while it is being made: it has no values yet.
bool LiesInInventory(const MyItem& item) {
    if (item.id_parts >= 1) return false;
    // One value above 0 is enough for equipment to count as finished. With both at 0 it stays
    // hidden, unless its id is in kEquipmentWithoutValues. Anything else is visible once it is not
    // on a part.
    return !Goods::IsEquipment(item.id_lut_item) || item.equip_value_1 > 0 || item.equip_value_2 > 0 ||
           std::ranges::count(kEquipmentWithoutValues, item.id_lut_item) > 0;
}

int SlotsForSale() {
    const NxBasic& player = *WWWServer::instance()->nx_basic;
    // The slots that can still be bought, not the free ones: 150 owned of at most 200 gives 50.
    return player.max_inven_count - player.inven_num;
}
}  // namespace

void SubUIInventoryItem::Init(Ref<UIInventory> screen) {
    uiInven = screen;
    Utills::AddButtonEvent(btnSaleAll, [this] { OnSaleAll(); });
    Utills::AddButtonEvent(btnAddInvenCount, [this] { OnAddInven(); });
    // The batch pane needs its page before the reset below, which already clears it through
    // SetSaleMode.
    subUiBatchSale->Init(this);
    ResetSubInventory();
    object->SetActive(false);
}

void SubUIInventoryItem::ResetSubInventory() {
    selectIdx = -1;
    SetSaleMode(false);
}

// Switches buttons and panes only. The cells keep their former order and greyness until
// CreateScrollview runs, as OnSaleAll does right after. The batch is emptied in both directions,
// so no choice outlives the mode.
void SubUIInventoryItem::SetSaleMode(bool on) {
    bSaleMode = on;
    objTopTitle->SetActive(on);
    btnSaleAll->object->SetActive(!on);
    btnAddInvenCount->object->SetActive(!on && SlotsForSale() > 0);
    ShowPane(on ? subUiBatchSale.Get() : nullptr);
    subUiBatchSale->ClearItem();
}

void SubUIInventoryItem::OnSaleAll() {
    SetSaleMode(!bSaleMode);
    CreateScrollview(nowTap);
}

void SubUIInventoryItem::ChangeTap() {
    // Leaves the sale mode if it is on and otherwise does nothing, so it can be called without
    // asking first.
    if (bSaleMode) OnSaleAll();
}

void SubUIInventoryItem::ShowPane(const Component* pane) {
    for (const Component* each :
         std::initializer_list<Component*>{&*subUiBatchSale, &*subUiSelectView, &*subUIEquipInfo})
        each->object->SetActive(each == pane);
}

void SubUIInventoryItem::CreateScrollview(EInventoryTap tab) {
    if (!uiInven || static_cast<size_t>(tab) >= uiInven->listInvenMyItem.size()) return;
    nowTap = tab;
    FillCells(uiInven->listInvenMyItem[static_cast<size_t>(tab)]);
    ArrangeCells();
    scrollrect->StopMovement();
    scrollrect->content->at = Vec2(0);

    // Items out of sight still have a cell in listInven, an inactive one. The tab is therefore
    // empty when no cell is active, even if the list is not.
    const auto first = std::ranges::find_if(listInven, [](const auto& cell) { return cell->object->Active(); });
    const bool empty = first == listInven.end();
    txtEmptyObj->text = Localized("STRKEY#NOEXISTSHOWLIST");
    txtEmptyObj->object->SetActive(empty);
    objEmptyImage->SetActive(empty);

    // Must come before OnSelectItem: a left-over index equal to the new one would count as a
    // second tap and deselect it.
    selectIdx = -1;
    if (bSaleMode) return;
    if (empty) ShowPane(nullptr);
    else OnSelectItem(static_cast<int>(first - listInven.begin()), *first);
}

void SubUIInventoryItem::FillCells(const List<Shared<MyItem>>& items) {
    while (listInvenPrefabs.size() < items.size()) listInvenPrefabs.push_back(Instantiate(invenItem, rectScrollInven));
    // listInvenPrefabs only grows and keeps the spare cells, while listInven has just those of
    // this tab. Every item gets an entry, hidden ones too, so the `i` in a cell's handler is also
    // its position in listInven.
    listInven.clear();
    for (int i = 0; i < listInvenPrefabs.Count(); ++i) {
        const Ref<ScrollViewInventoryItem> cell = listInvenPrefabs[i];
        cell->object->SetActive(i < items.Count() && LiesInInventory(*items[i]));
        if (i >= items.Count()) {
            cell->SetNull();
            continue;
        }
        cell->SetItem(WWWServer::instance()->GetLUTItem(items[i]->id_lut_item), items[i],
                      [this, i, cell] { OnSelectItem(i, cell); });
        listInven.push_back(cell);
    }
}

// In sale mode what can be sold comes first, and the rest is grey.
void SubUIInventoryItem::ArrangeCells() {
    int sellable = 0;
    for (int i = 0; i < listInven.Count(); ++i) {
        ScrollViewInventoryItem& cell = *listInven[i];
        const bool forSale = bSaleMode && CanBeSoldInBatch(*cell.lutItem);
        cell.SetCheck(false);
        cell.SetCheckMode(forSale);
        if (bSaleMode && !forSale) cell.SetBtnGrayScale();
        else cell.UnSetBtnGrayScale();
        // Only the order on screen changes; listInven keeps its own, so the indices hold. Take A,
        // which cannot be sold, then B and C, which can: A goes to 0, B to 0 and C to 1, which
        // leaves B, C, A.
        cell.object->SetSiblingIndex(forSale ? sellable++ : i);
    }
}

void SubUIInventoryItem::OnSelectItem(int index, Ref<ScrollViewInventoryItem> cell) {
    if (bSaleMode) return TickForSale(*cell);
    if (index < 0) return;
    if (selectIdx >= 0) listInven[selectIdx]->SetCheck(false);
    // A second tap on the selected cell lets go of it, and the pane closes.
    selectIdx = index == selectIdx ? -1 : index;
    if (selectIdx < 0) return ShowPane(nullptr);

    cell->SetCheck(true);
    if (Goods::IsEquipment(cell->lutItem->id_lut_item)) {
        ShowPane(subUIEquipInfo.Get());
        subUIEquipInfo->SetEquipItem(cell->myItem, false, Localized("STRKEY#SELECTEQUIP"), {}, {});
        subUIEquipInfo->HideEquipButton();
    } else {
        ShowPane(subUiSelectView.Get());
        subUiSelectView->SetItem(cell->myItem, -1, false);
    }
}

Shared<MyItem> SubUIInventoryItem::SelectedItem() const {
    return selectIdx < 0 ? nullptr : listInven[static_cast<size_t>(selectIdx)]->myItem;
}

// For use after the list has been rebuilt, when the first visible cell is selected. It compares
// ids, since the item may be a new object by then. If the item is at 4, the selection moves there;
// if it is the selected cell, nothing happens, as another tap would deselect it. If it is gone,
// that tap is made on purpose. The scroll position comes last because CreateScrollview sets it to
// 0.
void SubUIInventoryItem::SelectAgain(const Shared<MyItem>& item, Vec2 scrolled) {
    const auto same = std::ranges::find_if(listInven, [&item](const auto& cell) {
        return item && cell->object->Active() && cell->myItem->id_lut_item == item->id_lut_item &&
               cell->myItem->id_item == item->id_item;
    });
    const bool isThere = same != listInven.end();
    const int index = isThere ? static_cast<int>(same - listInven.begin()) : selectIdx;
    if (index >= 0 && !(isThere && index == selectIdx)) OnSelectItem(index, listInven[index]);  // or lets go of it
    scrollrect->content->at = scrolled;
}

void SubUIInventoryItem::TickForSale(ScrollViewInventoryItem& cell) {
    if (!CanBeSoldInBatch(*cell.lutItem))
        return PopupManager::instance()->OpenNoticePopup("STRKEY#INVENTORY#DONOTSELL", false);
    // The batch pane decides whether the item is chosen, not the tick, which only follows it.
    const bool chosen = subUiBatchSale->CheckItem(cell.lutItem);
    cell.SetCheck(!chosen);
    if (chosen) subUiBatchSale->Delitem(cell.lutItem);
    else subUiBatchSale->AddItem(cell.lutItem, cell.myItem);
}

void SubUIInventoryItem::ShowInvenSituation() {
    if (!uiInven) return;
    const int slots = WWWServer::instance()->nx_basic->inven_num;
    const int used = PublicFunc::instance()->GetMyInvenItemCount();
    btnAddInvenCount->object->SetActive(!bSaleMode && SlotsForSale() > 0);
    // Red begins when the slots are just full: 50 of 50 is red, 49 of 50 is not.
    txtInvenCount->text = Format(used < slots ? "<size=20>{0}/</size><size=18>{1}</size>"
                                              : "<color=#FF0000><size=20>{0}/</size></color><size=18>{1}</size>",
                                 used, slots);
}

void SubUIInventoryItem::OnAddInven() {
    // With 120 slots still to be had the offer is 50, with 30 it is 30. At 0 a notice replaces the
    // question.
    const int count = std::min(kMostSlotsAtOnce, SlotsForSale());
    if (count <= 0) return PopupManager::instance()->OpenNoticePopup("STRKEY#ERRCONNOTADDINVEN", false, {}, true);
    Shopping::ConfirmPrice(Format(Localized("STRKEY#ASKADDINVENTORY#INVEN"), count), count * Trade::kUraniumPerSlot,
                           IfAlive(this, [this, count] { AddSlots(count); }));
}

void SubUIInventoryItem::AddSlots(int count) {
    WWWServer::instance()->DoAddInven(count, IfAlive(this, [this](DoAddInvenOutput& reply) {
                                          // The reply carries the new total, which replaces the
                                          // old one; `count` is not added. It has to be stored
                                          // before ShowInvenSituation, which reads it for the
                                          // label and the button.
                                          WWWServer::instance()->nx_basic->inven_num = reply.inven_num;
                                          GameManager::instance()->TakeStocks(reply);
                                          ShowInvenSituation();
                                          PopupManager::instance()->OpenNoticePopup("STRKEY#ADDINVENTORY", true);
                                      }));
}
