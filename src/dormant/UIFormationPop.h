// The two or three buttons beside the chosen cell on the hold's page of formations.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class UIFormationPop : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectChild;
    Ref<Image> imgFrame;
    Ref<Button> btnFunc1, btnFunc2, btnFunc3;
    Ref<Label> txtFunc1, txtFunc2, txtFunc3;

    // `check`: the cell's formation is in force already, so it can't be applied.
    void ShowBtnPop(const Rect& cell, bool check, Action edit, Action apply, Action third);
    void SetData(bool editMode);
    void HidePop();
    bool IsShowPop() const;
    FIELDS(rectChild, imgFrame, btnFunc1, btnFunc2, btnFunc3, txtFunc1, txtFunc2, txtFunc3)
};
