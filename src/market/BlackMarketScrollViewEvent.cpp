/*
 * Passes drags and wheel turns of a list on to the callbacks that a screen has set. The plain and
 * the pointer form are kept apart, and where both are set the plain one runs first.
 */
#include "market/BlackMarketScrollViewEvent.h"

template struct Registered<BlackMarketScrollViewEvent>;

void BlackMarketScrollViewEvent::SetDragCallBack(Action drag, Action endDrag) {
    dragCallback = std::move(drag);
    endDragCallback = std::move(endDrag);
}

void BlackMarketScrollViewEvent::SetDragCallBack(PointerAction drag, PointerAction endDrag, PointerAction scroll) {
    dragCallback2 = std::move(drag);
    endDragCallback2 = std::move(endDrag);
    onScrollCallback2 = std::move(scroll);
}

void BlackMarketScrollViewEvent::OnDrag(const Pointer& pointer) {
    // Called through a copy, so that a callback may set new callbacks while it runs without
    // destroying itself.
    if (const Action call = dragCallback) call();
    if (const PointerAction call = dragCallback2) call(pointer);
}

void BlackMarketScrollViewEvent::OnEndDrag(const Pointer& pointer) {
    if (const Action call = endDragCallback) call();
    if (const PointerAction call = endDragCallback2) call(pointer);
}

void BlackMarketScrollViewEvent::OnScroll(const Pointer& pointer) {
    if (const Action call = onScrollCallback) call();
    if (const PointerAction call = onScrollCallback2) call(pointer);
}
