// The ship's damaged parts: repaired now, waiting for it, or neither.
#include "battle/PartsController.h"
#include "core/PublicFunc.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "game/UIMainPanel.h"
#include "requests/PartReplies.h"
#include "ship/PartsManager.h"

void GameManager::ReceivedSptRepair(const List<Shared<BrokenParts>>& parts) {
    listAllBroken = parts;
    for (const Shared<BrokenParts>& part : listAllBroken) {
        if (part->dt_repair_end > 0) part->dt_repair_end += Utills::GetTimeStamp();
        part->GetTimeSet();
        PublicFunc::instance()->GetRepairValue(GetCCLevel(), *part, part->need_food, part->need_iron, part->sec);
    }
    ResetRepairList();
}

void GameManager::ResetRepairList() {
    const Ref<PartsManager> ships = PM();
    ships->listRepair.clear();
    ships->listRepairQueue.clear();
    ships->listBroken.clear();
    for (const Shared<BrokenParts>& part : listAllBroken)
        (part->IsRepiar() ? ships->listRepair : part->queue > 0 ? ships->listRepairQueue : ships->listBroken).push_back(part);
    std::ranges::sort(ships->listRepairQueue, {}, &BrokenParts::queue);
    if (uiMain) uiMain->ShowGageInfo(ships->myShip);
}
