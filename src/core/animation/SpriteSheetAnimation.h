// Plays a range of the cells of a sheet, which moves behind a mask as large as one cell. Cells are numbered line by
// line from the upper left.
#pragma once

#include "core/Action.h"
#include "engine/drawing/SpriteRenderer.h"

class SpriteSheetAnimation : public Component {
public:
    Ref<SpriteMask> mask;
    Ref<SpriteRenderer> spSheet;  // below the mask
    int row = 1, col = 1;         // cells in a line, and lines
    int frameSec = 1;             // frames in a second
    // The range, counted from 1. It is played whenever the object is shown.
    int startFrome = 0, endFrome = 0;
    bool bRepeat = false;

    // A run that repeats never calls back.
    void StartAnimation(int first, int last, Action ended, bool repeat);
    void OnEnable() override;
    FIELDS(mask, spSheet, row, col, frameSec, startFrome, endFrome, bRepeat)

    // Nothing calls these at present.
    void SetSclae(float range);  // makes it as high as so many cells of the ship's grid

private:
    Action callback;
    float fTime = 0;  // since the last frame
    void ShowCell(int cell);
    Routine CoPlay();
};
