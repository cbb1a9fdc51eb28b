// The grid on which parts stand: which cells they take, where they may go, and which part lies under a finger.
#include <sstream>

#include "base/robots/ConstructionShipController.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Format.h"
#include "engine/basics/Numbers.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/GameManager.h"
#include "game/home/CargoAD.h"
#include "game/home/KivAD.h"
#include "shared/parts/BowPlates.h"
#include "shared/parts/PartTable.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"

namespace {

// The removing methods find the added objects again by these names, so making and removing must
// share them.
constexpr const char *kBowPlate = "BowPlate", *kHullPatch = "HullPatch";

// Whether the flames of its engines would burn nothing.
bool IsStern(const BatchGrid& grid, const PartsController& part) {
    constexpr int kFlame = 4;
    const GridCell lowest = grid.LowestOf(part);
    // Looks at the four columns left of the part, over its whole height: with lowest.x at 10 these
    // are columns 6 to 9. A positive cell there belongs to the body of a part. Negative cells and
    // places beyond the grid do not count.
    for (int x = lowest.x - kFlame; x < lowest.x; ++x)
        for (int y = lowest.y; y < lowest.y + part.partsSizeY; ++y)
            if (grid.Has(x, y) && grid.At(x, y) > 0) return false;
    return true;
}

// Parts with a hull of their own, not monsters and what drifts in space.
bool HasHull(const PartsController& part) {
    // A kind that has no family counts as having no hull.
    const PartFamily* family = FindPartFamily(part.kind_parts);
    return family && !family->Alive() && family->kind < FirstColony && !part.decoRotate && !part.bDecoFlip;
}

// Barrels and rails reach out of the outline.
bool HasBarrels(const PartsController& part) {
    const PartFamily* family = FindPartFamily(part.kind_parts);
    return part.kind_parts == ATK_railgun || (family && !family->heads.empty());
}

// Something that belongs to a part's picture and covers other cells; none for a part without a picture.
Ref<Object> AddBeside(const PartsController& part, const char* name, const BatchGrid& grid, Vec2 cell, Vec2 size) {
    const Ref<Object> picture = part.objPartsImg ? part.objPartsImg->Find("Picture") : nullptr;
    if (!picture) return {};
    const GridCell lowest = grid.LowestOf(part);
    const Ref<Object> made = Object::Make(name, picture);
    // The way from the middle of the part to the middle of the added piece. For a part of 4 by 2
    // whose lowest cell is (10, 5), and a piece of 1 by 1 at (14, 5), this gives (4, 0) + (-3, -1)
    // * 0.5 = (2.5, -0.5).
    made->SetLocalPosition(
        Vec3(cell - Vec2(lowest.x, lowest.y) + (size - Vec2(part.partsSizeX, part.partsSizeY)) * 0.5f, 0));
    return made;
}

void AddHullPatch(const BatchGrid& grid, const PartsController& behind, const HullPatch& patch, bool foe) {
    const Vec2 size(patch.width, patch.height);
    const Ref<Object> made = AddBeside(behind, kHullPatch, grid, {patch.x, patch.y}, size);
    if (!made) return;
    const Ref<SpriteRenderer> plate = made->Add<SpriteRenderer>();
    plate->sprite = Sprites::Find(foe ? "part-patch-foe" : "part-patch");
    plate->size = size;
    plate->layer = "BOTTOM_PART";
}

void AddBowPlate(const BatchGrid& grid, const PartsController& behind, const BowPlate& plate, bool foe) {
    if (HasBarrels(behind)) return;
    // A plate with a positive side grows upwards from its row, any other one downwards. Its lowest
    // row must then be reckoned: y = 7 and size 3 give row 5.
    const float lowest = static_cast<float>(plate.side > 0 ? plate.y : plate.y + 1 - plate.size);
    const Ref<Object> made = AddBeside(behind, kBowPlate, grid, {plate.x, lowest}, Vec2(plate.size));
    if (!made) return;
    for (const auto& [name, order] : {std::pair{"part-bow-rim", -2}, {"part-bow", 0}}) {
        const Ref<SpriteRenderer> layer = Object::Make(name, made)->Add<SpriteRenderer>();
        // Gives names such as "part-bow-3" or "part-bow-rim-down-2-foe".
        layer->sprite = Sprites::Find(Concat(name, plate.side > 0 ? "-" : "-down-", plate.size, foe ? "-foe" : ""));
        layer->layer = "BOTTOM_PART";
        layer->order = order;
    }
}

// Slanted plates close the steps of the outline towards the bow, and patches the holes. Each belongs to the part behind
// it.
void CloseHull(const ShipData& ship, bool foe) {
    // Cells hold the ids of parts, so this map leads from a cell to the part that a patch or plate
    // will hang on.
    std::map<int, const PartsController*> hulls;
    // This runs at every rebuild, so the pieces of the last run have to go first or they would
    // pile up.
    PartsManager::instance()->RemoveHullPatches(ship);
    for (PartsController& part : ship.AllParts()) {
        PartsManager::instance()->RemoveBowPlates(part);
        if (HasHull(part)) hulls[part.dataParts->id_parts] = &part;
    }
    const BatchGrid& grid = ship.arrBatchPartsGrid;
    const auto at = [&](int x, int y) {
        const int cell = grid.At(x, y);
        // Cells of parts without a hull count as closed, and so do the negative cells that a part
        // keeps free, since neither are keys of the map.
        return cell == 0 ? HullCell::Free : hulls.contains(cell) ? HullCell::Hull : HullCell::Closed;
    };
    const std::vector<HullPatch> patches = FindHullPatches(grid.Width(), grid.Height(), at);
    // Once a hole is patched it counts as closed, so the search for plates no longer sees free
    // cells there.
    const auto aroundPatches = [&](int x, int y) {
        const auto covers = [=](const HullPatch& patch) {
            return x >= patch.x && y >= patch.y && x < patch.x + patch.width && y < patch.y + patch.height;
        };
        return std::ranges::any_of(patches, covers) ? HullCell::Closed : at(x, y);
    };
    for (const HullPatch& patch : patches) {
        int behind = patch.x - 1;  // Free cells that are open above or below may lie between it and its part.
        while (grid.At(behind, patch.y) == 0) --behind;
        // The lookup throws for a part without a hull. The first filled cell to the left of a
        // patch must therefore belong to a hull, and so must the cell just left of a plate.
        AddHullPatch(grid, *hulls.at(grid.At(behind, patch.y)), patch, foe);
    }
    for (const BowPlate& plate : FindBowPlates(grid.Width(), grid.Height(), aroundPatches))
        AddBowPlate(grid, *hulls.at(grid.At(plate.x - 1, plate.y)), plate, foe);
}

bool Lies(Vec3 point, const PartsController& part) {
    const Vec3 way = point - (part.object->Position() + part.GetOddOffset());
    // The comparison is strict: a point exactly on the border between two neighbours lies on
    // neither. A part 4 cells wide reaches just under 2 to each side of its middle.
    return std::abs(way.x) < static_cast<float>(part.partsSizeX) * 0.5f &&
           std::abs(way.y) < static_cast<float>(part.partsSizeY) * 0.5f;
}

// The first one under a point.
Ref<PartsController> FindUnder(Vec3 point, const List<Ref<PartsController>>& parts) {
    // Where parts overlap, the order of the list decides. Empty entries are passed over.
    for (const Ref<PartsController>& part : parts)
        if (part && Lies(point, *part)) return part;
    return {};
}

bool LiesOnAdvert(Vec3 pixels, const Object& advert) {
    constexpr Vec2 kReach{3, 2};
    // The finger comes in pixels and is turned into a place in the world first. The reach goes to
    // both sides, so the field is 6 wide and 4 high.
    const Vec2 way = glm::abs(Vec2(Utills::GetWorldpositionFromUIposion(pixels) - advert.LocalPosition()));
    return way.x < kReach.x && way.y < kReach.y;
}

}  // namespace

