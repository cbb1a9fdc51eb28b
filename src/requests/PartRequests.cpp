/*
 * Sends what a player does with the parts of the ship and with interceptors: building, upgrading,
 * moving, stowing, repairing and cancelling. Around the replies it keeps the device's reminders in
 * step: starting work sets one for a part, and cancelling or finishing it early takes it away.
 * Steps given as `before` prepare what the caller reads in `done`; those given as `after` follow
 * it. Where the layout matters, the number of the current one goes along.
 */
#include "requests/PartRequests.h"

#include "base/hold/UIFormationSide.h"
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "shared/PartKinds.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"

namespace {

using Reminder = void (PublicFunc::*)(int id_parts);

// A screen asks for something that does not exist: what it shows is out of step with the server.
void StartAnew(const Refused& refused) {
    // The request itself is never sent. The caller still hears a refusal, with nothing in it, so
    // that it doesn't wait for a reply that can't come.
    WWWServer::instance()->ReLogin();
    if (refused) refused({});
}

// Nothing reminds of a part's end any more, and it may have stood in the layout that the buttons show.
ReplySteps<BaseOutputWithMyItem> Cancelled(Reminder cancel, int id_parts) {
    // Shared by the cancelling of construction and of upgrades; `cancel` is the PublicFunc method
    // that removes the right one of the two reminders. Both values are copied because the reply
    // comes after this function has returned.
    return {.after = [cancel, id_parts](BaseOutputWithMyItem&) {
        (*PublicFunc::instance().*cancel)(id_parts);
        // The reminder is removed in any case, but without a running game there are no buttons to
        // set up.
        if (!GameManager::IsCreate()) return;
        if (const auto buttons = GameManager::instance()->uiFormationSideBtn) buttons->InitFormationBtns();
    }};
}

// Unpacks the story only when the reply says it has changed; otherwise its packed texts are left
// alone.
template <class T>
void UnpackStoryIfUpdated(T& reply) {
    if (reply.is_event_update == 1) reply.Unpack();
}

}  // namespace

void PartRequests::DoPartsConstruct(bool is_uranium_buy, int kind_parts, int x, int y, Reply<ConstructOutput> done,
                                    Refused refused) {
    if (kind_parts < 1) return StartAnew(refused);
    // A new part has no id until the server gives it one, so the reminder takes both the id and
    // the end from the reply.
    const auto remind = [](ConstructOutput& reply) {
        PublicFunc::instance()->SetNotificationPartsConstruct(reply.id_parts, reply.dt_upgrade_end);
    };
    Post({"do_parts_construct.php", {.inTurn = true}},
         {{"is_uranium_buy", is_uranium_buy}, {"kind_parts", kind_parts}, {"x", x}, {"y", y}}, done, refused,
         {.after = remind, .loading = true});
}

// Works like DoPartsConstruct, but for a part that exists, so an id below 1 starts anew here.
void PartRequests::DoPartsUpgrade(bool is_uranium_upgrade, int id_parts, Reply<ConstructOutput> done, Refused refused) {
    if (id_parts < 1) return StartAnew(refused);
    const auto remind = [](ConstructOutput& reply) {
        PublicFunc::instance()->SetNotificationPartsUpgrade(reply.id_parts, reply.dt_upgrade_end);
    };
    Post({"do_parts_upgrade.php", {.inTurn = true}},
         {{"is_uranium_upgrade", is_uranium_upgrade}, {"id_parts", id_parts}}, done, refused,
         {.after = remind, .loading = true});
}

// Unlike DoPartsConstruct this sets no reminder, and it names the layout in which the part is
// placed.
void PartRequests::DoLegendPartsConstruct(int kind_parts, int x, int y, Reply<LegendPartsConstructOutput> done,
                                          Refused refused) {
    Post({"do_legendparts_construct.php", {.inTurn = true}},
         {{"kind_parts", kind_parts}, {"x", x}, {"y", y}, CurrentFormation()}, done, refused, {.loading = true});
}

void PartRequests::DoPartsConstructCancel(int id_parts, Reply<BaseOutputWithMyItem> done, Refused refused) {
    Post("do_parts_construct_cancel.php", {{"id_parts", id_parts}}, done, refused,
         Cancelled(&PublicFunc::CancelNotificationPartsConstruct, id_parts));
}

void PartRequests::DoPartsUpgradeCancel(int id_parts, Reply<BaseOutputWithMyItem> done, Refused refused) {
    Post("do_parts_upgrade_cancel.php", {{"id_parts", id_parts}}, done, refused,
         Cancelled(&PublicFunc::CancelNotificationPartsUpgrade, id_parts));
}

