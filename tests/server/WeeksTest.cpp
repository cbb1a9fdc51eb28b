// The weeks after the first evening, as somebody lives through them who looks in three times a day.
#include <gtest/gtest.h>

#include <deque>
#include <numeric>

#include "server/rules/Fleet.h"
#include "server/rules/Ship.h"
#include "tests/server/DailyPlayer.h"
#include "tests/support/Battle.h"

namespace {

constexpr int kDays = 60, kDaysPerWeek = 7;
constexpr int kFightsPerVisit = 6;
constexpr std::array kHoursUntilNextVisit = {5, 5, 14};
constexpr std::array kCentresToFightAt = {8, 11, 15, 19};
constexpr int kFightsWithEachPlan = 3, kMostRounds = 3;

class Weeks : public BattleTest {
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
    // Repaired, but what is being upgraded doesn't fight.
    List<Shared<Parts>> Ship() const {
        List<Shared<Parts>> ship = TellShip(player.Me());
        std::erase_if(ship, [](const Shared<Parts>& part) { return part->level == 0 || part->is_in_cargo; });
        for (const Shared<Parts>& part : ship) part->durability = 100;
        return ship;
    }
    // The strongest of these ships, up to that level, whom she would take on.
    static List<Shared<Parts>> FairFoe(const ShipStrength& mine, int level, int number) {
        while (level > 1 && ChanceToBeat(mine, StrengthOf(fleet::Cruiser(level, number))) < DailyPlayer::kFairChance)
            --level;
        return fleet::Cruiser(level, number);
    }
    // The server only reckons how her fights end. Real battles bear that out, every second at least and some with each
    // plan; what is proved already is not fought again. A few lost too many may be bad luck, so more fights decide.
    static void ExpectFairFights(const std::map<int, List<Shared<Parts>>>& shipsByCentre) {
        const int plans = fleet::CruiserPlans(), round = kFightsWithEachPlan * plans;
        std::set<int> beaten;
        for (const auto& [centre, ship] : shipsByCentre) {
            int won = 0, least = 0;
            for (int fight = 0; fight < kMostRounds * round; ++fight) {
                if (fight % round == 0) {
                    if (fight > 0 && won >= least) break;
                    least = static_cast<int>(std::ceil(0.5 * (fight + round)));
                }
                const int plan = fight % plans;
                if (won >= least && beaten.contains(plan)) continue;
                if (!Wins(ship, FairFoe(StrengthOf(ship), centre, fight), static_cast<uint64_t>(fight) + 1)) continue;
                ++won;
                beaten.insert(plan);
            }
            EXPECT_GE(won, least) << "on the first day of command centre " << centre;
        }
        EXPECT_EQ(std::ssize(beaten), plans) << "some of the server's ships can't be beaten";
    }
    DailyPlayer player;
};

TEST_F(Weeks, SixtyDaysGoOnAtAnEvenPace) {
    PlayFirstEvening();
    int level = player.Centre(), daysOfLevel = 1, daysOfLast = 1;
    std::deque<double> chances;  // of the last week
    std::map<int, List<Shared<Parts>>> ships;
    for (int day = 2; day <= kDays; ++day) {
        const int steps = player.steps;
        PlayDay();
        EXPECT_GT(player.steps, steps) << "on day " << day << " nobody wanted anything that she could do";
        EXPECT_TRUE(player.IsAskedToGrow()) << "on day " << day << " at command centre " << player.Centre();

        chances.push_back(player.ChanceAgainst(player.Centre()));
        if (chances.size() == kDaysPerWeek) {
            const double chance = std::accumulate(chances.begin(), chances.end(), 0.0) / kDaysPerWeek;
            EXPECT_GT(chance, 0.8) << "against her equals, in the week until day " << day;
            chances.pop_front();
        }

        // She looks in three times a day, so a level may seem a day longer than it is.
        EXPECT_LE(daysOfLevel, 2 * daysOfLast) << "on day " << day << " at command centre " << level;
        ++daysOfLevel;
        if (player.Centre() == level) continue;
        level = player.Centre();
        daysOfLast = std::exchange(daysOfLevel, 0);
        if (std::ranges::count(kCentresToFightAt, level) > 0) ships[level] = Ship();
    }
    EXPECT_GE(level, 19) << "two months lead to the top";
    EXPECT_GE(player.Me().caught, 10) << "wanted ships";
    ASSERT_EQ(ships.size(), kCentresToFightAt.size()) << "she passed a level within a day";
    ExpectFairFights(ships);
}

}  // namespace
