/*
 * Describes the families of parts, from a ship's machines to scenery on the map, and finds them by
 * kind or by template name. Five functions write the rows, MakeFamilies joins them and derives the
 * role of whatever has a weapon, and PartFamilies keeps the result for the rest of the run.
 * MakeLookalikes copies finished rows for a few further kinds. A lookup by kind sees both lists,
 * one by name only the first. The indexes are built at first use and hold pointers into these
 * lists, which therefore must not change afterwards.
 */
#include "shared/parts/PartTable.h"

#include <algorithm>
#include <map>
#include <stdexcept>

namespace {

constexpr float kMapShip = 180, kMapStation = 1000;  // the map shows its icons at half their size or less

// Parts without a weapon, so a row must state its role itself: MakeFamilies fills it in only for
// those that fire. What a row leaves out keeps the default of PartFamily, as in IC_stydy_viper,
// which has little more than a size. `growth` holds the levels at which LookAt counts one further.
// Icons are numbered apart from looks where the two differ: GUILD_PARTS01 has 1 look and 5 icons.
// An icon without "##", like that of POWER_system, is the same for every look.
std::vector<PartFamily> Machines() {
    using enum EPartsType;
    using enum EAudioClip;
    // clang-format off
    return {
        {.kind = Comandcenter, .kindName = "CC", .name = "parts_comandcenter", .looks = 10,
         .growth = {3, 5, 7, 9, 11, 13, 15, 17, 19}, .width = 8, .height = 4, .icon = "icon_part_core_##",
         .role = comandcenter, .main = {52, 9, 6, 20}, .sub = {196, 17, 5, 18},
         .finish = {{{10, "#eb512f"}}, {{10, "#e45633"}}},
         .sounds = {.chosen = Command_3}},
        {.kind = PD_food, .kindName = "PD_food", .name = "parts_food_production", .looks = 10,
         .growth = {2, 3, 4, 5, 6, 7, 8, 9, 10}, .width = 4, .height = 4, .icon = "icon_part_food_##",
         .controller = "ProductionController", .role = product_resource, .main = {92.5f, 12, 3, 104},
         .sub = {8, 20, 2.4f, 88}, .finish = {{{3, "#9fe0a0"}, {10, "#f2a321"}}},
         .sounds = {.chosen = Food_Scrap_1}},
        {.kind = PD_iron, .kindName = "PD_iron", .name = "parts_iron_production", .looks = 10,
         .growth = {2, 3, 4, 5, 6, 7, 8, 9, 10}, .width = 4, .height = 4, .icon = "icon_part_steel_##",
         .controller = "ProductionController", .role = product_resource, .main = {91.3f, 12, 3.4f, 104},
         .finish = {{{7, "#7994a1"}, {10, "#3c4854"}}},
         .sounds = {.chosen = Iron_Scrap_1}},
        {.kind = IC_production, .kindName = "IC_production", .name = "parts_ic_production", .looks = 5,
         .growth = {2, 4, 6, 7, 15, 15, 15, 15, 15}, .width = 6, .height = 4, .icon = "icon_part_production_##",
         .lastIconStays = true, .controller = "ProductionController", .role = product_itct,
         .main = {171.5f, 20, 3.5f, 88}, .sub = {78, 8.5f, 48, 4}, .finish = {{{5, "#eaca96"}}},
         .sounds = {.chosen = Intercepter_Factory_1}},
        {.kind = IC_hangar, .kindName = "IC_hangar", .name = "parts_ic_hangar", .looks = 5,
         .growth = {2, 4, 6, 7, 15, 15, 15, 15, 15}, .width = 8, .height = 2, .icon = "icon_part_hangar_##",
         .lastIconStays = true, .controller = "HangerController", .role = hangar_itct, .main = {30, 14, 3, 36},
         .sub = {248, 16, 2.4f, 32}, .finish = {{{5, "#dd4d2d"}}},
         .sounds = {.chosen = Intercepter_Hangar_1}},
        {.kind = IC_stydy_natter, .kindName = "IC_stydy_natter", .name = "parts_ic_study_natter", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 4, .height = 4, .icon = "icon_part_natter_lab_##",
         .lastIconStays = true, .role = study_itct, .main = {20, 11, 14, 5}, .sub = {94, 11, 14, 5},
         .finish = {{{5, "#ed4727"}}}, .sounds = {.chosen = Intercepter_1}},
        {.kind = IC_stydy_marceline, .kindName = "IC_stydy_marceline", .name = "parts_ic_study_marceline", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 4, .height = 4, .icon = "icon_part_marceline_lab_##",
         .lastIconStays = true, .role = study_itct, .main = {20, 11, 14, 5}, .sub = {94, 11, 14, 5},
         .finish = {{{4, "#5d7f5f"}, {5, "#ed4f26"}}},
         .sounds = {.chosen = Intercepter_3}},
        {.kind = IC_stydy_swordfish, .kindName = "IC_stydy_swordfish", .name = "parts_ic_study_swordfish", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 4, .height = 4, .icon = "icon_part_swoedfish_lab_##",
         .lastIconStays = true, .role = study_itct, .main = {20, 11, 14, 5}, .sub = {94, 11, 14, 5},
         .finish = {{{5, "#e55c3b"}}}, .sounds = {.chosen = Intercepter_2}},
        {.kind = IC_stydy_viper, .kindName = "IC_stydy_viper", .name = "parts_ic_study_viper", .width = 4, .height = 4},
        {.kind = DEF_all, .kindName = "DEF_all", .name = "parts_def_all", .looks = 10,
         .growth = {2, 3, 4, 5, 6, 8, 10, 12, 14}, .width = 4, .height = 4, .icon = "icon_part_all_ranges_##",
         .role = defence, .shield = EShieldType::All, .main = {50, 15.5f, 28, 5.5f}, .sub = {9, 60, 5, 8},
         .finish = {{{10, "#ffcd34"}}}, .module = {50, 6, 2},
         .sounds = {.chosen = Shield_1}},
        {.kind = DEF_section, .kindName = "DEF_section", .name = "parts_def_section", .looks = 10,
         .growth = {2, 3, 4, 5, 6, 7, 8, 9, 10}, .width = 3, .height = 3, .icon = "icon_part_some_ranges_##",
         .role = defence, .shield = EShieldType::section, .main = {32, 10, 32, 5}, .sub = {10.5f, 36, 2.4f, 24},
         .finish = {{{5, "#dc6d42"}, {10, "#fc5833"}}}, .module = {51, 7, 1},
         .sounds = {.chosen = Shield_3}},
        {.kind = DEF_physical_flare, .kindName = "DEF_physical_flare", .name = "parts_def_physical_flare", .width = 4, .height = 4,
         .icon = "icon_part_physical_flare", .role = defence, .shield = EShieldType::flare_physical},
        {.kind = DEF_energy_flare, .kindName = "DEF_energy_flare", .name = "parts_def_energy_flare", .width = 4, .height = 4,
         .icon = "icon_part_energy_flare", .role = defence, .shield = EShieldType::flare_energy},
        {.kind = DEF_nightingale, .kindName = "DEF_nightingale", .name = "parts_def_nightingale", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 3, .height = 3,
         .icon = "part_at_df_health_recovery_preview_##", .controller = "NightingaleController", .role = defence,
         .shield = EShieldType::section, .main = {41, 16, 14, 4}, .sub = {16, 41, 4, 14}, .finish = {{{5, "#f2663b"}}},
         .module = {73, 5, 3}, .blueprint = 65},
        {.kind = POWER_system, .kindName = "POWER_system", .name = "parts_power_system", .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10},
         .width = 4, .height = 5, .icon = "icon_part_power_systems_01", .role = power_system, .main = {58, 10, 12, 5},
         .sub = {10, 70, 4, 20}, .finish = {{{1, "#f6ac27"}}}},
        {.kind = LEGEND_RANK1, .kindName = "LEGEND_RANK1", .name = "parts_legendship_rank1", .width = 5, .height = 7,
         .icon = "part_01", .iconSize = kMapShip, .controller = "LegendaryRank1Controller", .role = legend_parts},
        {.kind = LEGEND_RANK2, .kindName = "LEGEND_RANK2", .name = "parts_legendship_rank2", .width = 7, .height = 4,
         .icon = "part_02", .iconSize = kMapShip, .controller = "LegendaryRank2Controller", .role = legend_parts},
        {.kind = LEGEND_RANK3, .kindName = "LEGEND_RANK3", .name = "parts_legendship_rank3", .width = 8, .height = 7,
         .icon = "part_03", .iconSize = kMapShip, .controller = "LegendaryRank3Controller", .role = legend_parts},
        {.kind = GUILD_PARTS01, .kindName = "GUILD_PARTS01", .name = "parts_guild01", .looks = 1,
         .growth = {15, 15, 15, 15, 15, 15, 15, 15, 15}, .width = 8, .height = 10, .icon = "guild_##", .icons = 5,
         .controller = "Guild01Controller", .role = kind_guild, .main = {60, 10, 136, 6}, .sub = {12, 130, 6, 60},
         .finish = {{{10, "#3ca176"}}}},
    };
    // clang-format on
}

