// A missile's step, what it aims at, and the ways in which its flight ends.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Missile.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/craft/InterceptorController.h"
#include "weapons/skills/SkillManager.h"

namespace {

// A row's speed is the way in one thirtieth of a second.
constexpr float kSpeedFramesPerSecond = 30;
constexpr float kNormalZZoneValue = 100, kZZoneStepsPerSecond = 50;

constexpr float kShieldSizePerCell = 0.7f, kShieldOuterShare = 0.6f;

Vec2 RandomPointBetween(Vec2 low, Vec2 high) {
    const float x = Random::Range(low.x, high.x);
    return {x, Random::Range(low.y, high.y)};
}

}  // namespace

// It begins with a wait, since the firer has yet to give the shot its damage factors.
Routine Missile::CoStep() {
    // A missile that has struck idles here rather than leaving the routine, so the loop takes up
    // its work again once bBomb is cleared. Only the end of the battle ends it.
    while (true) {
        co_await FixedStep{};
        if (!PublicFunc::instance()->IsBattleIng()) co_return;
        if (bBomb) continue;
        const Vec2 before = v2MissilePos;
        CheckMissile();
        PointNose(v2MissilePos - before);
    }
}

// The move comes first, so that the hit test sees the new place. Once DelayDel has set bLateBomb,
// DelCheck is left out and cannot begin a second countdown.
void Missile::CheckMissile() {
    MoveMissile();
    HitCheck();
    if (!bLateBomb) DelCheck();
}

void Missile::MoveMissile() {
    // The aim point follows its target in each step. A part goes before a craft, and with neither
    // the last point stays.
    if (targetParts) v2ToPos = Vec2(targetParts->object->Position() + v3DiffTargetMargin);
    else if (targetIc) v2ToPos = PlanePosition(*targetIc->object);
    xMinusValue = otherShip->bEnemy ? 1 : -1;
    const float zone = skillManager->GetZZoneValue();
    // A zone value of 50 halves the speed of shots at the enemy ship and doubles that of shots at
    // the other; 100 changes neither. With steps of 0.02 seconds the second factor is 1.
    zZoneValue = (otherShip->bEnemy ? zone / kNormalZZoneValue : kNormalZZoneValue / zone) *
                 (FixedStep::kLength * kZZoneStepsPerSecond);
    fGameSpeed = battleManager->fGameSpeed;
}

float Missile::GetFrameSpeed() const {
    if (!PublicFunc::instance()->IsBattleIng()) return 1;
    return FixedStep::kLength * kSpeedFramesPerSecond * battleManager->byMissileSpeed;
}

float Missile::GetStepDistance() const { return lut->speed * fGameSpeed * zZoneValue * GetFrameSpeed(); }

void Missile::PlaceAt(Vec2 position) {
    v2MissilePos = position;
    object->SetPosition(Vec3(position, 0));
}

// HitTargetingCheck and HitNonTargetingCheck compare the position with v2ToPos for equality, so
// the last step has to land exactly on that point.
void Missile::ChaseAimPoint() { PlaceAt(MoveTowards(v2MissilePos, v2ToPos, GetStepDistance())); }

void Missile::MoveAhead(float distance) {
    object->MoveBy({distance, 0, 0});
    v2MissilePos = PlanePosition(*object);
}

void Missile::Steer(float error, float degreesPerStep) {
    const float sense = ShorterTurnSign(error);
    float turn = fGameSpeed * sense * degreesPerStep;
    // When the wanted turn opposes the last one, the missile swings on in the old sense, by less
    // each time. With game speed 1, degreesPerStep 3, rotateTime 2, inertiaDegree 1 and a last
    // turn of -3, the next turns are -2, -1, 0 and then 3.
    if (error != 0 && turn * lastDegree < 0) {
        turn = -(fGameSpeed * sense * rotateTime);
        rotateTime -= inertiaDegree;
    }
    object->TurnBy({0, 0, turn * static_cast<float>(xMinusValue) * lut->speed * GetFrameSpeed()});
    lastDegree = turn;
}

