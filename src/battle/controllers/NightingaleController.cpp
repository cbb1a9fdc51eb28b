/*
 * Heals the parts whose cells share an edge with this part's own. CheckNearParts searches the
 * ship's grid and hands ids to AddNearparts, which drops repeats and looks up the controllers.
 * DoDefence heals the list as the last search left it, so a search has to come first, and again
 * after the grid changes.
 */
#include "battle/controllers/NightingaleController.h"

#include "battle/BattleManager.h"
#include "engine/basics/Numbers.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "weapons/EffectAnimation.h"

template struct Registered<NightingaleController>;

void NightingaleController::CheckNearParts() {
    listNearParts.clear();
    listNearPartsId.clear();
    if (!thisShip) return;
    const BatchGrid& grid = thisShip->arrBatchPartsGrid;
    const int own = dataParts->id_parts;
    const auto take = [&](int x, int y) {
        // Cells outside the grid count as empty, so a part at the rim needs no special case.
        const int id = grid.Has(x, y) ? grid.At(x, y) : 0;
        if (id > 0 && id != own) AddNearparts(id);
    };
    for (int x = 0; x < grid.Width(); ++x)
        for (int y = 0; y < grid.Height(); ++y)
            if (grid.At(x, y) == own) {
                take(x - 1, y);
                take(x + 1, y);
                take(x, y - 1);
                take(x, y + 1);
            }
}

void NightingaleController::AddNearparts(int id_parts) {
    // A neighbour that touches along two cells comes up twice; without this it would be healed
    // twice.
    if (listNearPartsId.Contains(id_parts)) return;
    listNearPartsId.push_back(id_parts);
    if (const Ref<PartsController> near = PartsManager::instance()->GetPartsController(id_parts, *thisShip))
        listNearParts.push_back(near);
}

// Its row keeps the percentage that it heals in the column of the missile's level.
void NightingaleController::DoDefence() {
    timer = 0;
    if (effFireStart) effFireStart->StartAnimation();
    // GetHP() is the full value, so damage to this part doesn't weaken its healing. Full HP of 250
    // at missile level 5 gives 12.5, rounded up to 13.
    const int heal =
        CeilToInt(static_cast<float>(GetHP()) * static_cast<float>(generalLutParts->missile_level) * 0.01f);
    for (const Ref<PartsController>& near : listNearParts) totalRecovery += near->RecoveryHP(heal);
    if (const Ref<BattleManager> battle = BattleManager::instance())
        battle->SetPartsFocusCamera(*this, thisShip->bEnemy);
}
