// Saved layouts of the ship, and what comes of making, mixing and fitting equipment.
#pragma once

#include "shared/replies/PartReplies.h"

struct FormationEquip {
    int id_item = 0, index_order = 0;
    FIELDS(id_item, index_order)
};

// The middle level of a saved layout: a FormationInfoNew holds the parts with their places, and
// each part holds its own equipment.
struct FormationParts {
    int id_parts = 0, x = 0, y = 0;
    List<Shared<FormationEquip>> arr_equips;
    FIELDS(id_parts, x, y, arr_equips)
};

// Known by index_formation, whereas the older FormationInfo goes by id_formation and belongs to an
// id_user.
struct FormationInfoNew {
    int index_formation = 0;
    List<Shared<FormationParts>> arr_parts;
    FIELDS(index_formation, arr_parts)
};

// The older form of a saved layout: one text for the whole ship.
struct FormationInfo {
    int id_user = 0, id_formation = 0;
    Text str_formation, str_name;
    FIELDS(id_user, id_formation, str_formation, str_name)
};

struct ReqFormationNewOutput : DefaultMsg {
    List<Shared<FormationInfoNew>> arr_formation;
    FIELDS(arr_formation)
};

struct DoFormationAddNewOutput : BaseOutputWithRes {
    int max_index = 0;
    FIELDS(max_index)
};

// Has no fields of its own, so the saved layout does not come back with the answer.
struct DoSaveFormationOutput : DefaultMsg {};

struct DoApplyFormationOutput : DefaultMsg {
    int id_formation = 0;
    FIELDS(id_formation)
};

// What one slot is making.
struct CreateEquip {
    int id_item = 0;
    // The count starts on arrival, but nothing here notes when that was, unlike timeGetParts in
    // BrokenParts. Whoever shows a countdown has to keep that time.
    int64_t dt_create_end = 0;  // seconds left, 0: ready
    int create_time_min = 0;
    FIELDS(id_item, dt_create_end, create_time_min)
};

struct ReqEquipCreateOutput : DefaultMsg {
    List<Shared<CreateEquip>> arr_equip_create;
    int create_slot_num = 0;
    FIELDS(arr_equip_create, create_slot_num)
};

// Brings the slots and the stocks, but not create_slot_num, which ReqEquipCreateOutput does tell.
struct DoEquipCreateOutput : BaseOutputWithRes {
    List<Shared<CreateEquip>> arr_equip_create;
    FIELDS(arr_equip_create)
};

// Same three fields as DoEquipCreateFinishOutput, but no stocks. Code that reads the stocks can
// take only the other one.
struct DoEquipCreateCompleteOutput : DefaultMsg {
    Shared<MyItem> arr_equip;
    int create_slot_num = 0, id_item_create = 0;
    FIELDS(arr_equip, create_slot_num, id_item_create)
};

struct DoEquipCreateFinishOutput : BaseOutputWithRes {
    Shared<MyItem> arr_equip;
    int create_slot_num = 0, id_item_create = 0;
    FIELDS(arr_equip, create_slot_num, id_item_create)
};

struct DoEquipMixOutput : DefaultMsg {
    Shared<MyItem> arr_equip;
    int id_item_mix = 0;
    FIELDS(arr_equip, id_item_mix)
};

// The result is a NewMyItem here and a MyItem in DoEquipMixOutput, so the two need separate
// handling although the field names agree.
struct DoBpMixOutput : DefaultMsg {
    Shared<NewMyItem> arr_equip;
    int id_item_mix = 0;
    FIELDS(arr_equip, id_item_mix)
};

// Neither this reply nor the next one names the part or the item concerned; the caller has to
// remember what it asked for.
struct DoEquipAddPartsOutput : DefaultMsg {};
struct DoEquipRemovePartsOutput : DefaultMsg {};

struct DoEquipSlotAddOutput : BaseOutputWithRes {
    List<Shared<CreateEquip>> arr_equip_create;
    FIELDS(arr_equip_create)
};

// Easily confused with DoEquipSlotAddOutput above; only this one also tells create_slot_num.
struct DoAddEquipSlotOutput : BaseOutputWithRes {
    List<Shared<CreateEquip>> arr_equip_create;
    int create_slot_num = 0;
    FIELDS(arr_equip_create, create_slot_num)
};

struct DoEquipTutoOutput : DefaultMsg {
    Shared<MyItem> arr_equip;
    FIELDS(arr_equip)
};
