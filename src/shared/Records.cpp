/*
 * Grades equipment, tells item types apart, and turns the server's relative times into live
 * countdowns. A record's times hold only together with its receipt stamp: each question subtracts
 * the time since that stamp, and the stored seconds stay as they came. Replacing a time without
 * stamping the record anew, or the reverse, shifts its countdown. Grades are worked out on first
 * demand and kept in the item.
 */
#include "shared/Records.h"

#include "engine/basics/Clock.h"
#include "shared/EquipKinds.h"
#include "shared/tables/StaticTables.h"

int MyItem::GetEquipGrade(const StaticTables& tables, bool refresh) {
    if (refresh) grade = -1;
    // Any grade from 0 up counts as known and spares the table lookup. Without a row the item
    // stays at -1.
    if (grade >= 0) return grade;
    const Shared<LUTEquip>* row = tables.dicLUTEquip.Find(id_lut_item);
    return row ? GetEquipGrade(**row) : grade;
}

int MyItem::GetEquipGrade(const LUTEquip& row) {
    // Comes before the check of the kept grade, so for these items this overload overrides a grade
    // already set.
    if (std::ranges::count(kOfBestGradeAlone, id_lut_item) > 0) return grade = kBestGrade;
    if (grade >= 0) return grade;
    const std::pair<int, int> bands[] = {{row.value_1_1, row.value_1_2},
                                         {row.value_1_3, row.value_1_4},
                                         {row.value_1_5, row.value_1_6},
                                         {row.value_1_7, row.value_1_8}};
    const auto within = [&](int from, int to) { return from <= equip_value_1 && equip_value_1 <= to; };
    // Ends are inclusive and lower grades are tried first, so a value on a shared edge gets the
    // lower grade. A band written 20 to 10 can't match 15 here, since 20 <= 15 fails; the second
    // loop swaps the ends.
    for (int i = 0; i < kBestGrade; ++i)
        if (within(bands[i].first, bands[i].second)) return grade = i + 1;
    // Where less is better, bands are written from high to low.
    for (int i = 0; i < kBestGrade; ++i)
        if (within(bands[i].second, bands[i].first)) return grade = i + 1;
    return grade;
}

bool MyItem::IsBluePrint(const StaticTables& tables) const {
    const Shared<LUTItem> row = tables.GetLUTItem(id_lut_item);
    return row && row->is_bp == 1;
}

bool MyItem::IsEquip(const StaticTables& tables) const {
    const Shared<LUTItem> row = tables.GetLUTItem(id_lut_item);
    return row && EItemType{row->item_type} == EItemType::equipment;
}

void Parts::GetTimeSet() { timeGetParts = Clock::Unix(); }

int64_t Parts::GetUTCSec() { return Clock::Unix(); }

int64_t Parts::GetPdTime() const { return dt_pd + (Clock::Unix() - timeGetParts); }

// With 600 seconds left on receipt, 250 seconds later this gives 350; once the time is up it stays
// at 0.
static int64_t Remaining(int64_t seconds, int64_t receipt) {
    return std::max<int64_t>(0, seconds - (Clock::Unix() - receipt));
}

int64_t Parts::GetBuildRemainTime() const { return Remaining(dt_upgrade_end, timeGetParts); }

int64_t Parts::GetSkillChargeRemainTime() const { return Remaining(dt_skill_charge_end, timeGetParts); }

// The comparison is strict: with 10 seconds left on receipt, the remaining time reaches 0 at
// second 10, but this turns true at second 11 unless the server has already set the flag.
bool Parts::IsCompleteCheck() const { return is_complete == 1 || dt_upgrade_end < Clock::Unix() - timeGetParts; }

void Parts::SetTutorialParts(int kind, int atX, int atY, int turned) {
    kind_parts = kind;
    x = atX;
    y = atY;
    rotate = turned;
    level = 1;
}

void PdItct::GetTimeSet() { timeGetItct = Clock::Unix(); }

int64_t PdItct::GetConstructRemainTime() const { return Remaining(dt_pd_end, timeGetItct); }

bool PdItct::IsConstruct() const { return dt_pd_end != 0 && dt_pd_end >= Clock::Unix() - timeGetItct; }

// An entry with a queue_index of 1 or more is still waiting, so it doesn't count as complete
// however much time has passed.
bool PdItct::IsConstructCompleteCheck() const { return dt_pd_end < Clock::Unix() - timeGetItct && queue_index < 1; }

// The grade isn't copied and starts at -1. checkTimeValue starts at 0, so IsTimeFull is true at
// once until SetCheckTime gives a period.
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
    // Starts from zero and drops any overshoot: a period of 1 second reached at 1.3 leaves 0, not
    // 0.3. timeEnd runs on.
    timeTick = 0;
    return true;
}
