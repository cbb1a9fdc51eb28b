#include "ship/PartsManager.h"

#include "battle/PartsController.h"
#include "ship/ShipData.h"

static const Registered<PartsManager> registered;

constexpr int kCommandCentre = 1;

void PartsManager::SetReqPartsMyShip(const List<Shared<Parts>>& parts) {
    listReqPartsMyShip = parts;
    for (const auto& part : listReqPartsMyShip) part->GetTimeSet();
    myShip = nullptr;
}

void PartsManager::ReSetReqPartsMyShip() {}

void PartsManager::ReSetMyShip() {
    if (myShip) myShip = Make<ShipData>();
}

void PartsManager::OnDestroyEnemyShip() { enemyShip = nullptr; }

void PartsManager::SetLegendShip(Shared<ShipData>, int) {}

void PartsManager::DestroyLegnedShip() {}

void PartsManager::SetGuildEnemyInfo(int, int, int, const std::string&) {}

Shared<GeneralLUTParts> PartsManager::GetMyCCParts() {
    if (myShip)
        for (const auto& part : myShip->listParts)
            if (part && part->kind_parts == kCommandCentre) return part->generalLutParts;
    return {};
}

List<Shared<PdItct>>& PartsManager::GetListPdItct() { return listPdItct; }

void PartsManager::FormationEquipChange(int, int, int) {}
