// How a missile is set up for a shot.
#include "weapons/Missile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/Templates.h"
#include "resources/PartPictures.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

constexpr float kLaunchSpeedRate = 0.1f;

}  // namespace

void Missile::OnCreate() {
    arrParticleSystem = object->GetAllInChildren<ParticleSystem>();
    // The template names a pattern; from here on the field holds this missile's own copy, so
    // stopping it touches no other missile.
    if (effLaser) {
        effLaser = Instantiate<EffectAnimation>(effLaser, object);
        effLaser->StopAnimtion();
    }
    battleManager = BattleManager::instance();
    if (battleManager) skillManager = SkillManager::instance();
    soundManager = SoundManager::instance();
    // A fresh copy counts as ended until BeginShot clears this, so it takes no steps before its
    // first set-up.
    bBomb = true;
}

void Missile::SettingMissile(Shared<LUTMissile> row, EAttackAbleType able, Shared<ShipData> ship, Ref<Object> shooter,
                             Ref<PartsController> target, int parent) {
    // Comes first because the lines below read the row through `lut`.
    BeginShot(std::move(row), std::move(ship), Mirror::RocketsOnly);
    targetParts = target;
    targetIc = nullptr;
    // The call takes no argument, so the target has to be stored before it.
    v3DiffTargetMargin = GetTargetPosInTargetBounds();
    v2ToPos = Vec2(target->object->Position() + v3DiffTargetMargin);
    // The heading is measured from the firing part, not from `shooter`; without a firing part the
    // object keeps the heading it had.
    if (fromParts && FindMissileKind(lut->kind_missile).turns != MissileKind::Never)
        SetHeading(*object, RotationMissile(PlanePosition(*fromParts->object), v2ToPos));
    LeaveMuzzleForTarget(able, shooter, target->object, parent);
    // Comes last, when start, aim and heading are all in place for the subclass.
    OnLaunch(Aim::Part);
}

void Missile::SettingMissile(Shared<LUTMissile> row, EAttackAbleType able, Shared<ShipData> ship, Ref<Object> shooter,
                             Ref<InterceptorController> target, int parent) {
    BeginShot(std::move(row), std::move(ship), Mirror::RocketsOnly);
    targetParts = nullptr;
    targetIc = target;
    v2ToPos = PlanePosition(*target->object);
    // Fewer kinds turn here than for a part: only those marked for both. The heading is measured
    // from the shooter.
    if (FindMissileKind(lut->kind_missile).turns == MissileKind::ToPartsAndCraft)
        SetHeading(*object, RotationMissile(PlanePosition(*shooter), v2ToPos));
    LeaveMuzzleForTarget(able, shooter, target->object, parent);
    OnLaunch(Aim::Craft);
}

// The targets stay as the copy's last shot left them.
void Missile::SettingMissile(Shared<LUTMissile> row, Shared<ShipData> ship, Ref<Object> shooter, Vec2 point) {
    BeginShot(std::move(row), std::move(ship), Mirror::All);
    v2ToPos = point;
    // The plain form is used, so the attackable type, the parent id and the hit count also stay as
    // they were.
    LeaveMuzzle(*shooter);
    OnLaunch(Aim::Point);
}

void Missile::SettingMissile(Shared<LUTMissile> row, Shared<ShipData> ship, Ref<Object> startTransform,
                             Ref<Object> endTransform, Vec3 v3StartMargin, Vec3 v3EndMargin, Ref<PartsController> part,
                             Ref<InterceptorController> craft) {
    BeginShot(std::move(row), std::move(ship), Mirror::All);
    targetParts = part;
    targetIc = craft;
    fromTransform = startTransform;
    toTransform = endTransform;
    v3DiffShooterMargin = v3StartMargin;
    v3DiffTargetMargin = v3EndMargin;
    // A hop does not fly: its position is the aim point from the first step on.
    v2MissilePos = v2ToPos = Vec2(endTransform->Position() + v3EndMargin);
    // Otherwise a reused copy would take what its last hop struck for already struck.
    AttackObjectIDClear();
    SetHeading(*object, RotationMissile(PlanePosition(*startTransform), v2ToPos));
    // The segments are laid out after the heading is set, and the time they need decides when
    // DelayDel ends the hop.
    const float life = StartHop();
    StartRoutine(&Missile::CoStep);
    StartRoutine(&Missile::DelayDel, life);
}

