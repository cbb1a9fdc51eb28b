// A new player who does only what she is shown, while the game ends or the server refuses under her hands.
#include "base/construction/UIConstructionPanel.h"
#include "battle/parts/PartsController.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/basics/Numbers.h"
#include "engine/widgets/Input.h"
#include "game/GameManager.h"
#include "missions/tutorial/TutorialManager.h"
#include "popups/PopupManager.h"
#include "server/Captain.h"
#include "server/rules/Ship.h"
#include "shared/PartKinds.h"
#include "ship/PartsManager.h"
#include "tests/support/Player.h"

namespace {

// Plays by looking at the screen. FollowUntil answers whatever DoWhatIsShown finds until its goal
// is met, and the other Follow helpers only set such goals. How far she has come is read from
// PublicVar::tutoIdx in the game and from the captain on the server, which is kept while the game
// is closed and opened again.
class TutorialTest : public PlayerTest {
protected:
    explicit TutorialTest(const GameServer::Options& options = {.tutorial = true}) : PlayerTest(options) {}

    // Goes on to the next root when the object found in this one is hidden. The result is empty if
    // no root shows it, so it also serves as a test.
    static Ref<Object> Shown(const char* name) {
        for (const Object* root : WorldRoots())
            if (const Ref<Object> found = root->FindByName(name); found && found->Shown()) return found;
        return {};
    }
    // Whatever lies in front of the button gets the touch.
    static void TouchIfShown(const char* popup, const char* button) {
        // A popup that is not there is passed over, but once it is shown the button must exist in
        // it.
        if (!Shown(popup)) return;
        const Rect& rect = *Shown(popup)->FindByName(button)->rect;
        // Turns a place in the window into the 1280 by 720 that touch expects. In a window of 2560
        // by 1440, a centre at 1920, 360 becomes 960, 180.
        const Vec2 place = rect.ToScreen(rect.Own().Centre()) / App::WindowSize() * Vec2(1280, 720);
        Do({Concat("touch ", RoundToInt(place.x), " ", RoundToInt(place.y))});
    }
    static void DoWhatIsShown() {
        // A message is answered alone, and whatever else is shown waits for the next round.
        if (Shown("BasePop")) return TouchIfShown("BasePop", "okBtn");
        TouchIfShown("BasePopSelect", "btnNo");
        TouchIfShown("Pop_Blackmarket_Package", "btnExit");
        // The order decides who is served when several are shown: the hand, then the part to drag,
        // then results and calls, and the talks last. Only one of them is answered in a round.
        if (Shown("btnEffect")) TouchIfShown("rtEffect", "btnEffect");
        else if (Shown("GuideStart")) Do({"sleep 0.5", "drag GuideStart GuideGoal"});
        else if (Shown("uiBattleResult") || Shown("PhonePop")) Do({"back"});
        else if (Shown("DialogPop") || Shown("LogbookNoticePop") || Shown("LevelupEff")) Do({"touch 640 100"});
    }
    static void FollowUntil(const std::function<bool()>& reached) {
        constexpr double kLongestWay = 300;  // seconds
        // The goal is tested before anything is done, so a goal already met costs no touch. The
        // short sleep after each round lets the game run on.
        for (const double end = Clock::Running() + kLongestWay; !reached(); Do({"sleep 0.01"})) {
            if (Clock::Running() > end) {
                ADD_FAILURE() << "stuck at step " << PublicVar::tutoIdx;
                // Thrown so that the test ends from any depth of helpers; the failure above only
                // records the step.
                throw std::runtime_error("the player gives up");
            }
            DoWhatIsShown();
        }
    }
    static void FollowToStep(int step) {
        // Waits for exactly this number, as the steps do not rise in the order of play: in the
        // first test 38 is followed by 411, and 415 by 56.
        FollowUntil([step] { return PublicVar::tutoIdx == step; });
    }
    void FollowIntoRefusal(const char* script) {
        server.Refuse(script, 31, 13);
        // The calls are counted once, when the lambda is made, so only a new call ends the wait:
        // after two earlier calls it takes a third. The refusal is lifted only when the replies
        // are in, so that this call still meets it.
        FollowUntil([this, script, before = server.Calls(script)] { return server.Calls(script) > before; });
        Http::WaitForAll(10);
        server.Behave();
    }
    static void EndGameAndStartAgain() {
        Http::Finish(5);
        App::Close();
        // The test's process lives on, and the game's statics with it. They are reset between
        // closing and opening, or the new start would find the values of the old one. Objects held
        // from before must not be used afterwards.
        ResetGameStatics();
        App::Open({.headless = true});
        ComeBack();
    }
    void FollowToTheEnd() {
        // The scene, the manager's home and the step are tested in this order, because each can
        // only be read once the one before is there.
        FollowUntil([] {
            return Screens::Loaded("GameScene") && GameManager::instance()->home &&
                   GameManager::instance()->home->tutorial_step == -1;
        });
        EXPECT_EQ(PublicVar::tutoIdx, -1);
        EXPECT_FALSE(Shown("TutorialTouchEffectPop"));
        // Arrange is used only to look at the captain. The counts are exact, so a gun or a level
        // that was given twice after a restart or a refusal would show as well as one that was
        // lost.
        server.Arrange([](Captain& captain) {
            EXPECT_EQ(captain.tutorial, -1);
            EXPECT_EQ(CentreLevel(captain), 2);
            EXPECT_EQ(std::ranges::count(captain.parts, int{ATK_large_vulcan}, &OwnPart::kind), 2);
        });
    }
};

TEST_F(TutorialTest, WhereverTheGameEndsTheNextStartGoesOn) {
    JoinAsGuest();
    // In the dialogues, with work half done, with a request on its way, and in the battle.
    for (const int step : {4, 13, 24, 25, 34, 38, 411, 413, 415, 56, 58, 59, 64, 69}) {
        SCOPED_TRACE(step);
        FollowToStep(step);
        // Without this wait the game would end before the battle has begun.
        if (step == 58) Do({"wait BattleScene", "sleep 3"});
        // Ends the game only after the server has counted the request for the upgrade.
        if (step == 64) FollowUntil([this] { return server.Calls("do_parts_upgrade.php") > 0; });
        EndGameAndStartAgain();
    }
    FollowToTheEnd();
}

TEST_F(TutorialTest, NoRefusalLeavesThePlayerStuck) {
    constexpr const char* kChapter = "do_tutorial_step.php";
    // Each pair names a step to reach and the script to be refused next. Where a step stands
    // several times, the refusal must leave her there or lead her back, or FollowToStep runs out
    // of time.
    const std::pair<int, const char*> refusals[] = {{4, "do_parts_repair_all.php"},
                                                    {4, "do_parts_repair_finish.php"},
                                                    {4, kChapter},
                                                    {22, "sc_black_box.php"},
                                                    {22, "sc_mail_box.php"},
                                                    {22, kChapter},
                                                    {32, "do_formation_redesign.php"},
                                                    {34, kChapter},
                                                    {43, "do_parts_construct.php"},
                                                    {413, "do_parts_construct_finish.php"},
                                                    {413, kChapter},
                                                    {53, "sc_object_monster.php"},
                                                    {53, "do_monster.php"},
                                                    {53, "do_result_monster.php"},
                                                    {58, kChapter},
                                                    {63, "do_parts_upgrade.php"},
                                                    {64, "do_parts_upgrade_finish.php"},
                                                    {69, kChapter}};
    JoinAsGuest();
    for (const auto& [step, script] : refusals) {
        SCOPED_TRACE(Concat(script, " after step ", step));
        FollowToStep(step);
        FollowIntoRefusal(script);
    }
    FollowToTheEnd();
}

TEST_F(TutorialTest, ASlowPlayerOnABadLineGetsThrough) {
    JoinAsGuest();
    // Set after joining, so only the tutorial is slow. The delay belongs to Http and not to this
    // fixture, which is why the last line sets it back to 0.
    Http::DelayReplies(2);
    FollowUntil([] { return static_cast<bool>(Shown("m_btn_repair_immediately")); });
    EXPECT_TRUE(GameManager::instance()->uiConstruction->m_btn_repair_immediately->interactable);
    FollowToStep(413);
    Do({"wait btnEffect", "wait LevelupEff 60"});  // The gun is finished while she hesitates.
    FollowToStep(64);
    FollowIntoRefusal("do_parts_upgrade.php");
    // The refused upgrade has to be explained to her and to take her back from step 64 to 63, from
    // where she comes to 64 again.
    Do({"wait BasePop 10", "see STRKEY#TUTORIAL#AGAIN"});
    FollowToStep(63);
    FollowToStep(64);
    // A broken line is treated differently from a refusal: it leads to the login screen, and the
    // tutorial must go on from there.
    server.BreakOff("do_parts_upgrade.php");
    FollowUntil([] { return Screens::Loaded("ReLoginScene"); });
    server.Behave();
    FollowToTheEnd();
    Http::DelayReplies(0);
}

TEST_F(TutorialTest, ATapBesideTheHandAndTheBackKeyDoNothing) {
    JoinAsGuest();
    FollowToStep(22);
    Do({"sleep 5", "touch 1180 60", "touch 640 360", "back", "sleep 1"});  // The button's reveal is over by then.
    // Step, screen and selection must all be as they were before the touches.
    EXPECT_EQ(PublicVar::tutoIdx, 22);
    EXPECT_TRUE(GameManager::instance()->IsMain());
    EXPECT_FALSE(GameManager::instance()->selectParts);
}

TEST_F(TutorialTest, APartDroppedOnAnotherCanBeDraggedOn) {
    JoinAsGuest();
    FollowUntil([] { return static_cast<bool>(Shown("GuideStart")); });
    Do({"sleep 1", "drag GuideStart by 60 30", "sleep 1", "see STRKEY#ERR#MORE#POWER"});
    // Lying on the command centre, the part must still be there to take hold of, as the next two
    // drags do.
    Do({"drag GuideStart parts_comandcenter_lv1", "sleep 1"});
    EXPECT_FALSE(Shown("Hand")) << "it points to where the part was";
    Do({"drag GuideStart by 60 30", "sleep 1"});
    // Let go 77 beside the goal, the part must still be accepted and bring step 34.
    Do({"press GuideStart", "move GuideGoal", "move by 77 0", "release"});  // The arrows begin at the part.
    EXPECT_EQ(PublicVar::tutoIdx, 34);
}

TEST_F(TutorialTest, NoHandPointsToAPlaceThatIsTaken) {
    JoinAsGuest();
    FollowUntil([] { return static_cast<bool>(Shown("GuideStart")); });
    // The offset carries the gun to the very place where the next guide would point. If the layout
    // at the start changes, it has to be measured again, or the check below tests nothing.
    Do({"sleep 1", "drag GuideStart by 219 176 1", "sleep 1", "tap btnEffect", "sleep 1"});
    ASSERT_EQ(PublicVar::tutoIdx, 34);
    EXPECT_FALSE(Shown("GuideGoal")) << "the gun lies there";
}

TEST_F(TutorialTest, TheHandFindsAPartThatWasLeftFarAway) {
    JoinAsGuest();
    FollowToStep(32);
    // The running game does not take part in this change, so it is ended and started again to load
    // the new place.
    server.Arrange(
        [](Captain& captain) { PlaceOf(PresentLayout(captain), FirstOfKind(captain, ATK_large_vulcan)->id)->y = 14; });
    EndGameAndStartAgain();
    FollowToStep(32);
    Do({"tap btnEffect", "gone TutorialTouchEffectPop 1"});
}

TEST_F(TutorialTest, AThumbThatWasDownBeforeTheHandCameTakesNothingOutOfSight) {
    // The steps of joining are done singly here, because the finger must go down before the last
    // tap that leads into the game.
    Begin();
    Do({"wait LoginScene 20", "tap btnAll", "tap btnStart", "tap btnEu"});
    Input::Feed({.finger = 1, .position = {640, 10}, .phase = Touch::Phase::Began});
    Do({"tap btnOk", "wait GameScene 20"});
    float x = 0;
    const auto swipe = [&x] {
        // Runs from 0 to 1200 in steps of 10 and then begins at 0 again. The finger is never
        // lifted.
        x = x < 1200 ? x + 10 : 0;
        Input::Feed({.finger = 1, .position = {x, 10}, .phase = Touch::Phase::Moved});
    };
    // The goal is tested in every round, so swiping inside it keeps the thumb moving while she
    // follows the tutorial.
    FollowUntil([&swipe] {
        swipe();
        return PublicVar::tutoIdx == 4;
    });
    for (int frame = 0; frame < 60; ++frame) {
        swipe();
        Frames(1);
    }
    // The centre of the hand must still lie in the window after 60 more frames of swiping.
    const Rect& hand = *Shown("btnEffect")->rect;
    EXPECT_TRUE((Area{Vec2(0), App::WindowSize()}).Contains(hand.ToScreen(hand.Own().Centre())));
}

class MachineTest : public TutorialTest, public testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(FramesPerSecond, MachineTest, testing::Values(8, 60));

TEST_P(MachineTest, TheTutorialNeverBeginsAChapterAgain) {
    JoinAsGuest();
    App::SetFrameRate(GetParam());
    FollowToTheEnd();
    // The one login is that of joining. A second would mean that the game had gone back to its
    // start on the way.
    EXPECT_EQ(server.Calls("do_login.php"), 1);
}

class EquipmentLessonTest : public TutorialTest {
protected:
    // These options replace the default ones as a whole, so tutorial is not set here and keeps the
    // value that Options gives it.
    EquipmentLessonTest() : TutorialTest({.advanced = true}) {}

