// Turns at the end of a list while more of it is on its way.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

class ScrollViewLoading : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgLoading;
    Ref<CanvasGroup> canvasGroup;
    float fAngleAmount = 3;  // degrees a step
    void SetAlpha(float value) { canvasGroup->alpha = value; }
    void StartLoadingAnimation();
    FIELDS(imgLoading, canvasGroup, fAngleAmount)

private:
    Routine CoLoadingAnimation();
};
