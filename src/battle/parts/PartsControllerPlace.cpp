// Where a part stands, and which cells and what space it takes.
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {

Vec3 Flat(Vec3 place) { return {place.x, place.y, 0}; }

// What a template says of a cell: 1 taken, 4 kept free.
int CellOf(int code) { return code == 1 ? 1 : code == 4 ? -1 : 0; }

}  // namespace

// An odd size has its middle half a cell off the grid: a part of 3 by 2 gives 0.5 and 0, for an
// enemy -0.5 and 0, since its ship is mirrored.
Vec3 PartsController::GetOddOffset() const {
    const float sideways = bEnemy ? -0.5f : 0.5f;
    return {partsSizeX % 2 ? sideways : 0, partsSizeY % 2 ? 0.5f : 0, 0};
}

float PartsController::GetShipScale() const {
    const PartsManager& all = *PartsManager::instance();
    return bEnemy ? all.fEnemyShipScale : all.fMyShipScale;
}

// Moves only the bounds and leaves the object and its record where they are.
void PartsController::SetTempPosition(Vec3 pos) {
    bounds = {Flat(pos) + GetOddOffset(), Vec3(partsSizeX, partsSizeY, 1)};
    if (m_partsmoveandreoder) m_partsmoveandreoder->UpdateOrder();
}

void PartsController::SetPosition(Vec3 pos) {
    if (PublicFunc::instance()->IsBattleIng()) {
        object->SetPosition(pos);
        const Vec3 local = object->LocalPosition();
        // The first place in battle is noted once; later moves don't touch it.
        if (!std::exchange(bFirstpos, true)) {
            fFirstposx = local.x;
            fFirstposy = local.y;
        }
        const float scale = GetShipScale();
        const Ref<Object> ship = object->Parent();
        // The ship's position is added unscaled, while offset and size shrink with the ship: at a
        // scale of 0.5 a width of 3 becomes 1.5 and the offset 0.25.
        bounds = {Flat(local + (ship ? ship->Position() : Vec3(0))) + GetOddOffset() * scale,
                  Vec3(Vec2(partsSizeX, partsSizeY) * scale, 1)};
    } else {
        object->SetLocalPosition(pos);
        bounds = {Flat(pos) + GetOddOffset(), Vec3(partsSizeX, partsSizeY, 1)};
    }
    if (dataParts) {
        // Read back from the object after the move, so the record gets the world position in whole
        // cells, not the pos passed in.
        dataParts->x = RoundToInt(object->Position().x);
        dataParts->y = RoundToInt(object->Position().y);
    }
    if (m_partsmoveandreoder) m_partsmoveandreoder->UpdateOrder();
}

// Here v3PartsPos is the object's own position without the odd offset, unlike in SetBoundsCenter.
void PartsController::SetRePosition() {
    v3PartsPos = object->Position();
    bounds = {Flat(v3PartsPos) + GetOddOffset(), Vec3(partsSizeX, partsSizeY, 1)};
    attakableArea.centre = v3PartsPos;
}

// For ships that sway.
void PartsController::SetBoundsCenter() {
    const float scale = PublicFunc::instance()->IsBattleIng() ? GetShipScale() : 1;
    v3PartsPos = Flat(object->Position()) + GetOddOffset() * scale;
    // Only the centres follow the ship; the sizes set earlier stay.
    bounds.centre = attakableArea.centre = v3PartsPos;
}

void PartsController::SetInterceptorAttackAbleDistance(float value) {
    // The value is added to the full width and height, so the reach grows by half of it on each
    // side: 3 cells and a value of 4 give 7.
    attakableArea = {object->Position(),
                     Vec3(static_cast<float>(partsSizeX) + value, static_cast<float>(partsSizeY) + value, 1)};
}

// The template lists them row by row, from below.
void PartsController::SetArrBatch(bool) {
    Footprint& grid = arrPartsGrid;
    // Each flag adds one column or row: a width of 2 with both sides kept free gives 4.
    grid.columns = partsSizeX + isNoneBuildLeft + isNoneBuildRight;
    grid.rows = partsSizeY + isNoneBuildTop + isNoneBuildBottom;
    grid.cells.assign(static_cast<size_t>(grid.columns * grid.rows), 0);
    // Bounded by both lengths, so a short list leaves the remaining cells at 0 and a long one is
    // cut off.
    for (size_t i = 0; i < std::min(listPartsGrid.size(), grid.cells.size()); ++i) {
        const int number = static_cast<int>(i);
        // Turns rows into columns: in a grid of 3 columns and 2 rows, entry 4 is column 1, row 1,
        // and goes to 1 * 2 + 1 = 3.
        grid.cells[static_cast<size_t>(number % grid.columns * grid.rows + number / grid.columns)] =
            CellOf(listPartsGrid[i]);
    }
}
