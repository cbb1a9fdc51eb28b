// Battles of the logbook, ships of others, rankings, chat and system messages.
#pragma once

#include "net/Requests.h"

struct BattleLogShipOutput;
struct ChatOutput;
struct RankOutput;
struct ReqBattleLogOutput;
struct ReqLegendaryShipOutput;
struct SystemMsgOutput;

class SocialRequests : protected Requests {
public:
    // The logbook; lists are asked for in pages, and `action` follows `done`. A ship without parts counts as refused.
    void ReqBattleLog(int start_idx, int list_num, Reply<ReqBattleLogOutput> done, std::function<void()> action = {},
                      Refused refused = {});
    void ReqBattleLogShip(int id_you_user, bool is_ai_user, Reply<BattleLogShipOutput> done, Refused refused = {});
    void DoBattleComment(int id_pvp_result, const std::string& comment, Reply<BaseOutput> done, Refused refused = {});

    // Rankings
    void ReqRankTotal(int start_idx, int list_num, bool is_league_rank, Reply<RankOutput> done, Refused refused = {});
    void ReqRankLeague(int start_idx, int list_num, bool is_league_rank, Reply<RankOutput> done, Refused refused = {});
    void ReqLegendaryShip(int start_idx, int list_num, Reply<ReqLegendaryShipOutput> done, Refused refused = {});
    void ReqLeagueShip(int start_idx, int list_num, Reply<ReqLegendaryShipOutput> done, Refused refused = {});

    // Chat: `id_sector` names the channel, 0 for all players and 100 for the guild, `id_chat` the last line held there.
    // What is fetched counts as refused once the game screen has gone.
    void DoChat(int id_sector, int id_chat, const std::string& msg, int pvp_flag, int id_guild, Reply<ChatOutput> done,
                Refused refused = {});
    void ReqChat(int id_sector, int id_chat, int id_guild, Reply<ChatOutput> done, Refused refused = {});
    void ReqSystemMsg(int id_system_msg, Reply<SystemMsgOutput> done, Refused refused = {});

    // Nothing calls these at present.
    void ReqMonsterSlayer(int start_idx, int list_num, Reply<ReqLegendaryShipOutput> done, Refused refused = {});
};
