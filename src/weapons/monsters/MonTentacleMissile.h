// A monster's tentacle, drawn as a line from its root at the muzzle to its claw. It holds a craft and drags it closer,
// or grips a part, and then draws back.
#pragma once

#include "weapons/Missile.h"

class ClipPlayer;
class LineRenderer;

class MonTentacleMissile : public Missile {
public:
    Ref<LineRenderer> lineRenderer;
    Ref<ClipPlayer> tentacleAnim;
    float tentacleWidth = 1;
    float fTentacleMoveRate = 0.2f;  // share of its row's speed, out and back
    // A hold is a number of cycles. Each begins with a hit and a strong pull, and goes on with a weak pull.
    float fTentacleAttractPow = 4;             // cells a step, as a strong pull begins
    float fTentacleAttractTime = 0.5f;         // seconds of a strong pull
    float fTentacleAttractContinuePow = 0.1f;  // cells a second
    float fTentacleAttractMindis = 3;          // a craft this close to the root is not pulled

    using Missile::Attack;
    void MoveMissile() override;
    void Attack(PartsController& pc, Vec3 hitpos, float bombsize, float bombrotate) override;
    void Attack(InterceptorController& ic, Vec3 hitpos, float bombsize, float bombrotate) override;
    // Opens the claw and draws back.
    void HideTentacle();

    // Events of the claw's clips
    void CBOpenCrab() {}  // nothing happens as it opens
    void CBEndOpenCrab();
    void CBOpenningCrab() {}  // nothing happens while it is open

    void OnCreate() override;
    FIELDS(lineRenderer, tentacleAnim, tentacleWidth, fTentacleMoveRate, fTentacleAttractPow, fTentacleAttractTime,
           fTentacleAttractContinuePow, fTentacleAttractMindis)
    OPERATIONS(CBOpenCrab, CBEndOpenCrab, CBOpenningCrab)

private:
    int fTentacleAttractCount = 4;     // cycles of a hold
    bool bTentacleAttracting = false;  // the claw sticks to a craft
    Ref<InterceptorController> heldCraft;

    void OnLaunch(Aim aim) override;
    void PlayAnimation(const std::string& clip);
    void StartTentacle() { PlayAnimation("Open"); }
    void EndTentacle() { PlayAnimation("Open"); }
    void AttackCrab() { PlayAnimation("Close"); }
    void AttackHoldCrab() { PlayAnimation("HoldAttack"); }
    void SetPosition(Vec3 startPos, Vec3 endPos);
    void MoveClaw(Vec2 from, Vec2 goal);
    float SecondsOfCycle() const;

    void DamagedSecTentacle(InterceptorController& craft, float attackSec, float perSec, int damage);
    Routine CoHold(float attackSec, float perSec, int damage);
    bool Squeeze(int damage);
    void Pull(float cells);
    void ReleaseCraft();
    Routine CoGrip();
    Routine CoDrawBack();
};

// Marks the object of a tentacle's line.
class TentacleLineEffect : public Component {};
