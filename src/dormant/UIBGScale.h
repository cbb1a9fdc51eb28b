// Makes a background cover the window with a rim to spare, whatever the window's shape.
#pragma once

#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"

class UIBGScale : public Component {
public:
    static constexpr bool kOnCanvas = true;
    OptionalRef<Image> imgBg;  // the first picture here or below, unless bound
    float marginRate = 0.05f;  // of the window's height
    void SetScale();
    void OnCreate() override;
    void OnStart() override { SetScale(); }
    FIELDS(imgBg, marginRate)
};
