// The scaffold around a part that is being built or repaired.
#pragma once

#include "engine/objects/Component.h"

class ParticleSystem;

class ConstructToolParent : public Component {
public:
    bool bEndAnimation = false;  // its close has begun: new work needs a new holder

    // With `bStart` robot and tools fly out of the construction ship, else they are there at once.
    void ShowTool(Ref<Object> objParts, bool bStart, bool bConstruct);
    // They fly home, or with `bRobotDelete` vanish at once.
    void CloseTool(bool bRobotDelete);
    void ChangeParentToWorld();  // before its part is destroyed
    void ResetConstructTool();   // its part is dragged
    void DestroyNow();
    List<Ref<ParticleSystem>> GetEffect();  // where it is worked on
};
