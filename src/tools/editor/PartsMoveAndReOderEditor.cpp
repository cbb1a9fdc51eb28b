// How a part is selected and carried about in the ship editor.
#include "battle/parts/PartsController.h"
#include "core/RTLOG.h"
#include "engine/basics/Numbers.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "tools/editor/ShipMakerManager.h"

void PartsMoveAndReOder::OnSelectedEtParts(Vec3 pos, bool isUp) {
    StartMove(pos);
    bSelect = true;
    UpdateOrder();
    ShipMakerManager::instance()->SelectParts(partsController, isUp);
}

void PartsMoveAndReOder::OnUnSelectedEtParts() {
    const Ref<ShipMakerManager> workshop = ShipMakerManager::instance();
    HideGrid();
    bSelect = false;
    UpdateOrder();
    workshop->HidePartsRedGrid();
    // Only the state contain is undone: the part returns to m_vstartpartspos and counts as edge
    // again. In other states it stays where the last move put it.
    if (eBatchState != EPartsBatchState::contain) return;
    partsController->SetPosition(m_vstartpartspos);
    eBatchState = EPartsBatchState::edge;
    workshop->StorePosition(partsController);
    const Shared<ShipData> ship = PartsManager::instance()->myShip;
    if (ship && partsController->kind_parts == POWER_system) ship->CheckPowerSuplyEquip(true);
}

void PartsMoveAndReOder::MoveTheEtObject(Vec3 pos) {
    if (objGrid) objGrid->SetActive(true);
    const Vec3 wanted = pos - m_vdiffmousegaandmeobject, cell(Round(wanted.x), Round(wanted.y), 0);
    // Outside the grid nothing changes: the part keeps its last cell and its state.
    if (CheckBachedEtGridOut(cell)) return RTLOG::CLOGN("GRID OUT");
    const Ref<ShipMakerManager> workshop = ShipMakerManager::instance();
    partsController->SetPosition(cell);
    // The part's own cells are cleared before the check, or it would collide with itself, and are
    // entered again once the state is known.
    workshop->DelPartsGridOnBatched(partsController);
    eBatchState = workshop->CheckPartsOnBatchedGrid(partsController);
    ShowBatchState();
    workshop->SetPartsOnBatchedGrid(partsController);
}

bool PartsMoveAndReOder::CheckBachedEtGridOut(Vec3 pos) {
    const ShipMakerManager& workshop = *ShipMakerManager::instance();
    const Vec2 room =
        Vec2(workshop.gridWidth - partsController->partsSizeX, workshop.gridHeight - partsController->partsSizeY);
    // Positions count from the middle of the grid: with a width of 20 and a part 4 wide, x may run
    // from -8 to 8, both included.
    return std::abs(pos.x) > room.x / 2 || std::abs(pos.y) > room.y / 2;
}