// A copy that is still in flight is cut off here.
void Missile::BeginShot(Shared<LUTMissile> row, Shared<ShipData> ship, Mirror mirror) {
    // Without this, the step routine or the delayed end of the last shot would run on into the new
    // one.
    StopAllRoutines();
    lut = std::move(row);
    otherShip = std::move(ship);
    bBomb = bLateBomb = false;
    startMoveTime = 0;
    // Gathered once, on the first shot and not in OnCreate, because mirroring needs the row and
    // the attacked ship set just above. It must also precede the dressing below, while the
    // pictures are still the template's own.
    if (!std::exchange(gathered, true)) GatherPictures(mirror);
    const bool foe = GetBEnemyMissile();
    // Both sides are written at every shot, since the copy may have served the other ship before.
    for (const auto& [picture, own, foes] : sidePictures) picture->sprite = foe ? foes : own;
    for (const auto& [system, own, foes] : sideParticles) system->effect = foe ? foes : own;
}

// A copy whose first shot is the enemy's stays mirrored, whoever fires it later.
void Missile::GatherPictures(Mirror mirror) {
    arrSpriteRenderer = object->GetAllInChildren<SpriteRenderer>(Hidden::Include);
    for (const Ref<SpriteRenderer>& picture : arrSpriteRenderer) {
        Object& holder = *picture->object;
        // Depth and layer are stored at the same index as the picture in arrSpriteRenderer.
        arrOrderInLayer.push_back(holder.LocalPosition().z);
        arrSortingLayerName.push_back(picture->layer);
        // A picture that comes back unchanged looks the same on both sides and needs no entry.
        if (const Sprite* twin = FoeShotPicture(picture->sprite); twin != picture->sprite)
            sidePictures.push_back({picture, picture->sprite, twin});
        if (!GetBEnemyMissile()) continue;
        if (mirror == Mirror::RocketsOnly) {
            // Multiplies what is there, so (2, 2, 1) becomes (2, -2, 1); a second run would undo
            // it, which `gathered` prevents.
            if (lut->kind_missile == Missile_parts_guidemissile)
                holder.SetLocalScale(holder.LocalScale() * Vec3(1, -1, 1));
        } else if (!objNose) {  // A nose turns the pictures to where the shot goes.
            picture->flipX = true;
        }
    }
    for (const Ref<ParticleSystem>& system : arrParticleSystem)
        if (const std::string& twin = FoeParticles(system->effect); twin != system->effect)
            sideParticles.push_back({system, system->effect, twin});
}

void Missile::LeaveMuzzleForTarget(EAttackAbleType able, Ref<Object> shooter, Ref<Object> target, int parent) {
    eAbleTarget = able;
    idParent = parent;
    fromTransform = shooter;
    toTransform = target;
    // The beam's end starts at the muzzle, until SetMissilePos moves it.
    v3SwordfishLaserEndPos = shooter->Position();
    rotateTime = 0;
    bDoDelayDelCoroutine = false;
    missieHitCount = 0;
    // The range is a radius and the start size a diameter: a range of 3 gives 6. It is set before
    // LeaveMuzzle restarts the particles, so that they begin at this size.
    if (lut->kind_missile == Missile_monster_large_eyeflash && lut->range > 0)
        for (const Ref<ParticleSystem>& system : arrParticleSystem)
            system->startSize = static_cast<float>(lut->range * 2);
    LeaveMuzzle(*shooter);
}

// Its particles start only when it stands at the muzzle, so that no trail leads there from its last flight.
void Missile::LeaveMuzzle(const Object& shooter) {
    v2StartPos = PlanePosition(shooter);
    PlaceAt(v2StartPos);
    // Needs v2ToPos, so each set-up fixes its aim before it comes here.
    PointNose(v2ToPos - v2StartPos);
    rateSpeed = kLaunchSpeedRate;
    bHideLaser = false;
    for (const Ref<ParticleSystem>& system : arrParticleSystem) system->Restart();
    StartRoutine(&Missile::CoStep);
}

void Missile::SetAddDamage(float addDamagePer, float attackPoint) {
    equipAddDamagePer = addDamagePer;
    wideRaiderAttackPoint = attackPoint;
}

// `otherShip` is the ship under attack, so the shot is the enemy's when that ship is not. It can
// be asked only after BeginShot has stored the ship.
bool Missile::GetBEnemyMissile() const { return !otherShip->bEnemy; }