// These rows have no role, since MakeFamilies derives it from `fire`. The missile is the key to
// its row in MissileTable.cpp, and the two must agree. Where a part has several muzzles, the
// number in `firepower` equals their count: 4 for ATK_vulcan, 8 for ATK_large_vulcan, 3 for
// ATK_cerberus. Whoever adds a muzzle must raise it as well. The parts with Beam name missiles
// that are `held` in that table. The skills with Aura have neither muzzles nor a missile.
std::vector<PartFamily> Weapons() {
    using enum PartFire;
    using enum PartFirepower::Count;
    using enum EAudioClip;
    // clang-format off
    return {
        {.kind = ATK_vulcan, .kindName = "ATK_vulcan", .name = "parts_atk_vulcan", .looks = 10,
         .growth = {2, 4, 6, 7, 8, 10, 12, 14, 16}, .width = 3, .height = 3, .small = true,
         .icon = "icon_part_m_vulcan_##", .controller = "VulcanController",
         .weapon = {Shots, {{116, 42}, {116, 54}, {116, 46}, {116, 50}}, Missile_parts_vulcan, .02f, 0, .02f, 2},
         .firepower = {PerSalvo, 4, .05}, .heads = {{48, 48}}, .main = {37, 26.5f, 20, 5.5f}, .sub = {25, 30, 6, 6},
         .paintedHead = true,
         .finish = {{{1, "#dc4f2d"}, {7, "#ffae30"}, {9, "#60844d"}, {10, "#ffae30"}},
                    {{7, "#e65835"}, {10, "#407a6f"}}},
         .module = {42, 6, 1},
         .sounds = {.chosen = Physics_Attack_5, .shot = MiniVulcan}},
        {.kind = ATK_mini_laser, .kindName = "ATK_mini_laser", .name = "parts_atk_minilaser", .looks = 10,
         .growth = {2, 4, 5, 6, 7, 9, 11, 13, 15}, .width = 3, .height = 3, .small = true,
         .icon = "icon_part_m_lazer_##", .controller = "MiniLaserController",
         .weapon = {Beam, {{110, 48}}, Missile_parts_mini_laser, 0, .06f, .06f, 0}, .firepower = {PerBeam},
         .heads = {{48, 48}}, .main = {48.5f, 33, 4, 30}, .sub = {23, 43, 4, 10}, .paintedHead = true,
         .finish = {{{10, "#d8492e"}}, {{10, "#f99e15"}}}, .module = {43, 6, 1},
         .sounds = {.chosen = Energy_Attack_5, .shot = Small_Laser_Launch, .firing = Small_Laser_Launch_ing, .end = Small_Laser_Launch_End, .hums = true}},
        {.kind = ATK_mini_cannon, .kindName = "ATK_mini_cannon", .name = "parts_atk_minicannon", .looks = 10,
         .growth = {2, 3, 4, 5, 6, 8, 10, 12, 14}, .width = 3, .height = 3, .small = true,
         .icon = "icon_part_m_canon_##", .controller = "MiniCanonController",
         .weapon = {Shots, {{112, 38}, {112, 58}}, Missile_parts_mini_cannon, .08f, .04f, .1f, 5},
         .firepower = {PerSalvo, 2, .25}, .heads = {{48, 48}}, .main = {58, 30, 5, 36}, .sub = {20.5f, 40, 4, 16},
         .paintedHead = true,
         .finish = {{{1, "#dc4d2d"}, {5, "#fa5534"}, {7, "#eed6bb"}, {10, "#6f9666"}},
                    {{5, "#70b47f"}, {8, "#6a9c79"}, {10, "#d9372b"}}},
         .module = {44, 6, 1},
         .sounds = {.chosen = Physics_Attack_6, .shot = Canon_Launch_2}},
        {.kind = ATK_large_vulcan, .kindName = "ATK_large_vulcan", .name = "parts_atk_largevulcan", .looks = 10,
         .growth = {3, 5, 7, 9, 10, 12, 14, 16, 18}, .width = 5, .height = 3, .icon = "icon_part_vulcan_##",
         .controller = "LargeVulcanController",
         .weapon = {Shots, {{192, 28}, {192, 68}, {192, 32}, {192, 64}, {192, 36}, {192, 60}, {192, 40}, {192, 56}},
                    Missile_parts_large_vulcan, .02f, 0, .02f, 2},
         .firepower = {PerSalvo, 8, .05}, .heads = {{92, 48}},
         .main = {68, 28, 6, 40}, .sub = {94.5f, 38, 4, 20}, .paintedHead = true,
         .finish = {{{10, "#67966f"}}, {{5, "#80bf8b"}, {10, "#67966f"}}}, .module = {45, 6, 1},
         .sounds = {.chosen = Physics_Attack_1, .shot = Vulcan_Lauch}},
        {.kind = ATK_laser, .kindName = "ATK_laser", .name = "parts_atk_laser", .looks = 10,
         .growth = {2, 4, 6, 8, 9, 11, 13, 15, 17}, .width = 5, .height = 4, .icon = "icon_part_lazer_##",
         .controller = "LaserController", .weapon = {Beam, {{175, 64}}, Missile_parts_laser, 0, .1f, .1f, 0},
         .firepower = {PerBeam}, .heads = {{76, 64}}, .main = {64, 46, 4, 36}, .sub = {33, 56, 4, 16},
         .paintedHead = true, .finish = {{{10, "#e6b790"}}, {{8, "#515d3f"}, {10, "#504c54"}}}, .module = {46, 6, 1},
         .sounds = {.chosen = Energy_Attack_4, .shot = Laser_Lauch, .end = Laser_End, .hums = true}},
        {.kind = ATK_railgun, .kindName = "ATK_railgun", .name = "parts_atk_railgun", .looks = 10,
         .growth = {2, 4, 6, 7, 8, 10, 12, 14, 16}, .width = 6, .height = 2, .icon = "icon_part_rail_##",
         .controller = "RailGunController", .weapon = {Shots, {{221, 32}}, Missile_parts_railgun, 0, .2f, .2f, 4},
         .firepower = {PerSlug}, .main = {44, 12, 5, 40}, .sub = {8.5f, 24, 3.5f, 16},
         .finish = {{{10, "#fc5126"}}, {{10, "#fc5126"}}}, .module = {47, 6, 1},
         .sounds = {.chosen = Physics_Attack_3, .shot = Railgun_Lunch}},
        {.kind = ATK_cannon, .kindName = "ATK_cannon", .name = "parts_atk_cannon", .looks = 10,
         .growth = {2, 4, 5, 6, 7, 9, 11, 13, 15}, .width = 6, .height = 3, .icon = "icon_part_canon_##",
         .controller = "CanonController", .weapon = {Shots, {{206, 48}}, Missile_parts_cannon, 0, .04f, .2f, 9},
         .firepower = {PerSalvo}, .heads = {{74, 48}}, .main = {90, 32, 6, 32}, .sub = {60, 25, 18, 5},
         .paintedHead = true, .finish = {{{10, "#f46506"}}, {{10, "#ff8e2b"}}}, .module = {48, 6, 1},
         .sounds = {.chosen = Physics_Attack_2, .shot = Canon_Launch_1}},
        {.kind = ATK_guidemissile, .kindName = "ATK_guidemissile", .name = "parts_atk_guidemissile", .looks = 10,
         .growth = {2, 3, 4, 5, 6, 8, 10, 12, 14}, .width = 3, .height = 4, .icon = "icon_part_rocket_##",
         .controller = "MultiRocketLauncherController",
         .weapon = {Shots, {{84, 22}, {84, 78}, {84, 50}, {84, 106}}, Missile_parts_guidemissile, .04f, .02f, .04f, 0},
         .firepower = {PerSalvo, 4, .1}, .main = {34.5f, 12, 3, 104}, .sub = {58.5f, 12, 3, 104},
         .finish = {{{7, "#f6764f"}, {10, "#78539c"}}, {{4, "#a170db"}, {5, "#4b507f"}, {10, "#2d2f4b"}}},
         .module = {49, 6, 2},
         .sounds = {.chosen = Physics_Attack_4, .shot = Missile_Launch, .firing = Missile_Launch_ing, .hums = true}},
        {.kind = ATK_energyball, .kindName = "ATK_energyball", .name = "parts_atk_energyball", .looks = 5,
         .growth = {2, 3, 4, 5, 20, 20, 20, 20, 20}, .width = 6, .height = 6, .icon = "icon_part_leifogen_##",
         .lastIconStays = true, .controller = "EnergyBallController",
         .weapon = {Shots, {{104, 96}}, Missile_parts_energyball, 0, .5f, .2f, 0}, .firepower = {PerBall},
         .main = {14, 12, 50, 7}, .sub = {12, 28, 7, 36},
         .finish = {{{2, "#dd9e20"}, {3, "#bb9c77"}, {5, "#cebaa7"}}, {{5, "#db542f"}}}, .module = {75, 5, 3},
         .blueprint = 1, .sounds = {.chosen = Energy_Attack_2, .shot = Energy_Launch_1, .firing = Energy_Backing}},
        {.kind = ATK_electronic, .kindName = "ATK_electronic", .name = "parts_atk_electronic", .looks = 5,
         .growth = {2, 3, 4, 5, 20, 20, 20, 20, 20}, .width = 5, .height = 8, .icon = "icon_part_chainlight_##",
         .controller = "ChainLightningController",
         .weapon = {Shots, {{152, 128}}, Missile_parts_electronic, 0, .4f, .6f, 0}, .firepower = {PerLightning},
         .main = {38, 18, 7, 80}, .sub = {116, 11, 26, 5}, .finish = {{{5, "#e05933"}}}, .module = {76, 5, 3},
         .blueprint = 7, .sounds = {.chosen = Energy_Attack_3, .shot = Lighting_Launch, .charges = true}},
        {.kind = ATK_wide_laser, .kindName = "ATK_wide_laser", .name = "parts_atk_widelaser", .looks = 5,
         .growth = {2, 3, 4, 5, 20, 20, 20, 20, 20}, .width = 8, .height = 4, .icon = "icon_part_bigmovement_##",
         .controller = "WideLaserController", .weapon = {Beam, {{240, 64}}, Missile_parts_wide_laser, 0, .3f, .1f, 0},
         .firepower = {PerBeam}, .heads = {{168, 64}}, .arm = {200, 28}, .main = {76, 18, 7, 92},
         .sub = {88, 28, 3.5f, 72}, .finish = {{{5, "#f1f3d2"}}}, .module = {77, 5, 3}, .blueprint = 13,
         .sounds = {.chosen = Energy_Attack_1, .shot = Wide_Laser_Lauch, .firing = Wide_Laser_Lauch_ing, .end = Wide_Laser_End, .hums = true}},
        {.kind = ATK_crescendo, .kindName = "ATK_crescendo", .name = "parts_atk_crescendo", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 6, .height = 4, .icon = "part_at_portal_gun_##_preview",
         .controller = "CrescendoController", .weapon = {Beam, {{186, 64}}, Missile_parts_slow_hunter, 0, .2f, .1f, 0},
         .firepower = {PerCrescendo}, .main = {16, 11, 70, 7}, .sub = {10, 25, 22, 6},
         .finish = {{{5, "#eaa040"}}, {{5, "#1793e6"}}}, .module = {52, 5, 3},
         .sounds = {.shot = Crescendo_Launch, .hums = true}},
        {.kind = ATK_cerberus, .kindName = "ATK_cerberus", .name = "parts_atk_cerberus", .looks = 5,
         .growth = {2, 3, 4, 15, 15, 15, 15, 15, 15}, .width = 4, .height = 5, .icon = "icon_part_cerberus_##",
         .controller = "CerberusController",
         .weapon = {Shots, {{128, 80}, {84, 36}, {84, 124}}, Missile_parts_cerberus, .02f, .02f, .04f, 4},
         .firepower = {PerShot, 3}, .heads = {{84, 80}, {40, 36}, {40, 124}}, .main = {11, 62, 7, 36},
         .sub = {112, 66, 5, 28}, .finish = {{{10, "#a29573"}}, {{10, "#fffbef"}}}, .module = {72, 5, 2},
         .sounds = {.shot = Cerberus_Launch}},
        {.kind = ATK_accord, .kindName = "ATK_accord", .name = "parts_atk_accord", .looks = 5,
         .growth = {2, 3, 4, 15, 15, 15, 15, 15, 15}, .width = 4, .height = 5, .icon = "icon_part_accord_##",
         .controller = "AccordController", .weapon = {Shots, {{118, 80}}, Missile_parts_accord, 0, .06f, .1f, 0},
         .firepower = {PerShot}, .main = {11, 50, 7, 60}, .sub = {58, 22, 34, 4},
         .finish = {{{10, "#ffdcb5"}}, {{10, "#de6f16"}}}, .module = {74, 5, 2},
         .sounds = {.shot = Accord_Launch}},
        {.kind = ATK_tron, .kindName = "ATK_tron", .name = "parts_atk_tron", .looks = 1,
         .growth = {15, 15, 15, 15, 15, 15, 15, 15, 15}, .width = 5, .height = 5, .icon = "icon_part_tron_##",
         .controller = "TronController", .weapon = {Shots, {{80, 80}}, Missile_ic_tron, 0, .3f, .3f, 0},
         .firepower = {PerPair}, .main = {58, 12.5f, 44, 4}, .sub = {12.5f, 62, 4, 36},
         .finish = {{{10, "#599a7c"}}, {{10, "#f75c34"}}}, .module = {84, 1, 3}, .blueprint = 78,
         .sounds = {.shot = Tron_Launch}},
        {.kind = ATK_spielban, .kindName = "ATK_spielban", .name = "parts_atk_spielban", .looks = 5,
         .growth = {15, 15, 15, 15, 15, 15, 15, 15, 15}, .width = 4, .height = 5, .icon = "icon_part_spielban_##",
         .icons = 1, .controller = "SpielbanController",
         .weapon = {Shots, {{64, 80}}, Missile_parts_spielban, 0, .1f, .2f, 0}, .firepower = {PerShot},
         .main = {12, 69, 104, 4}, .finish = {{{10, "#42525b"}}, {{10, "#fd5732"}}}, .module = {86, 1, 2},
         .sounds = {.shot = Spielban_Launch}},
        {.kind = SKILL_spot_attack, .kindName = "SKILL_spot_attack", .name = "parts_skill_spotattack", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 3, .height = 8, .icon = "icon_part_intensive_shelling_##",
         .lastIconStays = true, .weapon = {.fire = Aura}, .main = {9.5f, 60, 4, 136}, .sub = {83, 34, 4, 36},
         .finish = {{{5, "#62906a"}}}, .sounds = {.chosen = Skill_Parts_2}},
        {.kind = SKILL_nuclear, .kindName = "SKILL_nuclear", .name = "parts_skill_nuclear", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 4, .height = 6, .icon = "icon_part_atomic_bomb_##",
         .lastIconStays = true, .weapon = {Launch, {{64, 96}}, Missile_skill_nuclear, 0, .8f, .8f, 0},
         .firepower = {PerStrike}, .main = {46, 15, 36, 6}, .sub = {22, 14, 14, 4}, .finish = {{{5, "#e65a30"}}},
         .sounds = {.chosen = Skill_Parts_4}},
        {.kind = SKILL_zzone, .kindName = "SKILL_zzone", .name = "parts_skill_zzone", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 5, .height = 5, .icon = "icon_part_z_zone_##",
         .lastIconStays = true, .controller = "ZzoneController", .weapon = {.fire = Aura}, .main = {56, 8.5f, 48, 4.5f},
         .sub = {8.5f, 56, 4.5f, 48}, .finish = {{{5, "#df532f"}}},
         .sounds = {.chosen = Skill_Parts_3}},
        {.kind = SKILL_wideraider, .kindName = "SKILL_wideraider", .name = "parts_skill_wideraider", .looks = 5,
         .growth = {2, 3, 4, 5, 6, 7, 8, 8, 10}, .width = 4, .height = 8, .icon = "icon_part_skill2_##",
         .lastIconStays = true, .weapon = {.fire = Aura}, .main = {77, 22, 6, 212}, .sub = {11, 104, 4, 48},
         .finish = {{{5, "#6e9d74"}}}, .sounds = {.chosen = Skill_Parts_1}},
    };
    // clang-format on
}

