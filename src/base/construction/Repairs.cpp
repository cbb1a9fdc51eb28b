/*
 * Keeps the damage records, the three lists drawn from them and the ship's parts in step with the
 * server. Except for FinishAll, which changes nothing ahead, an order pays or refunds in advance,
 * notes each record before changing it, sends the request and refreshes the list without waiting.
 * An accepted reply confirms the note; a refusal takes back the advance and restores the old
 * record. Time moves the rest: EndDue ends what is due, and StartWaiting fills the freed slots
 * from the queue.
 */
#include "base/construction/Repairs.h"

#include <ranges>

#include "base/Advance.h"
#include "base/hold/UIFormationSide.h"
#include "battle/parts/PartsController.h"
#include "core/IfAlive.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "partsui/PartFacts.h"
#include "shared/Rules.h"
#include "shared/replies/PartReplies.h"
#include "ship/ChangesAhead.h"
#include "ship/PartsManager.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"

namespace {

List<Shared<BrokenParts>>& AllDamage() { return GameManager::instance()->listAllBroken; }

Ref<PartsController> DamagedPart(const BrokenParts& damage) {
    const Ref<PartsManager> ships = PartsManager::instance();
    return ships->GetPartsController(damage.id_parts, *ships->myShip);
}

// Has to run whenever a record is new or its level has changed: need_food and need_iron feed the
// prices of orders, and sec feeds the order of listBroken and the end time set in StartWaiting.
void SetRepairPrice(BrokenParts& damage) {
    PublicFunc::instance()->GetRepairValue(GameManager::instance()->GetCCLevel(), damage, damage.need_food,
                                           damage.need_iron, damage.sec);
}

void SortDamage() {
    PartsManager& ships = *PartsManager::instance();
    // The lists are emptied and refilled in place, so references to them, as in EndDue and
    // StartWaiting, show the new content after each call. Iterators into them do not survive it.
    for (List<Shared<BrokenParts>>* list : {&ships.listRepair, &ships.listRepairQueue, &ships.listBroken})
        list->clear();
    for (const Shared<BrokenParts>& damage : std::views::reverse(AllDamage())) {
        if (damage->IsRepiar()) ships.RepairPartsAdd(damage);
        else if (damage->queue > 0) ships.QueuePartsAdd(damage);
        else ships.BrokenPartsAdd(damage);
    }
    // The queue runs from the lowest place up, so its front is next in turn; unordered damage
    // starts with the longest repair.
    std::ranges::stable_sort(ships.listRepairQueue, {}, &BrokenParts::queue);
    std::ranges::stable_sort(ships.listBroken, std::greater(), &BrokenParts::sec);
}

// Holds the record by value, so that it outlives its removal from the list. The lists of
// PartsManager still contain it afterwards, until they are sorted again.
void MakeWhole(Shared<BrokenParts> damage) {
    AllDamage().Remove(damage);
    damage->dt_repair_end = damage->queue = 0;  // The part's bubble may still count it down.
    const Ref<PartsController> part = DamagedPart(*damage);
    if (!part) return;
    part->dataParts->durability = PartFacts::kFullDurability;
    // StateOf reads both the damage records and the durability, so the record must be gone and the
    // durability full before this.
    part->eState = Repairs::StateOf(*part->dataParts);
    part->m_partsmoveandreoder->LiveObjectImage();
    if (part->IsUnderWork()) return;  // Its upgrade goes on, with its tools and its bubble.
    if (part->uiTouchPop) part->uiTouchPop->SetVisible(false);
    part->CloseTool(false, false);
}

// After a refusal. Whoever took the part's slot meanwhile goes back to the head of the queue.
void RestoreDamage(const BrokenParts& before) {
    Shared<BrokenParts> damage = Repairs::Of(before.id_parts);
    if (!damage) {
        AllDamage().push_back(damage = Make<BrokenParts>(before));
        if (const Ref<PartsController> part = DamagedPart(before)) part->dataParts->durability = before.durability;
    }
    // Taken out of slot and queue before sorting, so that the record does not count itself when
    // the slots are checked and the places are shifted below.
    damage->dt_repair_end = damage->queue = 0;
    SortDamage();
    const PartsManager& ships = *PartsManager::instance();
    Shared<BrokenParts> waiting = damage;
    int place = before.queue;
    if (before.IsRepiar()) {
        damage->dt_repair_end = before.dt_repair_end;
        // With a slot free the old repair simply goes on to its old end. The test for an empty
        // list also keeps max from running on nothing when Slots() is 0.
        if (ships.listRepair.empty() || ships.listRepair.Count() < Repairs::Slots()) return;
        // The repair that started last is taken to be the one that moved into the slot.
        waiting = std::ranges::max(ships.listRepair, {}, &BrokenParts::timeGetParts);
        waiting->dt_repair_end = 0;
        place = 1;
    }
    if (place == 0) return;
    // Makes room at the old place: with 1, 2 and 3 waiting and a return to place 2, the others
    // become 1, 3 and 4.
    for (const Shared<BrokenParts>& other : ships.listRepairQueue)
        if (other->queue >= place) ++other->queue;
    waiting->queue = place;
}

// A repair may be called off or finished before its order has been answered.
ChangesAhead repairsAhead;

// Notes a change that is about to show, from what the part's damage is now.
ChangesAhead::Answers NoteRepair(const BrokenParts& before) {
    const auto fetch = IfAlive(GameManager::instance().Get(), &GameManager::FetchRepairs);
    // The copy made here is what a refusal restores, so this must be called before queue,
    // dt_repair_end or the record itself is changed.
    return repairsAhead.Note(before.id_parts, fetch, [before] { RestoreDamage(before); });
}

Refused TakeBackRepair(const Advance& advance, const ChangesAhead::Answers& answers) {
    const Ref<GameManager> game = GameManager::instance();
    return IfAlive(game.Get(), [=](const DefaultMsg& refusal) {
        // The list is refreshed last, when the advance and the damage are both back to what they
        // were.
        advance.TakeBack();
        answers.refused();
        // A server that gives a reason knows the repairs better than the game does.
        if (refusal.ecode != 0) game->FetchRepairs();
        game->ResetRepairList();
    });
}

void StartRepair(int id_parts, int uranium) {
    const Shared<BrokenParts> damage = Repairs::Of(id_parts);
    // Looked up and tested again, because the player may have answered the question about uranium
    // long after Order made its checks.
    if (!damage || Repairs::IsOrdered(*damage)) return;
    const Ref<GameManager> game = GameManager::instance();
    const Advance paid = Advance::Pay(damage->need_food, damage->need_iron, uranium);
    const ChangesAhead::Answers answers = NoteRepair(*damage);
    const auto accepted = [=](DoPartsRepairOutput& reply) {
        answers.accepted();
        game->ReceivedDoPartsRepair(reply);
    };
    WWWServer::instance()->DoPartsRepair(uranium > 0, id_parts, IfAlive(game.Get(), accepted),
                                         TakeBackRepair(paid, answers));
    // Joins the end of the queue even if a slot is free: with two waiting it gets place 3.
    // StartWaiting is what moves it into a slot.
    damage->queue = PartsManager::instance()->listRepairQueue.Count() + 1;
    game->ResetRepairList();
}

// Takes the base type of the replies, so the same function serves as the refusal handler and can
// be called with an accepted reply.
Refused AfterAnyAnswer(Action answered) {
    const Ref<GameManager> game = GameManager::instance();
    return IfAlive(game.Get(), [game, answered = std::move(answered)](const DefaultMsg&) {
        if (answered) answered();
        game->uiFormationSideBtn->InitFormationBtns();
    });
}

}  // namespace

