// Lies on the object of a scroll view and tells a screen when the player drags its list or lets go of it, so that the
// screen can load more rows at the end.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Widgets.h"

class BlackMarketScrollViewEvent : public Component {
public:
    static constexpr bool kOnCanvas = true;
    using PointerAction = std::function<void(const Pointer&)>;
    Ref<ScrollView> rectScroll;

    // Each form replaces its own callbacks and leaves those of the other.
    void SetDragCallBack(Action drag, Action endDrag);
    void SetDragCallBack(PointerAction drag, PointerAction endDrag, PointerAction scroll);

    void OnBeginDrag(const Pointer&) override {}  // No screen needs to hear of it.
    void OnDrag(const Pointer& pointer) override;
    void OnEndDrag(const Pointer& pointer) override;
    void OnWheel(const Pointer& pointer) override { OnScroll(pointer); }
    void OnScroll(const Pointer& pointer);
    FIELDS(rectScroll)

private:
    Action dragCallback, endDragCallback, onScrollCallback;
    PointerAction dragCallback2, endDragCallback2, onScrollCallback2;
};
