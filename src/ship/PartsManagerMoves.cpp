// Parts that join the player's ship, leave it or change their place on it.
#include "base/hold/UIFormationSide.h"
#include "battle/controllers/NightingaleController.h"
#include "battle/parts/SectionShield.h"
#include "engine/basics/Numbers.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "shared/replies/FormationReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"

namespace {

constexpr int kPreviewPartsId = std::numeric_limits<int>::max();  // until the server has given the part its own
constexpr float kSecondsPerWatchedSpot = 0.1f;

// The middle of the grid, then ring after ring around it, each clockwise from its lower left corner.
std::vector<GridCell> SpotsInRings(const BatchGrid& grid) {
    // These are offsets from the middle, not cells of the grid. Each side stops before the corner
    // with which the next one begins, so ring 1 has eight spots, from (-1, -1) up, over, down and
    // back to (0, -1).
    std::vector<GridCell> spots{{0, 0}};
    const GridCell most = grid.Middle();
    for (int ring = 1; ring <= std::max(most.x, most.y); ++ring) {
        // On a grid that is not square the rings are cut off at its shorter half. With most at (5,
        // 3), ring 4 still uses top = 3, so some spots of ring 3 come again. Testing them twice
        // changes nothing.
        const int right = std::min(ring, most.x), top = std::min(ring, most.y);
        for (int y = -top; y < top; ++y) spots.push_back({-right, y});
        for (int x = -right; x < right; ++x) spots.push_back({x, top});
        for (int y = top; y > -top; --y) spots.push_back({right, y});
        for (int x = right; x > -right; --x) spots.push_back({x, -top});
    }
    return spots;
}

// Looks for the first spot at which a new part touches the ship; without one, for the first that is free.
class SpotSearch {
public:
    // Keeps only a reference to the ship, which must outlive the search.
    SpotSearch(PartsController& part, ShipData& ship)
        : part(&part), ship(ship), spots(SpotsInRings(ship.arrBatchPartsGrid)) {}

    // Tests one spot. False once the part stands at its place.
    bool Step() {
        if (!part) return false;
        // All spots are used up: the part goes to the first free one, or to the middle if there
        // was none, whatever stands there.
        if (next == spots.size()) return Place(firstFree.value_or(Vec3(0)));
        const Vec3 spot(spots[next].x, spots[next].y, 0);
        const EPartsBatchState state = Test(spot);
        if (state == EPartsBatchState::edge) return Place(spot);
        // A free spot is not taken at once, since a later one may touch the ship. Only the first
        // is remembered.
        if (state == EPartsBatchState::none && !firstFree && next > 0) firstFree = spot;
        ++next;
        return true;
    }

private:
    Ref<PartsController> part;
    ShipData& ship;
    std::vector<GridCell> spots;
    size_t next = 0;
    std::optional<Vec3> firstFree;

