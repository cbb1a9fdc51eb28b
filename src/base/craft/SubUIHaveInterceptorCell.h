// How many craft of one kind stand in the hangar; grey while there is none.
#pragma once

#include "engine/widgets/Label.h"

class SubUIHaveInterceptorCell : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgItct;
    Ref<Label> txtCnt;

    void SetItctInfo(int kind, int lv, int count);
    FIELDS(imgItct, txtCnt)
};
