// Battle logs, ships of others, chat and rankings.
#pragma once

#include "shared/Records.h"

// Carries battle logs, the ships of other players, chat lines and rankings as plain records. Ships
// arrive packed as text in ret_parts_data and are unpacked into arrParts, which stays out of
// FIELDS because it is filled on this side. The lists of legendary ships share ShipOfOther and add
// a few figures each. Chat lines also keep a local time stamp, from which their age can be told
// after they have arrived.
struct BattleLog {
    int id_pvp_result = 0, is_win = 0;
    int64_t dt = 0;
    Text user_1_comment, user_2_comment;
    int64_t dt_user_1_com = 0, dt_user_2_com = 0;  // seconds since
    Text user_1_name, user_2_name;
    // Tells which half of the user_1 and user_2 pairs is the player's own. With 2, tier_user_2 and
    // get_medal_user_2 are the player's, and the members with user_1 are the opponent's.
    int my_order = 0;  // which side the player was, 1 or 2
    int is_confirm = 0, is_colony_battle = 0;
    Text colony_data;
    List<Shared<Parts>> arr_colony_parts;
    int tier_user_1 = 0, tier_user_2 = 0, level_user_1 = 0, level_user_2 = 0;
    Text broken_parts_user_1, broken_parts_user_2, broken_itct_user_1, broken_itct_user_2;
    int get_medal_user_1 = 0, get_medal_user_2 = 0, id_you_user = 0, is_dummy_user = 0, id_revenge = 0;
    FIELDS(id_pvp_result, is_win, dt, user_1_comment, user_2_comment, dt_user_1_com, dt_user_2_com, user_1_name,
           user_2_name, my_order, is_confirm, is_colony_battle, colony_data, arr_colony_parts, tier_user_1, tier_user_2,
           level_user_1, level_user_2, broken_parts_user_1, broken_parts_user_2, broken_itct_user_1, broken_itct_user_2,
           get_medal_user_1, get_medal_user_2, id_you_user, is_dummy_user, id_revenge)
};

struct ReqBattleLogOutput : DefaultMsg {
    List<Shared<BattleLog>> arr_battle_log;
    FIELDS(arr_battle_log)
};

// A whole reply about one ship. It repeats the painting and guild members of ShipOfOther and does
// not derive from it, so a new member of that sort has to be added in both places.
struct BattleLogShipOutput : DefaultMsg {
    Text ret_parts_data;
    int id_painting = 0, id_guild = 0, guild_emblem = 0, emblem_color = 0;
    Text guild_name;
    List<Shared<Parts>> arrParts;  // unpacked on receipt
    FIELDS(ret_parts_data, id_painting, id_guild, guild_emblem, emblem_color, guild_name)
};

// Somebody's ship in a list, with its parts packed.
struct ShipOfOther {
    int id_user = 0;
    Text name, ret_parts_data, national_flag;
    int id_painting = 0, is_influencer = 0, id_guild = 0, guild_emblem = 0, emblem_color = 0;
    Text guild_name;
    List<Shared<Parts>> arrParts;  // unpacked on receipt
    FIELDS(id_user, name, ret_parts_data, national_flag, id_painting, is_influencer, id_guild, guild_emblem,
           emblem_color, guild_name)
};

// FIELDS names just the members added here, as in the three types below; the inherited ones stand
// in the list of ShipOfOther. Put a member that all four share into the base and its list.
struct LeaguePvp : ShipOfOther {
    int id_sector = 0, medal = 0, suc_attack = 0, suc_def = 0;
    FIELDS(id_sector, medal, suc_attack, suc_def)
};
struct LegendaryDeath : ShipOfOther {
    int id_dummy = 0, id_sector = 0, level = 0;
    FIELDS(id_dummy, id_sector, level)
};
struct LegendarySlayer : ShipOfOther {
    int id_sector = 0, kill_point = 0;
    FIELDS(id_sector, kill_point)
};
struct LegendaryDiplomacy : ShipOfOther {
    int diplomacy_flag = 0;
    FIELDS(diplomacy_flag)
};

struct ReqLegendaryShipOutput : DefaultMsg {
    List<Shared<LeaguePvp>> arr_league;
    List<Shared<LegendaryDeath>> arr_pvp;
    List<Shared<LegendarySlayer>> arr_slayer;
    List<Shared<LegendaryDiplomacy>> arr_diplomacy;
    FIELDS(arr_league, arr_pvp, arr_slayer, arr_diplomacy)
};

struct NxChat {
    int id_chat = 0, is_system = 0, pvp_flag = 0;
    Text user_name, msg;
    int64_t dt_input = 0;  // the line's age on arrival, when is_pre_data is 1
    int id_user = 0, is_pre_data = 0, language_code = 0;
    int64_t timeGetChat = 0;  // ours: when it was first shown

    // Declaring the constructor below takes away the implicit default one. Without this line no
    // empty chat line could be made first and filled in afterwards.
    NxChat() = default;
    // Makes a line from given values. is_pre_data, language_code and timeGetChat are not among
    // them and stay 0, so dt_input does not count as an age here, and the stamp still has to be
    // set with GetTimeSet.
    NxChat(int id_chat, int is_system, int pvp_flag, const std::string& user_name, const std::string& msg,
           int64_t dt_input, int id_user)
        : id_chat(id_chat),
          is_system(is_system),
          pvp_flag(pvp_flag),
          user_name(user_name),
          msg(msg),
          dt_input(dt_input),
          id_user(id_user) {}
    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    // Unlike the stamp of MyColony, timeGetChat starts at 0 and not at the present time, so it
    // means nothing until this has run.
    void GetTimeSet() { timeGetChat = GetUTCSec(); }
    // How long ago it was written, as the chat shows it.
    std::string GetTime() const;
    FIELDS(id_chat, is_system, pvp_flag, user_name, msg, dt_input, id_user, is_pre_data, language_code)
};

// Has no message base, and neither does SystemMsgOutput, so code that handles replies through
// DefaultMsg cannot take these two.
struct ChatOutput {
    int id_chat_last = 0;
    List<Shared<NxChat>> arr_chat;
    int stay = 0;
    FIELDS(id_chat_last, arr_chat, stay)
};

struct SystemMsgOutput {
    int id_system_msg_last = 0;
    List<Text> arr_msg;
    int server_time = 0;
    FIELDS(id_system_msg_last, arr_msg, server_time)
};

struct NxRank {
    int id_user = 0;
    Text name;
    int medal = 0, level = 0, atk_suc_num = 0, def_suc_num = 0, id_sector = 0;
    Text national_flag;
    int id_painting = 0;
    Text guild_name;
    int guild_emblem = 0, emblem_color = 0, tier = 0;
    FIELDS(id_user, name, medal, level, atk_suc_num, def_suc_num, id_sector, national_flag, id_painting, guild_name,
           guild_emblem, emblem_color, tier)
};

struct RankOutput : DefaultMsg {
    // The player's own standing is separate from arr_rank, so it can be shown even when the list
    // has no row for the player.
    int my_tier = 0, my_medal = 0, my_rank = 0;
    List<Shared<NxRank>> arr_rank;
    FIELDS(my_tier, my_medal, my_rank, arr_rank)
};
