/*
 * Asks the server about targets, begins battles and fetches what happened while the player was
 * away. Each public method builds its fields and hands them to Post with the callbacks for success
 * and refusal. The look-ups only read a target, while those that begin a fight go out with
 * kAttack. Fights against an object of the map also note its id in WWWServer's id_battle_object
 * before they are sent. Some replies pass through a helper here first, which stores the guild,
 * checks for a ship or unpacks strings.
 */
#include "requests/BattleRequests.h"

#include "game/GameManager.h"
#include "map/UISector.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "requests/Packed.h"
#include "requests/PackedParts.h"
#include "resources/ResManager.h"
#include "shared/replies/BattleReplies.h"
#include "ship/PartsManager.h"

namespace {

constexpr int kLookFailed = 999;  // the type of its lines in the server's log

// Asked again, the server tells of the battle that it has begun, and takes nothing more. Until then the loading sign
// covers the screen: if she began another battle meanwhile, the result of one would be taken for that of the other.
constexpr Sending kAttack{.repeatable = true, .changesStocks = true};

// Hands the opponent's guild to PartsManager. Both ReqPvP and ReqPvPRevenge pass their replies
// through it.
void TakeGuild(const ReqPvPOutput& reply) {
    PartsManager::instance()->SetGuildEnemyInfo(reply.id_guild, reply.guild_emblem, reply.emblem_color,
                                                reply.guild_name);
}

// The player has gone from the sector: the view that was opening for her closes again.
void LeaveDetails(int id_object, const std::string& name) {
    WWWServer::instance()->DoLogging(kLookFailed,
                                     Concat("섹터 조회 실패 Parts Null id_object :", id_object, "name :  ", name));
    PopupManager::instance()->OpenNoticePopup(Localized("STRKEY#ERR#THE#SECTOR"), false, {}, true);
    // The log entry and the notice come in any case; only the view depends on the game screen.
    if (!GameManager::IsCreate()) return;
    const Ref<GameManager> game = GameManager::instance();
    // Unless a sector is open in detail mode there is no view to close, and the panels stay as
    // they are.
    if (!game->uiSector || !game->uiSector->bDetailMode) return;
    game->uiSector->DelayTouchTime();
    game->uiSector->bDetailModeAnimationIng = false;
    game->LeavePanel();
}

// How the player stands among others, which decides about medals. Known while the game screen is open.
JsonObject WithStanding(JsonObject fields, bool medals = true) {
    // Away from the game screen the fields go out as they came, without tier and medal.
    if (!GameManager::IsCreate()) return fields;
    fields.Add("tier", WWWServer::instance()->my_tier);
    if (medals) fields.Add("medal", WWWServer::instance()->my_medal);
    return fields;
}

// Does more than build fields: it also notes the target in id_battle_object, at once and whatever
// the server answers. DoPvp and DoPvpRevenge do this themselves, because their fields differ.
JsonObject Attack(bool is_uranium_enter, int id_sector, int id_object) {
    WWWServer::instance()->id_battle_object = id_object;
    return {{"id_sector", id_sector}, {"id_object", id_object}, {"is_uranium_enter", is_uranium_enter}};
}

void UnpackAbsence(ReqBattleEndCheckOutput& reply) {
    reply.arrParts = PackedParts::OfBattleEnd(reply.ret_parts_data);
    // Made in any case, so that the callback finds an object even if the summary is empty or can't
    // be read. An empty one is no error and isn't logged.
    reply.pvpResult = Make<PvpResult>();
    if (!reply.ret_pvp_result.empty() &&
        !Packed::Fill(*reply.pvpResult, reply.ret_pvp_result, &PvpResult::pvp_battle_count,
                      &PvpResult::pvp_battle_get_medal, &PvpResult::colony_battle_count, &PvpResult::tier,
                      &PvpResult::medal))
        Log::Error("The summary of attacks can't be read.");
}

}  // namespace

void BattleRequests::ReqPvP(int id_object, Reply<ReqPvPOutput> done, Refused refused) {
    // Decides whether the reply can be used. The guild is taken even from a reply without parts;
    // then the missing parts make it unusable, and LeaveDetails tells the player and closes the
    // view.
    const auto hasShip = [id_object](ReqPvPOutput& reply) {
        TakeGuild(reply);
        if (reply.arr_parts.Absent()) LeaveDetails(id_object, reply.object_name);
        return !reply.arr_parts.Absent();
    };
    Post("sc_object_pvp.php", WithStanding({{"id_object", id_object}, CcLevel()}), done, refused,
         {.usable = hasShip, .loading = true});
}

// Takes the same kind of reply as ReqPvP, but doesn't check it for parts, so the callback has to
// expect that they are absent.
void BattleRequests::ReqPvPRevenge(int id_object, Reply<ReqPvPOutput> done, Refused refused) {
    Post("sc_object_pvp_revenge.php", WithStanding({{"id_object", id_object}, CcLevel()}), done, refused,
         {.before = TakeGuild, .loading = true});
}

