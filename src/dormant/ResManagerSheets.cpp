// Developers keep the game's numbers in a sheet of ten tabs and try them out before the server has them.
#include "engine/app/Http.h"
#include "engine/basics/ReadNumber.h"
#include "engine/basics/Split.h"
#include "engine/storage/Json.h"
#include "net/WWWServer.h"
#include "popups/PopupManager.h"
#include "resources/ResManager.h"
#include "shared/Settings.h"

namespace {

// One tab may take up to 20 seconds and 4 MiB, since 4 << 20 is 4194304 bytes.
const Http::Options kTextSheetLimits{.seconds = 20, .mostBytes = 4u << 20};

using Cells = std::vector<std::string>;

struct Tab {
    const char* name;
    // Both count from 0. With first at 3, the first name in fields reads the fourth cell of a row.
    size_t level, first;  // cells; the fields follow each other from the first on
    const char* fields;   // "-" skips a cell
    // Looks one row up and reads the JSON into it. False when the tables have no such row or the
    // JSON can't be read.
    bool (*fill)(StaticTables& tables, int kind, int level, const std::string& json);
};

// Look is the getter of one table, fixed at compile time, so that a line of kTabs can name its
// table through a plain function pointer. The row found is written in place, and a null one ends
// the call before FromJson.
template <auto Look>
bool Fill(StaticTables& tables, int kind, int level, const std::string& json) {
    const auto row = (tables.*Look)(kind, level);
    return row && FromJson(json, *row);
}

// This table is looked up by kind alone. The unnamed level is there to match the signature of
// Tab::fill.
bool FillKind(StaticTables& tables, int kind, int, const std::string& json) {
    const auto row = tables.GetLUTParts(kind);
    return row && FromJson(json, *row);
}

// The kind stands in the first cell of a row. The first tab names this cell as its level too:
// ReadTab then reads the same number twice, and FillKind ignores the second.
constexpr size_t kKindCell = 0;
// clang-format off
const Tab kTabs[] = {
    {"파츠데이터(전력량)", kKindCell, 2, "population_parts", FillKind},
    {"커맨드센터", 3, 4, "hp max_population_parts max_food_num max_iron_num upgrade_sec upgrade_food upgrade_iron upgrade_core upgrade_uranium "
                        "upgrade_bp_set", Fill<&StaticTables::GetLUTCCParts>},
    {"자원생산파츠", 2, 3, "hp pd_sec pd_num pd_type upgrade_sec upgrade_food upgrade_iron upgrade_core upgrade_uranium upgrade_bp_set "
                          "cc_level_limit", Fill<&StaticTables::GetLUTPdParts>},
    {"공격방어파츠", 3, 4, "hp atk_speed atk_target atk_first_target missile_kind missile_level shield_range shield_point shield_speed "
                          "shield_keep_sec upgrade_sec upgrade_food upgrade_iron upgrade_core upgrade_uranium upgrade_bp_set cc_level_limit",
     Fill<&StaticTables::GetLUTAtkParts>},
    {"미사일", 2, 3, "speed atk_dmg range - range_type targeting_type is_pass is_sec_dmg tick_time chain_count laser_keep_sec draw_speed time_md "
                    "min_dmg", Fill<&StaticTables::GetLUTMissile>},
    {"요격기생산", 3, 4, "hp itct_pd_acc itct_pd_num upgrade_sec upgrade_food upgrade_iron upgrade_core upgrade_uranium upgrade_bp_set "
                        "cc_level_limit", Fill<&StaticTables::GetLUTItctPdParts>},
    {"요격기격납고", 3, 4, "hp max_population_itct upgrade_sec upgrade_food upgrade_iron upgrade_core upgrade_uranium upgrade_bp_set "
                          "cc_level_limit", Fill<&StaticTables::GetLUTItctStrgParts>},
    {"요격기연구소", 2, 3, "hp itct_pd_sec itct_food itct_iron itct_core itct_uranium upgrade_sec upgrade_food upgrade_iron upgrade_core "
                          "upgrade_uranium upgrade_bp_set cc_level_limit", Fill<&StaticTables::GetLUTItctStudyParts>},
    {"스킬파츠", 2, 3, "hp skill_charge_time skill_charge_num skill_charge_food skill_charge_iron delay_time skill_value_1 skill_value_2 "
                      "missile_kind missile_level upgrade_sec upgrade_food upgrade_iron upgrade_core upgrade_uranium upgrade_bp_set "
                      "cc_level_limit", Fill<&StaticTables::GetLUTSkillParts>},
    {"요격기", 2, 3, "hp population_itct atk_speed atk_target atk_first_target atk_range move_speed is_adventure missile_kind missile_level",
     Fill<&StaticTables::GetLUTItct>},
};
// clang-format on

// Cells hold numbers as people write them: "1,200", and "-" or nothing for none.
std::vector<Cells> GetGoogleDataSprit(const std::string& contents) {
    std::vector<Cells> rows;
    for (const std::string& line : Split(contents, '\n')) {
        // Empty lines must not become rows, because ReadTab takes the first cell of a row without
        // checking the size.
        if (line.empty()) continue;
        for (std::string& cell : rows.emplace_back(Split(line, '\t'))) {
            // The order matters: a cell of nothing but blanks becomes empty here and gets its "0"
            // two lines below. So "1,200" ends as "1200", and "- " first as "-" and then as "0".
            std::erase_if(cell, [](char letter) { return letter == ',' || letter == ' ' || letter == '\r'; });
            std::ranges::replace(cell, '-', '0');
            if (cell.empty()) cell = "0";
        }
    }
    return rows;
}

// The fields of one row as JSON; none when a cell is missing or holds no number.
std::optional<std::string> Fields(const Tab& tab, const Cells& row) {
    JsonObject fields;
    std::istringstream names(tab.fields);
    size_t at = tab.first;
    // The position moves on for a "-" as well. In the tab of missiles, which starts at cell 3,
    // range is cell 5, cell 6 is skipped and range_type is cell 7.
    for (std::string name; names >> name; ++at) {
        double number = 0;
        // A skipped cell has to exist and hold a number too. The number read serves this check
        // alone; the JSON gets the text of the cell.
        if (at >= row.size() || !ReadNumber(row[at], number)) return {};
        if (name != "-") fields.Add(name, row[at]);
    }
    return fields.ToJson();
}

// All of a tab or nothing.
bool ReadTab(StaticTables& tables, const Tab& tab, const std::string& contents) {
    struct Change {
        int kind, level;
        std::string json;
    };
    // Changes wait here until the last row has passed its checks, so a bad row near the end
    // doesn't leave the rows before it half applied.
    std::vector<Change> changes;
    int kind = 0;  // stands in the first of its rows
    for (const Cells& row : GetGoogleDataSprit(contents)) {
        ReadNumber(row[kKindCell], kind);
        int level = 0;
        // Rows without a positive kind or a readable level, such as headings, are passed over and
        // don't make the tab fail.
        if (kind <= 0 || tab.level >= row.size() || !ReadNumber(row[tab.level], level)) continue;
        const auto fields = Fields(tab, row);
        // The empty object names no field, so this first call to fill asks whether the tables have
        // a row for this kind and level.
        if (!fields || !tab.fill(tables, kind, level, "{}")) return false;
        changes.push_back({kind, level, *fields});
    }
    for (const Change& change : changes) tab.fill(tables, change.kind, change.level, change.json);
    return true;
}

}  // namespace

