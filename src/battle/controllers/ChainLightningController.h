// The part whose lightning leaps from target to target: to parts first, to craft when no part is left, to none twice.
#pragma once

#include "battle/parts/PartsController.h"

class ChainLightningController : public PartsController {
public:
    List<Ref<PartsController>> listTargetParts, listAttackedParts;  // candidates of this hop; those of earlier hops
    List<Ref<InterceptorController>> listTargetItct, listAttackedItct;
    List<Vec3> arrV3Margin;  // for each hop, from the middle of its target to where it strikes

    void CBFireMissile() override;
    Routine AttackChaing();

private:
    Ref<PartsController> PickPart(Vec3& margin);
    Ref<InterceptorController> PickCraft();
};
