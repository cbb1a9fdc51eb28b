#include "game/ScrollViewLoading.h"

template struct Registered<ScrollViewLoading>;

void ScrollViewLoading::StartLoadingAnimation() {
    SetAlpha(1);
    StopRoutine(&ScrollViewLoading::CoLoadingAnimation);
    StartRoutine(&ScrollViewLoading::CoLoadingAnimation);
}

Routine ScrollViewLoading::CoLoadingAnimation() {
    for (imgLoading->object->SetLocalAngles(Vec3(0));; imgLoading->object->TurnBy({0, 0, -fAngleAmount}))
        co_await FixedStep{};
}
