// All that the tables say about one kind of part at one level.
#pragma once

#include "shared/tables/ItemRecords.h"

class StaticTables;

// Holds the values of the kind and those of the one family that the kind belongs to; all others stay 0.
struct GeneralLUTParts {
    int id_lut_parts = 0;
    int kind_parts = 0;
    std::string name;
    std::string desc;
    int population_parts = 0;
    int grade = 0;

    int id_lut_atk_parts = 0;  // also the row id of a guild part
    int level = 0;
    int hp = 0;
    float atk_speed = 0;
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
    int upgrade_bp_set = 0;
    int cc_level_limit = 0;

    int id_lut_cc_parts = 0;
    int max_population_parts = 0;
    int max_food_num = 0;
    int max_iron_num = 0;

    int id_lut_itct_pd_parts = 0;
    int itct_pd_acc = 0;
    int itct_pd_num = 0;

    int id_lut_itct_strg_parts = 0;
    int max_population_itct = 0;

    int id_lut_itct_study_parts = 0;
    int itct_food = 0;
    int itct_iron = 0;
    int itct_core = 0;
    int itct_uranium = 0;
    int itct_pd_type = 0;
    int itct_pd_sec = 0;

    int id_lut_pd_parts = 0;
    int pd_sec = 0;
    int pd_num = 0;
    int pd_type = 0;

    int id_lut_skill_parts = 0;
    int delay_time = 0;
    int skill_value_1 = 0;
    int skill_value_2 = 0;
    int skill_value_3 = 0;
    int skill_charge_time = 0;
    int skill_charge_food = 0;
    int skill_charge_iron = 0;
    int skill_charge_num = 0;

    int parts_point = 0;

    Shared<LUTMissile> lutMissile;  // empty until SetLutMissile

    // Looks up the missile that the part fires; none when the table lacks it.
    void SetLutMissile(const StaticTables& tables);
};
