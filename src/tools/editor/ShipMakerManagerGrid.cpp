// Which cell of the editor's grid belongs to which part, and where there is room for another.
#include "battle/parts/PartsController.h"
#include "engine/drawing/Camera.h"
#include "ship/DebugLines.h"
#include "ship/PartsManager.h"
#include "tools/editor/ShipMakerManager.h"
#include "tools/editor/ShipMakerPartsMoveAndSelect.h"

namespace {

constexpr glm::ivec2 kEditorGridSize{ShipMakerManager::gridWidth, ShipMakerManager::gridHeight};
constexpr Colour kMarginCellColour{1, 0, 0, 0.5f}, kBodyCellColour{0, 1, 0, 0.5f}, kSelectionColour{1, 0.72f, 0.2f, 1};
// In cells for each unit of the camera's size, so that lines are equally wide at every zoom.
constexpr float kGridLineWidth = 0.003f, kSelectionLineWidth = 0.01f;

// Whether a cell lies on the grid, and at least so many cells from its rim.
bool IsOnEditorGrid(glm::ivec2 cell, int rim = 0) {
    return cell.x >= rim && cell.y >= rim && cell.x < kEditorGridSize.x - rim && cell.y < kEditorGridSize.y - rim;
}

// The grid cell below the lower left corner of a part's footprint, margins included.
glm::ivec2 FootprintCorner(const PartsController& part, glm::ivec2 position) {
    return position + kEditorGridSize / 2 - glm::ivec2(part.partsSizeX, part.partsSizeY) / 2 -
           glm::ivec2(part.isNoneBuildLeft, part.isNoneBuildBottom);
}

glm::ivec2 CellPositionOf(const PartsController& part) {
    return glm::round(Vec2(part.bounds.centre - part.GetOddOffset()));
}

}  // namespace

void ShipMakerManager::SetPartsOnBatchedGrid(Ref<PartsController> part) {
    const PartsController::Footprint& footprint = part->arrPartsGrid;
    const glm::ivec2 corner = FootprintCorner(*part, CellPositionOf(*part));
    for (int column = 0; column < footprint.columns; ++column)
        for (int row = 0; row < footprint.rows; ++row) {
            const glm::ivec2 cell = corner + glm::ivec2(column, row);
            if (const int code = footprint.At(column, row); code != 0 && IsOnEditorGrid(cell))
                arrBatchPartsGrid[static_cast<size_t>(cell.x * gridHeight + cell.y)] = code * part->dataParts->id_parts;
        }
}

// A dragged part overwrites the cells of those that it passes, so they are all written again.
void ShipMakerManager::DelPartsGridOnBatched(Ref<PartsController> part) {
    std::ranges::fill(arrBatchPartsGrid, 0);
    for (const Ref<PartsController>& other : listPartsController)
        if (other != part) SetPartsOnBatchedGrid(other);
}

void ShipMakerManager::ReSetPartsControllerBatch() { DelPartsGridOnBatched(nullptr); }

EPartsBatchState ShipMakerManager::CheckPartsOnBatchedGrid(Ref<PartsController> part) const {
    return CheckFootprint(*part, CellPositionOf(*part));
}

// The first cell that leaves the grid or overlaps decides, column by column from the left.
EPartsBatchState ShipMakerManager::CheckFootprint(const PartsController& part, glm::ivec2 position) const {
    const PartsController::Footprint& footprint = part.arrPartsGrid;
    const glm::ivec2 corner = FootprintCorner(part, position);
    bool touches = false;
    for (int column = 0; column < footprint.columns; ++column)
        for (int row = 0; row < footprint.rows; ++row) {
            const int x = corner.x + column, y = corner.y + row;
            if (!IsOnEditorGrid({x, y})) return EPartsBatchState::none;
            const int code = footprint.At(column, row);
            if (code > 0 ? Cell(x, y) != 0 : code < 0 && Cell(x, y) > 0) return EPartsBatchState::contain;
            if (code > 0 && !touches && IsOnEditorGrid({x, y}, 1))
                touches = Cell(x - 1, y) > 0 || Cell(x + 1, y) > 0 || Cell(x, y - 1) > 0 || Cell(x, y + 1) > 0;
        }
    return touches ? EPartsBatchState::edge : EPartsBatchState::none;
}

// Walks square rings around the origin, each clockwise from its lower left corner. Where the part can touch the ship
// nowhere, it takes the first place at which it lies on nothing.
glm::ivec2 ShipMakerManager::FindFreePlace(const PartsController& part) const {
    constexpr glm::ivec2 kSides[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
    if (CheckFootprint(part, {0, 0}) == EPartsBatchState::edge) return {0, 0};
    std::optional<glm::ivec2> fallback;
    for (int ring = 1; ring <= gridWidth / 2; ++ring) {
        glm::ivec2 place(-ring);
        for (const glm::ivec2 step : kSides)
            for (int i = 0; i < 2 * ring; ++i, place += step) {
                const EPartsBatchState state = CheckFootprint(part, place);
                if (state == EPartsBatchState::edge) return place;
                if (state == EPartsBatchState::none && !fallback) fallback = place;
            }
    }
    return fallback.value_or(glm::ivec2(0));
}

// A point on the very edge of a part hits nothing.
Ref<PartsController> ShipMakerManager::CheckPartsInPosition(Vec2 position) const {
    for (const Ref<PartsController>& part : listPartsController) {
        const Vec2 way = glm::abs(position - Vec2(part->object->LocalPosition() + part->GetOddOffset())) * 2.0f;
        if (way.x < static_cast<float>(part->partsSizeX) && way.y < static_cast<float>(part->partsSizeY)) return part;
    }
    return {};
}

void ShipMakerManager::OnLateFrame() {
    const float zoom = Camera::Main()->size;
    if (toggleGridLines->on) {
        DrawCells(-1, kMarginCellColour, zoom * kGridLineWidth);
        DrawCells(1, kBodyCellColour, zoom * kGridLineWidth);
        const Vec2 corner = Vec2(moveAndSelect->mapwidth, moveAndSelect->mapheight) / 2.0f;
        DrawOutline(-corner, corner, Colour::White, zoom * kGridLineWidth);
    }
    if (selectParts)
        DrawOutline(selectParts->bounds.Low(), selectParts->bounds.High(), kSelectionColour,
                    zoom * kSelectionLineWidth);
}

// Outlines every cell of a sign. Whole runs along the rows and along the columns do that with far fewer lines.
void ShipMakerManager::DrawCells(int sign, Colour colour, float width) const {
    const auto isDrawn = [this, sign](glm::ivec2 cell) {
        return IsOnEditorGrid(cell) && Cell(cell.x, cell.y) * sign > 0;
    };
    for (int x = 0; x < gridWidth; ++x)
        for (int y = 0; y < gridHeight; ++y) {
            if (Cell(x, y) * sign <= 0) continue;
            const glm::ivec2 first(x, y);
            for (const glm::ivec2 step : {glm::ivec2(1, 0), glm::ivec2(0, 1)}) {
                if (isDrawn(first - step)) continue;
                glm::ivec2 last = first;
                while (isDrawn(last + step)) last += step;
                DrawOutline(first - kEditorGridSize / 2, last + 1 - kEditorGridSize / 2, colour, width);
            }
        }
}
