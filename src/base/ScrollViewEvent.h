// Drags on the hold's list: one that goes to the right pulls a part out of its stack and carries it onto the ship.
#pragma once

#include "engine/widgets/Widgets.h"

class PartsController;
class ScrollViewItem;

class ScrollViewEvent : public Component {
public:
    static constexpr bool kOnCanvas = true;
    float swallowX = 30;   // pixels to the right from which a drag takes a part out
    float swallowY = 100;  // pixels up or down from which it only scrolls
    Ref<ScrollView> rectScroll;

    void OnBeginDrag(const Pointer& pointer) override;
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    FIELDS(swallowX, swallowY, rectScroll)

private:
    Vec2 firstpos{0};
    Ref<ScrollViewItem> pressedCell;
    Ref<PartsController> partsController;  // the part that is being carried
    bool bBuild = false;                   // This drag has had its one try.
    bool bScrolleditem = false;            // This drag only scrolls.

    void TakeOut(ScrollViewItem& cell, Vec3 place);
    void Carry(Vec3 place);
};
