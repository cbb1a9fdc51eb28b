/*
 * Fits as many whole cells into a row as the width allows and shares what is left out as equal
 * gaps. The columns are worked out again only after the width has changed by more than one unit,
 * while the alignment follows the number of active children on each call.
 */
#include "core/widgets/GridViewCellFit.h"

#include "engine/basics/Numbers.h"

template struct Registered<GridViewCellFit>;

constexpr float kForScrollBar = 10;

void GridViewCellFit::OnCreate() {
    if (!gridGroup) gridGroup = object->Get<GridLayout>();
    InitScrollview();
}

void GridViewCellFit::InitScrollview() {
    const float width = object->rect->Width(), cell = gridGroup->cell.x;
    if (cellCount < 0 || std::abs(fwidth - width) > 1) {
        fwidth = width;
        cellCount = cell > 0 ? std::max(1, FloorToInt(width / cell)) : 1;
        const auto cells = static_cast<float>(cellCount);
        // There is one gap more than there are cells. A width of 530 with cells of 100 gives 5
        // columns and gaps of (530 - 10 - 500) / 6, about 3.3.
        const float gap = std::max(0.0f, (width - kForScrollBar - cell * cells) / (cells + 1));
        gridGroup->columns = cellCount;
        gridGroup->left = std::floor(gap);
        gridGroup->right = std::floor(gap) + kForScrollBar;
        gridGroup->gap.x = gap;
    }
    CheckChildCount(cellCount);
}

int GridViewCellFit::GetChildCount() const {
    const List<Ref<Object>> children = object->Children();
    return static_cast<int>(std::ranges::count_if(children, [](const Ref<Object>& child) { return child->Active(); }));
}

void GridViewCellFit::CheckChildCount(int cellsInRow) {
    gridGroup->align = GetChildCount() >= cellsInRow ? "centre top" : "left top";
}
