/*
 * Builds a square grid of lines once, in fixed units around its own centre, and from then on only
 * moves and scales the whole to match the camera.
 */
#include "ship/UIPartsBatchedLimitLine.h"

#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "engine/widgets/Graphic.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/TouchCameraControll.h"

template struct Registered<UIPartsBatchedLimitLine>;

void UIPartsBatchedLimitLine::OnEnable() {
    const int cells = 2 * ToInt(PartsMoveAndReOder::GetDragLimit());
    if (cellsDrawn == 0) DrawCells(cells);
}

void UIPartsBatchedLimitLine::DrawCells(int cells) {
    constexpr float kCell = TouchCameraControll::gridsize;
    const float side = static_cast<float>(cells) * kCell, width = imgLine->object->rect->size.x;
    object->rect->size = Vec2(side);
    const auto addLine = [this](Vec2 middle, Vec2 size) {
        const Ref<Image> line = Instantiate(imgLine, Ref<Object>(object));
        line->object->rect->at = middle;
        line->object->rect->size = size;
        line->object->SetActive(true);
    };
    // Lines go only between cells, not on the outer edge: 4 cells give a side of 128 and lines at
    // -32, 0 and 32.
    for (int cell = 1; cell < cells; ++cell) {
        const float place = static_cast<float>(cell) * kCell - side / 2;
        addLine({place, 0}, {width, side});
        addLine({0, place}, {side, width});
    }
    cellsDrawn = cells;
}

void UIPartsBatchedLimitLine::OnLateFrame() {
    const Camera& camera = *Camera::Main();
    const Canvas& canvas = *Canvas::Of(*object);
    const Vec2 origin = canvas.FromScreen(camera.ToScreen(Vec3(0)));
    // One world unit, measured on the canvas, is one cell; divided by the 32 units it was drawn
    // with, it gives the scale, so 16 halves the grid.
    const float cell = canvas.FromScreen(camera.ToScreen({1, 0, 0})).x - origin.x;
    object->rect->at = origin;
    object->SetLocalScale(cell / TouchCameraControll::gridsize);
}
