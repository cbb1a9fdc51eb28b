// The designs of the ship editor as they travel to and from its scripts.
#pragma once

#include <array>

#include "shared/PartKinds.h"
#include "shared/Records.h"

// The server gives new designs ids from here on. Those below are the ships that it had before.
inline constexpr int kFirstNewDesignId = 1480;
// The values of `id_wanted` that the editor lists as wanted ships, and as other ships.
inline constexpr KindRange kListedWantedIds{20'001, 29'999}, kListedOtherIds{1, 199};

// A design in a list.
struct EtObject {
    int id_ai_user = 0;
    Text name;
    int level = 0, npc_type = 0, npc_sub_type = 0, id_wanted = 0;
    FIELDS(id_ai_user, name, level, npc_type, npc_sub_type, id_wanted)
};

struct EtColony {
    int id_editor_colony = 0;
    Text name;
    int colony_type = 0, colony_level = 0;
    FIELDS(id_editor_colony, name, colony_type, colony_level)
};

struct EtParts {
    static constexpr int kSlots = 3;
    struct Equip {
        int id_lut_item = 0;  // 0: the slot is empty
        std::array<int, 3> values{};
    };

    int kind_parts = 0, level = 0, x = 0, y = 0, is_flip = 0, rotate = 0;
    int id_lut_equip_1 = 0, equip_1_value_1 = 0, equip_1_value_2 = 0, equip_1_value_3 = 0;
    int id_lut_equip_2 = 0, equip_2_value_1 = 0, equip_2_value_2 = 0, equip_2_value_3 = 0;
    int id_lut_equip_3 = 0, equip_3_value_1 = 0, equip_3_value_2 = 0, equip_3_value_3 = 0;

    Equip GetEquip(int slot) const;  // Slots count from 0.
    void SetEquip(int slot, const Equip& equip);
    FIELDS(kind_parts, level, x, y, is_flip, rotate, id_lut_equip_1, equip_1_value_1, equip_1_value_2, equip_1_value_3,
           id_lut_equip_2, equip_2_value_1, equip_2_value_2, equip_2_value_3, id_lut_equip_3, equip_3_value_1,
           equip_3_value_2, equip_3_value_3)
};

// An upload names each field of a part by one of these keys, followed by the part's index.
struct EtPartsKey {
    const char* key;
    int EtParts::*field;
};
extern const std::array<EtPartsKey, 18> kEtPartsKeys;
inline constexpr size_t kEtPartsKeysBeforeEquipment = 6;

// A group of interceptors.
struct EtItct {
    int itct_type = 0, itct_level = 0, itct_num = 0;
    FIELDS(itct_type, itct_level, itct_num)
};

struct EtAppearSector {
    int id_sector = 0;
    FIELDS(id_sector)
};

struct ReqEtNpcListOutput : DefaultMsg {
    List<EtObject> arr_npc;  // also event ships
    FIELDS(arr_npc)
};
struct ReqEtMonsterListOutput : DefaultMsg {
    List<EtObject> arr_monster;
    FIELDS(arr_monster)
};
struct ReqEtDummyUserListOutput : DefaultMsg {
    List<EtObject> arr_dummy_user;
    FIELDS(arr_dummy_user)
};
struct ReqEtColonyListOutput : DefaultMsg {
    List<EtColony> arr_colony;
    FIELDS(arr_colony)
};
struct ReqEtWantedListOutput : DefaultMsg {
    List<EtObject> arr_wanted;
    FIELDS(arr_wanted)
};

// One design. Its name, level and types stand only in its list.
struct ReqEtColonyOutput : DefaultMsg {
    List<EtParts> arr_parts;
    FIELDS(arr_parts)
};
struct ReqEtDummyUserOutput : DefaultMsg {
    int is_show_sector = 0;
    List<EtParts> arr_parts;
    List<EtItct> arr_itct;
    int id_painting = 0;
    FIELDS(is_show_sector, arr_parts, arr_itct, id_painting)
};
struct ReqEtNpcOutput : ReqEtDummyUserOutput {
    List<EtAppearSector> arr_appear_sector;
    FIELDS(arr_appear_sector)
};
using ReqEtMonsterOutput = ReqEtNpcOutput;
