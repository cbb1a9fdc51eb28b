#include "core/Prices.h"

#include <gtest/gtest.h>

TEST(Prices, MeetAtTheEndsOfTheirBands) {
    const std::vector<std::pair<int64_t, int>> resources = {
        {0, 1},       {29, 1},       {30, 1},        {2'999, 10},    {3'000, 10},      {3'001, 11},
        {10'000, 33}, {50'000, 160}, {100'000, 243}, {500'000, 900}, {1'000'000, 1'134}};
    for (const auto& [amount, uranium] : resources) EXPECT_EQ(Prices::UraniumFromRes(amount), uranium) << amount;
    const std::vector<std::pair<int64_t, int>> times = {{59, 1},       {60, 1},       {119, 1},       {120, 2},
                                                        {600, 4},      {3'600, 20},   {7'200, 31},    {86'400, 260},
                                                        {86'401, 261}, {172'800, 384}, {864'000, 1'370}, {1'000'000, 1'565}};
    for (const auto& [seconds, uranium] : times) EXPECT_EQ(Prices::UraniumFromTime(seconds, false), uranium) << seconds;
    EXPECT_EQ(Prices::UraniumFromTime(59, true), 0);

    GeneralLUTParts row;
    row.hp = 10'000;
    const Prices::Repair repair = Prices::OfRepair(row, 0);
    EXPECT_EQ(repair.sec, 480);
    EXPECT_EQ(repair.food, 9'600);
    EXPECT_EQ(repair.iron, 960);
    EXPECT_EQ(Prices::OfRepair(row, 100).food, 0);
}
