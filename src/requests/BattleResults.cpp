// How a battle is told to the server: what was lost on each side, and which skills were used.
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "map/SectorManager.h"
#include "net/WWWServer.h"
#include "shared/SectorObject.h"
#include "shared/replies/BattleReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "weapons/craft/InterceptorController.h"

namespace {

using PartsList = BattleRequests::PartsList;
using Fleet = BattleRequests::Fleet;

// The kinds of results that are kept until the server has confirmed one.
constexpr int kPlayerResult = 3, kDummyResult = 30, kRevengeResult = 300;

// How a kept result is sent again, by its kind.
constexpr struct {
    int kind;
    const char* script;
    bool countsCraft;
} kResends[] = {{1, "do_result_npc.php", false},
                {2, "do_result_monster.php", false},
                {kPlayerResult, "do_result_pvp.php", true},
                {4, "do_result_colony.php", true},
                {kDummyResult, "do_result_pvp_dummy.php", false},
                {kRevengeResult, "do_result_pvp_revenge.php", true}};

// What was won has no totals in the reply.
constexpr Sending kResultSending{.changesStocks = true, .heardInBattle = true};

// One number for each kind of craft that players build.
using ByKind = std::array<int, 3>;

bool IsDamaged(const PartsController& part) { return part.hp < part.generalLutParts->hp; }

// The place of a craft's kind in ByKind, or none.
std::optional<size_t> Place(int kind) {
    if (kind < 1 || kind > std::ssize(ByKind{})) return {};
    return static_cast<size_t>(kind - 1);
}

void AddByKind(JsonObject& fields, const std::string& name, const ByKind& numbers) {
    for (size_t i = 0; i < numbers.size(); ++i) fields.Add(Concat(name, 401 + i), numbers[i]);
}

void CalcurateBrokenPer(JsonObject& fields, const PartsController& part, int idx) {
    fields.Add(Concat("id_parts_broken_", idx), part.dataParts->id_parts);
    fields.Add(Concat("parts_broken_per_", idx), FloorToInt(part.GetLostPercent()));
}

void AddBrokenParts(JsonObject& fields, const PartsList& parts, bool alsoWhole) {
    int count = 0;
    for (const Ref<PartsController>& part : parts) {
        if (part->dataParts->is_complete != 1 || part->IsLegend() || (!alsoWhole && !IsDamaged(*part))) continue;
        CalcurateBrokenPer(fields, *part, count++);
    }
    fields.Add("parts_borken_num", count);
}

// The level is that of the last craft lost.
void AddLosses(JsonObject& fields, const Fleet& fleet, bool levels) {
    ByKind counts{}, level{};
    for (const Ref<InterceptorController>& craft : fleet) {
        const std::optional<size_t> place = Place(static_cast<int>(craft->kind));
        if (!place || !craft->IsLost()) continue;
        ++counts[*place];
        level[*place] = craft->lutItct->level;
    }
    AddByKind(fields, "itct_num_", counts);
    if (levels) AddByKind(fields, "itct_level_", level);
}

void AddOpponent(JsonObject& fields, const PartsList& parts, const Fleet& fleet) {
    int count = 0;
    for (const Ref<PartsController>& part : parts) {
        if (part->dataParts->is_complete != 1 || !IsDamaged(*part)) continue;
        fields.Add(Concat("you_id_parts_broken_", count), part->dataParts->id_parts);
        fields.Add(Concat("you_parts_broken_per_", count), std::ceil(part->GetLostPercent()));
        ++count;
    }
    fields.Add("you_parts_borken_num", count);

    int lost = 0;
    ByKind levels{};
    for (const Ref<InterceptorController>& craft : fleet) {
        const std::optional<size_t> place = Place(static_cast<int>(craft->kind));
        if (!place || !craft->IsLost()) continue;
        fields.Add(Concat("you_id_itct_broken_", lost++), craft->idObject);
        levels[*place] = craft->lutItct->level;
    }
    fields.Add("you_itct_borken_num", lost);
    AddByKind(fields, "op_itct_level_", levels);
}

// Those that took off stay at the colony when they live, unless the attack was given up.
void AddGarrison(JsonObject& fields, const Fleet& fleet, bool bGiveup) {
    ByKind lost{}, alive{}, levels{};
    for (const Ref<InterceptorController>& craft : fleet) {
        const std::optional<size_t> place = Place(static_cast<int>(craft->kind));
        if (!place) continue;
        if (craft->IsLost()) ++lost[*place];
        else if (!bGiveup) ++alive[*place];
        levels[*place] = craft->lutItct->level;
    }
    AddByKind(fields, "itct_num_", lost);
    AddByKind(fields, "itct_live_num_", alive);
    AddByKind(fields, "itct_level_", levels);
}

void AddColonyLosses(JsonObject& fields, const Fleet& fleet) {
    ByKind lost{}, levels{};
    for (const Ref<InterceptorController>& craft : fleet) {
        const std::optional<size_t> place = Place(craft->lutItct->kind_itct);
        if (!place || !craft->IsLost()) continue;
        ++lost[*place];
        levels[*place] = craft->lutItct->level;
    }
    AddByKind(fields, "op_itct_num_", lost);
    AddByKind(fields, "op_itct_level_", levels);
}

void AddShipTotals(JsonObject& fields) {
    const ShipData& ship = *PartsManager::instance()->myShip;
    fields.Add("hp", ship.maxhp).Add("sp", ship.maxsp).Add("dps", ship.maxdps);
}

// A part or craft that is gone by now must not keep the player from her reward: the rest is told without it.
template <class Count>
void AsFarAsPossible(const Count& count) {
    try {
        count();
    } catch (const std::exception& fault) {
        Log::Error("The battle's losses are incomplete: ", fault.what());
    }
}

void Keep(int type, const JsonObject& fields) {
    PublicFunc::instance()->SaveBattleResult(type, requests::WithSession(fields));
}

// The kept result goes once the player gets to see what it brought. Where nobody listens it is sent again later.
template <class T>
ReplySteps<T> UntilConfirmed(const Reply<T>& done) {
    ReplySteps<T> replySteps{.retry = {.byCaller = true}};
    if (done) replySteps.before = [](T&) { PublicFunc::instance()->DeleteLastBattleResuilt(); };
    return replySteps;
}

// A ship or monster of the map
JsonObject ResultOfObject(bool win, const PartsList& parts, const Fleet& itct, const std::string& skills,
                          const JsonObject::Member& ccLevel) {
    const Ref<SectorManager> sector = SectorManager::instance();
    // A captain of the story may stand on no map.
    const Shared<SectorObject> selected = sector->selectSectorObj, fought = sector->battleObject;
    JsonObject fields{{"is_win", int{win}}, {"id_ai_user", selected ? selected->id_object : 0}};
    AsFarAsPossible([&] {
        AddBrokenParts(fields, parts, true);
        AddLosses(fields, itct, false);
        fields.Add("arr_used_skills", skills);
    });
    AddShipTotals(fields);
    fields.Add("id_sector", sector->mySectorID).Add("id_sector_object", fought ? fought->id_sector_object : 0);
    fields.Add(ccLevel.first, ccLevel.second);
    return fields.Add("is_event", sector->IsEventSectorObject()).Add("is_quest", sector->IsQuestSectorObject());
}

}  // namespace

