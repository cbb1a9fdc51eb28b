/*
 * Decides which craft orders run and which wait, working directly on the order list that
 * PartsManager holds. A running order has pd_index from 1 up and queue_index 0; a waiting one has
 * pd_index 0 and queue_index from 1 up. Lookups sort the list first, so its order can be relied on
 * after any change. Add and StartWaiting fill free lines, while Remove and PutBack form a pair
 * that lets a refused cancellation be undone.
 */
#include "base/craft/CraftOrders.h"

#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "shared/CraftFields.h"
#include "shared/Rules.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"

namespace {

// The result is a reference to the live list, so pushing to it or removing from it changes the
// player's orders.
List<Shared<PdItct>>& SortedCraftOrders() {
    PartsManager::instance()->SetSortListPdItct();
    return PartsManager::instance()->GetListPdItct();
}

// Line 0 is the queue, and gives its first order.
Shared<PdItct> CraftOnLine(int line) {
    for (const Shared<PdItct>& order : SortedCraftOrders())
        if (order->pd_index == line) return order;
    return {};
}

// Despite its name dt_pd_end takes a duration in seconds; the moment it counts from goes into
// timeGetItct.
void StartOnLine(PdItct& order, int line, int64_t since) {
    order.pd_index = line;
    order.queue_index = 0;
    order.dt_pd_end = CraftOrders::SecondsToMake(order.type);
    order.timeGetItct = since;
}

}  // namespace

int CraftOrders::Lines() {
    const Ref<PartsController> factory = PartsManager::instance()->GetMyItctPdParts(false);
    return factory ? factory->generalLutParts->itct_pd_num : 0;
}

int64_t CraftOrders::SecondsToMake(int type) {
    const Ref<PartsController> factory = PartsManager::instance()->GetMyItctPdParts(false);
    const Shared<GeneralLUTParts> study = PartsManager::instance()->GetMyItctStudyParts(type);
    return factory && study ? Utills::GetItctConstructTime(*study, *factory->generalLutParts) : 0;
}

List<Shared<PdItct>> CraftOrders::OnLines() {
    List<Shared<PdItct>> running = SortedCraftOrders();
    std::erase_if(running, [](const Shared<PdItct>& order) { return order->pd_index <= 0 || order->queue_index != 0; });
    return running;
}

int64_t CraftOrders::SecondsUntilAllDone() {
    std::vector<int64_t> running, waiting;
    for (const Shared<PdItct>& order : OnLines()) running.push_back(order->GetConstructRemainTime());
    // Idle lines count as 0 seconds, so waiting orders can be planned on them: three lines with
    // one order of 40 seconds left give 40, 0, 0.
    for (const Shared<PdItct>& order : SortedCraftOrders())
        if (order->queue_index > 0) waiting.push_back(SecondsToMake(order->type));
    while (std::ssize(running) < Lines()) running.push_back(0);
    return Rules::UntilAllDone(running, waiting);
}

Shared<PdItct> CraftOrders::Add(int type) {
    List<Shared<PdItct>>& orders = SortedCraftOrders();
    const auto order = Make<PdItct>();
    order->type = type;
    if (orders.Count() < Lines()) {
        int line = 1;
        while (CraftOnLine(line)) ++line;
        StartOnLine(*order, line, Utills::GetTimeStamp());
    } else {
        order->queue_index = (orders.empty() ? 0 : orders.back()->queue_index) + 1;
    }
    orders.push_back(order);
    return order;
}

// The removed order keeps its pd_index and queue_index, which PutBack needs to restore its place.
void CraftOrders::Remove(const Shared<PdItct>& order) {
    if (SortedCraftOrders().Remove(order)) StartWaiting(Utills::GetTimeStamp());
}

bool CraftOrders::StartWaiting(int64_t since) {
    bool started = false;
    for (int line = 1; line <= Lines(); ++line) {
        if (CraftOnLine(line)) continue;
        const Shared<PdItct> next = CraftOnLine(0);
        // An order that has no making time now stops the filling, and those behind it wait too.
        if (!next || SecondsToMake(next->type) == 0) break;
        StartOnLine(*next, line, since);
        started = true;
    }
    return started;
}

void CraftOrders::PutBack(const Shared<PdItct>& order) {
    if (const Shared<PdItct> successor = order->pd_index > 0 ? CraftOnLine(order->pd_index) : nullptr) {
        // Everyone moves back by one to make room at the head: waiting numbers 2 and 3 become 3
        // and 4, and the successor gets 1.
        for (const Shared<PdItct>& other : SortedCraftOrders())
            if (other->queue_index > 0) ++other->queue_index;
        successor->pd_index = 0;
        successor->queue_index = 1;
    }
    SortedCraftOrders().push_back(order);
}

void CraftOrders::TakeLaterEnds(const List<Shared<PdItct>>& told) {
    constexpr int64_t kUnnoticedDelay = 5;  // seconds
    for (const Shared<PdItct>& theirs : told) {
        const Shared<PdItct> ours = theirs->pd_index > 0 ? CraftOnLine(theirs->pd_index) : nullptr;
        // Only a clearly later end counts: with 60 seconds left here, 64 is ignored and 70 is
        // taken over.
        if (!ours || ours->type != theirs->type ||
            theirs->dt_pd_end <= ours->GetConstructRemainTime() + kUnnoticedDelay)
            continue;
        ours->dt_pd_end = theirs->dt_pd_end;
        ours->GetTimeSet();
    }
}

void CraftOrders::StoreInHangar(int type) {
    PartsManager& ships = *PartsManager::instance();
    if (!ships.strgItct) ships.SetStrgItct({});
    if (IsBuiltCraft(type)) ++CraftCountOf(*ships.strgItct, type);
}
