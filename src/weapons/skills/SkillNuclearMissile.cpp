/*
 * Moves the nuclear missile one fixed step at a time and makes it burst. OnLaunch clears what an
 * earlier flight left behind; MoveMissile then lets the missile rise, later steers it, and caps
 * its step. HitTargetingCheck offers the aim point to Bomb, which does nothing until the point is
 * reached, then hits parts and craft in range, removes the mark and ends the flight.
 */
#include "weapons/skills/SkillNuclearMissile.h"

#include "battle/BattleManager.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"
#include "weapons/skills/SkillManager.h"

template struct Registered<SkillNuclearMissile>;

namespace {

constexpr float kNukeAboveShipsAfter = 2, kNukeSteersAfter = 2.5f;  // seconds
constexpr float kNukeRisingGainPerStep = 1.02f, kNukeSteeringGainPerStep = 1.005f;
constexpr float kNukeSpeedShare = 0.2f;
constexpr float kNukeCannotMissWithin = 10;  // cells
constexpr float kNukeTurnGainAfterMiss = 3;

}  // namespace

void SkillNuclearMissile::OnLaunch(Aim aim) {
    if (aim != Aim::Point) return;
    lastDistance = std::numeric_limits<float>::max();
    missileAddDegree = 0;
    bEffectLayerUp = false;
}

void SkillNuclearMissile::MoveMissile() {
    Missile::MoveMissile();
    startMoveTime += FixedStep::kLength * fGameSpeed;
    // The exchange makes the change of layer happen once in a flight.
    if (startMoveTime > kNukeAboveShipsAfter && !std::exchange(bEffectLayerUp, true))
        arrSpriteRenderer[0]->layer = arrParticleSystem[0]->layer = "EFFECT";
    if (startMoveTime < kNukeSteersAfter) {
        rotateTime = 0;
        // The gain compounds: at game speed 1, 50 steps multiply the rate by about 2.7.
        rateSpeed *= fGameSpeed * kNukeRisingGainPerStep;
    } else {
        rateSpeed *= fGameSpeed * kNukeSteeringGainPerStep;
        Steer(GetDegree(object->LocalAngles().z) - GetDegree(RotationMissile(v2MissilePos, v2ToPos)),
              limitRotate + missileAddDegree);
    }
    // The cap comes before the sign, so it holds in both directions.
    MoveAhead(std::min(GetStepDistance() * rateSpeed * kNukeSpeedShare, limitSpeed) * static_cast<float>(xMinusValue));
    if (JumpsToAimPoint(kNukeCannotMissWithin)) missileAddDegree += kNukeTurnGainAfterMiss;
}

void SkillNuclearMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    bBomb = true;
}

void SkillNuclearMissile::Bomb(Vec2 v2BombPos) {
    if (!HasReached(v2BombPos)) return;
    AttackPartsInRange();
    AttackCraftInRange();
    skillManager->CrashNuclearEffect();
    battleManager->ShowEffectImg(*this, Vec3(v2BombPos, 0), 2 * static_cast<float>(lut->range), 0);
    EndFlight();
}
