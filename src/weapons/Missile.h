// The base of everything that flies or beams in a battle. A muzzle takes a copy from the pool and sets it up; from then
// on it moves, tests for a strike and tests for its end once every fixed step. Hiding it puts it back into the pool.
//
// Its template is "Prefabs/Missile/" and the name of its class. One pool serves both ships, so each set-up dresses the
// copy in the colours of its side (resources/PartPictures.h).
//
// A subclass that overrides one form of SettingMissile, Bomb or Attack names the others with `using`.
#pragma once

#include <span>

#include "engine/objects/Component.h"
#include "shared/tables/EKindMissile.h"

class BattleManager;
class EffectAnimation;
class InterceptorController;
class LaserLineEffect;
class ParticleSystem;
class PartsController;
class ShipData;
class SkillManager;
class SoundManager;
class Sprite;
class SpriteRenderer;
struct LUTMissile;

enum class EAttackAbleType { None, OnlyParts, OnlyInterceptor, All };

// The values of a missile row's `range_type`, and the `targeting_type` of shots that strike what lies at their aim.
constexpr float kRangeSingle = 1, kRangeBlast = 2, kRangeCross = 3;
constexpr int kStrikesAtAimPoint = 2;

class Missile : public Component {
public:
    // What its template says
    int missile_kind = 0, missile_level = 1;
    float fChainLightningDistance = 5;  // length of one segment
    bool bUseChainLightningLastEffect = false;
    OptionalRef<EffectAnimation> effBomb;   // the pattern of its impact, which the effect pool holds copies of
    OptionalRef<EffectAnimation> effLaser;  // the impact of a beam; the missile makes a copy of its own
    List<OptionalRef<LaserLineEffect>> laserLineEffect;
    OptionalRef<Object> objNose;  // pictures that point to the right and are turned to where the shot really goes
    float limitSpeed = 0.6f, inertiaDegree = 0.01f;
    float fSingWidth = 2, fSingHeight = 1;

    // The present shot
    Shared<LUTMissile> lut;
    Shared<ShipData> otherShip;  // the ship that it attacks
    EAttackAbleType eAbleTarget = EAttackAbleType::None;
    Ref<PartsController> targetParts, fromParts;
    Ref<InterceptorController> targetIc, fromItct;
    Ref<Object> fromTransform, toTransform;
    int idParent = 0;
    Vec2 v2StartPos{0}, v2MissilePos{0}, v2ToPos{0};
    Vec3 v3DiffTargetMargin{0}, v3DiffShooterMargin{0};  // from the target to the aim point; from a hop's start object
    Vec3 v3SwordfishLaserEndPos{0};
    List<int> listAttackedObjectID;
    bool bBomb = false;      // it has struck or ended, and takes no more steps
    bool bLateBomb = false;  // its delayed end has begun
    bool bDoDelayDelCoroutine = false;
    bool bHideLaser = false;  // a beam deals no damage meanwhile
    int missieHitCount = 0;
    float wideRaiderAttackPoint = 1, equipAddDamagePer = 0;

    // For kinds that accelerate and steer
    float limitRotate = 2, accelate = 0.3f, accelate2 = 0.3f, rateSpeed = 0.1f;
    float startMoveTime = 0, fireTime = 0.5f, rotateTime = 0, lastDegree = 0;
    float missileAddDegree = 0;  // added to each turn
    float lastDistance =
        std::numeric_limits<float>::max();  // the nearest that it has come, counted from when it is close

    // As of the present step
    float zZoneValue = 1, fGameSpeed = 1;
    int xMinusValue = 1;  // 1 on its way to the enemy, -1 on its way to the player

    List<Ref<ParticleSystem>> arrParticleSystem;
    List<Ref<SpriteRenderer>> arrSpriteRenderer;
    List<float> arrOrderInLayer;  // the depth and the layer of each picture, as the template has them
    List<std::string> arrSortingLayerName;
    Ref<BattleManager> battleManager;
    Ref<SkillManager> skillManager;
    Ref<SoundManager> soundManager;

    // Set-up (Missile.cpp): towards a part, a craft or a point, and as a hop of lightning between two objects.
    virtual void SettingMissile(Shared<LUTMissile> row, EAttackAbleType able, Shared<ShipData> ship,
                                Ref<Object> shooter, Ref<PartsController> target, int parent);
    virtual void SettingMissile(Shared<LUTMissile> row, EAttackAbleType able, Shared<ShipData> ship,
                                Ref<Object> shooter, Ref<InterceptorController> target, int parent);
    virtual void SettingMissile(Shared<LUTMissile> row, Shared<ShipData> ship, Ref<Object> shooter, Vec2 point);
    void SettingMissile(Shared<LUTMissile> row, Shared<ShipData> ship, Ref<Object> startTransform,
                        Ref<Object> endTransform, Vec3 v3StartMargin, Vec3 v3EndMargin, Ref<PartsController> part,
                        Ref<InterceptorController> craft);
    // Lays out and starts the segments of a hop, and returns the seconds that the hop lives.
    virtual float StartHop() { return 0; }
    void AttackObjectIDClear() { listAttackedObjectID.clear(); }
    // The firer calls it after each shot; no set-up resets these factors.
    void SetAddDamage(float addDamagePer, float attackPoint);
    void SetMissilePos(Vec3 v3Pos) { v3SwordfishLaserEndPos = v3Pos; }
    // A muzzle calls it before a shot at a part, with the chance that the part's equipment gives.
    virtual void RollPower(const LUTMissile&, int /*percent*/) {}
    bool GetBEnemyMissile() const;

