// Who flies in a sector: the shares of the eight crews and of the monsters, in percent.
#pragma once

#include "engine/basics/Fields.h"

struct SectorCrewPercent {
    int id_lut_sector = 0;
    int npc_per_1 = 0, npc_per_2 = 0, npc_per_3 = 0, npc_per_4 = 0, npc_per_5 = 0, npc_per_6 = 0, npc_per_7 = 0,
        npc_per_8 = 0;
    int monster_per = 0;
    std::string desc;
    FIELDS(id_lut_sector, npc_per_1, npc_per_2, npc_per_3, npc_per_4, npc_per_5, npc_per_6, npc_per_7, npc_per_8,
           monster_per, desc)
};
