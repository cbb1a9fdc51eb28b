/*
 * Picks the sky picture for a sector and moves, turns and zooms the view of it. CoDrift walks
 * through a list of sectors by way of ChangeBg, while the zoom methods work on the camera's field
 * of view alone. Both the free zoom and the two fixed ones draw their limits from the same pair of
 * views.
 */
#include "weapons/SkyBoxMovement.h"

#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/basics/Random.h"
#include "engine/drawing/Camera.h"
#include "map/SectorManager.h"

template struct Registered<SkyBoxMovement>;

namespace {
struct View {
    float nearest, widest;  // degrees
};
constexpr View kHome{30, 40}, kMap{80, 90};
constexpr float kStep = 2, kReached = 0.1f;
constexpr float kFastestDegreesPerStep = 0.1f;

Vec3 GetRandomValue() {
    return {Random::Range(-kFastestDegreesPerStep, kFastestDegreesPerStep),
            Random::Range(-kFastestDegreesPerStep, kFastestDegreesPerStep), 0};
}
}  // namespace

// A sector without a sky of its own keeps the present one.
void SkyBoxMovement::ChangeBg(int sector_id) {
    SectorManager::instance()->mySectorID = sector_id;
    // Sector ids start at 1 and the list at 0. The id is noted above even when no sky is found.
    if (sector_id >= 1 && sector_id <= matSkyBox.Count())
        backgraoundCamera->sky = matSkyBox[static_cast<size_t>(sector_id - 1)];
}

// Runs without end and starts over after the last sector, so the list must not be empty. Each
// sector gets a new random turn, applied once per step.
Routine SkyBoxMovement::CoDrift(Ref<SkyBoxMovement> sky, List<int> sectors, float shortest, float longest) {
    for (int next = 0;; next = (next + 1) % sectors.Count()) {
        sky->ChangeBg(sectors[next]);
        const Quat turn(glm::radians(GetRandomValue()));
        const float seconds = Random::Range(shortest, longest);
        for (float time = 0; time <= seconds; time += FixedStep::kLength) {
            co_await FixedStep{};
            sky->object->SetTurn(turn * sky->object->Turn());
        }
    }
}

void SkyBoxMovement::SkyBoxMove(float horizontal, float vertical) {
    object->MoveBy(Vec3(horizontal, 0, vertical) * (Clock::Delta() * speedMultiplier));
}

void SkyBoxMovement::SkyBoxCameraZoom(float value, bool bMain) {
    const View& view = bMain ? kHome : kMap;
    backgraoundCamera->fieldOfView = Clamp(backgraoundCamera->fieldOfView + value, view.nearest, view.widest);
}

// Restarting replaces a zoom still under way, so that two never pull at the field of view
// together.
void SkyBoxMovement::SetSkyBoxZoomMainEnter() { RestartRoutine(&SkyBoxMovement::CoZoom, kMap.nearest, kHome.widest); }

void SkyBoxMovement::SetSkyBoxZoomSectorEnter() { RestartRoutine(&SkyBoxMovement::CoZoom, kHome.widest, kMap.nearest); }

Routine SkyBoxMovement::CoZoom(float from, float to) {
    if (backgraoundCamera->fieldOfView == to) co_return;
    const float step = from > to ? -kStep : kStep;
    backgraoundCamera->fieldOfView = from;
    // The span must be a multiple of kStep: 80 to 40 takes 20 steps, but 81 to 40 would jump from
    // 41 to 39 and never stop.
    for (float field = from; std::abs(field - to) > kReached;) {
        backgraoundCamera->fieldOfView = field += step;
        co_await FixedStep{};
    }
}
