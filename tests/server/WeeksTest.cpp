// The weeks after the first evening, as somebody lives through them who looks in three times a day.
#include <gtest/gtest.h>

#include <deque>
#include <numeric>

#include "tests/server/DailyPlayer.h"

namespace {

constexpr int kDays = 60, kDaysPerWeek = 7;
constexpr int kFightsPerVisit = 6;
constexpr std::array kHoursUntilNextVisit = {5, 5, 14};

class Weeks : public testing::Test {
protected:
    // Three hours, a fight at a time.
    void PlayFirstEvening() {
        constexpr int kVisits = 24, kMinutesBetween = 7;
        for (int visit = 0; visit < kVisits; ++visit) {
            player.Visit(1);
            player.PassMinutes(kMinutesBetween);
        }
        player.PassMinutes(11 * 60);
    }
    void PlayDay() {
        for (const int hours : kHoursUntilNextVisit) {
            player.Visit(kFightsPerVisit);
            player.PassMinutes(hours * 60);
        }
    }
    DailyPlayer player;
};

TEST_F(Weeks, SixtyDaysGoOnAtAnEvenPace) {
    PlayFirstEvening();
    int level = player.Centre(), daysOfLevel = 1, daysOfLast = 1;
    std::deque<double> chances;  // of the last week
    for (int day = 2; day <= kDays; ++day) {
        const int steps = player.steps;
        PlayDay();
        EXPECT_GT(player.steps, steps) << "on day " << day << " nobody wanted anything that she could do";

        chances.push_back(player.ChanceAgainst(player.Centre()));
        if (chances.size() == kDaysPerWeek) {
            const double chance = std::accumulate(chances.begin(), chances.end(), 0.0) / kDaysPerWeek;
            EXPECT_GT(chance, 0.6) << "against her equals, in the week until day " << day;
            EXPECT_LT(chance, 0.9) << "against her equals, in the week until day " << day;
            chances.pop_front();
        }

        // She looks in three times a day, so a level may seem a day longer than it is.
        EXPECT_LE(daysOfLevel, 2 * daysOfLast) << "on day " << day << " at command centre " << level;
        ++daysOfLevel;
        if (player.Centre() == level) continue;
        level = player.Centre();
        daysOfLast = std::exchange(daysOfLevel, 0);
    }
    EXPECT_GE(level, 19) << "two months lead to the top";
    EXPECT_GE(player.Me().caught, 10) << "wanted ships";
}

}  // namespace
