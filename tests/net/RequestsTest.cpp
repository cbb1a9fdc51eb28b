/*
 * Asks questions through Requests::Post and checks who hears of the answer, how often and in which
 * order. A test tells the peer what to say, posts, and lets the answers in with Arrive. Only then
 * does it compare the notes that the callbacks left or the questions that the peer received. Two
 * things decide whether an answer still counts: www->skey, whose change stands for a login in
 * between, and bBattleIng, which shuts out whoever didn't ask to be heard in battle.
 */
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/objects/Screens.h"
#include "engine/templates/Templates.h"
#include "popups/BasePopup.h"
#include "popups/PopupManager.h"
#include "shared/replies/PartReplies.h"
#include "tests/support/Peer.h"

namespace {

// rst and ecode come with DefaultMsg. FIELDS names the members that are read from the reply in
// addition.
struct ProbeOutput : DefaultMsg {
    List<int> ids;
    Text name;
    FIELDS(ids, name)
};

// The using declarations make both members public here, so that the tests can call them directly.
struct Probe : Requests {
    using Requests::OneField;
    using Requests::Post;
};

class RequestsTest : public PeerTest {
protected:
    // Notes every step that a reply takes.
    ReplySteps<ProbeOutput> Noted(bool unchecked) {
        ReplySteps<ProbeOutput> replySteps;
        replySteps.onAnswer = [this] { steps += "answer "; };
        replySteps.onRead = [this](ProbeOutput&) { steps += "read "; };
        replySteps.before = [this](ProbeOutput&) { steps += "before "; };
        replySteps.after = [this](ProbeOutput&) { steps += "after "; };
        // The comma expression notes the step and returns true. The caller's own refusal is still
        // called after it, as "message refused7" shows below.
        replySteps.onRefusal = [this](const ProbeOutput&) { return steps += "message ", true; };
        replySteps.last = [this](ProbeOutput&) { steps += "last"; };
        replySteps.unchecked = unchecked;
        return replySteps;
    }
    // Clears the notes first, so steps tells of the latest question only. "refused0" is a refusal
    // without a code from the server, as when nothing came or the answer no longer counts.
    void Ask(ReplySteps<ProbeOutput> replySteps = {}) {
        steps.clear();
        const Reply<ProbeOutput> done = [this](ProbeOutput&) { steps += "done "; };
        Probe::Post(
            "do_probe.php", {}, done, [this](const DefaultMsg& reply) { steps += Concat("refused", reply.ecode, " "); },
            replySteps);
    }
    std::string steps;
};

TEST_F(RequestsTest, TheServerGetsTheExactBytes) {
    EXPECT_EQ(Envelope::EncryptString("null"), "Z0m3G+WWYcD3sLh13h0sGA==");
    peer.Says("do_probe.php", "{}");
    // The session's own key replaces "mine". True is sent as 1, a Text without a value as "null"
    // but an empty one as "", and both the Korean letter and "<" are escaped.
    Probe::Post("do_probe.php",
                {{"skey", "mine"}, {"is_uranium", true}, {"nothing", Text()}, {"empty", ""}, {"name", "가<"}});
    Arrive();
    www->POST2({"do_probe.php", {}});
    Arrive();
    EXPECT_EQ(
        peer.Asked("do_probe.php"),
        (std::vector<std::string>{
            R"({"skey":"KEY","app_version":1162,"app_os":1,"is_uranium":1,"nothing":"null","empty":"","name":"\uAC00\u003C"})",
            "null"}));
}

TEST_F(RequestsTest, EveryoneHearsOfAReplyInTurn) {
    // unchecked takes a reply with rst 0 as a success: done is called and the message left out.
    // before and after are skipped as well, since they belong to a real success.
    const struct {
        bool unchecked;
        const char *reply, *steps;
    } cases[] = {
        {false, R"({"rst":1})", "answer read before done after last"},
        {false, R"({"rst":0,"ecode":7})", "answer read message refused7 last"},
        {true, R"({"rst":0,"ecode":7})", "answer read done last"},
    };
    for (const auto& expected : cases) {
        peer.Says("do_probe.php", expected.reply);
        Ask(Noted(expected.unchecked));
        Arrive();
        EXPECT_EQ(steps, expected.steps) << expected.reply;
    }
    peer.Says("do_probe.php", R"({"rst":1})");
    // rst is 1, but the reply has no ids. usable turns it down, and the caller hears the same as
    // if nothing had come.
    Ask({.usable = [](ProbeOutput& reply) { return !reply.ids.Absent(); }});
    Arrive();
    EXPECT_EQ(steps, "refused0 ");
}

TEST_F(RequestsTest, CallersLearnThatNothingCame) {
    const struct {
        std::string body;
        int status;
        size_t sent;
    } cases[] = {{"<html>", 200, 1}, {Envelope::EncryptString("no record"), 200, 1}, {"", 500, 1}, {"", 200, 1}};
    // The peer keeps its list of questions across the cases, so the expected number grows by one
    // with each. A change is sent once even if its answer is lost.
    size_t sent = 0;
    for (const auto& failure : cases) {
        peer.SaysRaw("do_probe.php", failure.body, failure.status);
        Ask();
        Arrive(10);
        EXPECT_EQ(steps, "refused0 ") << failure.body << failure.status;
        EXPECT_EQ(peer.Asked("do_probe.php").size(), sent += failure.sent);
    }
    // No server is expected at this port, so the connection itself fails. That is tried for
    // longer: after Arrive(7) nobody has heard anything, and after three more the caller is
    // refused.
    www->cur_server = "http://127.0.0.1:1/nx/";
    Ask();
    Arrive(7);
    EXPECT_EQ(steps, "");
    Arrive(3);
    EXPECT_EQ(steps, "refused0 ");
}

// Only questions may be asked again: a purchase would be paid twice.
TEST_F(RequestsTest, OneMessageTellsOfAllLostAnswersAndItsOkAsksAgain) {
    Instantiate("Blocks/PopupLayer");
    // Names with "sc_" may be repeated as they are, while the "do_" one needs repeatable for it.
    const char* scripts[] = {"sc_probe.php", "sc_other.php", "do_note.php"};
    std::string heard;
    const auto ask = [&] {
        for (const char* script : scripts)
            Probe::Post<ProbeOutput>(
                {script, {.repeatable = true}}, {}, [&](ProbeOutput&) { heard += "done "; },
                [&](const DefaultMsg&) { heard += "refused "; });
        Arrive(10);
    };
    const auto all = [&](const std::string& body) {
        for (const char* script : scripts) peer.SaysRaw(script, body);
    };
    all("");
    ask();
    EXPECT_EQ(heard, "");
    EXPECT_EQ(peer.Asked("sc_probe.php").size(), 5u) << "it is repeated in silence before anybody is troubled";
    all(Envelope::EncryptString(R"({"rst":1})"));
    // One OK sends all three questions again, as they share the message.
    PopupManager::instance()->basePopup->ClickOk();
    Arrive();
    EXPECT_EQ(heard, "done done done ");

    // Whoever logs in meanwhile hears no answer to what she has asked before.
    heard.clear();
    all("<html>");
    ask();
    www->skey += "+";
    PopupManager::instance()->basePopup->ClickOk();
    Arrive();
    EXPECT_EQ(heard, "refused refused refused ");
    // Five silent tries and the one after OK make six, and the second round adds one, as an
    // unreadable answer isn't repeated in silence. After the change of skey, OK sends nothing
    // more.
    EXPECT_EQ(peer.Asked("sc_probe.php").size(), 7u);
}

// The first answer of two leaves the screen held for the second, however that one ends.
TEST_F(RequestsTest, TheScreenIsHeldUntilTheLastAnswer) {
    Instantiate("Blocks/PopupLayer");
    // Each ending is another way for the second question to finish: success, refusal, a login in
    // between, a battle in between, or an unreadable reply.
    const struct {
        const char *reply, *heard;
        void (*meanwhile)() = [] {};
    } endings[] = {{R"({"rst":1})", "done "},
                   {R"({"rst":0,"ecode":7})", "refused7 "},
                   {R"({"rst":1})", "refused0 ", [] { WWWServer::instance()->skey += "+"; }},
                   {R"({"rst":1})", "refused0 ", [] { PublicFunc::instance()->bBattleIng = true; }},
                   {"no record", "refused0 "}};
    for (const auto& ending : endings) {
        peer.Says("sc_other.php", R"({"rst":1})");
        peer.Says("do_probe.php", ending.reply);
        std::string heard;
        // Notes at the moment of the call whether the screen is held. "held other done " means
        // that it was still held for the first answer and free again when the second was heard.
        const auto note = [&](const std::string& what) {
            heard += PopupManager::HoldsScreen() ? "held " + what : what;
        };
        // Both questions hold the screen by loading. The delay of the second leaves time for
        // meanwhile to run between the two answers.
        Probe::Post<ProbeOutput>("sc_other.php", {}, [&](ProbeOutput&) { note("other "); }, {}, {.loading = true});
        Probe::Post<ProbeOutput>(
            {"do_probe.php", {.inTurn = true}}, {}, [&](ProbeOutput&) { note("done "); },
            [&](const DefaultMsg& reply) { note(Concat("refused", reply.ecode, " ")); },
            {.loading = true, .delay = 0.5f});
        EXPECT_TRUE(PopupManager::HoldsScreen());
        WaitFor("the first answer", [&] { return !heard.empty(); });
        ending.meanwhile();
        Arrive(1);
        EXPECT_EQ(heard, Concat("held other ", ending.heard));
        EXPECT_FALSE(PopupManager::HoldsScreen());
        // The battle flag and an open message would otherwise reach into the next ending.
        PublicFunc::instance()->bBattleIng = false;
        PopupManager::instance()->OnBackPopUp();
    }
}

// What a screen waits for may hold it, as "Interceptors" does.
TEST_F(RequestsTest, TheScreenIsFreeWhileTheTotalsAreAskedFor) {
    Instantiate("Blocks/PopupLayer");
    peer.Says("do_get_pd.php", R"({"rst":1})");
    peer.Says("do_change_info.php", R"({"rst":1})");  // names no totals
    peer.Says("sc_itct_construct.php", R"({"rst":1})");
    peer.Says("sc_basic.php", R"({"rst":1,"arr_basic":{}})");
    Http::DelayReplies(1);
    www->DoGetPd(1, {});
    www->DoChangeInfo(ECHANGEINFO::nation_flag, "FI", true);
    // The hold lives in the callback and ends with it, so the screen stays held until this answer
    // has been dealt with.
    www->ReqItctConstruct([hold = PopupManager::instance()->HoldScreen()](ReqItctConstructOutput&) {});
    // The replies are delayed, so the totals have been asked for but not answered when the screen
    // is checked.
    WaitFor("the question for the totals", [&] { return !peer.Asked("sc_basic.php").empty(); });
    EXPECT_FALSE(PopupManager::HoldsScreen());
    Http::DelayReplies(0);
    Arrive();
}

TEST_F(RequestsTest, WhatWasAskedBeforeALoginIsOver) {
    // Success, a refusal and a failure all end alike: the caller is refused without a code, and no
    // message appears for something asked before the login.
    for (const char* answer : {R"({"rst":1})", R"({"rst":0,"ecode_detail":1001})", ""}) {
        peer.SaysRaw("do_probe.php", *answer ? Envelope::EncryptString(answer) : "", *answer ? 200 : 500);
        Ask();
        www->skey += "+";
        Arrive(10);
        EXPECT_EQ(steps, "refused0 ") << answer;
        EXPECT_EQ(PopupManager::instance()->IsShowPop(), 0) << answer;
    }
    // The answer comes before the login's own.
    peer.Says("do_probe.php", R"({"rst":1})");
    Ask();
    // Here skey isn't changed by hand. Asking for a login is enough to end the earlier question.
    www->ReqLogin(100, "", "", {});
    Arrive();
    EXPECT_EQ(steps, "refused0 ");
}

// It would take back what she has collected in the meantime.
TEST_F(RequestsTest, AListThatIsOlderThanAChangeIsAskedForAgain) {
    // Turns true as soon as the peer sees do_get_mail.php, so each reply shows whether it was made
    // before or after the change.
    bool collected = false;
    peer.Relays([&](const std::string& script, const std::string&) {
        collected |= script == "do_get_mail.php";
        return Concat(R"({"rst":1,"name":")", collected ? "taken" : "waits", "\"}");
    });
    std::string heard;
    const auto ask = [&](const char* script) {
        Probe::Post<ProbeOutput>(script, {}, [&](ProbeOutput& reply) { heard += reply.name + " "; });
    };
    ask("sc_mail_box.php");
    Arrive();
    EXPECT_EQ(heard, "waits ");
    ask("sc_mail_box.php");
    ask("sc_rumor.php");
    ask("do_get_mail.php");
    ask("sc_mail_box.php");
    Arrive(1);
    // One question from the first round, two from the second and one repeat make four. Only the
    // list asked for before the change is fetched again. The three "taken" are that repeat, the
    // change itself and the last list.
    EXPECT_EQ(peer.Asked("sc_mail_box.php").size(), 4u);
    EXPECT_EQ(peer.Asked("sc_rumor.php").size(), 1u) << "it lists no mail";
    EXPECT_TRUE(heard.ends_with("taken taken taken ")) << heard;
}

