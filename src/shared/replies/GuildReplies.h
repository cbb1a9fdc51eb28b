// Guilds with their members, and the raids that they fight together.
#pragma once

#include "shared/replies/BattleReplies.h"

// The numbers are no order of rank: the master is 1 and the sub-master 2, so compare for equality,
// not with less or greater. An unfilled id_guild_position is 0, eGuildNomal.
enum class EGuildPosition { eGuildNomal = 0, eGuildMaster, eGuildSubMaster, eGuildEpic };
// An accept_type that no reply has filled reads as eJudge, the value 0.
enum class EGuildAcceptType { eJudge, eAuto };
enum class EGuildListType { eUser, eAccept, eLog };
// Counts from 1, so the emblem is 4 and a zero names no change.
enum class EGuildChangeType { eGuildName = 1, eGuildMsg, eGuildPosition, eGuildEmblem };
enum class EMandateType { eMandate, eDisMissal };
// What an entry of the guild's log tells. Its `value` is the position, or the wave.
enum class EGuildHistory {
    // The entries count up from here to WaveCleared, which is 8; an entry put in between would
    // shift those after it. A cleared wave has two numbers, 8 and 67, and code that looks for it
    // must accept both. The 0 that history_type starts with matches none.
    Joined = 1,
    Founded,
    Left,
    Expelled,
    Appointed,
    Edited,
    Dismissed,
    WaveCleared,
    WaveCleared2 = 67
};

struct NxGuildInfo {
    int id_guild = 0;
    Text guild_name;
    int guild_level = 0, current_personnel = 0, max_personnel = 0;
    Text guild_remark;
    int guild_emblem = 0, emblem_color = 0;
    EGuildAcceptType accept_type{};
    int condition_level = 0;  // of the command centre, for those who want to join
    Text name;                // the master's
    int cc_level = 0;         // the master's
    int raid_point = 0;
    int rank = 0;  // below 1: none
    int wave = 0;
    FIELDS(id_guild, guild_name, guild_level, current_personnel, max_personnel, guild_remark, guild_emblem,
           emblem_color, accept_type, condition_level, name, cc_level, raid_point, rank, wave)
};

// A member, somebody who wants to join, or an entry of the guild's log.
struct NxGuildUserInfo {
    int id_user = 0;
    EGuildPosition id_guild_position{};
    int tier = 0, cc_level = 0;
    Text name, national_flag;
    Text dt_skey;          // when she was last here
    // Kept as an int, so comparing it with the scoped enum takes a cast.
    int history_type = 0;  // EGuildHistory
    // The position or wave arrives as text and has to be turned into a number before it is
    // compared with EGuildPosition.
    Text value, dt_history;
    FIELDS(id_user, id_guild_position, tier, cc_level, name, national_flag, dt_skey, history_type, value, dt_history)
};

struct NxGuildAcceptUser {
    Text accept_user_name;
    int id_accept_user = 0, accept_user_lv = 0;
    FIELDS(accept_user_name, id_accept_user, accept_user_lv)
};

struct DoCreateGuildOutput : DefaultMsg {
    Shared<NxGuildInfo> my_guild_info;
    int id_guild = 0;
    FIELDS(my_guild_info, id_guild)
};

struct DoJoinGuildOutput : DefaultMsg {
    Shared<NxGuildInfo> my_guild_info;
    EGuildAcceptType accept_type{};
    FIELDS(my_guild_info, accept_type)
};

struct ReqFindGuildOutput : DefaultMsg {
    List<Shared<NxGuildInfo>> arr_guild;
    FIELDS(arr_guild)
};
// Same contents as a search, so one routine can show both lists.
struct ReqRecommandGuildOutput : ReqFindGuildOutput {};

struct ReqAcceptGuildOutput : DefaultMsg {
    List<Shared<NxGuildAcceptUser>> arr_accept_list;
    FIELDS(arr_accept_list)
};

// `arr_guild` is the one guild, `arr_list` its people.
struct ReqMyGuildInfoOutput : DefaultMsg {
    Shared<NxGuildInfo> arr_guild;
    List<Shared<NxGuildUserInfo>> arr_list;
    FIELDS(arr_guild, arr_list)
};

struct ReqGuildRankingOutput : DefaultMsg {
    List<Shared<NxGuildInfo>> arr_rank;
    Shared<NxGuildInfo> arr_guild;  // the player's own
    FIELDS(arr_rank, arr_guild)
};

// This reply and the four after it have no fields of their own. What the guild looks like
// afterwards has to come from elsewhere, such as ReqMyGuildInfoOutput with the guild and its
// members.
struct DoAcceptGuildOutput : DefaultMsg {};
struct DoWithdrwGuildOutput : DefaultMsg {};
struct DoChangeGuildInfoOutput : DefaultMsg {};
struct DoMandateGuildMasterOutput : DefaultMsg {};
struct DoDeleteGuildUserOutput : DefaultMsg {};

