// The bullet of the large machine gun, which equipment or the size of its ship may turn into a blast.
#pragma once

#include "weapons/shots/StraightMissile.h"

class LargeVulcanMissile : public StraightMissile {
public:
    using StraightMissile::Bomb;
    void Bomb(PartsController& pc) override;
    void ChooseImpact(EffectAnimation& impact) const override;
    void DelCheck() override { EndAtTargetOrWhenHit(); }
};
