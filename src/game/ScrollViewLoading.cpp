#include "game/ScrollViewLoading.h"

#include "engine/widgets/Widgets.h"

template struct Registered<ScrollViewLoading>;

namespace {

constexpr float kListSpinnerReach = 100, kListSpinnerAlphaPerUnit = 0.02f;  // Counted from the end of the list.

// Negative while the list is pulled past its end; a list that is shorter than its view has no end to reach.
float WayToEndOfList(const ScrollView& list) {
    const float beyondView = list.content->Height() - list.viewport->Height();
    return beyondView < 0 ? std::numeric_limits<float>::infinity() : beyondView - list.content->at.y;
}

}  // namespace

bool ScrollViewLoading::NearEnd(const ScrollView& list) { return WayToEndOfList(list) <= kListSpinnerReach; }

bool ScrollViewLoading::FollowPull(const ScrollView& list) {
    const float way = WayToEndOfList(list);
    if (!NearEnd(list) || !object->Active()) {
        object->SetActive(way <= 0);
        return false;
    }
    SetAlpha(Clamp01(1 - kListSpinnerAlphaPerUnit * way));
    return way < 0;
}

void ScrollViewLoading::StartLoadingAnimation() {
    SetAlpha(1);
    StopRoutine(&ScrollViewLoading::CoLoadingAnimation);
    StartRoutine(&ScrollViewLoading::CoLoadingAnimation);
}

Routine ScrollViewLoading::CoLoadingAnimation() {
    for (imgLoading->object->SetLocalAngles(Vec3(0));; imgLoading->object->TurnBy({0, 0, -fAngleAmount}))
        co_await FixedStep{};
}
