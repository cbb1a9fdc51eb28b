// One object of the sector map.
#pragma once

#include "engine/basics/Clock.h"
#include "engine/basics/Fields.h"
#include "shared/ObjectKinds.h"

struct SectorObject {
    int id_sector_object = 0;  // its key within the sector
    int id_lut_sector = 0;
    int object_type = 0;  // EKindObject
    int id_object = 0;
    int64_t dt_show = 0, dt_gone = 0;
    int first_x = 0, first_y = 0, speed = 0, angle = 0;  // the map chooses them anew on receipt
    int object_level = 0;
    Text object_name;
    int npc_type = 0, sub_type = 0;
    int64_t dt_shield = 0;
    int id_have_user = 0;
    Text have_user_name;
    int pvp_flag = 0, slayer_flag = 0, id_painting = 0, is_influencer = 0;
    int guild_emblem = 0, emblem_color = 0, tier = 0, rank = 0;

    void GetTimeSet() { dt_show = Clock::Unix(); }
    // The time by which all objects drift: seconds since the game started.
    static float GetShowTime() { return Clock::Now(); }
    std::string GetGoneRemainTimeStr() const { return ""; }  // No object tells when it leaves.
    FIELDS(id_sector_object, id_lut_sector, object_type, id_object, dt_show, dt_gone, first_x, first_y, speed, angle,
           object_level, object_name, npc_type, sub_type, dt_shield, id_have_user, have_user_name, pvp_flag,
           slayer_flag, id_painting, is_influencer, guild_emblem, emblem_color, tier, rank)
};
