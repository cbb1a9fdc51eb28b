/*
 * Lets one slider scale several particle systems together and plays them again and again. The
 * starting size, speed and velocity range of each system are recorded at creation, and SetScale
 * multiplies those records, not the current values, so repeated moves of the slider don't build
 * up.
 */
#include "tools/BombTest.h"

#include "engine/basics/Format.h"

template struct Registered<BombTest>;

void BombTest::OnCreate() {
    systems = object->GetAllInChildren<ParticleSystem>(Hidden::Include);
    for (const Ref<ParticleSystem>& system : systems) {
        // Both lists are filled in the order of `systems`, because SetScale pairs them by index.
        arrBaseEffSize.push_back(system->startSize);
        arrBaseVelocityData.push_back({system->minVelocity, system->maxVelocity, system->startSpeed});
    }
    slider->onChange = [this](float factor) { SetScale(factor); };
}

void BombTest::SetScale(float factor) {
    const float scale = factor > 0 ? factor : 1;
    for (size_t i = 0; i < systems.size(); ++i) {
        ParticleSystem& system = *systems[i];
        const VelocityBaseData& base = arrBaseVelocityData[i];
        system.startSize = scale * arrBaseEffSize[i];
        system.startSpeed = scale * base.burst;
        system.minVelocity = scale * base.min;
        system.maxVelocity = scale * base.max;
    }
    txtScale->text = Format("x {0:0.#}", scale);
}

// The bomb bursts again when it is over.
void BombTest::OnFixedStep() {
    if (!std::ranges::all_of(systems, [](const Ref<ParticleSystem>& system) { return system->Finished(); })) return;
    for (const Ref<ParticleSystem>& system : systems) system->Play();
}
