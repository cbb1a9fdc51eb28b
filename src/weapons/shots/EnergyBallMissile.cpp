/*
 * Charges a ball at the muzzle and then rolls it through the other ship, damaging what it covers
 * at intervals. CheckMissile runs the hit check before the move: the check leaves in bFirstDmg
 * whether it met anything, and RollSpeed reads that to crawl or to gather speed. Size, depth and
 * sound follow from the time and the distance flown. A hit on a part gets a random impact point on
 * or near it. The flight ends by the timer that DelCheck starts, or by ForcedDel once the ball is
 * far away.
 */
#include "weapons/shots/EnergyBallMissile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "boot/sound/SoundManager.h"
#include "engine/drawing/Particles.h"
#include "shared/tables/PartRecords.h"
#include "ship/PartsMoveAndSelect.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<EnergyBallMissile>;

namespace {

constexpr float kBallLaunchSize = 0.1f, kBallChargedSize = 2;
constexpr float kBallFullSizeDistance = 10;  // in front of the other ship
constexpr float kBallCrawlShare = 0.05f;
constexpr float kBallHarmlessRim = 3;  // of its row's range
constexpr float kBallSecondsBetweenSounds = 0.5f;
constexpr float kBallFlatDepth = 0.5f, kBallDepthPerSecond = 10;

// Where the ball's circle crosses the lines of a part's box. Axis 0 is x, axis 1 is y.
struct BallOverBox {
    Vec2 centre, low, high;
    float radius;

    // The smaller and the larger crossing along an axis, with the line on which the other coordinate is `across`.
    std::pair<float, float> Crossings(int axis, float across) const {
        const float offset = across - centre[1 - axis];
        const float half = std::sqrt(std::max(radius * radius - offset * offset, 0.0f));
        return {centre[axis] - half, centre[axis] + half};
    }

    // A coordinate between one side of the box and the circle.
    float DrawFromSide(int axis, bool fromHigh, float across) const {
        // The draw runs from the chosen side to the circle, but not past the opposite side. From
        // the low side, a box from 2 to 10 and a circle from -5 to 5 give a value between 2 and 5.
        const auto [smaller, larger] = Crossings(axis, across);
        if (fromHigh) return Between(high[axis], std::max(high[axis] < larger ? smaller : larger, low[axis]));
        return Between(low[axis], std::min(low[axis] > larger ? smaller : larger, high[axis]));
    }

    static float Between(float one, float other) { return Random::Range(std::min(one, other), std::max(one, other)); }
};

}  // namespace

void EnergyBallMissile::OnCreate() {
    Missile::OnCreate();
    arrParticleAttack = particleAttack->object->GetAllInChildren<ParticleSystem>(Hidden::Include);
}

void EnergyBallMissile::OnLaunch(Aim aim) {
    bfirstDamagedEnergyBall = false;
    if (aim == Aim::Point) return;
    ChangeMissileSize(kBallLaunchSize);
    StartShoot();
    bFirstDmg = false;
}

void EnergyBallMissile::ChangeMissileSize(float x, float y, float z) {
    for (const Ref<ParticleSystem>& system : arrParticleAttack) system->object->SetLocalScale(2.0f * Vec3(x, y, z));
}

void EnergyBallMissile::StartShoot() {
    for (const Ref<ParticleSystem>& system : arrParticleAttack) system->Restart();
}

// What it burns decides how fast it moves, so the hit test comes first.
void EnergyBallMissile::CheckMissile() {
    HitCheck();
    MoveMissile();
    if (!bLateBomb) DelCheck();
}

void EnergyBallMissile::MoveMissile() {
    Missile::MoveMissile();
    const float flown = glm::distance(v2StartPos, v2MissilePos);
    const float front = otherShip->frontParts ? otherShip->frontParts->object->Position().x : v2ToPos.x;
    const float total =
        glm::distance(v2StartPos, Vec2(front - kBallFullSizeDistance * static_cast<float>(xMinusValue), 0));
    const float before = startMoveTime, time = startMoveTime += FixedStep::kLength * fGameSpeed;
    const auto range = static_cast<float>(lut->range);
    float size = std::min(kBallChargedSize * time / fMissileScaleUpTime, kBallChargedSize), speed = 0;
    if (time <= fMissileShootTime) {
        // While it charges, the ball follows its muzzle and has no speed of its own.
        if (fromTransform) PlaceAt(PlanePosition(*fromTransform));
        fBallBreakAndAcc = 1;
    } else {
        speed = RollSpeed(flown, total);
        // With a range of 8, half the distance gives 2 + 0.25 * 8 = 4, and the cap holds it at 8
        // from about 0.87 of the way.
        size = total > 0 ? std::min(kBallChargedSize + (flown / total) * (flown / total) * range, range) : range;
    }
    const float rolled = time - fMissileShootTime;
    // The rounded-down quotient changes when a step crosses a half second, which gives one sound
    // for that crossing.
    if (std::floor(time / kBallSecondsBetweenSounds) > std::floor(before / kBallSecondsBetweenSounds))
        soundManager->PlaySoundLauching(ATK_energyball);
    // On release the depth drops to 0.5 and grows back by 10 a second, so a ball of size 4 has its
    // full depth after 0.35 seconds.
    ChangeMissileSize(size, size, rolled < 0 ? size : std::min(kBallFlatDepth + kBallDepthPerSecond * rolled, size));
    MoveAhead(speed * GetStepDistance());
    if (flown > battleManager->distanceShip + battleManager->cameraMoveAndZoom->GetMapDiagonal()) ForcedDel();
}

