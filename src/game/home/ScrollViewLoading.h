// Turns at the end of a list while more of it is on its way.
#pragma once

#include "core/Action.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

class BlackMarketScrollViewEvent;
class ScrollView;

class ScrollViewLoading : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgLoading;
    Ref<CanvasGroup> canvasGroup;
    float fAngleAmount = 3;  // degrees a step
    void SetAlpha(float value) { canvasGroup->alpha = value; }
    void StartLoadingAnimation();
    // Hidden, behind the last row of its list.
    void RestAtEnd();
    // For every step of a drag: shows itself when the list is at its end. True once the list is pulled past that.
    bool FollowPull(const ScrollView& list);
    // A wheel can't pull past the end of a list, so `more` is called when it comes near the end.
    static void OnWheelNearEnd(BlackMarketScrollViewEvent& events, Ref<ScrollView> list, Action more);
    FIELDS(imgLoading, canvasGroup, fAngleAmount)

private:
    Routine CoLoadingAnimation();
};
