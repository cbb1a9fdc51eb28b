/*
 * Keeps bdrag in step with the pointer events and passes each event on to ScrollView, which does
 * the scrolling.
 */
#include "core/widgets/ScrollRectWithDrag.h"

template struct Registered<ScrollRectWithDrag>;

void ScrollRectWithDrag::OnWheel(const Pointer& pointer) {
    ScrollView::OnWheel(pointer);
    bdrag = true;
}

void ScrollRectWithDrag::OnBeginDrag(const Pointer& pointer) {
    bdrag = true;
    ScrollView::OnBeginDrag(pointer);
}

void ScrollRectWithDrag::OnEndDrag(const Pointer& pointer) {
    // Cleared before the base class handles the event, so whatever that sets off already sees the
    // list as released.
    bdrag = false;
    ScrollView::OnEndDrag(pointer);
}

void ScrollRectWithDrag::OnDrag(const Pointer& pointer) {
    bdrag = true;
    ScrollView::OnDrag(pointer);
}
