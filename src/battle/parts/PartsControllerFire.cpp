// How a part fires: its timer starts the "Attack" clip, whose events fire one muzzle after another; a beam is then
// held.
#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Log.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/templates/ClipPlayer.h"
#include "shared/parts/MissileTable.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/GeneralLUTParts.h"
#include "shared/tables/PartRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/Shooter.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/craft/InterceptorController.h"

namespace {

// Over 16 hours, so in practice the hold loop of StartAttackingAnimation never runs out and such a
// beam ends through StopLaser.
constexpr float kEndlessBeamSeconds = 60000;
constexpr float kStillTurningDegrees = 3;  // in one step
// The glow of a laser's charge is gone when the beam has this width, and has its full size at a width of 0.01.
constexpr float kChargeGoneWidth = 0.5999999f, kChargeWidthSpan = -0.5899999f, kChargeFullSize = 5;

// 350 becomes -10, while 170 stays. Only one turn is taken off, so an input above 540 would still
// come out above 180.
float SignedDegrees(float degrees) { return degrees > 180 ? degrees - 360 : degrees; }

}  // namespace

// A freezing rate stretches time rather than stopping it: at a rate of 1 the timer gets half a
// step, at 3 a quarter.
float PartsController::GetBattleStepTime() const {
    const float seconds = FixedStep::kLength * BattleManager::instance()->fGameSpeed;
    return fFreesingRate > 0 ? seconds / (1 + fFreesingRate) : seconds;
}

// The bonus divides the pause, so it never reaches zero through a growing bonus: an atk_speed of 6
// with a bonus of 0.5 gives 4, with 1 gives 3.
float PartsController::GetAttackPause() const {
    return std::max(generalLutParts->atk_speed / (1 + fDecreaseMissileDelay), 0.0f);
}

// The shares are added, not multiplied: 0.1 and 0.2 give 0.3.
float PartsController::GetAddDamagePer() const {
    return fExplosiveAddDamagePer + fPowerSupplyAddDamagePer + thisShip->addLegendPartsDamage + thisShip->fRaidBuffDPS;
}

// Fills the timer, so that CheckAttak tries again on its next call instead of waiting out a new
// pause. This holds while fDecreaseMissileDelay is not negative.
void PartsController::SetTimerMax() { timer = generalLutParts->atk_speed; }

void PartsController::DoBattle() {
    if (!CanAct() || PauseForVirus()) return;
    // Attack and defence share one timer, so a part does one or the other. A missile kind of 1 or
    // more wins, even if shield_speed is set too.
    if (kind_parts == ATK_tron || generalLutParts->missile_kind >= 1) {
        timer += GetBattleStepTime();
        CheckAttak();
    } else if (generalLutParts->shield_speed >= 0) {
        timer += GetBattleStepTime();
        CheckDefence();
    }
}

// True while a virus stops the part. Afterwards its clip goes on where it was. Beams narrow meanwhile, and their clips
// run on.
bool PartsController::PauseForVirus() {
    const bool stopped = fVirusStopTime > 0;
    if (!stopped && partsAnimationPausename.empty()) return false;
    // A beam's timer stands still as well, because DoBattle returns on this result, but its clip
    // is left alone.
    if (!partsAnimation || FindMissileKind(generalLutParts->missile_kind).beam) return stopped;
    // Runs once for each halt: after Stop() the clip no longer plays, so later steps can't
    // overwrite the saved name and time.
    if (stopped && partsAnimation->Playing()) {
        partsAnimationPausename = strAniClip;
        partsAnimationTime = partsAnimation->Time(strAniClip);
        partsAnimation->Stop();
    } else if (!stopped && !partsAnimation->Playing()) {
        // The name must be emptied here, for PlayChosenClip holds back as long as it is set. Until
        // then it keeps that method from starting the clip at its beginning.
        const std::string clip = std::exchange(partsAnimationPausename, {});
        partsAnimation->Play(clip);
        partsAnimation->SetTime(clip, partsAnimationTime);
    }
    return stopped;
}

void PartsController::CheckDefence() {
    if (timer >= static_cast<float>(generalLutParts->shield_speed)) DoDefence();
}

