// Lets both ships of a battle sway around their places, and pushes a ship back a little when it is hit.
#pragma once

#include "core/MonoSingleton.h"
#include "core/animation/TweenShipPositionObject.h"

class PartsController;

class BgAndShipMoveManager : public MonoSingleton<BgAndShipMoveManager> {
public:
    Vec2 v2RndShipMoveMin{-5, -2}, v2RndShipMoveMax{5, 2};  // the box in which a ship sways, from its place
    float shipSpeed = 4;                                    // seconds for each unit of the way
    float shipAttackPushDistance = 0.1f, shipAttackPushMaxDistance = 5;
    Ref<Object> objLeftShip, objRightShip;
    List<Ref<PartsController>> leftShipParts, rightShipParts;
    Vec2 v2LeftShipPrePos{0}, v2RightShipPrePos{0};
    Vec3 v3LeftShipPushPos{0}, v3RightShipPushPos{0};
    List<TweenShipPositionObject> listTweenPositionObject;
    bool bStartShipTween = false;

    void HitShipMove(bool bLeft);

    void OnFixedStep() override;
    FIELDS(v2RndShipMoveMin, v2RndShipMoveMax, shipSpeed, shipAttackPushDistance, shipAttackPushMaxDistance)

private:
    bool FindShip(const char* tag, Ref<Object>& ship, List<Ref<PartsController>>& parts, Vec2& place, Vec3& push);
    void StartLeg(TweenShipPositionObject& sway) const;
    void Sway();
};
