/*
 * Adds up the population of the craft on board and on order, and takes the room from the hangar
 * part, if there is one.
 */
#include "cells/Hangar.h"

#include "battle/parts/PartsController.h"
#include "net/WWWServer.h"
#include "ship/PartsManager.h"

Hangar Hangar::OfPlayer() {
    const Ref<PartsManager> ships = PartsManager::instance();
    Hangar hangar;
    if (const Ref<PartsController> part = ships->GetMyItctStrgParts(false)) {
        hangar.exists = true;
        hangar.room = part->generalLutParts->max_population_itct;
    }
    hangar.used = ships->GetAllItctPopulation();
    // An order is counted with the population of its level 1 row; without such a row it adds
    // nothing.
    for (const Shared<PdItct>& order : ships->GetListPdItct())
        if (const Shared<LUTItct> craft = WWWServer::instance()->GetLUTItct(order->type, 1))
            hangar.used += craft->population_itct;
    return hangar;
}
