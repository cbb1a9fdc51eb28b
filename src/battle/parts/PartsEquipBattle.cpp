// Equipment in a fight: what it does to a hit, and the ice, acid, viruses and repairs that go on over time.
#include "battle/BattleManager.h"
#include "battle/parts/EffectTimeAnimation.h"
#include "battle/parts/EquipValues.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/templates/Templates.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/GeneralLUTParts.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/DmgHudTextManager.h"
#include "weapons/Missile.h"
#include "weapons/craft/InterceptorController.h"

namespace {

constexpr float kIceGrowSeconds = 0.21f;  // until the ice covers the part and stands still

// Rounds down, so small amounts may lose their share: 0.1 of 9 is 0.
int FlooredShare(float share, int amount) { return FloorToInt(share * static_cast<float>(amount)); }

// The drone that fired the shot, if it was one of a Tron part's.
Ref<InterceptorController> FiringDrone(const Missile& missile) {
    // Null means that the part itself fired; callers then use the part instead.
    return missile.fromParts && missile.fromParts->kind_parts == ATK_tron ? missile.fromItct : nullptr;
}

void AddAcidStack(EquipBattleListItem& acid) {
    if (acid.missile && FindMissileKind(acid.missile->missile_kind).strikesSteadily) {
        // A steady beam hits again and again, so only one hit in acidIgnoreLaserTick counts. With
        // 5, four hits return here, and the fifth adds a stack and starts the count anew.
        if (++acid.nAcidLaserTickCount < PublicVar::acidIgnoreLaserTick) return;
        acid.nAcidLaserTickCount = 0;
    }
    if (acid.nAccAcidCount < acid.nMaxAccAcidCount) ++acid.nAccAcidCount;
    // Starts the ticks again, so a further hit prolongs the acid even when the stacks are full.
    acid.nAcidCount = 1;
}

}  // namespace

void PartsEquip::OnCreate() {
    // Outside battles the effects stay null, which is why the methods that play them check first.
    if (!PublicFunc::instance()->IsBattleIng()) return;
    effectFreesing = Instantiate<EffectTimeAnimation>("Effects/NewEffect/Effect_Ice", object);
    effectVirus = Instantiate<EffectTimeAnimation>("Effects/NewEffect/Effect_Virus", object);
    effectAcid = Instantiate<EffectTimeAnimation>("Effects/NewEffect/Effect_Acid", object);
    effectHPRecovery = Instantiate<EffectTimeAnimation>("Effects/NewEffect/Effect_HPRecovery", object);
    effectSPRecovery = Instantiate<EffectTimeAnimation>("Effects/NewEffect/Effect_SPRecovery", object);
}

void PartsEquip::StartAcidbomb() {
    if (effectAcid) effectAcid->StartAnimation(*childPartsController, false);
}

void PartsEquip::StartVirus() {
    if (effectVirus) effectVirus->StartAnimation(*childPartsController, true);
}

void PartsEquip::EndVirus() {
    // EquipTimer calls this in every pass without a virus, so it must do nothing when the effect
    // is not playing.
    if (effectVirus && effectVirus->IsPlay()) effectVirus->StopAnimtion();
}

void PartsEquip::StartFreezing(float freezingTime) {
    if (effectFreesing) effectFreesing->StartAnimationWithPause(*childPartsController, kIceGrowSeconds, freezingTime);
}

Ref<DmgHudTextManager> PartsEquip::GetDMHT() {
    if (!htm) htm = DmgHudTextManager::instance();
    return htm;
}

int PartsEquip::RecoveryHP(int value) {
    // Also catches a repair kit on an undamaged part, where the missing points come to 0, so no
    // effect or text appears.
    if (value < 1) return 0;
    if (effectHPRecovery) effectHPRecovery->StartAnimation(*childPartsController, false);
    // There is no upper limit here. StepRepairKits limits its value to the missing points before
    // it calls.
    hp += value;
    GetDMHT()->ShowDmgHudText(EDMGHudTextType::eRecovery, std::to_string(value), PlanePosition(*object), false);
    return value;
}

