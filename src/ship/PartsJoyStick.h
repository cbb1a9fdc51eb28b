// The handle below the selected part, by which the player drags it without her finger hiding it. It keeps its size on
// the screen, and dims and shrinks while it is pressed.
#pragma once

#include "engine/objects/Component.h"

class PartsController;
class SpriteRenderer;

class PartsJoyStick : public Component {
public:
    Ref<PartsController> partsController;
    Ref<SpriteRenderer> spriterenderer;
    bool bdown = false;

    void SetPartsController(Ref<PartsController> parts) { partsController = parts; }
    // Whether it shows, and a touch at this point of the world takes hold of it.
    bool IsUnder(Vec2 point) const;
    void DownJoyStick();
    void UpJoystick();

    void OnCreate() override;
    void OnDisable() override;
    void OnLateFrame() override;
    FIELDS(spriterenderer)

private:
    Routine DownAnimation();
    Routine UpAnimation();
    float startScale = 1;
    float pressScale = 1;  // the share of its size that the finger leaves it
};
