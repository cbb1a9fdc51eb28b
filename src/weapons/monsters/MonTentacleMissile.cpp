/*
 * Sends a claw from the muzzle to a target, holds it there and brings it back, with the line
 * redrawn between root and claw as it moves. MoveMissile carries the claw out; Attack then starts
 * CoHold for a craft or CoGrip for a part. Both finish through HideTentacle, whose CoDrawBack
 * moves the claw home, releases the craft and ends the flight. The routines share heldCraft, and
 * ReleaseCraft is the place that empties it and gives the craft its normal condition back.
 */
#include "weapons/monsters/MonTentacleMissile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/ClipPlayer.h"
#include "shared/PartKinds.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<MonTentacleMissile>;
template struct Registered<TentacleLineEffect>;

namespace {

constexpr float kTentacleDepth = -2;
constexpr float kTentacleCellsPerPicture = 3;
constexpr float kTentacleIsBackWithin = 0.1f;

}  // namespace

void MonTentacleMissile::OnCreate() {
    Missile::OnCreate();
    lineRenderer->layer = "EFFECT";
    lineRenderer->object->SetLocalPosition(Vec3(Vec2(lineRenderer->object->LocalPosition()), kTentacleDepth));
}

// The pool may hand it out while it still holds a craft.
void MonTentacleMissile::OnLaunch(Aim aim) {
    ReleaseCraft();
    bTentacleAttracting = false;
    SetPosition(object->Position(), object->Position());
    if (aim == Aim::Point) return;
    // The claw goes for the part's own position, so that is where it must count as arrived.
    v3DiffTargetMargin = Vec3(0);
    fTentacleAttractCount = lut->chain_count;
    StartTentacle();
}

void MonTentacleMissile::PlayAnimation(const std::string& clip) {
    tentacleAnim->Play("MISSILE_MON_tentacle_" + clip + "_lv1");
}

void MonTentacleMissile::CBEndOpenCrab() { PlayAnimation("Openning"); }

void MonTentacleMissile::SetPosition(Vec3 startPos, Vec3 endPos) {
    object->SetActive(true);
    lineRenderer->startWidth = lineRenderer->endWidth = tentacleWidth;
    lineRenderer->from = startPos;
    lineRenderer->to = endPos;
    // Its rings keep their size, and come out of the root with the claw.
    lineRenderer->textureScale.x = glm::distance(Vec2(startPos), Vec2(endPos)) / kTentacleCellsPerPicture;
    // A line of 12 cells gets a scale of 4 and an offset of -4.
    lineRenderer->textureOffset.x = -lineRenderer->textureScale.x;
}

void MonTentacleMissile::MoveClaw(Vec2 from, Vec2 goal) {
    PlaceAt(MoveTowards(from, goal, lut->speed * battleManager->fGameSpeed * fTentacleMoveRate * GetFrameSpeed()));
    SetPosition(fromTransform->Position(), Vec3(v2MissilePos, 0));
}

void MonTentacleMissile::MoveMissile() {
    Missile::MoveMissile();
    if (!fromTransform || !toTransform || (!targetIc && !targetParts)) return LostTarget();
    const Vec2 target = PlanePosition(*toTransform);
    // Once it holds a craft, the claw starts from the target itself and so sticks to it instead of
    // trailing behind.
    MoveClaw(bTentacleAttracting ? target : v2MissilePos, target);
    SetHeading(*object, RotationMissile(PlanePosition(*fromTransform), target));
}

float MonTentacleMissile::SecondsOfCycle() const {
    // A row with 4 seconds and 4 cycles gives 1 second each; the lower bound of 1 keeps a count of
    // 0 from dividing by zero.
    return lut->laser_keep_sec / static_cast<float>(std::max(fTentacleAttractCount, 1));
}

void MonTentacleMissile::Attack(InterceptorController& ic, Vec3 hitpos, float, float) {
    ic.SetHitPos(hitpos);
    if (!StrikesFirstTime(ic.idObject)) return;
    bTentacleAttracting = true;
    AttackCrab();
    DamagedSecTentacle(ic, lut->laser_keep_sec, SecondsOfCycle(), CalDamage(lut->atk_dmg));
}

// It holds one craft at a time.
void MonTentacleMissile::DamagedSecTentacle(InterceptorController& craft, float attackSec, float perSec, int damage) {
    if (!object->Active()) return;
    // The old hold has to stop first: its loop reads heldCraft, so it would go on to squeeze the
    // new craft beside the new routine.
    StopRoutine(&MonTentacleMissile::CoHold);
    ReleaseCraft();
    heldCraft = &craft;
    if (missile_kind == Missile_monster_tentacle) craft.SetCondition(EObjectCondition::eTentacle);
    craft.lastAttackedMissile = this;
    craft.transTentacle = fromTransform;
    StartRoutine(&MonTentacleMissile::CoHold, attackSec, perSec, damage);
}

