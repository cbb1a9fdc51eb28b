// What goes on at home from second to second.
#include "base/construction/Repairs.h"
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
#include "ship/UITouchPop.h"

namespace {

// By what a part produces, from 1.
constexpr std::array kHarvests = {ETouchPop::Food, ETouchPop::Iron, ETouchPop::Core, ETouchPop::Uranium};

// A part without a bubble is passed over, so callers needn't test for one.
void ShowBubble(PartsController& part, ETouchPop type) {
    if (!part.uiTouchPop) return;
    part.uiTouchPop->SetVisible(true);
    part.uiTouchPop->SettingTouchPop(part, type);
}
void HideBubble(PartsController& part) {
    if (part.uiTouchPop) part.uiTouchPop->SetVisible(false);
}

// Names the states in which a part does not work; a state added later counts as working unless it
// is listed here.
bool IsAtWork(const PartsController& part) {
    using enum EPartsState;
    constexpr std::array kOthers = {upgrading, repairing, repairingqueue, destroyed};
    return std::ranges::find(kOthers, part.eState) == kOthers.end();
}

// Start plus duration: begun at 1000 and lasting 300, it ends at 1300.
int64_t EndOf(const PdItct& order) { return order.timeGetItct + order.dt_pd_end; }

// None while all craft are still being made.
Shared<PdItct> FirstReadyCraft(const List<Shared<PdItct>>& orders) {
    Shared<PdItct> first;
    for (const Shared<PdItct>& order : orders) {
        // An order still waiting in the queue or without an answer is not taken, however much time
        // has passed.
        const bool ready = order->pd_index > 0 && !order->isUnanswered && order->IsConstructCompleteCheck();
        if (ready && (!first || EndOf(*order) < EndOf(*first))) first = order;
    }
    return first;
}

}  // namespace

// The order matters. The first check shows or hides bubbles all over the ship, the next two write
// over them, and the last one only uses a factory whose bubble is still hidden.
void PartsManager::RefreshBubbles() {
    CheckBuildingAndUpdade();
    CheckHarvest();
    CheckRepair();
    CheckReadyProductITCT();
}

void PartsManager::CheckBuildingAndUpdade() {
    for (PartsController& part : myShip->AllParts()) {
        const Parts& record = *part.dataParts;
        // Missing power goes before all else, so a finished upgrade doesn't show until the part is
        // connected again.
        if (!part.bOnPower) {
            ShowBubble(part, ETouchPop::OffPower);
        } else if (record.IsBuildAndUpgrade()) {
            // At the highest level there is no next row, and the bubble stays as it was.
            if (WWWServer::instance()->GetGeneralParts(record.kind_parts, record.level + 1))
                ShowBubble(part, record.level == 0 ? ETouchPop::Construct : ETouchPop::Upgrade);
        } else {
            HideBubble(part);
        }
    }
}

void PartsManager::CheckHarvest() {
    for (PartsController& part : myShip->AllParts()) {
        const Parts& record = *part.dataParts;
        const GeneralLUTParts& row = *part.generalLutParts;
        // The range test also guards the index into kHarvests below, where pd_type 1 is entry 0. A
        // part with no durability left produces nothing.
        const bool produces = record.durability != 0 && row.pd_type >= 1 &&
                              row.pd_type <= static_cast<int>(kHarvests.size()) && !record.IsBuildAndUpgrade();
        if (!part.bOnPower) ShowBubble(part, ETouchPop::OffPower);
        else if (produces && static_cast<float>(record.GetPdTime()) > pdShowRate * static_cast<float>(row.pd_sec))
            ShowBubble(part, kHarvests[static_cast<size_t>(row.pd_type - 1)]);
    }
}

void PartsManager::CheckRepair() {
    const bool ended = Repairs::EndDue();
    for (const Shared<BrokenParts>& repair : listRepair) {
        // Looked up anew each time, as the ship's parts may have been rebuilt since. It is empty
        // when the part is not on the ship.
        const Ref<PartsController> part = repair->partscontroller = GetPartsController(repair->id_parts, *myShip);
        if (!part || part->IsUnderWork()) continue;  // The bubble of an upgrade also ends it.
        ShowBubble(*part, ETouchPop::Repair);
        if (part->uiTouchPop) part->uiTouchPop->SettingBrokenParts(repair);
    }
    // Waits until the loop has finished walking listRepair.
    if (ended) GameManager::instance()->ResetRepairList();
}

void PartsManager::CheckSkillCharge() {
    for (PartsController& part : myShip->AllParts())
        if (!part.bOnPower && kSkillParts.Has(part.dataParts->kind_parts)) ShowBubble(part, ETouchPop::OffPower);
}

// A craft that is ready makes room on its line for the next in the queue.
void PartsManager::CheckProductItct() {
    bool changed = false;
    // Takes the craft that ended first on each pass, and goes on until none is ready, so a long
    // absence is caught up in one call.
    while (const Shared<PdItct> order = FirstReadyCraft(listPdItct)) {
        CraftOrders::StoreInHangar(order->type);
        listPdItct.Remove(order);
        BlackBoxManager::instance()->ConstructItct(1);
        // The next craft starts when this one ended, not now. If one ended at 1000, the next takes
        // 300 and it is now 1400, the next is ready as well and the loop takes it on its following
        // pass.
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
    // A bubble already showing has something else to tell and is not written over.
    if (!factory->uiTouchPop || factory->uiTouchPop->GetVisible()) return;
    const Ref<WWWServer> tables = WWWServer::instance();
    // If no study gives a craft this stays at the maximum, the comparison below fails and no
    // bubble appears. With room for 20, 17 taken and a smallest craft of 2, it is 2 against 3 and
    // the bubble shows.
    int smallest = std::numeric_limits<int>::max();
    for (const Shared<Parts>& study : GetMyItctStudyParts()) {
        // A study of level 0 is not built yet and offers no craft.
        const Shared<GeneralLUTParts> row =
            study->level > 0 ? tables->GetGeneralParts(study->kind_parts, study->level) : nullptr;
        const Shared<LUTItct> craft = row ? tables->GetLUTItct(row->itct_pd_type, study->level) : nullptr;
        if (craft) smallest = std::min(smallest, craft->population_itct);
    }
    if (smallest < hangar->generalLutParts->max_population_itct - GetAllItctPopulation())
        ShowBubble(*factory, ETouchPop::ReadyITCT);
}

void PartsManager::SetStrgItct(Shared<StrgItct> stored) {
    // Nothing stored becomes an empty record under the player's id, so strgItct is not null after
    // this call.
    strgItct = stored ? stored : Make<StrgItct>();
    if (!stored) strgItct->id_users = WWWServer::instance()->id_user;
}

void PartsManager::SetSortListPdItct() {
    // Running orders have queue_index 0 and come first, by pd_index; the queue follows by
    // queue_index. As pairs of queue and pd index, (2,7), (0,3), (1,5), (0,1) become (0,1), (0,3),
    // (1,5), (2,7).
    std::ranges::stable_sort(listPdItct, {}, [](const Shared<PdItct>& entry) {
        return std::pair(entry->queue_index, entry->queue_index == 0 ? entry->pd_index : 0);
    });
}

void PartsManager::SetPdItct(const List<Shared<PdItct>>& running, const List<Shared<PdItct>>& queued) {
    listPdItct = running;
    listPdItct.insert(listPdItct.end(), queued.begin(), queued.end());
    // Empty entries must go before the sort, which reads each one.
    std::erase(listPdItct, nullptr);
    SetSortListPdItct();
}
