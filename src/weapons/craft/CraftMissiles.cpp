/*
 * Moves what craft fire: a CraftShot chases its aim point, while the end of a Swordfish's beam
 * follows v3SwordfishLaserEndPos and hands its strikes on to BurnPart and BurnCraft.
 */
#include "weapons/craft/CraftMissiles.h"

#include "weapons/BattleMath.h"

template struct Registered<MonITCTMissile>;
template struct Registered<NatterMissile>;
template struct Registered<MarcelineMissile>;
template struct Registered<SwordfishMissile>;

constexpr float kSwordfishBeamCellsPerStep = 5;

void CraftShot::MoveMissile() {
    Missile::MoveMissile();
    ChaseAimPoint();
}

void NatterMissile::Bomb(InterceptorController& ic) {
    Missile::Bomb(ic);
    bBomb = true;
}

void SwordfishMissile::MoveMissile() {
    Missile::MoveMissile();
    // At most 5 cells a step: an end point 12 cells away is reached on the third.
    PlaceAt(MoveTowards(PlanePosition(*object), Vec2(v3SwordfishLaserEndPos), kSwordfishBeamCellsPerStep));
    object->SetAngles(Vec3(0));
    DrawBeam();
}

void SwordfishMissile::Attack(PartsController& pc, Vec3 hitpos, float bombsize, float) {
    BurnPart(pc, hitpos, bombsize);
}

void SwordfishMissile::Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float) {
    BurnCraft(ic, hitpos, bombsize);
}
