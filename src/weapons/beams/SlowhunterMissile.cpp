/*
 * Steers a long-lived beam whose head creeps over the other ship and hits at most one part per
 * tick. MoveMissile first lets a converging fire skill pick the target, then moves the head and,
 * during battle, ages the beam in ChangeLaserState, which raises size and damage with
 * shootingtime. HitNonTargetingCheck passes what the head touches through Bomb to Attack, where
 * the same clock spaces the hits. A destroyed target sends the head on to another part, and with
 * none left CutOff ends the beam.
 */
#include "weapons/beams/SlowhunterMissile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Targetable.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/skills/SkillManager.h"

template struct Registered<SlowhunterMissile>;

namespace {

constexpr float kSlowHunterLifeSeconds = 60000;  // longer than any battle
constexpr float kSlowHunterGrowSeconds = 25;
constexpr float kSlowHunterLineWidth = 1.5f;
constexpr float kSlowHunterTouchesWithin = 0.01f;

}  // namespace

// A beam that was sent after a craft goes for the nearest part instead, so it begins in the same way.
void SlowhunterMissile::StartBeam() {
    // The same object may fly again, so the clock, the last hit and the damage must start from the
    // bottom.
    slowAddDamage = shootingtime = lastAtkTime = 0;
    lastSec = 0;
    slowDamage = lut->min_dmg;
    BeamMissile::StartBeam();
}

bool SlowhunterMissile::IsFightOver() const { return battleManager->eGameState > EGameState::EGame_Battle; }

void SlowhunterMissile::FollowConvergingFire(bool runs, const List<Ref<PartsController>>& marked, bool& onMarkedPart) {
    // The flag keeps the beam on the part it has drawn; without it a new one would be drawn in
    // every step. It drops when the skill ends or that part is gone, and a new draw follows at
    // once if the skill still runs.
    if (!runs || !targetParts || targetParts->IsDestroyed()) onMarkedPart = false;
    if (!runs || onMarkedPart) return;
    if (const Ref<PartsController> drawn = RandomOf(TargetableOf(marked))) {
        targetParts = drawn;
        onMarkedPart = true;
    }
}

void SlowhunterMissile::MoveMissile() {
    if (!fromParts) return EndFlight();
    const SkillManager& skills = *skillManager;
    FollowConvergingFire(skills.bIngConvergingFireSkill && !fromParts->bEnemy, skills.listSkillTargetEnemyParts,
                         bUseConvergingTarget);
    FollowConvergingFire(skills.bIngConvergingFireSkillEnemy && fromParts->bEnemy, skills.listSkillTargetMyParts,
                         bUseConvergingTargetEnemy);
    Missile::MoveMissile();

    // The head goes at plain speed until its first hit and at draw_speed times that from then on.
    const float haste = lastAtkTime > 0 ? lut->draw_speed : 1;
    PlaceAt(MoveTowards(PlanePosition(*object), v2ToPos, GetFrameSpeed() * haste * lut->speed * fGameSpeed));
    DrawBeam();
    if (battleManager->eGameState == EGameState::EGame_Battle) ChangeLaserState();
    else if (fromParts->bFire) CutOff();
}

void SlowhunterMissile::CutOff() {
    fromParts->StopLaser();
    ImmediatelyDelLaser();
}

void SlowhunterMissile::ChangeLaserState() {
    if (!fromParts->statePower) CutOff();
    shootingtime += FixedStep::kLength;
    for (const Ref<LaserLineEffect>& beam : laserLineEffect)
        beam->lineRenderer->startWidth = beam->lineRenderer->endWidth = kSlowHunterLineWidth;
    // From minscale 1 to maxscale 3 the scale is 2 after 12.5 seconds and stays 3 from 25 on.
    const float scale = std::min(minscale + shootingtime * (maxscale - minscale) / kSlowHunterGrowSeconds, maxscale);
    startParticle->object->Parent()->SetLocalScale(scale);
    endParticle->object->Parent()->SetLocalScale(scale);

    if (FloorToInt(shootingtime) <= lastSec) return;
    lastSec = FloorToInt(shootingtime);
    // With min_dmg 10, atk_dmg 100 and a time_md of 20 the gain is 4.5, of which 4 count: the
    // damage is 14 after one second and reaches its cap of 100 after 23.
    slowAddDamage = static_cast<float>(int64_t{lut->atk_dmg} - lut->min_dmg) / lut->time_md;
    slowDamage = std::min(ToInt(static_cast<double>(slowDamage) + FloorToInt(slowAddDamage)), lut->atk_dmg);
}

void SlowhunterMissile::HitNonTargetingCheck() {
    if (IsFightOver() || !fromParts) return;
    if (!targetParts || targetParts->IsDestroyed()) return MoveOnToNearestPart();
    // A target under work takes no hit, and neither does another part beneath the head meanwhile.
    if (targetParts->IsUnderWork()) return;

    const Vec2 wayLeft = glm::abs(v2ToPos - PlanePosition(*object));
    if (std::max(wayLeft.x, wayLeft.y) <= kSlowHunterTouchesWithin ||
        ContainBndAndPos(targetParts->bounds, v2MissilePos))
        return Bomb(*targetParts);
    for (PartsController& part : otherShip->AllParts())
        if (part.IsInAction() && ContainBndAndPos(part.bounds, v2MissilePos)) return Bomb(part);
}

void SlowhunterMissile::MoveOnToNearestPart() {
    targetParts = fromParts->FindTargetPartsWithDis(v2MissilePos);
    if (targetParts) v3DiffTargetMargin = GetTargetPosInTargetBounds();
    else if (Beam().blaser) CutOff();
}

void SlowhunterMissile::Bomb(PartsController& pc) {
    if (lut->range_type == kRangeSingle) Attack(pc);
}

void SlowhunterMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    // With ticks of 0.5 a hit at 3 allows the next from 3.5. The first has to wait a full tick
    // after the launch, as both times start at 0.
    if (IsFightOver() || lastAtkTime + GetMissileTickTime() > shootingtime) return;
    lastAtkTime = shootingtime;
    pc.SetHitPos(hitpos);
    pc.Damaged(*this, CalDamage(slowDamage), bombsize, 0, false);
    if (pc.IsDestroyed()) MoveOnToNearestPart();
}

void SlowhunterMissile::DelCheck() { StartRoutine(&Missile::DelayDel, kSlowHunterLifeSeconds); }

Routine SlowhunterMissile::DelayDel(float time) {
    co_await Missile::DelayDel(time);
    for (const Ref<LaserLineEffect>& beam : laserLineEffect) beam->EndLaser();
    StopRoutine(&SlowhunterMissile::CoDamageOverTime);
    soundManager->PlayEffSound(EAudioClip::Energy_End);
}
