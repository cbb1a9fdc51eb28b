/*
 * Finds the parts that touch this one on the ship's grid of part ids. CheckNearParts looks at the
 * four cells beside each cell of its own, so a large part finds neighbours along its whole edge,
 * but not across corners.
 */
#include "battle/NightingaleController.h"

#include "ship/PartsManager.h"

template struct Registered<NightingaleController>;

void NightingaleController::CheckNearParts() {
    listNearParts.clear(), listNearPartsId.clear();
    if (!thisShip) return;
    const BatchGrid& grid = thisShip->arrBatchPartsGrid;
    const int own = dataParts->id_parts;
    const auto take = [&](int x, int y) {
        const int id = grid.Has(x, y) ? grid.At(x, y) : 0;
        // Cells that are empty or off the grid count as 0 and drop out here, as do its own cells
        // and neighbours already found.
        if (id <= 0 || id == own || listNearPartsId.Contains(id)) return;
        listNearPartsId.push_back(id);
        if (const Ref<PartsController> near = PartsManager::instance()->GetPartsController(id, *thisShip))
            listNearParts.push_back(near);
    };
    for (int x = 0; x < grid.Width(); ++x)
        for (int y = 0; y < grid.Height(); ++y)
            if (grid.At(x, y) == own) take(x - 1, y), take(x + 1, y), take(x, y - 1), take(x, y + 1);
}
