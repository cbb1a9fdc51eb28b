// Targets as they are looked at, the opening data of battles, and what battles bring.
#pragma once

#include "shared/SectorObject.h"
#include "shared/replies/PlayerReplies.h"

// Interceptors by kind, each with the level of its lab.
struct NewItctYou {
    // The kind is part of the field name, so a further kind needs a new pair here and in FIELDS. A
    // kind that is absent reads as 0 craft at level 0.
    int itct_num_401 = 0, itct_level_401 = 0, itct_num_402 = 0, itct_level_402 = 0, itct_num_403 = 0,
        itct_level_403 = 0;
    FIELDS(itct_num_401, itct_level_401, itct_num_402, itct_level_402, itct_num_403, itct_level_403)
};
// Adds no fields. It is a type of its own so that the player's craft and the opponent's can't be
// swapped by mistake where both stand in one answer.
struct NewItctMe : NewItctYou {};

struct ItctYou {
    // Here the kind is a value, not part of a field name, so a list of these can hold any number
    // of kinds. Code that reads NewItctYou can't read this form.
    int itct_type = 0, itct_num = 0, itct_level = 0;
    FIELDS(itct_type, itct_num, itct_level)
};

struct Rewards {
    int add_food_num = 0, add_iron_num = 0, add_bonus_food_num = 0, add_bonus_iron_num = 0;
    FIELDS(add_food_num, add_iron_num, add_bonus_food_num, add_bonus_iron_num)
};

// How far a skill part is charged.
struct CSkillParts {
    int kind_parts = 0, dt_skill_charge_end = 0;
    FIELDS(kind_parts, dt_skill_charge_end)
};

// A target whose shield counts down from the moment it arrived.
struct ShieldedTarget : DefaultMsg {
    // What was left of the shield on arrival, not a point in time. It is never counted down
    // itself; GetShieldTime works out the rest.
    int64_t dt_shield = 0;
    // Taken anew for each object as it is constructed. It is left out of FIELDS because it belongs
    // to our clock and not to the message.
    int64_t timeGetObject = GetUTCSec();  // ours
    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    // Starts the countdown again from the present dt_shield. If dt_shield is replaced in an object
    // that already exists, call this too, or the time since the old arrival is taken off the new
    // value.
    void GetTimeSet() { timeGetObject = GetUTCSec(); }
    // With dt_shield at 600 and 45 seconds gone, this gives 555. It isn't held at zero: after 700
    // seconds it gives -100, so test for "greater than 0" and not for "not 0".
    int64_t GetShieldTime() const { return dt_shield - (GetUTCSec() - timeGetObject); }
    FIELDS(dt_shield)
};

struct ReqPvPOutput : ShieldedTarget {
    List<Shared<Parts>> arr_parts;
    int object_level = 0;
    Text object_name;
    int need_food = 0;
    // One object with all three kinds in spite of its prefix, while ReqPvPDummyOutput has a list
    // under the same name. Code for one doesn't fit the other.
    Shared<NewItctYou> arr_itct;
    int you_tier = 0, win_get_medal = 0, lose_get_medal = 0, is_medal_pvp = 0, id_painting = 0, is_influencer = 0;
    Shared<Rewards> rewards;
    int id_guild = 0, guild_emblem = 0, emblem_color = 0;
    Text guild_name;
    FIELDS(arr_parts, object_level, object_name, need_food, arr_itct, you_tier, win_get_medal, lose_get_medal,
           is_medal_pvp, id_painting, is_influencer, rewards, id_guild, guild_emblem, emblem_color, guild_name)
};

struct ReqPvPDummyOutput : ShieldedTarget {
    List<Shared<Parts>> arr_parts;
    int object_level = 0;
    Text object_name;
    int need_food = 0;
    List<Shared<ItctYou>> arr_itct;
    int you_tier = 0, win_get_medal = 0, lose_get_medal = 0, is_medal_pvp = 0;
    Shared<Rewards> rewards;
    FIELDS(arr_parts, object_level, object_name, need_food, arr_itct, you_tier, win_get_medal, lose_get_medal,
           is_medal_pvp, rewards)
};

struct ReqColonyOutput : ShieldedTarget {
    int id_colony = 0;
    Text colony_name;
    int colony_type = 0;  // 1 food, 2 iron, 3 uranium
    int colony_level = 0, pd_sec = 0, pd_num = 0, strg_num = 0, id_have_user = 0;
    Text have_user_name;
    // GetShieldTime works on dt_shield alone; this value stays as it arrived.
    int64_t dt_pd_end = 0;
    List<Shared<Parts>> arr_parts;
    Shared<NewItctYou> arr_colony_itct;
    int need_food = 0, you_tier = 0;
    FIELDS(id_colony, colony_name, colony_type, colony_level, pd_sec, pd_num, strg_num, id_have_user, have_user_name,
           dt_pd_end, arr_parts, arr_colony_itct, need_food, you_tier)
};

