// A sign that turns while it is shown.
#pragma once

#include "engine/widgets/Graphic.h"

class MartketLoadingAnim : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Image> imgLoading;  // the first picture below, unless bound
    OptionalRef<Object> objSecond;  // shown with it
    void OnEnable() override;
    void OnDisable() override;
    FIELDS(imgLoading, objSecond)

private:
    Routine CoLoadingAnim();
};
