// The hold: parts that are off the ship, in stacks. From here they go back onto the ship, and ship parts are stowed or
// sold. The panel also hosts the editor of formations.
//
// Sources: UICargoPanel.cpp (the hold), UICargoPanelFormations.cpp (entering, leaving and saving the editor).
#pragma once

#include "core/widgets/UIBase.h"
#include "engine/widgets/Widgets.h"

class CanvasGroup;
class PartsController;
class ScrollViewFormation;
class ScrollViewItem;
class SubUICargoEditLayout;
struct FormationInfo;
struct Parts;

class UICargoPanel : public UIBase {
public:
    Ref<CanvasGroup> canvasGroup;
    Ref<CanvasGroup> canvasRenderer;  // of the list alone
    Ref<Label> txtPopulation, txtEmpty;
    Ref<Image> imgProgress, imgDontTouch;
    Ref<Rect> rectContents;
    Ref<ScrollViewItem> scrollItem;  // the pattern of the cells
    Ref<Button> btnShip, btnCargoAdd;
    Ref<SubUICargoEditLayout> subUICargoLayout;
    List<Ref<ScrollViewItem>> listScrollView;
    int population = 0;   // of the parts in the hold
    Action callbackEdit;  // runs once, when the panel has been entered
    Ref<ScrollViewFormation> currentFormationScrollView;
    int selectIdx = 0;  // the formation that is being edited, from 0

    void Init();
    void ResetCargo(Action entered);
    void CreateCargoScrollview();
    // Gives each run of equal parts a cell.
    static void FillStacks(const List<Shared<Parts>>& sorted, const std::function<Ref<ScrollViewItem>()>& nextCell,
                           const std::function<void(Ref<ScrollViewItem>)>& tapped);
    bool IsAbleUseCargo(int pop) const;
    void AddCargo(const std::string& question, Action enlarged);
    void OfferMoreRoom(Action enlarged);  // AddCargo with the usual question

    // Out of the hold
    void OnClickInventoryItem(Ref<ScrollViewItem> cell);
    // Puts the first part of a stack on a free spot of the ship. None, with a notice, when the command centre can't
    // power it.
    Ref<PartsController> TakeFromStack(ScrollViewItem& cell);

    // The selected part of the ship
    void OnPartsCargo();
    void OnPartsDelete();
    void GetResSellParts(const PartsController& part, int& food, int& iron, int& core, int& uranium);

    // The editor of formations; indices count from 0
    void SelectDispatch(int index);
    void ShowFormationToEditLayout();
    void BuildFormationToEdit();
    // The parts that the formation leaves out although they can't go into the hold.
    List<int> GetDiffPartsInfo(int index);
    void ShowEditLayoutToFormation();
    void ExitEditLayout();
    void ExitLayout();  // asks first
    void DoSaveFormation();
    void DoRemoveParts(Ref<PartsController> part);

    void CheckUIFormaitonPop() {}  // The hold has no popup that a touch on the ship would close.

    void CargoEnter();  // once it has opened
    void OpenPopAnimation(Action action) override;
    void ClosePopAnimation(Action action) override;
    FIELDS(canvasGroup, canvasRenderer, txtPopulation, txtEmpty, imgProgress, imgDontTouch, rectContents, scrollItem,
           btnShip, btnCargoAdd, subUICargoLayout)
    OPERATIONS(ShowInventory, HideInventory)

    // Nothing calls these at present.
    int GetInventoryPopulation() const { return population; }
    void SettingFormation(const FormationInfo& formation);
    void ShowInventory();
    void HideInventory();

private:
    void RefreshInCargoMode();
    void SendCargoOut(Ref<PartsController> part);
    void Stow(int id_parts);
    void StowForGood(const Shared<Parts>& record);
    void Sell(const Shared<Parts>& record);
    Routine CoFadeInventory(float goal);
};
