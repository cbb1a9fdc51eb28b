// Saved layouts of the ship, and equipment: made, mixed, put on and taken off.
#pragma once

#include "net/Requests.h"

struct DoApplyFormationOutput;
struct DoBpMixOutput;
struct DoEquipAddPartsOutput;
struct DoEquipCreateCompleteOutput;
struct DoEquipCreateFinishOutput;
struct DoEquipCreateOutput;
struct DoEquipMixOutput;
struct DoEquipRemovePartsOutput;
struct DoEquipSlotAddOutput;
struct DoEquipTutoOutput;
struct DoFormationAddNewOutput;
struct DoSaveFormationOutput;
struct FormationInfoNew;
struct ReqEquipCreateOutput;
struct ReqFormationNewOutput;

class FormationRequests : protected Requests {
public:
    // Layouts
    void ReqFormationNew(Reply<ReqFormationNewOutput> done, Refused refused = {});
    void DoFormationAddNew(Reply<DoFormationAddNewOutput> done, Refused refused = {});
    void DoFormationSaveNew(FormationInfoNew& arr_formation, Reply<DoSaveFormationOutput> done, Refused refused = {});
    // The new layout counts at once, for all requests that follow, and no longer when the server refuses it.
    void DoFormationApplyNew(int index_formation, Reply<DoApplyFormationOutput> done, Refused refused = {});

    // Equipment in the making, and mixed
    void ReqEquipCreate(Reply<ReqEquipCreateOutput> done, Refused refused = {});
    void DoEquipCreate(int food_num, int iron_num, int id_lut_item, Reply<DoEquipCreateOutput> done,
                       Refused refused = {});
    void DoEquipCreateComplete(int id_item, Reply<DoEquipCreateCompleteOutput> done, Refused refused = {});
    void DoEquipCreateFinish(int id_item, Reply<DoEquipCreateFinishOutput> done, Refused refused = {});  // for uranium
    void DoEquipMix(int id_item_1, int id_item_2, Reply<DoEquipMixOutput> done, Refused refused = {});
    void DoBpMix(int id_lut_item_1, int id_lut_item_2, Reply<DoBpMixOutput> done, Refused refused = {});
    void DoEquipTuto(Reply<DoEquipTutoOutput> done, Refused refused = {});  // a present for those who learn about it

    // Equipment on the parts of the present layout; slots count from 1
    void DoEquipAddParts(int id_item, int id_parts, int equip_order, Reply<DoEquipAddPartsOutput> done,
                         Refused refused = {});
    void DoEquipChangeParts(int id_item, int id_parts, int equip_order, Reply<DoEquipAddPartsOutput> done,
                            Refused refused = {});
    void DoEquipRemoveParts(int id_parts, int id_item, Reply<DoEquipRemovePartsOutput> done, Refused refused = {});
    void DoEquipAllRemoveParts(int id_parts, Reply<DoEquipRemovePartsOutput> done, Refused refused = {});

    // Nothing calls these at present.
    void DoEquipSlotAdd(Reply<DoEquipSlotAddOutput> done, Refused refused = {});
};
