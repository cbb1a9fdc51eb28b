// One paint with its two colours.
#pragma once

#include "engine/widgets/Widgets.h"

struct LUTItem;

class ScrollViewPainting : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Label> txtItemname;
    OptionalRef<Object> imgCheck;        // the ship is painted with it
    Ref<Image> imgBg, imgBg2;            // main and secondary colour
    OptionalRef<Image> imgMain, imgSub;  // a spray can in these colours
    Ref<Button> btnSelect;
    bool bUsed = false;
    Shared<LUTItem> lutItem;

    void SetPaintItem(Shared<LUTItem> item, bool buse, std::function<void()> call, bool bshowspray);
    void ApplyColor() { Use(true); }
    void StopColor() { Use(false); }
    void SelectItem() { btnSelect->interactable = false; }
    void UnSelectItem() { btnSelect->interactable = true; }
    FIELDS(txtItemname, imgCheck, imgBg, imgBg2, imgMain, imgSub, btnSelect)

private:
    void Use(bool used);
};
