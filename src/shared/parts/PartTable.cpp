#include "shared/parts/PartTable.h"
#include "shared/PartKinds.h"

#include <map>

namespace {

using enum PartFire;

constexpr float kMapShip = 180, kMapStation = 1000;  // the map shows its icons at half their size or less

std::vector<PartFamily> Machines() {
    // clang-format off
    return {
        {.kind = 1, .kindName = "CC", .name = "parts_comandcenter", .looks = 10, .width = 8, .height = 4,
         .icon = "icon_part_core_##", .main = {52, 9, 6, 20}, .sub = {196, 17, 5, 18}},
        {.kind = 101, .kindName = "PD_food", .name = "parts_food_production", .looks = 10, .width = 4, .height = 4,
         .icon = "icon_part_food_##", .controller = "ProductionController", .main = {92.5f, 12, 3, 104},
         .sub = {8, 20, 2.4f, 88}},
        {.kind = 102, .kindName = "PD_iron", .name = "parts_iron_production", .looks = 10, .width = 4, .height = 4,
         .icon = "icon_part_steel_##", .controller = "ProductionController", .main = {91.3f, 12, 3.4f, 104}},
        {.kind = 201, .kindName = "IC_production", .name = "parts_ic_production", .looks = 5, .width = 6, .height = 4,
         .icon = "icon_part_production_##", .controller = "ProductionController", .main = {171.5f, 20, 3.5f, 88},
         .sub = {78, 8.5f, 48, 4}},
        {.kind = 301, .kindName = "IC_hangar", .name = "parts_ic_hangar", .looks = 5, .width = 8, .height = 2,
         .icon = "icon_part_hangar_##", .controller = "HangerController", .main = {30, 14, 3, 36},
         .sub = {248, 16, 2.4f, 32}},
        {.kind = 401, .kindName = "IC_stydy_natter", .name = "parts_ic_study_natter", .looks = 5, .width = 4,
         .height = 4, .icon = "icon_part_natter_lab_##", .main = {20, 11, 14, 5}, .sub = {94, 11, 14, 5}},
        {.kind = 402, .kindName = "IC_stydy_marceline", .name = "parts_ic_study_marceline", .looks = 5, .width = 4,
         .height = 4, .icon = "icon_part_marceline_lab_##", .main = {20, 11, 14, 5}, .sub = {94, 11, 14, 5}},
        {.kind = 403, .kindName = "IC_stydy_swordfish", .name = "parts_ic_study_swordfish", .looks = 5, .width = 4,
         .height = 4, .icon = "icon_part_swoedfish_lab_##", .main = {20, 11, 14, 5}, .sub = {94, 11, 14, 5}},
        {.kind = 404, .kindName = "IC_stydy_viper", .name = "parts_ic_study_viper", .width = 4, .height = 4},
        {.kind = 512, .kindName = "DEF_all", .name = "parts_def_all", .looks = 10, .width = 4, .height = 4,
         .icon = "icon_part_all_ranges_##", .main = {50, 15.5f, 28, 5.5f}, .sub = {9, 60, 5, 8}},
        {.kind = 513, .kindName = "DEF_section", .name = "parts_def_section", .looks = 10, .width = 3, .height = 3,
         .icon = "icon_part_some_ranges_##", .main = {32, 10, 32, 5}, .sub = {10, 32, 5, 32}},
        {.kind = 514, .kindName = "DEF_physical_flare", .name = "parts_def_physical_flare", .width = 4, .height = 4,
         .icon = "icon_part_physical_flare"},
        {.kind = 515, .kindName = "DEF_energy_flare", .name = "parts_def_energy_flare", .width = 4, .height = 4,
         .icon = "icon_part_energy_flare"},
        {.kind = 516, .kindName = "DEF_nightingale", .name = "parts_def_nightingale", .looks = 5, .width = 3,
         .height = 3, .icon = "part_at_df_health_recovery_preview_##", .controller = "NightingaleController",
         .main = {41, 16, 14, 4}, .sub = {16, 41, 4, 14}},
        {.kind = 701, .kindName = "POWER_system", .name = "parts_power_system", .width = 4, .height = 5,
         .icon = "icon_part_power_systems_01", .main = {58, 10, 12, 5}, .sub = {10, 70, 4, 20}},
        {.kind = 801, .kindName = "LEGEND_RANK1", .name = "parts_legendship_rank1", .width = 5, .height = 7,
         .icon = "part_01", .controller = "LegendaryRank1Controller", .iconSize = kMapShip},
        {.kind = 802, .kindName = "LEGEND_RANK2", .name = "parts_legendship_rank2", .width = 7, .height = 4,
         .icon = "part_02", .controller = "LegendaryRank2Controller", .iconSize = kMapShip},
        {.kind = 803, .kindName = "LEGEND_RANK3", .name = "parts_legendship_rank3", .width = 8, .height = 7,
         .icon = "part_03", .controller = "LegendaryRank3Controller", .iconSize = kMapShip},
        {.kind = 901, .kindName = "GUILD_PARTS01", .name = "parts_guild01", .looks = 1, .width = 8, .height = 10,
         .icon = "guild_##", .controller = "Guild01Controller", .main = {60, 10, 136, 6}, .sub = {12, 130, 6, 60},
         .icons = 5},
    };
    // clang-format on
}

std::vector<PartFamily> Weapons() {
    // clang-format off
    return {
        {.kind = 501, .kindName = "ATK_vulcan", .name = "parts_atk_vulcan", .looks = 10, .width = 3, .height = 3,
         .icon = "icon_part_m_vulcan_##", .controller = "VulcanController",
         .weapon = {Shots, {{116, 42}, {116, 54}, {116, 46}, {116, 50}}, "VulcanMissile", .02f, 0, .02f, 2},
         .heads = {{48, 48}}, .main = {37, 26.5f, 20, 5.5f}, .sub = {25, 30, 6, 6}, .paintedHead = true},
        {.kind = 502, .kindName = "ATK_mini_laser", .name = "parts_atk_minilaser", .looks = 10, .width = 3,
         .height = 3, .icon = "icon_part_m_lazer_##", .controller = "MiniLaserController",
         .weapon = {Beam, {{110, 48}}, "MiniLaserMissile", 0, .06f, .06f, 0}, .heads = {{48, 48}},
         .main = {48.5f, 33, 4, 30}, .sub = {23, 43, 4, 10}, .paintedHead = true},
        {.kind = 503, .kindName = "ATK_mini_cannon", .name = "parts_atk_minicannon", .looks = 10, .width = 3,
         .height = 3, .icon = "icon_part_m_canon_##", .controller = "MiniCanonController",
         .weapon = {Shots, {{112, 38}, {112, 58}}, "MiniCannonMissile", .08f, .04f, .1f, 5}, .heads = {{48, 48}},
         .main = {58, 30, 5, 36}, .sub = {20.5f, 40, 4, 16}, .paintedHead = true},
        {.kind = 504, .kindName = "ATK_large_vulcan", .name = "parts_atk_largevulcan", .looks = 10, .width = 5,
         .height = 3, .icon = "icon_part_vulcan_##", .controller = "LargeVulcanController",
         .weapon = {Shots, {{192, 28}, {192, 68}, {192, 32}, {192, 64}, {192, 36}, {192, 60}, {192, 40}, {192, 56}},
         "LargeVulcanMissile", .02f, 0, .02f, 2},
         .heads = {{92, 48}}, .main = {68, 28, 6, 40}, .sub = {94.5f, 38, 4, 20}, .paintedHead = true},
        {.kind = 505, .kindName = "ATK_laser", .name = "parts_atk_laser", .looks = 10, .width = 5, .height = 4,
         .icon = "icon_part_lazer_##", .controller = "LaserController",
         .weapon = {Beam, {{175, 64}}, "LaserMissile", 0, .1f, .1f, 0}, .heads = {{76, 64}}, .main = {64, 46, 4, 36},
         .sub = {33, 56, 4, 16}, .paintedHead = true},
        {.kind = 506, .kindName = "ATK_railgun", .name = "parts_atk_railgun", .looks = 10, .width = 6, .height = 2,
         .icon = "icon_part_rail_##", .controller = "RailGunController",
         .weapon = {Shots, {{221, 32}}, "RailgunMissile", 0, .2f, .2f, 4}, .main = {44, 12, 5, 40},
         .sub = {8.5f, 24, 3.5f, 16}},
        {.kind = 507, .kindName = "ATK_cannon", .name = "parts_atk_cannon", .looks = 10, .width = 6, .height = 3,
         .icon = "icon_part_canon_##", .controller = "CanonController",
         .weapon = {Shots, {{206, 48}}, "CannonMissile", 0, .04f, .2f, 9}, .heads = {{74, 48}},
         .main = {90, 32, 6, 32}, .sub = {60, 25, 18, 5}, .paintedHead = true},
        {.kind = 508, .kindName = "ATK_guidemissile", .name = "parts_atk_guidemissile", .looks = 10, .width = 3,
         .height = 4, .icon = "icon_part_rocket_##", .controller = "MultiRocketLauncherController",
         .weapon = {Shots, {{84, 22}, {84, 78}, {84, 50}, {84, 106}}, "RocketLauncherMissile", .04f, .02f, .04f, 0},
         .main = {34.5f, 12, 3, 104}, .sub = {58.5f, 12, 3, 104}},
        {.kind = 509, .kindName = "ATK_energyball", .name = "parts_atk_energyball", .looks = 5, .width = 6,
         .height = 6, .icon = "icon_part_leifogen_##", .controller = "EnergyBallController",
         .weapon = {Shots, {{104, 96}}, "EnergyBallMissile", 0, .5f, .2f, 0}, .main = {14, 12, 50, 7},
         .sub = {12, 28, 7, 36}},
        {.kind = 510, .kindName = "ATK_electronic", .name = "parts_atk_electronic", .looks = 5, .width = 5,
         .height = 8, .icon = "icon_part_chainlight_##", .controller = "ChainLightningController",
         .weapon = {Shots, {{152, 128}}, "ChainLightningMissile", 0, .4f, .6f, 0}, .main = {38, 18, 7, 80},
         .sub = {116, 11, 26, 5}},
        {.kind = 511, .kindName = "ATK_wide_laser", .name = "parts_atk_widelaser", .looks = 5, .width = 8, .height = 4,
         .icon = "icon_part_bigmovement_##", .controller = "WideLaserController",
         .weapon = {Beam, {{240, 64}}, "WideLaserMissile", 0, .3f, .1f, 0}, .heads = {{168, 64}}, .arm = {200, 28},
         .main = {76, 18, 7, 92}, .sub = {88, 28, 3.5f, 72}},
        {.kind = 517, .kindName = "ATK_crescendo", .name = "parts_atk_crescendo", .looks = 5, .width = 6, .height = 4,
         .icon = "part_at_portal_gun_##_preview", .controller = "CrescendoController",
         .weapon = {Beam, {{186, 64}}, "SlowhunterMissile", 0, .2f, .1f, 0}, .main = {16, 11, 70, 7},
         .sub = {10, 25, 22, 6}},
        {.kind = 518, .kindName = "ATK_cerberus", .name = "parts_atk_cerberus", .looks = 5, .width = 4, .height = 5,
         .icon = "icon_part_cerberus_##", .controller = "CerberusController",
         .weapon = {Shots, {{128, 80}, {84, 36}, {84, 124}}, "CerberusMissile", .02f, .02f, .04f, 4},
         .heads = {{84, 80}, {40, 36}, {40, 124}}, .main = {11, 62, 7, 36}, .sub = {112, 66, 5, 28}},
        {.kind = 519, .kindName = "ATK_accord", .name = "parts_atk_accord", .looks = 5, .width = 4, .height = 5,
         .icon = "icon_part_accord_##", .controller = "AccordController",
         .weapon = {Shots, {{118, 80}}, "AccordMissile", 0, .06f, .1f, 0}, .main = {11, 50, 7, 60},
         .sub = {58, 22, 34, 4}},
        {.kind = 520, .kindName = "ATK_tron", .name = "parts_atk_tron", .looks = 1, .width = 5, .height = 5,
         .icon = "icon_part_tron_##", .controller = "TronController",
         .weapon = {Shots, {{80, 80}}, "TronMissile", 0, .3f, .3f, 0}, .main = {58, 12.5f, 44, 4},
         .sub = {12.5f, 62, 4, 36}},
        {.kind = 521, .kindName = "ATK_spielban", .name = "parts_atk_spielban", .looks = 5, .width = 4, .height = 5,
         .icon = "icon_part_spielban_##", .controller = "SpielbanController",
         .weapon = {Shots, {{64, 80}}, "SpielbanMissile", 0, .1f, .2f, 0}, .main = {12, 69, 104, 4}, .icons = 1},
        {.kind = 601, .kindName = "SKILL_spot_attack", .name = "parts_skill_spotattack", .looks = 5, .width = 3,
         .height = 8, .icon = "icon_part_intensive_shelling_##", .weapon = {.fire = Aura}, .main = {9.5f, 60, 4, 136},
         .sub = {83, 34, 4, 36}},
        {.kind = 602, .kindName = "SKILL_nuclear", .name = "parts_skill_nuclear", .looks = 5, .width = 4, .height = 6,
         .icon = "icon_part_atomic_bomb_##", .weapon = {Launch, {{64, 96}}, "SkillNuclearMissile", 0, .8f, .8f, 0},
         .main = {46, 15, 36, 6}, .sub = {22, 14, 14, 4}},
        {.kind = 603, .kindName = "SKILL_zzone", .name = "parts_skill_zzone", .looks = 5, .width = 5, .height = 5,
         .icon = "icon_part_z_zone_##", .controller = "ZzoneController", .weapon = {.fire = Aura},
         .main = {56, 8.5f, 48, 4.5f}, .sub = {8.5f, 56, 4.5f, 48}},
        {.kind = 604, .kindName = "SKILL_wideraider", .name = "parts_skill_wideraider", .looks = 5, .width = 4,
         .height = 8, .icon = "icon_part_skill2_##", .weapon = {.fire = Aura}, .main = {77, 22, 6, 212},
         .sub = {11, 104, 4, 48}},
    };
    // clang-format on
}

std::vector<PartFamily> Monsters() {
    std::vector<PartFamily> all = {
        {.kind = 302,
         .kindName = "MON_IC_hangar",
         .name = "parts_mon_ic_hangar",
         .width = 6,
         .height = 3,
         .icon = "icon_mon_interceptor"},
        {.kind = 1001,
         .kindName = "MON_head",
         .name = "parts_mon_head",
         .width = 6,
         .height = 6,
         .icon = "icon_mon_head_main_01"},
        {.kind = 1201,
         .kindName = "MON_parasitic",
         .name = "parts_mon_atk_parasitic",
         .width = 4,
         .height = 3,
         .icon = "icon_mon_smallegg_01",
         .controller = "MonsterParasiticController",
         .weapon = {Shots,
                    {{28, 30}, {64, 66}, {100, 30}, {28, 66}, {64, 30}, {100, 66}},
                    "MonParasiticMissile",
                    .04f,
                    .02f,
                    .04f,
                    0}},
        {.kind = 1202,
         .kindName = "MON_large_parasitic",
         .name = "parts_mon_atk_large_parasitic",
         .width = 5,
         .height = 3,
         .icon = "icon_mon_bigegg",
         .controller = "MonsterLargeParasiticController",
         .weapon =
             {Shots, {{66, 27}, {118, 69}, {118, 27}, {66, 69}}, "MonLargeParasiticMissile", .04f, .02f, .04f, 0}},
        {.kind = 1203,
         .kindName = "MON_tentacle",
         .name = "parts_mon_atk_tentacle",
         .width = 4,
         .height = 4,
         .icon = "icon_mon_small_dentacle",
         .controller = "MonsterTentacleController",
         .weapon = {Beam, {{82, 64}}, "MonTentacleMissile", 0, .1f, .1f, 0}},
        {.kind = 1204,
         .kindName = "MON_eyeflash",
         .name = "parts_mon_atk_eyeflash",
         .width = 4,
         .height = 3,
         .icon = "icon_mon_smalleye",
         .controller = "MonsterEyeFlashController",
         .weapon = {Shots, {{40, 28}, {40, 68}, {92, 48}}, "MonEyeflashMissile", 0, .3f, .3f, 0}},
        {.kind = 1205,
         .kindName = "MON_large_eyeflash",
         .name = "parts_mon_atk_large_eyeflash",
         .width = 5,
         .height = 4,
         .icon = "icon_mon_bigeye_main_01",
         .controller = "MonsterLargeEyeFlashController",
         .weapon = {Shots, {{46, 36}, {46, 92}, {114, 64}}, "MonLargeEyeflashMissile", 0, .3f, .3f, 0}},
        {.kind = 1206,
         .kindName = "MON_spit",
         .name = "parts_mon_atk_spit",
         .width = 5,
         .height = 3,
         .icon = "icon_mon_canon",
         .controller = "MonsterSpitController",
         .weapon = {Shots, {{122, 48}}, "MonSpitMissile", 0, .1f, .2f, 0}},
        {.kind = 1207,
         .kindName = "MON_needle",
         .name = "parts_mon_atk_needle",
         .width = 5,
         .height = 3,
         .icon = "icon_mon_bone_spear",
         .weapon = {Shots, {{170, 48}}, "MonNeedleMissile", 0, .1f, .2f, 0}},
    };
    struct Growth {
        int width, height;
    };
    constexpr Growth below[] = {{4, 2}, {2, 4}, {4, 2}, {2, 6}, {2, 1}, {2, 4}, {2, 2},
                                {3, 3}, {4, 6}, {4, 6}, {5, 5}, {3, 4}, {4, 4}, {3, 2}};
    constexpr Growth above[] = {{3, 2}, {4, 2}, {3, 2}, {3, 2}, {1, 1}, {1, 1}};
    const auto add = [&](int kind, const std::string& name, int number, Growth size) {
        const std::string digits = std::to_string(number);
        all.push_back({.kind = kind,
                       .kindName = "MON_" + name + digits,
                       .name = "parts_mon_" + name + digits,
                       .width = size.width,
                       .height = size.height,
                       .icon = "icon_mon_" + name + (number < 10 ? "_0" : "_") + digits});
    };
    for (int i = 0; i < 14; ++i) add(1101 + i, "bottom_deco", i + 1, below[i]);
    for (int i = 0; i < 6; ++i) add(1115 + i, "deco", i + 1, above[i]);
    return all;
}

// Bridges, holds and ornaments of the crews.
std::vector<PartFamily> Crews() {
    struct Crew {
        std::string name, bridge, ornament;  // the last two: icons
        int bridgeWidth, bridgeHeight, width, height;
    };
    const Crew crews[] = {
        {"alien", "part_cc_alien88", "alien88_deco_preview", 6, 4, 7, 8},
        {"bob", "part_cc_bob", "Handsomebob_preview", 11, 3, 7, 7},
        {"dal", "part_cc_dal", "dal_deco_preview", 8, 4, 8, 7},
        {"haste", "part_cc_haste", "Haste_deco_preview", 6, 4, 6, 4},
        {"mondo", "part_cc_mondo", "MGU_deco_preview", 6, 8, 8, 8},
        {"lyx", "part_cc_lyx", "Orbel_lyx_deco_preview", 6, 4, 5, 5},
        {"zeta", "part_cc_zeta", "Zeta_deco_preview", 14, 6, 6, 5},
    };
    std::vector<PartFamily> all = {{.kind = 9,
                                    .kindName = "CC_xmas",
                                    .name = "parts_cc_xmas",
                                    .width = 7,
                                    .height = 4,
                                    .icon = "part_santa_01",
                                    .iconSize = 420}};
    for (int i = 0; const Crew& crew : crews) {
        all.push_back({.kind = 2 + i,
                       .kindName = "CC_" + crew.name,
                       .name = "parts" + crew.bridge.substr(4),
                       .width = crew.bridgeWidth,
                       .height = crew.bridgeHeight,
                       .icon = crew.bridge,
                       .iconSize = kMapShip});
        for (int hold = 1; hold <= 3; ++hold) {
            const std::string name = crew.name + "_0" + std::to_string(hold);
            all.push_back({.kind = 2000 + 10 * i + hold,
                           .kindName = "CARGO_" + name,
                           .name = "parts_cargo_" + name,
                           .width = hold == 1 ? 8 : 6,
                           .height = 3,
                           .icon = "part_etc_cargo_" + name});
        }
        all.push_back({.kind = 2101 + 10 * i,
                       .kindName = "DECO_" + crew.name + "_01",
                       .name = "parts_deco_" + crew.name + "_01",
                       .width = crew.width,
                       .height = crew.height,
                       .icon = crew.ornament});
        ++i;
    }
    return all;
}

std::vector<PartFamily> Landmarks() {
    // clang-format off
    return {
        {.kind = 3001, .kindName = "COLONY_food01", .name = "parts_colony_food01", .width = 4, .height = 6,
         .icon = "icon_cln_food_01", .iconSize = kMapShip},
        {.kind = 3002, .kindName = "COLONY_iron01", .name = "parts_colony_iron01", .width = 6, .height = 5,
         .icon = "icon_cln_metal_01", .iconSize = kMapShip},
        {.kind = 3003, .kindName = "COLONY_uranium01", .name = "parts_colony_uranium01", .width = 4, .height = 8,
         .icon = "icon_cln_uranium_01", .iconSize = kMapShip},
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

std::vector<PartFamily> MakeFamilies() {
    std::vector<PartFamily> all;
    for (std::vector<PartFamily>& some : std::vector{Machines(), Weapons(), Monsters(), Crews(), Landmarks()})
        all.insert(all.end(), some.begin(), some.end());
    return all;
}

}  // namespace

std::string PartFamily::Icon(int look) const {
    std::string name = icon;
    const size_t digits = name.find("##");
    if (digits != name.npos) name.replace(digits, 2, (look < 10 ? "0" : "") + std::to_string(look));
    return name;
}

const std::vector<PartFamily>& PartFamilies() {
    static const std::vector<PartFamily> families = MakeFamilies();
    return families;
}

const PartFamily* FindPartFamily(int kind) {
    static const auto byKind = [] {
        std::map<int, const PartFamily*> all;
        for (const PartFamily& family : PartFamilies()) all[family.kind] = &family;
        return all;
    }();
    const auto found = byKind.find(kind);
    return found == byKind.end() ? nullptr : found->second;
}

std::string PartKindName(int kind) {
    const PartFamily* family = FindPartFamily(kind);
    return kind == ATK_ninetail ? "ATK_ninetail" : kind == ATK_buffalo ? "ATK_buffalo" : family ? family->kindName : "";
}

const PartFamily* FindPartFamily(const std::string& name, int& look) {
    static const auto byName = [] {
        std::map<std::string, std::pair<const PartFamily*, int>> all;
        for (const PartFamily& family : PartFamilies())
            for (int i = 1; i <= family.Looks(); ++i) all[family.Template(i)] = {&family, i};
        return all;
    }();
    const auto found = byName.find(name);
    if (found == byName.end()) return nullptr;
    look = found->second.second;
    return found->second.first;
}