    static void ComeHomeToTheLesson() {
        Preferences::SetInt("PRE_PVP_MENU_OPEN", 1);
        JoinAsGuest();
        Do({"server do=lock menu=6"});
        // The lock is changed on the server while the game runs, and a new start takes it up. The
        // steps after it clear away what would cover the lesson.
        EndGameAndStartAgain();
        Do({"sleep 6", "while TierUpDownEffect back", "sleep 1", "tap btnOption", "sleep 1", "back"});
    }
};

TEST_F(EquipmentLessonTest, TheGiftStaysOnItsPartWhenTheShipIsBuiltAnew) {
    ComeHomeToTheLesson();
    FollowUntil([] { return static_cast<bool>(Shown("btnEffect")); });
    PopupManager::instance()->OpenTierUpDownPopup(1, {});
    Do({"sleep 1", "tap TierUpDownEffect//btnOk", "gone TierUpDownEffect 5"});  // The hand makes way for it.
    // The id is kept instead of the controller, so the check after RebuildHomeShip does not lean
    // on an object of the former ship.
    const int centre = PartsManager::instance()->GetMyCCPartsController()->dataParts->id_parts;
    FollowUntil([centre] { return static_cast<bool>(PublicFunc::instance()->GetMyEquipItem(centre, 1)); });
    GameManager::instance()->RebuildHomeShip();
    EXPECT_TRUE(PublicFunc::instance()->GetMyEquipItem(centre, 1));
}

TEST_F(EquipmentLessonTest, ARefusedGiftEndsItAndLeavesTheInventory) {
    ComeHomeToTheLesson();
    FollowIntoRefusal("do_equip_tuto.php");
    // After the refusal the popup must yield to the back key, and the image that blocks touches
    // must go within a second.
    Do({"sleep 1", "while TutorialTouchEffectPop back", "gone objCantTouchImage 1"});
    // The item with id -1 must not stay behind among her things once the lesson has ended.
    EXPECT_FALSE(PublicFunc::instance()->GetMyItemWhithId(-1));
}

using OpeningTest = PlayerTest;

TEST_F(OpeningTest, SkippedAtAnyPointItLeadsToTheTitleAndDoesNotComeAgain) {
    for (const char* moment : {"sleep 1", "sleep 9", "sleep 22", "wait callBtn 60"}) {
        SCOPED_TRACE(moment);
        // Skipping marks the opening as seen, so each round clears the mark; otherwise the wait
        // for OpeningScene would fail from the second moment on.
        Preferences::SetInt(OpeningManager::kSeenPreference, 0);
        Begin();
        Do({"wait OpeningScene 20", moment, "tap OpeningCanvas/btnSkip", "wait LoginScene"});
    }
    // The mark is not cleared this time, so the opening has to stay away and let her through to
    // the sector.
    JoinAsGuest();
    Do({"sleep 3", "tap m_btn_adventure", "wait Sector"});
}

}  // namespace