TEST_F(RequestsTest, WhatSheHasOrderedArrivesAlthoughSheClosesTheGame) {
    peer.Says("do_probe.php", R"({"rst":1})");
    // With inTurn the orders wait for each other, so some are still unsent when the game closes.
    // FinishTasks has to send those too.
    for (int order = 0; order < 3; ++order) Probe::Post({"do_probe.php", {.inTurn = true}}, {});
    App::FinishTasks();
    EXPECT_EQ(peer.Asked("do_probe.php").size(), 3u);

    // In the background, too.
    Probe::Post<ProbeOutput>({"do_probe.php", {.inTurn = true}}, {}, [](ProbeOutput&) { App::Quit(); });
    App::Pause(true);
    App::Run();
    EXPECT_EQ(peer.Asked("do_probe.php").size(), 4u);
}

TEST_F(RequestsTest, TimesCountFromWhenTheAnswerCameWhileTheGameWasAway) {
    peer.Says("do_probe.php", R"({"rst":1})");
    int64_t heard = 0;
    Probe::Post<ProbeOutput>("do_probe.php", {}, [&](ProbeOutput&) { heard = Clock::Unix(); });
    // The answer is in, but nobody has been told of it until Arrive. In between 300 seconds pass,
    // and the callback must still see the time at which the answer came.
    ASSERT_TRUE(Http::WaitForAll(10));
    const int64_t came = Clock::Unix();
    PassTime(300);
    Arrive();
    // The clock is set back for the callback alone. Afterwards it shows the 300 seconds again.
    EXPECT_NEAR(static_cast<double>(heard), static_cast<double>(came), 1);
    EXPECT_GE(Clock::Unix(), came + 300);
}

