/*
 * Holds the choice for a joint sale as a row of cells and sells it. The inventory page adds and
 * removes items as its own cells are ticked, and a tap on a cell here removes it from both sides.
 * listChild is the only record of the choice, so each change to it ends in CheckSaleBtn. OnSale
 * sums the proceeds, asks the player and hands ids and counts to Shopping.
 */
#include "market/inventory/SubUIBatchSale.h"

#include "core/IfAlive.h"
#include "core/Utills.h"
#include "engine/templates/Templates.h"
#include "market/Shopping.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "market/inventory/SubUIInventoryItem.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/tables/ItemRecords.h"

template struct Registered<SubUIBatchSale>;

void SubUIBatchSale::Init(Ref<SubUIInventoryItem> page) {
    subUiInven = page;
    Utills::AddButtonEvent(btnSale, [this] { OnSale(); });
    Utills::AddButtonEvent(btnClose, [this] { subUiInven->ChangeTap(); });
    ClearItem();
}

Ref<ScrollViewInventoryItem> SubUIBatchSale::CellOf(const List<Ref<ScrollViewInventoryItem>>& cells,
                                                    const Shared<LUTItem>& row) {
    // Compares pointers to the table row, not ids, so callers must pass the row that the cell was
    // given.
    const auto found = std::ranges::find_if(cells, [&](const auto& cell) { return cell->lutItem == row; });
    return found == cells.end() ? Ref<ScrollViewInventoryItem>() : *found;
}

void SubUIBatchSale::AddItem(Shared<LUTItem> row, Shared<MyItem> item) {
    const Ref<ScrollViewInventoryItem> cell = Instantiate(scrollItem, rectScrollView);
    cell->SetItem(row, item, [this, row] { Delitem(row); });
    listChild.push_back(cell);
    CheckSaleBtn();
}

// `row` is taken by value on purpose. When the tap comes from the cell itself, destroying that
// cell can take the handler and its captured row along, and the row is still needed to find the
// tick in the inventory.
void SubUIBatchSale::Delitem(Shared<LUTItem> row) {
    if (const Ref<ScrollViewInventoryItem> cell = CellOf(listChild, row)) {
        listChild.Remove(cell);
        cell->object->DestroyNow();
    }
    if (const Ref<ScrollViewInventoryItem> ticked = CellOf(subUiInven->listInven, row)) ticked->SetCheck(false);
    CheckSaleBtn();
}

void SubUIBatchSale::ClearItem() {
    rectScrollView->DestroyChildrenNow();
    listChild.clear();
    CheckSaleBtn();
}

void SubUIBatchSale::OnSale() {
    std::map<EResType, int64_t> proceeds;
    List<int> ids, counts;  // An answer that changes the inventory takes the ticks away, also while she is asked.
    for (const Ref<ScrollViewInventoryItem>& cell : listChild) {
        // Widened before multiplying: 30,000 pieces at 100,000 each make 3,000,000,000, more than
        // a 32-bit int holds.
        proceeds[static_cast<EResType>(cell->lutItem->sell_res_type)] +=
            int64_t{cell->lutItem->sell_cost} * cell->myItem->item_num;
        ids.push_back(cell->myItem->id_lut_item);
        counts.push_back(cell->myItem->item_num);
    }

    // Only food and iron are checked for room. A type that nothing sells for reads as 0 here,
    // because the map creates the entry.
    const bool fits = Shopping::FitsIntoStores(proceeds[EResType::food], proceeds[EResType::iron]);
    // The lists are captured as copies, with equal positions belonging together. ChangeTap leaves
    // the sale mode and so empties listChild before Shopping::Sell is reached.
    const Action sell = IfAlive(this, [this, ids, counts] {
        subUiInven->ChangeTap();
        Shopping::Sell(ids, counts);
    });
    const auto shown = [&](EResType type) { return ToInt(static_cast<double>(proceeds[type])); };
    PopupManager::instance()->OpenPartsSellPopup(Localized("STRKEY#INVENTORY#BTNSELLALL"),
                                                 Localized("STRKEY#ASK#SELECTITEMSELL"), shown(EResType::food),
                                                 shown(EResType::iron), shown(EResType::core), shown(EResType::uranium),
                                                 fits ? sell : Action([sell] { Shopping::AskToSellAnyway(sell); }));
}
