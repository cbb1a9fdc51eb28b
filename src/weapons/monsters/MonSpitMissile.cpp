/*
 * Carries the missile along a curve by a share that grows with each step, and recomputes both ends
 * every time. Passing 1 puts it on the aim point and sets bBomb, and the hit check, which waits
 * for the same mark, then strikes one part there.
 */
#include "weapons/monsters/MonSpitMissile.h"

#include "battle/parts/PartsController.h"
#include "core/animation/BezierUtills.h"
#include "shared/tables/ItemRecords.h"
#include "weapons/BattleMath.h"

template struct Registered<MonSpitMissile>;

namespace {

constexpr Vec2 kSpitArcPull{13, 30};  // from the muzzle, towards the other ship and up
constexpr float kSpitSlowness = 2 * 1.8f;

}  // namespace

void MonSpitMissile::OnLaunch(Aim aim) {
    if (aim != Aim::Point) arcShare = 0;
}

// Both ends of the arc move with their ships.
void MonSpitMissile::MoveMissile() {
    Missile::MoveMissile();
    const Vec3 muzzle = fromTransform ? fromTransform->Position() : Vec3(v2StartPos, 0);
    const float distance = glm::distance(Vec2(muzzle), v2ToPos);
    // With 20 cells, a speed of 10 and the other factors at 1, a step adds 1 / 7.2, so the eighth
    // step lands.
    arcShare += zZoneValue / (GetFrameSpeed() * (distance / lut->speed * fGameSpeed * kSpitSlowness));
    if (arcShare > 1) {
        PlaceAt(v2ToPos);
        bBomb = true;
        return;
    }
    const Vec3 pull(kSpitArcPull * Vec2(xMinusValue, 1), 0);
    PlaceAt(BezierUtills(muzzle, muzzle + pull, Vec3(v2ToPos, 0)).GetPointAtTimeV2(arcShare));
}

void MonSpitMissile::HitNonTargetingCheck() {
    if (arcShare <= 1) return;
    if (const Ref<PartsController> part = FindPartUnder()) Bomb(*part);
}

void MonSpitMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    bBomb = true;
}
