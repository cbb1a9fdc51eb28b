#include "ship/Fitness.h"

#include "battle/PartsController.h"
#include "shared/PartKinds.h"
#include "ship/ShipData.h"

static bool CanFight(const PartsController& part) {
    const EPartsState state = part.eState;
    return part.dataParts->durability >= 1 && part.parts_type == EPartsType::attack &&
           (state == EPartsState::none || state == EPartsState::stay || state == EPartsState::broken);
}

Fitness FitnessOf(const ShipData& ship) {
    Fitness fitness;
    int population = 0, mostPopulation = 0;
    ship.ForEachPart([&](const PartsController& part) {
        fitness.broken |= part.dataParts->durability < 1;
        fitness.armed |= CanFight(part);
        if (!part.generalLutParts) return;
        population += part.generalLutParts->population_parts;
        if (part.kind_parts == Comandcenter) mostPopulation = part.generalLutParts->max_population_parts;
    });
    fitness.overloaded = population > mostPopulation;
    return fitness;
}