void PartsEquip::CheckDamagedYourEquip(Missile& missile, int& damage, float& damageAddShieldPercent, bool& bCritical,
                                       bool existShild) {
    if (kMonsterDecorations.Has(dataParts->kind_parts)) return;
    int criticalChance = 0, criticalBonus = 0, drain = 0;
    // A shield keeps out ice, viruses and acid, but not the drain below, which only immunity
    // stops.
    const bool exposed = !bImmuneEquip && !existShild;
    const Ref<PartsController> attacker = missile.fromParts;
    for (size_t slot = 0; attacker && slot < attacker->listActiveItem.size(); ++slot) {
        const MyItem& item = *attacker->listActiveItem[slot];
        const int kind = item.id_lut_item;
        if (kind == eSun_power) damageAddShieldPercent = Share(item.equip_value_1);
        if (kind == eBuiltin_energy_amplifier) {
            // Chances of several amplifiers add up, while of their bonuses just the greatest
            // counts: 300 and 200 make a chance of 500.
            criticalChance += item.equip_value_1;
            criticalBonus = std::max(criticalBonus, item.equip_value_2);
        }
        if (kind == eEnergy_absorbing_device && !bImmuneEquip) drain += item.equip_value_1;
        if (kind == eIce_bomb && exposed) TakeIce(item);
        if (kind == eVirus_grenade && exposed) TakeVirus(item);
        // The acid gets the damage as it came in, before the critical bonus and the absorption.
        if (kind == eHydrochloric_acid_bomb && exposed) TakeAcid(item, missile, damage);
    }
    bCritical = criticalChance > Random::Range(0, 1000);
    if (bCritical) damage += FlooredShare(Share(criticalBonus), damage);
    // Absorption works on the raised damage, and the drain on what is left. A hit of 200 with a
    // bonus share of 0.5 is 300; absorbing 0.25 leaves 225; a drain of 0.5 heals 112.
    damage = std::max(0, damage - FlooredShare(fDamageAbsorptionpad, damage));
    // Without an attacker the drain is 0, so this also keeps the null attacker from being used
    // below.
    if (drain <= 0) return;
    const int heal = FlooredShare(Share(drain), damage);
    if (const Ref<InterceptorController> drone = FiringDrone(missile)) drone->RecoveryHP(heal);
    else attacker->RecoveryHP(heal);
}

// The timer starts with the first entry, since most parts never get one.
EquipBattleListItem& PartsEquip::AddTimedEntry(const MyItem& item) {
    // The list counts as empty just once after CheckMyEquip, because entries that end are switched
    // off, not removed. The timer waits a step before it reads the list, so the new entry is in it
    // by then.
    if (listEquipNeedCor.empty() && PublicFunc::instance()->IsBattleIng()) StartRoutine(&PartsEquip::EquipTimer);
    return *listEquipNeedCor.emplace_back(Make<EquipBattleListItem>(item));
}

// The entry of an attacker's item, made active; a new one when the item has not hit this part before.
EquipBattleListItem& PartsEquip::EntryOf(const MyItem& item) {
    for (const Shared<EquipBattleListItem>& entry : listEquipNeedCor) {
        if (entry->id_item != item.id_item || entry->id_lut_item != item.id_lut_item) continue;
        entry->bActive = true;
        return *entry;
    }
    return AddTimedEntry(item);
}

// The clock of a running entry keeps its count, so more hits do not lengthen the freeze.
void PartsEquip::TakeIce(const MyItem& item) {
    StartFreezing(Tenths(item.equip_value_1));
    EntryOf(item).checkTimeValue = Tenths(item.equip_value_1);
    // Takes effect at once; the next timer pass works the rate out anew from the running entries.
    fFreesingRate = Share(item.equip_value_2);
}

