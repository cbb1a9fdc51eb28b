/*
 * Turns a noted set-up into text, with a "name = value" line for each field it shows. The two
 * build flags are strings here and appear just as they were noted, while UserData::Text makes
 * "True" or "False" out of booleans.
 */
#include "dormant/QuestData.h"

#include "engine/basics/Format.h"

template struct Registered<QuestDataList>;

std::string QuestData::ToString() const {
    return Concat("[UserData]\nid = ", id, "\ncorelv = ", corelv, "\nfood = ", food, "\niron = ", iron,
                  "\ncore = ", core, "\nuranium = ", uranium, "\nbuilding_ship_lv = ", building_ship_lv,
                  "\nrepair_ship_lv = ", repair_ship_lv, "\ncostume_skin = ", costume_skin,
                  "\ncaptain_id = ", captain_id, "\nitctpart_build_yn = ", itctpart_build_yn,
                  "\nhangar_build_yn = ", hangar_build_yn, "\n");
}
