// From the first question to the home screen's replies.
#include "core/PublicVar.h"
#include "core/player/PublicFunc.h"
#include "engine/basics/Clock.h"
#include "engine/services/Attribution.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Documents.h"
#include "engine/storage/Preferences.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Input.h"
#include "net/SesCheckManager.h"
#include "popups/BasePopup.h"
#include "popups/PopupManager.h"
#include "server/tables/Tables.h"
#include "shared/PartKinds.h"
#include "shared/Settings.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "tests/support/Peer.h"

namespace {

// Scripts both ends of a conversation: the peer is told what to say, www asks, and Arrive() lets
// the replies in. An answer therefore has to be set before the question that needs it, and an
// expectation placed before Arrive() sees the state while the reply is still out.
class SessionTest : public PeerTest {
protected:
    // Gives the body of the latest request to a script. A script that was never asked gives an
    // empty string, so the expectation fails plainly instead of back() reading an empty list.
    std::string Last(const std::string& script) {
        const auto asked = peer.Asked(script);
        return asked.empty() ? "" : asked.back();
    }
};

TEST_F(SessionTest, OnlyChangedTablesAreFetched) {
    // Without files every table counts as changed, and each one has an answer ready: its text as a
    // quoted JSON string.
    for (int i = 0; i < StaticTables::kTableCount; ++i) {
        Documents::Delete(StaticTables::PATH_LUT[i]);
        peer.Says(StaticTables::url_db_lut[i], '"' + TableText(i) + '"');
    }
    std::pair<int, int> heard;
    const auto check = [&](const char* changed) {
        peer.Says("do_version_and_lut_check.php", Concat(R"({"rst":1,"md5_change_idx":")", changed, "\"}"));
        // A pair of -1 means that the callback has not been heard. An answer of zero tables would
        // be (0, 0), so the two cases stay apart.
        heard = {-1, -1};
        www->VersionAndLutCheck([&](int done, int total) { heard = {done, total}; });
        Arrive();
    };
    // No file at all is as good as a table that changed. Only the adverts' table may be empty.
    check("3_7");
    // The peer named only tables 3 and 7, yet 33 are fetched because the files are gone.
    EXPECT_EQ(heard, std::pair(33, 33));
    EXPECT_EQ(peer.Asked(StaticTables::url_db_lut[3]), std::vector<std::string>{"null"});
    EXPECT_TRUE(www->GetLUTAtkParts(ATK_vulcan, 1));
    EXPECT_NE(
        Last("do_version_and_lut_check.php").find(R"("is_dev":0,"md5_0":"d41d8cd98f00b204e9800998ecf8427e","md5_1":)"),
        std::string::npos);

    // Only the table in memory is emptied, its file stays. With an empty list of changes nothing
    // is fetched, so the items seen afterwards can only come from what was kept.
    www->dicLUTItem.Clear();
    check("");
    EXPECT_EQ(heard, std::pair(0, 0));
    EXPECT_FALSE(www->dicLUTItem.Empty());
    check("5_12");
    EXPECT_EQ(heard, std::pair(2, 2));
    // Table 12 has now been asked for in the first round and in this one, while table 13, which
    // was not named, stays at its single request.
    EXPECT_EQ(peer.Asked(StaticTables::url_db_lut[12]).size(), 2u);
    EXPECT_EQ(peer.Asked(StaticTables::url_db_lut[13]).size(), 1u);

    // A damaged one leaves the good one in its file. It comes again once the player has read the message.
    Instantiate("Blocks/PopupLayer");
    // This is valid JSON but no valid table, so the refusal has to come from the reading of the
    // rows and not from the reply's outer form.
    peer.Says(StaticTables::url_db_lut[5], R"("cut_off")");
    const auto kept = Documents::Read(StaticTables::PATH_LUT[5]);
    check("5");
    // The callback stays silent while a table is outstanding. Progress is told only after the
    // second fetch, as (1, 1).
    EXPECT_EQ(heard, std::pair(-1, -1));
    EXPECT_EQ(Documents::Read(StaticTables::PATH_LUT[5]), kept);
    // The good answer must be in place before the OK, because that tap sends the request again.
    peer.Says(StaticTables::url_db_lut[5], '"' + TableText(5) + '"');
    PopupManager::instance()->basePopup->ClickOk();
    Arrive();
    EXPECT_EQ(heard, std::pair(1, 1));
}

