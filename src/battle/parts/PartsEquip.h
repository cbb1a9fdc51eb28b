// What the equipment of a part does for it, and the numbers that a part has in battle. Bonuses are shares: 0.1 is 10 %.
#pragma once

#include <array>

#include "engine/objects/Component.h"
#include "shared/EquipKinds.h"
#include "shared/Records.h"

class DmgHudTextManager;
class EffectTimeAnimation;
class Missile;
class PartsController;
class ShipData;
struct GeneralLUTParts;

class PartsEquip : public Component {
public:
    std::array<int, 3> equip{}, preEquip{};  // ids of what is fitted in a test battle
    Shared<Parts> dataParts;
    Shared<GeneralLUTParts> generalLutParts;
    PartsController* childPartsController = nullptr;  // this part
    bool bEnemyParts = false;
    int hp = 0, sp = 0;
    float preDura = 0, nowDura = 0;  // before the battle and after it

    // Works out all that follows from the part's three slots.
    void CheckMyEquip(bool enemy);
    // The items that count. In battle a part has only its strongest ice, acid and virus; its record keeps them all.
    List<Shared<MyItem>> listActiveItem;

    // Fire
    float fDecreaseMissileDelay = 0, fExplosiveAddDamagePer = 0;
    float fPowerSupplyAddDamagePer = 0;  // of the power system: what it gives to others
    float fItctFactoryAddDamagePer = 0;
    int nGuideMissilePercent = 0, nRangeMissilePercent = 0, nPowerMissilePer = 0, nChangeBrokenTarget = 0;
    float nChangeTargetTime = 0;
    bool bDamageAddShield = false, bContinueFire = false, bAbleAttackPartsWithBadTouch = false;
    int nMaxAccAcidCount = 0, nMaxAcidCount = 0;

    // Defence
    int nSteelBulletproofPadAddHp = 0;
    float fSteelBulletproofPadAddHpPer = 0, fticksiliconcarbidepad = 0, fDamageAbsorptionpad = 0;
    bool bImmuneEquip = false, bNightingGaleEffect = false;
    int nPerfectDefencePercent = 0;
    int nShieldRecoveryCount = 0, nShieldRecoveryAmount = 0;
    float nShieldRecoveryDelay = 0;
    bool bShieldRecoverying = false;
    int nNStudyDestroyedCount = 0, nMStudyDestroyedCount = 0, nSStudyDestroyedCount = 0;

    // What others' equipment does to it, and repair kits
    float fFreesingRate = 0, fVirusStopTime = 0;
    List<Shared<EquipBattleListItem>> listEquipNeedCor;
    EquipBattleListItem& AddTimedEntry(const MyItem& item);
    std::array<float, 3> freTime{};
    Ref<EffectTimeAnimation> effectFreesing, effectVirus, effectAcid, effectHPRecovery, effectSPRecovery;

    // What it did in a battle
    int totalDamage = 0, totalDamaged = 0, totalRecovery = 0, totalRecovered = 0, totalDefence = 0;

    // A hit on this part: what the attacker's equipment adds, and what its own and its ship's resistances take away.
    void CheckDamagedYourEquip(Missile& missile, int& damage, float& damageAddShieldPercent, bool& bCritical,
                               bool existShild);
    void CheckRegi(Missile& missile, int& damage);
    void CheckDestroyParts(PartsController& parts, ShipData& thisShip);
    Routine EquipTimer();  // what goes on over time, from step to step
    static Shared<MyItem> GetTestEquip(int id, bool enemy, int idx);
    static Shared<MyItem> GetMyItem(int id, int val1, int val2, int val3);

    static bool GetActivated(float value);  // a chance in tenths of a percent
    Ref<DmgHudTextManager> GetDMHT();

    void OnCreate() override;
    virtual void StartAcidbomb();
    virtual void DamageAcidbomb(int damage, Ref<Missile> source) = 0;
    virtual bool GetShieldExist() const = 0;
    virtual void StartVirus();
    virtual void EndVirus();
    virtual void StartFreezing(float freezingTime);
    virtual void EndFreezing() {}       // the ice effect ends by itself
    virtual int RecoveryHP(int value);  // returns the points that were restored
    // The power system reaches out for the weapons around it.
    virtual void CreateEffectPowerSulply() = 0;

    // Nothing calls these at present.
    static float GetEquipValue(float val, bool per) { return per ? val * 0.1f * 0.01f : val * 0.1f; }
    float GetAttackSpeed() const;
    int CheckRangeAttack() const { return 0; }  // no equipment widens a shot by itself
    int GetEquipDps() const { return 0; }       // nor does any count as damage of its own
    void CheckMyEndBattle(int& points) const;
    void EndAcidbomb();

private:
    Ref<DmgHudTextManager> htm;
    void DropWeakerDuplicates();
    EquipBattleListItem& EntryOf(const MyItem& item);
    void TakeIce(const MyItem& item);
    void TakeVirus(const MyItem& item);
    void TakeAcid(const MyItem& item, Missile& missile, int damage);
    void StepVirus(EquipBattleListItem& virus, bool due);
    void StepIce(EquipBattleListItem& ice, bool due);
    void DealAcid(EquipBattleListItem& acid);
    void StepRepairKits();
};
