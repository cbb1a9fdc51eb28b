// The map marks weaker targets in green and stronger ones in red. Here a captain finds out whether that is true.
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
        const auto reached = [](EGameState state) {
            return BattleManager::IsCreate() && BattleManager::instance()->eGameState >= state;
        };
        EXPECT_TRUE(StepUntil([&] { return reached(EGameState::EGame_Battle); }));
        EXPECT_TRUE(StepUntil([&] { return reached(EGameState::EGame_Destroy); }, 200));
        const bool won = BattleManager::instance()->bWin;
        BattleManager::instance()->GoToGameScene();
        EXPECT_TRUE(StepUntil([] { return !BattleManager::IsCreate(); }));
        return won;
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

}  // namespace
