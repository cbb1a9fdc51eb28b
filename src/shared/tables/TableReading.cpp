// From the text of a table to its dictionary.
#include "engine/basics/Log.h"
#include "engine/basics/Split.h"
#include "shared/Limits.h"
#include "shared/PartKinds.h"
#include "shared/parts/MissileTable.h"
#include "shared/tables/StaticTables.h"
#include "shared/tables/TableRows.h"

namespace {

// clang-format off
constexpr std::array<const char*, StaticTables::kTableCount> kTableNames = {
    "atk_parts", "cc_parts", "itct_pd_parts", "itct_strg_parts", "itct_study_parts", "itct", "missile", "parts",
    "pd_parts", "skill_parts", "spt", "item", "bp_set", "res_shop", "quest", "event", "black_box", "rumor", "dialog",
    "parts_num_limit", "modal", "black_box_goal", "item_mix", "arrest", "arrest_acc_rwd", "rank", "rank_rwd", "equip",
    "attend_newbie", "attend_monthly", "levelup", "stay", "ad", "guild_parts"};
// clang-format on

std::array<std::string, StaticTables::kTableCount> NameEach(const std::function<std::string(int)>& name) {
    // Runs while the program's static objects are set up, to fill url_db_lut and PATH_LUT below.
    // Static initialisers in other source files can't count on those arrays being filled yet.
    std::array<std::string, StaticTables::kTableCount> names;
    for (int i = 0; i < StaticTables::kTableCount; ++i) names[i] = name(i);
    return names;
}

// What a table's rows need before their fields are read, and after. `count` is the number of fields the text had; false
// says that there may not be so many.
template <class Row>
void Prepare(Row& row) {
    // -1 marks a field that the text may leave unset. It must be put in before the reading, so
    // that Complete can afterwards tell such a field from one that was given as 0.
    if constexpr (std::is_same_v<Row, LUTMissile>) {
        row.tick_time = -1;
        row.type = -1;
    }
}

// The branches are chosen at compile time by row type, so each may use fields that the other rows
// don't have. Row types not named here are accepted with any count.
template <class Row>
bool Complete(Row& row, size_t count) {
    constexpr bool builtAtOnce = std::is_same_v<Row, LUTItctPdParts> || std::is_same_v<Row, LUTItctStrgParts> ||
                                 std::is_same_v<Row, LUTItctStudyParts> || std::is_same_v<Row, LUTPdParts> ||
                                 std::is_same_v<Row, LUTSkillParts>;
    if constexpr (builtAtOnce) {
        // The first level takes no upgrade time, whatever the text says: 30 seconds at level 1
        // become 0, while at level 2 they stay 30.
        if (row.level < 2) row.upgrade_sec = 0;
    } else if constexpr (std::is_same_v<Row, LUTMissile>) {
        const MissileKind& missile = FindMissileKind(row.kind_missile);
        // The order of these two lines matters. A missing tick is first taken from the missile's
        // kind, and if that is 0 too, the next line still raises it to 0.1.
        if (row.tick_time == -1) row.tick_time = missile.tick;
        if (row.tick_time == 0) row.tick_time = 0.1f;
        if (row.type == -1) row.type = missile.DamageType();
    } else if constexpr (std::is_same_v<Row, LUTParts>) {
        row.is_open = count == 6;  // a seventh field of any content closes the kind
    } else if constexpr (std::is_same_v<Row, LUTEquip>) {
        // Only 12 fields, or 28 and more, are accepted. A record with 13 to 27 refuses the whole
        // table.
        return count == 12 || count >= 28;
    } else if constexpr (std::is_same_v<Row, LUTAttendMonthly>) {
        return count != 9;
    }
    return true;
}

// Serves one call of GetLutData. It keeps a view of the text and a reference to the tables, not
// copies, so both must outlive it. The table's index is kept for the log and for the exception
// made for adverts.
class Reading {
public:
    Reading(StaticTables& tables, std::string_view text, int table) : tables(tables), text(text), table(table) {}

    // Reads a table whose rows are found by one field, or by two.
    template <class Row>
    bool Into(OrderedMap<int, Shared<Row>> StaticTables::*dictionary, int Row::*id) {
        // The result of Add is passed on, so here a repeated key refuses the table, unlike in
        // AtkParts.
        return Fill<Row>(tables.*dictionary,
                         [id](auto& rows, const Shared<Row>& row) { return Add(rows, (*row).*id, row); });
    }
    template <class Row>
    bool Into(OrderedMap<Tuple<int, int>, Shared<Row>> StaticTables::*dictionary, int Row::*kind, int Row::*level) {
        return Fill<Row>(tables.*dictionary, [kind, level](auto& rows, const Shared<Row>& row) {
            return Add(rows, Tuple{(*row).*kind, (*row).*level}, row);
        });
    }