TEST_F(RequestsTest, ABattleHearsOnlyOfItself) {
    int heard = 0, lost = 0;
    const Reply<ProbeOutput> done = [&](ProbeOutput&) { ++heard; };
    PublicFunc::instance()->bBattleIng = true;
    peer.Says("do_probe.php", R"({"rst":1})");
    // The same question is asked twice during a battle. The one without heardInBattle isn't
    // dropped in silence: its caller is refused.
    for (const bool heardInBattle : {true, false})
        Probe::Post({"do_probe.php", {.heardInBattle = heardInBattle}}, {}, done, [&](const DefaultMsg&) { ++lost; });
    Arrive();
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(lost, 1);
}

// Whoever leaves a battle has lost it, so no login may interrupt it.
TEST_F(RequestsTest, ALostAnswerDoesNotEndABattle) {
    Instantiate("Blocks/PopupLayer");
    const Ref<PopupManager> popups = PopupManager::instance();
    PublicFunc::instance()->bBattleIng = true;
    peer.SaysRaw("sc_probe.php", "<html>");
    int lost = 0;
    const auto ask = [&](bool heardInBattle) {
        Probe::Post<ProbeOutput>({"sc_probe.php", {.heardInBattle = heardInBattle}}, {}, {},
                                 [&](const DefaultMsg&) { ++lost; });
        Arrive();
    };
    ask(false);
    EXPECT_EQ(popups->IsShowPop(), 0) << "nobody would have heard the answer";
    EXPECT_EQ(lost, 1);
    ask(true);
    // The first OK asks again and loses the answer once more. The second gives up, which refuses
    // the caller and brings lost from 1 to 2.
    for (int message = 0; message < 2; ++message) {
        ASSERT_NE(popups->IsShowPop(), 0);
        popups->basePopup->ClickOk();
        Arrive();
    }
    EXPECT_EQ(lost, 2);
    EXPECT_NE(Screens::Active(), "ReLoginScene");
    // std::exchange also clears the flag, so that the check at the end can only be met by the
    // change that follows.
    EXPECT_TRUE(std::exchange(www->bMissedChange, false)) << "the login follows the battle";

    // Missions count the battle as it begins. That is a change, which is not asked for again.
    peer.SaysRaw("do_probe.php", "<html>");
    Probe::Post<ProbeOutput>({"do_probe.php", {.heardInBattle = true}}, {}, {});
    Arrive();
    popups->basePopup->ClickOk();
    Arrive();
    EXPECT_NE(Screens::Active(), "ReLoginScene");
    EXPECT_TRUE(www->bMissedChange);
}