// Starts the downloads and returns at once. The replies come back through ReceivedGoogleData, in
// any order, and progressCount starts from zero to count them.
void ResManager::GetGoogleSheet() {
    progressCount = 0;
    const std::vector<std::string>& addresses = Settings::Get().table_sheets;
    const Ref<ResManager> self(this);
    // An address belongs to the tab at the same place in kTabs, so table_sheets has to keep that
    // order. Addresses beyond the tenth are ignored.
    for (size_t i = 0; i < std::min(addresses.size(), std::size(kTabs)); ++i)
        Http::Get(
            addresses[i],
            [self, i](HttpExchange& exchange) {
                if (!exchange.Succeeded()) Log::Warn("A tab of the tables did not come: ", exchange.error);
                // A failed download is handed on as well, so that it still counts as a reply. The
                // manager may be gone by now, hence the test of self.
                if (self) self->ReceivedGoogleData(kTabs[i].name, exchange.Succeeded() ? exchange.body : "");
            },
            kTextSheetLimits);
}

void ResManager::ReceivedGoogleData(const std::string& lut_name, const std::string& contents) {
    // Counted before anything can return, so an unknown name or an unreadable tab adds to the
    // progress too.
    ++progressCount;
    const auto tab = std::ranges::find(kTabs, lut_name, &Tab::name);
    if (tab == std::end(kTabs)) return;
    if (!ReadTab(*WWWServer::instance(), *tab, contents))
        Log::Warn("The tab ", lut_name, " can't be read, its table stays as it was");
    // Reached once ten replies are counted, whether or not their tabs could be read. The notice
    // names the tab that came last.
    if (progressCount >= static_cast<int>(std::size(kTabs)))
        PopupManager::instance()->OpenNoticePopup(
            Format("{0} 다운로드 완료 [{1}/{2}] 완료시 재로그인합니다.", lut_name, progressCount, std::size(kTabs)),
            true);
}