void PartRequests::DoPartsConstructionFinish(int id_parts, Reply<BaseOutputWithPartsID> done, Refused refused) {
    // The part is finished ahead of its time, so a reminder left standing would announce it again
    // later.
    const auto forget = [id_parts](BaseOutputWithPartsID&) {
        PublicFunc::instance()->CancelNotificationPartsConstruct(id_parts);
    };
    Post("do_parts_construct_finish.php", {{"id_parts", id_parts}}, done, refused, {.after = forget});
}

void PartRequests::DoPartUpgradeFinish(int id_parts, Reply<DoPartsUpgradeFinishOutput> done, Refused refused) {
    // Both steps come before `done`, since the caller may read the story from the reply.
    const auto take = [id_parts](DoPartsUpgradeFinishOutput& reply) {
        PublicFunc::instance()->CancelNotificationPartsUpgrade(id_parts);
        UnpackStoryIfUpdated(reply);
    };
    Post("do_parts_upgrade_finish.php", {{"id_parts", id_parts}}, done, refused, {.before = take});
}

// For an upgrade that is completed, not hurried: no reminder is cancelled here. The story is
// unpacked first, then `done` hears the reply, and `endDel` follows as the step after it.
void PartRequests::DoPartsUpgradeComplete(int id_parts, Reply<DoPartsUpgradeComeleteOutput> done,
                                          std::function<void()> endDel, Refused refused) {
    Post({"do_parts_upgrade_complete.php", {.inTurn = true}}, {{"id_parts", id_parts}}, done, refused,
         {.before = UnpackStoryIfUpdated<DoPartsUpgradeComeleteOutput>,
          .after = Then<DoPartsUpgradeComeleteOutput>(endDel)});
}

// Moves a single part to x, y within the current layout.
void PartRequests::DoPartsRedesignOne(int id_parts, int x, int y, Reply<BaseOutput> done, Refused refused) {
    Post({"do_formation_redesign.php", {.inTurn = true}},
         {{"id_parts", id_parts}, {"x", x}, {"y", y}, CurrentFormation()}, done, refused);
}

void PartRequests::DoPartsRedesignSesCheck(Refused refused) {
    // Only a refusal matters here, so there is no `done`. The type of the reply has to be spelled
    // out, because an empty one gives the compiler nothing to deduce it from.
    Post<BaseOutput>(
        {"do_parts_redesign_ses_check.php", {.repeatable = true, .inTurn = true, .leavesGameAsItIs = true}}, {}, {},
        refused);
}

void PartRequests::DoPartsDelete(int id_parts, Reply<BaseOutputWithRes> done, Refused refused) {
    Post("do_parts_delete.php", {{"id_parts", id_parts}}, done, refused, {.loading = true});
}

void PartRequests::DoPartsCargoIn(int id_parts, Reply<BaseOutput> done, Refused refused) {
    const List<Shared<Parts>>& parts = PartsManager::instance()->listReqPartsMyShip;
    // Looked up before sending, while the part is still among those of the ship. A part that isn't
    // found counts as no factory, and the test for the end keeps it from being read.
    const auto stowed = std::ranges::find(parts, id_parts, &Parts::id_parts);
    // The next part that she stows waits until the totals are known, so they are asked for after a factory alone.
    const bool factory = stowed != parts.end() && kProducerParts.Has((*stowed)->kind_parts);
    Post({"do_parts_cargo_in.php", {.inTurn = true, .emptiesFactories = factory}},
         {{"id_parts", id_parts}, CurrentFormation()}, done, refused, {.loading = true});
}

void PartRequests::DoPartsCargoOut(int id_parts, int pos_x, int pos_y, Reply<BaseOutput> done, Refused refused) {
    Post({"do_parts_cargo_out.php", {.inTurn = true}},
         {{"id_parts", id_parts}, {"pos_x", pos_x}, {"pos_y", pos_y}, CurrentFormation()}, done, refused,
         {.loading = true});
}

// Nobody waits for the answer, neither for a success nor for a refusal.
void PartRequests::DoCargoEnterAble() { Post({"do_cargo_enter_able.php", kChangesNothing}, {}); }

void PartRequests::ReqSptRepair(Reply<List<Shared<BrokenParts>>> done, Refused refused) {
    // The caller gets the list of broken parts alone, taken out of the reply.
    Post({"sc_parts_repair.php", {.inTurn = true}}, {CurrentFormation()},
         OneField(&ReqSptRepairOutput::arr_broken_parts, done), refused);
}

