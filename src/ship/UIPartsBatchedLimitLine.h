// The area in which parts may stand, with its cells, shown while one is dragged. It lies on the interface, stays on the
// ship's origin, and grows and shrinks with the camera's zoom.
#pragma once

#include "engine/objects/Component.h"

class Image;

class UIPartsBatchedLimitLine : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgLine;  // the pattern of the lines between the cells

    void OnEnable() override;
    void OnLateFrame() override;
    FIELDS(imgLine)

private:
    void DrawCells(int cells);
    int cellsDrawn = 0;  // along one side
};
