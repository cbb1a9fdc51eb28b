/*
 * Turns calls from the screens into posts: each method names its fields, picks a script and hands
 * both to Post with the caller's callbacks. The small functions at the top hook into the way of a
 * reply: `usable` decides whether it counts, `before` reshapes it ahead of `done`, and `after`
 * runs behind it. Packed parts are therefore unpacked by the time a screen gets its ships.
 */
#include "requests/SocialRequests.h"

#include "game/GameManager.h"
#include "net/WWWServer.h"
#include "requests/PackedParts.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"

namespace {

// The newest line comes first, and is read last.
void Reverse(ChatOutput& reply) { std::ranges::reverse(reply.arr_chat); }

// The reply is not looked at; it is a parameter only because `usable` is called with one. The
// template lets chat and system messages share the test.
template <class T>
bool GameIsOpen(T&) {
    return GameManager::IsCreate();
}

bool HasParts(BattleLogShipOutput& reply) { return !reply.ret_parts_data.empty(); }

// Runs as `before`, so the opponent's guild and the unpacked parts are both in place when `done`
// shows the ship.
void TakeOpponent(BattleLogShipOutput& reply) {
    PartsManager::instance()->SetGuildEnemyInfo(reply.id_guild, reply.guild_emblem, reply.emblem_color,
                                                reply.guild_name);
    reply.arrParts = PackedParts::OfOpponent(reply.ret_parts_data);
}

// The list is const but its ships are shared, so the parts are written into the very objects that
// the reply holds.
template <class Ship>
void Unpack(const List<Shared<Ship>>& ships) {
    for (const Shared<Ship>& ship : ships) ship->arrParts = PackedParts::OfRankedShip(ship->ret_parts_data);
}

}  // namespace

void SocialRequests::ReqBattleLog(int start_idx, int list_num, Reply<ReqBattleLogOutput> done,
                                  std::function<void()> action, Refused refused) {
    Post("sc_battle_log.php", {{"start_idx", start_idx}, {"list_num", list_num}}, done, refused,
         {.after = Then<ReqBattleLogOutput>(action)});
}

void SocialRequests::ReqBattleLogShip(int id_you_user, bool is_ai_user, Reply<BattleLogShipOutput> done,
                                      Refused refused) {
    Post("sc_battle_log_ship.php", {{"id_you_user", id_you_user}, {"is_ai_user", is_ai_user}}, done, refused,
         {.usable = HasParts, .before = TakeOpponent, .loading = true});
}

void SocialRequests::DoBattleComment(int id_pvp_result, const std::string& comment, Reply<BaseOutput> done,
                                     Refused refused) {
    Post("do_battle_comment.php", {{"id_pvp_result", id_pvp_result}, {"comment", comment}, LanguageCode()}, done,
         refused);
}

void SocialRequests::ReqRankTotal(int start_idx, int list_num, bool is_league_rank, Reply<RankOutput> done,
                                  Refused refused) {
    Post("sc_rank.php", {{"start_idx", start_idx}, {"list_num", list_num}, {"is_league_rank", is_league_rank}}, done,
         refused);
}

void SocialRequests::ReqRankLeague(int start_idx, int list_num, bool is_league_rank, Reply<RankOutput> done,
                                   Refused refused) {
    // Both rankings come from the same script; `is_league_rank` alone tells them apart.
    ReqRankTotal(start_idx, list_num, is_league_rank, done, refused);
}

void SocialRequests::ReqLegendaryShip(int start_idx, int list_num, Reply<ReqLegendaryShipOutput> done,
                                      Refused refused) {
    Post("sc_legendary_ship.php", {{"start_idx", start_idx}, {"list_num", list_num}}, done, refused);
}

void SocialRequests::ReqLeagueShip(int start_idx, int list_num, Reply<ReqLegendaryShipOutput> done, Refused refused) {
    // These ships bring their parts packed in `arr_league`, unlike those of ReqLegendaryShip,
    // whose reply is passed on as it came.
    Post("sc_league_ship.php", {{"start_idx", start_idx}, {"list_num", list_num}}, done, refused,
         {.before = [](ReqLegendaryShipOutput& reply) { Unpack(reply.arr_league); }});
}

void SocialRequests::DoChat(int id_sector, int id_chat, const std::string& msg, int pvp_flag, int id_guild,
                            Reply<ChatOutput> done, Refused refused) {
    // There is no GameIsOpen here as in ReqChat: the answer to a line that the player sent counts
    // even without the game screen.
    Post({"do_chat.php", {.leavesGameAsItIs = true}},
         {IdUser(),
          {"id_guild", id_guild},
          {"id_sector", id_sector},
          {"id_chat", id_chat},
          {"user_name", WWWServer::instance()->GetUserName()},
          {"msg", msg},
          {"pvp_flag", pvp_flag},
          LanguageCode()},
         done, refused, {.before = Reverse});
}

void SocialRequests::ReqChat(int id_sector, int id_chat, int id_guild, Reply<ChatOutput> done, Refused refused) {
    Post({"sc_chat.php", {.polled = true}},
         {{"id_sector", id_sector}, {"id_chat", id_chat}, IdUser(), {"id_guild", id_guild}}, done, refused,
         {.usable = GameIsOpen<ChatOutput>, .before = Reverse});
}

void SocialRequests::ReqSystemMsg(int id_system_msg, Reply<SystemMsgOutput> done, Refused refused) {
    Post({"sc_system_msg.php", {.polled = true}}, {{"id_system_msg", id_system_msg}}, done, refused,
         {.usable = GameIsOpen<SystemMsgOutput>, .bare = true});
}
