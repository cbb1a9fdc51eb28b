// Repairs and the production of interceptors, which both work through a queue.
#include "server/Script.h"
#include "server/rules/Craft.h"
#include "server/rules/Repairs.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "shared/PartKinds.h"

namespace {

Prices::Amounts PriceOf(const OwnPart& part) {
    // The price follows from the kind of part and its present durability, so it has to be asked
    // for before the repair changes the part. Repairs cost food and iron only.
    const Prices::Repair repair = Prices::OfRepair(*RowOf(part), part.durability);
    return {repair.food, repair.iron, 0, 0};
}

bool Waits(const OwnPart& part) {
    // True for a damaged part that could be ordered now: built, not in store, and neither under
    // repair (repairEnd) nor in the queue (repairPlace).
    return part.durability < 100 && !part.stored && part.level > 0 && part.repairEnd == 0 && part.repairPlace == 0;
}

DoPartsRepairOutput RepairsReply(const Captain& captain) {
    // Built after the change, so that totals and broken parts are both up to date.
    auto reply = Totals<DoPartsRepairOutput>(captain);
    reply.arr_broken_parts = TellBroken(captain);
    return reply;
}

const Script doPartsRepair("do_parts_repair.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    // Tested apart because Waits is false for a whole part too, and she would be told that it is
    // under repair.
    if (part.durability >= 100) Refuse(31, Why::Unbroken);
    if (!Waits(part)) Refuse(31, Why::Repairing);
    // Payment goes first: a repair starts only once it is paid for.
    Pay(captain, PriceOf(part), asked["is_uranium_repair"].AsInt() > 0);
    StartRepair(captain, part);
    return RepairsReply(captain);
});

const Script doPartsRepairAll("do_parts_repair_all.php", [](Captain& captain, const Asked& asked) {
    Prices::Amounts sum;
    // The whole sum is paid at once, so it is all of them or none.
    for (const OwnPart& part : captain.parts)
        if (Waits(part)) {
            const Prices::Amounts price = PriceOf(part);
            sum.food += price.food;
            sum.iron += price.iron;
        }
    Pay(captain, sum, asked["is_uranium_repair"].AsInt() > 0);
    // The same test as in the first loop, and nothing alters the parts in between, so those that
    // were paid for are the ones that start.
    for (OwnPart& part : captain.parts)
        if (Waits(part)) StartRepair(captain, part);
    return RepairsReply(captain);
});

const Script doPartsRepairCancel("do_parts_repair_cancel.php", [](Captain& captain, const Asked& asked) {
    OwnPart& part = PartOf(captain, asked["id_parts"].AsInt());
    // A part can be called back while it is under repair and also while it still waits in the
    // queue.
    if (part.repairEnd == 0 && part.repairPlace == 0) Refuse(32, Why::NotRepairing);
    CancelRepair(captain, part);
    return RepairsReply(captain);
});

// One part by its id, or 0 for all that are under repair or wait for it.
const Script doPartsRepairFinish("do_parts_repair_finish.php", [](Captain& captain, const Asked& asked) {
    const int id = asked["id_parts_one"].AsInt();
    if (id > 0) {
        OwnPart& part = PartOf(captain, id);
        // By itself only a part under repair can be finished. One in the queue has no end yet from
        // which a price could be worked out.
        if (part.repairEnd == 0) Refuse(33, Why::NotRepairing);
        // She pays for the time that is left, so it must be read before StopRepair.
        PayUranium(captain, Prices::UraniumFromTime(part.repairEnd - captain.now, false));
        part.durability = 100;
        StopRepair(captain, part);
    } else {
        // Added up before the loop below clears the orders it is taken from. When it is 0, nothing
        // is paid.
        const int64_t seconds = SecondsOfRepairs(captain);
        // The first repairs are a gift: the tutorial promises it.
        if (captain.tutorial == -1 && seconds > 0) PayUranium(captain, Prices::UraniumFromQueue(seconds));
        for (OwnPart& part : captain.parts)
            if (IsRepairOrdered(part)) {
                part.durability = 100;
                // With both at 0 the part counts as neither under repair nor queued, so it can be
                // ordered again after the next damage.
                part.repairEnd = part.repairPlace = 0;
            }
    }
    auto reply = Totals<DoRepairFinishOutput>(captain);
    // Sends back what was asked for, so 0 stands for all of them.
    reply.id_parts = id;
    reply.arr_broken_parts = TellBroken(captain);
    return reply;
});

DoItctFuncOutput TellCraft(const Captain& captain) {
    auto reply = Totals<DoItctFuncOutput>(captain);
    reply.arr_pd_itct = TellOrders(captain, true, true);
    // This reply carries the hangar as an element of a list, while sc_itct_construct assigns it
    // directly. Lines and queue share one list here.
    reply.arr_itct.push_back(TellHangar(captain));
    return reply;
}

