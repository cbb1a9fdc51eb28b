// What goes on at home from second to second.
#include "base/craft/CraftOrders.h"
#include "base/craft/UIInterceptorPanel.h"
#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "game/GameManager.h"
#include "missions/BlackBoxManager.h"
#include "net/WWWServer.h"
#include "partsui/UIPartsDetailPanel.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"

namespace {

// By what a part produces, from 1.
constexpr std::array kHarvests = {ETouchPop::Food, ETouchPop::Iron, ETouchPop::Core, ETouchPop::Uranium};

void ShowBubble(PartsController& part, ETouchPop type) {
    if (!part.uiTouchPop) return;
    part.uiTouchPop->SetVisible(true);
    part.uiTouchPop->SettingTouchPop(part, type);
}
void HideBubble(PartsController& part) {
    if (part.uiTouchPop) part.uiTouchPop->SetVisible(false);
}

bool IsAtWork(const PartsController& part) {
    using enum EPartsState;
    constexpr std::array kOthers = {upgrading, repairing, repairingqueue, destroyed};
    return std::ranges::find(kOthers, part.eState) == kOthers.end();
}

void FinishRepair(PartsController& part, BrokenParts& repair) {
    HideBubble(part);
    repair.durability = part.dataParts->durability = 100;
    repair.dt_repair_end = repair.queue = 0;
    part.CloseTool(false, false);
    part.m_partsmoveandreoder->LiveObjectImage();
}

// Of the entries that are wanted the one with the least of something; none when there is none.
template <class T, class Wanted, class Measure>
Shared<T> First(const List<Shared<T>>& entries, Wanted wanted, Measure measure) {
    Shared<T> first;
    for (const Shared<T>& entry : entries)
        if (std::invoke(wanted, *entry) && (!first || std::invoke(measure, *entry) < std::invoke(measure, *first)))
            first = entry;
    return first;
}

int64_t EndOf(const PdItct& order) { return order.timeGetItct + order.dt_pd_end; }

}  // namespace

void PartsManager::RefreshBubbles() {
    CheckBuildingAndUpdade();
    CheckHarvest();
    CheckRepair();
    CheckReadyProductITCT();
}

void PartsManager::CheckBuildingAndUpdade() {
    myShip->ForEachPart([](PartsController& part) {
        const Parts& record = *part.dataParts;
        if (!part.bOnPower) return ShowBubble(part, ETouchPop::OffPower);
        if (record.IsBuildAndUpgrade()) {
            if (WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level + 1))
                ShowBubble(part, record.level == 0 ? ETouchPop::Construct : ETouchPop::Upgrade);
        } else {
            HideBubble(part);
        }
    });
}

void PartsManager::CheckHarvest() {
    myShip->ForEachPart([this](PartsController& part) {
        const Parts& record = *part.dataParts;
        const GeneralLUTParts& row = *part.generalLutParts;
        if (!part.bOnPower) return ShowBubble(part, ETouchPop::OffPower);
        if (record.durability == 0 || row.pd_type < 1 || row.pd_type > static_cast<int>(kHarvests.size()) ||
            record.IsBuildAndUpgrade())
            return;
        if (static_cast<float>(record.GetPdTime()) > pdShowRate * static_cast<float>(row.pd_sec))
            ShowBubble(part, kHarvests[static_cast<size_t>(row.pd_type - 1)]);
    });
}

// Each that ends lets the next one begin at that very moment, as on the server, however long nobody looked.
void PartsManager::CheckRepair() {
    const Ref<GameManager> game = GameManager::instance();
    bool finished = false;
    while (const Shared<BrokenParts> repair =
               First(listRepair, &BrokenParts::IsRepairCompleteCheck, &BrokenParts::dt_repair_end)) {
        const int64_t end = repair->dt_repair_end;
        if (const Ref<PartsController> part = GetPartsController(repair->id_parts, *myShip))
            FinishRepair(*part, *repair);
        listRepair.Remove(repair);
        game->listAllBroken.Remove(repair);
        FillRepairSlots(end);
        finished = true;
    }
    for (const Shared<BrokenParts>& repair : listRepair) {
        const Ref<PartsController> part = repair->partscontroller = GetPartsController(repair->id_parts, *myShip);
        if (!part) continue;
        ShowBubble(*part, ETouchPop::Repair);
        if (part->uiTouchPop) part->uiTouchPop->SettingBrokenParts(repair);
    }
    if (finished) game->ResetRepairList();
}