void BattleRequests::DoResultNpc(bool win, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                                 Reply<NewResultPvpOutput> done, Refused refused) {
    Post({"do_result_npc.php", kResultSending}, ResultOfObject(win, parts, itct, ListText(listSkill), CcLevel()), done,
         refused, UntilConfirmed(done));
}

void BattleRequests::DoResultMonster(bool win, const PartsList& parts, const Fleet& itct, const List<int>& listSkill,
                                     Reply<NewResultPvpOutput> done, Refused refused) {
    Post({"do_result_monster.php", kResultSending}, ResultOfObject(win, parts, itct, ListText(listSkill), CcLevel()),
         done, refused, UntilConfirmed(done));
}

void BattleRequests::DoResultPvp(bool win, int idPvpStart, const PartsList& parts, const Fleet& itct,
                                 const List<int>& listSkill, Reply<NewResultPvpOutput> done, Refused refused) {
    const Ref<SectorManager> sector = SectorManager::instance();
    JsonObject fields{{"is_win", int{win}},
                      {"you_id_user", sector->selectSectorObj->id_object},
                      {"id_sector", sector->mySectorID},
                      {"id_sector_object", sector->selectSectorObj->id_sector_object}};
    AsFarAsPossible([&] {
        AddBrokenParts(fields, parts, false);
        AddLosses(fields, itct, true);
        fields.Add("arr_used_skills", ListText(listSkill));
    });
    AddShipTotals(fields);
    fields.Add("id_pvp_start", idPvpStart);
    Keep(kPlayerResult, fields);
    Post({"do_result_pvp.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

void BattleRequests::DoResultPvpRevenge(bool win, int idPvpStart, int id_revenge, const PartsList& parts,
                                        const Fleet& itct, const PartsList& listYouParts, const Fleet& listYouItct,
                                        const List<int>& listSkill, Reply<ResultPvpOutput> done, Refused refused) {
    const Ref<SectorManager> sector = SectorManager::instance();
    JsonObject fields{{"is_win", int{win}},
                      {"you_id_user", sector->selectSectorObj->id_object},
                      CurrentFormation(),
                      {"id_pvp_start", idPvpStart},
                      {"id_revenge", id_revenge}};
    AsFarAsPossible([&] {
        AddBrokenParts(fields, parts, false);
        AddLosses(fields, itct, true);
        AddOpponent(fields, listYouParts, listYouItct);
        fields.Add("arr_used_skills", ListText(listSkill));
        fields.Add("id_sector", sector->mySectorID);
        fields.Add("id_sector_object", sector->selectSectorObj->id_sector_object);
    });
    AddShipTotals(fields);
    Keep(kRevengeResult, fields);
    Post({"do_result_pvp_revenge.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

void BattleRequests::DoResultPvpDummy(bool win, int idPvpStart, const PartsList& parts, const Fleet& itct,
                                      const List<int>& listSkill, Reply<ResultPvpOutput> done, Refused refused) {
    JsonObject fields{{"is_win", int{win}},
                      {"id_ai_user", SectorManager::instance()->selectSectorObj->id_object},
                      {"id_pvp_start", idPvpStart}};
    AsFarAsPossible([&] {
        AddBrokenParts(fields, parts, true);
        AddLosses(fields, itct, true);
        fields.Add("arr_used_skills", ListText(listSkill));
    });
    Keep(kDummyResult, fields);
    AddShipTotals(fields);
    Post({"do_result_pvp_dummy.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

void BattleRequests::DoResultColony(bool bGiveup, bool win, const Fleet& itct, const Fleet& listYouItct,
                                    Reply<BaseOutput> done, Refused refused) {
    JsonObject fields{{"is_win", int{win}}, {"id_colony", WWWServer::instance()->id_battle_object}};
    AsFarAsPossible([&] {
        AddGarrison(fields, itct, bGiveup);
        AddColonyLosses(fields, listYouItct);
    });
    AddShipTotals(fields);
    Post({"do_result_colony.php", kResultSending}, fields, done, refused, UntilConfirmed(done));
}

void BattleRequests::ResendResult(int type, JsonObject kept, std::function<void()> ended) {
    const auto* resend = std::ranges::find(kResends, type, [](const auto& each) { return each.kind; });
    if (resend == std::end(kResends)) {
        Log::Error("The battle result that was kept is of no known kind and is dropped.");
        PublicFunc::instance()->DeleteLastBattleResuilt();
        return ended();
    }
    if (JsonObject::Value* skey = kept.Find("skey")) *skey = WWWServer::instance()->skey;
    else kept.Add("skey", WWWServer::instance()->skey);
    // What a result lacks that was kept as the battle began
    if (resend->countsCraft) AddByKind(kept, "itct_num_", {});
    if (type == kRevengeResult && PartsManager::instance()->myShip) AddShipTotals(kept);
    const Reply<DefaultMsg> done = [ended](DefaultMsg&) {
        // The login has told of stocks, items and craft as they were before the server heard of this battle.
        WWWServer::instance()->ReqBasic([ended](ReqBasicOutput&) { ended(); }, [ended](const DefaultMsg&) { ended(); });
    };
    ReplySteps<DefaultMsg> replySteps = UntilConfirmed(done);
    replySteps.bare = true;
    replySteps.retry = {};
    Post(
        {resend->script, kResultSending}, kept, done, [ended](const DefaultMsg&) { ended(); }, replySteps);
}
