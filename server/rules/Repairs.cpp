/*
 * Runs the repair queue on two fields of a part: repairEnd is above zero while a robot works on
 * it, repairPlace while it waits, and both are zero when no repair is ordered. Starting, stopping
 * and settling all end in FillRobots, which moves waiting parts to free robots and numbers the
 * rest anew. The price is noted with the order, so that CancelRepair can give it back later.
 * SettleRepairs has to run before the times are told, since the other functions take a repair
 * whose end has passed as still running.
 */
#include "server/rules/Repairs.h"

#include "server/rules/Ship.h"
#include "server/rules/Space.h"
#include "server/rules/Stocks.h"
#include "server/rules/Time.h"
#include "shared/Prices.h"
#include "shared/Rules.h"

namespace {

int64_t SecondsFor(const OwnPart& part) { return Prices::OfRepair(*RowOf(part), part.durability).sec; }

size_t Robots(const Captain& captain) {
    const auto row = Numbers().GetLUTSPT(captain.shipLevel);
    return row ? static_cast<size_t>(row->max_repair_num) : 1;
}

size_t Running(const Captain& captain) {
    return static_cast<size_t>(std::count_if(captain.parts.begin(), captain.parts.end(),
                                             [](const OwnPart& part) { return part.repairEnd > 0; }));
}

// Hands out pointers into the captain's parts, so they must not outlive a change to that list.
std::vector<OwnPart*> Queue(Captain& captain) {
    std::vector<OwnPart*> queue;
    for (OwnPart& part : captain.parts)
        if (part.repairPlace > 0) queue.push_back(&part);
    std::sort(queue.begin(), queue.end(),
              [](const OwnPart* one, const OwnPart* other) { return one->repairPlace < other->repairPlace; });
    return queue;
}

void FillRobots(Captain& captain, int64_t at) {
    std::vector<OwnPart*> queue = Queue(captain);
    // The smaller number is subtracted because these are unsigned: with three running and two
    // robots, 2 - 3 would wrap to a huge number of free ones.
    for (size_t free = Robots(captain) - std::min(Robots(captain), Running(captain)); free > 0 && !queue.empty();
         --free) {
        queue.front()->repairEnd = at + SecondsFor(*queue.front());
        queue.front()->repairPlace = 0;
        queue.erase(queue.begin());
    }
    int place = 0;
    // Closes the gaps that started or cancelled repairs leave, so that places run from 1 again.
    for (OwnPart* part : queue) part->repairPlace = ++place;
}

void NotePrice(OwnPart& part) {
    const Prices::Repair price = Prices::OfRepair(*RowOf(part), part.durability);
    part.repairFood = price.food;
    part.repairIron = price.iron;
}

bool CanPay(const Captain& captain, const Prices::Repair& price) {
    int64_t uranium = 0;
    // What is missing of either stock is turned into uranium, and she needs enough for both
    // together. Nothing is taken here.
    for (const auto& [stock, cost] : {std::pair(captain.stocks.food, price.food), {captain.stocks.iron, price.iron}})
        if (stock < cost) uranium += Prices::UraniumFromRes(cost - stock);
    return uranium <= captain.stocks.uranium;
}

}  // namespace

void StartRepair(Captain& captain, OwnPart& part) {
    NotePrice(part);
    // It joins at the end of the queue, and FillRobots starts it at once if a robot is free and
    // nobody waits before it. Payment is up to the caller.
    part.repairPlace = static_cast<int>(Queue(captain).size()) + 1;
    FillRobots(captain, captain.now);
}

void PriceRepairsOfOlderSaves(Captain& captain) {
    for (OwnPart& part : captain.parts) {
        const bool ordered = part.repairEnd > 0 || part.repairPlace > 0;
        // Two zeros mean that no price was noted. Orders with a price keep it.
        if (ordered && part.repairFood == 0 && part.repairIron == 0) NotePrice(part);
    }
}

// Gives nothing back, for that there is CancelRepair. The robot passes to the next in the queue at
// once.
void StopRepair(Captain& captain, OwnPart& part) {
    part.repairEnd = 0;
    part.repairPlace = 0;
    FillRobots(captain, captain.now);
}