void PartsController::CheckAttak() {
    if (kind_parts == SKILL_nuclear) return;  // it fires only through its skill
    // The turret follows its target on each call, also during the pause and while firing. DoAttack
    // reads the result.
    bRotateAnimation = GetRotateWeapone(false);
    if (timer < GetAttackPause() || bFire) return;
    ++missileCount;
    // RefreshTargets runs before the old flag is swapped out, so failedBefore tells of the
    // previous try. Only the first of several failures in a row is logged. The timer stays full,
    // and the next step tries again.
    const bool failedBefore = std::exchange(bRefreshFailed, !RefreshTargets());
    if (bRefreshFailed) {
        if (!failedBefore)
            Log::Warn("[", object->name, "]arrTargetParts.Length : ", arrTargetParts.size(),
                      "  / arrTargetInter.Length : ", arrTargetInter.size(), " no target could be chosen");
        return;
    }
    DoAttack();
    if (const Ref<BattleManager> battle = BattleManager::instance())
        battle->SetPartsFocusCamera(*this, thisShip->bEnemy);
}

// Called when the pause is over, and again by CBFireMissile when a muzzle finds both its target
// slots empty. The two target lists run in parallel: slot 0 of arrTargetInter is read once
// arrTargetParts is known to have an entry.
void PartsController::DoAttack() {
    if (arrTargetParts.empty() || (!arrTargetParts[0] && !arrTargetInter[0])) {
        SetTimerMax();
        bFire = false;
        return;
    }
    // Leaves the timer full and bFire unset, so CheckAttak comes back here on the next step, until
    // the turret has almost settled.
    if (bRotateAnimation) return;
    if (FindMissileKind(generalLutParts->missile_kind).oneMuzzle) rndShooterIdx = Random::Range(0, arrShooter.Count());
    if (fVirusStopTime > 0) return;
    missileIdx = 0;
    // Keeps CheckAttak from starting another attack until AttackAllEnd or StopLaser clears it.
    bFire = true;
    PlayPartsAnimation("Attack");
}

void PartsController::CBFireReadyAnimation() { SoundManager::instance()->PlaySoundLauch(kind_parts); }

void PartsController::CBPreAttack() {
    if (arrShooterFire.empty()) return;
    // With two flashes an index of 3 becomes 1. The wrapped value is stored, so a following
    // CBFireMissile starts from it too.
    missileIdx %= arrShooterFire.Count();
    arrShooterFire[missileIdx]->StartAnimation(bEnemy);
}

// A plain part plays the launch sound, a humming one both sounds, a charged one just the launching
// sound. A part without a family counts as plain, and a beam without charge or hum stays silent
// here.
void PartsController::PlayFireSounds() const {
    SoundManager& sound = *SoundManager::instance();
    const PartFamily* family = FindPartFamily(kind_parts);
    const bool charged = family && family->sounds.charges;
    const bool beam = FindMissileKind(generalLutParts->missile_kind).beam;  // It sounds by itself while it burns.
    if (!charged && !beam) sound.PlaySoundLauch(kind_parts);
    if (charged || (family && family->sounds.hums)) sound.PlaySoundLauching(kind_parts);
}

// The railgun's flash came before its shot.
void PartsController::PlayMuzzleFlash() {
    const int kind = generalLutParts->missile_kind;
    if (!effFireStart || kind == Missile_parts_railgun) return;
    if (FindMissileKind(kind).oneMuzzle) arrShooterFire[rndShooterIdx]->StartAnimation(bEnemy);
    else if (missileIdx < arrShooterFire.Count()) arrShooterFire[missileIdx]->StartAnimation(bEnemy);
    else --missileIdx;
}

void PartsController::PlayFireEndFlash(int muzzle) const {
    // Callers pass missileIdx - 1, which is -1 if nothing was fired, and a part may have fewer end
    // flashes than muzzles. Both cases end without a flash.
    if (muzzle >= 0 && muzzle < arrShooterFireend.Count()) arrShooterFireend[muzzle]->StartAnimation(bEnemy);
}

