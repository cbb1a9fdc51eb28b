// The items that the player has ticked in the inventory's sale mode. Their whole stacks are sold together.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewInventoryItem;
class SubUIInventoryItem;
struct LUTItem;
struct MyItem;

class SubUIBatchSale : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnSale, btnClose;
    Ref<Object> rectScrollView;
    Ref<ScrollViewInventoryItem> scrollItem;  // the pattern of the cells
    Ref<SubUIInventoryItem> subUiInven;
    // In the order of choice. Each cell holds its item and that item's row of the table.
    List<Ref<ScrollViewInventoryItem>> listChild;

    void Init(Ref<SubUIInventoryItem> page);
    bool CheckItem(const Shared<LUTItem>& row) const { return static_cast<bool>(CellOf(listChild, row)); }
    void AddItem(Shared<LUTItem> row, Shared<MyItem> item);
    void Delitem(Shared<LUTItem> row);
    void ClearItem();
    void CheckSaleBtn() { btnSale->interactable = !listChild.empty(); }
    void OnSale();

    FIELDS(btnSale, btnClose, rectScrollView, scrollItem)

private:
    static Ref<ScrollViewInventoryItem> CellOf(const List<Ref<ScrollViewInventoryItem>>& cells,
                                               const Shared<LUTItem>& row);
};
