// Turns at the end of a list while more of it is on its way.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

class ScrollView;

class ScrollViewLoading : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgLoading;
    Ref<CanvasGroup> canvasGroup;
    float fAngleAmount = 3;  // degrees a step
    void SetAlpha(float value) { canvasGroup->alpha = value; }
    void StartLoadingAnimation();
    // For every step of a drag: shows itself when the list is at its end. True once the list is pulled past that.
    bool FollowPull(const ScrollView& list);
    // A wheel can't pull past the end, so coming near it has to be enough.
    static bool NearEnd(const ScrollView& list);
    FIELDS(imgLoading, canvasGroup, fAngleAmount)

private:
    Routine CoLoadingAnimation();
};
