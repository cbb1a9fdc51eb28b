// A page of the hold that lists formations kept as texts, with a picture of each. No screen holds it: players switch
// formations with the side bar (UIFormationSide). Its layout is Blocks/base/SubUICargoFormation.
#pragma once

#include "engine/widgets/Widgets.h"

class CanvasGroup;
class ScrollViewFormation;
class UICargoPanel;
class UIFormationPop;
struct FormationInfo;

class SubUICargoFormation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btnShowFormation;
    Ref<CanvasGroup> canvasGroupFormation, canvasGroupFormationBg;
    Ref<Rect> rectFormation;  // slides in from the side
    Ref<ScrollView> rectFormationScroll;
    Ref<ScrollViewFormation> formationCell;  // the pattern of the cells
    Ref<UIFormationPop> uiFormationpop;
    Ref<UICargoPanel> uiCargo;
    List<Shared<FormationInfo>> listFormation;
    List<Ref<ScrollViewFormation>> listScrollItem;

    void InitFormation(Ref<UICargoPanel> panel);
    void SetFormations(const List<Shared<FormationInfo>>& formations);
    void OnShowFormation() {}  // The page does not open by its own button.
    void ShowFormationUI(float duration);
    Routine CoShowFormation(float duration);
    Routine CoHideFormation(float duration);

    static bool IsAbleFormation();  // not while a part of the ship is damaged or unfinished
    void SelectFormation(Ref<ScrollViewFormation> cell);
    void OnEdit();
    void OnApply();

    void RefreshMyShip();
    void ResetShipData(const FormationInfo& formation);
    void RevertShipFromFormation();
    FIELDS(btnShowFormation, canvasGroupFormation, canvasGroupFormationBg, rectFormation, rectFormationScroll,
           formationCell, uiFormationpop)

    void HideFormationUI(float duration);
    void DoSaveMyShipPosition() {}  // The server has no script that takes the places of a whole ship.
    void SendSaveFormation();
    void ReSelectFormationWhenExitLayout() {}  // The chosen cell stays as it is.

private:
    void StopSlides();
    void PlaceAt(float x);
    Routine CoSlideTo(float goal, float duration);
    Routine CoScrollTo(int index);
};