// Enters a part by its footprint: a positive code is its body and is written as the id, a negative
// one is a cell it keeps free and is written as -id, and 0 leaves the grid as it is.
void PartsManager::SetPartsOnBatchedGrid(ShipData& ship, PartsController& parts) {
    BatchGrid& grid = ship.arrBatchPartsGrid;
    const PartsController::Footprint& own = parts.arrPartsGrid;
    const GridCell lowest = grid.LowestOf(parts);
    const int id = parts.dataParts->id_parts;
    bool alone = true;
    for (int row = 0; row < own.rows; ++row)
        for (int column = 0; column < own.columns; ++column) {
            const int code = own.At(column, row);
            // The footprint may begin left of and below the body. With lowest.x at 10 and
            // isNoneBuildLeft at 2, column 0 falls on x = 8 and column 2 on x = 10.
            const int x = lowest.x - parts.isNoneBuildLeft + column, y = lowest.y - parts.isNoneBuildBottom + row;
            if (code == 0 || !grid.Has(x, y)) continue;
            int& cell = grid.At(x, y);
            if (code < 0) cell = cell >= 0 ? -id : cell;
            else if (cell != 0) alone = false;
            else cell = id;
        }
    // True if each body cell within the grid found its place empty. One taken cell makes it false,
    // and that cell keeps its earlier entry.
    parts.makeShipContainAnother = alone;
}

