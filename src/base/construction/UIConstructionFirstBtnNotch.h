// Moves the icon and the text of an entry of the construction ship's chooser clear of the screen's notch.
#pragma once

#include "engine/widgets/Label.h"

class UIConstructionFirstBtnNotch : public Component {
public:
    Ref<Image> icon;
    Ref<Label> txt;
    float firstIconposx = -1, txtIconposx = -1;  // where the layout put them; -1 until that is known

    void OnCreate() override;
    FIELDS(icon, txt)
};
