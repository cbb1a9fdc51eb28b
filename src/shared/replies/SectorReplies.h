// The objects of a sector, the universe, and the player's colonies.
#pragma once

#include "shared/replies/BattleReplies.h"
#include "shared/replies/PartReplies.h"

// Carries the game's replies about sectors, the universe map and the player's colonies as plain
// records. Smaller records hang in the replies through Shared pointers or lists of them, and each
// FIELDS list names the members that belong to the exchanged data. A member kept out of that list,
// such as the colony's timeGetObject, is local state. The only behaviour is the colony's shield
// countdown, which works from the received span and that local stamp.
struct ReqSectorNewOutput : DefaultMsg {
    List<Shared<SectorObject>> arr_user, arr_npc, arr_mob, arr_death, arr_quest, arr_colony, arr_event;
    FIELDS(arr_user, arr_npc, arr_mob, arr_death, arr_quest, arr_colony, arr_event)
};

struct SectorMoveRes {
    int to_sector = 0, need_food_num = 0, need_iron_num = 0, need_core_num = 0, need_uranium_num = 0;
    FIELDS(to_sector, need_food_num, need_iron_num, need_core_num, need_uranium_num)
};

struct UniverseColony {
    int id_sector = 0;
    Text level, str_name;
    FIELDS(id_sector, level, str_name)
};

struct UniverseQuestShip {
    int id_sector = 0;
    Text str_name;
    FIELDS(id_sector, str_name)
};

struct WQSector {
    int id_sector = 0;
    Text wq_name;
    FIELDS(id_sector, wq_name)
};

struct ReqUniverseOutput : DefaultMsg {
    int id_cur_sector = 0;
    List<int> legend_ship_sector, monster_slayer_sector;
    List<Shared<UniverseColony>> arr_colony_sector;
    List<Shared<SectorMoveRes>> arr_move_need_res;
    List<Shared<UniverseQuestShip>> arr_quest_ship;
    // One pointer despite the arr_ prefix. It starts empty, so test it before reading.
    Shared<WQSector> arr_wq_in_sector;
    FIELDS(id_cur_sector, legend_ship_sector, monster_slayer_sector, arr_colony_sector, arr_move_need_res,
           arr_quest_ship, arr_wq_in_sector)
};

// Adds nothing of its own; whatever the answer holds sits in the base.
struct SectorMoveOutput : BaseOutputWithRes {};

// The interceptors that guard a colony.
struct ColonyItct {
    int id_itct = 0, id_colony = 0;
    int itct_num_401 = 0, itct_level_401 = 0, itct_num_402 = 0, itct_level_402 = 0, itct_num_403 = 0,
        itct_level_403 = 0;
    FIELDS(id_itct, id_colony, itct_num_401, itct_level_401, itct_num_402, itct_level_402, itct_num_403, itct_level_403)
};

struct MyColony {
    int id_colony = 0;
    Text colony_name;
    int colony_type = 0;  // 1 food, 2 iron, 3 uranium
    int colony_level = 0, pd_sec = 0, pd_num = 0, strg_num = 0;
    int64_t dt_pd_end = 0, dt_shield = 0;
    List<Shared<Parts>> arr_parts;
    Shared<ColonyItct> arr_colony_itct;
    int id_sector = 0;
    int64_t timeGetObject = GetUTCSec();  // ours

    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    // Call this when dt_shield has just been filled in. Calling it later without a new dt_shield
    // gives the shield back the seconds that had already run off.
    void GetTimeSet() { timeGetObject = GetUTCSec(); }
    // dt_shield is a span that counted from timeGetObject, not a clock time. With 600 and 45
    // seconds since the stamp the result is 555. It is not held at zero: after 700 seconds it is
    // -100, so zero and below both mean that the shield is over.
    int64_t GetShieldTime() const { return dt_shield - (GetUTCSec() - timeGetObject); }
    FIELDS(id_colony, colony_name, colony_type, colony_level, pd_sec, pd_num, strg_num, dt_pd_end, dt_shield, arr_parts,
           arr_colony_itct, id_sector)
};

struct ReqMyColonyOutput : DefaultMsg {
    List<Shared<MyColony>> arr_my_colony;
    FIELDS(arr_my_colony)
};

struct ReqColonyItctOutput : DefaultMsg {
    Shared<ColonyItct> arr_colony_itct;
    FIELDS(arr_colony_itct)
};

// No script answers with these two at present.
struct ReqSectorOutput : DefaultMsg {
    int next_sector_object = 0;
    int64_t dt_min_delay = 0;
    List<Shared<SectorObject>> arr_sector_object;
    FIELDS(next_sector_object, dt_min_delay, arr_sector_object)
};

struct ReqSectorOneObjectOutput : DefaultMsg {
    int next_sector_object = 0;
    int64_t dt_min_delay = 0;
    Shared<SectorObject> sector_object;
    FIELDS(next_sector_object, dt_min_delay, sector_object)
};
