/*
 * Sends changes to formations, to the equipment fitted on parts and to the making of equipment,
 * and keeps the local state in step with the replies. Choosing a formation takes effect locally at
 * once and is put back on refusal, while the number of formations and an exchanged piece of
 * equipment change only with the reply. Saving, choosing and fitting are all marked `inTurn`,
 * since each builds on the formation that the one before it left. Reminders for crafts are set and
 * cancelled from what the server returns.
 */
#include "requests/FormationRequests.h"

#include "core/player/PublicFunc.h"
#include "net/WWWServer.h"
#include "shared/replies/FormationReplies.h"
#include "ship/PartsManager.h"

namespace {

// The server counts no pieces of equipment, while the inventory does.
template <class T>
void CountOne(T& reply) {
    // A reply that brings no equipment is left as it is. As a `before` step this gives `done` a
    // piece with a count it can put into the inventory.
    if (reply.arr_equip) reply.arr_equip->item_num = 1;
}

// Works through every craft in the reply, not just the new one. Cancelling first keeps it at one
// reminder for each craft, also for those that had one from an earlier reply.
void RemindOfCrafts(DoEquipCreateOutput& reply) {
    const Ref<PublicFunc> reminders = PublicFunc::instance();
    for (const Shared<CreateEquip>& craft : reply.arr_equip_create) {
        reminders->CancelNotificationEquipCreate(craft->id_item);
        reminders->SetNotificationEquipCreate(craft->id_item, craft->dt_create_end);
    }
}

}  // namespace

void FormationRequests::ReqFormationNew(Reply<ReqFormationNewOutput> done, Refused refused) {
    Post({"sc_formation_new.php", {.needed = true}}, {}, done, refused);
}

void FormationRequests::DoFormationAddNew(Reply<DoFormationAddNewOutput> done, Refused refused) {
    // The number is counted up here and not read from the reply, so it is right only if it was
    // right before.
    const auto count = [](DoFormationAddNewOutput&) { ++WWWServer::instance()->nx_basic->max_index_formation; };
    // Nobody should buy the next slot, which costs more, while she still sees the price of this one.
    Post("do_formation_add.php", {}, done, refused, {.before = count, .loading = true});
}

void FormationRequests::DoFormationSaveNew(FormationInfoNew& arr_formation, Reply<DoSaveFormationOutput> done,
                                           Refused refused) {
    // The marks are set on the caller's own object, hence the reference that isn't const, and
    // before any reply has come. Parts and the equipment of each part are separate lists, so both
    // levels need marking.
    arr_formation.arr_parts.MarkSent();
    for (const Shared<FormationParts>& part : arr_formation.arr_parts) part->arr_equips.MarkSent();
    // She can't save another arrangement meanwhile, which this one would undo when it has to be sent again.
    Post({"do_formation_save.php", {.repeatable = true, .inTurn = true, .emptiesFactories = true}},
         {{"formation_datas", ToJson(arr_formation)}}, done, refused, {.loading = true});
}

// Suppose 1 holds on the server and the player picks 2, then 3. If 2 is accepted and 3 refused,
// she goes back to 2; if both are refused, she goes back to 1.
void FormationRequests::DoFormationApplyNew(int index_formation, Reply<DoApplyFormationOutput> done, Refused refused) {
    const Shared<NxBasic> basic = WWWServer::instance()->nx_basic;
    // The formation that holds on the server. All changes that are on their way share it, and it goes with the last.
    static std::weak_ptr<int> shared;
    // While an earlier change is on its way its steps keep the number alive, and this call joins
    // it. Otherwise the lock fails and a new one starts from the present formation, which has to
    // be read before the line below overwrites it.
    std::shared_ptr<int> holding = shared.lock();
    if (!holding) shared = holding = std::make_shared<int>(basic->current_formation);
    basic->current_formation = index_formation;
    const auto note = [holding, index_formation](DoApplyFormationOutput&) { *holding = index_formation; };
    const Refused putBack = [basic, holding, index_formation, refused](const DefaultMsg& reply) {
        // Puts back only its own choice. If 2 is refused when the player has already gone on to 3,
        // the 3 stays. This step is passed to Post even when the caller gave no `refused`.
        if (basic->current_formation == index_formation) basic->current_formation = *holding;
        if (refused) refused(reply);
    };
    Post({"do_formation_apply.php", {.inTurn = true, .emptiesFactories = true}}, {{"index_formation", index_formation}},
         done, putBack, {.before = note});
}

void FormationRequests::ReqEquipCreate(Reply<ReqEquipCreateOutput> done, Refused refused) {
    Post({"sc_equip_create.php", {.inTurn = true}}, {}, done, refused);
}

