/*
 * Turns the items fitted to a part into the values that the battle reads from it. CheckMyEquip
 * clears the old effects, then looks up the id of each item in kEffects and runs the function
 * found there on the part. Most functions set or add to fields of the part; the study items also
 * write to PartsManager, and repair kits go into a list. Each field that is added to is cleared
 * first, so calling it again does not double an effect.
 */
#include "battle/PartsEquip.h"

#include "engine/basics/Numbers.h"
#include "ship/PartsManager.h"

namespace {

// The values of an item are stored in tenths; shares in tenths of a percent.
constexpr float Share(int value) { return static_cast<float>(value) * 0.001f; }
// A stored 125 reads as 12.5 here, but as 0.125 through Share, which is the same 12.5 percent
// written as a factor.
constexpr float Tenths(int value) { return static_cast<float>(value) * 0.1f; }

// Plain function pointers are enough because no lambda in the table captures anything: all that an
// effect needs comes in as the part and the item.
struct EquipEffect {
    EEquip item;
    void (*apply)(PartsEquip& part, const MyItem& item);
};

// Study parts that fall send out craft. The manager keeps the counts of each side.
void CountStudy(PartsEquip& part, const MyItem& item, int PartsEquip::*own, int PartsManager::*mine,
                int PartsManager::*enemys) {
    // The member pointers let one function serve three kinds of study. The part and its side's
    // counter in the manager get the same number, which is set and not added. It depends on
    // bEnemyParts being up to date.
    PartsManager& all = *PartsManager::instance();
    part.*own = all.*(part.bEnemyParts ? enemys : mine) = RoundToInt(Tenths(item.equip_value_1));
}

void AddRepairKit(PartsEquip& part, const MyItem& item) {
    const auto kit = Make<EquipBattleListItem>(item);
    // The value is a time in tenths: 55 becomes 5.5. The kit starts out active.
    kit->checkTimeValue = Tenths(item.equip_value_1);
    kit->bActive = true;
    part.listEquipNeedCor.push_back(kit);
}

// clang-format off
// What items do for the part that carries them. Others act when it hits something.
const EquipEffect kEffects[] = {
    {eInterceptor_factory, [](auto& part, auto& item) { part.fItctFactoryAddDamagePer += Share(item.equip_value_1); }},
    {eNatters_lab, [](auto& part, auto& item) {
         // The three pointers have to name the same study: first the part's own count, then the
         // player's counter, then the enemy's.
         CountStudy(part, item, &PartsEquip::nNStudyDestroyedCount, &PartsManager::nMyNatStudyItctDestroyedCount,
                    &PartsManager::nEmNatStudyItctDestroyedCount);
     }},
    {eMarcelines_lab, [](auto& part, auto& item) {
         CountStudy(part, item, &PartsEquip::nMStudyDestroyedCount, &PartsManager::nMyMarStudyItctDestroyedCount,
                    &PartsManager::nEmMarStudyItctDestroyedCount);
     }},
    {eSwordfishs_lab, [](auto& part, auto& item) {
         CountStudy(part, item, &PartsEquip::nSStudyDestroyedCount, &PartsManager::nMySwoStudyItctDestroyedCount,
                    &PartsManager::nEmSwoStudyItctDestroyedCount);
     }},
    {eBeamby, [](auto& part, auto& item) { part.fDecreaseMissileDelay += Share(item.equip_value_1); }},
    {eHammer, [](auto& part, auto& item) { part.nGuideMissilePercent = RoundToInt(Tenths(item.equip_value_1)); }},
    {eVulcan_V, [](auto& part, auto& item) { part.nRangeMissilePercent = RoundToInt(Tenths(item.equip_value_1)); }},
    {eSun_power, [](auto& part, auto&) { part.bDamageAddShield = true; }},
    {eNo_mercy, [](auto& part, auto& item) { part.nChangeTargetTime = Tenths(item.equip_value_1); }},
    {ePanda_tank, [](auto& part, auto& item) { part.nPowerMissilePer = RoundToInt(Tenths(item.equip_value_1)); }},
    {eWing_buster, [](auto& part, auto& item) {
         part.nChangeBrokenTarget = RoundToInt(Tenths(item.equip_value_1));
         part.bContinueFire = true;
     }},
    {eAegis_shield, [](auto& part, auto& item) {
         // Uses all three values of the item. Only the delay keeps its tenths, so 25 stays 2.5,
         // while amount and count become whole numbers.
         part.nShieldRecoveryDelay = Tenths(item.equip_value_1);
         part.nShieldRecoveryAmount = ToInt(Tenths(item.equip_value_2));
         part.nShieldRecoveryCount = ToInt(Tenths(item.equip_value_3));
     }},
    {eInduction_shield, [](auto& part, auto& item) { part.nPerfectDefencePercent = RoundToInt(Tenths(item.equip_value_1)); }},
    {ePower_supply, [](auto& part, auto& item) {
         part.fPowerSupplyAddDamagePer += Share(item.equip_value_1);
         // Beyond the damage share, this makes the part the ship's source of power and prepares
         // its circle, which needs the part to be on a ship already.
         part.CreateEffectPowerSulply();
     }},
    {eExplosive_ammo, [](auto& part, auto& item) { part.fExplosiveAddDamagePer += Share(item.equip_value_1); }},
    {eStrong_motor, [](auto& part, auto& item) { part.fDecreaseMissileDelay += Share(item.equip_value_1); }},
    {eSteel_bulletproof_pad_ver_1, [](auto& part, auto& item) { part.fSteelBulletproofPadAddHpPer += Share(item.equip_value_1); }},
    {eSteel_bulletproof_pad_ver_2, [](auto& part, auto& item) { part.nSteelBulletproofPadAddHp += FloorToInt(Tenths(item.equip_value_1)); }},
    {eEnergy_emergency_recovery_kit, AddRepairKit},
    {eThick_silicon_carbide_pad, [](auto& part, auto& item) { part.fticksiliconcarbidepad += Share(item.equip_value_1); }},
    {eEnergy_shield, [](auto& part, auto&) { part.bImmuneEquip = true; }},
    {eDamage_absorption_pad, [](auto& part, auto& item) { part.fDamageAbsorptionpad += Share(item.equip_value_1); }},
};
// clang-format on

}  // namespace

// Needs dataParts to be set, since the cargo flag and the items are read from it.
void PartsEquip::CheckMyEquip(bool enemy) {
    bImmuneEquip = bShieldRecoverying = bContinueFire = false;
    fticksiliconcarbidepad = fDamageAbsorptionpad = fSteelBulletproofPadAddHpPer = 0;
    fDecreaseMissileDelay = fFreesingRate = fVirusStopTime = fExplosiveAddDamagePer = 0;
    fItctFactoryAddDamagePer = fPowerSupplyAddDamagePer = 0;
    nSteelBulletproofPadAddHp = nNStudyDestroyedCount = nMStudyDestroyedCount = nSStudyDestroyedCount = 0;
    listEquipNeedCor.clear();
    // Has to be set before the loop, because the study effects choose the counter of a side by it.
    bEnemyParts = enemy;
    // A part in cargo leaves with its effects cleared, so its items do nothing until it is called
    // again after the move.
    if (dataParts->is_in_cargo == 1) return;
    for (const Shared<MyItem>& item : dataParts->arr_my_item) {
        // An empty slot is treated like an item without an entry, such as one that acts only on a
        // hit: both are passed over.
        const auto* effect =
            item ? std::ranges::find(kEffects, item->id_lut_item, &EquipEffect::item) : std::end(kEffects);
        if (effect != std::end(kEffects)) effect->apply(*this, *item);
    }
}
