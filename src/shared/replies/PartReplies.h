// What comes of building, repairing and selling parts, and of producing interceptors.
#pragma once

#include "shared/replies/PlayerReplies.h"

// Declaring the class is enough for the Ref in BrokenParts.
class PartsController;

// The player's stocks after an action.
struct BaseOutputWithRes : DefaultMsg {
    // These are totals and not differences: they replace the known stocks and must not be added to
    // them.
    int64_t food_num = 0, iron_num = 0, core_num = 0, uranium_num = 0;
    FIELDS(food_num, iron_num, core_num, uranium_num)
};

struct ConstructOutput : BaseOutputWithRes {
    int id_parts = 0, kind_parts = 0, level = 0, durability = 0, x = 0, y = 0;
    int64_t dt_upgrade_end = 0, dt_destroy = 0, dt_pd_start = 0;
    FIELDS(id_parts, kind_parts, level, durability, x, y, dt_upgrade_end, dt_destroy, dt_pd_start)
};

// Like ConstructOutput without the stocks and the three times.
struct LegendPartsConstructOutput : DefaultMsg {
    int id_parts = 0, kind_parts = 0, level = 0, durability = 0, x = 0, y = 0;
    FIELDS(id_parts, kind_parts, level, durability, x, y)
};

struct BaseOutputWithPartsID : BaseOutputWithRes {
    int id_parts = 0;
    FIELDS(id_parts)
};

struct BaseOutputWithMyItem : BaseOutputWithRes {
    List<NewMyItem> arr_item;
    FIELDS(arr_item)
};

// A damaged part, waiting for its repair or under repair.
struct BrokenParts {
    int id_parts = 0, kind_parts = 0, level = 0, durability = 0;
    int64_t dt_repair_end = 0;  // seconds left on arrival, the end's Unix time from then on, 0: not under repair
    int queue = 0;              // place in the queue, 0: none
    // Ours
    int64_t timeGetParts = GetUTCSec();
    // From timeGetParts to here the members are kept on this side only and are absent from FIELDS,
    // so a reply leaves them at their initial values.
    Ref<PartsController> partscontroller;
    int need_food = 0, need_iron = 0, sec = 0;

    static int64_t GetUTCSec() { return Parts::GetUTCSec(); }
    // Despite its name it returns nothing: it sets the arrival time to now.
    void GetTimeSet() { timeGetParts = GetUTCSec(); }
    // Right only once dt_repair_end has been turned into Unix time; the seconds that arrive would
    // give a large negative number. With an end of 1'000'600 and a clock at 1'000'000 it gives
    // 600. It goes below zero after the end, as nothing clamps it.
    int64_t GetRepairRemainTime() const { return dt_repair_end - GetUTCSec(); }
    // Stays true after the end has passed, until dt_repair_end is set back to 0.
    bool IsRepiar() const { return dt_repair_end > 0; }
    // Also true for a part that is not under repair, since 0 lies before any current time. Ask
    // IsRepiar first to tell a finished repair from one that never began.
    bool IsRepairCompleteCheck() const { return dt_repair_end <= GetUTCSec(); }
    FIELDS(id_parts, kind_parts, level, durability, dt_repair_end, queue)
};

struct DoPartsRepairOutput : BaseOutputWithRes {
    List<Shared<BrokenParts>> arr_broken_parts;
    FIELDS(arr_broken_parts)
};

struct DoRepairFinishOutput : BaseOutputWithRes {
    int id_parts = 0;
    List<Shared<BrokenParts>> arr_broken_parts;
    FIELDS(id_parts, arr_broken_parts)
};

// The same list as in the two replies above, but without the stocks.
struct ReqSptRepairOutput : DefaultMsg {
    List<Shared<BrokenParts>> arr_broken_parts;
    FIELDS(arr_broken_parts)
};

// The story's texts are named here because StoryLists has no FIELDS. DoPartsUpgradeComeleteOutput
// below has the same fields and differs only in lacking the stocks.
struct DoPartsUpgradeFinishOutput : BaseOutputWithRes, StoryLists {
    int id_parts = 0, is_event_update = 0;
    FIELDS(id_parts, is_event_update, ret_event, ret_black_box, ret_quest_modal)
};

struct DoPartsUpgradeComeleteOutput : DefaultMsg, StoryLists {
    int id_parts = 0, is_event_update = 0;
    FIELDS(id_parts, is_event_update, ret_event, ret_black_box, ret_quest_modal)
};

struct DoItctFuncOutput : BaseOutputWithRes {
    List<Shared<PdItct>> arr_pd_itct;
    List<Shared<StrgItct>> arr_itct;
    FIELDS(arr_pd_itct, arr_itct)
};

struct ReqItctConstructOutput : DefaultMsg {
    List<Shared<PdItct>> arr_pd_itct, arr_pd_itct_queue;
    // A single record here, while DoItctFuncOutput and ReqItctStrgOutput have a list under the
    // same name.
    Shared<StrgItct> arr_itct;
    FIELDS(arr_pd_itct, arr_pd_itct_queue, arr_itct)
};

struct ReqItctStrgOutput : DefaultMsg {
    List<Shared<StrgItct>> arr_itct;
    FIELDS(arr_itct)
};

struct ReqSkillPartsOutput : DefaultMsg {
    int64_t dt_skill_charge_end = 0;
    FIELDS(dt_skill_charge_end)
};

// No script answers with it at present.
struct DoSkillChargeOutput : BaseOutputWithPartsID {
    int64_t dt_skill_charge_end = 0;
    FIELDS(dt_skill_charge_end)
};

struct SptUpgradeOutput : BaseOutputWithRes {
    int spt_level = 0;
    FIELDS(spt_level)
};

struct ReqPartsRedesignOutput : DefaultMsg {
    Text ret_parts_data;
    // Left out of FIELDS because the parts travel packed in ret_parts_data; until that text is
    // unpacked the list is empty.
    List<Shared<Parts>> arr_Parts;  // unpacked on receipt
    FIELDS(ret_parts_data)
};
