/*
 * Moves the two ships by adding three things at each fixed step: the place where a ship was found,
 * its point on a random path, and its push. Nothing moves until a battle is running and FindShip
 * has registered both ships. From then on Sway runs the paths, has StartLeg begin a new one when
 * one ends, and lets the pushes from HitShipMove fade.
 */
#include "weapons/BgAndShipMoveManager.h"

#include "battle/BattleManager.h"
#include "battle/parts/PartsController.h"
#include "weapons/BattleMath.h"

template struct Registered<BgAndShipMoveManager>;

// A push of 0.1 is gone after about ten steps.
static constexpr float kPushReturnPerStep = 0.01f;

// The left ship is pushed towards negative x, the right one towards positive. The limit is checked
// before the push is added, so it can be passed by less than one push: -4.95 still becomes -5.05.
void BgAndShipMoveManager::HitShipMove(bool bLeft) {
    if (bLeft && v3LeftShipPushPos.x > -shipAttackPushMaxDistance) v3LeftShipPushPos.x -= shipAttackPushDistance;
    if (!bLeft && v3RightShipPushPos.x < shipAttackPushMaxDistance) v3RightShipPushPos.x += shipAttackPushDistance;
}

// Where the ships stand decides what is hit, so they move with the fixed steps. Once begun, the sway outlasts the
// fight.
void BgAndShipMoveManager::OnFixedStep() {
    if (!bStartShipTween) {
        const Ref<BattleManager> battle = BattleManager::instance();
        // This is tried again at each step until all of it holds. A ship that was found earlier
        // returns true at once and isn't registered twice.
        bStartShipTween = battle && battle->eGameState == EGameState::EGame_Battle &&
                          FindShip("MYSHIP", objLeftShip, leftShipParts, v2LeftShipPrePos, v3LeftShipPushPos) &&
                          FindShip("ENEMYSHIP", objRightShip, rightShipParts, v2RightShipPrePos, v3RightShipPushPos);
    }
    if (bStartShipTween) Sway();
}

bool BgAndShipMoveManager::FindShip(const char* tag, Ref<Object>& ship, List<Ref<PartsController>>& parts, Vec2& place,
                                    Vec3& push) {
    if (ship) return true;
    ship = Object::FindTagged(tag);
    if (!ship) return false;
    push = Vec3(0);
    parts = ship->GetAllInChildren<PartsController>();
    place = PlanePosition(*ship);
    TweenShipPositionObject& sway = listTweenPositionObject.emplace_back();
    sway.obj = ship;
    sway.prePos = Vec3(place, 0);
    // The side is taken from where the ship stands, not from its tag, and decides which of the two
    // pushes Sway adds.
    sway.bLeft = place.x < 0;
    StartLeg(sway);
    return true;
}

void BgAndShipMoveManager::StartLeg(TweenShipPositionObject& sway) const {
    Vec3 target(0);
    target.x = Random::Range(v2RndShipMoveMin.x, v2RndShipMoveMax.x);
    target.y = Random::Range(v2RndShipMoveMin.y, v2RndShipMoveMax.y);
    // The time grows with the way, so 3 units at a shipSpeed of 4 take 12 seconds. The leg is
    // measured from the present offset.
    sway.Start(target, glm::distance(sway.curPos, target) * shipSpeed, MyEase::EaseInOutBack);
}

void BgAndShipMoveManager::Sway() {
    for (TweenShipPositionObject& sway : listTweenPositionObject) {
        if (!sway.obj) continue;
        if (sway.Run())
            sway.obj->SetPosition(sway.prePos + sway.curPos + (sway.bLeft ? v3LeftShipPushPos : v3RightShipPushPos));
        else StartLeg(sway);
    }
    // The parts have moved along with their ships, so their bounds are renewed after the ships and
    // not before. Parts that are gone are skipped.
    for (const List<Ref<PartsController>>* parts : {&leftShipParts, &rightShipParts})
        for (const Ref<PartsController>& part : *parts)
            if (part) part->SetBoundsCenter();
    if (v3LeftShipPushPos.x < 0) v3LeftShipPushPos.x += kPushReturnPerStep;
    if (v3RightShipPushPos.x > 0) v3RightShipPushPos.x -= kPushReturnPerStep;
}
