// Plays the cells of a sheet on a canvas, over and over. The sheet moves behind a Mask as large as one cell, and hangs
// at its upper left corner. Cells are numbered line by line from there.
#pragma once

#include "engine/widgets/Graphic.h"

class UISheetAnimation : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<Image> imgSheet;
    int row = 1, col = 1;  // cells in a line, and lines
    int maxSheetNum = 0;   // the last cell, counted from 0
    int frameSec = 1;      // frames in a second

    void OnCreate() override;
    void OnEnable() override;
    void OnFixedStep() override;
    FIELDS(imgSheet, row, col, maxSheetNum, frameSec)

private:
    int nowSheetNum = 0;  // the next cell
    float fTime = 0;      // since the last frame
};