void PartsManager::DelPartsGridOnBatched(PartsController& parts, ShipData& ship) {
    const int id = parts.dataParts->id_parts;
    // Both the body and the cells kept free are cleared. A cell that another part failed to get
    // because of this one stays empty until RebuildBatchedGrid enters all parts anew.
    ship.arrBatchPartsGrid.Replace(id, 0);
    ship.arrBatchPartsGrid.Replace(-id, 0);
}

void PartsManager::RebuildBatchedGrid(ShipData& ship) {
    ship.arrBatchPartsGrid.Clear();
    for (PartsController& part : ship.AllParts()) SetPartsOnBatchedGrid(ship, part);
    // A second pass, because IsStern has to see the whole ship: in the first one, parts later in
    // the list would still be lacking.
    for (PartsController& part : ship.AllParts()) {
        part.bStern = IsStern(ship.arrBatchPartsGrid, part);
        part.ShowEngines();
    }
    CloseHull(ship, &ship == enemyShip.get());
}

void PartsManager::RemoveHullPatches(const ShipData& ship) {
    // The piece must be gone at once. If it lingered, FindByName would return it again and the
    // loop would not end.
    for (PartsController& part : ship.AllParts())
        while (const Ref<Object> patch = part.object->FindByName(kHullPatch)) patch->DestroyNow();
}

void PartsManager::RemoveBowPlates(PartsController& parts) {
    while (const Ref<Object> plate = parts.object->FindByName(kBowPlate)) plate->DestroyNow();
}

