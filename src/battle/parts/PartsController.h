// One part of a ship, at home and in battle. Each look of each kind has a template, made from the part table.
//
// Its sources are named after the topics below.
#pragma once

#include "battle/parts/PartsEquip.h"
#include "engine/basics/Colour.h"
#include "shared/PartKinds.h"
#include "shared/parts/PartRoles.h"

class ClipPlayer;
class ConstructToolParent;
class EffectAnimation;
class InterceptorController;
class Missile;
class PartsMoveAndReOder;
class SectionShield;
class ShipData;
class Shooter;
class SpriteGroup;
class SpriteRenderer;
class UIImagePop;
class UITouchPop;
struct LUTMissile;
struct Skill;

enum class EPartsState {
    none,
    stay,
    upgrading,
    building,
    repairing,
    broken,
    compleate_build,
    compleate_upgrade,
    cargo,
    ready_build,
    repairingqueue,
    destroyed
};

// The ways in which a target can be looked for. A part's row and its kind decide; no field holds one of these.
enum class ETargetFindWay { none = -1, random, distance, degree, attakparts, itct };

class PartsController : public PartsEquip {
public:
    PartsController();

    // What its template says
    int kind_parts = 0, costumeLevel = 0;
    int partsSizeX = 0, partsSizeY = 0;  // cells
    int isNoneBuildTop = 0, isNoneBuildBottom = 0, isNoneBuildLeft = 0, isNoneBuildRight = 0;
    List<int> listPartsGrid;
    List<float> arrShooterDelayTime;
    List<Ref<Object>> arrObjTemp;
    bool bAbleBombFlipX = false, bAbleBombFlipY = false;
    float rotateAmount = 2, fBombScale = 10;
    OptionalRef<Missile> missile;
    OptionalRef<EffectAnimation> effFireStart, effFireIng, effFireEnd, effBomb, effReady;

    // Set-up (PartsController.cpp)
    int idObject = 0;
    int parts_test_level = 0;
    EPartsState eState = EPartsState::none, eStatePre = EPartsState::none;
    EPartsType parts_type = EPartsType::unknown;
    EShieldType shield_type{};
    bool bEnemy = false;
    Shared<ShipData> thisShip, otherShip;
    Ref<PartsMoveAndReOder> m_partsmoveandreoder;
    Shared<GeneralLUTParts> InitPart(Shared<Parts> parts, bool enemy);
    Shared<GeneralLUTParts> InitPart(int kind, int level, int tempid, bool enemy);
    static EPartsType TypeOfKind(int kind);
    static EShieldType ShieldOfKind(int kind);
    void SetShip(bool bEnemy);
    bool IsUnderWork() const { return eState == EPartsState::upgrading || eState == EPartsState::building; }
    bool IsDestroyed() const { return eState == EPartsState::destroyed; }
    bool IsInAction() const { return !IsUnderWork() && !IsDestroyed(); }
    bool AbleTargeted() const;
    virtual void SetInitBattleTron() {}  // only the Tron part has drones to make
    virtual void ChangeGuildMark() {}    // only the guild part shows an emblem
    int GetHP() const;
    int GetSP() const;
    // What it lacks of the table's hit points, in percent; below 0 for a strengthened part.
    float GetLostPercent() const;
    // From now on that is the answer, whatever still hits the part.
    void KeepLostPercent() { keptLostPercent = GetLostPercent(); }
    // Legend parts are never broken for good.
    bool IsLegend() const { return kind_parts >= LEGEND_RANK1 && kind_parts <= LEGEND_RANK3; }
    Shared<LUTMissile> lutMissile;
    Shared<LUTMissile> GetLUTMissile();
    int partsDps = 0;

