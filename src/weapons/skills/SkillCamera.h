// A second camera that shows a close-up of the aim while the player aims a skill.
#pragma once

#include "engine/objects/Component.h"

class SkillCamera : public Component {
public:
    float fSkillZoom = 5;  // by how much its size is smaller than the main camera's

    void VisibleSkillCamera();
    void InVisibleSkillCamera();
    void OnFixedStep() override;
    FIELDS(fSkillZoom)
};
