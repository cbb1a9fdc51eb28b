// The equipment screen: the ship's parts in a row below, the spare equipment at the right, and the selected part with
// its slots (UIPartsSideInfo) between them.
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class CanvasGroup;
class PartsController;
class ScrollViewItem;
class SubUIEquipGrid;
class SubUIEquipInfo;
struct MyItem;

class UIEquipPanel : public UIBase {
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<SubUIEquipGrid> gridView;
    Ref<SubUIEquipInfo> selectEquip;  // the item that is chosen in the grid
    Ref<SubUIEquipInfo> slotEquip;    // the item in a slot of the selected part
    Ref<Button> btnMyShip;
    Ref<ScrollView> scrollVeiwParts;
    Ref<ScrollViewItem> listScrollViewParts;  // the pattern of the parts' cells
    Ref<Rect> rectTutorial;                   // over the first cell of the grid
    Ref<ScrollViewItem> lastScrollItem;       // the highlighted cell
    List<Ref<ScrollViewItem>> listPartsScrollView;
    // What is selected once the screen has opened: a part (none: the command centre) and its slot (0: none).
    Ref<PartsController> showParts;
    int showIndex = 0;

    void Init();
    void ResetMyEquip();
    void CreatePartsList();
    void RefreshSelectedCell();  // Its part has a new name.
    void OnClickEquipItem(Ref<ScrollViewItem> cell);
    // A part was selected on the ship itself, or the selection was dropped there.
    void ChangeSelectparts(Ref<PartsController> parts);
    void OnClickBG();
    void ShowSlotItem(Shared<MyItem> item, Action takeOut);
    void ShowMaskImage(Shared<MyItem> item);
    void HideMaskImage();
    void StartEquipSelectAnimation();
    void CallbackAnim();
    void SelecFirstParts();
    void ClearLastItem() { lastScrollItem = nullptr; }

    void EquipEnter() {}  // The end of the opening clip has done everything.
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(canvasGroup, gridView, selectEquip, slotEquip, btnMyShip, scrollVeiwParts, listScrollViewParts, rectTutorial)

private:
    void FillCell(Ref<ScrollViewItem> cell, Ref<PartsController> part);
    void Highlight(Ref<ScrollViewItem> cell);  // none: no cell
    void FollowPart(Ref<PartsController> parts);
    void CloseSlotPane();
    void ScrollTo(const Rect& cell);
    Routine CoMoveScrollIvew(float targetX);
    Routine CoSelecFirstParts();
};