void PartRequests::DoPartsRepair(bool is_uranium_repair, int id_parts, Reply<DoPartsRepairOutput> done,
                                 Refused refused) {
    Post("do_parts_repair.php", {{"is_uranium_repair", is_uranium_repair}, {"id_parts", id_parts}}, done, refused);
}

void PartRequests::DoPartsRepairCancel(int id_parts, Reply<DoPartsRepairOutput> done, Refused refused) {
    Post("do_parts_repair_cancel.php", {{"id_parts", id_parts}}, done, refused);
}

// Names no part, only whether uranium pays for the repair.
void PartRequests::DoPartsRepairAll(bool is_uranium_repair, Reply<DoPartsRepairOutput> done, Refused refused) {
    Post("do_parts_repair_all.php", {{"is_uranium_repair", is_uranium_repair}}, done, refused);
}

void PartRequests::DoPartRepairFinish(int id_parts_one, Reply<DoRepairFinishOutput> done, Refused refused) {
    // Repairs share one reminder, which has no part's id, so it goes whether one part or all are
    // finished.
    const auto forget = [](DoRepairFinishOutput&) { PublicFunc::instance()->CancelNotificationPartsRepair(); };
    const bool all = id_parts_one == 0;  // A single one is shown ahead.
    Post("do_parts_repair_finish.php", {{"id_parts_one", id_parts_one}}, done, refused,
         {.before = forget, .loading = all});
}

void PartRequests::DoSptUpgrade(Reply<SptUpgradeOutput> done, Refused refused) {
    Post("do_spt_upgrade.php", {}, done, refused, {.loading = true});
}

void PartRequests::DoGetPd(int id_parts, Reply<DoGetPdOutput> done, Refused refused) {
    Post("do_get_pd.php", {{"id_parts", id_parts}}, done, refused);
}

void PartRequests::DoSkillChargeFinish(int id_parts, Reply<BaseOutputWithPartsID> done, Refused refused) {
    Post("do_skill_charge_finish.php", {{"id_parts", id_parts}}, done, refused, {.loading = true});
}

void PartRequests::DoItctConstruct(bool isUraniumBuy, int itct_type, int index, int q_index,
                                   Reply<DoItctFuncOutput> done, Refused refused) {
    // `index` tells which producer is meant and `q_index` the place in its queue; cancelling names
    // an order by the same two numbers.
    Post("do_itct_construct.php",
         {{"is_uranium_buy", isUraniumBuy}, {"kind_itct", itct_type}, {"pd_index", index}, {"queue_index", q_index}},
         done, refused);
}

void PartRequests::DoItctConstructCancel(int kind_itct, int index, int q_index, Reply<DoItctFuncOutput> done,
                                         Refused refused) {
    Post("do_itct_construct_cancel.php", {{"kind_itct", kind_itct}, {"pd_index", index}, {"queue_index", q_index}},
         done, refused);
}

void PartRequests::DoItctConstructFinish(int64_t uranium, Reply<DoItctFuncOutput> done, Refused refused) {
    // Counts the orders of one type in the player's present list. With the types 1, 1 and 3 in it,
    // the request carries 2, 0 and 1.
    const auto count = [](int type) {
        return std::ranges::count(PartsManager::instance()->GetListPdItct(), type, &PdItct::type);
    };
    // One reminder covers all interceptors under construction, so it is cancelled without an id.
    const auto forget = [](DoItctFuncOutput&) { PublicFunc::instance()->CancelNotificationItctConstruct(); };
    Post("do_itct_construct_finish.php",
         {{"uranium", uranium}, {"itct_num_401", count(1)}, {"itct_num_402", count(2)}, {"itct_num_403", count(3)}},
         done, refused, {.before = forget, .loading = true});
}

void PartRequests::ReqItctConstruct(Reply<ReqItctConstructOutput> done, Refused refused) {
    // What was ordered meanwhile still waits for the server, whose lists don't know of it yet.
    const Reply<ReqItctConstructOutput> arrived = [this, done, refused](ReqItctConstructOutput& reply) {
        // Such a reply would wipe out the newer orders, so it is dropped and the same question
        // asked again, until no change is waiting. `done` hears only the last reply, once. Both
        // callbacks are copied into the lambda because they have to last through every round.
        if (WWWServer::instance()->MoreChangesAreWaiting()) return ReqItctConstruct(done, refused);
        if (done) done(reply);
    };
    // Sent in turn with the changes, and answered through `arrived`, so a caller can't be handed a
    // list that is already out of date.
    Post({"sc_itct_construct.php", {.inTurn = true}}, {}, arrived, refused);
}