TEST_F(SessionTest, AVersionThatCannotBeReadIsAskedForAgain) {
    Instantiate("Blocks/PopupLayer");
    int version = 0;
    // This reply is not JSON at all. The callback must not run with a made-up number, so version
    // keeps its 0 until the repeated question brings 7.
    peer.Says("sc_server.php", "no record");
    www->GetServerVersion([&](int number) { version = number; });
    Arrive();
    EXPECT_EQ(version, 0);
    peer.Says("sc_server.php", R"({"rst":1,"version":7})");
    PopupManager::instance()->basePopup->ClickOk();
    Arrive();
    EXPECT_EQ(version, 7);
}

TEST_F(SessionTest, NewTextsFollowTheGamesOwn) {
    // Each line holds an app version and the version of its texts. The first belongs to the
    // running app, 1162, and has texts of version 4. The second was written by 1161 and is reset
    // to zeros below.
    Documents::Write("VERSION", "1162@4@\n1161@1@\n0@0@\n");
    Documents::Write("EN", "STRKEY#OK @ OK@\n");
    // The third value is the one that lands in EN. It contains a real line break, which must be
    // stored as a backslash and an n, since a line break ends an entry in that file.
    peer.Says("sc_translate.php",
              R"({"rst":1,"version":9,"arr_translate":[{"key":"STRKEY#NEW","value":["c","d","two\nlines"]}]})");
    bool done = false;
    www->CheckReqTranslate([&] { done = true; });
    Arrive();
    EXPECT_TRUE(done);
    // The peer is told the stored version, 4, and not the 9 it answers with.
    EXPECT_NE(Last("sc_translate.php").find(R"("translate_version":4})"), std::string::npos);
    EXPECT_EQ(Documents::Read("EN"), "STRKEY#OK @ OK@\nSTRKEY#NEW @ two\\nlines@\n");
    EXPECT_EQ(Documents::Read("VERSION"), "1162@9@\n0@0@\n0@0@\n");
}

TEST_F(SessionTest, AnUpdateKeepsTheVersionOfItsTextsUntilTheServerHasAnswered) {
    Documents::Write("VERSION", "1161@4@\n0@0@\n0@0@\n");
    peer.Says("sc_translate.php", R"({"rst":1})");
    // The callback is empty on purpose: the reply arrives later and must cope with nobody
    // listening.
    www->CheckReqTranslate({});
    // Before the answer the texts have already been replaced by the ones the app brings, but the
    // line still says 1161. If the game ended here, the next start would still see an update.
    EXPECT_EQ(Documents::Read("EN"), Assets::Read("Txt/EN"));
    EXPECT_EQ(Documents::Read("VERSION"), "1161@4@\n0@0@\n0@0@\n");
    Arrive();
    // The answer carries no version, so 1161 becomes 1162 and the texts keep their 4.
    EXPECT_EQ(Documents::Read("VERSION"), "1162@4@\n0@0@\n0@0@\n");
}

TEST_F(SessionTest, TheTestOfLettersGoesOutWithoutASession) {
    www->TestTestddd();
    Arrive();
    // The literal is raw, so the backslashes are part of the expected text: letters outside ASCII
    // travel as escapes and not as their own bytes.
    EXPECT_TRUE(Last("Test.php").starts_with(R"({"skey":"\uAC00\uB098)"));
}

TEST_F(SessionTest, TheShipStandsBeforeTheLoginIsTold) {
    peer.Says("do_login.php", R"({"rst":1,"skey":"NEW","id_user":1007,"user_name":"Ada"})");
    peer.Says("sc_parts.php", R"({"rst":1,"arr_parts":[{"id_parts":5,"kind_parts":1,"level":1}]})");
    // Logging is switched on so that the last loop has lines to search. The setting is shared,
    // which is why it is switched off again before the end.
    Settings::Get().log_requests = true;
    // An old record is planted here to show that a login throws it away.
    www->nx_basic = Make<NxBasic>();
    www->bNewGuestAcctount = true;
    int parts = 0;
    const auto logIn = [&] {
        www->ReqLogin(
            100, "guest", "TOKEN",
            [&](ReqLoginOutput& reply) {
                // The parts are counted inside the callback, so the 1 below proves that they were
                // loaded before the login was told. A wrong player gives -1 and the failure
                // callback -2.
                parts = reply.id_user == 1007 ? PartsManager::instance()->listReqPartsMyShip.Count() : -1;
            },
            [&](const DefaultMsg&) { parts = -2; });
        Arrive();
    };
    logIn();
    EXPECT_EQ(parts, 1);
    EXPECT_FALSE(www->nx_basic);
    EXPECT_EQ(www->skey, "NEW");
    EXPECT_EQ(www->GetUserName(), "Ada");
    // The id given was "guest", but a new guest account sends an empty one. The second login sends
    // "guest", so the flag holds for one login only.
    EXPECT_EQ(
        Last("do_login.php"),
        Concat(R"({"login_type":100,"input_id":"","push_token":"TOKEN","app_version":1162,"app_os":1,"language_code":)",
               PublicFunc::instance()->GetLanguage(), R"(,"uuid":""})"));
    // The login itself succeeds again, but its parts fail with status 500. The whole login then
    // counts as failed.
    peer.SaysRaw("sc_parts.php", "", 500);
    logIn();
    EXPECT_EQ(parts, -2);
    EXPECT_NE(Last("do_login.php").find(R"("input_id":"guest")"), std::string::npos);
    Settings::Get().log_requests = false;
    for (const std::string& line : logged)
        for (const char* secret : {"NEW", "TOKEN", "guest", "1007"})
            EXPECT_EQ(line.find(secret), std::string::npos) << line;
}

TEST_F(SessionTest, TheBasicRecordIsCompletedAndCountsDown) {
    double now = 1e9;
    // The wall clock is read through a reference to a local variable, so the real clock has to be
    // put back before the test returns.
    Clock::ReplaceWall([&] { return now; });
    peer.Says("sc_basic.php",
              R"({"rst":1,"arr_basic":{"id_painting":650,"max_guild_personnel":35,"worldquest_time":5,"dt_reset":-3600,
        "arr_item":[{"id_item":3,"id_lut_item":1,"item_num":2}],"arr_equip_slot_unlock":[{"id_slot_num":2,"need_lv":4}]},
        "arr_pd_itct":[{"pd_index":2},{"pd_index":1}],"arr_pd_itct_queue":[{"queue_index":1}]})");
    peer.Says("sc_formation_new.php", R"({"rst":1,"arr_formation":[{"index_formation":1}]})");
    size_t formations = 0;
    www->ReqBasic([&](ReqBasicOutput&) { formations = PartsManager::instance()->listFormatonInfoNew.size(); });
    Arrive();
    EXPECT_EQ(formations, 1u);
    const NxBasic& basic = *www->nx_basic;
    // The painting moves from the record to PartsManager and leaves 0 behind. Fields the peer left
    // out, such as max_inven_count, get their defaults, while the 35 that was sent stays.
    EXPECT_EQ(basic.id_painting, 0);
    EXPECT_EQ(PartsManager::instance()->my_id_painting, 650);
    EXPECT_EQ(basic.max_guild_personnel, 35);
    EXPECT_EQ(basic.max_inven_count, 500);
    EXPECT_EQ(basic.national_flag, "00");
    EXPECT_FALSE(basic.is_changed_flag);
    EXPECT_EQ(www->dicEquipSlotUnLock.At(2)->need_lv, 4);
    // The peer sent index 2 before index 1, so the list has been sorted.
    EXPECT_EQ(PartsManager::instance()->GetListPdItct()[0]->pd_index, 1);
    now += 10;
    // The frames add up to 1.5 seconds while the wall clock moved by 10. The results follow the
    // wall: 5 - 10 = -5, which is not held at zero, and 3600 - 10 = 3590.
    for (int i = 0; i < 3; ++i) App::Frame(0.5);
    EXPECT_EQ(www->GetWorldQuestTime(), -5);
    EXPECT_EQ(basic.GetRemineTime(), 3590);
    www->SetWorldQuestTime(100);
    EXPECT_EQ(www->GetWorldQuestTime(), 100) << "it counts from now, not from the basic record";
    now += 3600;
    // By now 3610 seconds have passed, 10 more than were left, so those 10 come off the next seven
    // days.
    EXPECT_EQ(basic.GetRemineTime(), 7 * 86'400 - 10) << "the next season runs";
    www->ResetUserInfo();
    EXPECT_EQ(www->GetWorldQuestTime(), 0);
    Clock::ReplaceWall({});
}

TEST_F(SessionTest, TheHomeScreensListsComePacked) {
    // Rows are parted by "@" and fields by "_". The second event has a letter where a number
    // belongs and is dropped without harming the first. The last field of a black box holds goals,
    // parted by "#" and then "%"; an empty one leaves the list absent.
    peer.Says("sc_home.php", R"({"rst":1,"arr_home":{"tutorial_step":-1},"ret_event":"501_12_0@502_x_3",
        "ret_black_box":"41_3_1007_7200_0_0_0_12%41%1#13%41%0@42_4_1007_0_1_0_0_"})");
    peer.Says(
        "sc_sub_home.php",
        R"({"rst":1,"my_tier":3,"medal":120,"ret_colony_mail":"12_Vega_1_300@13_Mira","ret_home_notice":"1_0_0_1_0_15@16"})");
    ReqHomeOneOutput home;
    ReqSubHomeOutput sub;
    www->ReqHomeOne([&](ReqHomeOneOutput& reply) { home = reply; });
    www->ReqSubHome([&](ReqSubHomeOutput& reply) { sub = reply; });
    Arrive();
    ASSERT_EQ(home.arrEvent.Count(), 1);
    ASSERT_EQ(home.arrBlackBox.Count(), 2);
    EXPECT_EQ(home.arrBlackBox[0]->arr_black_box_goal[1]->id_lut_black_box_goal, 13);
    EXPECT_TRUE(home.arrBlackBox[1]->arr_black_box_goal.Absent());
    EXPECT_TRUE(home.arrQuestModal.Absent());
    EXPECT_EQ(www->nx_home->tutorial_step, -1);
    ASSERT_EQ(sub.arrColonyMail.Count(), 1);
    EXPECT_EQ(sub.arrColonyMail[0]->strg_num, 300);
    EXPECT_EQ(sub.homeNotice->is_mail_notice, 1);
    EXPECT_EQ(sub.homeNotice->list_equip_craft_notice, (List<int>{15, 16}));
    EXPECT_TRUE(sub.arrServerModal.Absent());
    EXPECT_EQ(www->my_medal, 120);
}

