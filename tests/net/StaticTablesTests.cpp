/*
 * Feeds table texts straight into StaticTables, with no server and no files, and reads them back
 * through its getters. GetLutData takes rows parted by "@" and fields parted by "_", together with
 * the index of the table they belong to, and says whether the text was accepted. The tests then
 * look at what became of the rows: damaged text refused as a whole, gaps filled with defaults,
 * exceptions of single tables, and the merging of several tables into one description of a part.
 */
#include "shared/tables/StaticTables.h"

#include <gtest/gtest.h>

#include "shared/tables/TableRows.h"

namespace {

using T = StaticTables;

// The bad rows cover a letter in a number field, too few fields, an id used twice, an empty row,
// an unknown word, a field too many, and a second row for the same kind of gear under a new id.
TEST(StaticTables, RefusesADamagedTableWhole) {
    const std::string item = "7_NAME_DESC_2_1_1_50_1_20_0", days = "1_1_0_0_0_0_0_0",
                      gear = "1_1008_3_0_1_2_3_4_5_6_7_8";
    const struct {
        int table;
        std::string good, bad;
    } cases[] = {
        {T::e_lut_item, item, "8_NAME_DESC_x_1_1_50_1_20_0"},
        {T::e_lut_item, item, "9_CUT_OFF"},
        {T::e_lut_item, item, item},
        {T::e_lut_item, item, ""},
        {T::e_lut_modal, "5_MSG_1_1_TITLE", "5_OTHER_1_1_TITLE"},
        {T::e_lut_attend_monthly, days, "2_2_0_0_0_0_0_0_7"},
        {T::e_lut_equip, gear, "2_1008_3_0_1_2_3_4_5_6_7_8"},
        {T::e_lut_equip, gear, "2_1009_3_0_1_2_3_4_5_6_7_8_9"},
    };
    for (const auto& c : cases) {
        StaticTables tables;
        ASSERT_TRUE(tables.GetLutData(c.good, c.table)) << c.good;
        // The good row stands first, so a reader that stored rows as it went would already have
        // changed the table by the time it met the bad one.
        EXPECT_FALSE(tables.GetLutData(c.good + "@" + c.bad, c.table)) << c.bad;
        EXPECT_FALSE(tables.GetLutData("<html>502</html>", c.table));
        // Works for all cases at once: in the item cases the table must still be filled after both
        // refusals, in the others it was never filled.
        EXPECT_EQ(tables.dicLUTItem.Empty(), c.table != T::e_lut_item) << "the old table is gone after " << c.bad;
    }
    StaticTables tables;
    EXPECT_FALSE(tables.GetLutData("1", 34));
    // The adverts' table accepts the trailing "@" that the item table refuses above, and even a
    // text with nothing in it.
    EXPECT_TRUE(tables.GetLutData("5_1_2_3_4_5_6_7_8@", T::e_lut_ad));
    EXPECT_TRUE(tables.dicLUTAd.Contains(5));
    EXPECT_TRUE(tables.GetLutData("", T::e_lut_ad));
}

TEST(StaticTables, FillsInWhatMissilesLeaveOut) {
    struct {
        const char* end;
        int kind;
        float tick;
        // Kind 1 falls back to 0.1 and type 1, 1006 to 0.3 and 1007 to 0.2, both with type 2. A
        // zero, a letter and "nan" count as left out, although a float parser would take "nan" for
        // a number.
        int type;
    } cases[] = {
        {"", 1, 0.1f, 1},      {"", 1006, 0.3f, 2},    {"_0", 1, 0.1f, 1},
        {"_x", 1007, 0.2f, 2}, {"_0.5_2", 1, 0.5f, 2}, {"_nan", 1007, 0.2f, 2},
    };
    for (const auto& c : cases) {
        StaticTables tables;
        ASSERT_TRUE(tables.GetLutData("1_" + std::to_string(c.kind) + "_N_1_0.5_10_0_1_0_0_0_0_1.5_1_0_2" + c.end,
                                      T::e_lut_missile));
        const auto missile = tables.GetLUTMissile(c.kind, 1);
        EXPECT_FLOAT_EQ(missile->tick_time, c.tick) << c.kind << c.end;
        EXPECT_EQ(missile->type, c.type) << c.kind << c.end;
        EXPECT_EQ(missile->range_type, 1);
    }
}

TEST(StaticTables, FollowsTheRulesOfSingleTables) {
    StaticTables tables;
    tables.GetLutData("1_501_N_3_1_D@2_502_N_3_1_D_1", T::e_lut_parts);
    // A missing last field means open, and a 1 in it means closed.
    EXPECT_EQ(tables.GetLUTParts(501)->is_open, 1);
    EXPECT_EQ(tables.GetLUTParts(502)->is_open, 0);

    const std::string rest = "_5_1_0_0_0_0_0_0_0_0_0_300_1_2_3_4_0_1";
    tables.GetLutData("1_1115_N_1" + rest + "@2_501_N_1" + rest + "@3_501_N_1" + rest, T::e_lut_atk_parts);
    // Kind 1115 has one row, for level 1, and answers with it for level 3 as well.
    EXPECT_EQ(tables.GetLUTAtkParts(1115, 1), tables.GetLUTAtkParts(1115, 3));
    EXPECT_EQ(tables.GetLUTAtkParts(501, 1)->upgrade_sec, 300);
    // Two rows share kind 501 and level 1 under different ids. The first one wins, hence 2 and not
    // 3.
    EXPECT_EQ(tables.GetLUTAtkParts(501, 1)->id_lut_atk_parts, 2);
    tables.GetLutData("1_301_N_1_9_5_120_0_0_0_0_0_1@2_301_N_2_9_5_120_0_0_0_0_0_1", T::e_lut_itct_strg_parts);
    // Both rows say 120, but level 1 takes no time.
    EXPECT_EQ(tables.GetLUTItctStrgParts(301, 1)->upgrade_sec, 0);
    EXPECT_EQ(tables.GetLUTItctStrgParts(301, 2)->upgrade_sec, 120);

    tables.GetLutData("71_7_1_B_0_0_0@70_7_2_A_1_0_0@1_3_1_C_0_0_0", T::e_lut_dialog);
    const auto& pack = *tables.dicLUTDialog.Find(7);
    // A comes second although its id, 70, is lower than B's 71, so a pack is not ordered by id.
    EXPECT_EQ(pack[1]->dialog_text, "A");
    EXPECT_EQ(pack[1]->location, 1);
    tables.GetLutData("1_5_501_3", T::e_lut_parts_num_limit);
    EXPECT_EQ(tables.GetLutPartsNumLimit(501, 5), 3);
    // The getter takes its numbers in the opposite order to the row. Swapped, they find no limit,
    // which reads as 0.
    EXPECT_EQ(tables.GetLutPartsNumLimit(5, 501), 0);
}

TEST(StaticTables, MergesAKindWithItsFamily) {
    StaticTables tables;
    tables.GetLutData("11_601_KIND_3_2_DESC", T::e_lut_parts);
    tables.GetLutData("4_601_N_1_50_2_7_8_9_201_1_99_1_2_3_4_5_6_600_10_20_1", T::e_lut_skill_parts);
    tables.GetLutData("5_601_N_1_70_2_0_0_1_1_1_0_0_0_0_1_1_1_1_1_0_1@6_502_ROW_1_70_2_0_0_1_1_1_0_0_0_0_1_1_1_1_1_0_1",
                      T::e_lut_atk_parts);
    tables.GetLutData("9_901_GUILD_1_40_1_1_1_1_1_0_3_25", T::e_lut_guild_parts);

    const auto skill = tables.GetGeneralParts(601, 1);
    // Kind 601 stands in three tables. Its name comes from the parts table and its 50 hp from the
    // skill row; the attack row with 70 hp is passed over, so its id stays 0.
    EXPECT_EQ(skill->name, "KIND");
    EXPECT_EQ(skill->hp, 50);
    EXPECT_EQ(skill->skill_charge_num, 1);
    EXPECT_EQ(skill->id_lut_atk_parts, 0);
    // Each call builds a new object, so changing one result leaves the next untouched.
    EXPECT_NE(skill, tables.GetGeneralParts(601, 1));
    // Kind 502 has no row in the parts table and keeps the name from its own row.
    EXPECT_EQ(tables.GetGeneralParts(502, 1)->name, "ROW");
    // For a guild part this field holds the id of its guild row, 9.
    EXPECT_EQ(tables.GetGeneralParts(901, 1)->id_lut_atk_parts, 9);
    EXPECT_EQ(tables.GetGeneralParts(901, 1)->parts_point, 25);
    // A level without a row gives null.
    EXPECT_FALSE(tables.GetGeneralParts(601, 2));
}

}  // namespace
