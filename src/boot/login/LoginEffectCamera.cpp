#include "boot/login/LoginEffectCamera.h"

#include <numeric>

#include "engine/basics/Random.h"
#include "engine/objects/Object.h"
#include "weapons/SkyBoxMovement.h"

template struct Registered<LoginEffectCamera>;

static constexpr float kShortest = 2, kLongest = 4, kStep = 0.01f;  // how long a sky stays, and what a step counts
static constexpr float kTurn = 0.1f;                                // degrees a step, at most

void LoginEffectCamera::StartBgEffect() {
    StopRoutine(&LoginEffectCamera::BgScrollAndChange);
    StartRoutine(&LoginEffectCamera::BgScrollAndChange);
}

Vec3 LoginEffectCamera::GetRandomValue() { return {Random::Range(-kTurn, kTurn), Random::Range(-kTurn, kTurn), 0}; }

Routine LoginEffectCamera::BgScrollAndChange() {
    std::array<int, 12> sectors{};
    std::iota(sectors.begin(), sectors.end(), 1);
    for (int last = static_cast<int>(sectors.size()) - 1; last > 0; --last)
        std::swap(sectors.at(static_cast<size_t>(last)), sectors.at(static_cast<size_t>(Random::Range(0, last + 1))));
    for (size_t next = 0;; next = (next + 1) % sectors.size()) {
        bgCamera->ChangeBg(sectors.at(next));
        const Quat turn(glm::radians(GetRandomValue()));
        const float stay = Random::Range(kShortest, kLongest);
        for (float passed = 0; passed <= stay; passed += kStep) {
            co_await FixedStep{};
            bgCamera->object->SetTurn(turn * bgCamera->object->Turn());
        }
    }
}
