// A robot that builds or repairs. It welds at one spot of its part after the other, on the left and the right half in
// turn, until it is sent home. Robots are pooled by the game controller.
#pragma once

#include "engine/objects/Component.h"

class ConstructToolParent;
class ParticleSystem;
class SpriteRenderer;

class ConstructRobot : public Component {
public:
    enum class START_MODE {
        PORTAL_START,  // it appears at the portal
        PARTS_START,   // on the part
        MOVE_START,    // it sets off from where it is
    };

    Ref<SpriteRenderer> spriteRenderer;
    Ref<ParticleSystem> effect;  // of its torch
    // From the portal: where it turns in on its way home, and where it vanishes.
    Vec2 v2PortalFrontAdd{-7, 2}, v2PortalBackAdd{2.82f, -0.8f};
    bool bBusy = false;               // on its way to a part, or at work
    bool bNewCopy = false;            // the pool has just made it
    bool bMoveToPortal = false;       // on its way home
    Ref<ConstructToolParent> holder;  // that took it last

    // `v2PartsGrid` is the part's size in cells.
    void StartMove(Ref<Object> formParts, Vec2 v2PartsGrid, START_MODE startMode, bool bConstructRobot);
    void MoveToPortal();
    void StopAllCor() { StopAllRoutines(); }
    List<Ref<ParticleSystem>> GetEffect();

    void OnDisable() override;
    FIELDS(spriteRenderer, effect, v2PortalFrontAdd, v2PortalBackAdd)

private:
    Routine MoveRobotCor();
    Routine MoveToPortalCor();
    Vec2 DrawWorkSpot() const;  // from the part's place
    void Face(bool left);

    Ref<Object> formParts;
    Vec2 v2PartsGrid{0};
    int rndMinusX = 1;  // the half of the part: 1 right, -1 left
    bool bConstructRobot = true;
};