// The loop ends by cyclesLeft, since attackSec itself is not counted down. With 4 seconds and
// cycles of 1 second, it squeezes at about 0, 1, 2 and 3 seconds. The count falls as each strong
// pull ends, so with strong pulls of 0.5 seconds the hold is over after about 3.5 seconds. A cycle
// must outlast the strong pull for the count to fall.
Routine MonTentacleMissile::CoHold(float attackSec, float perSec, int damage) {
    int cyclesLeft = RoundToInt(attackSec / perSec);
    float inCycle = 0;  // seconds
    bool pullsStrongly = false;
    while (attackSec > 0 && fromTransform && heldCraft && heldCraft->eItctState != EItctState::destroyed) {
        if (inCycle == 0 || inCycle >= perSec) {
            pullsStrongly = true;
            // What ran over the last cycle is carried into the next.
            inCycle = std::max(inCycle - perSec, 0.0f);
            if (Squeeze(damage)) break;
        }
        // With the default power of 4 and a cycle of 1 second, the strong pull has eased to 3
        // cells in the step at 0.25 seconds.
        Pull(pullsStrongly ? fTentacleAttractPow * (perSec - inCycle) / perSec
                           : fTentacleAttractContinuePow * FixedStep::kLength);
        if (pullsStrongly && inCycle >= fTentacleAttractTime) {
            pullsStrongly = false;
            --cyclesLeft;
        }
        inCycle += FixedStep::kLength * battleManager->fGameSpeed;
        if (cyclesLeft <= 0) break;
        co_await FixedStep{};
    }
    HideTentacle();
    ReleaseCraft();
}

// True when that was the end of the craft.
bool MonTentacleMissile::Squeeze(int damage) {
    AttackHoldCrab();
    soundManager->PlaySoundBurst(MON_tentacle);
    if (!heldCraft->Damaged(*this, damage, 0, 0, false)) return false;
    if (fromParts) fromParts->StopLaser();
    return true;
}

void MonTentacleMissile::Pull(float cells) {
    const Vec3 root = fromTransform->Position();
    const Vec2 way = PlanePosition(*heldCraft->object) - Vec2(root);
    const float distance = glm::length(way);
    if (distance <= fTentacleAttractMindis) return;
    const Vec2 left = way / distance * (distance - cells);
    // The craft also takes the depth of the root.
    heldCraft->object->SetPosition(root + Vec3(std::isnan(left.x) ? 0 : left.x, std::isnan(left.y) ? 0 : left.y, 0));
}

void MonTentacleMissile::ReleaseCraft() {
    // Emptying the field first makes a second call do nothing, which matters because CoHold and
    // CoDrawBack both come here.
    const Ref<InterceptorController> craft = std::exchange(heldCraft, {});
    if (!craft) return;
    craft->lastAttackedMissile = nullptr;
    craft->SetCondition(EObjectCondition::eNormal);
}

void MonTentacleMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    // The claw closes even on a part that takes no damage, and contact on later steps does not
    // restart a running grip.
    if (!bTentacleAttracting && !RoutineRuns(&MonTentacleMissile::CoGrip)) StartRoutine(&MonTentacleMissile::CoGrip);
    if (pc.IsUnderWork() || lut->is_sec_dmg != 1) return;
    pc.SetHitPos(hitpos);
    if (!StrikesFirstTime(pc.idObject)) return;
    DamagedSecLaser(pc, *this, lut->laser_keep_sec, SecondsOfCycle(), lut->atk_dmg, bombsize, false, 0);
    if (!laserLineEffect.empty()) laserLineEffect[0]->HitObject();
}

Routine MonTentacleMissile::CoGrip() {
    AttackCrab();
    co_await StepSeconds(lut->laser_keep_sec);
    HideTentacle();
}

void MonTentacleMissile::HideTentacle() {
    EndTentacle();
    // A draw-back in progress is left to run, so a second request does not begin another.
    if (!RoutineRuns(&MonTentacleMissile::CoDrawBack)) StartRoutine(&MonTentacleMissile::CoDrawBack);
}

Routine MonTentacleMissile::CoDrawBack() {
    bBomb = true;
    if (toTransform) v2MissilePos = PlanePosition(*toTransform);
    while (fromTransform) {
        MoveClaw(v2MissilePos, PlanePosition(*fromTransform));
        if (glm::distance(v2MissilePos, PlanePosition(*fromTransform)) < kTentacleIsBackWithin) {
            fromTransform->SetActive(true);
            break;
        }
        co_await StepSeconds(FixedStep::kLength * battleManager->fGameSpeed);
    }
    bTentacleAttracting = false;
    ReleaseCraft();
    EndFlight();
}
