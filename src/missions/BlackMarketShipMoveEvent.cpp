#include "missions/BlackMarketShipMoveEvent.h"

#include "engine/drawing/Camera.h"
#include "engine/objects/Object.h"
#include "engine/templates/ClipPlayer.h"
#include "missions/ClientEventManager.h"

template struct Registered<BlackMarketShipMoveEvent>;

// The clip is laid out for a view of size 1 around the origin, and is fitted to what the player sees.
void BlackMarketShipMoveEvent::PlayAnimation() {
    const Ref<Camera> camera = Camera::Main();
    const Vec3 centre = camera->object->Position();
    object->SetPosition(Vec3(centre.x, centre.y, 0));
    object->SetLocalScale(camera->size);
    object->SetActive(true);
    animtion->Play("BlackMarketArrives");
}

void BlackMarketShipMoveEvent::StopAnimation() {
    animtion->Stop();
    object->SetActive(false);
}

void BlackMarketShipMoveEvent::CBBlackMarketMoveEnd() { ClientEventManager::instance()->CBEndMoveBlackMarket(); }
void BlackMarketShipMoveEvent::CBBlackMarketMoveEnd2() { ClientEventManager::instance()->CBEndMoveBlackMarket2(); }
void BlackMarketShipMoveEvent::CBBlackMarketMoveEnd3() { ClientEventManager::instance()->CBEndMoveBlackMarket3(); }