    // Its place (PartsControllerPlace.cpp). Parts of odd size reach half a cell further to the right and upwards.
    Box bounds, attakableArea;
    Vec3 v3PartsPos{0};
    bool bFirstpos = false;
    float fFirstposx = 0, fFirstposy = 0;        // where it stood first in a battle
    int fFirstDiffposx = 0, fFirstDiffposy = 0;  // cells that the ship has moved since
    Vec3 GetOddOffset() const;                   // from its place to its middle
    void SetTempPosition(Vec3 pos);
    void SetPosition(Vec3 pos);
    void SetRePosition();
    void SetBoundsCenter();
    void SetInterceptorAttackAbleDistance(float value);
    // Its cells with their margin, column by column: 1 taken, -1 kept free.
    struct Footprint {
        int columns = 0, rows = 0;
        std::vector<int> cells;
        int At(int column, int row) const { return cells[static_cast<size_t>(column * rows + row)]; }
    } arrPartsGrid;
    void SetArrBatch(bool enemy);
    bool makeShipContainAnother = true;  // false: it stands on another part

    // Its pictures and their colours (PartsControllerLook.cpp)
    Ref<Object> objPartsImg, objWeapone, objWeapone2, objWeapone3;
    List<Ref<Object>> listEngine;
    bool bStern = false;  // nothing stands behind it
    void ShowEngines();   // where they have room, and power
    Vec3 originImgPosition{0};
    Quat originImgRotation{1, 0, 0, 0};
    List<Ref<SpriteRenderer>> sprites;
    Ref<SpriteGroup> partsMaterial;  // at home only
    Colour colorMain, colorSub, colorTemp;
    float partsAlphaVal = 1;
    bool bColorDamageUp = false, bColorBlue = false, bColorDark = false, bColorGrey = false, bColorDamaged = false;
    bool bShield = false, bUseUi = false;
    bool bDecoFlip = false;
    int decoRotate = 0;
    Ref<UITouchPop> uiTouchPop;
    Ref<UIImagePop> uiImagePop;
    void SetColor(Colour col);
    void SetBlueColor();
    void SetGrayColor();
    void SetDarkColor();
    void SetNormalColor();
    void SetSectionShieldMat(bool shield);
    void SetEffectPowerSuplyMat(bool show);
    void SetEffectNightingGale(bool) {}  // healers have no mark of their own
    void SetVisibleTopSprite(bool show);
    float fscaleAnimationTime = 0.3f;
    void OnPressedAnimation(Ref<Object> gobj);
    Routine PressAnimation(Ref<Object> gobj);

    // Power
    bool bConnectPower = true, bConnectPowerWhenBattle = true;  // in battle
    bool bOnPower = true;                                       // at home
    bool statePower = true;
    Ref<Object> objBattlePartsPowerOff;
    void SetConnectPower(bool connect);
    bool GetConnectPower() const { return bConnectPower; }
    void SetPartsPowerState(bool state);

    // At home (PartsControllerHome.cpp)
    void OnFixedStep() override;
    inline static bool bInShipEditor = false;  // Parts neither play clips nor change their tint there.
    int64_t harvestTime = 0;                   // of the last harvest, in Unix seconds
    int damPerDura = 0;
    Ref<ConstructToolParent> constructToolParent;
    bool HarvestWouldBeLost() const;  // The store is full.
    void Harvest(bool bCheckFull);
    void HarvestReal();
    int GetHarvestAmount(float& rate) const;  // what is ready, and how full the store is
    void ShowTool(bool bStart, bool bConstruct);
    void ShowToolWithBattle();
    void CloseTool(bool bRobotDelete, bool bConstructCancel);
    void TutorialFadeOutParts();
    Routine CoTutorialFadeOutParts();

    // Clips. One that was chosen plays again whenever the player rests.
    Ref<ClipPlayer> partsAnimation;
    std::string strAniClip, partsAnimationPausename;
    float partsAnimationTime = 0;
    std::string GetAnimationPartsName() const;
    void PlayPartsAnimation(const std::string& clip);
    void PlayAnimation() { PlayPartsAnimation("Stay"); }
    void StopPartsAnimation();

