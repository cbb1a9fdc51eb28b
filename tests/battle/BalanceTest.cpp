// The map marks weaker targets in green and stronger ones in red. Here a captain finds out whether that is true.
#include <set>

#include "server/rules/Fleet.h"
#include "server/rules/Odds.h"
#include "server/rules/Space.h"
#include "tests/support/Battle.h"

namespace {

class BalanceTest : public BattleTest {
protected:
    static constexpr int kCentre = 2, kFightsOfAKind = 2;

    List<SectorObject> Map() {
        List<SectorObject> map;
        server.Obey(Format("do=level level={0}", kCentre));
        server.Arrange([&map](Captain& captain) {
            FillSector(captain);
            map = captain.objects;
        });
        return map;
    }

    // In a ship such as the first missions ask for.
    bool BeatsWithFirstGuns(const SectorObject& target) {
        BattlePlan{.mine = {{ATK_large_vulcan}, {ATK_large_vulcan}, {ATK_large_vulcan}, {ATK_laser}, {ATK_laser}},
                   .enemy = {{ATK_large_vulcan}},
                   .level = 1}
            .Start();
        PartsManager::instance()->arrBattleEnemyTempParts = ShipOf(target);
        return WinsWhatBegins();
    }
};

// The closest cases: the strongest of the weaker ones, and the weakest of the stronger ones.
TEST_F(BalanceTest, WeakerTargetsFallAndStrongerOnesWin) {
    List<SectorObject> map = Map();
    std::ranges::stable_sort(map, {}, [](const SectorObject& one) { return std::abs(one.object_level - kCentre); });
    for (const int type : {OBJ_npc, OBJ_monster})
        for (const bool weaker : {true, false}) {
            int fights = 0;
            for (const SectorObject& target : map) {
                if (target.object_type != type || target.object_level == kCentre) continue;
                if ((target.object_level < kCentre) != weaker || fights == kFightsOfAKind) continue;
                ++fights;
                EXPECT_EQ(BeatsWithFirstGuns(target), weaker)
                    << "kind " << type << ", level " << target.object_level << ", number " << target.id_object;
            }
            EXPECT_EQ(fights, kFightsOfAKind);
        }
}

// Both take as much of the ship's power, so neither may always win.
TEST_F(BalanceTest, FourLasersAreAMatchForSixLargeVulcans) {
    constexpr uint64_t kMostFights = 8;
    std::set<bool> outcomes;
    for (uint64_t seed = 1; seed <= kMostFights && outcomes.size() < 2; ++seed) {
        BattlePlan{
            .mine = std::vector<Piece>(4, {ATK_laser}), .enemy = std::vector<Piece>(6, {ATK_large_vulcan}), .level = 20}
            .Start();
        outcomes.insert(WinsWhatBegins(seed));
    }
    EXPECT_EQ(outcomes.size(), 2u);
}

// The server foresees battles to fill the map, and those who play for weeks within seconds take its word for it.
TEST_F(BalanceTest, ClearOddsComeTrueAtEveryLevel) {
    constexpr struct {
        int level, plan, enemyLevel, enemyPlan;
        bool monster;
    } fights[] = {{5, 2, 6, 2, true},    {9, 3, 8, 0, true},    {11, 4, 12, 2, false},
                  {14, 0, 15, 5, false}, {17, 0, 15, 5, false}, {18, 5, 16, 3, true}};
    for (const auto& fight : fights) {
        const auto mine = fleet::Cruiser(fight.level, fight.plan);
        const auto theirs = fight.monster ? fleet::Monster(fight.enemyLevel, fight.enemyPlan)
                                          : fleet::Cruiser(fight.enemyLevel, fight.enemyPlan);
        const double chance = ChanceToBeat(StrengthOf(mine), StrengthOf(theirs));
        EXPECT_GT(std::abs(chance - 0.5), 0.35) << "level " << fight.level;
        EXPECT_EQ(Wins(mine, theirs), chance > 0.5) << "level " << fight.level;
    }
}

}  // namespace