TEST_F(RequestsTest, AMessageThatIsStillOpenAsABattleBeginsDoesNotEndIt) {
    Instantiate("Blocks/PopupLayer");
    const Ref<PopupManager> popups = PopupManager::instance();
    peer.SaysRaw("sc_probe.php", "<html>");
    Probe::Post<ProbeOutput>("sc_probe.php", {}, {});
    Arrive();
    popups->basePopup->ClickOk();
    Arrive();
    // The message was opened outside a battle, and the battle begins before its OK. What OK does
    // must therefore be decided when it is tapped, not when the message opens.
    ASSERT_TRUE(PopupManager::IsOpenPop(popups->basePopup)) << "the list was lost a second time";
    PublicFunc::instance()->bBattleIng = true;
    popups->basePopup->ClickOk();
    Arrive();
    EXPECT_NE(Screens::Active(), "ReLoginScene");
    EXPECT_TRUE(www->bMissedChange) << "the login follows the battle";
}

TEST_F(RequestsTest, OneRecordMakesAListAndLateRepliesFindNobody) {
    // rst comes as a string and ids as a single number. Both are accepted, and the 7 becomes a
    // list of one.
    peer.Says("do_probe.php", R"({"rst":"1","ids":7})");
    List<int> ids;
    const Reply<List<int>> take = [&](List<int>& got) { ids = got; };
    const Ref<Object> screen = Object::Make("Screen");
    int late = 0;
    // OneField hands only the ids to take instead of the whole reply.
    Probe::Post("do_probe.php", {}, Probe::OneField(&ProbeOutput::ids, take));
    Probe::Post<ProbeOutput>("do_probe.php", {}, IfAlive(screen.Get(), [&](ProbeOutput&) { ++late; }));
    // The screen goes after the question was sent but before the answer is let in, so IfAlive must
    // not call its function.
    screen->DestroyNow();
    Arrive();
    EXPECT_EQ(ids, List<int>{7});
    EXPECT_EQ(late, 0);
}

}  // namespace