Shared<BrokenParts> Repairs::Of(int id_parts) {
    const List<Shared<BrokenParts>>& all = AllDamage();
    const auto found = std::ranges::find(all, id_parts, &BrokenParts::id_parts);
    return found == all.end() ? nullptr : *found;
}

bool Repairs::IsOrdered(const BrokenParts& damage) { return damage.IsRepiar() || damage.queue > 0; }

bool Repairs::IsOrdered(int id_parts) {
    const Shared<BrokenParts> damage = Of(id_parts);
    return damage && IsOrdered(*damage);
}

EPartsState Repairs::StateOf(const Parts& record) {
    using enum EPartsState;
    if (record.IsBuildAndUpgrade()) return record.level > 0 ? upgrading : building;
    const Shared<BrokenParts> damage = Of(record.id_parts);
    // An order outranks the durability, so even a part at 0 shows its repair or its place in the
    // queue, not its destruction.
    if (damage && IsOrdered(*damage)) return damage->IsRepiar() ? repairing : repairingqueue;
    if (record.durability < 1) return destroyed;
    return record.durability < PartFacts::kFullDurability ? broken : stay;
}

// Without a row for the ship's level there are no slots, and StartWaiting then starts nothing.
int Repairs::Slots() {
    const Ref<WWWServer> server = WWWServer::instance();
    const Shared<LUTSPT> robots = server->GetLUTSPT(server->nx_basic->spt_level);
    return robots ? robots->max_repair_num : 0;
}

