// The rows of the tables about the story, its missions, the league and the rewards.
#pragma once

#include "engine/basics/Fields.h"

// Stored under id_lut_quest. A second row with the same id makes the reading refuse the whole
// table.
struct LUTQuest {
    int id_lut_quest = 0;
    int need_level = 0;
    int need_quest = 0;
    FIELDS(id_lut_quest, need_level, need_quest)
};

// One step of the story: a condition, and what happens when it is met.
struct LUTEvent {
    int id_lut_event = 0;
    // Several events may carry the same quest, since the dictionary is keyed by id_lut_event
    // alone. Reading checks neither that the quest exists nor that event_order is unique within
    // it.
    int id_lut_quest = 0;
    int event_order = 0;
    int condition_type = 0;
    int cv_1 = 0;
    int cv_2 = 0;
    int cv_3 = 0;
    int event_type = 0;
    int ev_1 = 0;
    int ev_2 = 0;
    int ev_3 = 0;
    FIELDS(id_lut_event, id_lut_quest, event_order, condition_type, cv_1, cv_2, cv_3, event_type, ev_1, ev_2, ev_3)
};

struct LUTBlackBox {
    int id_lut_black_box = 0;
    int npc = 0;
    std::string title;
    std::string comment;
    // These four amounts are 64-bit, while the other reward rows here use int. Passing one on as
    // an int would cut off anything above 2,147,483,647.
    int64_t rwd_food_num = 0;
    int64_t rwd_iron_num = 0;
    int64_t rwd_core_num = 0;
    int64_t rwd_uranium_num = 0;
    int rwd_item_id = 0;
    int rwd_item_num = 0;
    FIELDS(id_lut_black_box, npc, title, comment, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num,
           rwd_item_id, rwd_item_num)
};

struct LUTBlackBoxGoal {
    int id_lut_black_box_goal = 0;
    // Not the key: goals are stored under their own id, so one box can have several, and finding
    // them means walking the dictionary.
    int id_lut_black_box = 0;
    std::string goal_txt;
    int black_box_type = 0;
    int bv_1 = 0;
    int bv_2 = 0;
    int bv_3 = 0;
    int need_value = 0;
    FIELDS(id_lut_black_box_goal, id_lut_black_box, goal_txt, black_box_type, bv_1, bv_2, bv_3, need_value)
};

struct LUTRumor {
    int id_lut_rumor = 0;
    std::string title;
    std::string comment;
    // Packs are the keys of dicLUTDialog. Reading doesn't check that the pack exists.
    int id_dialog_pack = 0;
    FIELDS(id_lut_rumor, title, comment, id_dialog_pack)
};

// One line of a dialogue. The lines of a pack are spoken in the order of the table.
struct LUTDialog {
    // Not used as a key when the table is read, so repeated ids pass unnoticed. Rows are gathered
    // by id_dialog_pack: rows of packs 5, 7 and 5 give pack 5 the first and third row, in that
    // order.
    int id_lut_dialog = 0;
    int id_dialog_pack = 0;
    int location = 0;
    int npc = 0;
    std::string dialog_text;
    int id_pic = 0;
    int emotion = 0;
    FIELDS(id_lut_dialog, id_dialog_pack, location, npc, dialog_text, id_pic, emotion)
};

// A notice card.
struct LUTModal {
    int id_lut_modal = 0;
    std::string title;
    std::string msg;
    int move_location = 0;
    int id_bg = 0;
    FIELDS(id_lut_modal, title, msg, move_location, id_bg)
};

// A wanted ship.
struct LUTArrest {
    // The dictionary's key, and the only field here that must be unique for the table to be
    // accepted.
    int id_lut_arrest = 0;
    int id_named = 0;
    int id_lut_sector = 0;
    int id_lut_black_box = 0;
    std::string str_name;
    int id_lut_dialog = 0;
    FIELDS(id_lut_arrest, id_named, id_lut_sector, id_lut_black_box, str_name, id_lut_dialog)
};

