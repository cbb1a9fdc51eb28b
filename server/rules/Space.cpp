/*
 * Gives whatever flies in the sector a ship and craft to fight with, and works out what a fight
 * costs and brings. Launch chooses the ship, ShipOf renumbers it where needed, and CraftOf
 * searches that ship for hangars, unless a design supplies the craft itself. Levels outside the
 * stage table count as its first or last stage.
 */
#include "server/rules/Space.h"

#include "server/rules/Designs.h"
#include "server/rules/Fleet.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/tables/Stages.h"
#include "shared/CraftFields.h"
#include "shared/PartKinds.h"

// The order decides: a design comes before a special ship, and both before the ships made from
// level and id. Only a dummy passes its pvp_flag on; other cruisers get 0.
static List<Shared<Parts>> Launch(const SectorObject& object) {
    if (const Design* design = designs::Of(object)) return designs::Ship(*design);
    if (List<Shared<Parts>> special = SpecialShipOf(object); !special.empty()) return special;
    if (object.object_type == OBJ_monster) return fleet::Monster(object.object_level, object.id_object);
    return fleet::Cruiser(object.object_level, object.id_object, object.object_type == OBJ_dummy ? object.pvp_flag : 0);
}

// The game reports which skills another captain has used in one list with the player's. So his parts have numbers that
// hers never reach.
List<Shared<Parts>> ShipOf(const SectorObject& object) {
    constexpr int kFirstOfOthers = 1'000'000;
    const List<Shared<Parts>> ship = Launch(object);
    if (object.object_type != OBJ_player && object.object_type != OBJ_dummy) return ship;
    // The list is const, but its entries are shared, so the parts themselves change. Items name
    // their part by number and have to follow it.
    for (const Shared<Parts>& part : ship) {
        part->id_parts += kFirstOfOthers;
        for (const Shared<MyItem>& item : part->arr_my_item) item->id_parts = part->id_parts;
    }
    return ship;
}

// Whoever has a hangar fills half of it.
List<Shared<ItctYou>> CraftOf(const SectorObject& object) {
    if (const Design* design = designs::Of(object)) return designs::Craft(*design);
    List<Shared<ItctYou>> craft;
    constexpr int kMonsterCraft = 4, kLevelsPerKind = 3;
    // Up to level 5 this is 1, from level 6 it is 2 and from level 9 it is 3. The id then picks
    // among these kinds, so an object keeps its craft from call to call.
    const int builtKinds = std::clamp(object.object_level / kLevelsPerKind, 1, 3);
    craft.MarkSent();
    for (const auto& part : ShipOf(object)) {
        if (part->kind_parts != IC_hangar && part->kind_parts != MON_IC_hangar) continue;
        auto group = Make<ItctYou>();
        group->itct_type = part->kind_parts == MON_IC_hangar ? kMonsterCraft : 1 + object.id_object % builtKinds;
        // At level 10 a hangar holds 1 + 10 / 4 = 3 craft of level 2.
        group->itct_num = 1 + object.object_level / 4;
        group->itct_level = std::clamp(object.object_level / 4, 1, 5);
        craft.push_back(group);
    }
    return craft;
}

// Numbers of one kind add up, but the level is that of the last group of the kind.
Shared<NewItctYou> Together(const List<Shared<ItctYou>>& craft) {
    auto sum = Make<NewItctYou>();
    for (const auto& group : craft) {
        const int kind = group->itct_type;
        CraftCountOf(*sum, kind) += group->itct_num;
        CraftLevelOf(*sum, kind) = group->itct_level;
    }
    return sum;
}

// A fight costs a fiftieth of the stage's step and brings a tenth, and more than a small ship's repairs cost.
int FoodFor(int level) { return Rounded(kStages[std::clamp(level, 1, kStageCount) - 1].price * 0.02 + 10); }

// With a price of 10000 and a factor of 1, a player's ship brings 10000 * 0.165 + 900 = 2550 food
// and 10000 * 0.135 + 600 = 1950 iron.
Shared<Rewards> SpoilsOf(const SectorObject& object) {
    const Stage& stage = kStages[std::clamp(object.object_level, 1, kStageCount) - 1];
    const double share = object.object_type == OBJ_player || object.object_type == OBJ_dummy ? 0.15 : 0.1;
    // Repairs take ten times as much food as iron, and attacks take nothing but food.
    constexpr int kFoodAtLeast = 900, kIronAtLeast = 600;
    constexpr double kMoreFood = 0.015;
    auto spoils = Make<Rewards>();
    spoils->add_food_num = Rounded((stage.price * (share + kMoreFood) + kFoodAtLeast) * SpoilsFactorOf(object));
    spoils->add_iron_num = Rounded((stage.price * (share - kMoreFood) + kIronAtLeast) * SpoilsFactorOf(object));
    if (object.object_type == OBJ_monster) spoils->add_iron_num /= 2;
    return spoils;
}

// Takes the highest tier whose threshold is met, so the table's order doesn't matter. Without
// medals it is 0, even if a row asks for none.
int TierOf(int medals) {
    int tier = 0;
    for (const auto& [id, row] : Numbers().dicLUTRank)
        if (medals > 0 && medals >= row->tier_up_medal) tier = std::max(tier, row->lut_tier);
    return tier;
}

// A tier has two thresholds, so that one lost fight at its edge doesn't end it at once. A held
// tier that the table doesn't know gives way to the reached one.
int TierOf(const Captain& captain) {
    const int reached = TierOf(captain.medals);
    const auto* held = Numbers().dicLUTRank.Find(captain.tier);
    return held && captain.tier > reached && captain.medals >= (*held)->tier_down_medal ? captain.tier : reached;
}

// Against an equal level 20 are won and 12 lost; against one three levels higher, 26 and 9.
int MedalsToWin(const Captain& captain, const SectorObject& object) {
    return std::clamp(20 + 2 * (object.object_level - CentreLevel(captain)), 8, 35);
}
// Never more than she has, so her medals can't fall below zero.
int MedalsToLose(const Captain& captain, const SectorObject& object) {
    return std::min(captain.medals, std::clamp(12 - (object.object_level - CentreLevel(captain)), 4, 20));
}
