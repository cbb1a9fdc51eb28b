// The bar of formations at the side of the home screen. It slides open to switch between saved layouts of the ship, to
// edit one, or to unlock another.
#pragma once

#include "engine/widgets/Widgets.h"

class ButtonFormation;
class FadingGroup;
struct FormationInfoNew;

// Why a formation can't be applied.
enum class EErrorFormation {
    none,
    add,        // It has no layout yet.
    construct,  // It leaves out a part that is being built or upgraded, or a legend part.
    upgrade,
    cargo_inc,  // The hold can't take what it leaves out.
    repair,     // It leaves out a part that is under repair or waits for it.
};

class UIFormationSide : public Component {
public:
    Ref<FadingGroup> group;
    Ref<Button> btnArrow, btnEdit;
    Ref<Rect> rectFormation;               // the strip that slides
    Ref<Rect> rectShowMenu;                // holds the edit button
    Ref<ButtonFormation> selectFormation;  // stands for the formation in force while the bar is closed
    List<Ref<ButtonFormation>> arr_btnformation;
    int selectIndex = 0, selectShowMenu = 0;  // Like all indices here, they count from 0.
    bool bOpened = false;

    // After every change that can make a formation possible or impossible.
    void InitFormationBtns();
    EErrorFormation CheckFormation(int idx);
    void ShowEditMode(int idx);
    void ShowEditDispath(int index);
    void AskAddFormation();
    void OpenFormationSideArrow() { Slide(true); }

    // Builds the ship anew as the formation in force has it, with all that depends on it.
    void RebuildShip();
    static Shared<FormationInfoNew> FormationAt(int idx);  // none where the server sent none
    static bool Holds(const Shared<FormationInfoNew>& formation, int id_parts);

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    FIELDS(group, btnArrow, btnEdit, rectFormation, rectShowMenu, selectFormation, arr_btnformation)

    // Nothing calls these at present.
    void CloseFormationSideArrow() { Slide(false); }

private:
    void SetUpButton(int idx);
    void Apply(int idx);
    void OnArrow();
    void Slide(bool open);
    void SizeSelectFormation();
    void EndSlide();
    Routine CoSlideFormationSide();
    Routine RotateArrow(float endScale);
};