struct LUTArrestAccRwd {
    int id_lut_arrest_acc_rwd = 0;
    // Two rows may hold the same acc_num, as only the id above is checked for duplicates.
    int acc_num = 0;
    int rwd_id_lut_item = 0;
    int rwd_item_num = 0;
    int rwd_food_num = 0;
    int rwd_iron_num = 0;
    int rwd_core_num = 0;
    int rwd_uranium_num = 0;
    FIELDS(id_lut_arrest_acc_rwd, acc_num, rwd_id_lut_item, rwd_item_num, rwd_food_num, rwd_iron_num, rwd_core_num,
           rwd_uranium_num)
};

// A tier of the league.
struct LUTRank {
    int id_lut_rank = 0;
    // The key of dicLUTRank is this field, not id_lut_rank. Two rows of one tier refuse the table,
    // while a repeated id_lut_rank goes unnoticed.
    int lut_tier = 0;
    int tier_up_medal = 0;
    int tier_down_medal = 0;
    int bonus_food = 0;
    int bonus_iron = 0;
    int bonus_core_per = 0;
    FIELDS(id_lut_rank, lut_tier, tier_up_medal, tier_down_medal, bonus_food, bonus_iron, bonus_core_per)
};

// Stored under the pair of lut_tier and rank. Rank 1 may appear in tier 2 and again in tier 3, but
// twice in tier 2 refuses the table.
struct LUTRankRwd {
    int id_lut_rank_rwd = 0;
    int lut_tier = 0;
    int rank = 0;
    int rwd_uranium_num = 0;
    FIELDS(id_lut_rank_rwd, lut_tier, rank, rwd_uranium_num)
};

struct LUTAttendNewbie {
    int id_lut_attend_newbie = 0;
    // Not the key: looking up 3 in dicLUTAttendNewbie finds the row whose id is 3, whatever its
    // day.
    int day = 0;
    int rwd_food_num = 0;
    int rwd_iron_num = 0;
    int rwd_core_num = 0;
    int rwd_uranium_num = 0;
    int rwd_item_id = 0;
    int rwd_item_num = 0;
    FIELDS(id_lut_attend_newbie, day, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num, rwd_item_id,
           rwd_item_num)
};

struct LUTAttendMonthly {
    int id_lut_attend_monthly = 0;
    int day = 0;
    int rwd_food_num = 0;
    int rwd_iron_num = 0;
    int rwd_core_num = 0;
    int rwd_uranium_num = 0;
    int rwd_item_id = 0;
    int rwd_item_num = 0;
    // A record of nine fields, one short of the ten listed below, is refused by Complete in
    // TableReading.cpp.
    int acc_item_id = 0;
    int acc_item_num = 0;
    FIELDS(id_lut_attend_monthly, day, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num, rwd_item_id,
           rwd_item_num, acc_item_id, acc_item_num)
};

struct LUTLevelup {
    int id_lut_levelup = 0;
    // Rows are stored by id_lut_levelup, so finding the reward of a level by this field means
    // walking the table.
    int level = 0;
    int rwd_food_num = 0;
    int rwd_iron_num = 0;
    int rwd_core_num = 0;
    int rwd_uranium_num = 0;
    int rwd_item_id = 0;
    int rwd_item_num = 0;
    FIELDS(id_lut_levelup, level, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num, rwd_item_id, rwd_item_num)
};

// A reward for time spent in the game, counted in seconds over all sessions.
struct LUTStay {
    int id_lut_stay = 0;
    // Neither the order nor the uniqueness of these times is checked on reading; the key is
    // id_lut_stay.
    int stay_time = 0;
    int rwd_food_num = 0;
    int rwd_iron_num = 0;
    int rwd_core_num = 0;
    int rwd_uranium_num = 0;
    int rwd_item_id = 0;
    int rwd_item_num = 0;
    FIELDS(id_lut_stay, stay_time, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num, rwd_item_id, rwd_item_num)
};

struct LUTAd {
    int id_lut_ad = 0;
    int rwd_food_num = 0;
    int rwd_iron_num = 0;
    int rwd_core_num = 0;
    int rwd_uranium_num = 0;
    int rwd_item_id = 0;
    int rwd_item_num = 0;
    // Unlike the monthly attendance rows, these get no check of their field count in Complete.
    int acc_item_id = 0;
    int acc_item_num = 0;
    FIELDS(id_lut_ad, rwd_food_num, rwd_iron_num, rwd_core_num, rwd_uranium_num, rwd_item_id, rwd_item_num, acc_item_id,
           acc_item_num)
};
