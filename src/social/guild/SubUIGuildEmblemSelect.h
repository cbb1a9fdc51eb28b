// The choice of a guild's emblem and of its colour.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewGuildEmblemBtn;

class SubUIGuildEmblemSelect : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Slider> colorslider;
    Ref<Button> btnFirst, btnLast;  // jump to the ends of the slider
    Ref<ScrollView> rectScroll;
    Ref<ScrollViewGuildEmblemBtn> scrollitem;  // the pattern of the emblems
    Ref<Button> btnOk;
    Ref<Image> imgGuildEmblem;
    int selectEmblem = 1, selectColor = 1;

    SubUIGuildEmblemSelect();
    // `chosen` hears of the choice only when the player confirms it.
    void ResetEiteEmblem(int emblem, int color, std::function<void(int emblem, int color)> chosen);
    void OnSelectEmblem(ScrollViewGuildEmblemBtn& button);
    void SliderValueChanged(float value);
    FIELDS(colorslider, btnFirst, btnLast, rectScroll, scrollitem, btnOk, imgGuildEmblem)

private:
    Ref<ScrollViewGuildEmblemBtn> selectItem;

    void ShowChoice();
};
