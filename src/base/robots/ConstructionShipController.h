// The construction ship. It hovers beside the player's, glides to wherever there is room, and from its portal come the
// robots that build and repair.
#pragma once

#include "battle/parts/PartsController.h"
#include "core/animation/TweenShipPositionObject.h"

class ConstructionShipController : public PartsController {
public:
    Vec3 topos{0};                                          // where it glides to
    Ref<Object> objPortal;                                  // a part of its look
    Vec2 v2RndShipMoveMin{-1, -1}, v2RndShipMoveMax{1, 1};  // how far it drifts
    bool bOutAnimation = false;                             // it leaves for good

    // Takes its place beside a ship.
    void Init(const ShipData& ship);
    // The home screen is back. After an upgrade the new ship comes in while the old one leaves.
    void EnterMain(const ShipData& ship, int sptLv);
    void SetLevelChangeAnimaionOn() { bLevelChangeAnimation = true; }
    void SetNewRandomTween();
    Ref<Object> GetPortalObject() const { return objPortal; }
    void SetConstructionMoveTo(Vec3 place) { topos = place; }
    void SetOutAnimation() { bOutAnimation = true; }
    void SetSpeedStop() { shipSpeed = 0; }

    void OnEnable() override;
    FIELDS(v2RndShipMoveMin, v2RndShipMoveMax)

    // Nothing calls these at present.
    static Shared<LUTDialog> SetTutorialDialogData(int pack, int npc, int place, std::string text);  // a line to say
    void SetSpeedDefault() { shipSpeed = shipSpeedDefault; }

private:
    static constexpr float shipSpeedDefault = 4;  // seconds for each cell of drift
    void InitConstructionShipWithLv(int lv);
    void InitTweenShip();
    void StartFlying();
    void SendAway(int lv, Vec3 from, Vec3 to);
    Routine UpdateShipPosition();
    Routine UpdateShipLocalPosition();
    bool Glide();
    void Drift();
    void Shine();

    float shipSpeed = shipSpeedDefault;  // 0 while robots return
    TweenShipPositionObject tweenPositionObject;
    Ref<Object> objShipSprite;
    int lastConstructionLv = 0;
    bool bInit = false, bLevelChangeAnimation = false;
};
