/*
 * Works out times for parts and construction from durations that count from the moment a record
 * arrived. GetTimeSet notes that moment and has to run before the other time methods mean
 * anything.
 */
#include "core/Records.h"

#include "core/Utills.h"

void Parts::GetTimeSet() { timeGetParts = Utills::GetTimeStamp(); }

int Parts::GetUTCSec() { return Utills::GetTimeStamp(); }

// Counts up, while Remaining counts down.
int64_t Parts::GetPdTime() const { return dt_pd + (Utills::GetTimeStamp() - timeGetParts); }

// With 90 seconds and a receipt at 1000, the clock at 1030 gives 60, and at 1100 gives 0 instead
// of -10.
static int64_t Remaining(int64_t seconds, int64_t receipt) {
    return std::max<int64_t>(0, seconds - (Utills::GetTimeStamp() - receipt));
}

int64_t Parts::GetBuildRemainTime() const { return Remaining(dt_upgrade_end, timeGetParts); }

int64_t Parts::GetSkillChargeRemainTime() const { return Remaining(dt_skill_charge_end, timeGetParts); }

bool Parts::IsCompleteCheck() const {
    // Strictly less: after exactly 90 of 90 seconds the remaining time is 0, but this turns true
    // only a second later.
    return is_complete == 1 || dt_upgrade_end < Utills::GetTimeStamp() - timeGetParts;
}

void Parts::SetTutorialParts(int kind, int atX, int atY, int turned) {
    kind_parts = kind;
    x = atX;
    y = atY;
    rotate = turned;
    level = 1;
}

void PdItct::GetTimeSet() { timeGetItct = Utills::GetTimeStamp(); }

int64_t PdItct::GetConstructRemainTime() const { return Remaining(dt_pd_end, timeGetItct); }

// A dt_pd_end of 0 stands for no construction.
bool PdItct::IsConstruct() const { return dt_pd_end != 0 && dt_pd_end >= Utills::GetTimeStamp() - timeGetItct; }

bool PdItct::IsConstructCompleteCheck() const {
    return dt_pd_end < Utills::GetTimeStamp() - timeGetItct && queue_index < 1;
}

// idx takes the id of the part, not of the item.
EquipBattleListItem::EquipBattleListItem(const MyItem& source) : idx(source.id_parts), bActive(true) {
    id_item = source.id_item;
    id_lut_item = source.id_lut_item;
    item_num = source.item_num;
    id_parts = source.id_parts;
    equip_order = source.equip_order;
    equip_value_1 = source.equip_value_1;
    equip_value_2 = source.equip_value_2;
    equip_value_3 = source.equip_value_3;
}

bool EquipBattleListItem::IsTimeFull() {
    if (timeTick < checkTimeValue) return false;
    // Starts again from 0, so time beyond the limit isn't carried over.
    timeTick = 0;
    return true;
}