void PartsController::CBFireMissile() {
    // The clip can outlast the battle, and its events then must not fire any more.
    if (!PublicFunc::instance()->IsBattleIng()) return;
    PlayFireSounds();
    PlayMuzzleFlash();
    if (effReady) effReady->StopAnimtion();
    const int kind = generalLutParts->missile_kind;
    if (kind == Missile_parts_electronic) {  // its own controller sends the lightning
        ++missileIdx;
        return;
    }
    // Wraps the index by one round: with four target slots, 5 becomes 1. This is enough while the
    // index stays below twice the number of slots.
    if (missileIdx >= arrTargetParts.Count()) missileIdx -= arrTargetParts.Count();
    const auto muzzle = static_cast<size_t>(missileIdx);
    // With both slots empty the attack starts over from muzzle 0, or is given up if the first
    // target is gone as well.
    if (!arrTargetParts[muzzle] && !arrTargetInter[muzzle]) return DoAttack();
    // Kept under the muzzle's number, so that AttackAllEnd can wait until the shot is no longer
    // flying.
    const Ref<Missile> shot = arrMissile[muzzle] = FireMuzzle(muzzle);
    ++missileIdx;
    if (!shot) return;
    // By now the pool may have given the last beam to another part, or to this very shot.
    if (kind == Missile_parts_slow_hunter && lastFireMissile && lastFireMissile != shot &&
        lastFireMissile->fromParts == this)
        lastFireMissile->object->SetActive(false);
    lastFireMissile = shot;
    shot->SetAddDamage(GetAddDamagePer(), wideRaiderAttackPoint);
    if (kind != Missile_parts_laser) return;
    // Restarted, so that a new shot's glow replaces the routine of the one before instead of both
    // scaling the same object.
    RestartRoutine(&PartsController::LaserEnergyDecsSize, shot);
}

// A ship part goes before an interceptor. The caller must have made sure that one of the two slots
// is filled, since the second is dereferenced unchecked.
Ref<Missile> PartsController::FireMuzzle(size_t muzzle) {
    const auto able = static_cast<EAttackAbleType>(generalLutParts->atk_target);
    if (arrTargetParts[muzzle]) return arrShooter[muzzle]->ShotBullet(able, *arrTargetParts[muzzle], otherShip);
    return arrShooter[muzzle]->ShotBullet(able, *arrTargetInter[muzzle], otherShip);
}

void PartsController::CBEndAttackAnimation() {
    if (!PublicFunc::instance()->IsBattleIng()) return;
    const int kind = generalLutParts->missile_kind;
    // How far missileIdx must get before the attack is over. With three shooters and one shot per
    // clip, the clip plays three times: the index stands at 1, 2 and then 3.
    const int passes = FindMissileKind(kind).oneMuzzle ? 1 : arrShooter.Count();
    if (kind != Missile_parts_slow_hunter) AttackEnd();
    if (missileIdx < passes) {
        StopPartsAnimation();
        StartRoutine(&PartsController::NextMissileAttack);
        // CBFireMissile has already moved the index on, so the muzzle that just fired is one below
        // it.
        PlayFireEndFlash(missileIdx - 1);
        return;
    }
    // A held beam reaches AttackAllEnd by a longer way: the hold, the "AttackEnd" clip and then
    // CBEndAttackEndAnimation.
    if (FindMissileKind(kind).held) {
        StartRoutine(&PartsController::StartAttackingAnimation);
    } else {
        StartRoutine(&PartsController::AttackAllEnd);
        PlayFireEndFlash(missileIdx - 1);
    }
    if (const Ref<BattleManager> battle = BattleManager::instance())
        battle->UnSetPartsFocusCamera(*this, thisShip->bEnemy);
}

void PartsController::CBEndAttackEndAnimation() { StartRoutine(&PartsController::AttackAllEnd); }

Routine PartsController::NextMissileAttack() {
    const bool listed = missileIdx < arrShooterDelayTime.Count();
    if (!listed) Log::Warn(object->name, " has no pause for muzzle ", missileIdx);
    // A muzzle without a pause of its own takes the first one, so the list needs at least one
    // entry.
    const float pause = arrShooterDelayTime[listed ? missileIdx : 0];
    co_await FixedStep{};  // the rest of the step in which the clip ended
    co_await StepSeconds(pause);
    // The part may have been destroyed during the pause.
    if (!IsDestroyed()) PlayPartsAnimation("Attack");
}

Routine PartsController::StartAttackingAnimation() {
    PlayPartsAnimation("Attacking");
    if (effFireIng) arrShooterFiring[0]->StartAnimation(bEnemy);
    // Written into lutMissile itself, so the value outlasts this routine.
    if (lutMissile && lutMissile->kind_missile == Missile_parts_slow_hunter)
        lutMissile->laser_keep_sec = kEndlessBeamSeconds;
    const Ref<BattleManager> battle = BattleManager::instance();
    // The speed is read once, at the start: 2 seconds at a speed of 2 give a hold of 4, and a
    // later change of speed doesn't alter it. Without lutMissile or a battle the hold is zero.
    const float hold = lutMissile && battle ? lutMissile->laser_keep_sec * battle->fGameSpeed : 0;
    for (float held = 0; held < hold;) {
        co_await FixedStep{};
        // Time under a virus doesn't count, so the beam is held that much longer.
        if (fVirusStopTime <= 0) held += FixedStep::kLength;
    }
    if (missile && missile->missile_kind == Missile_monster_tentacle) co_await FixedStep{};
    if (effFireIng) arrShooterFiring[0]->StopAnimtion();
    PlayFireEndFlash(0);
    PlayPartsAnimation("AttackEnd");
}

