#include "game/home/SectorScenery.h"

#include "battle/BattleManager.h"
#include "engine/basics/Clock.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/SpriteGroup.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/widgets/Canvas.h"
#include "game/GameManager.h"
#include "map/SectorManager.h"
#include "map/UISector.h"
#include "shared/sectors/SectorSky.h"

template struct Registered<SectorScenery>;

namespace {

constexpr float kDepth = 100;
constexpr float kNormalCameraSize = 11.25f;
constexpr float kGrowth = 0.05f;  // how much a closer view enlarges what is so far away
constexpr float kSoftEdge = 2;    // of a picture
constexpr float kDimSeconds = 0.8f, kDimmedOnMap = 0.45f;
constexpr Colour kDimScenery{0.5f, 0.56f, 0.68f}, kDimSky{0.72f, 0.76f, 0.84f};
constexpr Vec2 kDesign{Canvas::kDesignWidth, Canvas::kDesignHeight};

Colour Between(Colour from, Colour to, float share) {
    return {glm::mix(from.r, to.r, share), glm::mix(from.g, to.g, share), glm::mix(from.b, to.b, share)};
}

// From the middle of the screen. What stands in its outer half keeps its distance from the edge, as the buttons do.
Vec2 PlaceOnScreen(const SkyBody& body, Vec2 screen) {
    const Vec2 place = Vec2(body.x, kDesign.y - body.y) - kDesign * 0.5f;
    return place + glm::clamp(place / (kDesign * 0.25f), Vec2(-1), Vec2(1)) * (screen - kDesign) * 0.5f;
}

// How far a picture may rise: a near planet goes on below the screen, and must not show where its picture ends.
float RoomToRise(const SkyBody& body, float y, float screenBottom) {
    const Sprite* picture = Sprites::Find(body.picture);
    if (!picture) return 0;
    const float hidden = screenBottom - (y - picture->size.y * body.size * 0.5f);
    return hidden > 0 ? hidden : std::numeric_limits<float>::infinity();
}

}  // namespace

void SectorScenery::OnLateFrame() {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return;
    ShowSector(SectorManager::instance()->mySectorID);
    Dim();

    const float aspect = camera->Aspect();
    const Vec2 screen =
        aspect > kDesign.x / kDesign.y ? Vec2(kDesign.y * aspect, kDesign.y) : Vec2(kDesign.x, kDesign.x / aspect);
    const float growth = std::pow(kNormalCameraSize / camera->size, kGrowth);
    const float unit = 2 * camera->size / screen.y * growth;  // of the screen, in the world
    const float screenBottom = -screen.y * 0.5f / growth - kSoftEdge;
    const Vec2 eye = camera->object->Position();
    object->SetPosition({eye, kDepth});
    object->SetLocalScale(unit * Sprite::kPixelsPerUnit);
    for (size_t i = 0; i < pictures.size(); ++i) {
        const SkyBody& body = (*bodies)[i];
        Vec2 place = PlaceOnScreen(body, screen) - eye * (body.nearness / unit);
        if (lift != 0 && body.y > kDesign.y / 2) place.y += std::min(lift, RoomToRise(body, place.y, screenBottom));
        pictures[i]->SetLocalPosition({place / Sprite::kPixelsPerUnit, 0});
    }
}

void SectorScenery::ShowSector(int id_sector) {
    if (id_sector == sector) return;
    const SectorSky* found = FindSectorSky(id_sector);
    if (!found) return;  // Nobody is in a sector yet, or in one without a sky of its own.
    sector = id_sector;
    bodies = &found->bodies;
    for (const Ref<Object>& picture : std::exchange(pictures, {})) picture->Destroy();
    for (const SkyBody& body : found->bodies) {
        const Ref<Object> made = Object::Make(body.picture, object);
        made->SetLocalScale(body.size);
        made->SetLocalAngles({0, 0, -body.turn});
        const Ref<SpriteRenderer> picture = made->Add<SpriteRenderer>();
        picture->sprite = Sprites::Find(body.picture);
        picture->colour.a = body.strength;
        picture->glowing = body.shines;
        pictures.push_back(made);
    }
}

static float WantedDimming() {
    if (BattleManager::IsCreate() || !GameManager::IsCreate()) return 1;  // All of the opening is like a battle.
    const Ref<GameManager> game = GameManager::instance();
    return game->IsOpen(game->uiSector) ? kDimmedOnMap : 0;
}

void SectorScenery::Dim() {
    const float wanted = WantedDimming();
    if (dimmed == wanted) return;
    const float step = Clock::Delta() / kDimSeconds;
    dimmed += std::clamp(wanted - dimmed, -step, step);
    object->Get<SpriteGroup>()->colour = Between(Colour::White, kDimScenery, dimmed);
    sky->tint = Between(Colour::White, kDimSky, dimmed);
}