    // Some pairs come twice: the first counts. The monsters' ornaments have one row, which serves three levels.
    bool AtkParts() {
        // Returns true even for a repeated pair, which is only logged, so duplicates don't cost
        // the whole table.
        return Fill<LUTAtkParts>(tables.dicLUTAtkParts, [](auto& rows, const Shared<LUTAtkParts>& row) {
            if (!Add(rows, Tuple{row->kind_parts, row->level}, row)) Log::Info(row->kind_parts, " / ", row->level);
            // A row (1115, 1) is stored under levels 1, 2 and 3 as one shared object. Add never
            // overwrites, so a level 2 row that came earlier stays, while one that comes later is
            // logged and left out.
            if (row->kind_parts >= 1115 && row->kind_parts <= LastMonsterDeco)
                for (int level : {2, 3}) Add(rows, Tuple{row->kind_parts, level}, row);
            return true;
        });
    }
    bool Dialog() {
        return Fill<LUTDialog>(tables.dicLUTDialog, [](auto& packs, const Shared<LUTDialog>& row) {
            // The index creates the pack on its first line. Appending keeps the lines in the order
            // of the text.
            packs[row->id_dialog_pack].push_back(row);
            return true;
        });
    }
    bool NumLimits() {
        // The row is only a carrier for the fields: the dictionary keeps num alone, under the
        // level first and the kind second, as GetLutPartsNumLimit expects.
        return Fill<PartsNumLimit>(tables.dicLUTPartsNumLimit, [](auto& limits, const Shared<PartsNumLimit>& row) {
            return Add(limits, Tuple{row->cc_level, row->kind_parts}, row->num);
        });
    }

private:
    // The first value under a key stays, and false reports the repeat. The caller decides whether
    // that is a fault.
    static bool Add(auto& rows, const auto& key, const auto& value) {
        if (rows.Contains(key)) return false;
        rows[key] = value;
        return true;
    }

    // Replaces the dictionary once every record is read. Only the table of adverts may have empty ones.
    template <class Row, class Map>
    bool Fill(Map& dictionary, auto add) {
        // Rows gather in a map of their own, so a fault in the last record still leaves the old
        // dictionary whole.
        Map rows;
        for (const std::string_view record : Split<std::string_view>(text, '@')) {
            if (record.empty() && table == StaticTables::e_lut_ad) continue;
            auto row = Make<Row>();
            Prepare(*row);
            size_t count = 0;
            // Complete runs only after a successful Read, because it relies on the fields and the
            // count that Read fills in.
            if (!TableRows::Of<Row>().Read(record, row.get(), count) || !Complete(*row, count))
                return Fault(record, "unreadable");
            // Comes after Complete, so that values filled in there pass through it as well, and
            // before add, which takes the key from the row as it now stands.
            Limits::Apply(*row);
            if (!add(rows, row)) return Fault(record, "there already");
        }
        // Only the map is replaced. Old rows that someone still holds live on through their
        // Shared.
        dictionary = std::move(rows);
        return true;
    }

    // Always returns false, so that a caller can log and refuse in one statement.
    bool Fault(std::string_view record, const char* reason) {
        constexpr size_t shown = 80;
        // substr stops at the end of a shorter record: 30 characters are shown whole, 200 are cut
        // to the first 80.
        Log::Warn("The table ", kTableNames[table], " is refused: \"", record.substr(0, shown), "\" is ", reason);
        return false;
    }

