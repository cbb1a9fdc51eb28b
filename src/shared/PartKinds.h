// The kinds of ship parts that have rules of their own. The part table knows all of them.
#pragma once

// Numbers the part kinds in blocks and names inclusive ranges over them, so that a rule can ask
// about a whole family of kinds in one test. Records and table rows carry a kind as a plain int
// that rules compare with these values, so renumbering one changes what existing data means. First
// and Last names mark the ends of a block and may share a number with a real kind: 1201 is both
// FirstMonsterWeapon and MON_parasitic.
enum EKindParts : int {
    Comandcenter = 1,
    LastComandcenter = 9,  // 2 to 9: of crews
    SupportShip = 50,
    PD_food = 101,
    PD_iron = 102,
    IC_production = 201,
    IC_hangar = 301,
    MON_IC_hangar = 302,
    IC_stydy_natter = 401,
    IC_stydy_marceline = 402,
    IC_stydy_swordfish = 403,
    IC_stydy_viper = 404,
    ATK_vulcan = 501,
    ATK_mini_laser = 502,
    ATK_mini_cannon = 503,
    ATK_large_vulcan = 504,
    ATK_laser = 505,
    ATK_railgun = 506,
    ATK_cannon = 507,
    ATK_guidemissile = 508,
    ATK_energyball = 509,
    ATK_electronic = 510,
    ATK_wide_laser = 511,
    DEF_all = 512,
    DEF_section = 513,
    DEF_physical_flare = 514,
    DEF_energy_flare = 515,
    DEF_nightingale = 516,
    ATK_crescendo = 517,
    ATK_cerberus = 518,
    ATK_accord = 519,
    ATK_tron = 520,
    ATK_spielban = 521,
    ATK_ninetail = 522,
    ATK_buffalo = 523,
    SKILL_spot_attack = 601,
    SKILL_nuclear = 602,
    SKILL_zzone = 603,
    SKILL_wideraider = 604,
    POWER_system = 701,
    LEGEND_RANK1 = 801,
    LEGEND_RANK2 = 802,
    LEGEND_RANK3 = 803,
    GUILD_PARTS01 = 901,
    MON_head = 1001,
    LastMonsterHead = 1004,
    FirstMonsterDeco = 1101,
    LastMonsterDeco = 1120,
    FirstMonsterWeapon = 1201,
    MON_parasitic = 1201,
    MON_large_parasitic = 1202,
    MON_tentacle = 1203,
    MON_eyeflash = 1204,
    MON_large_eyeflash = 1205,
    MON_spit = 1206,
    MON_needle = 1207,
    LastMonsterWeapon = 1207,
    FirstColony = 3001,
    LastColony = 3003,
};

// Both ends belong to the range, so a range of one kind has `first` equal to `last`.
struct KindRange {
    int first, last;
    bool Has(int kind) const { return kind >= first && kind <= last; }
};
template <class Ranges>
bool AnyHas(const Ranges& ranges, int kind) {
    for (const KindRange& range : ranges)
        if (range.Has(kind)) return true;
    return false;
}

// kStudyParts ends at 403, so IC_stydy_viper (404) is outside it. A kind numbered beyond a range's
// last entry joins it only when that end is moved.
inline constexpr KindRange kCommandCentres{Comandcenter, LastComandcenter}, kProducerParts{PD_food, PD_iron},
    kStudyParts{IC_stydy_natter, IC_stydy_swordfish}, kSkillParts{SKILL_spot_attack, SKILL_wideraider},
    kLegendParts{LEGEND_RANK1, LEGEND_RANK3}, kMonsterHeads{MON_head, LastMonsterHead},
    kMonsterDecorations{FirstMonsterDeco, LastMonsterDeco}, kMonsterWeapons{FirstMonsterWeapon, LastMonsterWeapon},
    kColonies{FirstColony, LastColony};
