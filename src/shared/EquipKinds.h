// What can be fitted into a part, by the ids of its items.
#pragma once

#include <array>

enum EEquip : int {
    eCommand_center = 901,
    eWoozoo_bakery,
    eIronworks,
    eInterceptor_factory,
    eInterceptor_garage,
    eNatters_lab,
    eMarcelines_lab,
    eSwordfishs_lab,
    eBad_touch,
    eBeamby,
    eHammer,
    eVulcan_V,
    eSun_power,
    eNo_mercy,
    ePanda_tank,
    eWing_buster,
    eAegis_shield = 920,
    eInduction_shield,
    ePower_supply = 926,
    eIce_bomb = 1001,
    eBuiltin_energy_amplifier,
    eHydrochloric_acid_bomb,
    eVirus_grenade,
    eEnergy_absorbing_device,
    eExplosive_ammo,
    eStrong_motor,
    eSteel_bulletproof_pad_ver_1,
    eSteel_bulletproof_pad_ver_2,
    eEnergy_emergency_recovery_kit,
    eThick_silicon_carbide_pad,
    eEnergy_shield,
    eDamage_absorption_pad,
};

// It raises the grade of another piece, and fits no part.
inline constexpr int kUpgradeKit = 999;

// These have no values to roll, and exist in the best grade alone.
inline constexpr std::array<int, 3> kOfBestGradeAlone = {eBad_touch, kUpgradeKit, eEnergy_shield};
inline constexpr int kBestGrade = 4;  // 1 to 4 are C, B, A and S
