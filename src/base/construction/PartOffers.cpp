/*
 * Sorts the rows of the static tables into the shop's four tabs, and picks those that one command
 * centre level unlocks. Both public functions run table after table through AddRowsOf with a test
 * on the table's own row; what passes is looked up again as a GeneralLUTParts row, so callers get
 * a single type. Nothing is kept between calls.
 */
#include "base/construction/PartOffers.h"

#include "shared/PartKinds.h"

namespace {

constexpr int kFirstForeignKind = 1000;  // From here on parts belong to monsters, crews and colonies.
constexpr KindRange kFlareKinds{DEF_physical_flare, DEF_energy_flare};

// A kind without a row of its own counts as open; only a row whose is_open is not 1 closes it.
bool IsKindOpen(const StaticTables& tables, int kind_parts) {
    const Shared<LUTParts> kind = tables.GetLUTParts(kind_parts);
    return !kind || kind->is_open == 1;
}

template <class Table, class Wanted>
void AddRowsOf(PartRows& rows, const StaticTables& tables, const Table& table, const Wanted& wanted) {
    for (const auto& [key, row] : table) {
        if (!wanted(*row)) continue;
        // A row without a merged counterpart is left out, so the result holds no null.
        if (const Shared<GeneralLUTParts> merged = tables.GetGeneralParts(row->kind_parts, row->level))
            rows.push_back(merged);
    }
}

enum class Armament { NotOffered, System, Weapon, Defence };

// The order of the tests matters: POWER_system is settled before the filters, so being closed does
// not hide it. What is left with a missile is a weapon, and what is left without one falls to
// defence, which is where a new kind without a missile lands unless it is excluded here.
Armament ArmamentOf(const StaticTables& tables, const LUTAtkParts& row) {
    const int kind = row.kind_parts;
    if (row.level != 1) return Armament::NotOffered;
    if (kind == POWER_system) return Armament::System;
    if (kind >= kFirstForeignKind || kLegendParts.Has(kind) || !IsKindOpen(tables, kind)) return Armament::NotOffered;
    if (row.missile_kind > 0) return kind == DEF_nightingale ? Armament::NotOffered : Armament::Weapon;
    if (kFlareKinds.Has(kind) || kind == ATK_crescendo) return Armament::NotOffered;
    return kind == ATK_tron ? Armament::Weapon : Armament::Defence;  // The Tron sends drones, and has no missile.
}

}  // namespace

std::array<PartRows, 4> PartsByShopTab(const StaticTables& tables) {
    const auto forPlayers = [](const auto& row) { return row.level == 1 && row.kind_parts < kFirstForeignKind; };
    const auto armament = [&tables](Armament wanted) {
        return [&tables, wanted](const LUTAtkParts& row) { return ArmamentOf(tables, row) == wanted; };
    };
    PartRows systems, weapons, defence, skills;
    AddRowsOf(systems, tables, tables.dicLUTItctPdParts, forPlayers);
    AddRowsOf(systems, tables, tables.dicLUTItctStrgParts,
              [](const LUTItctStrgParts& row) { return row.level == 1 && row.kind_parts == IC_hangar; });
    AddRowsOf(systems, tables, tables.dicLUTItctStudyParts, forPlayers);
    AddRowsOf(systems, tables, tables.dicLUTPdParts, forPlayers);
    AddRowsOf(systems, tables, tables.dicLUTAtkParts, armament(Armament::System));
    AddRowsOf(systems, tables, tables.dicLUTGuildParts, [](const LUTGuildParts& row) { return row.level == 1; });
    AddRowsOf(weapons, tables, tables.dicLUTAtkParts, armament(Armament::Weapon));
    AddRowsOf(defence, tables, tables.dicLUTAtkParts, armament(Armament::Defence));
    AddRowsOf(skills, tables, tables.dicLUTSkillParts, forPlayers);
    return {systems, weapons, defence, skills};
}

PartRows PartsUnlockedAt(const StaticTables& tables, int centreLevel) {
    const auto unlocked = [centreLevel](const auto& row) {
        // The limit must match exactly: for centre level 5 a part whose limit is 4 is not listed,
        // since it came with level 4.
        return row.level == 1 && row.kind_parts <= kFirstForeignKind && row.cc_level_limit == centreLevel;
    };
    PartRows rows;
    AddRowsOf(rows, tables, tables.dicLUTItctPdParts, unlocked);
    AddRowsOf(rows, tables, tables.dicLUTItctStrgParts,
              [&](const LUTItctStrgParts& row) { return unlocked(row) && row.kind_parts != MON_IC_hangar; });
    AddRowsOf(rows, tables, tables.dicLUTItctStudyParts, unlocked);
    AddRowsOf(rows, tables, tables.dicLUTPdParts, unlocked);
    AddRowsOf(rows, tables, tables.dicLUTAtkParts, [&](const LUTAtkParts& row) {
        return unlocked(row) && !kFlareKinds.Has(row.kind_parts) && IsKindOpen(tables, row.kind_parts);
    });
    AddRowsOf(rows, tables, tables.dicLUTSkillParts, unlocked);
    // Guild rows are tested by the centre level alone, not by their own level or kind.
    AddRowsOf(rows, tables, tables.dicLUTGuildParts,
              [centreLevel](const LUTGuildParts& row) { return row.cc_level_limit == centreLevel; });
    return rows;
}
