// How a battle ends, what the enemy launches, and that a seed decides all of it.
#include "battle/screens/UIBattlePanel.h"
#include "core/player/PublicFunc.h"
#include "engine/drawing/Camera.h"
#include "engine/storage/Crypto.h"
#include "popups/BasePopupSelect.h"
#include "tests/support/Battle.h"
#include "weapons/craft/InterceptorController.h"

namespace {

class BattleRules : public BattleTest {
protected:
    bool Over() const { return battle->eGameState == EGameState::EGame_Destroy; }
    // A craft still aboard has the move state None, so launches show as a rising count.
    static int64_t EnemyCraftOut() {
        return std::ranges::count_if(EnemyShip().listInterceptor, [](const auto& craft) {
            return craft->icMoveState != InterceptorController::EIntercepMoveType::None;
        });
    }
};

// Nobody fires, so strength decides: one cannon faces two and the player loses when the two
// seconds run out. The counter ends at -1 while the panel reads 0. The later EndBattle call must
// not overwrite bWin.
TEST_F(BattleRules, TheStrongerShipWinsWhenTheTimeIsUpAndTheFirstOutcomeHolds) {
    Begin({{ATK_cannon}}, {{ATK_cannon}, {ATK_cannon}});
    HoldFire();
    battle->limitTime = 2;
    ASSERT_TRUE(StepUntil([&] { return Over(); }, 4));
    EXPECT_EQ(battle->limitTime, -1);
    EXPECT_EQ(battle->uiBattlePanel->m_txt_timter->text, "0");
    EXPECT_FALSE(battle->bWin);
    battle->EndBattle(false, true);
    EXPECT_FALSE(battle->bWin);
}

TEST_F(BattleRules, ATieGoesToThePlayer) {
    Begin({{ATK_cannon}}, {{ATK_cannon}});
    HoldFire();
    battle->limitTime = 0;
    ASSERT_TRUE(StepUntil([&] { return Over(); }, 2));
    EXPECT_TRUE(battle->bWin);
}

TEST_F(BattleRules, ThePauseAsksOnceAndNotAfterTheEnd) {
    Begin({{ATK_cannon}}, {{ATK_cannon}});
    Do({"tap btnPause", "background 1"});
    EXPECT_EQ(Clock::Scale(), 0);
    // The background could raise the pause question a second time. One No has to be enough, so a
    // second question behind the first would fail the next check.
    Do({"tap BasePopSelect//btnNo", "sleep 0.5"});
    EXPECT_FALSE(PopupManager::IsOpenPop(popups->basePopupSelect));
    battle->EndBattle(false, true);
    battle->uiBattlePanel->OnPause();
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(BattleRules, QuestionsFollowEachOtherWhileTheBattleIsHalted) {
    Begin({{ATK_cannon}}, {{ATK_cannon}});
    popups->OpenBaseSelectPopup("Another question", {}, {});
    // The popup that is already open keeps its place and the question about leaving waits behind
    // it. The first No reveals that question, the second leaves the clock running.
    Do({"background 1", "tap BasePopSelect//btnNo", "see STRKEY#EXIT#BATTLE#LOWLEVEL", "tap BasePopSelect//btnNo"});
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(BattleRules, TheLessonAboutPowerHaltsTheBattleAfterTheBackgroundToo) {
    Begin({{ATK_cannon}}, {{ATK_cannon}});
    Do({"sleep 1"});
    PartsManager::instance()->PartsPowerOffEvent1();
    // The lesson has already stopped the clock, so the background must neither add the pause
    // question nor start the clock again. Touching the dialog to its end does that.
    Do({"background 1"});
    EXPECT_FALSE(PopupManager::IsOpenPop(popups->basePopupSelect));
    EXPECT_EQ(Clock::Scale(), 0);
    Do({"while DialogPop touch 640 360"});
    EXPECT_EQ(Clock::Scale(), 1);
}

TEST_F(BattleRules, TheEnemyLaunchesHalfOfItsCraftAtOnceAndTheRestInDistress) {
    // enemyCraft is indexed by kind less one: seven of the first kind and two of the second. Half
    // of seven, rounded up, is the 4 seen first; the call for half hit points brings the other
    // three. The two of the second kind stay aboard to the end.
    Begin({.mine = {{ATK_cannon}}, .enemy = {{ATK_cannon}}, .enemyCraft = {7, 2}});
    HoldFire();
    battle->bImmortalMode = true;
    Steps(150);
    EXPECT_EQ(EnemyCraftOut(), 4);
    battle->InterceptorGoHpHalf();
    Steps(150);
    EXPECT_EQ(EnemyCraftOut(), 7);
    battle->InterceptorGoPartsDestroy();
    Steps(100);
    EXPECT_EQ(EnemyCraftOut(), 7);  // The last kind never leaves.
}

TEST_F(BattleRules, StatisticsSumEachKindAndSortBothWays) {
    Begin({{ATK_cannon}, {ATK_laser}, {ATK_cannon}}, {{ATK_cannon}});
    // Each cannon gets 40 and the rest 0, so the laser with 60 leads the list by part, while the
    // cannons together, 40 + 40 = 80, lead the list by kind.
    for (PartsController& part : MyShip().AllParts()) part.totalDamage = part.kind_parts == ATK_cannon ? 40 : 0;
    Mine(ATK_laser).totalDamage = 60;
    EXPECT_EQ(battle->SortBattleInfomation(false).front()->kind_parts, ATK_laser);
    const auto kinds = battle->SortBattleInfomationParts(false);
    EXPECT_EQ(kinds.begin()->first, ATK_cannon);
    // The percentages of a kind are added, not averaged: two whole cannons at 100 give 200.
    EXPECT_EQ(kinds.At(ATK_cannon).duraper, 200);
    EXPECT_EQ(battle->fMyMaxDamageParts, 80);
    battle->eShowSituationtype2 = ESituationType2::edamage_rev;
    EXPECT_EQ(battle->SortBattleInfomationParts(false).begin()->first, Comandcenter);
}

TEST_F(BattleRules, ASeedGivesTheSameBattleAtAnyFrameRate) {
    const BattlePlan plan{
        .mine = {{ATK_large_vulcan}, {ATK_laser}, {ATK_guidemissile}, {ATK_energyball}, {DEF_section}},
        .enemy = {{ATK_cannon}, {ATK_vulcan}, {DEF_all}},
        .enemyCraft = {3}};
    std::vector<std::vector<int>> outcomes;
    for (const double frame : {1.0 / 60, 1.0 / 30, 1.0 / 8}) {
        Begin(plan, 7);
        // Both counters are set by hand so that each run has the same fifteen seconds ahead,
        // whatever Begin used up.
        battle->fChecktime = 0;
        battle->limitTime = 15;
        // What is still in flight at the end lands within the next seconds.
        WaitFor(
            "the end of the battle", [this] { return Over(); }, frame);
        for (double waited = 0; waited < 4; waited += frame) App::Frame(frame);
        std::vector<int>& damage = outcomes.emplace_back();
        for (const ShipData* ship : {&MyShip(), &EnemyShip()})
            for (const PartsController& part : ship->AllParts()) damage.push_back(part.totalDamaged);
        Arrive();
        popups->CloseBaseSelectPopup();
        battle->GoToGameScene();
        Settle(90);
    }
    // Three battles without a single hit would be equal too, so the first must hold some damage.
    EXPECT_NE(outcomes[0], std::vector<int>(outcomes[0].size()));
    EXPECT_EQ(outcomes[1], outcomes[0]);
    EXPECT_EQ(outcomes[2], outcomes[0]);
}

TEST_F(BattleRules, TheCameraShowsAllOfTwoLargeShips) {
    PartsManager::instance()->fEnemyShipScale = 3;
    const std::vector<Piece> guns(10, {ATK_wide_laser});
    Begin(guns, guns);
    const Area screen{Vec2(0), App::WindowSize()};
    for (const ShipData* ship : {&MyShip(), &EnemyShip()})
        for (const PartsController& part : ship->AllParts()) {
            // Only the position of a part is tested, so its outline may still reach over the edge.
            EXPECT_TRUE(screen.Contains(Camera::Main()->ToScreen(part.object->Position()))) << part.kind_parts;
        }
}

TEST_F(BattleRules, AStagedBattleNeedsNoServer) {
    Screens::Load("TestBattle");
    // This test does not use Begin, so it fetches the manager itself. The instance can be null
    // while the screen loads.
    ASSERT_TRUE(StepUntil([this] {
        battle = BattleManager::instance();
        return battle && battle->eGameState == EGameState::EGame_Battle;
    }));
    EXPECT_EQ(battle->battleType, BattleKind::kPlayer);
    EXPECT_EQ(MyShip().listParts[1]->dataParts->id_parts, 101);
    EXPECT_EQ(EnemyShip().listParts[1]->dataParts->id_parts, 1001);
    for (const ShipData* ship : {&MyShip(), &EnemyShip()})
        for (const PartsController& part : ship->AllParts()) EXPECT_TRUE(part.bConnectPower) << part.kind_parts;
    EXPECT_TRUE(StepUntil([] { return Mine(ATK_laser).totalDamage > 0; }));
    battle->ForecdWinBattle();
    Do({"wait uiBattleResult 1"});
    EXPECT_EQ(server.Calls("do_result_pvp.php"), 0);
}

TEST(BattleText, IsPackedWithALengthThatIsNotTrusted) {
    for (const std::string& text : {std::string(), std::string("함대"), std::string(5000, 'x')})
        EXPECT_EQ(BattleManager::Decompress(BattleManager::Compress(text)), text);
    std::string bytes = *Crypto::FromBase64(BattleManager::Compress("fleet"));
    // The first four bytes hold the length. replace gets the count 4 because a literal with zero
    // bytes would otherwise end early. bytes changes in place, so the second pass overwrites the
    // length from the first.
    for (const char* length : {"\xff\xff\xff\x7f", "\x01\x00\x00\x00"})
        EXPECT_FALSE(BattleManager::Decompress(Crypto::ToBase64(bytes.replace(0, 4, length, 4))));
    EXPECT_FALSE(BattleManager::Decompress("AA=="));
}

}  // namespace