// The rows written out come first, then twenty ornaments follow whose names and kinds are
// computed. MON_eyeflash and MON_large_eyeflash have three muzzles but no count in `firepower`,
// because their missiles are marked `oneMuzzle`: an attack uses just one of the three.
// MON_parasitic fires from all six and says 6.
std::vector<PartFamily> Monsters() {
    using enum EPartsType;
    using enum PartFire;
    using enum PartFirepower::Count;
    using enum EAudioClip;
    // clang-format off
    std::vector<PartFamily> all = {
        {.kind = MON_IC_hangar, .kindName = "MON_IC_hangar", .name = "parts_mon_ic_hangar", .width = 6, .height = 3,
         .icon = "icon_mon_interceptor", .role = defence},
        {.kind = MON_head, .kindName = "MON_head", .name = "parts_mon_head", .width = 6, .height = 6,
         .icon = "icon_mon_head_main_01", .role = defence, .shield = EShieldType::All},
        {.kind = MON_parasitic, .kindName = "MON_parasitic", .name = "parts_mon_atk_parasitic", .width = 4, .height = 3,
         .icon = "icon_mon_smallegg_01", .controller = "MonsterParasiticController",
         .weapon = {Shots, {{28, 30}, {64, 66}, {100, 30}, {28, 66}, {64, 30}, {100, 66}}, Missile_monster_parasitic,
                    .04f, .02f, .04f, 0},
         .firepower = {PerSalvo, 6, .1},
         .sounds = {.shot = Small_Worm_Launch}},
        {.kind = MON_large_parasitic, .kindName = "MON_large_parasitic", .name = "parts_mon_atk_large_parasitic", .width = 5,
         .height = 3, .icon = "icon_mon_bigegg", .controller = "MonsterLargeParasiticController",
         .weapon = {Shots, {{66, 27}, {118, 69}, {118, 27}, {66, 69}}, Missile_monster_large_parasitic, .04f, .02f,
                    .04f, 0},
         .firepower = {PerSalvo, 4, .1},
         .sounds = {.shot = Big_Worm_Launch, .firing = Big_Worm_Launch_ing, .hums = true}},
        {.kind = MON_tentacle, .kindName = "MON_tentacle", .name = "parts_mon_atk_tentacle", .width = 4, .height = 4,
         .icon = "icon_mon_small_dentacle", .controller = "MonsterTentacleController",
         .weapon = {Beam, {{82, 64}}, Missile_monster_tentacle, 0, .1f, .1f, 0}, .firepower = {PerGrip},
         .sounds = {.shot = Tentacle_Launch}},
        {.kind = MON_eyeflash, .kindName = "MON_eyeflash", .name = "parts_mon_atk_eyeflash", .width = 4, .height = 3,
         .icon = "icon_mon_smalleye", .controller = "MonsterEyeFlashController",
         .weapon = {Shots, {{40, 28}, {40, 68}, {92, 48}}, Missile_monster_eyeflash, 0, .3f, .3f, 0},
         .firepower = {PerSalvo},
         .eye = "monster-eye",
         .sounds = {.shot = Small_Eyes_Launch_1}},
        {.kind = MON_large_eyeflash, .kindName = "MON_large_eyeflash", .name = "parts_mon_atk_large_eyeflash", .width = 5,
         .height = 4, .icon = "icon_mon_bigeye_main_01", .controller = "MonsterLargeEyeFlashController",
         .weapon = {Shots, {{46, 36}, {46, 92}, {114, 64}}, Missile_monster_large_eyeflash, 0, .3f, .3f, 0},
         .firepower = {PerSalvo},
         .eye = "monster-eye-large",
         .sounds = {.shot = Big_Eyes_Launch}},
        {.kind = MON_spit, .kindName = "MON_spit", .name = "parts_mon_atk_spit", .width = 5, .height = 3,
         .icon = "icon_mon_canon", .controller = "MonsterSpitController",
         .weapon = {Shots, {{122, 48}}, Missile_monster_spit, 0, .1f, .2f, 0}, .firepower = {PerSalvo},
         .sounds = {.shot = Monster_Canon_Launch_1}},
        {.kind = MON_needle, .kindName = "MON_needle", .name = "parts_mon_atk_needle", .width = 5, .height = 3,
         .icon = "icon_mon_bone_spear", .weapon = {Shots, {{170, 48}}, Missile_monster_needle, 0, .1f, .2f, 0},
         .firepower = {PerSlug},
         .sounds = {.shot = Bone_Launch}},
    };
    // clang-format on
    struct Size {
        int width, height;
    };
    // Sizes in cells of the ornaments called bottom_deco. The position decides the number: the
    // first entry belongs to number 1, the twelfth, {3, 4}, to number 12. The loop below counts to
    // 14 by itself, so an entry added or removed here must change it too, or it reads past the
    // end.
    constexpr Size below[] = {{4, 2}, {2, 4}, {4, 2}, {2, 6}, {2, 1}, {2, 4}, {2, 2},
                              {3, 3}, {4, 6}, {4, 6}, {5, 5}, {3, 4}, {4, 4}, {3, 2}};
    // The same for the six called deco; the last two take a single cell.
    constexpr Size above[] = {{3, 2}, {4, 2}, {3, 2}, {3, 2}, {1, 1}, {1, 1}};
    // Appends one ornament to `all`. The number is the one in its names and counts from 1, while
    // the kind is passed separately, because the two series share one range of kinds.
    const auto add = [&](int kind, const std::string& name, int number, Size size, EPartsType role) {
        const std::string digits = std::to_string(number);
        // Only the icon pads its number to two digits. Number 5 of "deco" becomes MON_deco5 and
        // parts_mon_deco5, but icon_mon_deco_05; number 12 of "bottom_deco" becomes
        // icon_mon_bottom_deco_12.
        all.push_back({.kind = kind,
                       .kindName = "MON_" + name + digits,
                       .name = "parts_mon_" + name + digits,
                       .width = size.width,
                       .height = size.height,
                       .icon = "icon_mon_" + name + (number < 10 ? "_0" : "_") + digits,
                       .role = role});
    };
    // Takes the kinds 1101 to 1114. The next series starts right behind them at 1115, so a
    // fifteenth ornament here would share its kind with the first deco, and the lookup by kind
    // would find only the later row.
    for (int i = 0; i < 14; ++i) add(1101 + i, "bottom_deco", i + 1, below[i], deco2);
    // Takes the kinds 1115 to 1120. The first four have the role deco, and the last two, 1119 and
    // 1120, count as deco2 like the series before.
    for (int i = 0; i < 6; ++i) add(1115 + i, "deco", i + 1, above[i], i < 4 ? deco : deco2);
    return all;
}

