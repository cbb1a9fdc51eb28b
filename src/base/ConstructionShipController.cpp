/*
 * Puts the ship straight at topos, with no flight.
 */
#include "base/ConstructionShipController.h"

#include "engine/Object.h"
#include "game/GameManager.h"

static const Registered<ConstructionShipController> registered;

void ConstructionShipController::Init() {
    // Stays first, so that a topos changed here counts.
    GameManager::instance()->ConstructionShipReposition();
    object->SetPosition(topos);
}

void ConstructionShipController::EnterMain(Shared<ShipData>, int) { Init(); }