    EPartsBatchState Test(Vec3 spot) {
        // The check reads the place from the part itself, so the part has to be moved before each
        // test.
        part->SetTempPosition(spot);
        return PartsManager::instance()->CheckPartsOnBatchedGrid(ship, *part);
    }
    bool Place(Vec3 spot) {
        // Tests once more because the part may still stand at the last spot tried, far from the
        // one chosen. The state that is stored and shown must be that of the final place.
        part->m_partsmoveandreoder->eBatchState = Test(spot);
        part->m_partsmoveandreoder->ShowBatchState();
        part->SetPosition(spot);
        return false;
    }
};

void FindSpot(PartsController& part, ShipData& ship) {
    // Step does all the work and says when to stop, so the body is empty.
    for (SpotSearch search(part, ship); search.Step();) {
    }
}

void EnlistShieldAndHealer(PartsManager& ships, PartsController& part) {
    ships.GiveSectionShield(*ships.myShip, part);
    const Ref<NightingaleController> healer = part.object->Get<NightingaleController>();
    // A part can come here twice, first as a preview from the shop and later through AddParts, so
    // the healer is listed only if it is not there yet.
    if (healer && !ships.myShip->listNightingale.Contains(healer)) ships.myShip->listNightingale.push_back(healer);
}

// Nothing on the ship refers to the part any more.
void TakeOffShip(PartsManager& ships, const Ref<PartsController>& part) {
    ShipData& ship = *ships.myShip;
    // The part must leave the list before the rebuild at the end, which would otherwise enter it
    // in the grid again. Its object must still exist here, since the healer is looked up on it;
    // callers destroy it afterwards.
    ship.listParts.Remove(part);
    ship.listShield.Remove(part->m_partsmoveandreoder->sectionShield);
    ship.listNightingale.Remove(part->object->Get<NightingaleController>());
    if (part == ship.suplyPowerParts) {
        ships.HideEffectPowerSuply(part->dataParts->id_parts);
        ship.CheckPowerSuplyDestroy();
    }
    if (part == ship.suplyPowerParts) {  // No other one has taken over.
        ship.suplyPowerParts = nullptr;
        ship.effPowerSuply = nullptr;
    }
    if (part->uiTouchPop) part->uiTouchPop->object->DestroyNow();
    ships.RebuildBatchedGrid(ship);
}

// Where a formation has a part; without a place it lies in the hold.
void PlaceInFormation(FormationInfoNew& formation, int id_parts, std::optional<GridCell> place) {
    List<Shared<FormationParts>>& entries = formation.arr_parts;
    auto entry = std::ranges::find(entries, id_parts, [](const auto& each) { return each->id_parts; });
    // Taking out a part that the formation does not have is no error.
    if (!place) {
        if (entry != entries.end()) entries.erase(entry);
        return;
    }
    // Here entry is the end of the list, so the new record is appended, and its fields are filled
    // in below as for a known one.
    if (entry == entries.end()) entry = entries.insert(entry, Make<FormationParts>());
    (*entry)->id_parts = id_parts;
    (*entry)->x = place->x;
    (*entry)->y = place->y;
}

}  // namespace

void PartsManager::AddParts(Ref<PartsController> parts) {
    myShip->listParts.push_back(parts);
    parts->idObject = parts->dataParts->id_parts;
    if (parts->kind_parts == POWER_system) myShip->NotePowerSystem(*parts);
    EnlistShieldAndHealer(*this, *parts);
    // Showing and hiding shields compares their ids with those of parts, so the shield has to
    // carry the id of its part.
    if (const Ref<SectionShield> shield = parts->m_partsmoveandreoder->sectionShield) shield->id = parts->idObject;
}

void PartsManager::DelParts(Ref<PartsController> parts) {
    if (!parts) return;
    TakeOffShip(*this, parts);
    parts->object->Destroy();
}

void PartsManager::AddCargo(Ref<PartsController> parts) {
    TakeOffShip(*this, parts);
    if (parts->shield_type == EShieldType::section) HideSectionShield(parts->dataParts->id_parts);
    if (parts->kind_parts == DEF_nightingale) myShip->CheckNightinGaleEffect(false);
    // The hold keeps the record, not the object, so the part lives on as data once its object is
    // destroyed.
    myShip->listCargo.push_back(parts->dataParts);
    parts->object->DestroyNow();
}

void PartsManager::DelCargo(Ref<PartsController> parts) { myShip->listCargo.Remove(parts->dataParts); }

// The server hears nothing of a part that is not bought yet, or of a layout that is still being edited.
void PartsManager::PartsMoveEnd(Ref<PartsController> parts) {
    // Without a part, only the size and the grid of the ship are worked out anew.
    if (parts) {
        Parts& record = *parts->dataParts;
        // The object may stand between cells after a drag; the record takes whole ones, so 3.96
        // becomes 4.
        record.x = RoundToInt(parts->object->LocalPosition().x);
        record.y = RoundToInt(parts->object->LocalPosition().y);
        parts->SetRePosition();
        if (!bEditLayoutMode && parts != tempShopPartscontroller) SendMove(*parts);
        PartsMoveAndChangePos(record.id_parts, record.x, record.y);
    }
    CalculationSizeOfShip(*myShip);
    RebuildBatchedGrid(*myShip);
}