void PartsEquip::TakeVirus(const MyItem& item) {
    if (!GetActivated(static_cast<float>(item.equip_value_1))) return;
    PartsController& part = *childPartsController;
    if (part.kind_parts == ATK_crescendo) {
        // A beam that is already burning would outlast the virus's start, so the laser and its
        // last beam are both ended.
        part.StopLaser();
        // By now the pool may have given its last beam to another part.
        const Ref<Missile> beam = part.lastFireMissile;
        if (beam && beam->fromParts == &part) beam->ImmediatelyDelLaser();
    }
    StartVirus();
    fVirusStopTime = Tenths(item.equip_value_2);
    EntryOf(item).SetCheckTime(fVirusStopTime);
}

// Each attacker stacks its own acid, and so does each drone.
void PartsEquip::TakeAcid(const MyItem& item, Missile& missile, int damage) {
    const Ref<InterceptorController> drone = FiringDrone(missile);
    const int key = drone ? drone->idObject : item.id_parts;
    // Only running acid gains a stack. Once it has ended, the next hit makes a new entry, unlike
    // EntryOf, which wakes the old one.
    for (const Shared<EquipBattleListItem>& entry : listEquipNeedCor)
        if (entry->bActive && entry->idx == key && entry->id_item == item.id_item &&
            entry->id_lut_item == item.id_lut_item)
            return AddAcidStack(*entry);
    const PartsController& attacker = *missile.fromParts;
    EquipBattleListItem& acid = AddTimedEntry(item);
    acid.idx = key;
    acid.checkTimeValue = Tenths(item.equip_value_2);
    // Copied into the entry, so later ticks need not ask the attacker, which may be gone by then.
    acid.nMaxAccAcidCount = attacker.nMaxAccAcidCount;
    acid.nMaxAcidCount = attacker.nMaxAcidCount;
    acid.missile = &missile;
    acid.nAcidCount = acid.nAccAcidCount = 1;
    // Fixed by the first hit; later ones add stacks, not damage. A hit of 200 with 0.5 from the
    // power supply and 0.25 absorbed gives 250.
    acid.caledDamage = FlooredShare(1 + attacker.fPowerSupplyAddDamagePer - fDamageAbsorptionpad, damage);
}

void PartsEquip::CheckRegi(Missile& missile, int& damage) {
    const ShipData& ship = *childPartsController->thisShip;
    const LUTMissile& row = *missile.lut;
    // Each resistance works on what the one before has left: 200 with 0.25 and then 0.5 becomes
    // 150 and then 75, not 50.
    damage -= FlooredShare(row.type == kEnergyDamage ? ship.fRaidRegiEnergy : ship.fRaidRegiPhysical, damage);
    const MissileKind& kind = FindMissileKind(row.kind_missile);
    const bool many = kind.strikesArea && !kind.FiredByMonsters();  // a monster's blasts count as single strikes
    damage -= FlooredShare(many ? ship.fRaidRegiMulti : ship.fRaidRegiSingle, damage);
    if (ship.fRaidRegiDamage > 0) damage -= FlooredShare(ship.fRaidRegiDamage, damage);
    damage = std::max(0, damage);
}