    StaticTables& tables;
    std::string_view text;
    int table;
};

// In the order of EDBLUT.
using Tables = StaticTables;
// The position is the table's index: missile is 6 in EDBLUT, in kTableNames and here. A new table
// needs its entry at the same place in all three and a higher kTableCount. An entry missing at the
// end would compile and leave a null pointer to be called.
const std::array<bool (*)(Reading&), StaticTables::kTableCount> readers = {
    [](Reading& r) { return r.AtkParts(); },
    [](Reading& r) { return r.Into(&Tables::dicLUTCCParts, &LUTCCParts::kind_parts, &LUTCCParts::level); },
    [](Reading& r) { return r.Into(&Tables::dicLUTItctPdParts, &LUTItctPdParts::kind_parts, &LUTItctPdParts::level); },
    [](Reading& r) {
        return r.Into(&Tables::dicLUTItctStrgParts, &LUTItctStrgParts::kind_parts, &LUTItctStrgParts::level);
    },
    [](Reading& r) {
        return r.Into(&Tables::dicLUTItctStudyParts, &LUTItctStudyParts::kind_parts, &LUTItctStudyParts::level);
    },
    [](Reading& r) { return r.Into(&Tables::dicLUTItct, &LUTItct::kind_itct, &LUTItct::level); },
    [](Reading& r) { return r.Into(&Tables::dicLUTMissile, &LUTMissile::kind_missile, &LUTMissile::level); },
    [](Reading& r) { return r.Into(&Tables::dicLUTParts, &LUTParts::kind_parts); },
    [](Reading& r) { return r.Into(&Tables::dicLUTPdParts, &LUTPdParts::kind_parts, &LUTPdParts::level); },
    [](Reading& r) { return r.Into(&Tables::dicLUTSkillParts, &LUTSkillParts::kind_parts, &LUTSkillParts::level); },
    [](Reading& r) { return r.Into(&Tables::dicLUTSPT, &LUTSPT::level); },
    [](Reading& r) { return r.Into(&Tables::dicLUTItem, &LUTItem::id_lut_item); },
    [](Reading& r) { return r.Into(&Tables::dicLUTBpSet, &LUTBpSet::id_lut_bp_set); },
    [](Reading& r) { return r.Into(&Tables::dicLUTResShop, &LUTResShop::id_lut_res_shop); },
    [](Reading& r) { return r.Into(&Tables::dicLUTQuest, &LUTQuest::id_lut_quest); },
    [](Reading& r) { return r.Into(&Tables::dicLUTEvent, &LUTEvent::id_lut_event); },
    [](Reading& r) { return r.Into(&Tables::dicLUTBlackBox, &LUTBlackBox::id_lut_black_box); },
    [](Reading& r) { return r.Into(&Tables::dicLUTRumor, &LUTRumor::id_lut_rumor); },
    [](Reading& r) { return r.Dialog(); },
    [](Reading& r) { return r.NumLimits(); },
    [](Reading& r) { return r.Into(&Tables::dicLUTModal, &LUTModal::id_lut_modal); },
    [](Reading& r) { return r.Into(&Tables::dicLUTBlackBoxGoal, &LUTBlackBoxGoal::id_lut_black_box_goal); },
    [](Reading& r) { return r.Into(&Tables::dicLUTItemMix, &LUTItemMix::id_lut_item_mix); },
    [](Reading& r) { return r.Into(&Tables::dicLUTArrest, &LUTArrest::id_lut_arrest); },
    [](Reading& r) { return r.Into(&Tables::dicLUTArrestAccRwd, &LUTArrestAccRwd::id_lut_arrest_acc_rwd); },
    [](Reading& r) { return r.Into(&Tables::dicLUTRank, &LUTRank::lut_tier); },
    [](Reading& r) { return r.Into(&Tables::dicLUTRankRwd, &LUTRankRwd::lut_tier, &LUTRankRwd::rank); },
    [](Reading& r) { return r.Into(&Tables::dicLUTEquip, &LUTEquip::id_lut_item); },
    [](Reading& r) { return r.Into(&Tables::dicLUTAttendNewbie, &LUTAttendNewbie::id_lut_attend_newbie); },
    [](Reading& r) { return r.Into(&Tables::dicLUTAttendMonthly, &LUTAttendMonthly::id_lut_attend_monthly); },
    [](Reading& r) { return r.Into(&Tables::dicLUTLevelup, &LUTLevelup::id_lut_levelup); },
    [](Reading& r) { return r.Into(&Tables::dicLUTStay, &LUTStay::id_lut_stay); },
    [](Reading& r) { return r.Into(&Tables::dicLUTAd, &LUTAd::id_lut_ad); },
    [](Reading& r) { return r.Into(&Tables::dicLUTGuildParts, &LUTGuildParts::kind_parts, &LUTGuildParts::level); },
};

}  // namespace

// Index 6 gives "db_lut_missile.php".
const std::array<std::string, StaticTables::kTableCount> StaticTables::url_db_lut =
    NameEach([](int i) { return std::string("db_lut_") + kTableNames[i] + ".php"; });
// Built from the index alone, so missile is kept in "data_6.lutc". Inserting a table in the middle
// of EDBLUT would shift the file names of all tables after it, and files already saved would be
// taken for other tables.
const std::array<std::string, StaticTables::kTableCount> StaticTables::PATH_LUT =
    NameEach([](int i) { return "data_" + std::to_string(i) + ".lutc"; });

bool StaticTables::GetLutData(std::string_view str_lut, int idx) {
    // Must come before the index is used below, as operator[] on the array doesn't check its
    // range.
    if (idx < 0 || idx >= kTableCount) return false;
    Reading reading(*this, str_lut, idx);
    const bool read = readers[static_cast<size_t>(idx)](reading);
    // By now the new dictionary is in place, so the callback sees the fresh rows. It isn't called
    // for a refused table, and the test for an empty function is needed because calling one
    // throws.
    if (read && idx == e_lut_missile && onMissilesRead) onMissilesRead();
    return read;
}
