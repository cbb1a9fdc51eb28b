// The name of a ship or a speaker, on a tag that comes in behind a mask and fades out again. Whoever shows it runs its
// routines.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Label.h"

class UIShipNameTag : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Rect> rectMaskNameTag, rectNameTag;
    Ref<Label> txtShipName;
    Ref<CanvasGroup> canvasGroup;
    float fAniTime = 1;  // seconds

    void SetShipName(const std::string& name);  // or a text key
    Routine CoShowNameTag();
    Routine CoHideNameTag();
    FIELDS(rectMaskNameTag, rectNameTag, txtShipName, canvasGroup, fAniTime)

private:
    void HangAt(float side, float x);
};
