// The base of missiles that are drawn as a beam: the object is the far end, and lines run from the muzzle to it.
#pragma once

#include "weapons/Missile.h"

class BeamMissile : public Missile {
public:
    void OnCreate() override;

protected:
    // A set-up towards a part or a craft starts the beam.
    void OnLaunch(Aim aim) override;
    virtual void StartBeam();
    LaserLineEffect& Beam() const;
    void DrawBeam();
    // Switches it off with the sound of its part; it then fades.
    void EndBeam();
    bool FiringPartHasVirus() const;
    // A part takes damage over time from the first touch on; a craft takes it once a second while it is touched.
    void BurnPart(PartsController& pc, Vec3 hitpos, float bombsize);
    void BurnCraft(InterceptorController& ic, Vec3 hitpos, float bombsize);
};
