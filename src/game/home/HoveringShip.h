// A small ship beside the player's: it glides to its place, hovers there, and fades in and out.
#pragma once

#include "engine/objects/Component.h"

class SpriteRenderer;

class HoveringShip : public Component {
public:
    // Comes in from where it is now.
    void ShowAD();
    // Fades out, and is destroyed then if it shall be deleted.
    void HideAD(bool bDelete);
    void SetVisible(bool visible);
    void OnEnable() override;

protected:
    Vec3 centerPos{0};  // around which it hovers; none while it is 0
    float adAlpha = 0;
    void SetAlpha(float alpha);
    void StopFading();
    void StopHovering() { StopRoutine(&HoveringShip::CoHover); }

private:
    Routine CoHover();
    Routine CoFadeIn();
    Routine CoFadeOut(bool bDelete);
};
