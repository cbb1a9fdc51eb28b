// The map of a sector, the universe, and colonies.
#include "server/rules/Space.h"

#include "server/Script.h"
#include "server/rules/Colonies.h"
#include "server/rules/Craft.h"
#include "server/rules/Membership.h"
#include "server/rules/Occasions.h"
#include "server/rules/Rivals.h"
#include "server/rules/Ship.h"
#include "server/rules/Stocks.h"
#include "server/rules/Story.h"
#include "server/tables/Stages.h"
#include "shared/CraftFields.h"

namespace {

// Answers the game's requests for the map of a sector, a closer look at one object on it, the
// universe and the colonies. Each script ties a page's name to a function that gets the captain
// and the fields of the request, and returns the reply. The full map is filled first and read
// afterwards, list by list. Pages about a single object share Describe, and those about other
// players add the terms of a fight through Face. The flight and the two orders to colonies change
// the captain in place, after their checks.
const Script scSectorNew("sc_sector_new.php", [](Captain& captain, const Asked&) {
    FillSector(captain);
    FindColonies(captain, captain.sector);
    ReqSectorNewOutput reply;
    reply.arr_user = ObjectsOf(captain, OBJ_player);
    reply.arr_npc = ObjectsOf(captain, OBJ_npc);
    reply.arr_mob = MonstersAndLandmarks(captain);
    reply.arr_event = ObjectsOf(captain, OBJ_event);
    reply.arr_death = ObjectsOf(captain, OBJ_dummy);
    reply.arr_quest = QuestObjects(captain);
    reply.arr_colony = ColoniesOnMap(captain);
    return reply;
});

// Each refresh leaves out the lists that it does not mean to replace.
const Script scSectorRefreshUseranddeath("sc_sector_refresh_useranddeath.php", [](Captain& captain, const Asked&) {
    // Comes before the lists are gathered, so that they already show what it changes.
    FillPlayers(captain);
    ReqSectorNewOutput reply;
    reply.arr_user = ObjectsOf(captain, OBJ_player);
    reply.arr_death = ObjectsOf(captain, OBJ_dummy);
    reply.arr_colony = ColoniesOnMap(captain);
    return reply;
});
const Script scSectorRefreshNpcandmob("sc_sector_refresh_npcandmob.php", [](Captain& captain, const Asked&) {
    FillShips(captain);
    ReqSectorNewOutput reply;
    reply.arr_npc = ObjectsOf(captain, OBJ_npc);
    reply.arr_mob = MonstersAndLandmarks(captain);
    reply.arr_event = ObjectsOf(captain, OBJ_event);
    return reply;
});
// Together the three refreshes cover all seven lists of the full map, and colonies come with two
// of them. A list that is new on the full map needs a place in one of these as well.
const Script scSectorRefreshQuest("sc_sector_refresh_quest.php", [](Captain& captain, const Asked&) {
    ReqSectorNewOutput reply;
    reply.arr_quest = QuestObjects(captain);
    reply.arr_colony = ColoniesOnMap(captain);
    return reply;
});

// Fills what the looks at an object have in common. Look is the reply's type and must have these
// five fields; the caller adds the rest.
template <class Look>
Look Describe(const SectorObject& object) {
    Look look;
    look.arr_parts = ShipOf(object);
    look.object_level = object.object_level;
    look.object_name = object.object_name;
    look.need_food = FoodFor(object.object_level);
    look.rewards = SpoilsOf(object);
    return look;
}

const Script scObjectNpc("sc_object_npc.php", [](Captain& captain, const Asked& asked) {
    const SectorObject object = ObjectOf(captain, OBJ_npc, asked["id_object"].AsInt());
    auto look = Describe<ReqNPCOutput>(object);
    look.npc_type = object.npc_type;
    look.sub_type = object.sub_type;
    look.arr_itct = CraftOf(object);
    look.pvp_flag = object.pvp_flag;
    return look;
});

const Script scObjectMonster("sc_object_monster.php", [](Captain& captain, const Asked& asked) {
    const SectorObject object = ObjectOf(captain, OBJ_monster, asked["id_object"].AsInt());
    auto look = Describe<ReqMonsterOutput>(object);
    look.sub_type = object.sub_type;
    look.arr_itct = CraftOf(object);
    look.pvp_flag = object.pvp_flag;
    return look;
});

// Builds on Describe, which must have set the rewards before the bonus is written into them.
template <class Look>
Look Face(const Captain& captain, const SectorObject& object) {
    Look look = Describe<Look>(object);
    look.you_tier = object.tier;
    look.win_get_medal = MedalsToWin(captain, object);
    // The reply tells a change, not an amount: 12 medals to lose are sent as -12.
    look.lose_get_medal = -MedalsToLose(captain, object);
    look.is_medal_pvp = 1;
    // The bonus goes by the captain's own tier, while you_tier holds that of the object. Without a
    // tier above 0 no row is looked up and the bonus stays unset.
    if (const int tier = TierOf(captain); tier > 0) {
        look.rewards->add_bonus_food_num = Numbers().dicLUTRank.At(tier)->bonus_food;
        look.rewards->add_bonus_iron_num = Numbers().dicLUTRank.At(tier)->bonus_iron;
    }
    return look;
}

const Script scObjectPvp("sc_object_pvp.php", [](Captain& captain, const Asked& asked) {
    const SectorObject object = ObjectOf(captain, OBJ_player, asked["id_object"].AsInt());
    auto look = Face<ReqPvPOutput>(captain, object);
    look.arr_itct = Together(CraftOf(object));
    look.id_painting = object.id_painting;
    look.dt_shield = object.dt_shield;
    look.id_guild = TellGuildOf(captain, object.id_object, look);
    return look;
});

const Script scObjectPvpDummy("sc_object_pvp_dummy.php", [](Captain& captain, const Asked& asked) {
    const SectorObject object = ObjectOf(captain, OBJ_dummy, asked["id_object"].AsInt());
    auto look = Face<ReqPvPDummyOutput>(captain, object);
    look.arr_itct = CraftOf(object);
    return look;
});

const Script scObjectColony("sc_object_colony.php", [](Captain& captain, const Asked& asked) {
    return *Look(captain, ColonyBy(captain, asked["id_object"].AsInt()));
});

// Flying costs the more the further it is.
int FoodTo(const Captain& captain, int to) {
    // The clamp keeps the index inside the table: a level of 0 takes the first stage, and one
    // beyond the last stage takes the last.
    const int price = kStages[std::clamp(CentreLevel(captain), 1, kStageCount) - 1].price;
    // With a price of 1'000, a flight from sector 5 to 8 costs 1'000 * 0.03 * (1 + 3) + 100 = 220
    // food. Distance is the difference of the sectors' numbers.
    return to == captain.sector ? 0 : Rounded(price * 0.03 * (1 + std::abs(to - captain.sector)) + 100);
}

const Script scUniverse("sc_universe.php", [](Captain& captain, const Asked&) {
    ReqUniverseOutput reply;
    reply.id_cur_sector = captain.sector;
    // Places 1 to 3 are the legends, 4 and 5 the monster slayers.
    for (int place = 1; place <= 3; ++place) reply.legend_ship_sector.push_back(Rivals::Legend(place).sector);
    reply.monster_slayer_sector = {Rivals::Legend(4).sector, Rivals::Legend(5).sector};
    // Both lists may get no entry below. The mark is for that case, as an unmarked list counts as
    // left out.
    reply.arr_colony_sector.MarkSent();
    reply.arr_quest_ship.MarkSent();
    // Lists the captain's own sector too, at no cost. The flight itself asks FoodTo again, so the
    // price shown and the price paid come from one formula.
    for (int to = 1; to <= kOpenSectors; ++to)
        reply.arr_move_need_res.push_back(Make<SectorMoveRes>(SectorMoveRes{to, FoodTo(captain, to), 0, 0, 0}));
    for (const Colony& own : captain.colonies)
        if (own.mine) {
            const auto told = TellMine(captain, own);
            reply.arr_colony_sector.push_back(
                Make<UniverseColony>(UniverseColony{own.sector, std::to_string(own.level), told->colony_name}));
        }
    // The row is looked up only after Contains has found it; a hunt without a row shows no ship.
    if (captain.hunting && Numbers().dicLUTArrest.Contains(captain.hunt)) {
        const LUTArrest& hunted = *Numbers().dicLUTArrest.At(captain.hunt);
        reply.arr_quest_ship.push_back(
            Make<UniverseQuestShip>(UniverseQuestShip{hunted.id_lut_sector, hunted.str_name}));
    }
    if (const WorldQuestState quest = WorldQuestOf(captain); quest.open)
        reply.arr_wq_in_sector = Make<WQSector>(WQSector{quest.sector, quest.title});
    return reply;
});

// The flight on which the story guides her is free, wherever it begins.
const Script doSectorMove("do_sector_move.php", [](Captain& captain, const Asked& asked) {
    constexpr int kFirstFlightMission = 13;
    const int to = asked["id_sector"].AsInt();
    if (to < 1 || to > kOpenSectors) Refuse(106);
    if (to == captain.sector) Refuse(30, Why::SameSector);
    const Mission* guided = MissionOf(captain, kFirstFlightMission);
    // The request's wish alone is not enough: the captain must also hold the guiding mission and
    // not have completed it. MissionOf may find none, hence the test of the pointer.
    const bool free = asked["is_free_move"].AsInt() > 0 && guided && !guided->complete;
    // Must stand before the sector changes, because FoodTo measures from the present one and would
    // find a distance of 0 afterwards.
    if (!free) Pay(captain, {FoodTo(captain, to), 0, 0, 0}, asked["is_uranium_move"].AsInt() > 0);
    captain.sector = to;
    return Totals<SectorMoveOutput>(captain);
});

const Script scMyColony("sc_my_colony.php", [](Captain& captain, const Asked&) {
    ReqMyColonyOutput reply;
    reply.arr_my_colony.MarkSent();
    for (const Colony& own : captain.colonies)
        if (own.mine) reply.arr_my_colony.push_back(TellMine(captain, own));
    return reply;
});

// Returns the colony itself, not a copy, so that the callers' changes stay with the captain. A
// colony of somebody else is refused before anything changes.
Colony& OwnColonyOf(Captain& captain, const Asked& asked) {
    Colony& own = ColonyBy(captain, asked["id_colony"].AsInt());
    if (!own.mine) Refuse(96, Why::NotMyColony);
    return own;
}

const Script doColonyWithdraw("do_colony_withdraw.php", [](Captain& captain, const Asked& asked) {
    Colony& own = OwnColonyOf(captain, asked);
    own.mine = false;
    own.owner = 0;
    own.shieldEnd = 0;
    // The colony keeps its level, and its new guards follow from it.
    own.guards1 = NativeGuards(own.level);
    own.guards2 = own.guards3 = 0;
    return *Look(captain, own);
});

const Script doColonyItctChange("do_colony_itct_change.php", [](Captain& captain, const Asked& asked) {
    Colony& own = OwnColonyOf(captain, asked);
    for (const int type : kBuiltCraft) {
        // A positive number moves craft from the hangar to the colony, a negative one brings them
        // back. Type 1 is read from the field "itct_num_401".
        const int more = asked["itct_num_40" + std::to_string(type)].AsInt();
        int& there = own.Guards(type);
        int& here = CraftInHangar(captain, type);
        // With 10 in the hangar and 4 on guard, anything from -4 to 10 passes, so neither side
        // falls below zero.
        if (more > here || more < -there) Refuse(96, Why::NoCraft);
        here -= more;
        there += more;
    }
    ReqColonyItctOutput reply;
    reply.arr_colony_itct = TellMine(captain, own)->arr_colony_itct;
    return reply;
});

}  // namespace