void FormationRequests::DoEquipCreate(int food_num, int iron_num, int id_lut_item, Reply<DoEquipCreateOutput> done,
                                      Refused refused) {
    // The end time of a craft is known only from the reply, so the reminders can't be set before
    // it.
    Post("do_equip_create.php", {{"food_num", food_num}, {"iron_num", iron_num}, {"id_lut_item", id_lut_item}}, done,
         refused, {.last = RemindOfCrafts, .loading = true});
}

void FormationRequests::DoEquipCreateComplete(int id_item, Reply<DoEquipCreateCompleteOutput> done, Refused refused) {
    Post("do_equip_create_complete.php", {{"id_item", id_item}}, done, refused,
         {.before = CountOne<DoEquipCreateCompleteOutput>, .loading = true});
}

void FormationRequests::DoEquipCreateFinish(int id_item, Reply<DoEquipCreateFinishOutput> done, Refused refused) {
    // The reminder is found by the id in the reply. Left alone, it would still announce a craft
    // that has already been finished.
    const auto forget = [](DoEquipCreateFinishOutput& reply) {
        PublicFunc::instance()->CancelNotificationEquipCreate(reply.id_item_create);
    };
    Post("do_equip_create_finish.php", {{"id_item", id_item}}, done, refused,
         {.onRead = forget, .before = CountOne<DoEquipCreateFinishOutput>, .loading = true});
}

void FormationRequests::DoEquipMix(int id_item_1, int id_item_2, Reply<DoEquipMixOutput> done, Refused refused) {
    Post("do_equip_mix.php", {{"id_item_1", id_item_1}, {"id_item_2", id_item_2}, CurrentFormation()}, done, refused,
         {.loading = true});
}

// Takes ids of the item table, where DoEquipMix takes those of single items, so the two kinds must
// not be mixed up.
void FormationRequests::DoBpMix(int id_lut_item_1, int id_lut_item_2, Reply<DoBpMixOutput> done, Refused refused) {
    Post("do_bp_mix.php", {{"id_lut_item_1", id_lut_item_1}, {"id_lut_item_2", id_lut_item_2}}, done, refused,
         {.loading = true});
}

void FormationRequests::DoEquipTuto(Reply<DoEquipTutoOutput> done, Refused refused) {
    Post("do_equip_tuto.php", {}, done, refused);
}

// Touches nothing locally, unlike DoEquipChangeParts. The slot goes out as `index_order`, and the
// formation is the one that is current at the call.
void FormationRequests::DoEquipAddParts(int id_item, int id_parts, int equip_order, Reply<DoEquipAddPartsOutput> done,
                                        Refused refused) {
    Post({"do_formation_equip_add.php", {.inTurn = true}},
         {{"id_item", id_item}, {"id_parts", id_parts}, {"index_order", equip_order}, CurrentFormation()}, done,
         refused);
}

void FormationRequests::DoEquipChangeParts(int id_item, int id_parts, int equip_order,
                                           Reply<DoEquipAddPartsOutput> done, Refused refused) {
    // The player may have taken it out again meanwhile, or chosen another formation.
    const auto change = [=](DoEquipAddPartsOutput&) {
        // Looks at what sits in the slot when the reply comes. If item 40 was sent for slot 2 and
        // the slot now holds 41 or nothing, the change is left out, so a late reply can't put 40
        // back.
        const Shared<MyItem> fitted = PublicFunc::instance()->GetMyEquipItem(id_parts, equip_order);
        if (fitted && fitted->id_item == id_item)
            PartsManager::instance()->FormationEquipChange(id_parts, id_item, equip_order);
    };
    Post({"do_formation_equip_change.php", {.inTurn = true}},
         {{"id_item", id_item}, {"id_parts", id_parts}, {"index_order", equip_order}, CurrentFormation()}, done,
         refused, {.before = change});
}

// Names the part and the item but no slot, so callers needn't know where on the part the item
// sits.
void FormationRequests::DoEquipRemoveParts(int id_parts, int id_item, Reply<DoEquipRemovePartsOutput> done,
                                           Refused refused) {
    Post({"do_formation_equip_remove.php", {.inTurn = true}},
         {{"id_item", id_item}, {"id_parts", id_parts}, CurrentFormation()}, done, refused);
}

// Sends only the part and the formation; the reply has the same type as for a single removal, so
// one handler can serve both.
void FormationRequests::DoEquipAllRemoveParts(int id_parts, Reply<DoEquipRemovePartsOutput> done, Refused refused) {
    Post({"do_formation_equip_remove_all.php", {.inTurn = true}}, {{"id_parts", id_parts}, CurrentFormation()}, done,
         refused);
}
