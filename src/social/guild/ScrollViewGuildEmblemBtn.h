// One of the emblems that a guild can choose.
#pragma once

#include "engine/widgets/Widgets.h"

class ScrollViewGuildEmblemBtn : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Button> btn;
    Ref<Image> img;
    int index = 0;  // the emblem's number, from 1

    void SetItem(int emblem, bool chosen, std::function<void(ScrollViewGuildEmblemBtn& button)> tapped);
    void SelectItem() { btn->interactable = false; }
    void UnSelectItem() { btn->interactable = true; }
    FIELDS(btn, img)
};
