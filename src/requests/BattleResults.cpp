// How a battle is told to the server: who won, what was lost on each side, and which skills were used.
#include "battle/BattleKind.h"
#include "core/player/PublicFunc.h"
#include "map/SectorManager.h"
#include "net/WWWServer.h"
#include "requests/BattleLosses.h"
#include "shared/SectorObject.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"

namespace {

// How a kept result is sent again, by its kind.
constexpr struct {
    // ResendResult finds its row by this number. A kind without a row is logged, deleted and never
    // sent again, so a new kind that gets kept needs a row here.
    int kind;
    const char* script;
    // Where true, ResendResult calls AddCraft with an empty fleet before it posts. A kept kDummy
    // result skips that step and goes out with only its session key renewed.
    bool countsCraft;
} kResends[] = {{BattleKind::kNpc, "do_result_npc.php", false},
                {BattleKind::kMonster, "do_result_monster.php", false},
                {BattleKind::kPlayer, "do_result_pvp.php", true},
                {BattleKind::kColony, "do_result_colony.php", true},
                {BattleKind::kDummy, "do_result_pvp_dummy.php", false},
                {BattleKind::kKeptRevenge, "do_result_pvp_revenge.php", true}};

// What was won has no totals in the reply.
constexpr Sending kResultSending{.changesStocks = true, .heardInBattle = true};

// Stores the fields together with the session under the kind that later picks a row of kResends.
// Callers do this before they post, so that a result whose reply never comes is still there for
// ResendResult.
void Keep(int type, const JsonObject& fields) {
    PublicFunc::instance()->SaveBattleResult(type, requests::WithSession(fields));
}

// The kept result goes once the player gets to see what it brought. Where nobody listens it is sent again later.
template <class T>
ReplySteps<T> UntilConfirmed(const Reply<T>& done) {
    // The retry rule is the same with or without a listener; only the deletion depends on `done`.
    // That deletion names no battle: it drops whatever result PublicFunc kept last.
    ReplySteps<T> replySteps{.retry = {.byCaller = true}};
    if (done) replySteps.before = [](T&) { PublicFunc::instance()->DeleteLastBattleResuilt(); };
    return replySteps;
}

// A ship or monster of the map
JsonObject ResultOfObject(bool win, const BattleLosses::PartsList& parts, const BattleLosses::Fleet& itct,
                          const std::string& skills, const JsonObject::Member& ccLevel) {
    const Ref<SectorManager> sector = SectorManager::instance();
    // A captain of the story may stand on no map.
    const Shared<SectorObject> selected = sector->selectSectorObj, fought = sector->battleObject;
    // The outcome goes out as the number 1 or 0, because int{win} converts the bool before it
    // becomes a JSON value. With nothing selected, id_ai_user is 0.
    JsonObject fields{{"is_win", int{win}}, {"id_ai_user", selected ? selected->id_object : 0}};
    BattleLosses::AsFarAsPossible([&] {
        BattleLosses::AddParts(fields, parts, true);
        BattleLosses::AddCraft(fields, itct, false);
        fields.Add("arr_used_skills", skills);
    });
    BattleLosses::AddShipTotals(fields);
    // The opponent's id comes from the selected object, but the place comes from battleObject. The
    // two pointers are tested apart, so one can be 0 in the request while the other is filled.
    fields.Add("id_sector", sector->mySectorID).Add("id_sector_object", fought ? fought->id_sector_object : 0);
    fields.Add(ccLevel.first, ccLevel.second);
    return fields.Add("is_event", sector->IsEventSectorObject()).Add("is_quest", sector->IsQuestSectorObject());
}

}  // namespace

// Reads the map's selected object and battle object during the call, so it has to run before
// either of them changes. It posts without calling Keep, as the monster and colony results do.
void BattleRequests::DoResultNpc(bool win, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                                 Reply<NewResultPvpOutput> done, Refused refused) {
    Post({"do_result_npc.php", kResultSending}, ResultOfObject(win, parts, itct, ListText(listSkill), CcLevel()), done,
         refused, UntilConfirmed(done));
}

// Sends the same fields as DoResultNpc and differs only in the script, so a change to
// ResultOfObject reaches both.
void BattleRequests::DoResultMonster(bool win, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                                     Reply<NewResultPvpOutput> done, Refused refused) {
    Post({"do_result_monster.php", kResultSending}, ResultOfObject(win, parts, itct, ListText(listSkill), CcLevel()),
         done, refused, UntilConfirmed(done));
}