    // Firing (PartsControllerFire.cpp)
    List<Ref<Shooter>> arrShooter;
    List<Ref<Missile>> arrMissile;  // the last one of each muzzle
    Ref<Missile> lastFireMissile;
    List<Ref<EffectAnimation>> arrShooterFire, arrShooterFiring, arrShooterFireend;
    bool bFire = false, bRotateAnimation = true;
    int missileIdx = 0, rndShooterIdx = 0, missileCount = 0;
    float timer = 0;
    virtual void DoBattle();  // one fixed step of the battle
    virtual void CheckAttak();
    virtual void DoAttack();
    virtual void DoDefence() { timer = 0; }
    virtual void CBFireMissile();
    virtual void CBEndAttackAnimation();
    virtual void AttackEnd() {}                  // for parts that change their looks while they attack
    virtual bool GetRotateWeapone(bool blaser);  // turns the turret a step; true while it is still on its way
    virtual void OpenAnimation() {}              // no part unfolds for a battle yet
    void CheckDefence();
    float GetAddDamagePer() const;  // what equipment and the ship's bonuses add to its shots
    void CBFireReadyAnimation();
    void CBPreAttack();
    void CBEndAttackEndAnimation();
    Routine NextMissileAttack();
    Routine StartAttackingAnimation();
    Routine AttackAllEnd();
    Routine LaserEnergyDecsSize(Ref<Missile> shot);
    void WideLaserRotateWeapone(float degree);
    void StopLaser();
    void SetTimerMax();
    void StartBattle() { OpenAnimation(); }
    void SetTestBattleShooterObjectID(int id);

    // Whom it fires at (PartsControllerTargets.cpp)
    List<Ref<PartsController>> arrTargetParts;  // for each muzzle
    List<Ref<InterceptorController>> arrTargetInter;
    std::array<float, 2> fTargetDegree{};
    float wideRaiderAttackPoint = 1;
    Ref<PartsController> FindTargetParts(int atkFirstTarget);
    Ref<PartsController> FindTargetParts(float& firstDegree, float& secondDegree);
    Ref<PartsController> FindTargetPartsUsingConvergingFire();
    Ref<PartsController> FindTargetPartsWithDis(Vec2 pos);
    Ref<InterceptorController> FindTargetInterceptor();
    void FindTargetPartsCerberus();
    Ref<InterceptorController> CheckBoundsContainIntercepter();
    bool IsConvergingFireRunning() const;  // on its own side
    List<Ref<PartsController>> GetMarkedTargets() const;
    void ConvergingFireSkillTargetSetting();
    void ReSetTargetParts();

    // Damage and healing (PartsControllerDamage.cpp)
    OrderedMap<int, DamageSecData> dicDamageSecData;
    List<Ref<SectionShield>> listPartsShield;
    Ref<SectionShield> sectionShield;
    float nAllTypeSp = 0, nAllTypeMaxSp = 0;  // its share in the shield of the whole ship
    Vec3 hitPos{0};
    float shake_decay = 0.005f, shake_intensity = 0, coef_shake_intensity = 0.06f;
    bool Damaged(Missile& missile, int damage, float bombDistance, float bombrotate, bool bShieldIgnore);
    void DamagedSec(Missile& missile, int damage, int idAttackObject, float bombDistance, float perSec,
                    bool bShieldIgnore);
    void DamageAcidbomb(int damage, Ref<Missile> source) override;
    int RecoveryHP(int value) override;
    bool GetShieldExist() const override;
    void AllShieldDamaged(int value);
    void SetHitPos(Vec3 pos) { hitPos = pos; }
    void Shake();
    Routine ShakeUpdate();
    void SetDestroyState();
    void PlayBombEffect();
    void AddBattleNoticePartsDestroy();
    void AegisShieldEquipExecute();
    Routine AegisShieldEquipCor();
    void SetSectionShield();
    void CreateEffectPowerSulply() override;

