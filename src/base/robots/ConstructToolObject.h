// One of the tools that stand around a part while it is worked on. It flies there from the construction ship in a wide
// arc, and back in another. Its picture flies nose down.
#pragma once

#include "engine/objects/Component.h"

class ConstructToolObject : public Component {
public:
    using MoveToPortalEndDel = std::function<void()>;

    // From the portal: where it comes out, and where it starts and ends inside.
    Vec2 v2PortalFrontAdd{-7, 2.5f}, v2PortalBackAdd{2.82f, -0.8f};

    // Flies to the place that the template gave it.
    void StartMove();
    // Stands at that place at once; a flight goes on.
    void ForceArrive();
    // Flies home from the part at `parts`, reports, and is destroyed. A hidden tool does none of this.
    void MoveToPortal(Vec2 parts, MoveToPortalEndDel moveToPortalEndDel);
    void StopAllCor() { StopAllRoutines(); }

    FIELDS(v2PortalFrontAdd, v2PortalBackAdd)

private:
    Routine MoveToolCor();
    Routine MoveToPotarlFront();
    Routine MoveToPortalCor(Vec2 parts, MoveToPortalEndDel arrived);
    void FlyTo(Vec2 place, Vec2 goal);

    Vec2 v2CurPos{0};
    Vec2 v2PreLocalPos{0};   // its place in the holder
    float preRotationZ = 0;  // degrees, at that place
    bool bStartMove = false;
};