// Bridges, holds and ornaments of the crews.
std::vector<PartFamily> Crews() {
    using enum EPartsType;
    struct Crew {
        std::string name, bridge, ornament;  // the last two: icons
        int bridgeWidth, bridgeHeight, width, height;
    };
    // The place in this list decides the kinds: alien, at 0, has the bridge 2, the holds 2001 to
    // 2003 and the ornament 2101; zeta, at 6, has 8, 2061 to 2063 and 2161. Moving or inserting a
    // crew therefore gives other parts to the numbers that follow. An eighth crew at the end would
    // get the bridge 9, which CC_xmas already has.
    const Crew crews[] = {
        {"alien", "part_cc_alien88", "alien88_deco_preview", 6, 4, 7, 8},
        {"bob", "part_cc_bob", "Handsomebob_preview", 11, 3, 7, 7},
        {"dal", "part_cc_dal", "dal_deco_preview", 8, 4, 8, 7},
        {"haste", "part_cc_haste", "Haste_deco_preview", 6, 4, 6, 4},
        {"mondo", "part_cc_mondo", "MGU_deco_preview", 6, 8, 8, 8},
        {"lyx", "part_cc_lyx", "Orbel_lyx_deco_preview", 6, 4, 5, 5},
        {"zeta", "part_cc_zeta", "Zeta_deco_preview", 14, 6, 6, 5},
    };
    // This bridge belongs to no crew and so has no holds or ornament. Its kind follows directly on
    // the last bridge of the list.
    std::vector<PartFamily> all = {{.kind = 9,
                                    .kindName = "CC_xmas",
                                    .name = "parts_cc_xmas",
                                    .width = 7,
                                    .height = 4,
                                    .icon = "part_santa_01",
                                    .iconSize = 420,
                                    .role = comandcenter}};
    for (int i = 0; const Crew& crew : crews) {
        // The template's name comes from the icon's: substr(4) drops "part", so part_cc_alien88
        // gives parts_cc_alien88. Every bridge icon must start with those four letters. The kind's
        // name uses the crew's name instead, here CC_alien.
        all.push_back({.kind = 2 + i,
                       .kindName = "CC_" + crew.name,
                       .name = "parts" + crew.bridge.substr(4),
                       .width = crew.bridgeWidth,
                       .height = crew.bridgeHeight,
                       .icon = crew.bridge,
                       .iconSize = kMapShip,
                       .role = comandcenter});
        // Three holds for each crew, with numbers from 1 as in their names. The first is 8 cells
        // wide, the others 6.
        for (int hold = 1; hold <= 3; ++hold) {
            const std::string name = crew.name + "_0" + std::to_string(hold);
            // Ten kinds are set aside for each crew, of which the holds use the first three: bob,
            // at 1, has 2011, 2012 and 2013. The names all share the part "bob_01" and so on.
            all.push_back({.kind = 2000 + 10 * i + hold,
                           .kindName = "CARGO_" + name,
                           .name = "parts_cargo_" + name,
                           .width = hold == 1 ? 8 : 6,
                           .height = 3,
                           .icon = "part_etc_cargo_" + name,
                           .role = defence,
                           .shield = EShieldType::All});
        }
        // The ornaments keep the same distance of ten, a hundred higher, so mondo, at 4, has 2141.
        // No role is given, and without a weapon MakeFamilies adds none, so the default of
        // PartFamily stands.
        all.push_back({.kind = 2101 + 10 * i,
                       .kindName = "DECO_" + crew.name + "_01",
                       .name = "parts_deco_" + crew.name + "_01",
                       .width = crew.width,
                       .height = crew.height,
                       .icon = crew.ornament});
        // The kinds above all depend on this count, so it may rise only once the crew is finished.
        // A `continue` further up would skip it and give the next crew the same kinds.
        ++i;
    }
    return all;
}