Routine PartsController::AttackAllEnd() {
    const MissileKind& kind = FindMissileKind(generalLutParts->missile_kind);
    PlayAnimation();
    if (!kind.overlapping && !kind.held && !bContinueFire) {
        const auto flies = [](const Ref<Missile>& shot) { return shot && !shot->bBomb; };
        // Unless bContinueMissile is set, at least one step passes; then it waits until each shot
        // is gone or has its bBomb set.
        for (bool waits = !PublicVar::bContinueMissile; waits; waits = std::ranges::any_of(arrMissile, flies))
            co_await FixedStep{};
        std::ranges::fill(arrMissile, nullptr);
    }
    // Reset only now, so the next pause begins after the shots have ended. A slow hunter keeps its
    // timer.
    if (kind.kind != Missile_parts_slow_hunter) timer = 0;
    bFire = false;
}

void PartsController::StopLaser() {
    // Cleared by hand, because the stopped routine no longer gets to the "AttackEnd" clip that
    // leads to AttackAllEnd.
    bFire = false;
    StopRoutine(&PartsController::StartAttackingAnimation);
    if (!arrShooterFiring.empty()) arrShooterFiring[0]->StopAnimtion();
    PlayFireEndFlash(0);
}

// The glow in the laser's mouth shrinks as its beam swells.
Routine PartsController::LaserEnergyDecsSize(Ref<Missile> shot) {
    if (arrObjTemp.empty() || shot->laserLineEffect.empty()) co_return;
    const Ref<Object> glow = arrObjTemp[0];
    glow->SetActive(true);
    while (shot) {
        // Falls from 1 to 0 as the beam widens: a width of 0.01 gives 1 and a size of 5, a width
        // of 0.305 gives 0.5 and 2.5. Beyond 0.6 it is negative, and the glow stays off for the
        // rest of this run.
        const float share = (shot->laserLineEffect[0]->fLaserScale - kChargeGoneWidth) / kChargeWidthSpan;
        const float size = share * kChargeFullSize;
        if (size <= 0) glow->SetActive(false);
        glow->SetLocalScale({size, size, 0});
        glow->Get<SpriteRenderer>()->colour = Colour::White.WithAlpha(share);
        co_await FixedStep{};
    }
}

// True while the turret still swings, which holds back DoAttack. A part without a turret never
// waits; without a target the turret goes back to straight ahead.
bool PartsController::GetRotateWeapone(bool) {
    if (!objWeapone) return false;
    if (arrTargetParts.empty()) return TurnTurret(*objWeapone, nullptr);
    if (arrTargetParts[0]) return TurnTurret(*objWeapone, arrTargetParts[0]->object);
    return TurnTurret(*objWeapone, arrTargetInter[0] ? arrTargetInter[0]->object : nullptr);
}

// One step towards the target, or back to straight ahead without one. An enemy's turret turns in its mirrored ship.
bool PartsController::TurnTurret(Object& turret, const Object* target) const {
    if (fVirusStopTime > 0) return false;
    float wanted = 0;
    if (target) {
        const float away = DegreesOf(PlanePosition(*object) - PlanePosition(*target));
        // At an away of 170 the player's turret wants 350, which is -10, and an enemy's wants
        // -170.
        wanted = SignedDegrees(bEnemy ? -away : 180 + away);
    }
    const float current = SignedDegrees(turret.LocalAngles().z);
    // Covers a share of the gap, so the turret slows as it gets near: with a share of 0.1 it goes
    // from 50 to 45 when 0 is wanted.
    const float next = current + (wanted - current) * (FixedStep::kLength * rotateAmount);
    turret.SetLocalAngles({0, 0, next});
    // Compares distances from straight ahead: 50 to 45 still counts as turning, 20 to 18 doesn't.
    // A turret swinging outwards gives a negative figure and doesn't hold back fire.
    return std::abs(current) - std::abs(next) > kStillTurningDegrees;
}

// Sets the angle at once, with its sign turned: 30 becomes -30. The part must have an objWeapone.
void PartsController::WideLaserRotateWeapone(float degree) { objWeapone->SetLocalAngles({0, 0, -degree}); }
