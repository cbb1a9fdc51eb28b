// What the server says about the player as a whole: logging in, the basic record, the home screen.
#pragma once

#include "shared/Records.h"

struct ReqServerVersion : DefaultMsg {
    int version = 0;
    FIELDS(version)
};

struct ReqCheckVersionAndLut : DefaultMsg {
    Text md5_change_idx;  // the tables that changed, by number, joined by "_"
    FIELDS(md5_change_idx)
};

// No script answers with these two at present.
struct ReqCheckLutOutput : DefaultMsg {};
struct ReqCheckVersionOutput : DefaultMsg {};

// Shows whether letters beyond ASCII survive the way from the server.
struct ZIzedOutput : DefaultMsg {
    Text user_name;
    FIELDS(user_name)
};

// A text that came after the game was built, in the order of the language files.
struct CAddTranslate {
    Text key;
    List<Text> value;
    FIELDS(key, value)
};

struct ReqTranslateOutput : DefaultMsg {
    int version = 0;
    List<Shared<CAddTranslate>> arr_translate;
    FIELDS(version, arr_translate)
};

struct ReqLoginOutput : DefaultMsg {
    Text skey;
    int id_user = 0;
    Text user_name;
    int login_type = 0;
    Text login_id, image_url;
    FIELDS(skey, id_user, user_name, login_type, login_id, image_url)
};

struct ReqPartsOutput : DefaultMsg {
    List<Shared<Parts>> arr_parts;
    FIELDS(arr_parts)
};

// What opens a slot for making equipment.
struct NxEquipSlotUnLock {
    int id_slot_num = 0, need_lv = 0, need_uranium = 0;
    FIELDS(id_slot_num, need_lv, need_uranium)
};

// The player's stocks, limits and prices.
struct NxBasic {
    int id_painting = 0;
    int64_t food_num = 0, iron_num = 0, core_num = 0, uranium_num = 0;
    int id_sector = 0;
    int cargo_max_population = 0;
    List<Shared<MyItem>> arr_item;
    int spt_level = 0;  // of the construction ship
    int ad_count = 0, ad_count_max = 0;
    int battle_end_time = 0;
    int inven_num = 0;
    int is_push_on = 0;
    int event_value = 0, id_event = 0;
    Text event_start_date, event_end_date;
    int cc_max_level = 0;
    Text national_flag, cc_color;
    int is_influencer = 0;
    List<Shared<NxEquipSlotUnLock>> arr_equip_slot_unlock;
    int id_formation = 0;
    int worldquest_time = 0, specialshop_time = 0;  // seconds left
    int change_color_uranium = 0, change_flag_uranium = 0, change_collector_uranium = 0;
    int hide_revenge_time = 0;
    int current_formation = 0, max_index_formation = 0;
    int max_tron_itct = 0;
    int world_quest_sector = 0;
    int dt_reset = 0;  // seconds until the season ends
    int creation_guild_uranium = 0, max_guild_personnel = 0, max_guild_imit_remark = 0, max_inven_count = 0;
    List<int> rwd_rank_guild, formation_uranium;
    // Ours
    int eventday = 0;
    int64_t timeGet = GetUTCSec();
    int adDay = GetUTCDay();  // to which ad_count belongs: at first the day of the reply
    bool is_changed_flag = false;