// Things on the map that aren't a player's ship. Their kinds are written out and have gaps: 4006
// to 4008 have no row, so FindPartFamily gives null for them and PartFamilyOf throws. The two
// prisons and the archive use kMapStation for their icons, the others kMapShip, except ADVERT_n
// with a size of its own. Only the three colonies state a role.
std::vector<PartFamily> Landmarks() {
    using enum EPartsType;
    // clang-format off
    return {
        {.kind = 3001, .kindName = "COLONY_food01", .name = "parts_colony_food01", .width = 4, .height = 6,
         .icon = "icon_cln_food_01", .iconSize = kMapShip, .role = deco2},
        {.kind = 3002, .kindName = "COLONY_iron01", .name = "parts_colony_iron01", .width = 6, .height = 5,
         .icon = "icon_cln_metal_01", .iconSize = kMapShip, .role = deco2},
        {.kind = 3003, .kindName = "COLONY_uranium01", .name = "parts_colony_uranium01", .width = 4, .height = 8,
         .icon = "icon_cln_uranium_01", .iconSize = kMapShip, .role = deco2},
        {.kind = 4001, .kindName = "ADVERT_haste", .name = "parts_adbert_haste", .width = 7, .height = 5,
         .icon = "advert_haste_01", .iconSize = kMapShip},
        {.kind = 4002, .kindName = "BLACKBEACH_prison", .name = "parts_blackbeach_prison", .width = 18, .height = 18,
         .icon = "blackbeach_prison", .iconSize = kMapStation},
        {.kind = 4003, .kindName = "BLACKBEACH_prison_broken", .name = "parts_blackbeach_prison_broken", .width = 18,
         .height = 18, .icon = "blackbeach_prison_crashed", .iconSize = kMapStation},
        {.kind = 4004, .kindName = "ANCIENT_archive", .name = "parts_ancient_archive", .width = 16, .height = 14,
         .icon = "ancient_archive_01", .iconSize = kMapStation},
        {.kind = 4005, .kindName = "ADVERT_n", .name = "parts_adbert_n", .width = 7, .height = 5,
         .icon = "advert_n_01", .iconSize = 300},
        {.kind = 4009, .kindName = "ANCIENT_robot", .name = "parts_ancient_robot", .width = 4, .height = 4,
         .icon = "sector_deco_04", .iconSize = kMapShip},
    };
    // clang-format on
}