const Script scItctConstruct("sc_itct_construct.php", [](Captain& captain, const Asked&) {
    ReqItctConstructOutput reply;
    reply.arr_pd_itct = TellOrders(captain, true, false);
    reply.arr_pd_itct_queue = TellOrders(captain, false, true);
    reply.arr_itct = TellHangar(captain);
    return reply;
});

// Orders come ten a second when the player holds the key, and may overtake each other on their way.
const Script doItctConstruct("do_itct_construct.php", [](Captain& captain, const Asked& asked) {
    const int type = asked["kind_itct"].AsInt(), line = asked["pd_index"].AsInt();
    const auto lab = LabRow(captain, type);
    if (Lines(captain) == 0) Refuse(100, Why::NoFactory);
    const OwnPart* hangar = FirstOfKind(captain, IC_hangar);
    // Without a hangar, or with one not yet built, there is no room at all.
    const int room = hangar && hangar->level > 0 ? RowOf(*hangar)->max_population_itct : 0;
    // The new craft is counted before comparing, so the hangar may be filled to the last place:
    // with room for 10 and 8 taken, a craft of 2 passes and one of 3 is refused.
    if (room < CraftPopulation(captain, true) + Numbers().GetLUTItct(type, 1)->population_itct)
        Refuse(100, Why::NoCraft);
    Pay(captain, {lab->itct_food, lab->itct_iron, 0, 0}, asked["is_uranium_buy"].AsInt() > 0);
    // The line asked for must exist and be empty. If another order got there first, this one isn't
    // refused but goes into the queue.
    const bool free = line >= 1 && line <= Lines(captain) &&
                      std::none_of(captain.orders.begin(), captain.orders.end(),
                                   [line](const CraftOrder& other) { return other.line == line; });
    // The highest place in the queue so far, 0 when there are no orders.
    int last = 0;
    for (const CraftOrder& other : captain.orders) last = std::max(last, other.queue);
    // The order keeps its price, so that a cancellation gives back what was asked then.
    CraftOrder order = {.type = type, .food = lab->itct_food, .iron = lab->itct_iron};
    if (free) {
        order.line = line;
        order.end = captain.now + SecondsToMake(captain, type);
    } else {
        // The place asked for is used only if it lies behind all others. After place 4, a request
        // for 3 becomes 5, while a request for 7 stays 7, and the gap does no harm to the order.
        order.queue = std::max(last + 1, asked["queue_index"].AsInt());
    }
    captain.orders.push_back(order);
    return TellCraft(captain);
});

const Script doItctConstructCancel("do_itct_construct_cancel.php", [](Captain& captain, const Asked& asked) {
    const int type = asked["kind_itct"].AsInt(), line = asked["pd_index"].AsInt(), queue = asked["queue_index"].AsInt();
    auto found = std::find_if(captain.orders.begin(), captain.orders.end(), [&](const CraftOrder& order) {
        return order.type == type && order.line == line && (line > 0 || order.queue == queue);
    });
    // Any order of the same type will do then, since the player wants one craft fewer of this
    // kind.
    if (found == captain.orders.end())  // its place may have changed meanwhile
        found = std::find_if(captain.orders.begin(), captain.orders.end(),
                             [&](const CraftOrder& order) { return order.type == type; });
    if (found == captain.orders.end()) Refuse(100, Why::NothingMade);
    // Copied first, because erase makes the iterator invalid and the order is still needed below.
    CraftOrder order = *found;
    captain.orders.erase(found);
    // An order that carries no price is paid back at the present price of the lab.
    if (order.food == 0) {
        const auto lab = LabRow(captain, type);
        order.food = lab->itct_food;
        order.iron = lab->itct_iron;
    }
    StoreOrSend(captain, {order.food, order.iron, 0, 0});
    // Only an order on a line leaves a line to fill, and it has to be erased before that.
    // Cancelling in the queue disturbs no line.
    if (order.line > 0) FillLine(captain, order.line, captain.now);
    return TellCraft(captain);
});

const Script doItctConstructFinish("do_itct_construct_finish.php", [](Captain& captain, const Asked&) {
    if (captain.orders.empty()) Refuse(100, Why::NothingMade);
    if (Lines(captain) == 0) Refuse(100, Why::NoFactory);
    // The price covers lines and queue together, so it must be worked out while the orders are
    // still there.
    PayUranium(captain, Prices::UraniumFromQueue(SecondsOfOrders(captain)));
    // CraftInHangar gives a reference to the stock, so each order adds one craft of its type.
    // Their room was checked when they were ordered.
    for (const CraftOrder& order : captain.orders) ++CraftInHangar(captain, order.type);
    captain.orders.clear();
    return TellCraft(captain);
});

}  // namespace