TEST_F(SessionTest, AnIdleSessionIsChecked) {
    double now = 1e9;
    Clock::ReplaceWall([&] { return now; });
    Object::Make("Watch")->Add<SesCheckManager>();
    peer.Says("do_ses_check.php", R"({"rst":1})");
    const auto touchAfter = [&](double seconds) {
        now += seconds;
        // Press and release are fed in separate frames, so each is seen as a step of its own.
        Input::Feed({.phase = Touch::Phase::Began});
        App::Frame();
        Input::Feed({.phase = Touch::Phase::Ended});
        App::Frame();
        Arrive();
        return peer.Asked("do_ses_check.php").size();
    };
    EXPECT_EQ(touchAfter(0), 0u);
    EXPECT_EQ(touchAfter(1800), 0u);
    // Exactly 1800 seconds are still allowed, one more brings the check. A touch 60 seconds later
    // adds none, because the idle time starts anew with each touch.
    EXPECT_EQ(touchAfter(1801), 1u);
    EXPECT_EQ(touchAfter(60), 1u);
    Clock::ReplaceWall({});
}

TEST_F(SessionTest, StepsOfThePlayerCountOnce) {
    auto& desk = dynamic_cast<DeskAttribution&>(Attribution::Get());
    // The desk is shared and may hold events from before, so it is emptied first.
    desk.events.clear();
    for (int i = 0; i < 2; ++i) {
        www->SendEventSingular("Sign up");
        www->SendEventSingular("Black Market", i == 0 ? "Random" : "");
    }
    www->cur_server = www->server_3;
    www->SendEventSingular("Other");
    // The detail is part of what counts as the same step: "Black Market" is told twice, once with
    // an empty detail, but "Sign up" only once. Nothing is told once cur_server is server_3.
    EXPECT_EQ(desk.events, (std::vector<std::string>{"Sign up", "Black Market - Random", "Black Market - "}));
}

}  // namespace
