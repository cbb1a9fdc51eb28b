// A group of widgets that fades to the alpha it is told.
#pragma once

#include "engine/widgets/Canvas.h"

class FadingGroup : public CanvasGroup {
public:
    // `seconds` is the time of a whole fade. What fades out lets touches through at once.
    void FadeTo(float goal, float seconds);
    void SetAlpha(float value);
    void OnFrame() override;

private:
    std::optional<float> goalAlpha;
    float fadeSeconds = 0;
};