// eComplete is 0, so the status of an NxRaidWave that was never filled reads as a finished wave.
enum class ERaidBattleType { eComplete, eBattling, eLock };

struct NxRaidWave {
    int id_wave = 0, level = 0;
    ERaidBattleType status{};
    int is_reward = 0;  // one waits to be claimed
    FIELDS(id_wave, level, status, is_reward)
};

struct NxRaidBuff {
    // An unscoped enum, so `type` can be compared with it without a cast. It counts from 1 to 8,
    // and the initial 0 is no buff.
    enum Type { kHull = 1, kShield, kDamage, kSize, kResistsPhysical, kResistsEnergy, kResistsMulti, kResistsSingle };
    int type = 0, percent = 0;
    FIELDS(type, percent)
};

// Used twice: for the rewards listed with the selected wave in NxRaidInfo, and for those handed
// out in DoRaidMonsterGetRwdOutput.
struct NxRaidRwd {
    int id_item = 0, num = 0;
    FIELDS(id_item, num)
};

struct NxRaidRank {
    int id_user = 0, level = 0;
    Text name;
    int damaged = 0;  // in percent of the boss
    Text national_flag;
    FIELDS(id_user, level, name, damaged, national_flag)
};

struct NxRaidTicket {
    int tk = 0, tk_max = 0;
    FIELDS(tk, tk_max)
};

struct NxRaidMembers {
    int cnt = 0, cnt_max = 0;
    FIELDS(cnt, cnt_max)
};

// The selected wave and its boss.
struct NxRaidInfo {
    int id_wave = 0, npc_type = 0, level = 0;
    Text name;
    int id_ai_user = 0;
    int hp = 0;  // what is left, in percent
    int raid_point = 0;
    List<Shared<NxRaidBuff>> buff;
    List<Shared<NxRaidRwd>> reward;
    List<Shared<NxRaidRank>> ranks;
    FIELDS(id_wave, npc_type, level, name, id_ai_user, hp, raid_point, buff, reward, ranks)
};

// The waves come as short entries with level and status; the boss, buffs, rewards and ranks come
// only for the selected one. Showing another wave in full therefore needs another reply.
struct ReqRaidOutput : DefaultMsg {
    int current_wave = 0;
    Shared<NxRaidMembers> members;
    List<Shared<NxRaidWave>> arr_waves;
    Shared<NxRaidInfo> arr_select_wave;
    Shared<NxRaidTicket> arr_my_ticket;
    FIELDS(current_wave, members, arr_waves, arr_select_wave, arr_my_ticket)
};

// Brings the boss's parts and interceptors along with its state. DoRaidMonsterBattleCheckOutput
// repeats just is_battle and hp, enough to look again without loading the ship.
struct ReqRaidMonsterOutput : DefaultMsg {
    List<Shared<Parts>> arr_parts;
    List<Shared<ItctYou>> arr_itct;
    int id_painting = 0, is_battle = 0, hp = 0;
    FIELDS(arr_parts, arr_itct, id_painting, is_battle, hp)
};

struct DoRaidMonsterBattleCheckOutput : DefaultMsg {
    int is_battle = 0, hp = 0;
    FIELDS(is_battle, hp)
};

// Holds the skills and interceptors for the fight but not the boss's ship, which is in
// ReqRaidMonsterOutput.
struct DoRaidMonsterOutput : DefaultMsg {
    List<Shared<CSkillParts>> arr_skills;
    Shared<NewItctMe> arr_itct;
    int id_battle = 0;
    int hp = 0;  // of the boss at the start, in percent
    FIELDS(arr_skills, arr_itct, id_battle, hp)
};

// Tells the result only; the rewards come with DoRaidMonsterGetRwdOutput.
struct DoRaidMonsterEndOutput : DefaultMsg {
    int rank = 0, total_damage = 0;
    FIELDS(rank, total_damage)
};

struct DoRaidMonsterGetRwdOutput : DefaultMsg {
    List<Shared<NxRaidRwd>> arr_reward;
    FIELDS(arr_reward)
};

// The statistics of one battle, see CRaidSummaryPartsData.
struct SubReqRaidMonsterBattleDetailOutput {
    Text battle_data;
    FIELDS(battle_data)
};

struct ReqRaidMonsterBattleDetailOutput : DefaultMsg {
    // Two levels share one name: this is the list, and each entry holds a text `battle_data` of
    // its own.
    List<Shared<SubReqRaidMonsterBattleDetailOutput>> battle_data;
    FIELDS(battle_data)
};
