/*
 * Puts the missile on its aim point on each step, and answers a hit with a timed area strike.
 * Either Bomb calls the base class and then Flash, which starts two routines: one strikes the
 * middle and then the arms of a cross, the other is DelayDel with a fixed time. Each point goes
 * through AttackAtPoints to the Attack overloads, where StrikeCounts decides whether a target that
 * was hit before is hit again.
 */
#include "weapons/monsters/MonEyeflashMissile.h"

#include "battle/parts/PartsController.h"
#include "shared/tables/ItemRecords.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"
#include "weapons/craft/InterceptorController.h"

template struct Registered<MonEyeflashMissile>;
template struct Registered<MonLargeEyeflashMissile>;

constexpr float kEyeFlashSeconds = 2;
constexpr float kCrossDelaySeconds = 0.3f, kCrossArmSeconds = 0.1f;
constexpr int kCrossArmCells = 2;  // from one strike of an arm to the next, and the size of each

void MonEyeflashMissile::MoveMissile() {
    Missile::MoveMissile();
    PlaceAt(v2ToPos);
}

void MonEyeflashMissile::Flash() {
    StartRoutine(&MonEyeflashMissile::DamageLargeEyeCross);
    StartRoutine(&Missile::DelayDel, kEyeFlashSeconds);
}

void MonEyeflashMissile::Bomb(PartsController& pc) {
    Missile::Bomb(pc);
    Flash();
}

void MonEyeflashMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    Flash();
}

void MonEyeflashMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) {
    // The work test comes first, so a part under work is not put to StrikeCounts and a later
    // strike can still count.
    if (pc.IsUnderWork() || !StrikeCounts(pc.idObject)) return;
    pc.SetHitPos(hitpos);
    pc.Damaged(*this, CalDamage(lut->atk_dmg), bombsize, bombrotate, false);
}

void MonEyeflashMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    if (StrikeCounts(ic.idObject)) Missile::Attack(ic, hitpos, bombsize, 0);
}

// The flash strikes its aim point, and then runs outwards along four arms.
Routine MonEyeflashMissile::DamageLargeEyeCross() {
    co_await StepSeconds(kCrossDelaySeconds);
    const Vec3 middle[] = {Vec3(v2ToPos, 0)};
    AttackAtPoints(middle, 1);
    // An arm of 5 cells strikes at 1, 3 and 5, a tenth of a second apart; the small eye's length
    // of 0 skips the loop.
    for (int i = 1; i <= ArmLength(); i += kCrossArmCells) {
        const Vec3 centre(v2ToPos, 0), right(i, 0, 0), up(0, i, 0);
        const Vec3 arms[] = {centre + right, centre + up, centre - right, centre - up};
        AttackAtPoints(arms, kCrossArmCells);
        co_await StepSeconds(kCrossArmSeconds);
    }
}

// The impact at each point is turned a quarter further than the one before.
void MonEyeflashMissile::AttackAtPoints(std::span<const Vec3> points, float bombsize) {
    const auto strike = [&](auto& target) {
        for (size_t i = 0; i < points.size(); ++i)
            if (target.bounds.Contains(points[i])) Attack(target, points[i], bombsize, 90 * static_cast<float>(i));
    };
    for (PartsController& part : otherShip->AllParts()) strike(part);
    if (eAbleTarget != EAttackAbleType::All) return;
    for (const Ref<InterceptorController>& craft : otherShip->listInterceptor)
        if (craft->GetTargetAble()) strike(*craft);
}

int MonLargeEyeflashMissile::ArmLength() const { return lut->range; }

// Listing the target without testing the list lets a wide part be hurt by several points of the
// cross.
bool MonLargeEyeflashMissile::StrikeCounts(int idObject) {
    listAttackedObjectID.push_back(idObject);
    return true;
}
