// What is around a part while it is built, upgraded or repaired: its tools, the light of its plan, and a robot from the
// game controller's pool. They come out of the construction ship and fly back into it when the work ends.
#pragma once

#include "engine/objects/Component.h"

class ConstructRobot;
class ConstructToolObject;
class ParticleSystem;

class ConstructToolParent : public Component {
public:
    Ref<Object> objPlan;         // lies over what is being built
    bool bEndAnimation = false;  // its close has begun: new work needs a new holder

    // With `bStart` robot and tools fly out of the construction ship, else they are there at once. `bConstruct` asks
    // for a building robot in place of one that repairs.
    void ShowTool(Ref<Object> objParts, bool bStart, bool bConstruct);
    // They fly home and the holder is destroyed afterwards; with `bRobotDelete` all vanish at once.
    void CloseTool(bool bRobotDelete);
    void ChangeParentToWorld();  // before its part is destroyed
    void ResetConstructTool();   // its part is dragged
    void DestroyNow();
    void RobotBusyFree();
    List<Ref<ParticleSystem>> GetEffect();  // of the robot's torch

    void OnDestroy() override;
    FIELDS(objPlan)

private:
    Ref<ConstructRobot> OwnRobot() const;  // none once another holder has taken it
    void FlyRobot(bool bPortalStart);
    Routine FlyTools();
    void CloseToolAnimationEnd();
    Routine DestroyWaitSec();
    void ResumeShipDrift();

    List<Ref<ConstructToolObject>> arrObjects;
    Ref<Object> objParts;
    Ref<ConstructRobot> constructRobot;
    bool bConstruct = true;
    bool shipWaits = false;  // the construction ship keeps still for its tools
};
