/*
 * Keeps a handle below the lower edge of a part and shows whether it is held. Every late frame
 * places and scales it anew from the part, the camera's zoom and the state of the press. Pressing
 * and releasing each start an animation that changes only alpha and press scale, and the frame
 * update brings the scale onto the screen.
 */
#include "ship/PartsJoyStick.h"

#include "battle/parts/PartsController.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "ship/PartsMoveAndSelect.h"

template struct Registered<PartsJoyStick>;

namespace {

// Cells at the normal zoom: from the part's lower edge to the handle's middle, and around that.
constexpr float kHandleDrop = 1, kHandleReach = 2;
constexpr float kHandlePressedAlpha = 0.5f, kHandlePressedScale = 0.9f;
constexpr float kHandleAlphaPerStep = 0.04f, kHandleScalePerStep = 0.01f;

// Without a PartsMoveAndSelect on the main camera the zoom counts as normal.
float HandleZoom() {
    const Ref<PartsMoveAndSelect> control = Camera::Main()->object->Get<PartsMoveAndSelect>();
    return control ? control->cameraScale : 1;
}

}  // namespace

void PartsJoyStick::OnCreate() { startScale = object->LocalScale().x; }

// Its animations end here, so it must not stay pressed.
void PartsJoyStick::OnDisable() {
    bdown = false;
    pressScale = 1;
    if (spriterenderer) spriterenderer->colour.a = 1;
}

void PartsJoyStick::OnLateFrame() {
    if (!partsController) return;
    const PartsController& part = *partsController;
    // Worked out from the scale at creation, so the factors don't pile up from frame to frame.
    object->SetLocalScale(startScale * pressScale / HandleZoom());
    object->SetPosition(part.object->Position() + part.GetOddOffset() - Vec3(0, part.bounds.size.y / 2, 0));
}

bool PartsJoyStick::IsUnder(Vec2 point) const {
    if (!Shown() || !partsController) return false;
    const float zoom = HandleZoom();
    // At zoom 2 the circle has a radius of 1 cell, and its middle lies half a cell below the
    // handle's position.
    return glm::distance(point, Vec2(object->Position()) - Vec2(0, kHandleDrop / zoom)) <= kHandleReach / zoom;
}

void PartsJoyStick::DownJoyStick() {
    bdown = true;
    // Both animations change the same values, so the running one has to stop. The new one goes on
    // from where it left them.
    StopAllRoutines();
    StartRoutine(&PartsJoyStick::DownAnimation);
}

void PartsJoyStick::UpJoystick() {
    StopAllRoutines();
    StartRoutine(&PartsJoyStick::UpAnimation);
}

Routine PartsJoyStick::DownAnimation() {
    // From 1 this takes 12 fixed steps to 0.52, and the thirteenth ends the loop. The scale has
    // reached 0.9 after 10.
    while ((spriterenderer->colour.a -= kHandleAlphaPerStep) > kHandlePressedAlpha) {
        pressScale = std::max(pressScale - kHandleScalePerStep, kHandlePressedScale);
        co_await FixedStep{};
    }
    spriterenderer->colour.a = kHandlePressedAlpha;
    pressScale = kHandlePressedScale;
}

Routine PartsJoyStick::UpAnimation() {
    while ((spriterenderer->colour.a += kHandleAlphaPerStep) < 1) {
        pressScale = std::min(pressScale + kHandleScalePerStep, 1.0f);
        co_await FixedStep{};
    }
    spriterenderer->colour.a = pressScale = 1;
    // Only now does it count as released, after the animation and not when the finger lifts.
    bdown = false;
}