    // Skills (PartsControllerSkills.cpp)
    Shared<Skill> skill;
    void SkillNuclearAnimation();
    void CBSkillNuclear();
    void ShootSkillNuclear(Vec2 v2ToPos);
    void SkillConvergingFire();
    void SkillZZone();
    void SkillWideRaider();
    Routine SkillConvergingFireTimer();
    Routine SkillZZoneTimer();
    Routine SkillWideRaiderTimer();
    void CBSkillAnimationEnd();
    void AddBattleNoticeSkill();
    void SkillChargeComplete();
    void SkillFullCharge();

    void OnCreate() override;
    void OnStart() override;
    void OnDestroy() override;
    FIELDS(kind_parts, costumeLevel, partsSizeX, partsSizeY, isNoneBuildTop, isNoneBuildBottom, isNoneBuildLeft,
           isNoneBuildRight, listPartsGrid, arrShooterDelayTime, arrObjTemp, bAbleBombFlipX, bAbleBombFlipY,
           rotateAmount, fBombScale, missile, effFireStart, effFireIng, effFireEnd, effBomb, effReady)
    OPERATIONS(CBFireReadyAnimation, CBPreAttack, CBFireMissile, CBEndAttackAnimation, CBEndAttackEndAnimation,
               CBSkillNuclear, CBSkillAnimationEnd)

    // Nothing calls these at present.
    void SetDamageUpColor();
    Routine TutorialTeleportParts();
    void SetHomeBattleEnd(Shared<Parts> record);
    void SetBuildingState();  // these two only leave a line in the log
    void SetRepairingState();
    int GetHP(const std::string&) const;  // without what a raid adds
    Vec3 GetPartsPos() const { return v3PartsPos; }
    bool GetStateSectionShield() const { return bShield; }
    void ChangeSortLayer(bool ui) { bUseUi = ui; }
    bool GetPartsPowerState() const { return statePower; }
    void CloseAnimation() {}  // Parts have none.
    void SetMissileFire(bool b) { bFire = b; }
    bool GetMissileFire() const { return bFire; }
    void EndBattale() { CloseAnimation(); }
    Ref<InterceptorController> CheckPartsContainIntercepter(float range);
    void ReSetTargetPartsForWideRaiderStop();
    void AddTotalDamaged(int value) { totalDamaged += value; }
    Routine AcidBombEffect();
    void ChangeInfoSkillPartsUseOnDef(bool /*bOn*/) {}  // the part does not show whether its skill defends the ship

protected:
    bool CanAct() const { return IsInAction() && bConnectPower; }
    float GetBattleStepTime() const;  // at the battle's speed, and slower while it is frozen
    float GetAttackPause() const;
    bool TurnTurret(Object& turret, const Object* target) const;

private:
    struct Hit;
    std::optional<float> keptLostPercent;
    bool bRefreshFailed = false;  // logged already
    void MakeMuzzleEffects();
    bool PauseForVirus();
    void PlayFireSounds() const;
    void PlayMuzzleFlash();
    void PlayFireEndFlash(int muzzle) const;
    Ref<Missile> FireMuzzle(size_t muzzle);
    bool RefreshTargets();
    bool KeepsTarget(size_t muzzle);
    bool ChooseTarget(size_t muzzle);
    void ChooseByRow(size_t muzzle);
    bool ShareAccordTarget(const Ref<PartsController>& chosen);
    bool IsWideRaiderRunning() const;
    void TakeShieldedHit(Missile& attacker, Hit& hit);
    bool RollPerfectDefence() const;
    int DrainSectionShields(int damage, Hit& hit);
    int LoseHitPoints(int damage);
    bool CheckDestroyed(const Missile* attacker);
    void CheckBattleEnd() const;
    void ShowHitEffect(Missile& attacker, const Hit& hit, float bombDistance, float bombrotate);
    void ReportDamage(int fullHp);
    float DrawBombAngle() const;
    Routine RunSkill();
    void StopSkill();
    void PlayChosenClip();
    void HideBehindScreens();
    void FindInnerObjects();
    void MakeMarks();
    void AdoptDurability();
    void Destroyed();
    float GetShipScale() const;
};
