// From the makers' mark to the game, as players go through it.
#include "boot/login/UISelectServer.h"
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/services/SignIn.h"
#include "engine/storage/Assets.h"
#include "engine/widgets/Widgets.h"
#include "missions/EventManager.h"
#include "popups/BasePopupSelect.h"
#include "popups/PopupManager.h"
#include "popups/story/DialogPopup.h"
#include "tests/support/Player.h"

namespace {

using StartTest = PlayerTest;

TEST_F(StartTest, ANewPlayerIsInAfterFourTapsAndAReturningOneWithoutAny) {
    JoinAsGuest();
    // The account's number is the proof: a start that made a new player instead of finding the old
    // one would give another.
    const int account = Account();
    EXPECT_GT(account, 0);
    ComeBack();
    EXPECT_EQ(Account(), account);
}

TEST_F(StartTest, TheBarFillsInThirds) {
    float last = 0;
    Begin();
    // Looks the bar up in each frame, since it need not be there yet. It may shrink by up to 4 and
    // must grow by less than 140 from one frame to the next. As it ends above 390, a third is
    // about 130, so a leap over more than one third fails.
    WaitFor("the login screen", [&last] {
        if (const Ref<Object> bar = Object::FindAnywhere("rtLoadingFront")) {
            EXPECT_GE(bar->rect->Width() + 4, last);
            EXPECT_LT(bar->rect->Width() - last, 140);
            last = bar->rect->Width();
        }
        return Screens::Loaded("LoginScene");
    });
    EXPECT_GT(last, 390);
}

TEST_F(StartTest, AnUpdateOfTheTextsReachesWhoeverHasPlayedBefore) {
    // Puts an old version and an old text in store before the start. At the login screen the
    // stored text must equal the one that comes with the game.
    Documents::Write("VERSION", "1162@1@\n1162@1@\n1162@1@\n");
    Documents::Write("EN", "STRKEY#GUILD @ Club@\n");
    Begin();
    Do({"wait LoginScene 20"});
    EXPECT_EQ(Documents::Read("EN"), Assets::Read("Txt/EN"));
}

TEST_F(StartTest, NobodyStartsWithoutBothConsents) {
    Begin();
    Do({"wait LoginScene 20", "tap btnTermMore", "see STRKEY#TERMSOFSERVICE#TEXT", "tap okBtn"});
    Do({"tap btnPrivacyMore", "see STRKEY#PRIVACYPOLICY#TEXT", "tap okBtn", "tap btnTermCheck"});
    const Ref<Button> start = Object::FindAnywhere("btnStart")->Get<Button>();
    EXPECT_FALSE(start->interactable);
    Do({"tap btnPrivacyCheck"});
    EXPECT_TRUE(start->interactable);
    // Both boxes are ticked here, so this key clears them both, while from empty boxes it ticks
    // both. The start key must close again, and no consent may be on record.
    Do({"tap btnAll"});
    EXPECT_FALSE(start->interactable);
    EXPECT_FALSE(PublicFunc::instance()->GetAgreeTermsOfService());
}

TEST_F(StartTest, OnlyTheTestersCodeUnlocksTheirServer) {
    Begin();
    Do({"wait LoginScene 20"});
    // The panel is not open yet, so the search has to include hidden objects.
    const Ref<UISelectServer> servers = Object::FindAnyOf<UISelectServer>(Hidden::Include);
    const struct {
        const char *code, *typed;
        bool unlocks;
    } cases[] = {{"", "", false}, {"open", "", false}, {"open", "shut", false}, {"open", "open", true}};
    // In the first case code and entry are equal and the server still stays locked, so a mere
    // comparison would not do. The case that unlocks comes last, because a server once unlocked
    // would spoil the checks after it.
    for (const auto& [code, typed, unlocks] : cases) {
        Settings::Get().qa_code = code;
        servers->hiddenInput->onEnd(typed);
        EXPECT_EQ(servers->btnEtc->object->Active(), unlocks) << code << "/" << typed;
    }
    // Settings and the testers' mode outlive this test, so both are put back.
    Settings::Get().qa_code.clear();
    PublicFunc::instance()->SetAbleQAMode(false);
}

TEST_F(StartTest, ARefusedLoginLeavesAWayIn) {
    JoinAsGuest();
    const int account = Account();
    // The account itself still exists on the server. Once the message is closed, the guest key
    // must lead back to it and not to a new one.
    server.Refuse("do_login.php", 91, 1);
    Begin();
    Do({"wait LoginScene 20", "see STRKEY#ERR#LOGIN#FAIL#NOUSER", "back", "gone BasePop 2", "tap btnShowLogin"});
    server.Behave();
    Do({"tap btnGuest", "wait GameScene 20"});
    EXPECT_EQ(Account(), account);
}

TEST_F(StartTest, AHomeScreenThatIsRefusedWithoutAWordCanBeTriedAgain) {
    // Set before joining, so the very first home screen fails. OK then leads through a new login,
    // and the tap on the options shows that the game can be used afterwards.
    server.Refuse("sc_home.php", 1, 17);
    JoinAsGuest();
    Do({"see STRKEY#SERVERERR"});
    server.Behave();
    Do({"tap okBtn", "wait ReLoginScene", "wait GameScene 20", "tap btnOption"});
}

TEST_F(StartTest, WhoHasLostHerAccountIsAskedBeforeSheBeginsAsAGuest) {
    JoinAsGuest();
    // The game now remembers a kind of sign-in for which there is no account. Back answers the
    // question without agreeing, and the login screen must still offer its keys.
    PublicFunc::instance()->SetLoginType(static_cast<int>(ELoginType::wayfar));
    Begin();
    Do({"wait LoginScene 20", "see STRKEY#GUESTLOGINNOTICE", "back", "gone BasePopSelect 2", "tap btnShowLogin",
        "tap btnGuest", "wait GameScene 20"});
}

TEST_F(StartTest, ASignInThatThisDeviceLacksLeavesTheKeys) {
    JoinAsGuest();
    // The remembered sign-in does not work here. No message is expected, only the usual keys.
    PublicFunc::instance()->SetLoginType(static_cast<int>(ELoginType::gamecenter));
    Begin();
    Do({"wait LoginScene 20", "tap btnShowLogin", "tap btnGuest", "wait GameScene 20"});
}

TEST_F(StartTest, ALostSessionIsRenewedOrLeadsBackToTheTitle) {
    JoinAsGuest();
    const int account = Account();
    Do({"sleep 2"});
    PublicFunc::instance()->AddScene("BattleScene");
    Do({"sleep 1"});
    // First the server accepts the login, and the player returns from the battle to the same
    // account. The second time it refuses, and OK must lead to the title with its keys.
    WWWServer::instance()->ReLogin();
    Clock::SetScale(0);  // Until the screen changes, a tap can still stop the battle.
    Do({"wait ReLoginScene", "wait GameScene 20"});
    EXPECT_EQ(Account(), account);
    server.Refuse("do_login.php", 91, 1);
    WWWServer::instance()->ReLogin();
    Do({"wait ReLoginScene", "tap okBtn", "wait LoginScene 20", "tap btnShowLogin"});
}

TEST_F(StartTest, ALoginThatBrokeOffIsNotRepeatedBehindANewerOne) {
    JoinAsGuest();
    Do({"sleep 2"});
    server.BreakOff("do_login.php");
    WWWServer::instance()->ReLogin();
    for (int frame = 0; frame < 90; ++frame) {  // Three tries fail, and the fourth is due in a second or so.
        Http::WaitForAll(10);
        App::Frame();
    }
    server.Behave();
    // With the reply to the new login held for three seconds, the fourth try of the old one would
    // fall due while the new one is still on its way. It must have been dropped by then.
    Http::DelayReplies(3);
    WWWServer::instance()->ReLogin();
    Do({"wait GameScene 40"});
}

TEST_F(StartTest, WhatAGameThatWasLeftHasAskedForDisturbsNoLogin) {
    JoinAsGuest();
    Do({"sleep 2"});
    Http::DelayReplies(60);
    // This request is still unanswered when she logs out, as its reply is held for 60 seconds.
    // Half a minute later nothing of it may show up as a message on the login screen.
    WWWServer::instance()->ReqBasic({});
    WWWServer::instance()->LogOut();
    Do({"wait LoginScene 20", "sleep 31"});
    EXPECT_EQ(PopupManager::instance()->IsShowPop(), 0);
}

TEST_F(StartTest, NoTalkOrQuestionThatWaitsForTheScreenFollowsIntoTheNextLogin) {
    constexpr int kBusyRobots = 1;
    JoinAsGuest();
    Do({"sleep 2"});
    PublicVar::tutoIdx = -1;
    // Occupies the screen, so the talk and the question below have to wait their turn.
    PopupManager::instance()->OpenBasePopup("Busy");
    EventManager::instance()->SetEvents({Make<NxEvent>(NxEvent{.id_event = 1, .id_lut_event = kBusyRobots})});
    EventManager::instance()->CNeedConstructRobot();
    PublicFunc::instance()->listInapp["uranium"] = {};  // A store sells it, so she is asked whether to go there.
    PublicFunc::instance()->AskToBuyUranium();
    // Keeps the login under way while the two checks are made. The old popup is gone with its
    // screen by then, and neither of those that waited may step into its place.
    Http::DelayReplies(3);
    WWWServer::instance()->ReLogin();
    Do({"wait ReLoginScene", "sleep 1"});
    EXPECT_FALSE(PopupManager::IsOpenPop(PopupManager::instance()->dialogPopup));
    EXPECT_FALSE(PopupManager::IsOpenPop(PopupManager::instance()->basePopupSelect));
    Http::DelayReplies(0);
    Do({"wait GameScene 20"});
}

TEST_F(StartTest, WhoeverLoggedOutChoosesHowToSignIn) {
    JoinAsGuest();
    const int guest = Account();
    WWWServer::instance()->LogOut();
    Do({"wait LoginScene 20", "touch 640 100"});
    // The session ends with the account's next login, which the game notices when it is touched after a while.
    const std::string device = PublicFunc::instance()->GetUUID();
    server.Answer("do_login.php", JsonObject({{"login_type", 100}, {"input_id", ""}, {"uuid", device}}).ToJson());
    // The time is worked out once, when the lambda is made, so the wall clock stands still 2000
    // seconds ahead until it is put back below.
    Clock::ReplaceWall([later = Clock::UnixExact() + 2000] { return later; });
    Do({"tap btnShowLogin", "sleep 3"});
    Clock::ReplaceWall({});
    // The cast throws if another kind of sign-in is in use, so this test works only with the
    // desk's. Cancelling must bring a message and leave the same key ready for a second try.
    auto& desk = dynamic_cast<DeskSignIn&>(SignIn::Get());
    desk.cancels = true;
    Do({"tap btnGoogle", "see STRKEY#ERR#FAILLOGINTRYAGAIN"});
    desk.cancels = false;
    Do({"tap btnGoogle", "wait GameScene 20"});
    EXPECT_NE(Account(), guest);
}

TEST_F(StartTest, WhoeverLoggedOutComesInByTheRegionsWhoseFirstOkOnlyTakesOne) {
    JoinAsGuest();
    WWWServer::instance()->LogOut();
    // The first OK only takes the region: three seconds later the game has still not loaded. The
    // second round through the same panel logs in.
    Do({"wait LoginScene 20", "touch 640 100", "tap btnSelectserver", "tap btnOk", "sleep 3"});
    EXPECT_FALSE(Screens::Loaded("GameScene"));
    Do({"tap btnSelectserver", "tap btnOk", "wait GameScene 20"});
}

TEST_F(StartTest, TheServerIsNotChangedDuringALogin) {
    JoinAsGuest();
    WWWServer::instance()->LogOut();
    Do({"wait LoginScene 20", "touch 640 100", "tap btnShowLogin"});
    Http::DelayReplies(3);
    // Two of the three seconds have passed, so the login is still waiting for its reply. The
    // search that follows leaves out hidden objects and finds the panel only if the tap has opened
    // it.
    Do({"tap btnGoogle", "sleep 2", "tap btnSelectserver"});
    EXPECT_FALSE(Object::FindAnyOf<UISelectServer>());
    Http::DelayReplies(0);
    Do({"wait GameScene 20"});
}

TEST_F(StartTest, ALoginThatFailedIsTriedAgainWhicheverMessageWasReadLast) {
    Begin();
    Do({"wait LoginScene 20", "tap btnAll", "tap btnStart", "tap btnEu"});
    server.Refuse("do_version_and_lut_check.php", 1, 52);
    Do({"tap btnOk", "see STRKEY#ERR#BLACKBOX#NOENOUGH"});
    // Now another message is the last one read. A single OK must still start the failed login
    // again.
    PopupManager::instance()->OpenBasePopup("STRKEY#ERR#OPENLINK");
    server.Behave();
    Do({"tap okBtn", "wait GameScene 20"});
}

TEST_F(StartTest, WhateverFailsAtTheStartCanBeTriedAgain) {
    constexpr const char *version = "sc_server.php", *check = "do_version_and_lut_check.php";
    // Pairs the message that the player sees with the failure that causes it. The same refusal can
    // be treated differently at the start than later on, as the notes on single rows say.
    const std::pair<const char*, std::function<void()>> failures[] = {
        {"STRKEY#ERR#INTERNETCONNECT", [&] { server.BreakOff(version); }},
        {"STRKEY#ERR#INTERNETCONNECT", [&] { server.AnswerGarbage(version); }},
        {"STRKEY#ERR#INTERNETCONNECT", [&] { server.BreakOff("db_lut_item.php"); }},
        {"STRKEY#ERR#INTERNETCONNECT", [&] { server.AnswerStatus("sc_translate.php", 500); }},
        {"STRKEY#ERR#BLACKBOX#NOENOUGH", [&] { server.Refuse(check, 1, 52); }},   // elsewhere only a notice
        {"STRKEY#SERVERERR", [&] { server.Refuse("sc_translate.php", 1, 17); }},  // elsewhere not a word
        {"STRKEY#ERRNEEDUPDATE", [&] { server.Refuse(check, 1, 1005); }},
    };
    // The order matters: ForgetAll gives a first start, and the failure must be in place before
    // Begin sends its requests.
    for (const auto& [message, fail] : failures) {
        ForgetAll();
        fail();
        Begin();
        // The first OK tries again while the server still fails, so the message has to come a
        // second time. Only then does the server recover, and the next OK must go through to the
        // login screen. The joined text is a temporary that lives until Do returns.
        Do({"wait FirstScene", "wait okBtn 60", Concat("see ", message).c_str(), "tap okBtn", "wait okBtn 60"});
        server.Behave();
        Do({"tap okBtn", "wait LoginScene 60"});
    }
}

}  // namespace
