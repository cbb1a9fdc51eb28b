// A drone of the Tron part. It starts from that part, not from the hangar, hunts the rearmost parts of the other ship,
// and is launched again after its destruction.
#pragma once

#include "weapons/craft/HoveringICController.h"

class ClipPlayer;

class TronICController : public HoveringICController {
public:
    Ref<ClipPlayer> _animation;
    Ref<Object> trans11, trans5, transCenter, trans6;  // the pieces that unfold
    Ref<PartsController> tronController;

    // Call it before the set-up.
    void SetTronStartPostion(Ref<PartsController> parts);
    void InitInterceptor(int kind, int level, bool enemy, Shared<ShipData> myShip, Shared<ShipData> otherShip,
                         bool bColonyBattle, bool equip) override;
    void StartSetting() override;
    // Makes it as good as new for its next launch.
    void SetFullHp();
    void PlayAnimation();
    void ChangeForm();
    void DestroyInterceptor() override;

    void OnStart() override;
    FIELDS(_animation, trans11, trans5, transCenter, trans6)

private:
    using InterceptorController::InitInterceptor;
    void Move() override;
    void FindTargetParts(int atkFirstTarget) override;
    bool DoAttack() override;
    void CheckLocalScale() override;
    Routine CoChangeBattleForm();
};