// Only reads the grid. The part's own cells are not excepted, so a part that is still entered
// would collide with itself; take it off with DelPartsGridOnBatched first.
EPartsBatchState PartsManager::CheckPartsOnBatchedGrid(ShipData& ship, PartsController& parts) {
    const BatchGrid& grid = ship.arrBatchPartsGrid;
    const PartsController::Footprint& own = parts.arrPartsGrid;
    const Vec3 low = parts.bounds.Low();
    const GridCell middle = grid.Middle();
    // Positions count from the middle of the grid, cells from its corner. With the middle at 50,
    // low.x at -3 and isNoneBuildLeft at 1, the left column is 46.
    const int left = middle.x + ToInt(low.x) - parts.isNoneBuildLeft,
              bottom = middle.y + ToInt(low.y) - parts.isNoneBuildBottom;
    const auto touches = [&grid](int x, int y) {
        // The two diagonal tests make sure that all four neighbours exist, so a cell on the rim of
        // the grid never touches anything. Only bodies count as neighbours, not cells kept free.
        return grid.Has(x - 1, y - 1) && grid.Has(x + 1, y + 1) &&
               (grid.At(x + 1, y) > 0 || grid.At(x - 1, y) > 0 || grid.At(x, y + 1) > 0 || grid.At(x, y - 1) > 0);
    };
    EPartsBatchState state = EPartsBatchState::none;
    for (int column = 0; column < own.columns; ++column)
        for (int row = 0; row < own.rows; ++row) {
            const int x = left + column, y = bottom + row, code = own.At(column, row);
            if (!grid.Has(x, y)) return EPartsBatchState::none;
            const int there = grid.At(x, y);
            // A body needs an empty cell. A cell to be kept free may share its place with another
            // such cell, but not with a body: a negative code passes over -7 and fails over 7.
            if ((code > 0 && there != 0) || (code < 0 && there > 0)) return EPartsBatchState::contain;
            // The scan goes on after a touch, since a later cell may still overlap or leave the
            // grid.
            if (code > 0 && touches(x, y)) state = EPartsBatchState::edge;
        }
    return state;
}

// An unknown kind leaves x and y as they were, so the caller should set them beforehand.
void PartsManager::GetPartsSizeXY(int kind, int& x, int& y) {
    constexpr int kKivsStudio = 4010;  // has only a picture
    if (kind == kKivsStudio) {
        x = 7;
        y = 5;
    } else if (const PartFamily* family = FindPartFamily(kind)) {
        x = family->width;
        y = family->height;
    }
}

Ref<PartsController> PartsManager::CheckPartsInPosition(Vec3 pos) {
    return myShip ? FindUnder(pos, myShip->listParts) : nullptr;
}

Ref<PartsController> PartsManager::CheckShopPartsInPosition(Vec3 pos) {
    return FindUnder(pos, {tempShopPartscontroller});
}

Ref<PartsController> PartsManager::CheckLegendShipPartsInPosition(Vec3 pos) {
    return legendShip ? FindUnder(pos, legendShip->listParts) : nullptr;
}

Ref<PartsController> PartsManager::CheckConstructionShipInPosition(Vec3 pos) {
    const Ref<ConstructionShipController> ship = GameManager::instance()->constructionShip;
    return ship && ship->object->Active() && Lies(pos, *ship) ? Ref<PartsController>(ship) : nullptr;
}

// One that was left on others goes back to where it came from.
bool PartsManager::CheckRedesignOK() {
    using enum EPartsBatchState;
    for (PartsController& part : myShip->AllParts()) {
        if (part.m_partsmoveandreoder->eBatchState != contain) continue;
        // The part that is selected at the moment is not moved back. The loop ends at the first
        // overlap, so one call rewinds one part at most.
        if (&part != GameManager::instance()->selectParts) part.m_partsmoveandreoder->RewindPos();
        return true;
    }
    return tempShopPartscontroller && tempShopPartscontroller->m_partsmoveandreoder->eBatchState != edge;
}

Ref<CargoAD> PartsManager::CheckCargoADInPosition(Vec3 pixels) {
    const Ref<CargoAD> advert = GameManager::instance()->cargoAD;
    return advert && advert->object->Active() && LiesOnAdvert(pixels, *advert->object) ? advert : nullptr;
}

Ref<KivAD> PartsManager::CheckKivADInPosition(Vec3 pixels) {
    const Ref<KivAD> advert = GameManager::instance()->kivAD;
    return advert && advert->object->Active() && LiesOnAdvert(pixels, *advert->object) ? advert : nullptr;
}

void PartsManager::ShowPartsRedGrid() {
    for (PartsController& part : myShip->AllParts()) part.m_partsmoveandreoder->ShowRedGrid();
}

void PartsManager::AllHidePartsRedGrid() {
    for (PartsController& part : myShip->AllParts()) part.m_partsmoveandreoder->HideRedGrid();
}
