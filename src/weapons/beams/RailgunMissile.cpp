/*
 * Flies a slug straight on through the other ship, or from part to part when the firing part gives
 * it bounce time. On the straight way each step is cut into points, and a point inside a part is a
 * hit. Bomb strikes first and then decides whether the slug's remaining time begins to run.
 */
#include "weapons/beams/RailgunMissile.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/Targetable.h"

template struct Registered<RailgunMissile>;

namespace {

constexpr float kSlugArrivesWithin = 0.1f;
constexpr int kMostSlugPointsInStep = 1000;  // whatever speed its row claims

}  // namespace

float RailgunMissile::BounceSeconds() const { return fromParts ? fromParts->nChangeTargetTime : 0; }

void RailgunMissile::MoveMissile() {
    Missile::MoveMissile();
    if (battleManager->eGameState == EGameState::EGame_Destroy) StartRoutine(&Missile::DelayDel, 0.0f);
    if (BounceSeconds() > 0) return Bounce();
    MoveAhead(GetStepDistance());
    if (!bLateBomb && HasPassedOtherShip()) StartRoutine(&Missile::DelayDel, lut->laser_keep_sec);
}

void RailgunMissile::Bounce() {
    ChaseAimPoint();
    if (glm::distance(v2MissilePos, v2ToPos) > kSlugArrivesWithin) return;
    const Ref<PartsController> next = FindNextTargetParts();
    if (!next) return;
    // A part drawn twice running needs a new point to aim at; with the old one the slug would
    // already have arrived.
    if (next == targetParts) v3DiffTargetMargin = GetTargetPosInTargetBounds();
    targetParts = next;
    object->SetAngles({0, 0, RotationMissile(v2MissilePos, PlanePosition(*next->object))});
}

// The last of several is never drawn.
Ref<PartsController> RailgunMissile::FindNextTargetParts() const {
    List<Ref<PartsController>> candidates = TargetableOf(otherShip->listParts);
    if (candidates.size() > 1) candidates.pop_back();
    return RandomOf(candidates);
}

void RailgunMissile::HitNonTargetingCheck() {
    const bool overOwnHalf = v2MissilePos.x * static_cast<float>(xMinusValue) < 0;
    if (overOwnHalf) {
        v2PreDamagePos = Vec2(0);
        return;
    }
    const Vec2 way = v2MissilePos - v2PreDamagePos;
    const int cells = std::min(RoundToInt(glm::length(way)), kMostSlugPointsInStep);
    listvector.clear();
    // The end of the way is left out, as it is the first point of the next step. A way of 3 gives
    // points at 0, 1 and 2, and a part that holds two of them is hit twice.
    for (int i = 0; i < cells; ++i)
        listvector.push_back(v2PreDamagePos + way * static_cast<float>(i) / static_cast<float>(cells));
    for (PartsController& part : otherShip->AllParts()) {
        if (part.IsDestroyed()) continue;
        for (const Vec2 point : listvector)
            if (ContainBndAndPos(part.bounds, point)) Bomb(part, point);
    }
    v2PreDamagePos = v2MissilePos;
}

// The first part that withstands it begins its end.
void RailgunMissile::Bomb(PartsController& pc, Vec2 point) {
    Attack(pc, point);
    if (pc.IsDestroyed() || bLateBomb) return;
    // A slug that bounces starts its time at the first part that withstands it; bChangeTargetStart
    // keeps later hits from starting it again.
    if (BounceSeconds() == 0) StartRoutine(&Missile::DelayDel, lut->laser_keep_sec);
    else if (!std::exchange(bChangeTargetStart, true)) StartRoutine(&Missile::DelayDel, BounceSeconds());
}

void RailgunMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    if (pc.IsUnderWork()) return;
    pc.SetHitPos(hitpos);
    pc.Damaged(*this, CalDamage(lut->atk_dmg), bombsize, object->LocalAngles().z, false);
}
