// How a part of the player's ship is selected and carried about.
#include "battle/parts/PartsController.h"
#include "battle/parts/SectionShield.h"
#include "battle/screens/UIImagePop.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/GameManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {

// A grid 60 cells wide gives GetDragLimit 60 / 2 - 4 = 26 cells to either side of the middle.
constexpr int kCellsBeyondDragLimit = 4;  // of the grid, on each side
constexpr int kSnapRim = 3;               // cells that a part keeps from the end of the camera's reach

// The nearest whole cell within a reach to either side.
float SnapWithin(float value, float reach) {
    // Rounding the reach down keeps the outermost cell inside it: with a reach of 7.5, a value of
    // 9.2 rounds to 9 and is clamped to 7. A negative reach counts as 0, so the two ends of the
    // clamp can't cross.
    const float last = std::floor(std::max(reach, 0.0f));
    return Clamp(Round(value), -last, last);
}

}  // namespace

// A drag runs this again on a part that is already selected, because StartMove notes the place to
// which RewindPos returns it.
void PartsMoveAndReOder::OnSelectedParts(Vec3 pos) {
    const Ref<PartsManager> ships = PartsManager::instance();
    bSelect = true;
    UpdateOrder();
    StartMove(pos);
    if (GameManager::IsCreate()) GameManager::instance()->SelectParts(partsController, false);
    if (sectionShield) {
        sectionShield->object->SetActive(true);
        sectionShield->SetAlpha(1);
        ships->ChangedSectionShield(false);
    }
    const bool legendShown = ships->objLegendShip && ships->objLegendShip->Active();
    if (partsController->uiImagePop && partsController->fPowerSupplyAddDamagePer > 0 && !legendShown) {
        partsController->uiImagePop->SetVisiblePw(true);
        ships->ShowEffectPowerSuply(*partsController);
    }
}

void PartsMoveAndReOder::OnUnSelectParts() {
    const Ref<PartsManager> ships = PartsManager::instance();
    bSelect = false;
    UpdateOrder();
    HideGrid();
    // The state has to be read before RewindPos, which works it out anew for the old place.
    if (eBatchState == EPartsBatchState::contain) {
        RewindPos();
        // It was dragged out of the hold, and the server has not heard of it yet.
        if (partsController != ships->tempShopPartscontroller && !ships->IsInFormation(*partsController->dataParts))
            ships->PartsMoveEnd(partsController);
    }
    if (sectionShield) {
        sectionShield->object->SetActive(false);
        sectionShield->SetAlpha(0);
        ships->ChangedSectionShield(true);
    }
}

// A part that lies on others keeps its last good place to go back to.
void PartsMoveAndReOder::StartMove(Vec3) {
    lastSnapPosition = object->LocalPosition();
    if (eBatchState != EPartsBatchState::contain) m_vstartpartspos = lastSnapPosition;
}

// GetTouchPostion takes this gap off again, so a part that is grabbed near its corner doesn't jump
// with its middle under the finger.
void PartsMoveAndReOder::SetDiffMouserAndGameObject(Vec3 pos) { m_vdiffmousegaandmeobject = pos - object->Position(); }

// Does for the old place what MoveTheObject does for a new cell, in the same order: off the grid,
// then the check, then the picture. The two ship checks get false here and true during a drag.
void PartsMoveAndReOder::RewindPos() {
    const Ref<PartsManager> ships = PartsManager::instance();
    ShipData& ship = *ships->myShip;
    lastSnapPosition = m_vstartpartspos;
    partsController->SetPosition(m_vstartpartspos);
    ships->DelPartsGridOnBatched(*partsController, ship);
    eBatchState = ships->CheckPartsOnBatchedGrid(ship, *partsController);
    ShowBatchState();
    ships->RebuildBatchedGrid(ship);
    ships->CheckPartsPower(ship);
    ship.CheckPowerSuplyEquip(false);
    ship.CheckNightinGaleEffect(false);
}

Vec3 PartsMoveAndReOder::GetTouchPostion(Vec3 pos) {
    const ShipData& ship = *PartsManager::instance()->myShip;
    const Camera& camera = *Camera::Main();
    const Vec2 wanted = pos - m_vdiffmousegaandmeobject;
    // camera.size is half the height of the view. With size 10, aspect 2, a ship 8 wide and a part
    // 3 wide, x reaches 2 * 10 * 2 + 4 - (3 + 3) = 38 cells.
    const Vec2 reach = 2 * camera.size * Vec2(camera.Aspect(), 1) + Vec2(ship.shipSizeX, ship.shipSizeY) * 0.5f -
                       Vec2(partsController->partsSizeX + kSnapRim, partsController->partsSizeY + kSnapRim);
    return {SnapWithin(wanted.x, reach.x), SnapWithin(wanted.y, reach.y), 0};
}

float PartsMoveAndReOder::GetDragLimit() {
    const Shared<ShipData> ship = PartsManager::instance()->myShip;
    return ship ? static_cast<float>(ship->arrBatchPartsGrid.Width() / 2 - kCellsBeyondDragLimit) : 0;
}

// Only the low side rounds the half size down, so parts of odd size are judged unevenly. With a
// limit of 26, a part 3 wide may stand at -25 (low end -26) but not at 25 (high end 26.5).
// Touching the limit is allowed.
bool PartsMoveAndReOder::CheckBachedGridOut(Vec3 pos) {
    const Vec2 half = Vec2(partsController->partsSizeX, partsController->partsSizeY) * 0.5f;
    const Vec2 high = Vec2(pos) + half, low = Vec2(pos) - glm::floor(half);
    const float limit = GetDragLimit();
    return high.x > limit || high.y > limit || low.x < -limit || low.y < -limit;
}

void PartsMoveAndReOder::MoveTheObject(Vec3 pos) {
    if (objGrid) objGrid->SetActive(true);
    const Vec3 cell = GetTouchPostion(pos);
    // Most frames of a slow drag end here, since the finger is still over the same cell. A step
    // beyond the limit is dropped too, and the part waits at its last good cell.
    if (cell == lastSnapPosition || CheckBachedGridOut(cell)) return;
    const Ref<PartsManager> ships = PartsManager::instance();
    ShipData& ship = *ships->myShip;
    lastSnapPosition = cell;
    partsController->SetPosition(cell);
    ship.CheckPowerSuplyEquip(true);
    ships->DelPartsGridOnBatched(*partsController, ship);
    eBatchState = ships->CheckPartsOnBatchedGrid(ship, *partsController);
    ShowBatchState();
    // While it lies on others it stays off the grid, so their cells are not overwritten by a part
    // that may yet go back.
    if (eBatchState != EPartsBatchState::contain) ships->SetPartsOnBatchedGrid(ship, *partsController);
    ship.CheckNightinGaleEffect(true);
    ships->ChangedSectionShield(false);
}

void PartsMoveAndReOder::ShowBatchState() {
    if (!objGrid) return;
    // Only edge gets the first picture; contain and anything else get the second.
    const bool allowed = eBatchState == EPartsBatchState::edge;
    const Sprite* picture = Sprites::Find(allowed ? "etc_parts_move_grid_01" : "etc_parts_move_grid_02");
    for (const Ref<SpriteRenderer>& cells : objGrid->GetAllInChildren<SpriteRenderer>(Hidden::Include))
        cells->sprite = picture;
}
