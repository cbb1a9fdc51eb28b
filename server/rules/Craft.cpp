#include "server/rules/Craft.h"

#include "server/rules/Ship.h"
#include "shared/CraftFields.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"

int& CraftInHangar(Captain& captain, int type) {
    return type == 3 ? captain.craft3 : type == 2 ? captain.craft2 : captain.craft1;
}

// The const is cast away just to share the choice above; the number is copied out and nothing is
// written.
int CraftInHangar(const Captain& captain, int type) { return CraftInHangar(const_cast<Captain&>(captain), type); }

// `had` must not be negative, since the clamp needs its lower bound to be the smaller one.
int Lost(const JsonValue& told, int had) { return std::clamp(told.AsInt(), 0, had); }

// The kinds of the three labs follow one another, so type 2 is the kind right after that of type
// 1.
static int KindOfLab(int type) { return IC_stydy_natter + type - 1; }

static const OwnPart* LabOf(const Captain& captain, int type) {
    return FirstOfKind(const_cast<Captain&>(captain), KindOfLab(type), false);
}

int CraftLevel(const Captain& captain, int type) {
    const OwnPart* lab = LabOf(captain, type);
    // No lab, or one at level 0, still counts as level 1. LabRow is the one that refuses in these
    // cases.
    return lab ? std::max(1, lab->level) : 1;
}

Shared<GeneralLUTParts> LabRow(const Captain& captain, int type) {
    // The type is checked before it is turned into a kind, or a wrong one would look for some
    // unrelated part.
    const OwnPart* lab = type < 1 || type > 3 ? nullptr : LabOf(captain, type);
    if (!lab || lab->level == 0) Refuse(100, Why::NoLab);
    return RowOf(*lab);
}

static Shared<GeneralLUTParts> FactoryRow(const Captain& captain) {
    const OwnPart* factory = FirstOfKind(const_cast<Captain&>(captain), IC_production);
    return factory && factory->level > 0 ? RowOf(*factory) : Shared<GeneralLUTParts>();
}

int Lines(const Captain& captain) {
    const auto factory = FactoryRow(captain);
    return factory ? factory->itct_pd_num : 0;
}

int64_t SecondsToMake(const Captain& captain, int type) {
    const auto factory = FactoryRow(captain);
    const auto lab = Numbers().GetGeneralParts(KindOfLab(type), CraftLevel(captain, type));
    // A 0 means that it can't be made now, not that it is made at once. FillLine asks for Lines
    // first and so doesn't start an order with that 0.
    return factory && lab ? Rules::SecondsPerCraft(*lab, *factory) : 0;
}

int CraftPopulation(const Captain& captain, bool withOrders) {
    std::array<int, 4> count{};
    for (const int type : kBuiltCraft) count[static_cast<size_t>(type)] = CraftInHangar(captain, type);
    if (withOrders)
        for (const CraftOrder& order : captain.orders) ++count.at(static_cast<size_t>(order.type));
    int sum = 0;
    for (const int type : kBuiltCraft) {
        // The room that a craft takes is read from its row for level 1, whatever the level of the
        // lab.
        const auto row = Numbers().GetLUTItct(type, 1);
        sum += count[static_cast<size_t>(type)] * (row ? row->population_itct : 0);
    }
    return sum;
}

// The line must be free, which the caller sees to. `at` is the moment when it became free and can
// lie in the past.
void FillLine(Captain& captain, int line, int64_t at) {
    if (Lines(captain) == 0) return;
    CraftOrder* next = nullptr;
    for (CraftOrder& order : captain.orders)
        if (order.line == 0 && (!next || order.queue < next->queue)) next = &order;
    if (!next) return;
    next->line = line;
    next->queue = 0;
    next->end = at + SecondsToMake(captain, next->type);
}

void SettleCraft(Captain& captain) {
    while (true) {
        const auto done = std::min_element(
            captain.orders.begin(), captain.orders.end(), [](const CraftOrder& one, const CraftOrder& other) {
                // Orders on a line sort before waiting ones, and among them the earliest end comes
                // first. If a waiting one comes out on top, nothing is being made.
                return std::pair(one.line == 0, one.end) < std::pair(other.line == 0, other.end);
            });
        if (done == captain.orders.end() || done->line == 0 || done->end > captain.now) break;
        // Copied because erasing ends the life of what `done` points to, and both type and end are
        // still needed.
        const CraftOrder order = *done;
        captain.orders.erase(done);
        ++CraftInHangar(captain, order.type);
        // The next one starts when the last was done, not now. If each takes 100 seconds and she
        // comes back after 250, two are finished and the third has 50 to go.
        FillLine(captain, order.line, order.end);
    }
    // One is free when the factory was in the hold, or when it is new.
    for (int line = 1; line <= Lines(captain); ++line)
        if (std::ranges::count(captain.orders, line, &CraftOrder::line) == 0) FillLine(captain, line, captain.now);
}

int64_t SecondsOfOrders(const Captain& captain) {
    std::vector<int64_t> lines, waiting;
    for (const CraftOrder& order : captain.orders)
        if (order.line > 0) lines.push_back(std::max<int64_t>(0, order.end - captain.now));
        else waiting.push_back(SecondsToMake(captain, order.type));
    // Lines on which nothing is made are added as free after 0 seconds. There is at least one, so
    // that waiting orders have somewhere to go.
    lines.resize(static_cast<size_t>(std::max(1, Lines(captain))));
    return Rules::UntilAllDone(lines, waiting);
}

List<Shared<PdItct>> TellOrders(const Captain& captain, bool running, bool waiting) {
    List<Shared<PdItct>> list;
    list.MarkSent();
    int number = 0;
    for (const CraftOrder& order : captain.orders) {
        // Orders that are left out below are counted too, so an order has the same number
        // whichever lists are asked for.
        ++number;
        if (!(order.line > 0 ? running : waiting)) continue;
        auto told = Make<PdItct>();
        (order.line > 0 ? told->id_itct_users_pd : told->id_itct_users_pd_queue) = number;
        told->pd_index = order.line;
        told->type = order.type;
        // At least 1 for an order on a line, as 0 is what a waiting one shows.
        told->dt_pd_end = order.line > 0 ? std::max<int64_t>(1, order.end - captain.now) : 0;
        told->queue_index = order.queue;
        list.push_back(told);
    }
    return list;
}

Shared<StrgItct> TellHangar(const Captain& captain) {
    auto hangar = Make<StrgItct>();
    hangar->id_itct_users = 1;
    for (const int type : kBuiltCraft) CraftCountOf(*hangar, type) = CraftInHangar(captain, type);
    hangar->id_users = captain.id;
    return hangar;
}
