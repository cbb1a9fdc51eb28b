// One interceptor craft: it rolls out of its ship's hangar, attacks parts or other craft, and flies home when the
// battle is over. Each kind steers in its own way. The nose of a craft is its own x axis.
//
// Sources: InterceptorController.cpp (set-up, damage), InterceptorControllerFlight.cpp,
// InterceptorControllerTargets.cpp.
#pragma once

#include "core/animation/BezierUtills.h"
#include "engine/objects/Component.h"
#include "shared/Records.h"

class EffectAnimation;
class Missile;
class ParticleSystem;
class PartsController;
class ShipData;
class Shooter;
class SpriteRenderer;
struct LUTItct;
struct LUTMissile;

enum class EItctState { ready = 1, normal, destroyed };
enum class EInterceptorKind { IC_natter = 1, IC_marceline, IC_swordfish, IC_monster1, IC_tron };
enum class EObjectCondition { eNormal, eSlow, eFreezing, eTentacle };

class InterceptorController : public Component {
public:
    enum class EIntercepMoveType { None, Start, Move, Turnning, End };

    // What its template says. Each muzzle gets its own copy of the three effects.
    Ref<Missile> missile;
    Ref<SpriteRenderer> m_spriterenderer;
    OptionalRef<ParticleSystem> particleBooster;  // the exhaust
    OptionalRef<EffectAnimation> effFireStart, effFireIng, effFireEnd;

    // Set-up
    EInterceptorKind kind = EInterceptorKind::IC_natter;
    int level = 0;
    int idObject = 0;  // given by whoever makes it
    bool bEnemy = false;
    bool bEquip = false;  // an extra craft that equipment adds; it stays parked until its lab is destroyed
    bool bColonyBattle = false;
    Shared<ShipData> myShip, otherShip;
    Shared<LUTItct> lutItct;
    virtual void InitInterceptor(int kind, int level, bool enemy, Shared<ShipData> myShip, Shared<ShipData> otherShip,
                                 bool bColonyBattle, bool equip);
    Shared<LUTMissile> GetLUTMissile();
    int GetDPS();
    int GetHP() const;  // when it is whole

    // Flight
    EIntercepMoveType icMoveState = EIntercepMoveType::None;
    bool bOut = false;  // it has taken off, and parts may aim at it
    Box bounds;
    // Puts it into the hangar, too small to be seen.
    virtual void StartSetting();
    // Launches it from the hangar, or from the wreck of its lab. Its object must be active.
    void GoInterceptor();
    void GoInterceptorWhenDestroyStudy(PartsController& parts);
    // One fixed step, for as long as its object is active.
    void DoBattle();

    // Targets; it has at most one of the two
    Ref<PartsController> targetParts;
    Ref<InterceptorController> targetItct;
    Ref<Missile> lastFireMissile;
    bool GetTargetAble() const { return object->Active() && eItctState != EItctState::destroyed; }

    // Damage and healing. Craft have no shields, so `bShieldIgnore` changes nothing.
    int hp = 0;
    EItctState eItctState = EItctState::ready;
    Vec3 hitPos{0};  // a missile writes it before it deals its damage
    void SetHitPos(Vec3 v3HitPos) { hitPos = v3HitPos; }
    // True when no hit points are left.
    bool Damaged(Missile& missile, int damage, float bombDistance, float bombRotate, bool bShieldIgnore);
    // For beams that touch it on many steps: each attacker hits at most once a second.
    void DamagedSec(Missile& missile, int damage, int idAttackObject, float bombDistance, bool bShieldIgnore);
    // Hits every `perSec` for `attackSec` seconds, in place of what did so before.
    void DamagedSecMiniLaser(Missile& missile, float attackSec, float perSec, int damage, float bombDistance,
                             bool bShieldIgnore);
    virtual void DestroyInterceptor();
    // Returns what was healed.
    virtual int RecoveryHP(int value);
    // Extra craft end with the battle and are no loss.
    bool IsLost() const { return eItctState == EItctState::destroyed && !bEquip; }

