/*
 * Moves worms that spin at first, and home on a craft or part once startMoveTime reaches fireTime.
 * Each step turns the object, moves it ahead and lets Approach test for the aim point. While
 * homing, Swing then shifts the first picture only, so the wriggle does not change the true
 * position. A hit on a craft or the arrival sets bBomb, and DelCheck ends the flight from that.
 */
#include "weapons/monsters/MonParasiticMissile.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/tables/ItemRecords.h"
#include "ship/PartsManager.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<MonParasiticMissile>;
template struct Registered<MonLargeParasiticMissile>;

namespace {

constexpr float kWormSpeedShare = 0.2f;
constexpr float kWormCannotMissWithin = 10;  // cells, times the scale of the enemy's ship

}  // namespace

void WormMissile::OnLaunch(Aim) {
    lastDistance = std::numeric_limits<float>::max();
    missileAddDegree = missileDistance = 0;
}

// A craft takes precedence over a part. With neither, LostTarget is called and the rest of the
// step goes on with a heading of 0.
float WormMissile::HeadingToTarget() {
    if (targetIc) return RotationMissile(v2MissilePos, PlanePosition(*targetIc->object));
    if (targetParts) return RotationMissile(v2MissilePos, PlanePosition(*targetParts->object));
    LostTarget();
    return 0;
}

void WormMissile::MoveMissile() {
    Missile::MoveMissile();
    startMoveTime += FixedStep::kLength * fGameSpeed;
    const float error = GetDegree(object->LocalAngles().z) - GetDegree(HeadingToTarget());
    const bool homing = startMoveTime >= fireTime;
    rotateTime = homing ? rotateTime + FixedStep::kLength * fGameSpeed : 0;
    // The error gives only the side to turn to; the size of the turn does not depend on how large
    // the error is.
    const float steering =
        fGameSpeed * ShorterTurnSign(error) * (limitRotate + missileAddDegree) * lut->speed * GetFrameSpeed();
    object->TurnBy({0, 0, homing ? steering : SpinPerStep()});

    rateSpeed = rateSpeed * (1 + accelate) * fGameSpeed;
    const float way =
        zZoneValue * std::min(limitSpeed, GetFrameSpeed() * fGameSpeed * lut->speed * rateSpeed * kWormSpeedShare);
    MoveAhead(way);
    const float swingShare = Approach();
    if (!homing) return;
    // Zero marks the first homing step, so the layers are changed before any distance is added.
    if (missileDistance == 0) LeaveBody();
    missileDistance += way;
    Swing(swingShare);
}

// The muzzle had put its pictures on the monster's layer.
void WormMissile::LeaveBody() {
    for (size_t i = 0; i < arrSpriteRenderer.size(); ++i) {
        Object& picture = *arrSpriteRenderer[i]->object;
        picture.SetLocalPosition(Vec3(Vec2(picture.LocalPosition()), arrOrderInLayer[i]));
        arrSpriteRenderer[i]->layer = arrSortingLayerName[i];
    }
}

// Near its aim point it bursts there as soon as it comes no closer. Returns how much of its swing is left.
float WormMissile::Approach() {
    const float distance = glm::distance(v2MissilePos, v2ToPos);
    const float reach = PartsManager::instance()->fEnemyShipScale * kWormCannotMissWithin;
    if (JumpsToAimPoint(reach)) bBomb = true;
    // At an enemy scale of 1 the reach is 10 cells, so 4 cells away leaves 0.4 of the swing.
    return std::min(distance / reach, 1.0f);
}

// The first picture swings across the line of flight. Its head is up when it is not turned.
void WormMissile::Swing(float share) {
    // The phase is in degrees. The picture's angle runs from 0 through -90 at the crest to -180 in
    // the first half wave, and back to 0 in the second. The height grows to its full value as
    // rotateTime goes from 0 to 1.
    const float phase = missileDistance * fSingWidth, sine = std::sin(glm::radians(phase));
    const float height = std::min(fSingHeight, fSingHeight * rotateTime), inHalfWave = std::fmod(phase, 180.0f);
    Object& body = *arrSpriteRenderer[0]->object;
    body.SetLocalPosition({0, share * sine * height, 0});
    body.SetLocalAngles({0, 0, sine >= 0 ? -inHalfWave : inHalfWave - 180});
}

void WormMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    bBomb = true;
}

void WormMissile::DelCheck() {
    if (bBomb) EndFlight();
}

void MonParasiticMissile::OnLaunch(Aim aim) {
    WormMissile::OnLaunch(aim);
    rensformRotateObj->SetLocalAngles(Vec3(0));
}

float MonParasiticMissile::SpinPerStep() const { return lut->speed * GetFrameSpeed(); }

void MonParasiticMissile::HitNonTargetingCheck() {
    if (v2MissilePos != v2ToPos) return;
    if (targetIc && MayHitCraft() && targetIc->GetTargetAble()) Bomb(*targetIc);
    else if (targetParts && MayHitParts()) Bomb(*targetParts);
}

float MonLargeParasiticMissile::SpinPerStep() const { return lut->speed; }
