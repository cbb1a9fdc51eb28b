/*
 * While it is active, the camera copies the main camera's position at each fixed step and takes a
 * smaller size. Showing it runs one step at once, so it does not start from an old position.
 */
#include "weapons/skills/SkillCamera.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"

template struct Registered<SkillCamera>;

constexpr float kSmallestSkillCameraSize = 0.25f;

void SkillCamera::VisibleSkillCamera() {
    object->SetActive(true);
    OnFixedStep();
}

void SkillCamera::InVisibleSkillCamera() { object->SetActive(false); }

void SkillCamera::OnFixedStep() {
    const Ref<Camera> mainCamera = Camera::Main();
    object->SetPosition(mainCamera->object->Position());
    // The lower bound keeps the size positive: 5.625 less 5 gives 0.625, but 5 less 5 gives 0.25.
    object->Get<Camera>()->size = std::max(mainCamera->size - fSkillZoom, kSmallestSkillCameraSize);
}