// Called once, by PartFamilies. The order of the five lists is kept, and with it the order in
// which callers that walk through all families meet them. Nothing here may ask PartFamilies or
// FindPartFamily, since both wait for this result.
std::vector<PartFamily> MakeFamilies() {
    std::vector<PartFamily> all;
    for (std::vector<PartFamily>& some : std::vector{Machines(), Weapons(), Monsters(), Crews(), Landmarks()})
        all.insert(all.end(), some.begin(), some.end());
    // A weapon overrules any role in the row. Shots and Beam make it an attack, so ATK_vulcan and
    // MON_spit become `attack`; what remains, Aura and Launch, makes it a skill, as with
    // SKILL_zzone and SKILL_nuclear. A part that never fires keeps the role of its row, such as
    // `defence` for MON_head. This runs after joining, so it holds for the lists of all five
    // functions.
    for (PartFamily& family : all)
        if (const PartFire fire = family.weapon.fire; fire != PartFire::Never)
            family.role = fire == PartFire::Shots || fire == PartFire::Beam ? EPartsType::attack : EPartsType::skill;
    return all;
}

// What some servers send without a look of its own: two guns that nobody sells yet, and three heads of monsters.
std::vector<PartFamily> MakeLookalikes() {
    // Copies a finished family under another kind. Size, growth, weapon, controller, role and
    // template name stay those of the original, so the copy looks and acts like it until something
    // below is changed. `other` must be a kind in PartFamilies: the result of the search is used
    // without a check for the end.
    const auto like = [](int other, int kind, const std::string& kindName) {
        // It searches the list itself rather than calling FindPartFamily, because that function is
        // just then building its index from these lookalikes. Calling it from here would enter the
        // same static initialisation again, which is undefined.
        PartFamily family = *std::ranges::find(PartFamilies(), other, &PartFamily::kind);
        family.kind = kind;
        family.kindName = kindName;
        // These belong to the original alone. With an empty icon, Icon returns an empty name for
        // any look, since there is no "##" to replace.
        family.icon = "";
        family.finish = {};
        family.module = {};
        family.sounds = {};
        return family;
    };
    std::vector<PartFamily> all = {like(ATK_cerberus, ATK_ninetail, "ATK_ninetail"),
                                   like(ATK_cerberus, ATK_buffalo, "ATK_buffalo")};
    // Only the first gun, ATK_ninetail, gets a size of its own, 6 by 3 cells. ATK_buffalo keeps
    // the 4 by 5 of ATK_cerberus.
    all[0].width = 6;
    all[0].height = 3;
    // Replaces the whole value, so the 3 that ATK_cerberus has there goes too and the default
    // takes its place. The muzzles stay.
    for (PartFamily& gun : all) gun.firepower = {PartFirepower::PerShot};
    // All kinds from the one after MON_head up to and including LastMonsterHead. They share the
    // kind name "MON_head", so that name doesn't tell them apart; the number does.
    for (int kind = MON_head + 1; kind <= LastMonsterHead; ++kind) all.push_back(like(MON_head, kind, "MON_head"));
    return all;
}

}  // namespace

