// Scales an explosion that is made of several particle systems: the size and the speed of all grow by one factor.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/Widgets.h"

class BombTest : public Component {
public:
    Ref<Slider> slider;
    Ref<Label> txtScale;

    void SetScale(float factor);  // 0 or less stands for 1
    void OnCreate() override;
    void OnFixedStep() override;
    FIELDS(slider, txtScale)

private:
    struct VelocityBaseData {
        Vec3 min, max;
        float burst;  // factor of the speed with which the particles fly apart
    };
    List<Ref<ParticleSystem>> systems;
    // For each system, what it began with.
    List<float> arrBaseEffSize;
    List<VelocityBaseData> arrBaseVelocityData;
};
