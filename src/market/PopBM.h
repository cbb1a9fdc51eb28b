// One package of the black market in a window of its own: chosen in the shop, or offered where something is short.
#pragma once

#include "engine/widgets/Widgets.h"
#include "popups/Popup.h"

class ScrollViewItem;
struct PackageShopItem;

class PopBM : public Popup {
public:
    Ref<ScrollViewItem> item;
    Ref<Button> btnExit;
    Ref<Object> objBtnBuy, objLimit;
    Ref<Rect> window;

    // `closed` runs when the window is closed.
    void SetItem(Shared<PackageShopItem> pack, BasePopupDel closed);
    void ClickOk();

    FIELDS(item, btnExit, objBtnBuy, objLimit, window)

private:
    BasePopupDel del;
};
