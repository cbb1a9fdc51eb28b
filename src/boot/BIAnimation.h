// Pictures one after the other, each for a time of its own, over and over.
#pragma once

#include "engine/widgets/Graphic.h"

class BIAnimation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> img;
    List<const Sprite*> arrImage;
    List<float> arrTime;  // seconds, one for each picture

    void PlayAnimation();
    FIELDS(img, arrImage, arrTime)

private:
    Routine CoAnimation();
};