    // What holds it or slows it down
    EObjectCondition eCondition = EObjectCondition::eNormal;
    Ref<Missile> lastAttackedMissile;  // the tentacle that holds it
    Ref<Object> transTentacle;         // the root of that tentacle
    void SetCondition(EObjectCondition con) { eCondition = con; }

    void OnCreate() override;
    FIELDS(missile, m_spriterenderer, particleBooster, effFireStart, effFireIng, effFireEnd)

protected:
    // What a kind sets up for itself.
    virtual void InitInterceptor();
    // The part of the set-up that craft with a hangar and those without one share.
    void SetUp(int kind, int level, int rowLevel, bool enemy, Shared<ShipData> myShip, Shared<ShipData> otherShip,
               bool bColonyBattle, bool equip);

    float itctSpeed = 0;  // a factor, on its way to 2
    float icMoveCoefficient = 20;
    float degree = 5;  // how sharply it turns
    float conditionSpeedRate = 1, fTentacleSpeedRate = 0;
    float toScale = -1;  // its full size, once it is launched
    void PrepareLaunch();
    virtual void MoveStart();
    virtual void Move();
    // Seconds of battle in one fixed step, and how many of them pass for the craft in its present condition.
    static float BattleStep();
    float OwnStep() const { return BattleStep() * conditionSpeedRate; }
    float PlainStepDistance() const;  // without the speed factor
    void FlyForward();
    // One step of a turn that gets faster the longer it lasts. False when the nose points there already.
    bool TurnToward(Vec2 point, float& turnningRate);
    // The same for craft that lose speed in a turn. True once the nose points there and the point is in range.
    bool BankIntoRange(Vec2 point, float& turnningRate);
    bool InRange(float distance) const;
    // Where its target is; the middle of the battle when it has none.
    Vec2 TargetPosition() const;
    static float GetRotationInterceptor(Vec2 pos1, Vec2 pos2);
    void RotationInterceptor(Vec2 pos1, Vec2 pos2);
    static float GetDegree(float degree);
    void SetFlipY(bool flip);
    void ShowBooster(bool show);
    void ScaleBooster(float scale);

    float attackTime = 0;            // seconds of battle since the last shot
    bool bColonyAttackAble = false;  // the fight is within the area that a colony defends
    virtual void FindTargetParts(int atkFirstTarget);
    virtual void FindTargetItct();
    virtual bool CheckAttackAbleArea(Ref<InterceptorController> ic);
    // Fires when its pause is over; true when it did.
    virtual bool DoAttack();

private:
    Shared<LUTMissile> m_data_missile;
    OrderedMap<int, DamageSecData> dicDamageSecData;
    Routine DamagedSecMiniLaserCoroutine(Ref<Missile> beam, float attackSec, float perSec, int damage,
                                         float bombDistance);
    void CheckColonyBattleEnd();
    void AddBattleNoticeItctDestroy();

    List<Ref<Shooter>> arrShooter;
    List<Vec3> arrV3ShooterOriginos;
    List<Ref<EffectAnimation>> arrEffFireStart, arrEffFireIng, arrEffFireEnd;
    int shooterIdx = 0;  // the muzzle that fires next
    void KeepTarget();
    bool CheckAttackAbleArea();
    void CheckTarget(bool rst);

    Vec3 v3HangarEndPos{0};  // where the roll out of the hangar ends; on the way home, what draws its curve
    BezierUtills bezier;
    std::string originSortName;
    float originPosZ = 0;
    float HeadingError(Vec2 point) const;
    void StartSettingFromStudyParts(PartsController& parts);
    void SortInto(const std::string& layer, float z, float boosterZ);
    void SortIntoHangar(const ShipData& ship, bool broken);
    Routine MoveEnd();
    Routine MoveEndColonyBattle();
    Routine FlyHome(Shared<ShipData> home, float side);
    Routine Land(Shared<ShipData> home, float side, float speed);
    Vec3 ApproachPoint(const ShipData& home, float side) const;
};
