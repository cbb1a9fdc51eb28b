// The rows of the tables about interceptors, missiles, items and shops. Prices name a resource by number:
// 1 food, 2 iron, 3 core, 4 uranium, 5 medal.
#pragma once

#include <array>

#include "engine/basics/Fields.h"

struct ItemCount {
    int id_lut_item = 0, count = 0;
};

struct LUTItct {
    int id_lut_itct = 0;
    int kind_itct = 0;
    std::string name;
    int level = 0;
    int hp = 0;
    int population_itct = 0;  // how much room one craft takes in the hangar
    int atk_speed = 0;        // tenths of a second between two attacks
    int atk_target = 0;
    int atk_first_target = 0;
    int atk_range = 0;
    int atk_degree = 0;
    int move_speed = 0;
    int is_adventure = 0;
    int missile_kind = 0;
    int missile_level = 0;
    FIELDS(id_lut_itct, kind_itct, name, level, hp, population_itct, atk_speed, atk_target, atk_first_target, atk_range,
           atk_degree, move_speed, is_adventure, missile_kind, missile_level)
};

// Missiles and beams: what a weapon, a craft or a skill sends out.
struct LUTMissile {
    int id_lut_missile = 0;
    int kind_missile = 0;
    std::string name;
    int level = 0;
    float speed = 0;
    int atk_dmg = 0;
    int range = 0;
    float range_type = 0;
    int targeting_type = 0;
    int is_pass = 0;
    int is_sec_dmg = 0;
    int chain_count = 0;
    float laser_keep_sec = 0;
    float draw_speed = 0;
    float time_md = 0;
    int min_dmg = 0;
    float tick_time = 0;  // seconds between two hits of a lasting attack
    int type = 0;         // 1 solid, 2 energy
    FIELDS(id_lut_missile, kind_missile, name, level, speed, atk_dmg, range, range_type, targeting_type, is_pass,
           is_sec_dmg, chain_count, laser_keep_sec, draw_speed, time_md, min_dmg, tick_time, type)
};

enum class EItemType { equipment = 1, material, other };

struct LUTItem {
    int id_lut_item = 0;
    std::string name;
    std::string desc;
    int item_type = 0;  // EItemType
    int item_grade = 0;
    int buy_res_type = 0;
    int buy_cost = 0;
    int sell_res_type = 0;
    int sell_cost = 0;
    int is_bp = 0;
    FIELDS(id_lut_item, name, desc, item_type, item_grade, buy_res_type, buy_cost, sell_res_type, sell_cost, is_bp)
};

// The blueprints that one building step uses up.
struct LUTBpSet {
    int id_lut_bp_set = 0;
    int id_lut_item_1 = 0;
    int item_num_1 = 0;
    int id_lut_item_2 = 0;
    int item_num_2 = 0;
    int id_lut_item_3 = 0;
    int item_num_3 = 0;
    int id_lut_item_4 = 0;
    int item_num_4 = 0;
    int id_lut_item_5 = 0;
    int item_num_5 = 0;
    int id_lut_item_6 = 0;
    int item_num_6 = 0;
    // Unused places have no item.
    std::array<ItemCount, 6> Items() const {
        return {{{id_lut_item_1, item_num_1},
                 {id_lut_item_2, item_num_2},
                 {id_lut_item_3, item_num_3},
                 {id_lut_item_4, item_num_4},
                 {id_lut_item_5, item_num_5},
                 {id_lut_item_6, item_num_6}}};
    }
    FIELDS(id_lut_bp_set, id_lut_item_1, item_num_1, id_lut_item_2, item_num_2, id_lut_item_3, item_num_3,
           id_lut_item_4, item_num_4, id_lut_item_5, item_num_5, id_lut_item_6, item_num_6)
};

// A pack of the resource shop. The shop's own reply uses the same record and adds the percentage.
struct LUTResShop {
    int id_lut_res_shop = 0;
    int res_type = 0;
    int num = 0;
    int price = 0;
    int per = 0;
    FIELDS(id_lut_res_shop, res_type, num, price, per)
};

// A recipe: up to four materials make one item.
struct LUTItemMix {
    int id_lut_item_mix = 0;
    int id_lut_item = 0;
    int id_lut_item_mat_1 = 0;
    int mat_1_num = 0;
    int id_lut_item_mat_2 = 0;
    int mat_2_num = 0;
    int id_lut_item_mat_3 = 0;
    int mat_3_num = 0;
    int id_lut_item_mat_4 = 0;
    int mat_4_num = 0;
    int mix_cost_res_type = 0;
    int mix_cost = 0;
    std::array<ItemCount, 4> Materials() const {
        return {{{id_lut_item_mat_1, mat_1_num},
                 {id_lut_item_mat_2, mat_2_num},
                 {id_lut_item_mat_3, mat_3_num},
                 {id_lut_item_mat_4, mat_4_num}}};
    }
    FIELDS(id_lut_item_mix, id_lut_item, id_lut_item_mat_1, mat_1_num, id_lut_item_mat_2, mat_2_num, id_lut_item_mat_3,
           mat_3_num, id_lut_item_mat_4, mat_4_num, mix_cost_res_type, mix_cost)
};

// What a piece of equipment can be worth: for each of its values, the lowest and highest roll of grades 1 to 4.
struct LUTEquip {
    int id_lut_equip = 0;
    int id_lut_item = 0;
    int kind_equip = 0;
    int kind_parts = 0;  // 0: fits every part
    int value_1_1 = 0, value_1_2 = 0, value_1_3 = 0, value_1_4 = 0;
    int value_1_5 = 0, value_1_6 = 0, value_1_7 = 0, value_1_8 = 0;
    int value_2_1 = 0, value_2_2 = 0, value_2_3 = 0, value_2_4 = 0;
    int value_2_5 = 0, value_2_6 = 0, value_2_7 = 0, value_2_8 = 0;
    int value_3_1 = 0, value_3_2 = 0, value_3_3 = 0, value_3_4 = 0;
    int value_3_5 = 0, value_3_6 = 0, value_3_7 = 0, value_3_8 = 0;
    FIELDS(id_lut_equip, id_lut_item, kind_equip, kind_parts, value_1_1, value_1_2, value_1_3, value_1_4, value_1_5,
           value_1_6, value_1_7, value_1_8, value_2_1, value_2_2, value_2_3, value_2_4, value_2_5, value_2_6, value_2_7,
           value_2_8, value_3_1, value_3_2, value_3_3, value_3_4, value_3_5, value_3_6, value_3_7, value_3_8)
};