    // Flight (MissileFlight.cpp)
    virtual void CheckMissile();
    virtual void MoveMissile();  // refreshes the aim point and the speed factors; a subclass then moves
    float GetFrameSpeed() const;
    float GetStepDistance() const;   // the row's speed with all factors
    void PlaceAt(Vec2 position);     // the object and v2MissilePos together
    void ChaseAimPoint();            // one step straight towards v2ToPos, landing on it exactly
    void MoveAhead(float distance);  // along its own x axis
    // One step of a turn. `error` is its heading less the wanted one. When it has swung past its course, it turns back
    // only gently.
    void Steer(float error, float degreesPerStep);
    // Once it is so close to its aim point and gets no closer, it jumps there. True when it did.
    bool JumpsToAimPoint(float within);
    static float RotationMissile(Vec2 pos1, Vec2 pos2);  // the heading from the first to the second, up to 360
    static float GetDegree(float degree);
    Vec3 GetTargetPosInTargetBounds() const;

    // Its end
    virtual void DelCheck() {}  // each flying kind has its own way to end
    virtual Routine DelayDel(float time);
    virtual void ImmediatelyDelLaser();
    void LostTarget();
    void EndFlight();  // sets bBomb and hides it
    // Two ways for a DelCheck: at the side of the map, or at the position of the target itself.
    void EndOffMapOrWhenHit();
    void EndAtTargetOrWhenHit();

    // Strikes (MissileStrike.cpp)
    virtual void HitCheck();
    virtual void HitNonTargetingCheck();
    virtual void HitTargetingCheck();
    virtual void Bomb(PartsController& pc);
    virtual void Bomb(InterceptorController& ic);
    virtual void Bomb(Vec2 v2BombPos);
    virtual void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate);
    virtual void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate);
    virtual int BlastSize() const;
    virtual void ChooseImpact(EffectAnimation&) const {}  // one that has several looks
    void Attack(PartsController& pc);
    void Attack(PartsController& pc, Vec2 hitpos);
    void Attack(InterceptorController& ic);
    void Attack(InterceptorController& ic, Vec2 hitpos);
    virtual void NotShieldAttack() {}  // a part tells it that its hit met no shield
    int CalDamage(int dam) const;
    float GetMissileTickTime() const;
    bool MayHitParts() const;
    bool MayHitCraft() const;
    // Of the other ship, the first that lies under the shot: a part in any state, a craft that can be targeted.
    Ref<PartsController> FindPartUnder() const;
    Ref<InterceptorController> FindCraftUnder() const;
    static bool ContainBndAndPos(const Box& bnds, Vec2 pos);
    static bool IsSphereBombCheck(const Box& boundsTarget, Vec2 v2BombPos, float bombDistance);
    void CheckShipSizeBombSingleRange();  // writes into the row that all shots of this kind and level share
    // Strikes the part at once and then every `perSec` for `attackSec`, always with the row's own damage.
    virtual void DamagedSecLaser(PartsController& damagedPc, Missile& missile, float attackSec, float perSec,
                                 int damage, float bombDistance, bool bShieldIgnore, float bombrotate);

    void OnCreate() override;
    FIELDS(missile_kind, missile_level, fChainLightningDistance, bUseChainLightningLastEffect, effBomb, effLaser,
           laserLineEffect, objNose, limitSpeed, inertiaDegree, fSingWidth, fSingHeight, bHideLaser)

    // Nothing calls these at present.
    const List<Ref<SpriteRenderer>>& GetArrSpriteRenderer() const { return arrSpriteRenderer; }
    void FindChainNextTarget(Ref<PartsController>& targetPc, Ref<InterceptorController>& targetCraft) const;
    static Box Gete2dBounds(const Box& bnds);

protected:
    enum class Aim { Part, Craft, Point };
    // The end of each of those three set-ups, for kinds that need nothing before it.
    virtual void OnLaunch(Aim) {}
    void AttackPartsInRange();
    void AttackCraftInRange();
    void BombTargetPart();         // or ends, when it has none
    void StrikeOnContact();        // whatever it has flown into, wherever it aims
    bool StrikeCraftUnder();       // true when the shot may go on to strike a part
    bool IsOverOtherShip() const;  // a rough test, which spares most shots the walk over all parts
    bool HasReached(Vec2 point) const;
    bool HasPassedOtherShip() const;
    // Notes a part or a craft as struck by this shot; false when it was so already.
    bool StrikesFirstTime(int idObject);
    Routine CoDamageOverTime(Ref<PartsController> damagedPc, Ref<Missile> missile, float attackSec, float perSec,
                             float bombDistance, bool bShieldIgnore, float bombrotate);

private:
    enum class Mirror { RocketsOnly, All };
    template <class Wearer, class Look>
    struct SideLook {
        Ref<Wearer> wearer;
        Look own, foe;
    };
    std::vector<SideLook<SpriteRenderer, const Sprite*>> sidePictures;
    std::vector<SideLook<ParticleSystem, std::string>> sideParticles;
    bool gathered = false;

    void BeginShot(Shared<LUTMissile> row, Shared<ShipData> ship, Mirror mirror);
    void GatherPictures(Mirror mirror);
    void LeaveMuzzle(const Object& shooter);
    void LeaveMuzzleForTarget(EAttackAbleType able, Ref<Object> shooter, Ref<Object> target, int parent);
    void PointNose(Vec2 direction);
    Routine CoStep();
};
