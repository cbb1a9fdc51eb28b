/*
 * Answers lookups in the dictionaries of StaticTables and merges what several tables say about one
 * kind of part. The getters for a single table build a key and pass it to Row, which gives back
 * the stored value or an empty one. GetGeneralParts instead fills a new record: first from the
 * kind's own row, then from the first family dictionary that has the kind at that level. Nothing
 * here changes a dictionary, but the single-row getters hand out the stored rows themselves, so a
 * change made through one is seen by everyone who holds that row.
 */
#include "shared/tables/StaticTables.h"

namespace {

// Find gives a pointer to the stored value, or null on a miss. A miss returns a value-initialised
// object of the map's value type: an empty Shared for the record tables, 0 for the table of
// limits. The reference and const must be stripped first, because decltype(*found) is a const
// reference.
template <class Map, class Key>
auto Row(const Map& rows, const Key& key) {
    const auto* found = rows.Find(key);
    return found ? *found : std::remove_cvref_t<decltype(*found)>{};
}

// Takes the row of any family, as long as it has these fields under the same names.
void CopyUpgrade(GeneralLUTParts& into, const auto& row) {
    into.kind_parts = row.kind_parts;
    into.level = row.level;
    into.hp = row.hp;
    // The family's name is only a fallback. It is used when the kind's own row left neither an id
    // nor a name, so that row has to be copied before this runs.
    if (into.id_lut_parts == 0 && into.name.empty()) into.name = row.name;
    into.upgrade_sec = row.upgrade_sec;
    into.upgrade_food = row.upgrade_food;
    into.upgrade_iron = row.upgrade_iron;
    into.upgrade_core = row.upgrade_core;
    into.upgrade_uranium = row.upgrade_uranium;
    into.upgrade_bp_set = row.upgrade_bp_set;
    into.cc_level_limit = row.cc_level_limit;
}

void Copy(GeneralLUTParts& into, const LUTItctStudyParts& row) {
    into.id_lut_itct_study_parts = row.id_lut_itct_study_parts;
    into.itct_food = row.itct_food;
    into.itct_iron = row.itct_iron;
    into.itct_core = row.itct_core;
    into.itct_uranium = row.itct_uranium;
    into.itct_pd_type = row.itct_pd_type;
    into.itct_pd_sec = row.itct_pd_sec;
}

void Copy(GeneralLUTParts& into, const LUTItctStrgParts& row) {
    into.id_lut_itct_strg_parts = row.id_lut_itct_strg_parts;
    into.max_population_itct = row.max_population_itct;
}

void Copy(GeneralLUTParts& into, const LUTItctPdParts& row) {
    into.id_lut_itct_pd_parts = row.id_lut_itct_pd_parts;
    into.itct_pd_acc = row.itct_pd_acc;
    into.itct_pd_num = row.itct_pd_num;
}

// missile_kind and missile_level are also written from attack rows. The two never compete, since
// GetGeneralParts stops at the first family that matches.
void Copy(GeneralLUTParts& into, const LUTSkillParts& row) {
    into.id_lut_skill_parts = row.id_lut_skill_parts;
    into.delay_time = row.delay_time;
    into.skill_value_1 = row.skill_value_1;
    into.skill_value_2 = row.skill_value_2;
    into.skill_value_3 = row.skill_value_3;
    into.missile_kind = row.missile_kind;
    into.missile_level = row.missile_level;
    into.skill_charge_time = row.skill_charge_time;
    into.skill_charge_food = row.skill_charge_food;
    into.skill_charge_iron = row.skill_charge_iron;
    into.skill_charge_num = row.skill_charge_num;
}

void Copy(GeneralLUTParts& into, const LUTAtkParts& row) {
    into.id_lut_atk_parts = row.id_lut_atk_parts;
    into.atk_speed = row.atk_speed;
    into.atk_target = row.atk_target;
    into.atk_first_target = row.atk_first_target;
    into.missile_kind = row.missile_kind;
    into.missile_level = row.missile_level;
    into.missile_num = row.missile_num;
    into.shield_range = row.shield_range;
    into.shield_point = row.shield_point;
    into.shield_speed = row.shield_speed;
    into.shield_keep_sec = row.shield_keep_sec;
}

void Copy(GeneralLUTParts& into, const LUTPdParts& row) {
    into.id_lut_pd_parts = row.id_lut_pd_parts;
    into.pd_sec = row.pd_sec;
    into.pd_num = row.pd_num;
    into.pd_type = row.pd_type;
}

void Copy(GeneralLUTParts& into, const LUTCCParts& row) {
    into.id_lut_cc_parts = row.id_lut_cc_parts;
    into.max_population_parts = row.max_population_parts;
    into.max_food_num = row.max_food_num;
    into.max_iron_num = row.max_iron_num;
}

void Copy(GeneralLUTParts& into, const LUTGuildParts& row) {
    into.id_lut_atk_parts = row.id_lut_guild_parts;
    into.parts_point = row.parts_point;
}

// Copies the row of one family when the kind has one there at this level.
bool CopyFamily(GeneralLUTParts& into, const auto& rows, const Tuple<int, int>& kindAndLevel) {
    // Find points at a Shared, hence the double dereference below. On a miss the record is left
    // untouched, so the next family can be tried on it.
    const auto* row = rows.Find(kindAndLevel);
    if (!row) return false;
    CopyUpgrade(into, **row);
    Copy(into, **row);
    return true;
}

}  // namespace

