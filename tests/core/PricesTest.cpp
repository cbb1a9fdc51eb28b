/*
 * Checks the arithmetic of prices and game rules directly, without a game world. Each table pairs
 * an input with the exact result, mostly on both sides of a limit, where rounding or a change of
 * rate would show. The rules are then tried on small rows filled in by hand.
 */
#include "shared/Prices.h"
#include "shared/Rules.h"

#include <gtest/gtest.h>

TEST(Prices, MeetAtTheEndsOfTheirBands) {
    // Even nothing costs 1, and a part of a unit is rounded up here: 3'000 costs 10 and 3'001
    // costs 11.
    const std::vector<std::pair<int64_t, int>> resources = {
        {0, 1},       {29, 1},       {30, 1},        {2'999, 10},    {3'000, 10},       {3'001, 11},
        {10'000, 33}, {50'000, 160}, {100'000, 243}, {500'000, 900}, {1'000'000, 1'134}};
    for (const auto& [amount, uranium] : resources) EXPECT_EQ(Prices::UraniumFromRes(amount), uranium) << amount;
    const std::vector<std::pair<int64_t, int>> times = {
        {59, 1},     {60, 1},       {119, 1},      {120, 2},       {600, 4},         {3'600, 20},
        {7'200, 31}, {86'400, 260}, {86'401, 261}, {172'800, 384}, {864'000, 1'370}, {1'000'000, 1'565}};
    for (const auto& [seconds, uranium] : times) EXPECT_EQ(Prices::UraniumFromTime(seconds, false), uranium) << seconds;
    // With the flag set, the last 59 seconds are free instead of costing 1.
    EXPECT_EQ(Prices::UraniumFromTime(59, true), 0);

    GeneralLUTParts row;
    row.hp = 10'000;
    const Prices::Repair repair = Prices::OfRepair(row, 0);
    EXPECT_EQ(repair.sec, 480);
    EXPECT_EQ(repair.food, 9'600);
    EXPECT_EQ(repair.iron, 960);
    // A second argument of 100 takes off the whole food price.
    EXPECT_EQ(Prices::OfRepair(row, 100).food, 0);
}

TEST(SharedRules, AreWhatTheScreensPromise) {
    GeneralLUTParts bakery;
    bakery.pd_num = 900;
    bakery.pd_sec = 3600;
    // 900 in 3600 seconds is a quarter a second, so 1802 seconds give 450.5, rounded to 451. The
    // longer time would give 22'500 but is capped at pd_num.
    EXPECT_EQ(Rules::Harvest(bakery, 1802), 451);
    EXPECT_EQ(Rules::Harvest(bakery, 90'000), 900);
    EXPECT_EQ(Rules::Worn(100, 50, 0), 94);
    EXPECT_EQ(Rules::Worn(2, 100, 0), 0);
    EXPECT_EQ(Rules::Worn(100, 50, 1.6f), 100) << "two pads spare all wear, and mend nothing";
    EXPECT_EQ(Rules::Worn(0, 100, 1.6f), 0);
    // Two workers are free after 10 and 5 seconds. The jobs of 7 seconds end at 12 and 17, and the
    // later one counts. With no worker at all the answer is 0.
    EXPECT_EQ(Rules::UntilAllDone({10, 5}, std::vector<int64_t>{7, 7}), 17);
    EXPECT_EQ(Rules::UntilAllDone({}, std::vector<int64_t>{7}), 0);
    EXPECT_EQ(Rules::Forerunners(503).front(), 502);
    EXPECT_TRUE(Rules::Forerunners(504).empty());
    const Rules::Odds odds = Rules::OfEquipment(500'000, 102);
    EXPECT_NEAR(odds.grades[2], 5.17, 0.01);
    EXPECT_NEAR(odds.grades[1], 43.81, 0.01);
    EXPECT_NEAR(odds.forOnePart + 2 * odds.forOthers, 100, 0.01);
}
