/*
 * Drives a beam whose far end is the missile itself. RunOut sends that end towards a point on a
 * circle of radius 500 around the origin; once it is 500 away from the gun, Sweep moves it along
 * that circle. HitNonTargetingCheck tests the beam's line against the boxes of craft and parts.
 * listAttackedObjectID sets the pause between two hits on a part: Attack starts a routine that
 * strikes, waits and then takes the id out.
 */
#include "weapons/beams/WideLaserMissile.h"

#include "battle/parts/PartsController.h"
#include "core/Utills.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/EffectAnimation.h"
#include "weapons/beams/LaserLineEffect.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<WideLaserMissile>;

namespace {

constexpr float kWideLaserLength = 500, kWideLaserRunOutFactor = 10;
constexpr Vec3 kWideLaserHalfBand{0, 1, 0};

// One of the two rims of the band.
struct BandRim {
    Vec3 from, to;
    float XAt(float y) const { return Utills::GetPosXWithTwoVector(from, to, y); }
    float YAt(float x) const { return Utills::GetPosYWithTwoVector(from, to, x); }
};

// Between which two x the band lies within a box.
std::optional<Vec2> BandSpanInBox(const BandRim& upper, const BandRim& lower, Vec2 low, Vec2 high) {
    const auto insideX = [&](float x) { return low.x < x && x < high.x; };
    const auto passesThrough = [&](const BandRim& rim) {
        const float left = rim.YAt(low.x), right = rim.YAt(high.x);
        return low.y < left && left < high.y && low.y < right && right < high.y;
    };
    // Going to the right, the band meets the line of one horizontal edge first, and then that of the other.
    const bool rises = upper.XAt(low.y) < upper.XAt(high.y);
    // Take the rims y = x + 1 and y = x - 1 and a box from (2, 4) to (12, 8). The first edge is y
    // = 4, met at 3 and 5, the second y = 8, met at 7 and 9. All four lie inside, so the span is 3
    // to 9.
    const float firstEdge = rises ? low.y : high.y, secondEdge = rises ? high.y : low.y;
    const float lowerFirst = lower.XAt(firstEdge), upperFirst = upper.XAt(firstEdge);
    const float lowerSecond = lower.XAt(secondEdge), upperSecond = upper.XAt(secondEdge);
    const bool lowerEnters = insideX(lowerFirst), upperEnters = insideX(upperFirst);
    const bool lowerLeaves = insideX(lowerSecond), upperLeaves = insideX(upperSecond);
    // Minimum and maximum serve both slopes: the upper rim meets an edge before the lower one when
    // the band rises, and after it when the band falls.
    const float entry = std::min(upperFirst, lowerFirst), exit = std::max(upperSecond, lowerSecond);

    if (upperLeaves && lowerLeaves) return Vec2(lowerEnters && upperEnters ? entry : low.x, exit);
    if (lowerEnters && upperEnters) return Vec2(entry, high.x);
    if (passesThrough(lower) || passesThrough(upper) || (lowerEnters && upperLeaves) || (upperEnters && lowerLeaves))
        return Vec2(low.x, high.x);
    if (upperLeaves) return Vec2(low.x, upperSecond);
    if (lowerLeaves) return Vec2(low.x, lowerSecond);
    if (upperEnters) return Vec2(upperFirst, high.x);
    if (lowerEnters) return Vec2(lowerFirst, high.x);
    return {};
}

}  // namespace

std::optional<Vec2> WideLaserMissile::IsWideLaserBombCheck(Vec3 from, Vec3 to, const Box& bounds) {
    const BandRim upper{from + kWideLaserHalfBand, to + kWideLaserHalfBand};
    const BandRim lower{from - kWideLaserHalfBand, to - kWideLaserHalfBand};
    const std::optional<Vec2> span = BandSpanInBox(upper, lower, bounds.Low(), bounds.High());
    if (!span) return {};
    const float x = Random::Range(span->x, span->y);
    // If the rims stand at 2 and 4 there and the box reaches from 3 to 6, y is drawn between 3 and
    // 4.
    return Vec2(x, Random::Range(std::max(bounds.Low().y, lower.YAt(x)), std::min(bounds.High().y, upper.YAt(x))));
}

void WideLaserMissile::OnLaunch(Aim aim) {
    if (aim != Aim::Point) endlaser = false;
    laserEndposx = laserEndposy = 0;
    BeamMissile::OnLaunch(aim);
}