void PartsManager::FillRepairSlots(int64_t since) {
    const Ref<WWWServer> server = WWWServer::instance();
    const Shared<LUTSPT> robots = server->GetLUTSPT(server->nx_basic->spt_level);
    while (robots && listRepair.Count() < robots->max_repair_num && !listRepairQueue.empty()) {
        const Shared<BrokenParts> next = listRepairQueue[0];
        next->queue = 0;
        next->dt_repair_end = since + next->sec;
        next->timeGetParts = since;
        listRepair.push_back(next);
        listRepairQueue.RemoveAt(0);
        for (const Shared<BrokenParts>& waiting : listRepairQueue) --waiting->queue;
    }
}

void PartsManager::CheckSkillCharge() {
    myShip->ForEachPart([](PartsController& part) {
        if (!part.bOnPower && kSkillParts.Has(part.dataParts->kind_parts)) ShowBubble(part, ETouchPop::OffPower);
    });
}

// A craft that is ready makes room on its line for the next in the queue.
void PartsManager::CheckProductItct() {
    const auto isReady = [](const PdItct& order) {
        return order.pd_index > 0 && !order.isUnanswered && order.IsConstructCompleteCheck();
    };
    bool changed = false;
    while (const Shared<PdItct> order = First(listPdItct, isReady, EndOf)) {
        CraftOrders::StoreInHangar(order->type);
        listPdItct.Remove(order);
        BlackBoxManager::instance()->ConstructItct(1);
        CraftOrders::StartWaiting(EndOf(*order));
        changed = true;
    }
    // A line is also free when the factory is back from the hold, or has more of them since an upgrade.
    changed |= CraftOrders::StartWaiting(Utills::GetTimeStamp());
    if (!changed) return;
    const Ref<GameManager> game = GameManager::instance();
    game->uiPartsDetail->SetItctStrgList();
    if (game->uiInterceptor->object->Active()) game->uiInterceptor->ResetInterceptor();
}

// The factory asks for work while one more craft of the smallest kind would fit into the hangar.
void PartsManager::CheckReadyProductITCT() {
    const Ref<PartsController> factory = GetMyItctPdParts(false), hangar = myShip->hangarParts;
    if (!listPdItct.empty() || !factory || !hangar || !IsAtWork(*factory) || !IsAtWork(*hangar)) return;
    if (!factory->uiTouchPop || factory->uiTouchPop->GetVisible()) return;
    const Ref<WWWServer> tables = WWWServer::instance();
    int smallest = std::numeric_limits<int>::max();
    for (const Shared<Parts>& study : GetMyItctStudyParts()) {
        const Shared<GeneralLUTParts> row =
            study->level > 0 ? tables->GetGeneralParts(study->kind_parts, study->level) : nullptr;
        const Shared<LUTItct> craft = row ? tables->GetLUTItct(row->itct_pd_type, study->level) : nullptr;
        if (craft) smallest = std::min(smallest, craft->population_itct);
    }
    if (smallest < hangar->generalLutParts->max_population_itct - GetAllItctPopulation())
        ShowBubble(*factory, ETouchPop::ReadyITCT);
}

void PartsManager::SetStrgItct(Shared<StrgItct> stored) {
    strgItct = stored ? stored : Make<StrgItct>();
    if (!stored) strgItct->id_users = WWWServer::instance()->id_user;
}

void PartsManager::SetSortListPdItct() {
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) {
        return std::pair(entry->queue_index, entry->queue_index == 0 ? entry->pd_index : 0);
    });
}

void PartsManager::SetPdItct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued) {
    listPdItct = running;
    listPdItct.insert(listPdItct.end(), queued.begin(), queued.end());
    std::erase(listPdItct, nullptr);
    SetSortListPdItct();
}

void PartsManager::AddPdItct(Shared<PdItct> itct) {
    listPdItct.push_back(std::move(itct));
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) { return entry->queue_index; });
}
