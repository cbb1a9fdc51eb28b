// The item that an upgrade uses up, in red while the player has too few of it.
#pragma once

#include "engine/widgets/Label.h"

class ListLimitBreaker;

class SubUIUpgradeItem : public Component {
public:
    static constexpr bool kOnCanvas = true;
    SubUIUpgradeItem();
    Ref<Image> imgIcon;
    Ref<Label> txtItemCount;
    Ref<Rect> rectFrame;                             // which the icon must fit
    OptionalRef<ListLimitBreaker> listLimitBreaker;  // takes the icon's place for an upgrade module

    void SetItem(int id_lut_item, int count);  // no item hides the row
    void SetGrayColor() { Show(false); }
    void SetNormalColor() { Show(true); }
    FIELDS(imgIcon, txtItemCount, rectFrame, listLimitBreaker)

private:
    void Show(bool shown);
};
