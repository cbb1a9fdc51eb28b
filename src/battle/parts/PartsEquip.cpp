/*
 * Turns the items fitted in a part into the numbers that the fight reads. CheckMyEquip first
 * resets the sums, then picks the items that count, and last runs the table's effect for each of
 * them; an item without an entry does nothing at this stage. The order matters, because effects
 * add to the sums and read which side the part is on. Some effects prepare things only while a
 * battle runs, so the same items give less outside one. The counts stored for study parts are used
 * later, when such a part is destroyed, to send out craft. Items for test battles are made here
 * too, from a fixed table or from the tester's settings.
 */
#include "battle/parts/PartsEquip.h"

#include "battle/BattleManager.h"
#include "battle/TestBattleEquipSettingManager.h"
#include "battle/parts/EquipValues.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "net/WWWServer.h"
#include "resources/ResManager.h"
#include "ship/PartsManager.h"
#include "weapons/EffectAnimation.h"
#include "weapons/EffectPoolManager.h"

namespace {

// Only the strongest item of each of these kinds counts in battle, by this value.
constexpr std::pair<EEquip, int MyItem::*> kUniqueItems[] = {{eIce_bomb, &MyItem::equip_value_2},
                                                             {eHydrochloric_acid_bomb, &MyItem::equip_value_3},
                                                             {eVirus_grenade, &MyItem::equip_value_2}};

// Upper bound for random item ids. Timed effects recognise an item by its id together with its
// kind, so test items should rarely share one.
constexpr int kTestItemIds = 10'000'000;
// The ids that GetTestEquip accepts; for others it returns null.
constexpr KindRange kEquipmentIds[] = {{eCommand_center, ePower_supply}, {eIce_bomb, eDamage_absorption_pad}};

// The values of equipment in test battles; what is not listed has none.
struct TestValues {
    EEquip item;
    int first, second = 0, third = 0;
};
// clang-format off
constexpr TestValues kTestValues[] = {
    {eWoozoo_bakery, 500, 20}, {eIronworks, 500, 20}, {eInterceptor_factory, 10000},
    {eNatters_lab, 50}, {eMarcelines_lab, 50}, {eSwordfishs_lab, 50},
    {eBeamby, 2000}, {eHammer, 1000}, {eVulcan_V, 1000}, {eSun_power, 1000}, {eNo_mercy, 3}, {ePanda_tank, 500},
    {eWing_buster, 1000}, {eAegis_shield, 50, 300, 10}, {eInduction_shield, 500}, {ePower_supply, 500},
    {eIce_bomb, 50, 1000}, {eBuiltin_energy_amplifier, 1000, 1000}, {eHydrochloric_acid_bomb, 45, 5, 93},
    {eVirus_grenade, 1000, 50}, {eEnergy_absorbing_device, 500}, {eExplosive_ammo, 1000}, {eStrong_motor, 1000},
    {eSteel_bulletproof_pad_ver_1, 500}, {eSteel_bulletproof_pad_ver_2, 5000},
    {eEnergy_emergency_recovery_kit, 20, 100}, {eThick_silicon_carbide_pad, 900}, {eDamage_absorption_pad, 500},
};
// clang-format on

struct EquipEffect {
    EEquip item;
    // A plain function pointer, so the lambdas in the table may capture nothing and work on the
    // part and item alone.
    void (*apply)(PartsEquip& part, MyItem& item);
};

// Study parts that fall send out craft. The manager keeps the counts of each side.
void CountStudy(PartsEquip& part, const MyItem& item, int PartsEquip::*own, int PartsManager::*mine,
                int PartsManager::*enemys) {
    PartsManager& all = *PartsManager::instance();
    // Sets the part's own count and the one of its side in the manager in one go. It replaces the
    // old numbers rather than adding to them, and bEnemyParts must be right by now.
    part.*own = all.*(part.bEnemyParts ? enemys : mine) = RoundToInt(Tenths(item.equip_value_1));
}

void AddPerfectDefence(PartsEquip& part, MyItem& item) {
    constexpr int kBlockEffects = 10;
    // Set before the battle check, so the chance is known outside battles too; just the effects
    // below need a battle.
    part.nPerfectDefencePercent = RoundToInt(Tenths(item.equip_value_1));
    const Ref<BattleManager> battle = PublicFunc::instance()->IsBattleIng() ? BattleManager::instance() : nullptr;
    if (!battle) return;
    const Ref<EffectAnimation> block = EffectAnimation::Pattern(ResManager::effBlock);
    // Fills the pool ahead of time with switched-off copies. Each call in a battle adds ten more.
    for (int i = 0; i < kBlockEffects; ++i)
        EffectPoolManager::instance()->AddEffectPool(block, battle->transEffectmissile)->object->SetActive(false);
}

// Its first value is how long it burns, its second the time from one tick to the next.
void AddAcid(PartsEquip& part, MyItem& item) {
    if (!PublicFunc::instance()->IsBattleIng()) return;
    // The item's grade limits how many stacks one attacker can build up. TakeAcid copies it into
    // the victim's entry.
    part.nMaxAccAcidCount = item.GetEquipGrade(*WWWServer::instance());
    // The number of ticks: 45 and 5 give 9. A tick time below 1 would divide by zero or turn
    // negative, so it gives a single tick.
    part.nMaxAcidCount = item.equip_value_2 < 1 ? 1 : item.equip_value_1 / item.equip_value_2;
}

void AddRepairKit(PartsEquip& part, MyItem& item) {
    // The first value is the time between two repairs. The entry runs in EquipTimer, which this
    // call starts if it is the part's first in a battle.
    part.AddTimedEntry(item).checkTimeValue = Tenths(item.equip_value_1);
}

// clang-format off
// What items do for the part that carries them. Others act when it hits something.
const EquipEffect kEffects[] = {
    {eInterceptor_factory, [](auto& part, auto& item) { part.fItctFactoryAddDamagePer += Share(item.equip_value_1); }},
    {eNatters_lab, [](auto& part, auto& item) {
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
    {eBad_touch, [](auto& part, auto&) { part.bAbleAttackPartsWithBadTouch = true; }},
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
         part.nShieldRecoveryDelay = Tenths(item.equip_value_1);
         part.nShieldRecoveryAmount = ToInt(Tenths(item.equip_value_2));
         part.nShieldRecoveryCount = ToInt(Tenths(item.equip_value_3));
     }},
    {eInduction_shield, AddPerfectDefence},
    {eHydrochloric_acid_bomb, AddAcid},
    {ePower_supply, [](auto& part, auto& item) {
         part.fPowerSupplyAddDamagePer += Share(item.equip_value_1);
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

void PartsEquip::CheckMyEquip(bool enemy) {
    // Everything that effects add to with += must go back to zero here, or a second call would
    // count the items twice. A new effect that adds up needs its field in this block.
    bImmuneEquip = bShieldRecoverying = bContinueFire = bAbleAttackPartsWithBadTouch = false;
    fticksiliconcarbidepad = fDamageAbsorptionpad = fSteelBulletproofPadAddHpPer = 0;
    fDecreaseMissileDelay = fFreesingRate = fVirusStopTime = fExplosiveAddDamagePer = 0;
    fItctFactoryAddDamagePer = fPowerSupplyAddDamagePer = 0;
    nSteelBulletproofPadAddHp = nNStudyDestroyedCount = nMStudyDestroyedCount = nSStudyDestroyedCount = 0;
    // This also ends ice, acid and viruses from earlier hits. Repair kits come back when their
    // effect runs below.
    listEquipNeedCor.clear();
    // Must come before the effects, since CountStudy chooses the side by it.
    bEnemyParts = enemy;
    listActiveItem.clear();
    const bool battle = PublicFunc::instance()->IsBattleIng();
    // AddTimedEntry starts a timer whenever the list is empty, as it is now. If the old one went
    // on, two would run and every clock would go twice as fast.
    StopRoutine(&PartsEquip::EquipTimer);
    // A part in the cargo hold ends here with no active items and its sums at zero.
    if (dataParts->is_in_cargo == 1) return;
    listActiveItem = dataParts->arr_my_item;
    // Has to run before the null entries are erased, because it matches items to equip by slot
    // number.
    if (battle) DropWeakerDuplicates();
    std::erase(listActiveItem, nullptr);
    for (const Shared<MyItem>& item : listActiveItem) {
        const auto* effect = std::ranges::find(kEffects, item->id_lut_item, &EquipEffect::item);
        if (effect != std::end(kEffects)) effect->apply(*this, *item);
    }
}

// Of two equally strong items the earlier one stays.
void PartsEquip::DropWeakerDuplicates() {
    for (const auto& [id, strength] : kUniqueItems) {
        std::optional<size_t> best;
        for (size_t slot = 0; slot < listActiveItem.size(); ++slot) {
            if (!listActiveItem[slot] || listActiveItem[slot]->id_lut_item != id) continue;
            if (!best) {
                best = slot;
                continue;
            }
            const bool stronger = (*listActiveItem[slot]).*strength > (*listActiveItem[*best]).*strength;
            // The exchange makes this slot the best one and yields the former best as the loser.
            // Strengths 1000, 1500, 1200: the second beats the first, which is dropped; then the
            // third loses to the second and is dropped.
            const size_t weaker = stronger ? std::exchange(*best, slot) : slot;
            // Set to null rather than erased, so that the slots after it keep their numbers during
            // the search.
            listActiveItem[weaker] = nullptr;
            // Keeps the ids in step with the items. The record may have more items than equip has
            // places.
            if (weaker < equip.size()) equip[weaker] = 0;
        }
    }
}

void PartsEquip::CheckDestroyParts(PartsController& parts, ShipData& thisShip) {
    const int kind = dataParts->kind_parts;
    // Comes before the battle check, so a lost power supply is handled outside battles too.
    if (thisShip.suplyPowerParts == &parts) thisShip.CheckPowerSuplyDestroy();
    if (kind < IC_stydy_natter || kind > IC_stydy_swordfish || !PublicFunc::instance()->IsBattleIng()) return;
    // The three study kinds must follow one another in the order of counts. The second gives lab
    // 1, reads counts[1] and calls interceptor kind 2.
    const int lab = kind - IC_stydy_natter;
    const int counts[] = {nNStudyDestroyedCount, nMStudyDestroyedCount, nSStudyDestroyedCount};
    if (counts[lab] >= 1)
        BattleManager::instance()->CallItctWhenStudyDestroyed(static_cast<EInterceptorKind>(lab + 1), parts,
                                                              bEnemyParts);
}

// The draw starts at 0 and must be below the value, so 0 or less never succeeds; 250 succeeds
// about one time in four.
bool PartsEquip::GetActivated(float value) { return static_cast<float>(Random::Range(0, 1000)) < value; }

Shared<MyItem> PartsEquip::GetMyItem(int id, int val1, int val2, int val3) {
    const auto item = Make<MyItem>();
    item->id_item = Random::Range(1, kTestItemIds);
    item->id_lut_item = id;
    item->equip_value_1 = val1;
    item->equip_value_2 = val2;
    item->equip_value_3 = val3;
    return item;
}

// In the test of a single weapon the player's items have the values that the tester has set.
Shared<MyItem> PartsEquip::GetTestEquip(int id, bool enemy, int idx) {
    if (idx == 0) idx = Random::Range(1, kTestItemIds);
    const Ref<BattleManager> battle = PublicFunc::instance()->IsBattleIng() ? BattleManager::instance() : nullptr;
    if (battle && battle->bTestAttackPartsBattle && !enemy &&
        TestBattleEquipSettingManager::instance()->ePartsKind != Comandcenter) {
        for (const Shared<MyItem>& item : TestBattleEquipSettingManager::instance()->MakeEquip()) {
            if (item->id_lut_item != id) continue;
            item->id_item = idx;
            return item;
        }
        // The tester has not set this item, so it is left out rather than taken from the table.
        return {};
    }
    if (!AnyHas(kEquipmentIds, id)) return {};
    const auto* values = std::ranges::find(kTestValues, id, &TestValues::item);
    // A known item without values still exists, so effects that just set a flag work with it.
    if (values == std::end(kTestValues)) return GetMyItem(id, 0, 0, 0);
    return GetMyItem(id, values->first, values->second, values->third);
}