int64_t Repairs::SecondsUntilAllDone() {
    std::vector<int64_t> running, waiting;
    for (const auto& repair : PartsManager::instance()->listRepair) running.push_back(repair->GetRepairRemainTime());
    // A waiting repair has no end time yet and counts with its full duration.
    for (const auto& repair : PartsManager::instance()->listRepairQueue) waiting.push_back(repair->sec);
    return Rules::UntilAllDone(running, waiting);
}

int Repairs::UraniumToFinishAll() { return static_cast<int>(Prices::UraniumFromQueue(SecondsUntilAllDone())); }

Prices::Amounts Repairs::PriceOfRest() {
    Prices::Amounts price;
    for (const Shared<BrokenParts>& damage : PartsManager::instance()->listBroken) {
        price.food += damage->need_food;
        price.iron += damage->need_iron;
    }
    return price;
}

void Repairs::TakeList(const List<Shared<BrokenParts>>& told) {
    // The list is copied but its records are shared with `told`. The end times are changed below,
    // so the same records must not be taken a second time.
    List<Shared<BrokenParts>>& all = AllDamage() = told;
    std::erase(all, nullptr);
    for (const Shared<BrokenParts>& damage : all) {
        // The end arrives as seconds from now and is kept as a point in time: 120 at time stamp
        // 5000 becomes 5120. IsRepiar is asked first, so that records without a running repair
        // stay untouched.
        if (damage->IsRepiar()) damage->dt_repair_end += Utills::GetTimeStamp();
        SetRepairPrice(*damage);
        if (const Ref<PartsController> part = DamagedPart(*damage)) part->dataParts->durability = damage->durability;
    }
    SortDamage();
}

void Repairs::ListWornParts() {
    for (PartsController& part : PartsManager::instance()->myShip->AllParts()) {
        const Parts& record = *part.dataParts;
        if (record.durability >= PartFacts::kFullDurability) continue;
        // A known record is updated rather than replaced, which keeps its place in the queue or
        // its end time.
        Shared<BrokenParts> damage = Of(record.id_parts);
        if (!damage) AllDamage().push_back(damage = Make<BrokenParts>());
        damage->id_parts = record.id_parts;
        damage->kind_parts = record.kind_parts;
        damage->level = record.level;
        damage->durability = record.durability;
        SetRepairPrice(*damage);
    }
    SortDamage();
}

void Repairs::Reprice(const Parts& record) {
    const Shared<BrokenParts> damage = Of(record.id_parts);
    if (!damage) return;
    damage->level = record.level;
    // This changes the duration but not dt_repair_end, so a repair that is already running keeps
    // its end. The lists are sorted again because listBroken is ordered by duration.
    SetRepairPrice(*damage);
    SortDamage();
}

void Repairs::ShowRest(int id_parts) {
    if (IsOrdered(id_parts)) GameManager::instance()->ResetRepairList();
}

void Repairs::StartWaiting(int64_t since) {
    SortDamage();
    const PartsManager& ships = *PartsManager::instance();
    while (!ships.listRepairQueue.empty() && ships.listRepair.Count() < Slots()) {
        // Only the front is taken, and the lists are sorted after each start; otherwise the same
        // record would still be at the front and the slot would still look free.
        BrokenParts& next = *ships.listRepairQueue[0];
        next.queue = 0;
        next.dt_repair_end = since + next.sec;
        next.timeGetParts = since;
        SortDamage();
    }
    // Closes the gaps that starts and cancellations leave: places 2, 3 and 5 become 1, 2 and 3.
    for (int place = 0; const Shared<BrokenParts>& waiting : ships.listRepairQueue) waiting->queue = ++place;
}

// Each that ends lets the next one begin at that very moment, as on the server, however long nobody looked.
bool Repairs::EndDue() {
    const List<Shared<BrokenParts>>& running = PartsManager::instance()->listRepair;
    for (bool ended = false;; ended = true) {
        // The earliest end goes first, since the next repair begins at that time. With one slot, a
        // repair ending at 100 and a waiting one of 50 seconds, a call at 200 ends both: the
        // second ran from 100 to 150.
        const auto first = std::ranges::min_element(running, {}, &BrokenParts::dt_repair_end);
        if (first == running.end() || !(*first)->IsRepairCompleteCheck()) return ended;
        // Read before MakeWhole, which sets the end time to 0.
        const int64_t end = (*first)->dt_repair_end;
        MakeWhole(*first);
        StartWaiting(end);
    }
}