// While it burns something, not even a Z-zone changes its speed.
float EnergyBallMissile::RollSpeed(float flown, float total) {
    if (bFirstDmg) {
        zZoneValue = 1;
        // Left at the crawl share, so that a ball which is free again speeds up from there and not
        // at once.
        fBallBreakAndAcc = kBallCrawlShare;
        return fAtkMoveSpeed * kBallCrawlShare;
    }
    fBallBreakAndAcc += FixedStep::kLength;
    // The extra term is largest near the start. Below one cell the total is used alone, which
    // avoids dividing by a tiny distance.
    return (1 + FixedStep::kLength * (flown >= 1 ? total / flown : total)) * fBallBreakAndAcc * fNoAtkMoveSpeed;
}

// It looks on every step until it has met a part, and from then on once a tick.
void EnergyBallMissile::HitNonTargetingCheck() {
    missieHitCount = 0;
    energyBalllastAttackTime += FixedStep::kLength * battleManager->fGameSpeed;
    // Subtracting the tick keeps the remainder, so the ticks do not drift. Between ticks the early
    // return leaves bFirstDmg as it was, and the crawl goes on.
    if (energyBalllastAttackTime >= GetMissileTickTime()) energyBalllastAttackTime -= GetMissileTickTime();
    else if (bfirstDamagedEnergyBall) return;
    const float radius = static_cast<float>(lut->range) - kBallHarmlessRim;
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor) {
        if (!craft->GetTargetAble() || !IsSphereBombCheck(craft->bounds, v2MissilePos, radius)) continue;
        Attack(*craft, craft->object->Position(), 1, 0);
        ++missieHitCount;
    }
    for (PartsController& part : otherShip->AllParts()) {
        if (!part.IsInAction() || !IsSphereBombCheck(part.bounds, v2MissilePos, radius)) continue;
        Attack(part, Vec3(GetEnergyBallBombPosition(v2MissilePos, part.bounds, radius), 0), 2, 0);
        bfirstDamagedEnergyBall = true;
        ++missieHitCount;
    }
    bFirstDmg = missieHitCount > 0;
}

// Any point of the ball if it lies on the part; else one near a corner within the ball, or near an edge that it
// reaches.
Vec2 EnergyBallMissile::GetEnergyBallBombPosition(Vec2 centre, const Box& bounds, float radius) {
    Vec2 direction;
    direction.x = Random::Range(-1.0f, 1.0f);
    direction.y = Random::Range(-1.0f, 1.0f);
    if (direction != Vec2(0)) direction = glm::normalize(direction);
    const Vec2 anywhere = centre + direction * Random::Range(0.0f, radius);
    if (ContainBndAndPos(bounds, anywhere)) return anywhere;

    const BallOverBox ball{centre, Vec2(bounds.Low()), Vec2(bounds.High()), radius};
    for (const bool right : {false, true})
        for (const bool top : {false, true}) {
            const Vec2 corner(right ? ball.high.x : ball.low.x, top ? ball.high.y : ball.low.y);
            if (glm::distance(corner, centre) > radius) continue;
            // x is drawn on the horizontal line through the corner, and y then on the vertical
            // line through that x, which keeps the point in both box and circle. With the centre
            // at 0, a radius of 5 and a low corner at (1, 1), x = 3 leaves y between 1 and 4 in a
            // large box.
            const float x = ball.DrawFromSide(0, right, corner.y);
            return {x, ball.DrawFromSide(1, top, x)};
        }
    constexpr std::pair<int, bool> kEdges[] = {{0, true}, {0, false}, {1, false}, {1, true}};  // axis, high side
    // Reached when no corner is within the ball. The first side whose line is near enough gives
    // one coordinate from the circle's chord on that line, and the other is drawn inwards from the
    // side.
    for (const auto& [axis, highSide] : kEdges) {
        const float edge = highSide ? ball.high[axis] : ball.low[axis];
        if (std::abs(edge - centre[axis]) > radius) continue;
        const auto [smaller, larger] = ball.Crossings(1 - axis, edge);
        Vec2 point;
        point[1 - axis] = Random::Range(smaller, larger);
        point[axis] = ball.DrawFromSide(axis, highSide, point[1 - axis]);
        return point;
    }
    return anywhere;
}

void EnergyBallMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    if (pc.IsUnderWork()) return;
    pc.SetHitPos(hitpos);
    pc.DamagedSec(*this, CalDamage(lut->atk_dmg), idParent, bombsize, GetMissileTickTime(), false);
}

void EnergyBallMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    ic.SetHitPos(hitpos);
    ic.DamagedSec(*this, CalDamage(lut->atk_dmg), idParent, bombsize, false);
}

void EnergyBallMissile::DelCheck() {
    // CheckMissile may come here on every step, but the flag starts the timer once, so the time
    // does not wait for a hit.
    if (!std::exchange(bDoDelayDelCoroutine, true)) StartRoutine(&Missile::DelayDel, lut->laser_keep_sec);
}

Routine EnergyBallMissile::DelayDel(float time) {
    co_await Missile::DelayDel(time);
    soundManager->PlaySoundAttackEnd(ATK_energyball);
}

void EnergyBallMissile::ForcedDel() {
    // This way out does not wait for DelayDel, so it makes the same sound call itself.
    soundManager->PlaySoundAttackEnd(ATK_energyball);
    EndFlight();
}
