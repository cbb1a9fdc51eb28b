#include "ship/PartsManager.h"

#include "battle/PartsController.h"
#include "net/WWWServer.h"
#include "requests/FormationReplies.h"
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

void PartsManager::SetPdItct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued) {
    listPdItct = running;
    listPdItct.insert(listPdItct.end(), queued.begin(), queued.end());
    std::erase(listPdItct, nullptr);
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) {
        return std::pair(entry->queue_index, entry->queue_index == 0 ? entry->pd_index : 0);
    });
    for (const Shared<PdItct>& entry : listPdItct) entry->GetTimeSet();
}

void PartsManager::SetStrgItct(Shared<StrgItct> stored) {
    strgItct = stored ? stored : Make<StrgItct>();
    if (!stored) strgItct->id_users = WWWServer::instance()->id_user;
}

void PartsManager::SetForamtionInfo(const List<Shared<FormationInfoNew>>& formations) { listFormatonInfoNew = formations; }

void PartsManager::FormationEquipChange(int, int, int) {}
