// The item page of the inventory: the items of one tab in a grid, and the details of the chosen one beside it. In sale
// mode the player ticks several items and sells them together. The page also sells further slots.
#pragma once

#include "engine/widgets/Widgets.h"
#include "market/inventory/UIInventory.h"

class ScrollViewInventoryItem;
class SubUIBatchSale;
class SubUIEquipInfo;
class SubUISelectView;

class SubUIInventoryItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<ScrollViewInventoryItem> invenItem;  // the pattern of the cells
    Ref<ScrollView> scrollrect;
    Ref<Object> rectScrollInven;
    Ref<Button> btnSaleAll, btnAddInvenCount;
    Ref<Label> txtInvenCount, txtEmptyObj;
    Ref<Object> objTopTitle, objEmptyImage;
    Ref<SubUIBatchSale> subUiBatchSale;
    Ref<SubUISelectView> subUiSelectView;
    Ref<SubUIEquipInfo> subUIEquipInfo;

    Ref<UIInventory> uiInven;
    List<Ref<ScrollViewInventoryItem>> listInvenPrefabs;  // every cell that was ever made
    List<Ref<ScrollViewInventoryItem>> listInven;         // one for each item of the tab, in its order
    EInventoryTap nowTap = EInventoryTap::all;
    int selectIdx = -1;
    bool bSaleMode = false;

    void Init(Ref<UIInventory> screen);
    void ResetSubInventory();
    void CreateScrollview(EInventoryTap tab);
    void OnSelectItem(int index, Ref<ScrollViewInventoryItem> cell);
    Shared<MyItem> SelectedItem() const;
    // After the list was filled anew, which selects its first item: `item` instead or, without it, nothing.
    void SelectAgain(const Shared<MyItem>& item, Vec2 scrolled);
    // Leaves sale mode.
    void ChangeTap();
    void OnSaleAll();
    void OnAddInven();
    void ShowInvenSituation();

    FIELDS(invenItem, scrollrect, rectScrollInven, btnSaleAll, btnAddInvenCount, txtInvenCount, txtEmptyObj,
           objTopTitle, objEmptyImage, subUiBatchSale, subUiSelectView, subUIEquipInfo)

private:
    void SetSaleMode(bool on);
    void FillCells(const List<Shared<MyItem>>& items);
    void ArrangeCells();
    void ShowPane(const Component* pane);  // none hides all three
    void TickForSale(ScrollViewInventoryItem& cell);
    void AddSlots(int count);
};