// Catches a missile that circles its aim point without touching it. Within the given distance it
// waits for the gap to stop shrinking: at 4, 3 and 3.5 the third call puts the missile on the
// point and returns true.
bool Missile::JumpsToAimPoint(float within) {
    const float distance = glm::distance(v2MissilePos, v2ToPos);
    if (distance >= within) return false;
    const bool closer = distance < lastDistance;
    if (closer) lastDistance = distance;
    else PlaceAt(v2ToPos);
    return !closer;
}

void Missile::PointNose(Vec2 direction) {
    if (objNose && direction != Vec2(0)) SetHeading(*objNose, DegreesOf(direction));
}

float Missile::RotationMissile(Vec2 pos1, Vec2 pos2) { return 180 + DegreesOf(pos1 - pos2); }

// Wraps by one turn at most: 370 gives 10 and -10 gives 350, but 725 gives 365.
float Missile::GetDegree(float degree) { return degree >= 360 ? degree - 360 : degree < 0 ? degree + 360 : degree; }

// From the target part's position to a random point on it, or on the edge of its shield.
Vec3 Missile::GetTargetPosInTargetBounds() const {
    const PartsController& target = *targetParts;
    const Vec2 centre(target.bounds.centre), low(target.bounds.Low()), high(target.bounds.High());
    const MissileKind::ShieldAim shieldAim = FindMissileKind(lut->kind_missile).shieldAim;
    // The longer side counts, so a part of 2 by 3 cells has a shield of 2.1.
    const float shield = kShieldSizePerCell * static_cast<float>(std::max(target.partsSizeX, target.partsSizeY));
    Vec2 aim;
    if (!target.GetShieldExist() || shieldAim == MissileKind::AtPartItself) {
        const float inset = lut->kind_missile == Missile_parts_slow_hunter ? 1 : 0;
        aim = RandomPointBetween(low + inset, high - inset);
    } else if (shieldAim == MissileKind::AtFront) {
        aim = {centre.x + (otherShip->bEnemy ? -shield : shield) / 2, Random::Range(low.y, high.y)};
    } else {
        aim = RandomPointBetween(centre + shield / 2, centre + kShieldOuterShare * shield);
    }
    // An offset rather than a place, since MoveMissile adds such a margin to the part's present
    // position.
    return Vec3(aim, 0) - target.object->Position();
}

// A virus on the firing part holds the countdown.
Routine Missile::DelayDel(float time) {
    bLateBomb = true;
    for (float clock = 0; clock < time;) {
        co_await FixedStep{};
        if (!fromParts || fromParts->fVirusStopTime <= 0) clock += FixedStep::kLength;
    }
    if (!FindMissileKind(lut->kind_missile).fades) EndFlight();
}

void Missile::ImmediatelyDelLaser() {
    StopRoutine(&Missile::DelayDel);
    for (const Ref<LaserLineEffect>& beam : laserLineEffect)
        if (beam) beam->EndLaser();
}

// The move and the hit test of one step may both find the target gone; the blast shows once.
void Missile::LostTarget() {
    if (!object->Active()) return;
    battleManager->ShowEffectImg(*this, Vec3(v2MissilePos, 0), 1, 0);
    EndFlight();
}

// Both halves matter: bBomb makes CoStep idle, and the inactive object counts as free when the
// pool looks for a copy that is not busy.
void Missile::EndFlight() {
    bBomb = true;
    object->SetActive(false);
}

void Missile::EndOffMapOrWhenHit() {
    // The map is centred on x = 0, hence the half width. Going through DelayDel spares the kinds
    // that fade, which it does not end.
    if (std::abs(v2MissilePos.x) > battleManager->GetMapWidth() / 2) StartRoutine(&Missile::DelayDel, 0.0f);
    else if (bBomb) object->SetActive(false);
}

void Missile::EndAtTargetOrWhenHit() {
    if (bBomb || (toTransform && v2MissilePos == PlanePosition(*toTransform))) EndFlight();
}