bool Repairs::Order(int id_parts) {
    const Shared<BrokenParts> damage = Of(id_parts);
    if (!damage || IsOrdered(*damage)) return false;
    // Keeps the id and not the record, as the list may have been replaced by the time the player
    // answers.
    const auto start = [id_parts](int uranium) { StartRepair(id_parts, uranium); };
    // A false result means that no question was asked, so the repair starts at once without
    // uranium. Order returns true in both cases, even while the question is still open.
    if (!GameManager::instance()->ShowBuyResByUraniumPopup(damage->need_food, damage->need_iron, start)) start(0);
    return true;
}

void Repairs::Cancel(int id_parts) {
    const Shared<BrokenParts> damage = Of(id_parts);
    if (!damage || !IsOrdered(*damage)) return;
    const Ref<GameManager> game = GameManager::instance();
    // The whole food and iron come back, whether the repair was waiting or already running;
    // uranium is not part of the refund.
    const Advance refund = Advance::Refund(damage->need_food, damage->need_iron);
    const ChangesAhead::Answers answers = NoteRepair(*damage);
    const auto accepted = [=](DoPartsRepairOutput& reply) {
        answers.accepted();
        game->ReceivedDoPartsRepairCancel(reply);
        refund.TellOfRest();
    };
    WWWServer::instance()->DoPartsRepairCancel(id_parts, IfAlive(game.Get(), accepted),
                                               TakeBackRepair(refund, answers));
    damage->dt_repair_end = damage->queue = 0;
    game->ResetRepairList();
}

void Repairs::FinishNow(int id_parts, int uranium) {
    const Shared<BrokenParts> repair = Of(id_parts);
    if (!repair || !repair->IsRepiar()) return;  // It has ended while the player was being asked.
    const Ref<GameManager> game = GameManager::instance();
    const Advance paid = Advance::Pay(0, 0, uranium);
    const ChangesAhead::Answers answers = NoteRepair(*repair);
    const auto accepted = [=](DoRepairFinishOutput& reply) {
        answers.accepted();
        game->ReceivedRepairOneFinish(reply, id_parts);
    };
    WWWServer::instance()->DoPartRepairFinish(id_parts, IfAlive(game.Get(), accepted), TakeBackRepair(paid, answers));
    // The record leaves the list before the server has answered; on a refusal RestoreDamage adds
    // it again from the noted copy.
    MakeWhole(repair);
    game->ResetRepairList();
}

void Repairs::OrderRest(Action answered) {
    // With nothing to order, this returns without a request, and `answered` is not called.
    if (PartsManager::instance()->listBroken.empty()) return;
    const Ref<GameManager> game = GameManager::instance();
    const Prices::Amounts price = PriceOfRest();
    const auto order = [game, price, ended = AfterAnyAnswer(std::move(answered))](int uranium) {
        const Advance paid = Advance::Pay(price.food, price.iron, uranium);
        std::vector<ChangesAhead::Answers> changes;
        // New places continue after those already waiting: with two in the queue, the parts get 3,
        // 4 and so on.
        int last = PartsManager::instance()->listRepairQueue.Count();
        // Goes through all records and tests each again, since some may have been ordered while
        // the question was open. Each is noted by itself, so that a refusal can restore every one.
        for (const Shared<BrokenParts>& damage : AllDamage()) {
            if (IsOrdered(*damage)) continue;
            changes.push_back(NoteRepair(*damage));
            damage->queue = ++last;
        }
        const auto accepted = [=](DoPartsRepairOutput& reply) {
            for (const ChangesAhead::Answers& change : changes) change.accepted();
            game->ReceivedDoPartsRepairAll(reply);
            ended(reply);
        };
        const Action undo = [changes] {
            for (const ChangesAhead::Answers& change : changes) change.refused();
        };
        // The single undo covers all the notes, so the advance is taken back and the list
        // refreshed once, not once for each part.
        const auto refused = [ended, takeBack = TakeBackRepair(paid, {{}, undo})](const DefaultMsg& refusal) {
            takeBack(refusal);
            ended(refusal);
        };
        WWWServer::instance()->DoPartsRepairAll(uranium > 0, IfAlive(game.Get(), accepted), refused);
        game->ResetRepairList();
    };
    if (!game->ShowBuyResByUraniumPopup(price.food, price.iron, order)) order(0);
}

void Repairs::FinishAll(Action answered) {
    const Ref<GameManager> game = GameManager::instance();
    const Refused ended = AfterAnyAnswer(std::move(answered));
    const auto accepted = [game, ended](DoRepairFinishOutput& reply) {
        game->ReceivedRepairFinish(reply);
        ended(reply);
    };
    // Sends 0 where FinishNow sends the id of a part. No record was changed and nothing was paid
    // ahead, so a refusal has nothing to take back and only `ended` runs.
    WWWServer::instance()->DoPartRepairFinish(0, IfAlive(game.Get(), accepted), ended);
}
