// Questions about which parts there are.
#include "battle/parts/PartsController.h"
#include "net/WWWServer.h"
#include "ship/PartsManager.h"

namespace {

constexpr int kSectorEntryWithoutPower = 4;
constexpr KindRange kCentres[] = {kCommandCentres, kColonies};

// Gives the first match in the order of AllParts. No ship and no match both give an empty
// reference, so callers must test the result.
template <class Wanted>
Ref<PartsController> Find(const Shared<ShipData>& ship, Wanted&& wanted) {
    if (ship)
        for (PartsController& part : ship->AllParts())
            if (wanted(part)) return &part;
    return {};
}
auto OfKind(int kind) {
    return [kind](const PartsController& part) { return part.dataParts->kind_parts == kind; };
}

}  // namespace

// Also accepts colonies and the whole range of command centres, whereas GetMyCCParts below looks
// for Comandcenter alone. The two can therefore disagree.
Ref<PartsController> PartsManager::GetMyCCPartsController() {
    return Find(myShip, [](const PartsController& part) { return AnyHas(kCentres, part.dataParts->kind_parts); });
}

Shared<GeneralLUTParts> PartsManager::GetMyCCParts() {
    const Ref<PartsController> centre =
        Find(myShip, [](const PartsController& part) { return part.kind_parts == Comandcenter; });
    return centre ? centre->generalLutParts : nullptr;
}

// Counts by kind whatever the level, on the ship and in the hold together, so a part put away
// still counts as built.
int PartsManager::GetCountOfBuildedParts(int kind_parts) {
    const auto placed = std::ranges::count_if(myShip->AllParts(), OfKind(kind_parts));
    const auto stored =
        std::ranges::count(myShip->listCargo, kind_parts, [](const auto& part) { return part->kind_parts; });
    return static_cast<int>(placed + stored);
}

bool PartsManager::CheckAlreadyConstructParts(int kind_parts) { return GetCountOfBuildedParts(kind_parts) > 0; }

// Needs the ship it asks about to exist; GetMyItctPdParts below copes with none.
Ref<PartsController> PartsManager::GetMyItctStrgParts(bool enemy) { return (enemy ? enemyShip : myShip)->hangarParts; }

Ref<PartsController> PartsManager::GetMyItctPdParts(bool enemy) {
    return Find(enemy ? enemyShip : myShip, OfKind(IC_production));
}

// Studies in the hold are included, so putting one away doesn't take its craft from the list.
List<Shared<Parts>> PartsManager::GetMyItctStudyParts() {
    List<Shared<Parts>> studies;
    for (PartsController& part : myShip->AllParts())
        if (kStudyParts.Has(part.dataParts->kind_parts)) studies.push_back(part.dataParts);
    for (const Shared<Parts>& part : myShip->listCargo)
        if (kStudyParts.Has(part->kind_parts)) studies.push_back(part);
    return studies;
}

// A placed part is matched by what it makes, and goes before one in the hold.
Shared<GeneralLUTParts> PartsManager::GetMyItctStudyParts(int type) {
    if (const auto placed =
            Find(myShip, [type](const auto& part) { return part.generalLutParts->itct_pd_type == type; }))
        return placed->generalLutParts;
    // In the hold the kind is compared instead, so types 1 to 3 are turned into kinds: type 2
    // becomes IC_stydy_natter + 1. Other values are taken as a kind already.
    const int kind = type >= 1 && type <= 3 ? IC_stydy_natter - 1 + type : type;
    for (const Shared<Parts>& part : myShip->listCargo)
        if (part->kind_parts == kind) return WWWServer::instance()->GetGeneralParts(kind, part->level);
    return {};
}

Ref<PartsController> PartsManager::GetMyItctStudyPartsController(int kind, bool enemy) {
    return Find(enemy ? enemyShip : myShip, OfKind(kind));
}

Ref<PartsController> PartsManager::GetPartsController(int id_parts, ShipData& ship) {
    for (PartsController& part : ship.AllParts())
        if (part.dataParts->id_parts == id_parts) return &part;
    return {};
}

// Gives 0 when each part has power. It trusts the flags of the last CheckPartsPower.
int PartsManager::CheckEnterSector() { return GetAllPartsOnPower() ? 0 : kSectorEntryWithoutPower; }