Vec2 WideLaserMissile::FarPoint(float degrees) const {
    // Enemy guns fire towards +x, the others towards -x. 10 degrees gives about (492, 87) for an
    // enemy and (-492, -87) otherwise, so the same sign lifts one beam and lowers the other.
    const float angle = glm::radians((fromParts->bEnemy ? 0 : 180) + degrees);
    return kWideLaserLength * Vec2(std::cos(angle), std::sin(angle));
}

void WideLaserMissile::MoveMissile() {
    Missile::MoveMissile();
    if (!fromParts || !fromTransform) return EndFlight();
    if (glm::distance(fromTransform->Position(), object->Position()) >= kWideLaserLength) endlaser = true;
    // A virus in the firing part holds up the sweep but not the run-out, and the beam is drawn
    // either way.
    if (!endlaser) RunOut();
    else if (!FiringPartHasVirus()) Sweep();
    DrawBeam();
    Beam().FollowVirus(fGameSpeed);
}

void WideLaserMissile::RunOut() {
    if (laserEndposx == 0) {
        // The pair holds the end of the sweep before its start.
        const auto [last, first] = fromParts->fTargetDegree;
        const Vec2 far = FarPoint(first);
        bUplaser = last - first >= 0;
        laserEndposx = far.x;
        laserEndposy = far.y;
    }
    addLaserDegree = 0;
    PlaceAt(MoveTowards(PlanePosition(*object), Vec2(laserEndposx, laserEndposy),
                        GetStepDistance() * kWideLaserRunOutFactor));
}

void WideLaserMissile::Sweep() {
    const auto [last, first] = fromParts->fTargetDegree;
    // At least one step, so that a laser_keep_sec of 0 doesn't divide by zero. If a step took 0.02
    // seconds, 3 seconds would make 150 steps; 30 degrees and an nZigzagCount of 2 then give 0.4
    // degrees a step, and the width is covered after 75.
    const float steps = std::max(lut->laser_keep_sec / FixedStep::kLength, 1.0f);
    const float degreesPerStep = std::abs(last - first) * static_cast<float>(nZigzagCount) / steps;
    addLaserDegree += degreesPerStep;
    PlaceAt(FarPoint(MoveTowards(first + (bUplaser ? addLaserDegree : -addLaserDegree), last, degreesPerStep)));

    float weaponTurn = DegreesOf(PlanePosition(*fromParts->object) - v2MissilePos);
    if (otherShip->bEnemy) weaponTurn = -(weaponTurn + 180);
    fromParts->WideLaserRotateWeapone(weaponTurn > 180 ? weaponTurn - 360 : weaponTurn);
}

void WideLaserMissile::HitNonTargetingCheck() {
    if (FiringPartHasVirus()) return;
    const auto strikeIfCrossed = [this](auto& target) {
        if (const std::optional<Vec2> hit = IsWideLaserBombCheck(Beam().startPos, Beam().endPos, target.bounds))
            Attack(target, Vec3(*hit, 0), 2 * static_cast<float>(lut->range), 0);
    };
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor)
        if (craft && craft->GetTargetAble()) strikeIfCrossed(*craft);
    for (PartsController& part : otherShip->AllParts())
        if (part.IsInAction()) strikeIfCrossed(part);
}

void WideLaserMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    pc.SetHitPos(hitpos);
    if (!StrikesFirstTime(pc.idObject)) return;
    if (effLaser && toTransform) {
        effLaser->StartAnimation(pc.bEnemy);
        effLaser->object->SetPosition(toTransform->Position());
    }
    if (pc.IsDestroyed()) return;
    StartRoutine(&WideLaserMissile::CoWideLaserDamaged, &pc, bombsize);
    Beam().HitObject();
}

// After one tick the part may be struck again.
Routine WideLaserMissile::CoWideLaserDamaged(Ref<PartsController> pc, float bombsize) {
    // Copied before the wait, since the part may be gone after it.
    const int id = pc->idObject;
    const float turn = fromParts && fromParts->objWeapone ? fromParts->objWeapone->LocalAngles().z : 0;
    pc->Damaged(*this, CalDamage(lut->atk_dmg), bombsize, turn, false);
    co_await StepSeconds(GetMissileTickTime());
    listAttackedObjectID.Remove(id);
}

void WideLaserMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    BurnCraft(ic, hitpos, bombsize);
}

void WideLaserMissile::DelCheck() {
    // A pointer to a virtual method still finds the override, so this starts the DelayDel below.
    // The exchange keeps later checks from starting a second one.
    if (missile_kind == Missile_parts_wide_laser && !std::exchange(bDoDelayDelCoroutine, true))
        StartRoutine(&Missile::DelayDel, lut->laser_keep_sec);
}

Routine WideLaserMissile::DelayDel(float time) {
    co_await Missile::DelayDel(time);
    EndBeam();
}