void BattleRequests::ReqPvPDummy(int id_object, Reply<ReqPvPDummyOutput> done, Refused refused) {
    Post("sc_object_pvp_dummy.php", WithStanding({{"id_object", id_object}, CcLevel()}), done, refused,
         {.loading = true});
}

// A colony has no use for the player's standing, so only the object and CcLevel go along; the same
// holds for the two look-ups below.
void BattleRequests::ReqColony(int id_object, Reply<ReqColonyOutput> done, Refused refused) {
    Post("sc_object_colony.php", {{"id_object", id_object}, CcLevel()}, done, refused, {.loading = true});
}

void BattleRequests::ReqNPC(int id_object, Reply<ReqNPCOutput> done, Refused refused) {
    Post("sc_object_npc.php", {{"id_object", id_object}, CcLevel()}, done, refused, {.loading = true});
}

void BattleRequests::ReqMonster(int id_object, Reply<ReqMonsterOutput> done, Refused refused) {
    Post("sc_object_monster.php", {{"id_object", id_object}, CcLevel()}, done, refused, {.loading = true});
}

void BattleRequests::DoPvp(bool is_uranium_enter, int id_sector, int id_object, Reply<DoPvPOutput> done,
                           Refused refused) {
    // Written out instead of calling Attack, since CcLevel and the standing are sent too.
    WWWServer::instance()->id_battle_object = id_object;
    const JsonObject fields{
        {"id_sector", id_sector}, {"id_object", id_object}, {"is_uranium_enter", is_uranium_enter}, CcLevel()};
    Post({"do_pvp.php", kAttack}, WithStanding(fields), done, refused, {.loading = true});
}

void BattleRequests::DoPvpRevenge(int id_sector, int id_object, int id_revenge, Reply<DoPvPRevengeOutput> done,
                                  Refused refused) {
    WWWServer::instance()->id_battle_object = id_object;
    const JsonObject fields{
        {"id_sector", id_sector}, {"id_object", id_object}, {"id_revenge", id_revenge}, CcLevel(), CurrentFormation()};
    // The tier goes along but not the medals. There is no uranium flag either; the formation is
    // sent instead.
    Post({"do_pvp_revenge.php", kAttack}, WithStanding(fields, false), done, refused, {.loading = true});
}

// Unlike its look-up ReqPvPDummy, this sends neither CcLevel nor the standing.
void BattleRequests::DoPvpDummy(bool is_uranium_enter, int id_sector, int id_object, Reply<DoPvPDummyOutput> done,
                                Refused refused) {
    Post({"do_pvp_dummy.php", kAttack}, Attack(is_uranium_enter, id_sector, id_object), done, refused,
         {.loading = true});
}

void BattleRequests::DoColony(bool is_uranium_enter, int id_sector, int id_object, Reply<DoColonyOutput> done,
                              Refused refused) {
    Post({"do_colony.php", kAttack}, Attack(is_uranium_enter, id_sector, id_object), done, refused, {.loading = true});
}

void BattleRequests::DoNpc(bool is_uranium_enter, int id_sector, int id_object, Reply<DoNpcOutput> done,
                           Refused refused) {
    Post({"do_npc.php", kAttack}, Attack(is_uranium_enter, id_sector, id_object), done, refused, {.loading = true});
}

void BattleRequests::DoMonster(bool is_uranium_enter, int id_sector, int id_object, Reply<DoMonsterOutput> done,
                               Refused refused) {
    Post({"do_monster.php", kAttack}, Attack(is_uranium_enter, id_sector, id_object), done, refused, {.loading = true});
}

// Such a fight is known by id_named alone. It leaves id_battle_object untouched, which may still
// name the target of an earlier battle.
void BattleRequests::DoNamedPowerBattle(int id_named, Reply<DoNamedPowerBattleOutput> done, Refused refused) {
    Post({"do_named_power_battle.php", kAttack}, {{"id_named", id_named}}, done, refused, {.loading = true});
}

// Doesn't ask for the loading sign, unlike the requests above. UnpackAbsence turns the packed
// strings into objects for the callback.
void BattleRequests::ReqBattleEndCheck(Reply<ReqBattleEndCheckOutput> done, Refused refused) {
    Post("sc_battle_check.php", {}, done, refused, {.before = UnpackAbsence});
}

void BattleRequests::DoReadBattleNoti(Refused refused) {
    // The type of the reply has to be named, because the empty callback gives the compiler nothing
    // to deduce it from. Success is not reported to anyone.
    Post<BaseOutput>({"do_read_battle_noti.php", kChangesNothing}, {}, {}, refused);
}