// Stands on DefaultMsg directly, so unlike the player and colony targets it has no shield to wait
// for.
struct ReqNPCOutput : DefaultMsg {
    List<Shared<Parts>> arr_parts;
    int object_level = 0;
    Text object_name;
    int npc_type = 0, sub_type = 0, need_food = 0;
    List<Shared<ItctYou>> arr_itct;
    Shared<Rewards> rewards;
    int pvp_flag = 0, id_painting = 0;
    FIELDS(arr_parts, object_level, object_name, npc_type, sub_type, need_food, arr_itct, rewards, pvp_flag,
           id_painting)
};

struct ReqMonsterOutput : DefaultMsg {
    List<Shared<Parts>> arr_parts;
    int object_level = 0;
    Text object_name;
    int sub_type = 0, need_food = 0, pvp_flag = 0;
    List<Shared<ItctYou>> arr_itct;
    Shared<Rewards> rewards;
    FIELDS(arr_parts, object_level, object_name, sub_type, need_food, pvp_flag, arr_itct, rewards)
};

struct ReqMonsterArenaOutput : DefaultMsg {
    // Each entry is a whole monster answer with its own parts, level, craft and rewards.
    List<Shared<ReqMonsterOutput>> arr_monster;
    FIELDS(arr_monster)
};

struct DoPvPOutput : DefaultMsg {
    int id_pvp_start = 0;
    List<Shared<CSkillParts>> arr_skills, arr_opponent_skills;
    Shared<NewItctMe> arr_itct_me;
    Shared<NewItctYou> arr_itct_you;
    FIELDS(id_pvp_start, arr_skills, arr_opponent_skills, arr_itct_me, arr_itct_you)
};

struct DoPvPRevengeOutput : DefaultMsg {
    int id_pvp_start = 0;
    Shared<NewItctMe> arr_itct_me;
    Shared<NewItctYou> arr_itct_you;
    Shared<SectorObject> sector_object;
    List<Shared<CSkillParts>> arr_skills, arr_opponent_skills;
    FIELDS(id_pvp_start, arr_itct_me, arr_itct_you, sector_object, arr_skills, arr_opponent_skills)
};

// The two sides differ in form: the player's craft come as fixed fields, the opponent's as a list.
struct DoNpcOutput : DefaultMsg {
    Shared<NewItctMe> arr_itct_me;
    List<Shared<ItctYou>> arr_itct_you;
    FIELDS(arr_itct_me, arr_itct_you)
};
struct DoMonsterOutput : DoNpcOutput {};
// Still one list of opposing craft for the whole answer, not one for each monster of the arena.
struct DoMonsterArenaOutput : DoNpcOutput {};

struct DoPvPDummyOutput : DoNpcOutput {
    int id_pvp_start = 0;
    // Names only what this type adds; the craft of both sides are listed in DoNpcOutput.
    FIELDS(id_pvp_start)
};

struct DoColonyOutput : DefaultMsg {
    Shared<NewItctMe> arr_itct_me;
    Shared<NewItctYou> arr_itct_you;
    FIELDS(arr_itct_me, arr_itct_you)
};

struct DoNamedPowerBattleOutput : DoNpcOutput {
    int ai_type = 0;  // 1 a ship, 2 a monster
    int npc_type = 0, pvp_flag = 0;
    // The opponent's parts come with the start of the battle here, which the other answers built
    // on DoNpcOutput don't do.
    List<Shared<Parts>> arr_parts;
    FIELDS(ai_type, npc_type, pvp_flag, arr_parts)
};

struct ResultPvpOutput : DefaultMsg {
    // Don't add the bonus fields below to these: 1200 food with a bonus of 200 means 1000 without
    // it, not 1400 in all.
    int64_t add_food_num = 0, add_iron_num = 0, add_core_num = 0;  // the bonus included
    List<Shared<MyItem>> arr_get_item;
    float broken_per = 0;
    int add_medal = 0, add_bonus_food_num = 0, add_bonus_iron_num = 0, is_medal_pvp = 0;
    List<Shared<SectorObject>> user_object;
    FIELDS(add_food_num, add_iron_num, add_core_num, arr_get_item, broken_per, add_medal, add_bonus_food_num,
           add_bonus_iron_num, is_medal_pvp, user_object)
};

struct NewResultPvpOutput : ResultPvpOutput {
    List<Shared<SectorObject>> npc_object, mob_object;
    FIELDS(npc_object, mob_object)
};

// What happened to the ship while the player was away.
struct PvpResult {
    int pvp_battle_count = 0, pvp_battle_get_medal = 0, colony_battle_count = 0, tier = 0, medal = 0;
    FIELDS(pvp_battle_count, pvp_battle_get_medal, colony_battle_count, tier, medal)
};

struct ReqBattleEndCheckOutput : DefaultMsg {
    int battle_end_time = 0;
    // Packed as text inside the message; the readable forms are arrParts and pvpResult below.
    Text ret_parts_data, ret_pvp_result;
    List<Shared<PdItct>> arr_pd_itct;
    List<Shared<StrgItct>> arr_itct;
    // Unpacked on receipt
    List<Shared<Parts>> arrParts;
    Shared<PvpResult> pvpResult;
    // arrParts and pvpResult are left out since they don't travel under these names. Until the
    // texts are unpacked they hold nothing of the answer.
    FIELDS(battle_end_time, ret_parts_data, ret_pvp_result, arr_pd_itct, arr_itct)
};