    // Counts items of the day's event.
    void AddEventValue(int count);
    void GetTimeSet() { timeGet = GetUTCSec(); }
    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    static int GetUTCDay() { return static_cast<int>(GetUTCSec() / 86'400); }
    int64_t GetRemineTime() const;
    FIELDS(id_painting, food_num, iron_num, core_num, uranium_num, id_sector, cargo_max_population, arr_item, spt_level,
           ad_count, ad_count_max, battle_end_time, inven_num, is_push_on, event_value, id_event, event_start_date,
           event_end_date, cc_max_level, national_flag, cc_color, is_influencer, arr_equip_slot_unlock, id_formation,
           worldquest_time, specialshop_time, change_color_uranium, change_flag_uranium, change_collector_uranium,
           hide_revenge_time, current_formation, max_index_formation, max_tron_itct, world_quest_sector, dt_reset,
           creation_guild_uranium, max_guild_personnel, max_guild_imit_remark, max_inven_count, rwd_rank_guild,
           formation_uranium)
};

// Which entries the home screen shows, and how the player stands among others.
struct NxHomeData {
    int is_menu_interceptor = 0, is_menu_cargo = 0, is_menu_collection = 0, my_colony_num = 0, is_menu_wanted = 0;
    int is_menu_black_inner = 0, is_cargo_ad = 0, is_able_universe_enter = 0, is_medal_pvp_able_me = 0, slayer_flag = 0;
    int pvp_rank = 0, is_menu_black = 0, pvp_flag = 0;
    int tutorial_step = 0;  // -1: over
    int dt_damage = 0, is_menu_construction = 0, is_menu_equip = 0, is_menu_guild = 0;
    int64_t dt_server_maintenance = 0;
    FIELDS(is_menu_interceptor, is_menu_cargo, is_menu_collection, my_colony_num, is_menu_wanted, is_menu_black_inner,
           is_cargo_ad, is_able_universe_enter, is_medal_pvp_able_me, slayer_flag, pvp_rank, is_menu_black, pvp_flag,
           tutorial_step, dt_damage, is_menu_construction, is_menu_equip, is_menu_guild, dt_server_maintenance)
};

struct ReqBasicOutput : DefaultMsg {
    Shared<NxBasic> arr_basic;
    List<Shared<PdItct>> arr_pd_itct, arr_pd_itct_queue;
    Shared<StrgItct> arr_itct;
    FIELDS(arr_basic, arr_pd_itct, arr_pd_itct_queue, arr_itct)
};

// The story's state, which many replies carry packed. A reply names the three texts among its own fields.
struct StoryLists {
    Text ret_event, ret_black_box, ret_quest_modal;
    // Unpacked on receipt
    List<Shared<NxEvent>> arrEvent;
    List<Shared<BlackBox>> arrBlackBox;
    List<Shared<QuestModal>> arrQuestModal;

    void Unpack();
};

struct ReqHomeOneOutput : DefaultMsg, StoryLists {
    Shared<NxHomeData> arr_home;
    FIELDS(ret_event, ret_black_box, ret_quest_modal, arr_home)
};

// A colony's goods that wait to be collected.
struct ColonyMail {
    int id_mail = 0;
    Text name;
    int type = 0, strg_num = 0;
    FIELDS(id_mail, name, type, strg_num)
};

// A notice of the server in the drawer.
struct ServerModal {
    int id_modal_server = 0;
    Text title, msg;
    int move_location = 0;
    int64_t dt_show_end = 0;
    int modal_type = 0, npc_type_1 = 0, npc_type_2 = 0, id_bg = 0;
    int64_t timeGetModal = GetUTCSec();  // ours

    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    void GetTimeSet() { timeGetModal = GetUTCSec(); }
    int64_t GetModalRemainTime() const { return std::max<int64_t>(0, dt_show_end - (GetUTCSec() - timeGetModal)); }
    FIELDS(id_modal_server, title, msg, move_location, dt_show_end, modal_type, npc_type_1, npc_type_2, id_bg)
};

// The attacks on the player's ship, and on her colonies, since she was last here.
struct CBattleHistory {
    int pvp_num = 0, medal = 0;
    FIELDS(pvp_num, medal)
};

struct CColonyBattleHistory {
    int type = 0, is_lose = 0;
    FIELDS(type, is_lose)
};

struct ReqSubHomeOutput : DefaultMsg {
    int is_black_box_complete_notice = 0, is_colony_have = 0, uranium_colony_have_num = 0;
    Text ret_colony_mail, ret_home_notice, ret_server_modal;
    int my_tier = 0, medal = 0, my_rank = 0;
    int id_guild = 0, id_guild_position = 0, guild_emblem = 0, emblem_color = 0;
    Text guild_name;
    int is_raid_reward = 0;
    Shared<CBattleHistory> pvp_battle_history;
    Shared<CColonyBattleHistory> colony_battle_history;
    // Unpacked on receipt
    List<Shared<ColonyMail>> arrColonyMail;
    Shared<HomeNotice> homeNotice;
    List<Shared<ServerModal>> arrServerModal;
    FIELDS(is_black_box_complete_notice, is_colony_have, uranium_colony_have_num, ret_colony_mail, ret_home_notice,
           ret_server_modal, my_tier, medal, my_rank, id_guild, id_guild_position, guild_emblem, emblem_color,
           guild_name, is_raid_reward, pvp_battle_history, colony_battle_history)
};

struct DoTutorialStepOutput : DefaultMsg, StoryLists {
    Text ret_home_notice;
    Shared<HomeNotice> homeNotice;
    FIELDS(ret_event, ret_quest_modal, ret_black_box, ret_home_notice)
};

struct DoChangePaointingOutput : DefaultMsg {
    int64_t uranium_num = 0;
    FIELDS(uranium_num)
};

struct WorldQuestEntry {
    int id = 0;
    Text name;
    FIELDS(id, name)
};

struct GetSupportOutput : DefaultMsg {
    int wq_id = 0, have_value = 0, need_value = 0, worldquest_time = 0;
    List<Shared<WorldQuestEntry>> arrWQ;
    FIELDS(wq_id, have_value, need_value, worldquest_time, arrWQ)
};
