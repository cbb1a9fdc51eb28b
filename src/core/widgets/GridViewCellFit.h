// Spreads the cells of a grid evenly over its width.
#pragma once

#include "engine/widgets/Layout.h"

class GridViewCellFit : public Component {
public:
    static constexpr bool kOnCanvas = true;
    Ref<GridLayout> gridGroup;

    // After the width or the number of cells has changed.
    void InitScrollview();
    int GetCellCount() const { return cellCount; }  // in a row
    int GetChildCount() const;                      // those that are active
    // Rows that are full stand in the middle; a few cells alone begin at the left.
    void CheckChildCount(int cellsInRow);

    void OnCreate() override;
    FIELDS(gridGroup)

private:
    float fwidth = -1;  // of the last fit
    int cellCount = -1;
};
