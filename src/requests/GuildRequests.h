// The guild and its raids.
#pragma once

#include "net/Requests.h"

class InterceptorController;
class PartsController;
class ShipData;
struct DoChangeGuildInfoOutput;
struct DoDeleteGuildUserOutput;
struct DoJoinGuildOutput;
struct DoMandateGuildMasterOutput;
struct DoRaidMonsterBattleCheckOutput;
struct DoRaidMonsterEndOutput;
struct DoRaidMonsterGetRwdOutput;
struct DoRaidMonsterOutput;
struct DoWithdrwGuildOutput;
struct ReqAcceptGuildOutput;
struct ReqFindGuildOutput;
struct ReqGuildRankingOutput;
struct ReqMyGuildInfoOutput;
struct ReqRaidMonsterBattleDetailOutput;
struct ReqRaidMonsterOutput;
struct ReqRaidOutput;
struct ReqRecommandGuildOutput;
enum class EGuildAcceptType;
enum class EGuildChangeType;
enum class EGuildListType;
enum class EGuildPosition;
enum class EMandateType;

class GuildRequests : protected Requests {
public:
    // Founding, or editing the player's own. `done` hears the guild's id.
    void DoCreateGuild(const std::string& guild_name, const std::string& guild_remark, int guild_emblem,
                       int emblem_color, EGuildAcceptType accept_type, int condition_level, bool edit, Reply<int> done,
                       Refused refused = {});
    void DoDissolutionGuild(Reply<BaseOutput> done, Refused refused = {});
    // `refused` hears only when nobody could tell.
    void ReqCheckGuildName(const std::string& guild_name, std::function<void(bool free)> done, Refused refused = {});

    // Looking for a guild
    void ReqFindGuild(const std::string& guild_name, Reply<ReqFindGuildOutput> done, Refused refused = {});
    void ReqRecommandGuild(Reply<ReqRecommandGuildOutput> done, Refused refused = {});
    void ReqGuildInfo(int id_guild, Reply<ReqMyGuildInfoOutput> done, Refused refused = {});
    void ReqGuildRanking(int start_ranking, int req_count, Reply<ReqGuildRankingOutput> done, Refused refused = {});
    // Who turns out to be a member already gets to see her guild.
    void DoJoinGuild(int id_guild, Reply<DoJoinGuildOutput> done, Refused refused = {});

    // Members
    void ReqMyGuildInfo(int id_guild, EGuildListType type, int index, Reply<ReqMyGuildInfoOutput> done,
                        Refused refused = {});
    void DoAcceptGuild(int id_accept_user, bool answer, int cc_level, std::function<void(bool)> done,
                       Refused refused = {});
    void DoGuildMandate(int id_guild, const List<int>& list_you, EGuildPosition id_guild_position,
                        EMandateType mandate_type, Reply<DoMandateGuildMasterOutput> done, Refused refused = {});
    void DoDeleteGuildUser(int id_guild, const List<int>& list_you, Reply<DoDeleteGuildUserOutput> done,
                           Refused refused = {});

    // Raids. Without a wave (0) the server chooses the page. A refusal of the details goes to `done`, without a
    // message.
    void ReqRaid(int id_wave, Reply<ReqRaidOutput> done, Refused refused = {});
    void ReqRaidMonster(int id_ai_user, int id_wave, Reply<ReqRaidMonsterOutput> done, Refused refused = {});
    void ReqRaidMonsterBattleDetail(int id_wave, int id_wave_user, Reply<ReqRaidMonsterBattleDetailOutput> done,
                                    Refused refused = {});
    void DoRaidMonsterGetRwd(int id_wave, Reply<DoRaidMonsterGetRwdOutput> done, Refused refused = {});
    // Whether another member is fighting the boss. Sent after a random moment, so that two don't ask as one.
    void DoRaidMonsterBattleCheck(int id_wave, Reply<DoRaidMonsterBattleCheckOutput> done, Refused refused = {});
    void DoRaidMonster(int id_wave, Reply<DoRaidMonsterOutput> done, Refused refused = {});
    void DoRaidMonsterEnd(int id_wave, const List<Ref<PartsController>>& parts,
                          const List<Ref<InterceptorController>>& itct, const ShipData& boss,
                          const List<Ref<InterceptorController>>& bossItct, const List<int>& listSkill,
                          Reply<DoRaidMonsterEndOutput> done, Refused refused = {});

    // Nothing calls these at present.
    void DoChangeGuildInfo(int id_guild, EGuildChangeType change_type, int value1, const std::string& value2,
                           Reply<DoChangeGuildInfoOutput> done, Refused refused = {});
    void DoJoinGuild(int test_id_guild, int test_id_user, int test_lv, Reply<DoJoinGuildOutput> done,
                     Refused refused = {});
    void ReqAcceptGuild(int id_guild, Reply<ReqAcceptGuildOutput> done, Refused refused = {});
    void DoWithdrwGuild(int id_guild, Reply<DoWithdrwGuildOutput> done, Refused refused = {});
};
