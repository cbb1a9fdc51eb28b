// What the player owns, and the workshop in which things are made of it. The screen keeps the lists that its pages
// show, and switches between them. Every change of the inventory resets it, also while it is closed.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"
#include "shared/Records.h"

class CanvasGroup;
class SubUICraftEquipMake;
class SubUICraftEquipMix;
class SubUICraftItem;
class SubUIInventoryItem;
class UIButton;
struct LUTItemMix;

enum class EInventoryPage { none = -1, inven, craft };
// Tabs count from 0 on each page.
enum class EInventoryTap { none = -1, all, inven_mat, inven_equip, etc, craft_mat = 0, craft_make, craft_mix };

class UIInventory : public UIBase {
public:
    Ref<Button> btnBack;
    List<Ref<UIButton>> arrBtnPage, arrBtnTap;
    List<Ref<Label>> arrTxtPage, arrTxtTap;
    Ref<SubUIInventoryItem> subUIinven;
    Ref<SubUICraftItem> subUICraft;
    Ref<SubUICraftEquipMake> subUICraftEquipMake;
    Ref<SubUICraftEquipMix> subUICraftEquipMix;
    Ref<CanvasGroup> canvasGroup;

    std::array<List<Shared<MyItem>>, 4> listInvenMyItem;  // by the tabs of the item page
    std::array<List<Shared<LUTItemMix>>, 2> listCraft;    // the first: recipes for materials
    EInventoryPage eInvenPage = EInventoryPage::inven;
    EInventoryTap eInvenTap = EInventoryTap::all;

    void Init();
    void InitLocalizing();
    // For the next reset.
    void SetPageAndTap(EInventoryPage page, EInventoryTap tab);
    void SetInvenList(const List<Shared<MyItem>>& items);
    void SetCraftList();
    void ResetInventory();
    // After a change of what the player owns. What she was looking at stays selected, and a recipe keeps its count.
    void RefreshInventory();
    void InventoryEnter() {}  // The reset before the opening has done all there is to do.
    // Shows the red dots; true when something that the player owns is new.
    bool CheckInventoryNewMark();
    void OnRadioButtonPage(EInventoryPage page);
    void OnRadioButtonTap(EInventoryTap tab);
    void CreateScrollView();
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;

    FIELDS(btnBack, arrBtnPage, arrBtnTap, arrTxtPage, arrTxtTap, subUIinven, subUICraft, subUICraftEquipMake,
           subUICraftEquipMix, canvasGroup)

private:
    bool Crafts(EInventoryTap tab) const { return eInvenPage == EInventoryPage::craft && eInvenTap == tab; }
    void ShowTabs();
    void FitGrids();
};