// Puts the look into the name as two digits: for "icon_part_core_##", look 3 gives
// icon_part_core_03 and look 10 gives icon_part_core_10. The digits may stand in the middle, as in
// part_at_portal_gun_##_preview. Only the first "##" is replaced, and a name without one comes
// back as it is. The look isn't checked against the number of icons that the family has.
std::string PartFamily::Icon(int look) const {
    std::string name = icon;
    const size_t digits = name.find("##");
    if (digits != name.npos) name.replace(digits, 2, (look < 10 ? "0" : "") + std::to_string(look));
    return name;
}

// Built at the first call and never changed after it, so references and pointers to its families
// stay valid. The lookalikes aren't in this list: whoever walks through it doesn't meet them,
// though FindPartFamily knows them by kind.
const std::vector<PartFamily>& PartFamilies() {
    static const std::vector<PartFamily> families = MakeFamilies();
    return families;
}

// Null for a kind that neither list has. The pointer leads into a static list, so callers may keep
// it but don't own it.
const PartFamily* FindPartFamily(int kind) {
    static const auto byKind = [] {
        std::map<int, const PartFamily*> all;
        // Static, though only the lambda uses it: the map keeps the addresses of these families,
        // and a plain local would be gone when the lambda returns.
        static const std::vector<PartFamily> lookalikes = MakeLookalikes();
        // The lookalikes come last, and a later entry replaces an earlier one with the same kind.
        // Two rows with one kind therefore raise no error; the first simply can't be found by its
        // number any more.
        for (const auto* families : {&PartFamilies(), &lookalikes})
            for (const PartFamily& family : *families) all[family.kind] = &family;
        return all;
    }();
    const auto found = byKind.find(kind);
    return found == byKind.end() ? nullptr : found->second;
}

