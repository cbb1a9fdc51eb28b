// The objects of parts are named after their looks, which change with their levels. In a tour `select 505` taps the
// first part of that kind on the player's ship.
#include "battle/PartsController.h"
#include "engine/app/Tour.h"
#include "ship/PartsManager.h"

namespace {

void TapPartOfKind(const std::string& kind) {
    for (const Ref<PartsController>& part : PartsManager::instance()->myShip->listParts)
        if (part && std::to_string(part->kind_parts) == kind) return Tour::Step("tap MyShip//" + part->object->name);
    throw std::runtime_error("the ship has no part of kind " + kind);
}

const bool kSelectIsKnown = (Tour::Add("select", TapPartOfKind), true);

}  // namespace
