/*
 * Builds the text of each table once and hands it out by index. The first call of TableText makes
 * the Print, which has a Book filled, numbers the rows of some tables and joins each table into
 * one string. Numbering needs finished tables and joining needs the numbers, so that order has to
 * stay. Uses gives a list of items its row in bpSet.
 */
#include "server/tables/Tables.h"

#include "server/tables/Book.h"
#include "shared/tables/StaticTables.h"
#include "shared/tables/TableRows.h"

namespace {

// Rows are parted by '@', with none before the first or after the last: three rows a, b, c give
// a@b@c, and an empty table gives an empty text.
template <class Row>
std::string Join(std::vector<Row>& rows) {
    std::string text;
    for (Row& row : rows) {
        if (!text.empty()) text += '@';
        TableRows::Of<Row>().Write(&row, text);
        // Only a part that isn't open gets this extra field, which has to come before the next
        // '@'.
        if constexpr (std::is_same_v<Row, LUTParts>)
            if (!row.is_open) text += "_0";
    }
    return text;
}

// Rows count from 1 in the order in which they were written; what has no id of its own gets that number.
template <class Row>
void Number(std::vector<Row>& rows, int Row::*id) {
    int next = 0;
    for (Row& row : rows) row.*id = ++next;
}

struct Print {
    std::array<std::string, StaticTables::kTableCount> texts;

    Print() {
        Book book;
        WriteParts(book);
        WriteCraft(book);
        WriteItems(book);
        WriteStory(book);
        WriteRewards(book);
        // From here on no row may be added or moved, or its id no longer matches its place. Tables
        // not listed here keep the ids they have, as bpSet does from Uses.
        Number(book.parts, &LUTParts::id_lut_parts);
        Number(book.atkParts, &LUTAtkParts::id_lut_atk_parts);
        Number(book.ccParts, &LUTCCParts::id_lut_cc_parts);
        Number(book.itctPdParts, &LUTItctPdParts::id_lut_itct_pd_parts);
        Number(book.itctStrgParts, &LUTItctStrgParts::id_lut_itct_strg_parts);
        Number(book.itctStudyParts, &LUTItctStudyParts::id_lut_itct_study_parts);
        Number(book.pdParts, &LUTPdParts::id_lut_pd_parts);
        Number(book.skillParts, &LUTSkillParts::id_lut_skill_parts);
        Number(book.guildParts, &LUTGuildParts::id_lut_guild_parts);
        Number(book.spt, &LUTSPT::id_lut_spt);
        Number(book.partsNumLimit, &PartsNumLimit::id);
        Number(book.itct, &LUTItct::id_lut_itct);
        Number(book.missile, &LUTMissile::id_lut_missile);
        Number(book.equip, &LUTEquip::id_lut_equip);
        Number(book.itemMix, &LUTItemMix::id_lut_item_mix);
        Number(book.dialog, &LUTDialog::id_lut_dialog);
        Number(book.rank, &LUTRank::id_lut_rank);
        Number(book.rankRwd, &LUTRankRwd::id_lut_rank_rwd);

        // The place in this list is the index that TableText takes: atkParts is 0, ccParts 1. A
        // table moved here would be handed out under another's index.
        texts = {Join(book.atkParts),
                 Join(book.ccParts),
                 Join(book.itctPdParts),
                 Join(book.itctStrgParts),
                 Join(book.itctStudyParts),
                 Join(book.itct),
                 Join(book.missile),
                 Join(book.parts),
                 Join(book.pdParts),
                 Join(book.skillParts),
                 Join(book.spt),
                 Join(book.item),
                 Join(book.bpSet),
                 Join(book.resShop),
                 Join(book.quest),
                 Join(book.event),
                 Join(book.blackBox),
                 Join(book.rumor),
                 Join(book.dialog),
                 Join(book.partsNumLimit),
                 Join(book.modal),
                 Join(book.blackBoxGoal),
                 Join(book.itemMix),
                 Join(book.arrest),
                 Join(book.arrestAccRwd),
                 Join(book.rank),
                 Join(book.rankRwd),
                 Join(book.equip),
                 Join(book.attendNewbie),
                 Join(book.attendMonthly),
                 Join(book.levelup),
                 Join(book.stay),
                 Join(book.ad),
                 Join(book.guildParts)};
    }
};

const Print& Printed() {
    static const Print print;
    return print;
}

}  // namespace

// Equal lists share one row. Position counts, so the same items in another order get a row of
// their own. With more than six pairs places.at throws.
int Book::Uses(const std::vector<std::pair<int, int>>& itemsAndNumbers) {
    LUTBpSet set;
    const std::array<std::pair<int LUTBpSet::*, int LUTBpSet::*>, 6> places = {{
        {&LUTBpSet::id_lut_item_1, &LUTBpSet::item_num_1},
        {&LUTBpSet::id_lut_item_2, &LUTBpSet::item_num_2},
        {&LUTBpSet::id_lut_item_3, &LUTBpSet::item_num_3},
        {&LUTBpSet::id_lut_item_4, &LUTBpSet::item_num_4},
        {&LUTBpSet::id_lut_item_5, &LUTBpSet::item_num_5},
        {&LUTBpSet::id_lut_item_6, &LUTBpSet::item_num_6},
    }};
    for (size_t i = 0; i < itemsAndNumbers.size(); ++i) {
        set.*places.at(i).first = itemsAndNumbers[i].first;
        set.*places.at(i).second = itemsAndNumbers[i].second;
    }
    for (const LUTBpSet& other : bpSet) {
        set.id_lut_bp_set = other.id_lut_bp_set;
        if (std::all_of(places.begin(), places.end(), [&](const auto& place) {
                return set.*place.first == other.*place.first && set.*place.second == other.*place.second;
            }))
            return other.id_lut_bp_set;
    }
    // With two sets in the list, a new one gets 3.
    set.id_lut_bp_set = static_cast<int>(bpSet.size()) + 1;
    bpSet.push_back(set);
    return set.id_lut_bp_set;
}

// A negative index turns into a huge size_t, so at() throws for it as for one past the end.
const std::string& TableText(int table) { return Printed().texts.at(static_cast<size_t>(table)); }
