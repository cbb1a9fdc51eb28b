#include "game/home/HomePlanet.h"

#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteRenderer.h"
#include "map/SectorManager.h"

template struct Registered<HomePlanet>;

static constexpr const char* kPlanets[] = {"ocean", "gas", "ice", "desert", "lava", "moon"};
static constexpr float kPlanetCameraSize = 11.25f;  // At other camera sizes its place and scale follow the zoom.
static constexpr Vec2 kPlace{13.1f, -10.3f};        // from the middle of the view
static constexpr float kPlanetDrift = 0.06f, kGrowth = 0.15f;  // how much of the camera's moves and zoom it follows
static constexpr float kDepth = 100;

void HomePlanet::OnLateFrame() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    const Ref<SpriteRenderer> picture = object->Get<SpriteRenderer>();
    if (const int now = SectorManager::instance()->mySectorID; now != sector && now > 0) {
        sector = now;
        const auto kind = static_cast<size_t>(sector - 1) % std::size(kPlanets);
        picture->sprite = Sprites::Find(Concat("planet-", kPlanets[kind], "-rise"));
    }
    const float zoom = camera->size / kPlanetCameraSize;
    const Vec2 eye = camera->object->Position();
    object->SetPosition({eye * (1 - kPlanetDrift) + kPlace * zoom, kDepth});
    object->SetLocalScale(zoom * std::pow(zoom, -kGrowth));
}