void CancelRepair(Captain& captain, OwnPart& part) {
    StoreOrSend(captain, {part.repairFood, part.repairIron, 0, 0});
    StopRepair(captain, part);
}

void SettleRepairs(Captain& captain) {
    while (true) {
        OwnPart* next = nullptr;
        // The earliest end goes first, since each end may start another repair that is over by now
        // too. With one robot, a first repair that ended at 100 and a second of 50 seconds, a call
        // at 200 finishes both, the second at 150.
        for (OwnPart& part : captain.parts)
            if (part.repairEnd > 0 && part.repairEnd <= captain.now && (!next || part.repairEnd < next->repairEnd))
                next = &part;
        if (!next) return FillRobots(captain, captain.now);  // one is free when its part was sold, or when it is new
        const int64_t end = next->repairEnd;
        next->repairEnd = 0;
        next->durability = 100;
        // The next one starts when the robot became free, not now, so time away isn't lost.
        FillRobots(captain, end);
    }
}

void HelpStranded(Captain& captain) {
    constexpr const char *kTitle = "STRKEY#MAIL#STORY#TITLE3", *kText = "STRKEY#MAIL#STORY#TEXT3";
    constexpr int kFightsPaid = 10;
    if (captain.tutorial != -1) return;
    bool hasGun = false, fires = false, canMendGun = false, makesFood = false;
    // Food for ten fights is the least that the letter brings. Repairs of broken guns and food
    // makers are added to it.
    Prices::Repair help{.food = kFightsPaid * FoodFor(1)};
    for (const OwnPart& part : captain.parts) {
        const bool gun = Rules::TakesWeaponEquipment(part.kind);
        if (part.stored || (!gun && part.kind != PD_food)) continue;
        hasGun |= gun;
        // A repair that is ordered counts as done, because it ends without further cost.
        if (part.durability > 0 || IsRepairOrdered(part)) {
            (gun ? fires : makesFood) = true;
            continue;
        }
        const Prices::Repair price = Prices::OfRepair(*RowOf(part), 0);
        // Each gun is weighed against her full stores by itself, as one that fires is enough.
        canMendGun |= gun && CanPay(captain, price);
        help.food += price.food;
        help.iron += price.iron;
    }
    // With a gun that fires she needs a source of food or the price of one fight. Without one she
    // must be able to pay for mending a gun.
    const bool canFight = fires ? makesFood || CanPay(captain, {.food = FoodFor(1)}) : canMendGun;
    // By its text: what found no room in her stores waits under the same title, and may not be enough.
    const auto isUnreadHelp = [](const Mail& mail) { return mail.msg == kText && !mail.is_get; };
    if (!hasGun || canFight || std::ranges::any_of(captain.mails, isUnreadHelp)) return;
    Mail& mail = SendPermanentMail(captain, kTitle, kText);
    mail.food_num = help.food;
    mail.iron_num = help.iron;
}

int64_t SecondsOfRepairs(const Captain& captain) {
    std::vector<int64_t> running, waiting;
    for (const OwnPart& part : captain.parts)
        if (part.repairEnd > 0) running.push_back(part.repairEnd - captain.now);
    // The cast is harmless here: Queue changes nothing itself and is not const because FillRobots
    // writes through its pointers.
    for (const OwnPart* part : Queue(const_cast<Captain&>(captain))) waiting.push_back(SecondsFor(*part));
    return Rules::UntilAllDone(running, waiting);
}

List<Shared<BrokenParts>> TellBroken(const Captain& captain) {
    List<Shared<BrokenParts>> list;
    list.MarkSent();
    for (const OwnPart& part : captain.parts) {
        if (part.durability >= 100 || part.level == 0) continue;
        if (part.stored && !IsRepairOrdered(part)) continue;  // An ordered one goes on in the hold.
        auto broken = Make<BrokenParts>();
        broken->id_parts = part.id;
        broken->kind_parts = part.kind;
        broken->level = part.level;
        broken->durability = part.durability;
        // Zero says that no robot is at work on it, so a repair that ends this very second is told
        // as 1.
        broken->dt_repair_end = part.repairEnd > 0 ? std::max<int64_t>(1, part.repairEnd - captain.now) : 0;
        broken->queue = part.repairPlace;
        list.push_back(broken);
    }
    return list;
}