// A part that the formation lacks was dragged out of the hold: it joins, and goes back there when that is refused.
void PartsManager::SendMove(PartsController& parts) {
    const Ref<GameManager> game = GameManager::instance();
    const Parts& record = *parts.dataParts;
    const int id = record.id_parts;
    // Stays empty for a part from the hold. A refusal then removes it from the formation instead
    // of moving it back.
    std::optional<GridCell> before;
    if (IsInFormation(record)) {
        const auto known = std::ranges::find(listVReqPartsMyShip, id, &CReqPartsOriginPos::id_parts);
        // The record already holds the new place, so the old one is looked up in the list. If the
        // list lacks the part, the place in the record has to serve.
        before = known == listVReqPartsMyShip.end() ? GridCell{record.x, record.y} : GridCell{known->x, known->y};
        FormationUpdatePos(record);
    } else {
        FormationCargoOut(parts);
    }
    // The formation is fixed when the request is made, not when the answer comes. If the player
    // has switched to another one by then, or is editing a layout, the entry is still corrected
    // but the ship on view is left alone.
    const auto showAt = [this, game, id, formation = GetCurrentFormation()](std::optional<GridCell> place) {
        return IfAlive(game.Get(), [=, this] {
            if (formation) PlaceInFormation(*formation, id, place);
            if (formation != GetCurrentFormation() || bEditLayoutMode) return;
            if (place) PartsMoveAndChangePos(id, place->x, place->y);
            game->RebuildHomeShip();
        });
    };
    // Both outcomes are prepared before the request goes out: the new place, and the one to return
    // to on a refusal.
    const ChangesAhead::Answers answers = movesAhead.Note(id, showAt(GridCell{record.x, record.y}), showAt(before));
    const auto accepted = [game, answers](BaseOutput& reply) {
        answers.accepted();
        game->ReceivedRedesignParts(reply);
        game->uiFormationSideBtn->InitFormationBtns();
    };
    WWWServer::instance()->DoPartsRedesignOne(id, record.x, record.y, IfAlive(game.Get(), accepted),
                                              [answers](const DefaultMsg&) { answers.refused(); });
}

void PartsManager::CargoOutEnd(Ref<PartsController>) {
    RebuildBatchedGrid(*myShip);
    myShip->CheckPowerSuplyEquip(false);
    myShip->CheckNightinGaleEffect(false);
}

Ref<PartsController> PartsManager::CreatePartsControllerFromCargo(ShipData& ship, Shared<Parts> data) {
    const Ref<PartsController> part = CreatePartsController(std::move(data), false);
    if (!part) return {};
    if (objMyShip) part->object->SetParent(objMyShip, false);
    FindSpot(*part, ship);
    return part;
}

Ref<PartsController> PartsManager::CreatePartsController(ShipData& ship, Shared<GeneralLUTParts> data,
                                                         Ref<Object> parent) {
    if (!data) return {};
    const auto record = Make<Parts>();
    // A preview has no id from the server, so its record gets the stand-by id, which
    // tempShopItemID remembers too.
    record->id_parts = tempShopItemID = kPreviewPartsId;
    record->kind_parts = data->kind_parts;
    record->level = data->level;
    record->durability = 100;
    const Ref<PartsController> part = CreatePartsController(record, false);
    if (!part) return {};
    if (parent) part->object->SetParent(parent, false);
    // The preview's shield and healer are enlisted although the part itself is not put into
    // listParts.
    EnlistShieldAndHealer(*this, *part);
    if (tempShopLut) FindSpot(*part, ship);
    return part;
}

Routine PartsManager::CheckPos(Ref<PartsController> parts, Shared<ShipData> ship) {
    if (!tempShopLut) co_return;
    // The same search as in FindSpot, but with a pause after each spot, so that one can watch the
    // part wander. The middle and the first ring, nine spots, take about 0.9 seconds. The shared
    // pointer keeps the ship alive meanwhile.
    SpotSearch search(*parts, *ship);
    while (search.Step()) co_await Seconds{kSecondsPerWatchedSpot};
}

void PartsManager::SetShopParts(Shared<GeneralLUTParts> glut) {
    tempShopPartscontroller = CreatePartsController(*myShip, std::move(glut), objMyShip);
    // The part may be missing, when there is no data or it could not be made.
    if (tempShopPartscontroller) tempShopPartscontroller->m_partsmoveandreoder->ShowGrid();
}