// For the monsters' ornaments several levels can return the very same row, so tuning it at one
// level tunes it at the others.
Shared<LUTAtkParts> StaticTables::GetLUTAtkParts(int kind_parts, int level) const {
    return Row(dicLUTAtkParts, Tuple{kind_parts, level});
}
Shared<LUTSkillParts> StaticTables::GetLUTSkillParts(int kind_parts, int level) const {
    return Row(dicLUTSkillParts, Tuple{kind_parts, level});
}
Shared<LUTPdParts> StaticTables::GetLUTPdParts(int kind_parts, int level) const {
    return Row(dicLUTPdParts, Tuple{kind_parts, level});
}
Shared<LUTItctStudyParts> StaticTables::GetLUTItctStudyParts(int kind_parts, int level) const {
    return Row(dicLUTItctStudyParts, Tuple{kind_parts, level});
}
Shared<LUTItctPdParts> StaticTables::GetLUTItctPdParts(int kind_parts, int level) const {
    return Row(dicLUTItctPdParts, Tuple{kind_parts, level});
}
Shared<LUTItctStrgParts> StaticTables::GetLUTItctStrgParts(int kind_parts, int level) const {
    return Row(dicLUTItctStrgParts, Tuple{kind_parts, level});
}
Shared<LUTCCParts> StaticTables::GetLUTCCParts(int kind_parts, int level) const {
    return Row(dicLUTCCParts, Tuple{kind_parts, level});
}
Shared<LUTGuildParts> StaticTables::GetLUTGuildParts(int kind_parts, int level) const {
    return Row(dicLUTGuildParts, Tuple{kind_parts, level});
}
Shared<LUTMissile> StaticTables::GetLUTMissile(int kind_missile, int level) const {
    return Row(dicLUTMissile, Tuple{kind_missile, level});
}
Shared<LUTItct> StaticTables::GetLUTItct(int kind_itct, int level) const {
    return Row(dicLUTItct, Tuple{kind_itct, level});
}
Shared<LUTParts> StaticTables::GetLUTParts(int kind_parts) const { return Row(dicLUTParts, kind_parts); }
Shared<LUTSPT> StaticTables::GetLUTSPT(int level) const { return Row(dicLUTSPT, level); }
Shared<LUTItem> StaticTables::GetLUTItem(int id) const { return Row(dicLUTItem, id); }
Shared<LUTBpSet> StaticTables::GetLUTBpSet(int id) const { return Row(dicLUTBpSet, id); }
Shared<LUTResShop> StaticTables::GetLUTResShop(int id) const { return Row(dicLUTResShop, id); }

int StaticTables::GetLutPartsNumLimit(int kind_parts, int level) const {
    // The key is turned round here: this table stores the level first. Kind 1115 at level 3 is
    // looked up as (3, 1115). Both halves are ints, so the compiler won't notice a swap.
    return Row(dicLUTPartsNumLimit, Tuple{level, kind_parts});
}

Shared<GeneralLUTParts> StaticTables::GetGeneralParts(int kind_parts, int level) const {
    auto parts = Make<GeneralLUTParts>();
    // A kind without a row of its own is no failure: these fields keep their defaults, and the
    // family's row may still supply the name.
    if (const auto kind = GetLUTParts(kind_parts)) {
        parts->id_lut_parts = kind->id_lut_parts;
        parts->name = kind->name;
        parts->desc = kind->desc;
        parts->population_parts = kind->population_parts;
        parts->grade = kind->grade;
    }
    const Tuple key{kind_parts, level};
    // The || stops at the first family that has the key, so this order decides which one counts if
    // a kind and level stand in more than one.
    const bool known = CopyFamily(*parts, dicLUTItctStudyParts, key) || CopyFamily(*parts, dicLUTItctStrgParts, key) ||
                       CopyFamily(*parts, dicLUTItctPdParts, key) || CopyFamily(*parts, dicLUTSkillParts, key) ||
                       CopyFamily(*parts, dicLUTAtkParts, key) || CopyFamily(*parts, dicLUTPdParts, key) ||
                       CopyFamily(*parts, dicLUTCCParts, key) || CopyFamily(*parts, dicLUTGuildParts, key);
    // Without a family row the record is dropped, even if the kind's own row was found.
    return known ? parts : nullptr;
}