// Needs a selected object on the map: its ids are read without the fallback to 0 that
// ResultOfObject has.
void BattleRequests::DoResultPvp(bool win, int idPvpStart, const PartsList& parts, const Fleet& itct,
                                 const List<int>& listSkill, Reply<NewResultPvpOutput> done, Refused refused) {
    const Ref<SectorManager> sector = SectorManager::instance();
    JsonObject fields{{"is_win", int{win}},
                      {"you_id_user", sector->selectSectorObj->id_object},
                      {"id_sector", sector->mySectorID},
                      {"id_sector_object", sector->selectSectorObj->id_sector_object}};
    BattleLosses::AsFarAsPossible([&] {
        // Both flags are the reverse of those in ResultOfObject: false for the parts and true for
        // the craft. The two blocks therefore can't be merged as they stand.
        BattleLosses::AddParts(fields, parts, false);
        BattleLosses::AddCraft(fields, itct, true);
        fields.Add("arr_used_skills", ListText(listSkill));
    });
    BattleLosses::AddShipTotals(fields);
    fields.Add("id_pvp_start", idPvpStart);
    // Comes after the last Add, so that the kept copy holds every field that is posted, the totals
    // and id_pvp_start included.
    Keep(BattleKind::kPlayer, fields);
    Post({"do_result_pvp.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

// Reports the losses of both sides, and adds the revenge's own id to that of the battle. As in
// DoResultPvp, an object must be selected. The current formation is written into the fields here,
// so a result sent again still names the one that was set at this call.
void BattleRequests::DoResultPvpRevenge(bool win, int idPvpStart, int id_revenge, const PartsList& parts,
                                        const Fleet& itct, const PartsList& listYouParts, const Fleet& listYouItct,
                                        const List<int>& listSkill, Reply<ResultPvpOutput> done, Refused refused) {
    const Ref<SectorManager> sector = SectorManager::instance();
    JsonObject fields{{"is_win", int{win}},
                      {"you_id_user", sector->selectSectorObj->id_object},
                      CurrentFormation(),
                      {"id_pvp_start", idPvpStart},
                      {"id_revenge", id_revenge}};
    BattleLosses::AsFarAsPossible([&] {
        BattleLosses::AddParts(fields, parts, false);
        BattleLosses::AddCraft(fields, itct, true);
        // The opponent's losses go in beside the player's own; no other result here calls
        // AddOpponent.
        BattleLosses::AddOpponent(fields, listYouParts, listYouItct, true);
        fields.Add("arr_used_skills", ListText(listSkill));
        fields.Add("id_sector", sector->mySectorID);
        fields.Add("id_sector_object", sector->selectSectorObj->id_sector_object);
    });
    BattleLosses::AddShipTotals(fields);
    Keep(BattleKind::kKeptRevenge, fields);
    Post({"do_result_pvp_revenge.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

void BattleRequests::DoResultPvpDummy(bool win, int idPvpStart, const PartsList& parts, const Fleet& itct,
                                      const List<int>& listSkill, Reply<ResultPvpOutput> done, Refused refused) {
    // The opponent is named by id_ai_user, as in the results against ships and monsters of the
    // map, though the battle has an id_pvp_start like one between players. No sector is sent.
    JsonObject fields{{"is_win", int{win}},
                      {"id_ai_user", SectorManager::instance()->selectSectorObj->id_object},
                      {"id_pvp_start", idPvpStart}};
    BattleLosses::AsFarAsPossible([&] {
        BattleLosses::AddParts(fields, parts, true);
        BattleLosses::AddCraft(fields, itct, true);
        fields.Add("arr_used_skills", ListText(listSkill));
    });
    Keep(BattleKind::kDummy, fields);
    BattleLosses::AddShipTotals(fields);
    Post({"do_result_pvp_dummy.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

// The colony is taken from id_battle_object of the server object, not from the map's selection, so
// that id must still be the one of this battle. Giving up is passed on to AddGarrison alone and
// doesn't change is_win: a caller has to pass the outcome it means.
void BattleRequests::DoResultColony(bool bGiveup, bool win, const Fleet& itct, const Fleet& listYouItct,
                                    Reply<BaseOutput> done, Refused refused) {
    JsonObject fields{{"is_win", int{win}}, {"id_colony", WWWServer::instance()->id_battle_object}};
    BattleLosses::AsFarAsPossible([&] {
        BattleLosses::AddGarrison(fields, itct, bGiveup);
        BattleLosses::AddColonysCraft(fields, listYouItct);
    });
    BattleLosses::AddShipTotals(fields);
    Post({"do_result_colony.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

// Takes the kept result by value, since it is altered before it goes out. `ended` is called on
// each way out: at once for an unknown kind, after ReqBasic whether that succeeds or is refused,
// or when the result itself is refused.
void BattleRequests::ResendResult(int type, JsonObject kept, std::function<void()> ended) {
    const auto* resend = std::ranges::find(kResends, type, [](const auto& each) { return each.kind; });
    if (resend == std::end(kResends)) {
        Log::Error("The battle result that was kept is of no known kind and is dropped.");
        // Without this the same unusable result would still be kept and would fail the same way
        // next time.
        PublicFunc::instance()->DeleteLastBattleResuilt();
        return ended();
    }
    // The result was kept with the session of its own time, so the key is replaced by the present
    // one. It is overwritten in place where it exists and added only where it is missing.
    if (JsonObject::Value* skey = kept.Find("skey")) *skey = WWWServer::instance()->skey;
    else kept.Add("skey", WWWServer::instance()->skey);
    // What a result lacks that was kept as the battle began
    if (resend->countsCraft) BattleLosses::AddCraft(kept, {}, false);
    if (type == BattleKind::kKeptRevenge && PartsManager::instance()->myShip) BattleLosses::AddShipTotals(kept);
    const Reply<DefaultMsg> done = [ended](DefaultMsg&) {
        // The login has told of stocks, items and craft as they were before the server heard of this battle.
        WWWServer::instance()->ReqBasic([ended](ReqBasicOutput&) { ended(); }, [ended](const DefaultMsg&) { ended(); });
    };
    // Whatever the server says is the last word on that battle.
    const auto forget = [](DefaultMsg&) { PublicFunc::instance()->DeleteLastBattleResuilt(); };
    Sending sending = kResultSending;
    sending.kept = true;
    // `forget` is tied to the reading of the reply, not to `done`, so that a refusal by the server
    // also deletes the result. ReqBasic waits for `done`, as fresh stocks are wanted only once the
    // result was accepted.
    Post<DefaultMsg>({resend->script, sending}, kept, done, [ended](const DefaultMsg&) { ended(); },
                     {.onRead = forget, .bare = true});
}
