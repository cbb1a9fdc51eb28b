#include "battle/PartsEquip.h"

#include "engine/Numbers.h"
#include "ship/PartsManager.h"

namespace {

// The values of an item are stored in tenths; shares in tenths of a percent.
constexpr float Share(int value) { return static_cast<float>(value) * 0.001f; }
constexpr float Tenths(int value) { return static_cast<float>(value) * 0.1f; }

struct Effect {
    int item;
    void (*apply)(PartsEquip& part, const MyItem& item);
};

// Study parts that fall send out craft. The manager keeps the counts of each side.
void CountStudy(PartsEquip& part, const MyItem& item, int PartsEquip::*own, int PartsManager::*mine, int PartsManager::*enemys) {
    PartsManager& all = *PartsManager::instance();
    part.*own = all.*(part.bEnemyParts ? enemys : mine) = RoundToInt(Tenths(item.equip_value_1));
}

void AddRepairKit(PartsEquip& part, const MyItem& item) {
    const auto kit = Make<EquipBattleListItem>(item);
    kit->checkTimeValue = Tenths(item.equip_value_1);
    kit->bActive = true;
    part.listEquipNeedCor.push_back(kit);
}

// What items do for the part that carries them. Others act when it hits something.
const Effect kEffects[] = {
    {904, [](auto& part, auto& item) { part.fItctFactoryAddDamagePer += Share(item.equip_value_1); }},
    {906, [](auto& part, auto& item) {
         CountStudy(part, item, &PartsEquip::nNStudyDestroyedCount, &PartsManager::nMyNatStudyItctDestroyedCount,
                    &PartsManager::nEmNatStudyItctDestroyedCount);
     }},
    {907, [](auto& part, auto& item) {
         CountStudy(part, item, &PartsEquip::nMStudyDestroyedCount, &PartsManager::nMyMarStudyItctDestroyedCount,
                    &PartsManager::nEmMarStudyItctDestroyedCount);
     }},
    {908, [](auto& part, auto& item) {
         CountStudy(part, item, &PartsEquip::nSStudyDestroyedCount, &PartsManager::nMySwoStudyItctDestroyedCount,
                    &PartsManager::nEmSwoStudyItctDestroyedCount);
     }},
    {910, [](auto& part, auto& item) { part.fDecreaseMissileDelay += Share(item.equip_value_1); }},
    {911, [](auto& part, auto& item) { part.nGuideMissilePercent = RoundToInt(Tenths(item.equip_value_1)); }},
    {912, [](auto& part, auto& item) { part.nRangeMissilePercent = RoundToInt(Tenths(item.equip_value_1)); }},
    {913, [](auto& part, auto&) { part.bDamageAddShield = true; }},
    {914, [](auto& part, auto& item) { part.nChangeTargetTime = Tenths(item.equip_value_1); }},
    {915, [](auto& part, auto& item) { part.nPowerMissilePer = RoundToInt(Tenths(item.equip_value_1)); }},
    {916, [](auto& part, auto& item) {
         part.nChangeBrokenTarget = RoundToInt(Tenths(item.equip_value_1));
         part.bContinueFire = true;
     }},
    {920, [](auto& part, auto& item) {
         part.nShieldRecoveryDelay = Tenths(item.equip_value_1);
         part.nShieldRecoveryAmount = ToInt(Tenths(item.equip_value_2));
         part.nShieldRecoveryCount = ToInt(Tenths(item.equip_value_3));
     }},
    {921, [](auto& part, auto& item) { part.nPerfectDefencePercent = RoundToInt(Tenths(item.equip_value_1)); }},
    {926, [](auto& part, auto& item) {
         part.fPowerSupplyAddDamagePer += Share(item.equip_value_1);
         part.CreateEffectPowerSulply();
     }},
    {1006, [](auto& part, auto& item) { part.fExplosiveAddDamagePer += Share(item.equip_value_1); }},
    {1007, [](auto& part, auto& item) { part.fDecreaseMissileDelay += Share(item.equip_value_1); }},
    {1008, [](auto& part, auto& item) { part.fSteelBulletproofPadAddHpPer += Share(item.equip_value_1); }},
    {1009, [](auto& part, auto& item) { part.nSteelBulletproofPadAddHp += FloorToInt(Tenths(item.equip_value_1)); }},
    {1010, AddRepairKit},
    {1011, [](auto& part, auto& item) { part.fticksiliconcarbidepad += Share(item.equip_value_1); }},
    {1012, [](auto& part, auto&) { part.bImmuneEquip = true; }},
    {1013, [](auto& part, auto& item) { part.fDamageAbsorptionpad += Share(item.equip_value_1); }},
};

}  // namespace

void PartsEquip::CheckMyEquip(bool enemy) {
    bImmuneEquip = bShieldRecoverying = bContinueFire = false;
    fticksiliconcarbidepad = fDamageAbsorptionpad = fSteelBulletproofPadAddHpPer = 0;
    fDecreaseMissileDelay = fFreesingRate = fVirusStopTime = fExplosiveAddDamagePer = 0;
    fItctFactoryAddDamagePer = fPowerSupplyAddDamagePer = 0;
    nSteelBulletproofPadAddHp = nNStudyDestroyedCount = nMStudyDestroyedCount = nSStudyDestroyedCount = 0;
    listEquipNeedCor.clear();
    bEnemyParts = enemy;
    if (dataParts->is_in_cargo == 1) return;
    for (const Shared<MyItem>& item : dataParts->arr_my_item) {
        const auto* effect = item ? std::ranges::find(kEffects, item->id_lut_item, &Effect::item) : std::end(kEffects);
        if (effect != std::end(kEffects)) effect->apply(*this, *item);
    }
}
