// The rows of the tables about ship parts. A kind of part has one row in LUTParts and, for each level, one row in the
// one table of its family. What a row's upgrade costs buy is the step to that row's level; at level 1, the building.
#pragma once

#include "engine/basics/Fields.h"

// What all levels of a kind of part share.
struct LUTParts {
    int id_lut_parts = 0;
    int kind_parts = 0;
    std::string name;
    int population_parts = 0;  // how much of the ship's part population one such part takes
    int grade = 0;
    std::string desc;
    int is_open = 0;  // 0 keeps the kind out of the shop
    FIELDS(id_lut_parts, kind_parts, name, population_parts, grade, desc, is_open)
};

// Weapons, shields and everything else that stands on a ship without a family of its own.
struct LUTAtkParts {
    int id_lut_atk_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    float atk_speed = 0;  // seconds between two attacks
    int atk_target = 0;
    int atk_first_target = 0;
    int missile_kind = 0;
    int missile_level = 0;
    int missile_num = 0;
    int shield_range = 0;
    int shield_point = 0;
    int shield_speed = 0;
    int shield_keep_sec = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;  // 0: no blueprints needed
    int cc_level_limit = 0;
    FIELDS(id_lut_atk_parts, kind_parts, name, level, hp, atk_speed, atk_target, atk_first_target, missile_kind,
           missile_level, missile_num, shield_range, shield_point, shield_speed, shield_keep_sec, upgrade_sec,
           upgrade_food, upgrade_iron, upgrade_core, upgrade_uranium, upgrade_bp_set, cc_level_limit)
};

// Command centres: how large a ship may grow and how much it can store.
struct LUTCCParts {
    int id_lut_cc_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int max_population_parts = 0;
    int max_food_num = 0;
    int max_iron_num = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    FIELDS(id_lut_cc_parts, kind_parts, name, level, hp, max_population_parts, max_food_num, max_iron_num, upgrade_sec,
           upgrade_food, upgrade_iron, upgrade_core, upgrade_uranium, upgrade_bp_set, cc_level_limit)
};

// Where interceptors are built.
struct LUTItctPdParts {
    int id_lut_itct_pd_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int itct_pd_acc = 0;
    int itct_pd_num = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    FIELDS(id_lut_itct_pd_parts, kind_parts, name, level, hp, itct_pd_acc, itct_pd_num, upgrade_sec, upgrade_food,
           upgrade_iron, upgrade_core, upgrade_uranium, upgrade_bp_set, cc_level_limit)
};

// Hangars.
struct LUTItctStrgParts {
    int id_lut_itct_strg_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int max_population_itct = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    FIELDS(id_lut_itct_strg_parts, kind_parts, name, level, hp, max_population_itct, upgrade_sec, upgrade_food,
           upgrade_iron, upgrade_core, upgrade_uranium, upgrade_bp_set, cc_level_limit)
};

// Studies: each lets the ship build one kind of interceptor, at the price given here.
struct LUTItctStudyParts {
    int id_lut_itct_study_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int itct_food = 0;
    int itct_iron = 0;
    int itct_core = 0;
    int itct_uranium = 0;
    int itct_pd_sec = 0;
    int itct_pd_type = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    FIELDS(id_lut_itct_study_parts, kind_parts, name, level, hp, itct_food, itct_iron, itct_core, itct_uranium,
           itct_pd_sec, itct_pd_type, upgrade_sec, upgrade_food, upgrade_iron, upgrade_core, upgrade_uranium,
           upgrade_bp_set, cc_level_limit)
};

enum class EPdType { food = 1, iron, core, uranium };

// Parts that produce a resource: `pd_num` of it in every `pd_sec` seconds.
struct LUTPdParts {
    int id_lut_pd_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int pd_sec = 0;
    int pd_num = 0;
    int pd_type = 0;  // EPdType
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    FIELDS(id_lut_pd_parts, kind_parts, name, level, hp, pd_sec, pd_num, pd_type, upgrade_sec, upgrade_food,
           upgrade_iron, upgrade_core, upgrade_uranium, upgrade_bp_set, cc_level_limit)
};

// Parts that the player fires by hand, and what charging them again takes.
struct LUTSkillParts {
    int id_lut_skill_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int delay_time = 0;
    int skill_value_1 = 0;
    int skill_value_2 = 0;
    int skill_value_3 = 0;
    int missile_kind = 0;
    int missile_level = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    int skill_charge_time = 0;
    int skill_charge_food = 0;
    int skill_charge_iron = 0;
    int skill_charge_num = 0;
    FIELDS(id_lut_skill_parts, kind_parts, name, level, hp, delay_time, skill_value_1, skill_value_2, skill_value_3,
           missile_kind, missile_level, upgrade_sec, upgrade_food, upgrade_iron, upgrade_core, upgrade_uranium,
           upgrade_bp_set, cc_level_limit, skill_charge_time, skill_charge_food, skill_charge_iron, skill_charge_num)
};

struct LUTGuildParts {
    int id_lut_guild_parts = 0;
    int kind_parts = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;
    int parts_point = 0;
    FIELDS(id_lut_guild_parts, kind_parts, name, level, hp, upgrade_sec, upgrade_food, upgrade_iron, upgrade_core,
           upgrade_uranium, upgrade_bp_set, cc_level_limit, parts_point)
};

// The construction ship, which builds and repairs all other parts.
struct LUTSPT {
    int id_lut_spt = 0;
    int max_build_num = 0;
    int max_repair_num = 0;
    int level = 0;
    int upgrade_sec = 0;
    int upgrade_food = 0;
    int upgrade_iron = 0;
    int upgrade_core = 0;
    int upgrade_uranium = 0;
    int cc_level_limit = 0;
    FIELDS(id_lut_spt, max_build_num, max_repair_num, level, upgrade_sec, upgrade_food, upgrade_iron, upgrade_core,
           upgrade_uranium, cc_level_limit)
};

// How many parts of a kind a player may own at a level of the command centre.
struct PartsNumLimit {
    int id = 0;
    int cc_level = 0;
    int kind_parts = 0;
    int num = 0;
    FIELDS(id, cc_level, kind_parts, num)
};
