/*
 * Turns the time since a factory's last harvest into goods for the stores, with a chance of extra
 * from the bread makers and furnaces fitted to it.
 */
#include "server/rules/Factories.h"

#include "server/rules/Items.h"
#include "server/rules/Ship.h"
#include "shared/EquipKinds.h"
#include "shared/PartKinds.h"
#include "shared/Rules.h"

namespace {

// What a bread maker or a furnace adds with some luck. Both of its values count in tenths.
int Bonus(const Captain& captain, const OwnPart& part, int made) {
    // Lucky pieces add up before they multiply: second values of 5 and 10 give 1.5 times, so 200
    // made bring 300 more.
    double times = 0;
    for (const auto& item : Fitted(captain, part.id))
        if (item && (item->id_lut_item == eWoozoo_bakery || item->id_lut_item == eIronworks) &&
            Dice::Chance(item->equip_value_1 * 0.1))
            times += item->equip_value_2 * 0.1;
    return static_cast<int>(made * times);
}

}  // namespace

bool Harvest(Captain& captain, OwnPart& part, WhenFull whenFull) {
    const auto row = RowOf(part);
    const int made = Rules::Harvest(*row, captain.now - part.harvested), bonus = Bonus(captain, part, made);
    StoreHarvest(captain, AmountIn(row->pd_type, int64_t{made} + bonus), whenFull);
    // Only now, since the amount above counts from the old moment.
    part.harvested = captain.now;
    return bonus > 0;
}

void EmptyFactory(Captain& captain, OwnPart& part) {
    if (kProducerParts.Has(part.kind) && !part.stored && !part.working) Harvest(captain, part, WhenFull::Keep);
}
