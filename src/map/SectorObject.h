// One object of the sector map.
#pragma once

#include <string>

struct SectorObject {
    int object_type = 0;
    int id_object = 0, id_sector_object = 0;
    int pvp_flag = 0;
    std::string object_name;
};