// For callers that can't go on without a family. A missing one counts as a mistake in the program,
// so it throws and names the kind, while FindPartFamily, RoleOfPart and IsSmallGun answer quietly.
const PartFamily& PartFamilyOf(int kind) {
    if (const PartFamily* family = FindPartFamily(kind)) return *family;
    throw std::logic_error("part " + std::to_string(kind) + " has no entry in PartTable.cpp");
}

// An unknown kind gives `unknown` instead of an error. For a part with a weapon the answer is the
// role that MakeFamilies derived, also for the lookalikes, which are copied after that:
// ATK_ninetail is an `attack` like ATK_cerberus.
EPartsType RoleOfPart(int kind) {
    const PartFamily* family = FindPartFamily(kind);
    return family ? family->role : EPartsType::unknown;
}

// False for an unknown kind as well. The rows that set `small` are ATK_vulcan, ATK_mini_laser and
// ATK_mini_cannon.
bool IsSmallGun(int kind) {
    const PartFamily* family = FindPartFamily(kind);
    return family && family->small;
}

// Counts the levels in `growth` that are reached and adds one. Comandcenter at level 8 has passed
// 3, 5 and 7, so its look is 4; below 3 it is 1, and from 19 on 10. A level that stands there
// twice skips a look: IC_stydy_natter goes from 7 at level 7 to 9 at level 8. The result isn't
// limited by `looks`, which is 5 for that same part, so it can be higher.
int PartFamily::LookAt(int level) const {
    // A family whose first entry is 0 doesn't change with its level. Without this line a row of
    // zeros would count as reached at once and give look 10.
    if (growth[0] == 0) return 0;
    return 1 + static_cast<int>(std::ranges::count_if(growth, [level](int first) { return level >= first; }));
}

// The way back from a template's name to its family and look. Lookalikes can't be found here: they
// keep the name of the family that they copy, so a name leads to the original.
const PartFamily* FindPartFamily(const std::string& name, int& look) {
    static const auto byName = [] {
        std::map<std::string, std::pair<const PartFamily*, int>> all;
        // One entry for each look, from 1 to Looks(), under the name that Template gives it. This
        // too stores addresses, which hold because the list behind PartFamilies is static.
        for (const PartFamily& family : PartFamilies())
            for (int i = 1; i <= family.Looks(); ++i) all[family.Template(i)] = {&family, i};
        return all;
    }();
    const auto found = byName.find(name);
    // `look` is written only when the name is found; otherwise it keeps the caller's value.
    if (found == byName.end()) return nullptr;
    look = found->second.second;
    return found->second.first;
}
