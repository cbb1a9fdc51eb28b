/*
 * Steers a craft that closes in on a target, holds a lock point and fires from there. Each step
 * lets the shared Move renew the target and then fights a part, fights a craft or patrols. In both
 * fights bLocking separates closing in from hovering, and Unlock leads back to closing in.
 * bColonyAttackAble carries the result of the area check over to Move, which drops the lock in a
 * colony battle while it is false.
 */
#include "weapons/craft/MarcelineICController.h"

#include "battle/parts/PartsController.h"
#include "ship/ShipData.h"
#include "weapons/BattleMath.h"

template struct Registered<MarcelineICController>;

namespace {

constexpr float kMarcelineFiresWithin = 1;  // cells of its lock point
constexpr Vec2 kPatrolReach{5, 5}, kPatrolReachAtHangar{4, 2};
constexpr float kPatrolPointReached = 0.05f, kNoPatrolPointWithin = 0.01f;

Vec3 DrawPatrolPoint(Vec3 centre, Vec2 reach) {
    const float x = Random::Range(-reach.x, reach.x);
    const float y = Random::Range(-reach.y, reach.y);
    return centre + Vec3(x, y, 0);
}

bool IsWithinOnBothAxes(Vec2 offset, float reach) { return std::abs(offset.x) <= reach && std::abs(offset.y) <= reach; }

}  // namespace

void MarcelineICController::Move() {
    InterceptorController::Move();
    if (bColonyBattle && !bColonyAttackAble) Unlock();
    if (!targetParts && !targetItct) return Patrol();
    // Forgets the patrol point, so that the next patrol draws one near the place where the fight
    // ended.
    stayMovePos = Vec3(0);
    backHome = false;
    if (targetParts) FightPart();
    else FightCraft();
}

void MarcelineICController::FightPart() {
    if (!bLocking) return Approach(glm::distance(PlanePosition(*object), TargetPosition()));
    ChangeLockPointWhenDue();
    Hover();
}

void MarcelineICController::FightCraft() {
    if (!bLocking) {
        const Vec2 place = PlanePosition(*object), target = TargetPosition();
        RotationInterceptor(place, target);
        // The range is tested before the move, so the craft still takes one step closer after it
        // has locked.
        bLocking = InRange(glm::distance(place, target));
        object->SetPosition(Vec3(MoveTowards(place, target, PlainStepDistance()), 0));
        return;
    }
    if (ChangeLockPointWhenDue()) bLocking = false;  // Craft move, so it closes in anew.
    Hover();
}

// Moves before it fires, because DoAttack refuses a shot too far from the lock point.
void MarcelineICController::Hover() {
    object->SetPosition(Vec3(MoveTowards(PlanePosition(*object), Vec2(v3LockPostion), HoverStep()), 0));
    AimAndFire();
}

// Its lock point may be far from the next target, so there it chooses another one at once.
void MarcelineICController::Unlock() {
    bLocking = false;
    lockingTime = lockUpTime;
}

// A leg to somewhere nearby and a leg back to the hangar take turns.
void MarcelineICController::Patrol() {
    bLocking = bColonyAttackAble = false;
    const Vec3 place = object->Position();
    if (IsWithinOnBothAxes(stayMovePos, kNoPatrolPointWithin)) {
        backHome = false;
        stayMovePos = DrawPatrolPoint(place, kPatrolReach);
    }
    // On arrival the legs swap and the craft rests for this one step.
    if (IsWithinOnBothAxes(place - stayMovePos, kPatrolPointReached)) {
        backHome = !backHome;
        const Object& home = myShip->hangarParts ? *myShip->hangarParts->object : *myShip->objShip;
        stayMovePos =
            backHome ? DrawPatrolPoint(home.Position(), kPatrolReachAtHangar) : DrawPatrolPoint(place, kPatrolReach);
        return;
    }
    // A share of the way that is left, so the craft slows down and never quite arrives, hence the
    // tolerance above. With a coefficient of 1 and a step of 0.02 it is 0.002 homewards and 0.001
    // outwards.
    const float share = icMoveCoefficient * 0.1f * BattleStep() * (backHome ? 1 : 0.5f);
    object->SetPosition(Vec3(Lerp(Vec2(place), Vec2(stayMovePos), share), 0));
}

// Closes a tenth of the gap per call: at z = 0 the goal is 0.8, so a scale of 0.5 becomes 0.53.
void MarcelineICController::CheckLocalScale() {
    object->SetLocalScale(Lerp(object->LocalScale(), Vec3(0.8f + 0.1f * object->Position().z), 0.1f));
}

bool MarcelineICController::DoAttack() {
    if (glm::distance(PlanePosition(*object), Vec2(v3LockPostion)) > kMarcelineFiresWithin) return false;
    // The base call comes last because it really fires. The recoil below thus follows actual shots
    // only.
    if (lockingTime <= 0 || !InterceptorController::DoAttack()) return false;
    object->MoveBy({-reboundAmount, 0, 0});
    return true;
}

// Over a colony an attacker is asked for another one at every step. It would never hover long enough to fire.
void MarcelineICController::FindTargetItct() {
    if (targetItct && targetItct->GetTargetAble()) return;
    Unlock();
    InterceptorController::FindTargetItct();
}

// Stores the result for Move as well. Without a craft the flag keeps its value.
bool MarcelineICController::CheckAttackAbleArea(Ref<InterceptorController> ic) {
    if (!ic) return false;
    bColonyAttackAble = InterceptorController::CheckAttackAbleArea(ic);
    return bColonyAttackAble;
}
