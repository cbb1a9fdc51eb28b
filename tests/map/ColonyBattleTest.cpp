/*
 * Fights for a colony from the map to the result screen and checks on the server whether it has
 * changed hands. Each attempt pairs the level of the command centre with that of the colony, and
 * names the outcome that is expected. PrepareAttempt writes both levels into the captain before
 * the map is opened, as the fight is built from what the server holds then. After that the battle
 * is stepped until its result has been sent.
 */
#include "battle/screens/UIBattlePanel.h"
#include "server/rules/Colonies.h"
#include "server/rules/Ship.h"
#include "tests/support/Battle.h"

namespace {

struct ColonyAttempt {
    int centre, colony;
    bool won;
};

class ColonyBattleTest : public BattleTest, public testing::WithParamInterface<ColonyAttempt> {};

// Hangar and lab are as high as the command centre allows, and the hangar is full of Natters.
void PrepareAttempt(Captain& captain, const ColonyAttempt& attempt) {
    for (const int kind : {Comandcenter, IC_hangar, IC_stydy_natter}) {
        OwnPart& part = *FirstOfKind(captain, kind);
        // The other parts climb from level 1 as long as there is a next level and it asks for no
        // higher centre than the attempt has.
        if (kind == Comandcenter) part.level = attempt.centre;
        else
            for (part.level = 1; const auto next = Numbers().GetGeneralParts(kind, part.level + 1); ++part.level)
                if (next->cc_level_limit > attempt.centre) break;
    }
    // Only whole craft count: 50 places for craft of 4 give 12. The hangar's level must be set by
    // now, as its row holds the number of places.
    captain.craft1 =
        RowOf(*FirstOfKind(captain, IC_hangar))->max_population_itct / Numbers().GetLUTItct(1, 1)->population_itct;
    captain.craft2 = 0;
    Colony& colony = captain.colonies[0];
    colony.level = attempt.colony;
    colony.guards1 = NativeGuards(colony.level);
}

}  // namespace

TEST_P(ColonyBattleTest, AFullHangarBeatsTheGuardOfAColonyThatIsNotFarAbove) {
    server.Arrange([](Captain& captain) { PrepareAttempt(captain, GetParam()); });
    Preferences::SetInt(Concat("PRE_COLONY_FIRST_", www->id_user), 0);
    Do({"tap m_btn_adventure"});
    Settle();
    Do({"approach colony", "touch 640 360"});
    Settle();
    // Each attempt gets the same dice from the attack on.
    Random::Seed(1);
    Do({"tap btnShort1"});
    Arrive();
    Do({"wait btnPause 20"});
    battle = BattleManager::instance();
    EXPECT_EQ(EnemyShip().listInterceptor.Count(), NativeGuards(GetParam().colony));
    // Asked at each step, this also plays for her: it calls the first craft whenever the panel
    // allows it, and is true once the result has been sent to the server.
    const auto over = [this] {
        if (battle->uiBattlePanel->bCallItctAble) battle->uiBattlePanel->CallItct(0);
        return server.Calls("do_result_colony.php") > 0;
    };
    ASSERT_TRUE(StepUntil(over, 200));
    server.Arrange([](Captain& captain) { EXPECT_EQ(captain.colonies[0].mine, GetParam().won); });
    Do({"wait uiBattleResult 20", "sleep 2.2", "tap uiBattleResult//btnResult", "gone BattleScene 5", "sleep 3"});
}

// The first hangar comes at level 3, and the story asks for a colony at level 5.
INSTANTIATE_TEST_SUITE_P(Levels, ColonyBattleTest,
                         testing::Values(ColonyAttempt{3, 3, true}, ColonyAttempt{5, 5, true},
                                         ColonyAttempt{8, 7, true}, ColonyAttempt{20, 20, true},
                                         ColonyAttempt{5, 12, false}));
