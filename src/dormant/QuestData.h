// Set-ups of a player, as testers note them down in a layout.
#pragma once

#include "engine/objects/Component.h"

struct QuestData {
    int id = 0, corelv = 0;
    int food = 0, iron = 0, core = 0, uranium = 0;
    int building_ship_lv = 0, repair_ship_lv = 0, costume_skin = 0, captain_id = 0;
    std::string itctpart_build_yn, hangar_build_yn, background_prefabs;

    std::string ToString() const;  // a line for each field but the background
    FIELDS(id, corelv, food, iron, core, uranium, building_ship_lv, repair_ship_lv, costume_skin, captain_id,
           itctpart_build_yn, hangar_build_yn, background_prefabs)
};

class QuestDataList : public Component {
public:
    List<QuestData> list;
    int ablelv = 1;
    FIELDS(list, ablelv)
};
