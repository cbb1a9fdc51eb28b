/*
 * Measures how far a list is from its end and drives the loading sign by that distance. A drag
 * goes through FollowPull, which fades the sign in and reports a pull past the end.
 */
#include "game/home/ScrollViewLoading.h"

#include "engine/widgets/Widgets.h"
#include "market/BlackMarketScrollViewEvent.h"

template struct Registered<ScrollViewLoading>;

namespace {

constexpr float kListSpinnerReach = 100, kListSpinnerAlphaPerUnit = 0.02f;  // Counted from the end of the list.

// Negative while the list is pulled past its end; a list that is shorter than its view has no end to reach.
float WayToEndOfList(const ScrollView& list) {
    const float beyondView = list.content->Height() - list.viewport->Height();
    // With a content of 1000, a view of 400 and a scroll of 580, 20 units are left; at 630 it is
    // -30.
    return beyondView < 0 ? std::numeric_limits<float>::infinity() : beyondView - list.content->at.y;
}

}  // namespace

void ScrollViewLoading::OnWheelNearEnd(BlackMarketScrollViewEvent& events, Ref<ScrollView> list, Action more) {
    events.SetDragCallBack({}, {}, [list, more = std::move(more)](const Pointer& pointer) {
        // Only negative wheel steps count, so turning the other way near the end asks for nothing.
        if (pointer.wheel < 0 && WayToEndOfList(*list) <= kListSpinnerReach) more();
    });
}

void ScrollViewLoading::RestAtEnd() {
    SetAlpha(0);
    object->SetActive(false);
    object->SetAsLastSibling();
}

bool ScrollViewLoading::FollowPull(const ScrollView& list) {
    const float way = WayToEndOfList(list);
    // A hidden sign appears once the end is reached, but that step still returns false. A visible
    // one is hidden again beyond 100 units.
    if (way > kListSpinnerReach || !object->Active()) {
        object->SetActive(way <= 0);
        return false;
    }
    // Alpha is 0 from 50 units on, 0.5 at 25, and 1 at the end or past it.
    SetAlpha(Clamp01(1 - kListSpinnerAlphaPerUnit * way));
    return way < 0;
}

void ScrollViewLoading::StartLoadingAnimation() {
    SetAlpha(1);
    RestartRoutine(&ScrollViewLoading::CoLoadingAnimation);
}

Routine ScrollViewLoading::CoLoadingAnimation() {
    imgLoading->object->SetLocalAngles(Vec3(0));
    while (true) {
        co_await FixedStep{};
        imgLoading->object->TurnBy({0, 0, -fAngleAmount});
    }
}