Routine PartsEquip::EquipTimer() {
    while (true) {
        // Stands at the top so that every continue below still waits a step; otherwise the loop
        // would never give control back.
        co_await FixedStep{};
        if (!PublicFunc::instance()->IsBattleIng() || !BattleManager::instance()) continue;
        const EGameState state = BattleManager::instance()->eGameState;
        if (state == EGameState::EGame_Destroy) {
            EndFreezing();
            EndVirus();
        }
        // In other states the clocks stand still, and running effects go on later from where they
        // were.
        if (state != EGameState::EGame_Battle) continue;
        fFreesingRate = fVirusStopTime = 0;
        // By index, because the loop can wait in the middle and a hit may add entries meanwhile,
        // which would break iterators. The copy of the pointer below keeps the entry alive for the
        // same reason.
        for (size_t i = 0; i < listEquipNeedCor.size(); ++i) {
            const Shared<EquipBattleListItem> entry = listEquipNeedCor[i];
            if (!entry->bActive || entry->id_lut_item == eEnergy_emergency_recovery_kit) continue;
            entry->FlowTime(FixedStep::kLength);
            const bool due = entry->IsTimeFull();
            if (entry->id_lut_item == eVirus_grenade) {
                StepVirus(*entry, due);
            } else if (entry->id_lut_item == eIce_bomb) {
                if (!due && childPartsController->IsDestroyed()) {
                    EndFreezing();
                    co_await FixedStep{};
                }
                StepIce(*entry, due);
            } else if (due) {
                if (GetShieldExist()) co_await FixedStep{};
                DealAcid(*entry);
            }
        }
        // Must follow the loop, since the kits need the freeze and virus values of this pass.
        StepRepairKits();
        if (fFreesingRate <= 0) EndFreezing();
        if (fVirusStopTime <= 0) EndVirus();
    }
}

// While they run, the clocks of viruses and ice gain a second step in each pass.
void PartsEquip::StepVirus(EquipBattleListItem& virus, bool due) {
    if (due) {
        virus.bActive = false;
        fVirusStopTime = 0;
        return;
    }
    virus.FlowTime(FixedStep::kLength);
    // The longest virus decides, whereas the rates of ice add up.
    fVirusStopTime = std::max(fVirusStopTime, virus.GetEffectTime());
}

void PartsEquip::StepIce(EquipBattleListItem& ice, bool due) {
    if (due) {
        ice.bActive = false;
        fFreesingRate = 0;
        return;
    }
    fFreesingRate += Share(ice.equip_value_2);
    ice.FlowTime(FixedStep::kLength);
}

void PartsEquip::DealAcid(EquipBattleListItem& acid) {
    // Rounded down before the stacks multiply it: a share of 0.1 of 255 is 25, and three stacks
    // deal 75.
    DamageAcidbomb(FlooredShare(Share(acid.equip_value_3), acid.caledDamage) * acid.nAccAcidCount, acid.missile);
    // The count starts at 1, so a limit of 9 gives nine ticks if no new stack resets it.
    if (acid.nAcidCount >= acid.nMaxAcidCount || childPartsController->IsDestroyed()) acid.bActive = false;
    else ++acid.nAcidCount;
}

// A virus stops the kits, and ice slows them down; the ice of several attackers adds up.
void PartsEquip::StepRepairKits() {
    if (fVirusStopTime > 0) return;
    size_t collected = 0;
    for (const Shared<EquipBattleListItem>& kit : listEquipNeedCor) {
        if (!kit->bActive || kit->id_lut_item != eEnergy_emergency_recovery_kit) continue;
        // freTime has a place for three kits; further ones do not run.
        if (collected == freTime.size()) return;
        float& lastRepair = freTime[collected++];
        // A freeze of 0.3 lets the clock gain 0.7 of a step. From 1 upwards it stands still and
        // cannot run backwards.
        kit->FlowTime(FixedStep::kLength * std::max(1 - fFreesingRate, 0.0f));
        if (!kit->IsTimeFull()) continue;
        const int full = PublicFunc::instance()->GetHPGeneralParts(*generalLutParts, nSteelBulletproofPadAddHp,
                                                                   fSteelBulletproofPadAddHpPer, 0);
        // Never more than is missing: at 950 of 1000 points, a share of 0.1 would be 100 but
        // restores 50.
        RecoveryHP(std::min(full - hp, RoundToInt(Share(kit->equip_value_2) * static_cast<float>(full))));
        lastRepair = Clock::Now();
        if (childPartsController->IsDestroyed()) kit->bActive = false;
    }
}
