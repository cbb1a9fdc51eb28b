/*
 * Plays the game's part against a server in the same process and checks what it answers and what
 * it stores. A test logs in, which sets the session key for later calls, then sends scripts with
 * JSON fields through Do, Ask or Refused, depending on whether it expects success, either outcome
 * or a refusal. Arrange and Obey put the captain into the state that a test needs, Pass moves the
 * server's clock, and Me reads the captain back. Tests with a save stop the server before another
 * one opens the file, because one file serves one server at a time.
 */
#include "server/rules/Colonies.h"
#include "tests/server/Caller.h"

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <climits>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/basics/SteadyTime.h"
#include "engine/storage/Assets.h"
#include "engine/storage/Crypto.h"
#include "engine/storage/Files.h"
#include "server/Accounts.h"
#include "server/Script.h"
#include "server/rules/Guilds.h"
#include "server/rules/Items.h"
#include "server/rules/Odds.h"
#include "server/rules/Raids.h"
#include "server/rules/Rivals.h"
#include "server/rules/Seasons.h"
#include "server/rules/Ship.h"
#include "server/rules/Shops.h"
#include "server/rules/Space.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "server/tables/Stages.h"
#include "server/tables/StoryKinds.h"
#include "shared/EquipKinds.h"
#include "shared/Materials.h"
#include "shared/Prices.h"
#include "shared/Rules.h"
#include "shared/Trade.h"

namespace {

// One fixed name for the tests with a save, so two of them can't run at the same time. The spare
// and the files set aside begin with the same name.
std::filesystem::path File() { return std::filesystem::path(testing::TempDir()) / "fleet-server-test.json"; }

// Keeps the captain in File(), so that a test can stop the fixture's server and let another one
// load what it wrote. skey stays usable there, since the session is part of the save. The
// fixture's own functions still ask the stopped server, so the tests talk to the new one by Answer
// and Arrange.
class StartUp : public ServerTest {
protected:
    // The argument is evaluated before the base class builds the server, so the old files are gone
    // when it looks for a save.
    StartUp() : ServerTest({.file = WithoutLeftovers()}) {}

private:
    // Each test begins without a save, and without the spare of an earlier one.
    static std::filesystem::path WithoutLeftovers() {
        for (const auto& entry : std::filesystem::directory_iterator(File().parent_path()))
            if (entry.path().string().starts_with(File().string())) std::filesystem::remove_all(entry);
        return File();
    }
};

TEST_F(StartUp, LeadsFromTheFirstQuestionToTheHomeScreen) {
    // This one request declares another content type than it has.
    const auto version = Post("sc_server.php", R"({"skey":"","app_version":1162,"app_os":1})", "application/json");
    ASSERT_TRUE(version);
    EXPECT_EQ(JsonValue::Parse(*Envelope::DecryptString(*version))["version"].AsInt(), PublicVar::APP_VERSION);

    // The digest of an empty text fits no table, so the server must list the numbers of the whole
    // set, joined by underscores, from 0 to 33.
    JsonObject known;
    for (int i = 0; i < StaticTables::kTableCount; ++i)
        known.Add("md5_" + std::to_string(i), Crypto::Hex(Crypto::Md5("")));
    const std::string changed = Do("do_version_and_lut_check.php", known)["md5_change_idx"].AsText();
    EXPECT_EQ(changed.substr(0, 6), "0_1_2_");
    EXPECT_EQ(changed.substr(changed.size() - 5), "32_33");
    StaticTables tables;
    for (int i = 0; i < StaticTables::kTableCount; ++i) {
        const auto sealed = Post(StaticTables::url_db_lut[static_cast<size_t>(i)], "null");
        // The digest is taken of the text after unsealing. Once the known digests are replaced by
        // these, the same question must find nothing changed.
        const std::string text = Envelope::DecryptString(sealed.value_or("")).value_or("");
        EXPECT_TRUE(tables.GetLutData(text, i));
        *known.Find("md5_" + std::to_string(i)) = Crypto::Hex(Crypto::Md5(text));
    }
    EXPECT_EQ(Do("do_version_and_lut_check.php", known)["md5_change_idx"].AsText(), "");

    Do("sc_translate.php", {{"translate_version", 1}});
    EXPECT_EQ(Refused("sc_basic.php"), 1001);
    const JsonValue login = Login();
    EXPECT_EQ(login["login_type"].AsInt(), 100);
    ReqPartsOutput parts;
    ASSERT_TRUE(FromJson(Text("sc_parts.php"), parts));
    EXPECT_TRUE(std::any_of(parts.arr_parts.begin(), parts.arr_parts.end(),
                            [](const auto& part) { return part->kind_parts == 1; }));
    EXPECT_EQ(Do("sc_basic.php")["arr_basic"]["food_num"].AsInt(), 5'000);
    EXPECT_EQ(Do("sc_formation_new.php")["arr_formation"][0]["arr_parts"].Count(), parts.arr_parts.Count());
    EXPECT_NE(Do("sc_home.php")["ret_event"].AsText(), "");
    Do("sc_sub_home.php");
    EXPECT_GT(Do("sc_sector_new.php")["arr_npc"].Count(), 3);
    EXPECT_TRUE(Do("sc_event.php")["arr_event"]["attend_newbie"]["haveReward"].AsBool());
    server.Pass(40);
    // The time on board is reported by the server, and the request for it must also write it to
    // the file, since a game that is killed has no chance to do so later.
    EXPECT_GE(Do("sc_stay.php")["stay"].AsInt(), 40);
    EXPECT_EQ(Files::Read(File())->find("\"stay\":0,"), std::string::npos) << "lost when the game is killed";

    const std::string old = skey;
    EXPECT_EQ(Login()["id_user"].AsInt(), login["id_user"].AsInt());
    std::swap(skey, const_cast<std::string&>(old));
    EXPECT_EQ(Refused("do_ses_check.php"), 1001) << "a second login ends the first";
}

TEST_F(StartUp, FindsTheSamePlayerAfterARestart) {
    Login();
    Do("do_nickname_change.php", {{"nickname", "Tamsin \xEC\x9D\xB4"}});
    server.Stop();
    GameServer again({.file = File()});
    again.Arrange([](Captain& captain) {
        EXPECT_EQ(captain.name, "Tamsin \xEC\x9D\xB4");
        EXPECT_FALSE(captain.parts.empty());
    });
    // The key is from the first server. A player whose game is open doesn't have to log in again
    // when the server restarts.
    EXPECT_NE(again.Answer("do_ses_check.php", R"({"skey":")" + skey + "\"}").find("\"rst\":1"), std::string::npos);
}

TEST_F(StartUp, KnowsWhatARepairOfAnOlderSaveHasCost) {
    Login();
    // A repair is under way, but repairFood isn't filled in, as in a save from before that field.
    // Without a price the repair could not be paid back when it is cancelled, so loading has to
    // work it out.
    server.Arrange([](Captain& captain) {
        OwnPart& gun = *FirstOfKind(captain, ATK_large_vulcan);
        gun.durability = 50;
        gun.repairEnd = captain.now + 600;
    });
    Do("do_ses_check.php");
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        EXPECT_GT(FirstOfKind(captain, ATK_large_vulcan)->repairFood, 0);
    });
}

TEST_F(StartUp, TheInventoryOfAnOlderSaveStaysOpen) {
    Login();
    server.Arrange([](Captain& captain) {
        FirstOfKind(captain, Comandcenter)->level = 5;
        captain.menus = {1, 3, 4};
    });
    EXPECT_GT(Do("sc_home.php")["arr_home"]["is_menu_collection"].AsInt(), 0);
}

// A session with the clock ahead must not stop all that grows while the game is closed.
TEST_F(StartUp, TimeGoesOnWhateverTheDevicesClockSays) {
    constexpr int64_t kHour = 3'600, kCentury = 100LL * 365 * 86'400;
    // The save is written while the device's clock is a century ahead. When the clock comes back,
    // the server's time must stand still rather than fall back, hence the 0 in the loop; the hour
    // and the two hours after that count in full.
    PassTime(kCentury);
    Login();
    server.Stop();
    int64_t before = server.Now();
    for (const int64_t passed : {-kCentury, kHour, 2 * kHour}) {
        PassTime(passed);
        GameServer again({.file = File()});
        EXPECT_NEAR(again.Now() - before, std::max<int64_t>(0, passed), 5) << passed;
        before = again.Now();
        again.Answer("do_ses_check.php", R"({"skey":")" + skey + "\"}");
    }
    // The shift of the clock outlives the test. A century ahead, a century back, one hour and two
    // hours leave three hours to undo.
    PassTime(-3 * kHour);
}

TEST_F(StartUp, AClockThatIsPutBackForASessionCostsNoTime) {
    constexpr int kYear = 365 * 86'400, kHour = 3'600;
    // clock is how far the device's clock is moved while no server runs, passed is how much the
    // server's time may grow by that, and length is how long the session then lasts, all in
    // seconds.
    struct Session {
        int clock, passed, length;
    };
    Login();
    server.Stop();
    int64_t before = server.Now();
    int shifted = 0;
    // First the clock goes back a year, which may not turn back the server's time. Then it is put
    // right again, and of that year just the 60 seconds count. The hour after the long session
    // counts in full. The same follows with a step back of 60 seconds, where the hour after a
    // session of ten hours must count too.
    for (const auto& [clock, passed, length] : {Session{-kYear, 0, 60},
                                                {kYear, 60, 10 * kHour},
                                                {kHour, kHour, 0},
                                                {-60, 0, 10 * kHour},
                                                {kHour, kHour, 0}}) {
        PassTime(clock);
        GameServer again({.file = File()});
        EXPECT_NEAR(again.Now() - before, passed, 5) << clock;
        PassTime(length);
        again.Answer("do_ses_check.php", R"({"skey":")" + skey + "\"}");
        before = again.Now();
        shifted += clock + length;
    }
    // The years and the 60 seconds cancel out, which leaves two sessions of 10 hours and two
    // pauses of 1 hour: 22 hours to take back.
    PassTime(-shifted);
}

// As an older game, another tool or a fault may have left it.
TEST_F(StartUp, WhatASaveHoldsIsMadeSound) {
    constexpr double kYear = 365 * 86'400;
    Login();
    Do("do_ses_check.php");
    server.Stop();
    // One fault after the other goes into the same save. The server that loads it must repair it,
    // else it would still be there when the next fault is added and could spoil the results of
    // that.
    const std::function<void(Captain&)> faults[] = {
        [](Captain& captain) { captain.colonies.push_back({.id = 9, .sector = 1, .type = 9, .mine = true}); },
        [](Captain& captain) { captain.orders.push_back({.type = 9, .line = 1}); },
        [](Captain& captain) { captain.layout = 7; },
        [](Captain& captain) { captain.layouts.clear(); },
        [](Captain& captain) { captain.layouts[0].places.push_back({.id_parts = 12'345}); },
        [](Captain& captain) { captain.parts.push_back({.id = 12'345, .kind = 9'999, .level = 1}); },
        [](Captain& captain) { captain.parts[0].level = captain.parts[0].id = INT_MAX; },
        [](Captain& captain) { captain.items.push_back({.id_item = 12'345, .id_lut_item = 99'999}); },
        [](Captain& captain) {
            captain.guild.id = 1;
            captain.guild.members = {{captain.id}, {12'345}};
        },
        [](Captain&) { Accounts::Here().now = INT64_MAX; },
        [](Captain&) { Accounts::Here().now = Accounts::Here().deviceNow = INT64_MIN; },
        [](Captain&) { Accounts::Here().nextId = Accounts::Here().nextDesignId = INT_MAX; },
        [](Captain& captain) {
            Accounts::Here().designs.push_back({.id = INT_MAX, .level = INT_MAX, .sectors = {captain.sector}});
            Accounts::Here().designs.back().parts = {{.kind_parts = 9'999}, {.kind_parts = ATK_vulcan, .level = 1}};
        }};
    for (int number = 0; const auto& fault : faults) {
        {
            // The braces end this server's life, so the fault is written and the file is free
            // before the next server opens it.
            GameServer spoiled({.file = File()});
            ASSERT_TRUE(spoiled.Start());
            spoiled.Arrange(fault);
        }
        GameServer again({.file = File()});
        EXPECT_NEAR(again.Now(), SteadyTime(), 2 * kYear) << number;
        for (const char* script : {"sc_parts.php", "sc_basic.php", "sc_formation_new.php", "sc_home.php",
                                   "sc_my_colony.php", "sc_itct_construct.php", "sc_sector_new.php"})
            EXPECT_NE(again.Answer(script, R"({"skey":")" + skey + "\"}").find("\"rst\":1"), std::string::npos)
                << number << script;
        ++number;
    }
}

TEST_F(StartUp, ALostCommandCentreIsReplacedAndCostsNobodyAnything) {
    Login(1, "somebody@mail");
    Login();
    server.Arrange([](Captain& captain) {
        RemovePart(captain, FirstOfKind(captain, Comandcenter)->id);
        // The gun is raised to level 5 so that a new centre of level 1 might not do: its level has
        // to satisfy the cc_level_limit of that gun's row.
        FirstOfKind(captain, ATK_large_vulcan)->level = 5;
    });
    // The spare is one save behind, so after two changes it lacks the centre too. With a spare
    // that still had one, falling back to it would pass for a repair.
    for (const char* name : {"Ada", "Mira"}) Do("do_nickname_change.php", {{"nickname", name}});  // in both files
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        EXPECT_EQ(captain.name, "Mira");
        ASSERT_TRUE(FirstOfKind(captain, Comandcenter));
        EXPECT_GE(CentreLevel(captain), RowOf(*FirstOfKind(captain, ATK_large_vulcan))->cc_level_limit);
        EXPECT_TRUE(Accounts::Here().ByLogin(1, "somebody@mail"));
    });
}

TEST_F(StartUp, DefencesInAnOlderSaveListNoDamage) {
    Login();
    server.Arrange([](Captain& captain) {
        // In the second battle she was the one attacked, so the list of broken parts there is
        // dropped on loading. What was lost in her own attack stays listed.
        captain.logs = {{.my_order = 1, .broken_parts_user_1 = "501_4_35"},
                        {.my_order = 2, .broken_parts_user_2 = "501_4_35"}};
    });
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        EXPECT_EQ(captain.logs[0].broken_parts_user_1, "501_4_35");
        EXPECT_EQ(captain.logs[1].broken_parts_user_2, "");
    });
}

TEST_F(StartUp, AGuildThatSheFoundsLaterTakesNoOtherOnesNumber) {
    Login();
    server.Arrange([](Captain& captain) { JoinGuild(captain, OtherGuilds().front()); });
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        LeaveGuild(captain);
        FoundGuild(captain, "Test Pilots");
        EXPECT_EQ(std::ranges::count(OtherGuilds(), captain.guild.id, &Guild::id), 0);
    });
}

TEST_F(StartUp, ADamagedFileGivesWayToTheOneBefore) {
    const auto damage = [](const std::filesystem::path& file, const std::function<void(std::string&)>& spoil) {
        std::string text = Files::Read(file).value();
        spoil(text);
        Files::Write(file, text);
        return text;
    };
    // Flips the lowest bit of the letter after the quote, which turns captains into baptains. The
    // text is still sound JSON, so the syntax alone doesn't show the damage.
    const auto changeLetter = [](std::string& text) { text[text.find("\"captains\"") + 1] ^= 1; };
    // The seven characters of "iron": lead to its first digit, and with its lowest bit flipped a
    // digit is still a digit: 5 becomes 4. It takes the digest to tell.
    const auto changeNumber = [](std::string& text) { text[text.find("\"iron\":") + 7] ^= 1; };
    const auto cutOff = [](std::string& text) { text.resize(text.size() / 2); };
    Login();
    // Two changes make two saves: Ada is in the spare, Mira in the file itself.
    for (const char* name : {"Ada", "Mira"}) Do("do_nickname_change.php", {{"nickname", name}});
    server.Stop();
    const auto notice = [this](GameServer& present) {
        return JsonValue::Parse(present.Answer("sc_sub_home.php", R"({"skey":")" + skey + "\"}"))["ret_server_modal"]
            .AsText();
    };
    int aside = 0;
    using Spoil = std::function<void(std::string&)>;
    // Each round spoils the file that the server of the round before has written again. The
    // captain must come from the spare, and the spoiled text must be set aside unchanged, as
    // .damaged1, .damaged2 and .damaged3.
    for (const Spoil& spoil : {Spoil(changeLetter), Spoil(changeNumber), Spoil(cutOff)}) {
        const std::string broken = damage(File(), spoil);
        GameServer again({.file = File()});
        again.Arrange([](Captain& captain) { EXPECT_EQ(captain.name, "Ada"); });
        EXPECT_NE(notice(again).find("STRKEY#DAMAGE#EARLIER"), std::string::npos);
        EXPECT_EQ(Files::Read(File().string() + ".damaged" + std::to_string(++aside)), broken);
    }
    // With both files cut in half nothing is left to load. The server has to start with new
    // players instead of failing, so the old session is unknown and a new login is needed to read
    // the notice.
    damage(File(), cutOff);
    damage(File().string() + ".before", cutOff);
    GameServer anew({.file = File()});
    skey = JsonValue::Parse(anew.Answer("do_login.php", R"({"login_type":100,"uuid":"my phone"})"))["skey"].AsText();
    EXPECT_NE(notice(anew).find("STRKEY#DAMAGE#ALLLOST"), std::string::npos);
    EXPECT_TRUE(std::filesystem::exists(File().string() + ".before.damaged1"));
}

TEST_F(StartUp, ALostFileGivesWayToTheOneBefore) {
    Login();
    for (const char* name : {"Ada", "Mira"}) Do("do_nickname_change.php", {{"nickname", name}});
    server.Stop();
    // Without its file the save still has the spare, which is one change behind and so says Ada.
    // The loss counts as damage, and the server puts a new file in place.
    std::filesystem::remove(File());
    GameServer again({.file = File()});
    again.Arrange([](Captain& captain) {
        EXPECT_EQ(captain.name, "Ada");
        EXPECT_GT(Accounts::Here().damage.noticed, 0);
    });
    EXPECT_TRUE(std::filesystem::exists(File()));
}

// As the README says: without its digest, and an editor may have indented it.
TEST_F(StartUp, TheFileCanBeEditedByHand) {
    Login();
    Do("do_nickname_change.php", {{"nickname", "Ada"}});
    server.Stop();
    std::string text = Files::Read(File()).value();
    // What stands before the captains, the digest with it, is cut away and replaced by an indented
    // opening brace. A save without a digest is taken as it is, while a wrong digest would count
    // as damage.
    text = "{\n    " + text.substr(text.find("\"captains\""));
    text.replace(text.find("Ada"), 3, "Mira");
    Files::Write(File(), text);
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        EXPECT_EQ(captain.name, "Mira");
        EXPECT_EQ(Accounts::Here().damage.noticed, 0);
    });
}

// Logs in on a server other than the fixture's and leaves skey alone. account is the number of a
// guest, if she knows it, or the name with the provider; 100 stands for no provider.
int LoginFrom(GameServer& server, const char* device, int provider, const char* account) {
    const JsonObject asked{{"login_type", provider}, {"input_id", account}, {"uuid", device}};
    return JsonValue::Parse(server.Answer("do_login.php", asked.ToJson()))["id_user"].AsInt();
}
int LoginAsGuest(GameServer& server, const char* device) { return LoginFrom(server, device, 100, ""); }

// The server that a game brings along serves nobody else, so it knows whose ship it keeps.
TEST_F(StartUp, WhoHasLostAllSettingsFindsHerShipInHerOwnGame) {
    const int id = Login()["id_user"].AsInt();
    server.Stop();
    GameServer own({.file = File(), .key = "secret"});
    // The save holds one captain, so a guest from an unknown device must be her. The login without
    // a device adds a second one, and from then on an unknown device says too little: it gets a
    // new ship unless it gives the number, as in the last case.
    EXPECT_EQ(LoginAsGuest(own, "new phone"), id);
    EXPECT_NE(LoginAsGuest(own, ""), id) << "a new guest";
    EXPECT_EQ(LoginAsGuest(own, "new phone"), id);
    EXPECT_NE(LoginAsGuest(own, "another phone"), id) << "there are two by now";
    EXPECT_EQ(LoginFrom(own, "next phone", 100, Concat(id).c_str()), id) << "she still has her number";

    // Over the network the key is asked for. The same login gets 403 without the header and 200
    // with it, while the calls of Answer above needed none.
    ASSERT_TRUE(own.Start());
    const std::string login = own.Address() + "do_login.php";
    const Http::Fields login1001 = {{"p", Envelope::EncryptString(R"({"login_type":100,"input_id":"1001"})")}};
    EXPECT_EQ(Fetch(login, login1001).status, 403);
    // The connection closes in the middle of it, so that not even the refusal is sure to arrive.
    EXPECT_NE(Fetch(login, {{"p", std::string(5u << 20, 'x')}}).status, 413) << "nobody reads that much of it";
    EXPECT_EQ(Fetch(login, login1001, {Concat(GameServer::kKeyHeader, ": secret")}).status, 200);
}

// Her account is named after the device, so with all settings gone she can't sign in to it again.
TEST_F(StartUp, WhoHasOnlySignedInSoFarFindsHerShipAsAGuestOnlyWithAllSettingsLost) {
    const int signedIn = Login(1, "somebody@mail")["id_user"].AsInt();
    server.Stop();
    GameServer own({.file = File(), .key = "secret"});
    // She is the one captain in the save and has no guest's device yet, so the first unknown
    // device becomes hers. The next guest, from another device, gets a ship of her own.
    EXPECT_EQ(LoginAsGuest(own, "new phone"), signedIn);
    EXPECT_NE(LoginAsGuest(own, "my phone"), signedIn);
}

TEST_F(StartUp, WhoHasLostAllSettingsFindsHerShipAlsoWhenSheSignsIn) {
    const int id = Login()["id_user"].AsInt();
    server.Stop();
    GameServer own({.file = File(), .key = "secret"});
    // An unknown device and an unknown account together mean lost settings, so the one captain in
    // the save is hers. next phone shows that this works a second time. After it, another account
    // on that known device is a new player.
    EXPECT_EQ(LoginFrom(own, "new phone", 1, "google-new"), id) << "for the first time";
    EXPECT_EQ(LoginAsGuest(own, "new phone"), id) << "as before she lost them";
    EXPECT_EQ(LoginFrom(own, "next phone", 1, "google-next"), id) << "as she always does";
    EXPECT_NE(LoginFrom(own, "next phone", 2, "another account"), id) << "and no settings are lost";
}

// The one that stops last would bring back the state that it began with.
TEST_F(StartUp, OneFileServesOneServerAtATime) {
    Login();
    EXPECT_THROW(GameServer({.file = File()}), std::runtime_error);
    server.Stop();
    const std::string halfWritten = File().string() + ".99999999.3.new";
    // The unnamed ofstream creates the empty file and closes it at once. The first name begins
    // with that of the save and must be cleared away; the other belongs to a different save and
    // must stay.
    for (const std::string& name : {halfWritten, (File().parent_path() / "other.99999999.3.new").string()})
        std::ofstream{name};
    EXPECT_NO_THROW(GameServer({.file = File()}));
    EXPECT_FALSE(std::filesystem::exists(halfWritten)) << "by a server that was killed";
    EXPECT_TRUE(std::filesystem::remove(File().parent_path() / "other.99999999.3.new"));
}

// Else it would begin anew and write over all that the player has.
TEST_F(StartUp, DoesNotStartOnAFileThatItCantRead) {
    const std::filesystem::path file = File().string() + ".other";
    // A folder in that place exists, but can't be read as a file. Its name begins with that of the
    // save, so the next test would clear it away if this one failed.
    std::filesystem::create_directories(file);
    EXPECT_THROW(GameServer({.file = file}), std::runtime_error);
    std::filesystem::remove(file);
}

TEST_F(StartUp, RefusesAChangeThatItCantKeep) {
    const int other = Login(1, "somebody@mail")["id_user"].AsInt();
    Login();
    Do("do_nickname_change.php", {{"nickname", "Before"}});
    std::filesystem::remove(File());
    // A folder with something in it can't be replaced by a file, so from here on saving fails.
    std::filesystem::create_directories(File() / "in the way");
    EXPECT_NE(Ask("do_nickname_change.php", {{"nickname", "After"}})["msg"].AsText(), "");
    // The refusal alone isn't enough: the change has to be taken back in memory too, or the next
    // save that works would keep it.
    EXPECT_EQ(Me().name, "Before");
    server.Arrange([](Captain&) { Accounts::Here().designs = {{.id = 7}}; });
    Post("et_do_del_ai_user.php", R"({"id_ai_user":7})");
    server.Arrange([](Captain&) { EXPECT_EQ(Accounts::Here().designs.Count(), 1) << "no design comes or goes"; });
    // Moving the account would give up the other ship. It is refused like the rest, and the last
    // line shows that the sign-in still leads to that ship.
    Refused("do_add_social_id.php", {{"social_type", 1}, {"social_id", "somebody@mail"}, {"id_replace", other}});
    std::filesystem::remove_all(File());
    Do("do_nickname_change.php", {{"nickname", "After"}});
    EXPECT_EQ(Login(1, "somebody@mail")["id_user"].AsInt(), other) << "she still has her ship";
}

// Every server counts its players from the same number on.
TEST_F(ServerTest, AGuestsNumberFromAnotherServerOpensNobodyElsesShip) {
    const int guest = Login()["id_user"].AsInt();
    const int signedIn = Login(1, "somebody@mail")["id_user"].AsInt();
    // This guest names no device. The first device that comes with her number is taken as hers,
    // and from then on the number is of no use to another one.
    const int newGuest = Login(100, "", "")["id_user"].AsInt();
    // A guest's number opens her ship just for the device that it belongs to. other phone gives
    // the first guest's number and gets a new ship of its own, and it gets that same ship again
    // for the two numbers that it gives afterwards.
    const int other = Login(100, Concat(guest), "other phone")["id_user"].AsInt();
    EXPECT_EQ(std::set({guest, signedIn, newGuest, other}).size(), 4u);
    EXPECT_EQ(Login(100, Concat(signedIn), "other phone")["id_user"].AsInt(), other);
    EXPECT_EQ(Login(100, Concat(newGuest))["id_user"].AsInt(), newGuest) << "she names her device for the first time";
    EXPECT_EQ(Login(100, Concat(newGuest), "other phone")["id_user"].AsInt(), other);
    EXPECT_EQ(Login(100, Concat(guest))["id_user"].AsInt(), guest);
}

TEST_F(ServerTest, KeepsAccountsApartAndMovesThemWhenAsked) {
    const int guest = Login()["id_user"].AsInt();
    const int other = Login(1, "somebody@mail")["id_user"].AsInt();
    EXPECT_NE(guest, other);
    Login();
    const JsonObject account = {{"social_type", 1}, {"social_id", "somebody@mail"}};
    // The account has a ship already, so nothing is moved yet: the refusal names the other
    // captain, and the game can ask the player first. id_replace then says which captain may be
    // given up.
    const JsonValue taken = Ask("do_add_social_id.php", account);
    EXPECT_EQ(taken["ecode_detail"].AsInt(), 70);
    EXPECT_EQ(taken["account"]["id_user"].AsInt(), other);
    JsonObject moved = account;
    Do("do_add_social_id.php", moved.Add("id_replace", other));
    EXPECT_EQ(Login(1, "somebody@mail")["id_user"].AsInt(), guest);
    EXPECT_EQ(Login(100, Concat(other))["id_user"].AsInt(), guest) << "with a number from another server";
}

TEST_F(ServerTest, TheFirstPurchaseEarnsOneGift) {
    Login();
    server.Obey("do=stocks uranium=1000");
    const JsonObject claim = {{"event_type", 5}, {"id_reward", 0}};
    // Nothing has been bought yet. The first purchase opens the gift, and the claim uses it up, so
    // a second purchase must not open it again.
    EXPECT_EQ(Refused("do_event_got_reward.php", claim), Why::NoReward);
    Do("do_pick_blueprint.php", {{"pick_num", 1}});
    EXPECT_EQ(Do("sc_event.php")["arr_event"]["first"]["status"].AsInt(), 1);
    Do("do_event_got_reward.php", claim);
    Do("do_pick_blueprint.php", {{"pick_num", 1}});
    EXPECT_EQ(Refused("do_event_got_reward.php", claim), Why::Rewarded);
    const JsonValue mails = Do("sc_mail_box.php", {{"start_idx", 1}, {"list_num", 10}});
    // The reply lists the newest mail first, so the gift comes before the welcome. In Me().mails
    // the newest is the last.
    EXPECT_EQ(mails["can_take"][0]["uranium_num"].AsInt(), 100);
}

// A night on board is no reason to go without the next day's rewards, nor without what she hadn't collected.
TEST_F(ServerTest, EachDayHasItsOwnRewardsForStayingAndForAdverts) {
    constexpr int kDay = 86'400, kStay = 4, kAdvertSum = 7, kAdverts = 5, kTenMinutes = 2, kTwentyMinutes = 3;
    const auto taken = [this](const char* page) {
        return Do("sc_event.php")["arr_event"][page]["ids_got_reward"].Count();
    };
    const auto inTheMail = [this] {
        std::string gifts;
        for (const Mail& mail : Me().mails)
            if (mail.msg == "STRKEY#EVENTSTAYTITLE")
                gifts += Concat(mail.uranium_num, " uranium, ", mail.item_num, " of ", mail.id_item, "; ");
        return gifts;
    };
    Login();
    // Leaves 30 seconds of the day: at second 50'000 of a day it passes 86'400 - 50'000 - 30 =
    // 36'370.
    server.Pass(kDay - server.Now() % kDay - 30);
    Login();
    for (int i = 0; i < 2 * kAdverts; ++i) Do("do_get_ad_rwd.php");
    Do("do_event_got_reward_acc.php", {{"event_type", kAdvertSum}, {"id_reward", kAdverts}});
    // Two rewards are reached but not collected, one is taken already. Midnight must send the two
    // by mail and clear the list of what was taken.
    server.Arrange([](Captain& captain) {
        captain.stay = 3600;
        captain.stayReached = {kTenMinutes, kTwentyMinutes};
        captain.stayTaken = {1};
    });
    Login();
    EXPECT_EQ(taken("stay"), 1);
    EXPECT_EQ(taken("acc_ad"), 1);
    EXPECT_EQ(inTheMail(), "") << "the day isn't over";

    server.Pass(60);  // over midnight
    EXPECT_LT(Do("sc_stay.php")["stay"].AsInt(), 100);
    EXPECT_EQ(taken("stay"), 0);
    EXPECT_EQ(taken("acc_ad"), 0);
    const std::string engines = Concat("; 0 uranium, 2 of ", +kEngine, "; ");
    EXPECT_EQ(inTheMail(), "30 uranium, 0 of 0" + engines);
    const JsonObject claim = {{"event_type", kStay}, {"id_reward", kTenMinutes}, {"show_ad", 0}};
    EXPECT_EQ(Refused("do_event_got_reward.php", claim), Why::NoReward) << "it is in the mail";

    server.Arrange([](Captain& captain) { captain.stay = 600; });
    Do("do_event_get_reward.php", {{"event_type", kStay}, {"id_reward", kTenMinutes}});
    server.Pass(3 * kDay);
    Login();
    // The reward reached on the second day adds 10 uranium to the mail that still waits with 30.
    // The engines remain as they were, so the earlier gifts aren't sent twice, although three days
    // have gone by.
    EXPECT_EQ(inTheMail(), "40 uranium, 0 of 0" + engines);
}

TEST_F(ServerTest, WhatAnAdvertPaysWaitsUntilThereIsRoom) {
    Login();
    // Far more than a store holds. The food from the advert must wait in a mail, which has no iron
    // in it, since that store has room.
    server.Arrange([](Captain& captain) { captain.stocks.food = 1'000'000'000; });
    Do("do_get_ad_rwd.php");
    const JsonValue mail = Do("sc_mail_box.php", {{"start_idx", 1}, {"list_num", 10}})["can_take"][0];
    EXPECT_EQ(mail["food_num"].AsInt(), Trade::AdvertGoods(1).low);
    EXPECT_EQ(mail["iron_num"].AsInt(), 0);
}

TEST_F(ServerTest, AFullMonthStaysFullUntilItEnds) {
    constexpr int64_t kDay = 86'400, kMonthlySum = 6, kDaysCounted = 28;
    Login();
    // Goes on day by day until the 29th, in a February without one until that of March.
    do server.Pass(kDay);
    while (Clock::Utc(server.Now()).day != kDaysCounted + 1);
    // Yesterday she attended for the 28th time, the last that is counted. Attending today must
    // leave the count at 28 and promise nothing new.
    server.Arrange([&](Captain& captain) {
        captain.attendedMonth = kDaysCounted;
        captain.attendDay = server.Now() / kDay - 1;
    });
    const JsonValue month = Do("sc_event.php")["arr_event"]["attend_monthly"];
    EXPECT_EQ(month["id_reward"].AsInt(), kDaysCounted) << "the game counts the days up to this one";
    EXPECT_FALSE(month["haveReward"].AsInt());
    Do("do_event_got_reward_acc.php", {{"event_type", kMonthlySum}, {"id_reward", kDaysCounted}});

    do server.Pass(kDay);
    while (Clock::Utc(server.Now()).day != 1);
    Do("sc_event.php");
    // 28 days make four weeks. One reward is collected above, so the other three come by mail when
    // the month ends.
    EXPECT_EQ(std::ranges::count(Me().mails, "STRKEY#MAIL#SEVENDAYS", &Mail::msg), 3) << "for the other weeks";
}

TEST_F(ServerTest, TwoPiecesOfOneGradeAreCombined) {
    Login();
    constexpr int kKit = 0, kRefused = 0;
    // Two equal grades make the next one, and two of grade 4 stay at 4. A kit, written as 0 here,
    // lifts the other piece by one grade, so 3 and a kit make 4. Different grades, a kit with
    // grade 4 and two kits are refused.
    constexpr struct {
        int one, other, mixed;  // their grades
    } cases[] = {{1, 1, 2},    {2, 2, 3},           {3, 3, 4},
                 {4, 4, 4},    {1, 2, kRefused},    {kKit, 1, 2},
                 {3, kKit, 4}, {kKit, 4, kRefused}, {kKit, kKit, kRefused}};
    for (const auto& [one, other, mixed] : cases) {
        List<int> ids;
        server.Arrange([&](Captain& captain) {
            for (const int grade : {one, other}) {
                const int kind = grade == kKit ? kUpgradeKit : int{eExplosive_ammo};
                captain.items.push_back(MakeEquipment(captain, kind, std::max(grade, 1)));
                ids.push_back(captain.items.back().id_item);
            }
        });
        const JsonValue reply = Ask("do_equip_mix.php", {{"id_item_1", ids[0]}, {"id_item_2", ids[1]}});
        EXPECT_EQ(reply["rst"].AsInt() == 1 ? reply["arr_equip"]["grade"].AsInt() : kRefused, mixed)
            << one << " with " << other;
    }
}

TEST_F(ServerTest, TwoBlueprintsBecomeAnotherOne) {
    Login();
    const int one = Blueprints().front(), other = Blueprints().back();
    for (int i = 0; i < 100; ++i) {
        server.Arrange([&](Captain& captain) {
            captain.items = {{.id_lut_item = one, .item_num = 1}, {.id_lut_item = other, .item_num = 1}};
        });
        const int mixed =
            Do("do_bp_mix.php", {{"id_lut_item_1", one}, {"id_lut_item_2", other}})["id_item_mix"].AsInt();
        ASSERT_TRUE(mixed != one && mixed != other);
    }
}

TEST_F(ServerTest, TheWelcomeMailExpires) {
    Login();
    const JsonObject page = {{"start_idx", 1}, {"list_num", 10}};
    // dt_del_scheduled counts the seconds that are left, not a date. One second after they have
    // run out it is below zero, the mail has moved to cannot_take, and opening it fails with 92.
    const int64_t left = Do("sc_mail_box.php", page)["can_take"][0]["dt_del_scheduled"].AsInt();
    EXPECT_NEAR(left, 14 * 86'400, 60);
    server.Pass(left + 1);
    Login();
    const JsonValue late = Do("sc_mail_box.php", page);
    EXPECT_LT(late["cannot_take"][0]["dt_del_scheduled"].AsInt(), 0);
    EXPECT_EQ(Ask("do_get_mail.php", {{"id_mail", late["cannot_take"][0]["id_mail"].AsInt()}})["ecode"].AsInt(), 92);
}

TEST_F(ServerTest, MisbehavesWhenTold) {
    Login();
    server.Refuse("sc_basic.php", 31, 13);
    EXPECT_EQ(Refused("sc_basic.php"), 13);
    Do("sc_home.php");
    server.AnswerNothing(GameServer::kAllScripts);
    EXPECT_EQ(Post("sc_home.php", "{}"), "");
    server.AnswerGarbage("sc_home.php");
    EXPECT_FALSE(Envelope::DecryptString(Post("sc_home.php", "{}").value_or("")));
    server.BreakOff("sc_home.php");
    EXPECT_FALSE(Post("sc_home.php", "{}"));
    server.AnswerStatus("sc_home.php", 503);
    Post("sc_home.php", "{}");
    EXPECT_EQ(status, 503);
    server.Behave();
    Do("sc_home.php");
    // Calls that were answered badly count as well: one for each of the four faults, and the two
    // that went right, before and after.
    EXPECT_EQ(server.Calls("sc_home.php"), 6);
    EXPECT_EQ(JsonValue::Parse(server.Answer("nobody_wrote_this.php", "{}"))["rst"].AsInt(), 0);
}

TEST(LocalServer, ObeysOthersOnlyWhereItWasAllowed) {
    const Http::Fields wish = {{"do", "refuse"}, {"script", "sc_server.php"}, {"detail", "13"}};
    for (const bool allowed : {false, true}) {
        GameServer server({.controllable = allowed});
        ASSERT_TRUE(server.Start());
        const std::string address = server.Address();
        const std::string control = address.substr(0, address.find("/nx/")) + "/control";
        const auto status = [&](const std::vector<std::string>& headers) {
            return Fetch(control, wish, headers).status;
        };
        // Two checks follow each other. Who sends an Origin, or names a foreign host, gets 403
        // whether or not control is allowed; past that, the option decides between 200 and 404.
        EXPECT_EQ(status({}), allowed ? 200 : 404);
        EXPECT_EQ(status({"Host: localhost:80"}), allowed ? 200 : 404);
        EXPECT_EQ(status({"Origin: null"}), 403);
        EXPECT_EQ(status({"Host: a-page.example"}), 403);
    }
}

TEST_F(ServerTest, IdleConnectionsDelayNobody) {
    const std::string address = server.Address();
    sockaddr_in here{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    // stoi reads the digits after the last colon and stops at the slash behind them.
    here.sin_port = htons(static_cast<uint16_t>(std::stoi(address.substr(address.rfind(':') + 1))));
    // A hundred connections that send nothing. A server that waited for a request on one of them,
    // or for their end when it stops, would not get through the login and Stop in 3 seconds.
    std::vector<int> idle(100);
    for (int& one : idle) {
        one = socket(AF_INET, SOCK_STREAM, 0);
        ASSERT_EQ(connect(one, reinterpret_cast<const sockaddr*>(&here), sizeof here), 0);
    }
    const auto start = std::chrono::steady_clock::now();
    Login();
    server.Stop();
    EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3));
    for (const int one : idle) close(one);
}

TEST_F(ServerTest, ChargesWhatTheTablesSayAndTakesRefusalsBack) {
    Login();
    const JsonObject gun = {{"is_uranium_buy", 0}, {"kind_parts", ATK_large_vulcan}, {"x", 3}, {"y", -4}};
    const auto row = Numbers().GetGeneralParts(ATK_large_vulcan, 1);
    const JsonValue built = Do("do_parts_construct.php", gun);
    EXPECT_EQ(built["food_num"].AsInt(), 5'000 - row->upgrade_food);
    EXPECT_EQ(built["dt_upgrade_end"].AsInt(), row->upgrade_sec);
    const JsonObject part = {{"id_parts", built["id_parts"].AsInt()}};
    EXPECT_NE(Refused("do_parts_upgrade_complete.php", part), 0) << "not yet";
    EXPECT_EQ(Refused("do_parts_delete.php", part), Why::WrongState);
    EXPECT_EQ(Do("do_parts_construct_cancel.php", part)["food_num"].AsInt(), 5'000);

    server.Arrange([](Captain& captain) { captain.stocks = {100, 5'000, 0, 0}; });
    EXPECT_EQ(Refused("do_parts_construct.php", gun), 13);
    JsonObject bought = gun;
    *bought.Find("is_uranium_buy") = 1;
    // The 100 food don't cover the price, and there is no uranium for the rest. The refusal must
    // come before anything is taken, so the 100 are still there.
    EXPECT_EQ(Refused("do_parts_construct.php", bought), 54) << "and no uranium either";
    EXPECT_EQ(Me().stocks.food, 100);
    server.Arrange([](Captain& captain) { captain.stocks.uranium = 50; });
    const JsonValue paid = Do("do_parts_construct.php", bought);
    // The food at hand goes first. What is missing, the price less 100, is turned into uranium and
    // taken from the 50.
    EXPECT_EQ(paid["food_num"].AsInt(), 0);
    EXPECT_EQ(paid["uranium_num"].AsInt(), 50 - Prices::UraniumFromRes(row->upgrade_food - 100));

    server.Pass(row->upgrade_sec);
    Do("do_parts_upgrade_complete.php", {{"id_parts", paid["id_parts"].AsInt()}});
    // FirstOfKind is given a captain that can be changed, so the tests make a copy of theirs. The
    // copy lives until the end of the statement, which is why what is needed is read from the
    // result right there.
    EXPECT_EQ(FirstOfKind(*std::make_unique<Captain>(Me()), ATK_large_vulcan)->level, 1);
}

TEST_F(ServerTest, WhoCanRepairNoGunFindsHelpInHerMail) {
    Login();
    server.Arrange([](Captain& captain) {
        captain.mails.clear();
        captain.stocks = {};
        for (OwnPart& part : captain.parts) part.durability = 0;
    });
    const JsonObject page = {{"start_idx", 1}, {"list_num", 10}},
                     gun = {{"id_parts", FirstOfKind(*std::make_unique<Captain>(Me()), ATK_large_vulcan)->id}};
    EXPECT_EQ(Refused("do_parts_repair.php", gun), Why::NoResources);
    const JsonValue help = Do("sc_mail_box.php", page)["can_take"];
    ASSERT_EQ(help.Count(), 1);
    Do("do_get_mail.php", {{"id_mail", help[0]["id_mail"].AsInt()}});
    Do("do_parts_repair.php", gun);
    EXPECT_EQ(Do("sc_mail_box.php", page)["can_take"].Count(), 0);

    // Guns alone don't help who can't pay for an attack.
    server.Obey("do=stocks food=0 iron=0");
    EXPECT_EQ(Do("sc_mail_box.php", page)["can_take"].Count(), 1);
}

TEST_F(ServerTest, FinishesRepairsAndInterceptorsByItsOwnClock) {
    Login();
    server.Arrange([](Captain& captain) {
        captain.stocks = {100'000, 100'000, 0, 0};
        for (int kind : {IC_production, IC_hangar, IC_stydy_natter}) AddPart(captain, kind, 1, 20, kind % 20);
        for (OwnPart& part : captain.parts) part.durability = 50;
    });
    const JsonValue all = Do("do_parts_repair_all.php", {{"is_uranium_repair", 0}})["arr_broken_parts"];
    int running = 0, last = 0;
    // Parts under repair have an end, the waiting ones a place in the queue. If the last place
    // plus the number running makes the total, the queue has no gap.
    for (int i = 0; i < all.Count(); ++i) {
        running += all[i]["dt_repair_end"].AsInt() > 0;
        last = std::max(last, all[i]["queue"].AsInt());
    }
    EXPECT_EQ(running, Numbers().GetLUTSPT(1)->max_repair_num);
    EXPECT_EQ(running + last, all.Count());
    server.Pass(86'400);
    EXPECT_EQ(Do("sc_parts_repair.php")["arr_broken_parts"].Count(), 0);

    // pd_index is 1 for the first and 0 for the two that wait. After twice the time and a second,
    // two are done, and the third has moved up to pd_index 1.
    for (int i = 0; i < 3; ++i)
        Do("do_itct_construct.php", {{"kind_itct", 1}, {"pd_index", i == 0}, {"queue_index", i}});
    const int seconds = Numbers().GetGeneralParts(IC_stydy_natter, 1)->itct_pd_sec;
    server.Pass(2 * seconds + 1);
    const JsonValue craft = Do("sc_itct_construct.php");
    EXPECT_EQ(craft["arr_itct"]["itct_num_401"].AsInt(), 2);
    EXPECT_EQ(craft["arr_pd_itct"].Count(), 1);
    EXPECT_EQ(craft["arr_pd_itct"][0]["pd_index"].AsInt(), 1);
}

TEST_F(ServerTest, ARobotGoesOnWhenItsPartIsSold) {
    Login();
    server.Arrange([](Captain& captain) {
        captain.stocks = {100'000, 100'000, 0, 0};
        AddPart(captain, PD_food, 1, 20, 0);
        for (OwnPart& part : captain.parts) part.durability = 50;
    });
    Do("do_parts_repair_all.php", {{"is_uranium_repair", 0}});
    const auto running = [this] {
        std::set<int> parts;
        for (const OwnPart& part : Me().parts)
            if (part.repairEnd > 0) parts.insert(part.id);
        return parts;
    };
    const std::set<int> before = running();
    const int sold = FirstOfKind(*std::make_unique<Captain>(Me()), PD_food)->id;
    ASSERT_TRUE(before.contains(sold));
    Do("do_parts_delete.php", {{"id_parts", sold}});
    Do("sc_parts_repair.php");
    EXPECT_EQ(running().size(), before.size());
}

TEST_F(ServerTest, ARepairThatIsCancelledOrSoldWithItsPartGivesBackWhatItCost) {
    Login();
    const Prices::Amounts sale = Prices::OfSale(Numbers(), ATK_large_vulcan, 5);
    // The gun is repaired at level 1 and then becomes level 5 with no durability left. Paid back
    // is what the repair cost at the time, not what it would cost now: cancelling ends at 10'000
    // exactly, selling at 10'000 and the sale price of level 5. Selling comes last, since it takes
    // the gun away.
    for (const auto& [script, price] :
         {std::pair("do_parts_repair_cancel.php", Prices::Amounts{}), {"do_parts_delete.php", sale}}) {
        server.Arrange([](Captain& captain) {
            captain.stocks = {10'000, 10'000, 0, 0};
            FirstOfKind(captain, ATK_large_vulcan)->level = 1;
            FirstOfKind(captain, ATK_large_vulcan)->durability = 50;
        });
        const JsonObject gun = {{"id_parts", FirstOfKind(*std::make_unique<Captain>(Me()), ATK_large_vulcan)->id}};
        Do("do_parts_repair.php", gun);
        EXPECT_LT(Me().stocks.food, 10'000);
        server.Arrange([](Captain& captain) {  // Upgraded and shot at meanwhile.
            FirstOfKind(captain, ATK_large_vulcan)->level = 5;
            FirstOfKind(captain, ATK_large_vulcan)->durability = 0;
        });
        Do(script, gun);
        EXPECT_EQ(Me().stocks.food, 10'000 + price.food) << script;
        EXPECT_EQ(Me().stocks.iron, 10'000 + price.iron) << script;
    }
}

TEST_F(ServerTest, ACancelledInterceptorGivesBackWhatItCost) {
    Login();
    server.Arrange([](Captain& captain) {
        for (const int kind : {IC_production, IC_hangar, IC_stydy_natter}) AddPart(captain, kind, 1, 20, kind % 20);
        captain.stocks = {10'000, 10'000, 0, 0};
    });
    const JsonObject natter = {{"kind_itct", 1}, {"pd_index", 1}};
    Do("do_itct_construct.php", natter);
    EXPECT_LT(Me().stocks.food, 10'000);
    server.Arrange([](Captain& captain) { FirstOfKind(captain, IC_stydy_natter)->level = 5; });
    Do("do_itct_construct_cancel.php", natter);
    EXPECT_EQ(Me().stocks.food, 10'000);
    EXPECT_EQ(Me().stocks.iron, 10'000);
}

TEST_F(ServerTest, WhatIsCancelledWithFullStoresComesBackByMail) {
    constexpr int kStore = 20'000;
    Login();
    server.Arrange([](Captain& captain) {
        captain.stocks = {kStore, kStore, 0, 0};
        FirstOfKind(captain, ATK_large_vulcan)->durability = 50;
    });
    const JsonObject gun = {{"id_parts", FirstOfKind(*std::make_unique<Captain>(Me()), ATK_large_vulcan)->id}};
    Do("do_parts_repair.php", gun);
    const JsonValue built =
        Do("do_parts_construct.php", {{"is_uranium_buy", 0}, {"kind_parts", ATK_large_vulcan}, {"x", 3}, {"y", -4}});
    const int64_t food = kStore - built["food_num"].AsInt(), iron = kStore - built["iron_num"].AsInt();
    // Full food and one place left for iron. If she paid 300 iron, 1 goes into the store and 299
    // into a mail; the food goes there entirely. Both cancellations must end up in one mail,
    // because the last one is expected to hold the whole sum.
    server.Arrange([](Captain& captain) { captain.stocks = {kStore, kStore - 1, 0, 0}; });
    Do("do_parts_repair_cancel.php", gun);
    Do("do_parts_construct_cancel.php", {{"id_parts", built["id_parts"].AsInt()}});

    const Captain me = Me();
    EXPECT_EQ(me.stocks.food, kStore);
    EXPECT_EQ(me.stocks.iron, kStore);
    EXPECT_EQ(me.mails.back().food_num, food);
    EXPECT_EQ(me.mails.back().iron_num, iron - 1);
}

TEST_F(ServerTest, OfAGiftWhatFindsNoRoomComesInANewMail) {
    constexpr int kStoresFull = 40, kStore = 20'000, kWelcome = 1'000;
    Login();
    const auto open = [](const Mail& mail) { return JsonObject{{"id_mail", mail.id_mail}, {"list_num", 1}}; };
    const Mail welcome = Me().mails[0];
    server.Obey("do=stocks food=20000 iron=20000");
    EXPECT_EQ(Refused("do_get_mail.php", open(welcome)), kStoresFull);
    // Of the 1'000 food 600 fit, up to 20'000, and the other 400 are sent on in a mail of their
    // own. The iron fits whole.
    server.Obey("do=stocks food=19400 iron=0");
    EXPECT_EQ(Do("do_get_mail.php", open(welcome))["food_num"].AsInt(), kStore);
    EXPECT_EQ(Me().stocks.iron, kWelcome);
    const Mail rest = Me().mails.back();
    EXPECT_EQ(rest.food_num, 400);
    server.Obey("do=stocks food=0");
    EXPECT_EQ(Do("do_get_mail.php", open(rest))["food_num"].AsInt(), 400);

    // What an older save holds above that is still hers.
    server.Obey("do=stocks food=70000");
    server.Pass(3600);
    Do("do_get_pd.php", {{"id_parts", FirstOfKind(*std::make_unique<Captain>(Me()), PD_food)->id}});
    EXPECT_EQ(Me().stocks.food, 70'000);
}

TEST_F(ServerTest, ABreadMakerAddsToAHarvest) {
    Login();
    int factory = 0, made = 0;
    server.Arrange([&](Captain& captain) {
        OwnPart& part = *FirstOfKind(captain, PD_food);
        factory = part.id;
        made = RowOf(part)->pd_num;
        // A last harvest at the beginning of time means that the factory is full, so it yields
        // pd_num. With a pd_num of 100 the baker makes that 150.
        part.harvested = 0;
        captain.stocks.food = 0;
        MyItem& baker = captain.items.emplace_back(MakeEquipment(captain, eWoozoo_bakery, kBestGrade));
        baker.equip_value_1 = 1000;  // each time
        baker.equip_value_2 = 5;     // half as much again
        PlaceOf(PresentLayout(captain), factory)->equips.push_back({baker.id_item, 1});
    });
    EXPECT_EQ(Do("do_get_pd.php", {{"id_parts", factory}})["food_num"].AsInt(), made + made / 2);
}

TEST_F(ServerTest, AMissionThatPromisesTwoBlueprintsDrawsEachByItself) {
    constexpr int kOldMenus = 184;
    Login();
    server.Arrange([](Captain& captain) {
        captain.mails.clear();
        AddMission(captain, kOldMenus);
        captain.missions.back().complete = true;
    });
    // The reply has room for one item, so the second blueprint comes as a mail that is drawn when
    // it is opened. The box was emptied before, so it is the first one there.
    const JsonValue paid =
        Do("do_black_box_get_rwd.php", {{"id_black_box", Me().missions.back().id}, {"end_idx", 1}})["arr_item"];
    const Mail other = Me().mails.at(0);
    const JsonValue drawn = Do("do_get_mail.php", {{"id_mail", other.id_mail}});
    EXPECT_EQ(paid["item_num"].AsInt(), 1);
    for (const int blueprint : {paid["id_item"].AsInt(), drawn["id_pick_blueprint"].AsInt()})
        EXPECT_EQ(std::ranges::count(Blueprints(), blueprint), 1);
}

TEST_F(StartUp, AnUpgradeKitIsOfTheBestGradeAlsoInAnOlderSave) {
    Login();
    server.Arrange([](Captain& captain) {
        AddItem(captain, kUpgradeKit, 1);
        EXPECT_EQ(captain.items.back().grade, kBestGrade);
        captain.items.back().grade = 1;
    });
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) { EXPECT_EQ(captain.items.back().grade, kBestGrade); });
}

TEST_F(StartUp, TicketsThatWereBoughtInAnOlderSaveOutlastTheDailyOnes) {
    Login();
    server.Arrange([](Captain& captain) {
        AddItem(captain, kRaidTicket, 2);
        // An older save doesn't tell bought tickets from daily ones. Five in hand are the three of
        // the day and two bought. After three are used, the next day fills up the daily ones
        // again: 2 + 3 = 5. If the bought ones were taken for daily, it would be 3.
        captain.guild.boughtTickets = 0;
    });
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        captain.guild.tickets -= 3;
        captain.now += 86'400;
        EXPECT_EQ(Tickets(captain), 5);
    });
}

TEST_F(StartUp, WhatWasDoneStaysDoneWhenAMissionAsksForMore) {
    constexpr int kUpgradesForLevel8 = 438, kAskedForBefore = 5;
    Login();
    server.Arrange([](Captain& captain) {
        AddMission(captain, kUpgradesForLevel8);
        captain.missions.back().complete = true;
        // The mission was fulfilled when it asked for 5. On loading, the progress is lifted to
        // what the table asks for now, so a finished mission doesn't come undone.
        captain.missions.back().goals[0].value = kAskedForBefore;
    });
    server.Stop();
    GameServer({.file = File()}).Arrange([](Captain& captain) {
        const Progress& upgrades = captain.missions.back().goals[0];
        EXPECT_EQ(upgrades.value, Numbers().dicLUTBlackBoxGoal.At(upgrades.goal)->need_value);
    });
}

TEST_F(ServerTest, APackForAWholeStoreCanAlwaysBeBoughtUnlessTheStoreIsFull) {
    constexpr int kStore = 20'000, kWholeStoreOfFood = 3;
    Login();
    const JsonObject pack = {{"id_lut_res_shop", kWholeStoreOfFood}};
    server.Obey("do=stocks food=20000 uranium=5000");
    EXPECT_EQ(Refused("do_buy_res.php", pack), Why::StoresFull);
    EXPECT_EQ(Me().stocks.uranium, 5'000);
    // With 1 in a store of 20'000 the pack of 20'000 is one too many: the store is filled, and 1
    // comes by mail.
    server.Obey("do=stocks food=1");
    EXPECT_EQ(Do("do_buy_res.php", pack)["food_num"].AsInt(), kStore);
    EXPECT_EQ(Me().mails.back().food_num, 1);
}

TEST_F(ServerTest, AGiftBoxKeepsWhatComesOutOfItAlsoWhenTheStoresAreFull) {
    constexpr int kBoxes = 30;
    Login();
    server.Arrange([](Captain& captain) { AddItem(captain, kGiftBox, kBoxes); });
    server.Obey("do=stocks food=20000 iron=20000");
    for (int box = 0; box < kBoxes; ++box) Do("do_gotcha.php", {{"id_lut_item", kGiftBox}});
    EXPECT_GT(Me().mails.back().food_num + Me().mails.back().iron_num, 0);
}

TEST_F(ServerTest, WhatComesOutOfAGiftBoxIsWorthHalfItsPriceAtLeast) {
    constexpr int kBoxes = 40, kCore = kResourceItemBase + 3, kUranium = kResourceItemBase + 4;
    std::map<int, double> prices;  // of one, in the special shop
    Login();
    server.Arrange([&](Captain& captain) {
        // The shop's offers are drawn, so it is renewed until both the box and the core have had a
        // price. price is for the whole offer, so it is divided by the count.
        while (!prices.contains(kGiftBox) || !prices.contains(kCore)) {
            RenewSpecialShop(captain);
            for (const CSpecialShopItem& offer : captain.special)
                prices[offer.id_lut_item] = static_cast<double>(offer.price) / offer.item_num;
        }
    });
    for (const int centre : {1, 5, 10, 20}) {
        server.Obey(Concat("do=level level=", centre));
        server.Arrange([](Captain& captain) { AddItem(captain, kGiftBox, kBoxes); });
        for (int box = 0; box < kBoxes; ++box) {
            const JsonValue prize = Do("do_gotcha.php", {{"id_lut_item", kGiftBox}})["arr_item"][0];
            const int kind = prize["id_item"].AsInt(), count = prize["item_num"].AsInt();
            const double worth = kind < kResourceItemBase ? count * Numbers().GetLUTItem(kind)->buy_cost
                                 : kind == kUranium       ? count
                                 : kind == kCore          ? count * prices[kCore]
                                                          : Prices::UraniumFromRes(count);
            EXPECT_GE(worth, prices[kGiftBox] / 2) << count << " of " << kind << " at centre " << centre;
        }
    }
}

// Only the freighter asks her before it unloads into a full store, and only then is anything lost.
TEST_F(ServerTest, ADeliveryIsLostOnlyToWhomWasAsked) {
    struct Case {
        int list_num, food;
        int64_t waiting;
    };
    constexpr int kStore = 20'000, kLoad = 5'000;
    // Of the load of 5'000 nothing fits into a full store, and with list_num 0 it is gone. With
    // 1'000 places free the rest of 4'000 waits in a mail, with list_num 0 as with 7, since then
    // she hasn't been asked.
    for (const Case& one : {Case{0, kStore, 0}, {0, kStore - 1'000, 4'000}, {7, kStore - 1'000, 4'000}}) {
        // The sums 20'000, 19'000 and 19'007 differ, so each case has a device and with it a
        // captain of its own.
        Login(100, "", std::to_string(one.food + one.list_num));
        server.Arrange([&](Captain& captain) {
            captain.mails.clear();
            Mail& mail = SendPermanentMail(captain, "STRKEY#FOODCOLONY", "");
            mail.type = 31;
            mail.food_num = kLoad;
            captain.stocks.food = one.food;
        });
        Do("do_get_mail.php", {{"id_mail", Me().mails[0].id_mail}, {"list_num", one.list_num}});
        EXPECT_EQ(Me().stocks.food, kStore);
        int64_t waiting = 0;
        for (const Mail& mail : List<Mail>(Me().mails))
            if (!mail.is_get) waiting += mail.food_num;
        EXPECT_EQ(waiting, one.waiting);
    }
}

TEST_F(ServerTest, ACaptainWhoseGunsLagBehindFindsSomebodyWhomSheBeats) {
    Login();
    server.Obey("do=level level=18");
    Do("sc_sector_new.php");
    // The centre is raised to level 18 while her guns lag behind. The sector must then hold more
    // than three ships that she would beat with a chance above 0.6, cargo boxes not counted.
    server.Arrange([](const Captain& captain) {
        const ShipStrength mine = StrengthOf(TellShip(captain));
        EXPECT_GT(std::ranges::count_if(captain.objects,
                                        [&mine](const SectorObject& object) {
                                            return object.object_type == OBJ_npc &&
                                                   object.sub_type != kCargoBoxSubType &&
                                                   ChanceToBeat(mine, StrengthOf(ShipOf(object))) > 0.6;
                                        }),
                  3);
    });
}

TEST_F(ServerTest, CountsABattleOnce) {
    Login();
    server.Arrange([](Captain& captain) { captain.stocks = {5'000, 5'000, 0, 0}; });
    const JsonValue enemy = Do("sc_sector_new.php")["arr_npc"][0];
    const int id = enemy["id_object"].AsInt();
    const JsonValue look = Do("sc_object_npc.php", {{"id_object", id}});
    EXPECT_GT(look["arr_parts"].Count(), 2);
    Do("do_npc.php", {{"id_object", id}, {"is_uranium_enter", 0}});
    EXPECT_EQ(Me().stocks.food, 5'000 - look["need_food"].AsInt());

    const OwnPart gun = *FirstOfKind(*std::make_unique<Captain>(Me()), ATK_large_vulcan);
    // Stored results come back with all their values as texts.
    const JsonObject result = {{"is_win", "1"},
                               {"parts_borken_num", "1"},
                               {"id_parts_broken_0", std::to_string(gun.id)},
                               {"parts_broken_per_0", "50"},
                               {"arr_used_skills", "[]"},
                               {"itct_num_401", "-5"}};
    const std::string reply = Text("do_result_npc.php", result);
    const Captain after = Me();
    EXPECT_EQ(JsonValue::Parse(reply)["add_food_num"].AsInt(), look["rewards"]["add_food_num"].AsInt());
    EXPECT_EQ(FirstOfKind(*std::make_unique<Captain>(after), ATK_large_vulcan)->durability, gun.durability - 6);
    EXPECT_EQ(after.craft1, 0) << "more came back than took off";
    // Asked again with the same result, the server repeats its answer word for word and books
    // nothing, so a lost answer costs nothing and brings nothing twice.
    EXPECT_EQ(Text("do_result_npc.php", result), reply);
    EXPECT_EQ(ToJson(Me().stocks), ToJson(after.stocks));
    EXPECT_NE(Refused("sc_object_npc.php", {{"id_object", id}}), 1) << "somebody else took the place";
}

TEST_F(ServerTest, AWreckIsNotLostAgain) {
    constexpr int kGiftForAWinWithoutLoss = 1202;
    Login();
    server.Arrange([](Captain& captain) {
        captain.stocks.food = 5'000;
        captain.events.push_back({captain.NewId(), kGiftForAWinWithoutLoss});
        // The gun is a wreck before the battle begins. The report names it with 100, but it can't
        // be lost twice, so the victory counts as one without loss and brings the gift of the
        // event by mail.
        FirstOfKind(captain, ATK_large_vulcan)->durability = 0;
    });
    const JsonValue enemy = Do("sc_sector_new.php")["arr_npc"][0];
    Do("do_npc.php", {{"id_object", enemy["id_object"].AsInt()}, {"is_uranium_enter", 0}});
    const int wreck = FirstOfKind(*std::make_unique<Captain>(Me()), ATK_large_vulcan)->id;
    const int mails = Me().mails.Count();
    Do("do_result_npc.php",
       {{"is_win", 1}, {"parts_borken_num", 1}, {"id_parts_broken_0", wreck}, {"parts_broken_per_0", 100}});
    EXPECT_EQ(Me().mails.Count(), mails + 1);
}

TEST_F(ServerTest, TheNextSectorHasNoOtherGoblin) {
    Login();
    server.Obey("do=level level=5");
    server.Obey("do=stocks food=100000");
    // The number of the goblin in the present sector, or 0 if there is none. It reads the sector
    // anew on each call.
    const auto goblin = [this] {
        const JsonValue ships = Do("sc_sector_new.php")["arr_npc"];
        for (int i = 0; i < ships.Count(); ++i)
            if (ships[i]["object_name"].AsText() == "STRKEY#GOLDGOBLIN") return ships[i]["id_object"].AsInt();
        return 0;
    };
    ASSERT_NE(goblin(), 0);
    Do("do_npc.php", {{"id_object", goblin()}, {"is_uranium_enter", 0}});
    Do("do_result_npc.php", {{"is_win", 1}});
    Do("do_sector_move.php", {{"id_sector", 2}, {"is_uranium_move", 0}});
    EXPECT_EQ(goblin(), 0);
    server.Pass(4 * 3600);
    EXPECT_NE(goblin(), 0);
}

TEST_F(ServerTest, WhoeverFliesToAPlaceOnTheMapFindsSomebodyThere) {
    constexpr int kSectors = 7;
    Login();
    const auto expectFoe = [this](const JsonValue& place) {
        const int flag = place["pvp_flag"].AsInt();
        if (flag == NAMED_prison || flag == NAMED_robot) return;
        EXPECT_EQ(place["object_type"].AsInt(), OBJ_npc) << place.ToJson();
        const JsonValue look = Do("sc_object_npc.php", {{"id_object", place["id_object"].AsInt()}});
        EXPECT_GT(look["rewards"]["add_food_num"].AsInt(), 0) << place.ToJson();
        EXPECT_GT(look["arr_parts"].Count(), 1) << place.ToJson();
    };
    for (int sector = 1; sector <= kSectors; ++sector) {
        server.Arrange([sector](Captain& captain) { captain.sector = sector; });
        const JsonValue places = Do("sc_sector_new.php")["arr_mob"];
        for (int i = 0; i < places.Count(); ++i)
            if (kNamedObjectFlags.Has(places[i]["pvp_flag"].AsInt())) expectFoe(places[i]);
    }
    server.Arrange([](Captain& captain) { captain.sector = 1; });
    Do("sc_sector_new.php");
    Do("do_named_power_battle.php", {{"id_named", +NAMED_prison}});
    const JsonValue ruin = Do("do_result_npc.php", {{"is_win", 1}})["npc_object"];
    ASSERT_EQ(ruin.Count(), 1);
    expectFoe(ruin[0]);

    server.Obey("do=story event=212");
    const JsonValue guardian = Do("sc_object_monster.php", {{"id_object", 1184}});
    const JsonValue battle = Do("do_named_power_battle.php", {{"id_named", +NAMED_archives_guardian}});
    EXPECT_EQ(battle["arr_parts"].ToJson(), guardian["arr_parts"].ToJson()) << "she fights whom she has touched";
}

TEST_F(ServerTest, TheGuidedFlightIsFreeAndNoOther) {
    constexpr int kFirstFlightMission = 13;
    Login();
    server.Arrange([](Captain& captain) {
        captain.stocks.food = 10'000;
        captain.sector = 3;  // She went there by herself before the story came to it.
        AddMission(captain, kFirstFlightMission);
    });
    // Says how much food the flight took. It claims a free flight each time, so what differs
    // between the results is what the server itself knows.
    const auto fly = [this](int sector) {
        const int64_t before = Me().stocks.food;
        Do("do_sector_move.php", {{"id_sector", sector}, {"is_uranium_move", 0}, {"is_free_move", 1}});
        return before - Me().stocks.food;
    };
    // Sector 2 is free while the mission is open, even though she comes from 3. Once it is
    // complete, a flight there costs food in spite of the claim.
    EXPECT_EQ(fly(2), 0);
    server.Arrange([](Captain& captain) { MissionOf(captain, kFirstFlightMission)->complete = true; });
    EXPECT_GT(fly(1), 0);
    EXPECT_GT(fly(2), 0);
}

TEST_F(ServerTest, AVictoryBringsNobodyWhoIsInTheSectorAlready) {
    Login();
    server.Obey("do=level level=10");
    server.Obey("do=stocks food=1000000");
    Do("sc_sector_new.php");
    for (int battle = 0; battle < 10; ++battle) {
        std::set<int> captains;
        int target = 0;
        // insert fails on a number that is there already, so a rival who came in twice shows up.
        // The last one without a shield becomes the next target.
        for (const SectorObject& object : Me().objects) {
            if (object.object_type != OBJ_player) continue;
            EXPECT_TRUE(captains.insert(object.id_object).second) << "after battle " << battle;
            if (object.dt_shield == 0) target = object.id_object;
        }
        Do("do_pvp.php", {{"id_object", target}, {"is_uranium_enter", 0}});
        Do("do_result_pvp.php", {{"is_win", 1}});
    }
}

TEST_F(ServerTest, AVictoryPaysWhatTheTargetsPagePromised) {
    Login();
    server.Obey("do=level level=10");
    server.Obey("do=stocks food=100000");
    server.Arrange([](Captain& captain) { captain.medals = Numbers().dicLUTRank.At(3)->tier_up_medal; });
    Do("sc_sector_new.php");
    const std::pair<int, std::string> kinds[] = {
        {OBJ_npc, "npc"}, {OBJ_monster, "monster"}, {OBJ_player, "pvp"}, {OBJ_dummy, "pvp_dummy"}};
    for (const auto& [type, name] : kinds) {
        const auto isTarget = [type = type](const SectorObject& each) {
            return each.object_type == type && each.dt_shield == 0;
        };
        // Kept in a variable, so that target points into a list that outlives this statement.
        const auto objects = Me().objects;
        const auto target = std::ranges::find_if(objects, isTarget);
        ASSERT_NE(target, objects.end()) << name;
        const int id = target->id_object;
        const JsonValue promised = Do(Concat("sc_object_", name, ".php"), {{"id_object", id}})["rewards"];
        Do(Concat("do_", name, ".php"), {{"id_object", id}, {"is_uranium_enter", 0}});
        const JsonValue paid = Do(Concat("do_result_", name, ".php"), {{"is_win", 1}});
        // The page shows the bonus, which players and dummies give here, apart from the food; the
        // payment has both in one number.
        EXPECT_EQ(promised["add_bonus_food_num"].AsInt() > 0, type == OBJ_player || type == OBJ_dummy) << name;
        EXPECT_EQ(promised["add_food_num"].AsInt() + promised["add_bonus_food_num"].AsInt(),
                  paid["add_food_num"].AsInt())
            << name;
    }
}

// The game reports the skills that both have used in one list.
TEST_F(ServerTest, NoPartOfAnotherCaptainHasTheNumberOfOneOfThePlayers) {
    Login();
    const auto rival = std::ranges::find(Rivals::All(), 12, &Rival::level);
    const JsonValue parts = Do("sc_object_pvp_revenge.php", {{"id_object", rival->id}})["arr_parts"];
    ASSERT_GT(parts.Count(), 0);
    // nextId is the counter for her own numbers, so whatever lies above it can't be one of hers.
    for (int i = 0; i < parts.Count(); ++i) EXPECT_GT(parts[i]["id_parts"].AsInt(), Me().nextId);
}

TEST_F(ServerTest, ALeagueIsNotLeftWithTheFirstLostBattle) {
    Login();
    const LUTRank third = *Numbers().dicLUTRank.At(3);
    ASSERT_LT(third.tier_down_medal, third.tier_up_medal);
    // The order matters. She rises to 3 at tier_up_medal and keeps it down to tier_down_medal. One
    // less puts her in 2, and there she stays even with tier_up_medal - 1, a count that would have
    // kept her in 3 before.
    const std::pair<int, int> tierByMedals[] = {{third.tier_up_medal, 3},
                                                {third.tier_down_medal, 3},
                                                {third.tier_down_medal - 1, 2},
                                                {third.tier_up_medal - 1, 2}};
    for (const auto& [medals, tier] : tierByMedals) {
        server.Arrange([&](Captain& captain) { captain.medals = medals; });
        EXPECT_EQ(Do("sc_sub_home.php")["my_tier"].AsInt(), tier) << medals;
    }
}

TEST_F(ServerTest, RivalsAttackThoseWhoAreAwayAndLargeEnough) {
    Login();
    // Lets her be away for some hours and counts the attacks that she is told of at the next
    // login, on the ship and on colonies. Reading the notice clears it, so the next call counts
    // afresh. The zeros stay if the text is empty.
    const auto attacksAfter = [this](int hours) {
        server.Pass(hours * 3600);
        Login();
        const std::string told = Do("sc_battle_check.php")["ret_pvp_result"].AsText();
        Do("do_read_battle_noti.php");
        int onShip = 0, medals = 0, onColonies = 0;
        std::sscanf(told.c_str(), "%d_%d_%d", &onShip, &medals, &onColonies);
        return std::pair(onShip, onColonies);
    };
    // At the first level a whole day brings nobody. At level 4 one hour is too short, three bring
    // an attack, and even ten days bring no more than three on the ship and one on a colony.
    EXPECT_EQ(attacksAfter(24), std::pair(0, 0));
    server.Obey("do=level level=4");
    server.Arrange(GiveColony);
    EXPECT_EQ(attacksAfter(1), std::pair(0, 0));
    EXPECT_EQ(attacksAfter(3), std::pair(1, 0));
    EXPECT_EQ(attacksAfter(240), std::pair(3, 1));
    EXPECT_GE(Me().medals, 0);
    const JsonValue newest = Do("sc_battle_log.php", {{"start_idx", 1}, {"list_num", 10}})["arr_battle_log"][0];
    // The newest battle was for her one colony: if it was won she still has it, 1 and 1, else both
    // are 0.
    EXPECT_EQ(newest["is_win"].AsInt(), OwnColonies(Me())) << "a colony whose defence failed is gone";
    EXPECT_GT(newest["arr_colony_parts"].Count(), 0);
}

TEST_F(ServerTest, AColonyThatFallsHasSentItsGoodsOffBefore) {
    Login();
    server.Obey("do=level level=4");
    server.Arrange(GiveColony);
    // How a defence ends is up to chance, so she goes away for ten hours again and again until the
    // colony falls. The box is emptied each time, so what is in it at the end was sent on the
    // visit that ended with the loss.
    for (int visits = 0; visits < 300 && OwnColonies(Me()) > 0; ++visits) {
        server.Arrange([](Captain& captain) { captain.mails.clear(); });
        server.Pass(10 * 3600);
        skey.clear();  // The game names no session when it logs in.
        Login();
    }
    ASSERT_EQ(OwnColonies(Me()), 0);
    ASSERT_EQ(Me().mails.size(), 1u);
    EXPECT_EQ(Me().mails[0].title, "STRKEY#IRONCOLONY");
}

TEST_F(ServerTest, ColoniesGrowWithTheirCaptain) {
    Login();
    server.Arrange([](Captain& captain) {
        FindColonies(captain, captain.sector);
        captain.colonies[0].mine = true;
        FirstOfKind(captain, Comandcenter)->level = 15;
        // The second call finds the colonies there already and brings them up to her new centre of
        // level 15. The level of hers rises too, but its guard stays as it was at level 1, while
        // the others get the guard of level 14.
        FindColonies(captain, captain.sector);
        for (const Colony& colony : captain.colonies) {
            EXPECT_EQ(colony.level, 14);
            EXPECT_EQ(colony.guards1, NativeGuards(colony.mine ? 1 : 14)) << "only hers keeps its guard";
        }
    });
}

TEST_F(ServerTest, RivalsChooseTheColonyWithTheSmallestGuard) {
    Login();
    server.Obey("do=level level=4");
    server.Arrange(GiveColony);
    server.Arrange([](Captain& captain) {
        // This colony has ten guards and stands first in the list. The battle must still be for
        // the other, the iron colony that GiveColony gave her, so the order in the list can't be
        // what decides.
        captain.colonies[0].mine = true;  // before the other
        captain.colonies[0].guards1 = 10;
    });
    server.Pass(10 * 3600);
    Login();
    const BattleLog newest = Me().logs.back();
    EXPECT_TRUE(newest.is_colony_battle);
    EXPECT_NE(newest.colony_data.find("IRON"), std::string::npos) << newest.colony_data;
}

TEST_F(ServerTest, TheCollectorSellsNoPaintTwice) {
    Login();
    server.Arrange([](Captain& captain) {
        for (int renewals = 0; renewals < 60; ++renewals) {
            RenewCollector(captain, renewals % 2 ? kBottleCap : 0);  // for uranium only one page
            std::set<int> paints;
            for (const CCollectorItem& offer : captain.collector) {
                if (offer.id_lut_item < kFirstPaint || offer.id_lut_item > kLastPaint) continue;
                EXPECT_FALSE(HasPaint(captain, offer.id_lut_item)) << offer.id_lut_item;
                EXPECT_TRUE(paints.insert(offer.id_lut_item).second) << offer.id_lut_item;
            }
            // She gets one of the offered paints. Offers of paints that she has by now are then
            // taken out, because a renewal may leave part of the old list, and the check above
            // would blame it for them.
            if (!paints.empty()) AddItem(captain, *paints.begin(), 1);
            std::erase_if(captain.collector, [&](const auto& offer) { return HasPaint(captain, offer.id_lut_item); });
        }
    });
}

TEST_F(ServerTest, WhatIsSoldCanBeUsed) {
    constexpr int kModule = 45, kLastBlueprint = 83;
    // Gathers what the special shop, the collector and the ordinary shop offer at a centre of this
    // level. The offers are drawn, so it takes twenty renewals, a day apart, to see enough of
    // them.
    const auto sold = [this](int centre) {
        std::set<int> items;
        server.Obey(Concat("do=level level=", centre));
        server.Arrange([&items](Captain& captain) {
            for (int renewals = 0; renewals < 20; ++renewals) {
                RenewSpecialShop(captain);
                RenewCollector(captain);
                for (const CSpecialShopItem& offer : captain.special) items.insert(offer.id_lut_item);
                for (const CCollectorItem& offer : captain.collector) items.insert(offer.id_lut_item);
                for (const auto& offer : ShopOffers(captain, true)) items.insert(offer->id_lut_item);
                captain.now += 86'400;
            }
        });
        return items;
    };
    Login();
    // Each item with the first centre at which it is of use. It must be missing one level below
    // and be there at that level, so the limit is checked from both sides.
    for (const auto& [item, centre] :
         {std::pair(kRaidTicket, 5), {+eExplosive_ammo, 6}, {kModule, 10}, {kLastBlueprint, 10}}) {
        EXPECT_FALSE(sold(centre - 1).contains(item)) << item;
        EXPECT_TRUE(sold(centre).contains(item)) << item;
    }
}

TEST_F(ServerTest, TheCollectorAsksForAVisitOnceHisShopCanBeFound) {
    constexpr int can = 602, wait = 1110, talk = 1111;
    Login();
    server.Arrange([](Captain& captain) {
        // The can and the waiting event are there from the beginning. The invitation must not come
        // at level 4, where the count has to be 0, but once at level 5, where level == 5 is 1.
        captain.events.push_back({captain.NewId(), wait});  // as in older saves
        AddItem(captain, can, 1);
    });
    for (const int level : {4, 5}) {
        server.Obey(Concat("do=level level=", level));
        Do("sc_home.php");
        EXPECT_EQ(std::ranges::count(Me().events, talk, &StoryEvent::row), level == 5);
    }
}

// Her guns may still be too weak for the ships of that level. With neither card she would wait for weeks.
TEST_F(ServerTest, WhoHasFinishedTheArmsRaceIsAskedForALargerHeart) {
    for (int centre = 4; centre < kStageCount; ++centre) {
        Login(100, "", std::to_string(centre));
        server.Obey(Concat("do=level level=", centre));
        server.Arrange([centre](Captain& captain) {
            for (const auto& [id, quest] : Numbers().dicLUTQuest)
                if (quest->need_level < centre) captain.quests.push_back(id);
            // It also begins the missions that are due, so the first call isn't a mere question:
            // it brings the arms race that is marked complete right after, and MissionOf would
            // find nothing without it.
            const auto isAsked = [&captain] {
                BeginMissions(captain);
                return std::ranges::any_of(captain.missions, [](const Mission& mission) {
                    const LUTBlackBoxGoal& goal = *Numbers().dicLUTBlackBoxGoal.At(mission.goals[0].goal);
                    return goal.black_box_type == BLACK_BOX_TYPE::UPGRADE_PART && goal.bv_1 == Comandcenter;
                });
            };
            EXPECT_FALSE(isAsked()) << centre;
            MissionOf(captain, story::ArmsRaceFor(centre + 1))->complete = true;
            AdvanceStory(captain);
            EXPECT_TRUE(isAsked()) << centre;
        });
    }
}

TEST_F(ServerTest, TellsTheStoryStepByStep) {
    Login();
    const auto events = [this] { return Do("sc_home.php")["ret_event"].AsText(); };
    // Looks up the number under which she has the event of a row, and reports it as seen. The
    // event has to be there already, which is why sc_home.php is asked first.
    const auto complete = [&](int row) {
        int id = 0;
        for (const StoryEvent& event : Me().events)
            if (event.row == row) id = event.id;
        EXPECT_NE(id, 0) << row;
        Do("do_event_complete.php", {{"id_event", id}});
        return id;
    };
    events();
    complete(36);                   // a mission: build guns
    const int first = complete(2);  // a mission: fight two ships, win once
    Do("do_event_complete.php", {{"id_event", first}});
    ASSERT_EQ(Me().missions.Count(), 2) << "told twice, done once";
    const Mission mission = Me().missions[1];
    const auto count = [&](int goal, int value) {
        return Do("do_black_box_check.php", {{"id_black_box", mission.id},
                                             {"id_lut_black_box", mission.row},
                                             {"id_lut_black_box_goal", goal},
                                             {"value_1", value}});
    };
    // Two fights fulfil the first goal, but the reward waits for the second, a victory. Then it
    // can be collected once: 100 uranium, and 49 for the second try.
    count(2, 2);
    EXPECT_EQ(Ask("do_black_box_get_rwd.php", {{"id_black_box", mission.id}})["rst"].AsInt(), 0);
    EXPECT_EQ(count(63, 1)["is_black_box_complete_notice"].AsInt(), 1);
    const int64_t uranium = Me().stocks.uranium;
    Do("do_black_box_get_rwd.php", {{"id_black_box", mission.id}});
    EXPECT_EQ(Refused("do_black_box_get_rwd.php", {{"id_black_box", mission.id}}), 49);
    EXPECT_EQ(Me().stocks.uranium, uranium + 100);
    for (int row : {7, 8}) complete(row);  // the black market arrives
    EXPECT_EQ(Do("sc_home.php")["arr_home"]["is_menu_black"].AsInt(), 1);
}

TEST_F(ServerTest, GuildsRaidTogether) {
    Login();
    server.Pass(86'400 - server.Now() % 86'400);  // A midnight on the way would bring new tickets.
    server.Arrange([](Captain& captain) { captain.stocks.uranium = 600; });
    EXPECT_EQ(Refused("sc_raid.php"), 383);
    const int guild =
        Do("do_guild_creation.php", {{"guild_name", "Test Pilots"}, {"accept_type", 0}})["id_guild"].AsInt();
    EXPECT_EQ(Me().stocks.uranium, 100);
    EXPECT_EQ(Do("sc_sub_home.php")["id_guild"].AsInt(), guild);
    server.Pass(30);
    const JsonValue applicants = Do("sc_guild_my_list.php", {{"list_type", 1}})["arr_list"];
    ASSERT_EQ(applicants.Count(), 1);
    EXPECT_EQ(Do("sc_accept_guild.php")["arr_accept_list"][0]["accept_user_name"].AsText(),
              applicants[0]["name"].AsText());
    Do("do_guild_accept.php", {{"request_id_user", applicants[0]["id_user"].AsInt()}, {"answer", 1}});
    EXPECT_EQ(Do("sc_guild.php", {{"id_guild", guild}})["arr_list"].Count(), 2);

    // Starts a battle against the boss of a wave and returns the report of a victory, which the
    // caller still has to send. For that it lists the parts of the boss, each with a damage of
    // 1e9, so that none of them holds out.
    const auto resultOfVictory = [this](int number) -> JsonObject {
        const JsonObject boss = {{"id_wave", number}};
        const JsonValue parts = Do("sc_raid_monster.php", boss)["arr_parts"];
        std::string broken = "[";
        for (int i = 0; i < parts.Count(); ++i)
            broken += (i ? "," : "") + std::string(R"({"id_parts":)") + parts[i]["id_parts"].AsText() +
                      R"(,"damaged":1e9,"sp_damaged":0})";
        const int battle = Do("do_raid_monster.php", boss)["id_battle"].AsInt();
        return {{"id_wave", number}, {"id_battle", battle}, {"raid_broken_parts", broken + "]"}, {"tot_damaged", 100}};
    };
    const JsonObject wave = {{"id_wave", 1}}, result = resultOfVictory(1);
    EXPECT_EQ(Do("do_raid_monster_end.php", result)["rank"].AsInt(), 1);
    Do("do_raid_monster_end.php", result);
    EXPECT_EQ(Do("sc_raid.php")["current_wave"].AsInt(), 2);
    EXPECT_EQ(Do("sc_sub_home.php")["is_raid_reward"].AsInt(), 1);
    // The food store is over its limit and there is no iron. The iron of the reward has to arrive,
    // and the food goes into a mail.
    server.Obey("do=stocks food=1000000000 iron=0");
    Do("do_raid_monster_get_reward.php", wave);
    EXPECT_GT(Me().stocks.iron, 0) << "a full store holds nothing else back";
    EXPECT_GT(Me().mails.back().food_num, 0);
    EXPECT_EQ(Refused("do_raid_monster_get_reward.php", wave), 49);
    EXPECT_EQ(Refused("do_raid_monster.php", wave), 392);
    EXPECT_EQ(Do("sc_rank_guild.php", {{"start_ranking", 1}, {"req_count", 10}})["arr_rank"].Count(), 10);

    // The comrade follows: she holds the next boss for a while, hurts it, and leaves a report.
    const JsonObject next = {{"id_wave", 2}};
    // After 70 seconds the comrade is fighting, and the boss is hers until she is done; after 60
    // more she has left. hp and damaged are both parts of 100, so what she did and what is left
    // must add up.
    server.Pass(70);
    EXPECT_EQ(Do("do_raid_monster_battle_check.php", next)["is_battle"].AsInt(), 1);
    EXPECT_EQ(Refused("do_raid_monster.php", next), 391);
    server.Pass(60);
    const JsonValue boss = Do("sc_raid.php")["arr_select_wave"];
    EXPECT_LT(boss["hp"].AsInt(), 100);
    EXPECT_EQ(boss["hp"].AsInt() + boss["ranks"][0]["damaged"].AsInt(), 100);
    EXPECT_EQ(Do("do_raid_monster_battle_check.php", next)["hp"].AsInt(), boss["hp"].AsInt());
    // One of the day's three tickets went into the first wave, so two are left. Asking twice for
    // the same battle gives the same answer and must use one ticket, else the second round would
    // fail.
    for (int ticket = 0; ticket < 2; ++ticket) {
        const std::string answer = Text("do_raid_monster.php", next);
        EXPECT_EQ(Text("do_raid_monster.php", next), answer) << "which got lost";
        Do("do_raid_monster_end.php", {{"id_wave", 2}, {"id_battle", JsonValue::Parse(answer)["id_battle"].AsInt()}});
    }
    EXPECT_EQ(Refused("do_raid_monster.php", next), 393);
    server.Obey("do=item kind=604 count=1");
    server.Pass(86'400);
    EXPECT_EQ(Do("sc_raid.php")["arr_my_ticket"]["tk"].AsInt(), 4) << "three new ones, and that which she has bought";

    EXPECT_EQ(Refused("do_guild_dissolution.php"), 385) << "the master is the last to go";
    Do("do_guild_out.php", {{"out_id_user", "[" + applicants[0]["id_user"].AsText() + "]"}});
    Do("do_raid_monster_end.php", resultOfVictory(Do("sc_raid.php")["current_wave"].AsInt()));
    const int rewards = Do("sc_sub_home.php")["is_raid_reward"].AsInt();  // The comrade may have won, too.
    ASSERT_GT(rewards, 0);
    Do("do_guild_dissolution.php");
    EXPECT_EQ(Me().mails.back().item_num, 3 * rewards) << "which she had not claimed";
    EXPECT_EQ(Do("sc_sub_home.php")["id_guild"].AsInt(), 0);
    server.Obey("do=stocks uranium=500");
    EXPECT_NE(Do("do_guild_creation.php", {{"guild_name", "Test Pilots"}})["id_guild"].AsInt(), guild)
        << "the new guild would hear what was said in the old one";
}

TEST_F(ServerTest, AGuildThatSheHandsOverGoesOnWithoutHer) {
    Login();
    const Guild& old = OtherGuilds().front();
    const int heir = old.members.front().id;  // He came from there.
    server.Arrange([](Captain& captain) { captain.stocks.uranium = 500; });
    Do("do_guild_creation.php", {{"guild_name", "Test Pilots"}, {"accept_type", 1}});
    server.Arrange([heir](Captain& captain) {
        captain.guild.members.push_back({heir});
        captain.guild.points = 10'000;
    });
    const int guild = Me().guild.id;
    EXPECT_EQ(Do("sc_guild.php", {{"id_guild", old.id}})["arr_guild"]["rank"].AsInt(), 2) << "after hers";
    // The heir takes over as master before she leaves. The guild must then go on as one of the
    // others: it can be searched for, the heir belongs to it, and she can join it like anybody.
    Do("do_guild_mandate.php", {{"id_guild_position", 1}, {"mandate_id_user", Concat("[", heir, "]")}});
    Do("do_withdrow_guild.php");
    EXPECT_EQ(Do("sc_guild_list.php", {{"list_type", 1}, {"guild_name", "pilots"}})["arr_guild"].Count(), 1);
    EXPECT_EQ(Do("sc_battle_log_ship.php", {{"id_you_user", heir}})["id_guild"].AsInt(), guild);
    Do("do_guild_join.php", {{"id_guild", guild}});
    EXPECT_EQ(Me().guild.members.Count(), 2);
}

TEST_F(ServerTest, WhoComesBackToAGuildFindsWhatItHasWonAndNoRewardTwice) {
    Login();
    const Guild& guild = OtherGuilds().front();
    const JsonObject asked = {{"id_guild", guild.id}};
    const auto points = [&] { return Do("sc_guild.php", asked)["arr_guild"]["raid_point"].AsInt(); };
    server.Arrange([&guild](Captain& captain) {
        FirstOfKind(captain, Comandcenter)->level = guild.level;
        JoinGuild(captain, guild);
        // She adds 500 points and has a share in a fallen wave that isn't paid yet. When she
        // leaves, the points stay with the guild until the season ends, and the reward goes to her
        // by mail and isn't offered again when she returns.
        captain.guild.points += 500;
        captain.guild.waves.back().rewarded = false;
        captain.guild.waves.back().battles.push_back({captain.id});
    });
    EXPECT_EQ(Do("sc_sub_home.php")["is_raid_reward"].AsInt(), 1);
    Do("do_withdrow_guild.php");
    EXPECT_EQ(points(), guild.points + 500);
    Do("do_guild_join.php", asked);
    EXPECT_EQ(Do("sc_sub_home.php")["is_raid_reward"].AsInt(), 0) << "it came by mail when she left";
    Do("do_withdrow_guild.php");
    server.Pass(Rules::kSeasonSeconds);
    EXPECT_EQ(points(), guild.points);
}

TEST_F(ServerTest, OthersOvertakeHerWhenASeasonEndsAndSheIsPaidForTheRankThatSheHad) {
    Login();
    server.Arrange([](Captain& captain) {
        captain.medals = Rivals::InSeason(0).front().medals + 1;
        captain.mails.clear();
    });
    const auto rank = [this] { return Do("sc_sub_home.php")["my_rank"].AsInt(); };
    EXPECT_EQ(rank(), 1);
    server.Pass(Do("sc_basic.php")["arr_basic"]["dt_reset"].AsInt());
    // One medal more than the best rival made her first. She is paid 3'000 for that rank, although
    // she has already been overtaken when the mail arrives.
    EXPECT_GT(rank(), 1);
    EXPECT_EQ(Do("sc_mail_box.php")["can_take"][0]["uranium_num"].AsInt(), 3000);
}

TEST_F(ServerTest, ASeasonEndsWithPrizesByMailAndNewRaids) {
    Login();
    const auto secondsLeft = [&] { return Do("sc_basic.php")["arr_basic"]["dt_reset"].AsInt(); };
    server.Pass(secondsLeft());
    Do("do_ses_check.php");
    server.Arrange([](Captain& captain) {
        captain.mails.clear();
        captain.medals = 9'000;
        captain.guild.tickets = 1;
        JoinGuild(captain, OtherGuilds().front());
        // Two waves that she fought in and one that she didn't, none of them claimed. The mail at
        // the end has 6 items, 3 for each of the two; the third wave pays her nothing.
        for (const int fought : {0, 1}) {
            captain.guild.waves[fought].rewarded = false;
            captain.guild.waves[fought].battles.push_back({.user = captain.id});
        }
        captain.guild.waves[2].rewarded = false;  // Her comrades won this one without her.
        captain.guild.nextFight = captain.now + 20 * Rules::kSeasonSeconds;
        captain.guild.waves.push_back({.number = captain.guild.waves.Count() + 1, .fallen = true, .rewarded = true});
    });
    const int members = Me().guild.members.Count(), wave = Do("sc_raid.php")["current_wave"].AsInt();
    const int battle = Do("do_raid_monster.php", {{"id_wave", wave}})["id_battle"].AsInt();
    server.Pass(secondsLeft() + Rules::kSeasonSeconds);  // She was away for another season, which pays nothing.
    const JsonValue mails = Do("sc_mail_box.php")["can_take"];
    // One mail each for her rank, for her share in the guild's prize and for the waves. The season
    // that she missed would add more if it paid.
    ASSERT_EQ(mails.Count(), 3);
    EXPECT_EQ(mails[2]["uranium_num"].AsInt(), 3000);
    EXPECT_EQ(mails[1]["uranium_num"].AsInt(), 2000 / members);
    EXPECT_EQ(mails[0]["item_num"].AsInt(), 6) << "for two waves that she had not claimed";
    EXPECT_EQ(Do("sc_raid.php", {{"id_wave", wave}})["current_wave"].AsInt(), wave - 1);
    // The report comes from a battle of the season that is over. It must neither fail nor bring
    // the old wave back, which is still refused with 390.
    Do("do_raid_monster_end.php", {{"id_wave", wave}, {"id_battle", battle}});
    EXPECT_EQ(Refused("do_raid_monster.php", {{"id_wave", wave}}), 390);
}

TEST_F(ServerTest, OnlyTheLatestOldMailsAreKept) {
    Login();
    server.Arrange([](Captain& captain) {
        for (int i = 0; i < 150; ++i) SendMail(captain, Concat(i), "").is_get = 1;
    });
    Do("do_ses_check.php");
    const Captain me = Me();
    // The welcome and the last 100 of the 150 read mails. Those titled 0 to 49 are gone, so 50
    // follows the welcome.
    EXPECT_EQ(me.mails.size(), 101u) << "the welcome still waits";
    EXPECT_EQ(me.mails[1].title, "50");
}

// advanced gives new captains the large ship, which has the railgun, the sections and the power
// system that the tests ask for by kind.
class LargeShip : public ServerTest {
protected:
    LargeShip() : ServerTest({.advanced = true}) {}
};

TEST_F(LargeShip, IsDefendedByWhatItsCaptainHasBuilt) {
    // Ten nights with at most three attacks each make thirty. The changes aren't undone: the ship
    // of the third case is still marked as working, and that of the fourth also has its parts at
    // level 1. The bounds are wide because chance has a say in the battles.
    constexpr struct {
        const char* ship;
        void (*change)(OwnPart& part);
        int least, most;  // of thirty attacks that it holds out
    } cases[] = {{"as it is", [](OwnPart&) {}, 10, 25},
                 {"while all is being upgraded", [](OwnPart& part) { part.working = true; }, 10, 25},
                 {"with guns of the first level", [](OwnPart& part) { part.level = 1; }, 5, 25},
                 {"without a gun", [](OwnPart& part) { part.stored = true; }, 0, 0}};
    Login();
    for (const auto& one : cases) {
        server.Arrange([&one](Captain& captain) {
            for (OwnPart& part : captain.parts)
                if (part.kind != Comandcenter) one.change(part);
            captain.defences = 0;
        });
        for (int night = 0; night < 10; ++night) {
            server.Pass(10 * 3600);
            skey.clear();  // The game names no session when it logs in.
            Login();
        }
        EXPECT_GE(Me().defences, one.least) << one.ship;
        EXPECT_LE(Me().defences, one.most) << one.ship;
        for (const BattleLog& log : Me().logs)
            EXPECT_GE(log.get_medal_user_2, -12) << one.ship << ", from a ship of level " << log.level_user_1;
    }
}

// Whatever the game may ask, the server has an answer to it.
TEST_F(LargeShip, IsServedByEveryScript) {
    // The scripts below run in the order of the list, and some need the one before: an upgrade has
    // to run before it can be cancelled, the power system goes into the cargo before it comes out
    // and is sold, formation 2 is saved before it is applied, and a result follows its attack.
    Login();
    server.Arrange([](Captain& captain) { AddItem(captain, 1, 2); });
    const Captain me = Me();
    const auto kind = [&](int wanted) { return FirstOfKind(*std::make_unique<Captain>(me), wanted)->id; };
    const auto equipment = [&] {
        for (const MyItem& item : me.items)
            if (item.id_item && item.id_lut_item == 1008) return item.id_item;
        return 0;
    }();
    const JsonValue sector = Do("sc_sector_new.php");
    const auto object = [&](const char* list) -> JsonObject {
        // Takes the second of a list when the first has a shield, since that would keep her from
        // attacking it.
        const int open = sector[list][0]["dt_shield"].AsInt() > 0 ? 1 : 0;  // Neighbours are never both shielded.
        return {{"id_object", sector[list][open]["id_object"].AsInt()}, {"id_sector", 1}, {"is_uranium_enter", 0}};
    };
    const JsonObject page = {{"start_idx", 1}, {"list_num", 10}};
    const JsonObject onGun = {{"id_item", equipment}, {"id_parts", kind(ATK_railgun)}, {"index_order", 1}};
    const JsonValue special = Do("sc_shop_special.php")["arrSpecialShop"][0],
                    collected = Do("sc_shop_collector.php")["arr_collector"][0];
    // clang-format off
    const std::vector<std::pair<const char*, JsonObject>> calls = {
        {"do_parts_upgrade.php", {{"id_parts", kind(ATK_railgun)}}},
        {"do_parts_upgrade_cancel.php", {{"id_parts", kind(ATK_railgun)}}},
        {"do_parts_repair.php", {{"id_parts", kind(DEF_section)}}},
        {"do_parts_repair_cancel.php", {{"id_parts", kind(DEF_section)}}},
        {"do_parts_repair_all.php", {}},
        {"do_parts_repair_finish.php", {{"id_parts_one", 0}}},
        {"do_get_pd.php", {{"id_parts", kind(PD_food)}}},
        {"do_formation_redesign.php", {{"id_parts", kind(POWER_system)}, {"x", -14}, {"y", 3}}},
        {"do_parts_cargo_in.php", {{"id_parts", kind(POWER_system)}}},
        {"do_parts_cargo_out.php", {{"id_parts", kind(POWER_system)}, {"pos_x", -14}, {"pos_y", 3}}},
        {"do_parts_delete.php", {{"id_parts", kind(POWER_system)}}},
        {"do_add_cargo_population.php", {}},
        {"do_spt_upgrade.php", {}},
        {"do_itct_construct.php", {{"kind_itct", 1}, {"pd_index", 1}}},
        {"do_itct_construct_cancel.php", {{"kind_itct", 1}, {"pd_index", 1}}},
        {"do_itct_construct.php", {{"kind_itct", 2}, {"pd_index", 1}}},
        {"do_itct_construct_finish.php", {}},
        {"do_formation_equip_add.php", onGun},
        {"do_formation_equip_change.php", onGun},
        {"do_formation_equip_remove.php", onGun},
        {"do_formation_equip_remove_all.php", onGun},
        {"do_formation_add.php", {}},
        {"do_formation_save.php", {{"formation_datas", R"({"index_formation":2,"arr_parts":[{"id_parts":)" + std::to_string(kind(Comandcenter)) + R"(,"x":0,"y":0,"arr_equips":[]}]})"}}},
        {"do_formation_apply.php", {{"index_formation", 2}}},
        {"do_formation_apply.php", {{"index_formation", 1}}},
        {"do_equip_create.php", {{"food_num", 20'000}, {"iron_num", 20'000}, {"id_lut_item", 100}}},
        {"sc_equip_create.php", {}},
        {"do_add_equip_slot.php", {}},
        {"do_equip_tuto.php", {}},
        {"do_bp_mix.php", {{"id_lut_item_1", 1}, {"id_lut_item_2", 1}}},
        {"sc_res_shop.php", {}},
        {"do_buy_res.php", {{"id_lut_res_shop", 1}}},
        {"sc_bp_shop.php", {{"is_bp", 1}}},
        {"do_buy_blueprint.php", {{"id_lut_item", 100}, {"num", 3}}},
        {"do_pick_blueprint.php", {{"pick_num", 1}}},
        {"do_gotcha.php", {{"id_lut_item", 71}}},
        {"do_buy_special_shop.php", {{"id_special_shop", special["id_special_shop"].AsInt()}}},
        {"do_refresh_specialshop_list.php", {}},
        {"do_buy_collector_shop.php", {{"id_collector_shop", collected["id_collector_shop"].AsInt()}}},
        {"do_refresh_collectorshop_list.php", {{"is_uranium", 1}, {"id_wq_res", 602}}},
        {"sc_package_shop.php", {}},
        {"sc_uranium_shop.php", {}},
        {"do_add_inven.php", {{"add_count", 5}}},
        {"do_item_mix.php", {{"id_lut_item", 101}, {"mix_num", 2}}},
        {"do_item_sell.php", {{"item_type_num", 1}, {"id_lut_item_0", 19}, {"sell_num_0", 2}}},
        {"do_event_got_reward.php", {{"event_type", 1}, {"id_reward", 1}, {"show_ad", 0}}},
        {"do_event_get_reward.php", {{"event_type", 3}, {"id_reward", 1}}},
        {"do_event_got_reward.php", {{"event_type", 3}, {"id_reward", 1}}},
        {"do_get_ad_rwd.php", {{"food_num", 1'000'000}}},
        {"sc_black_box.php", page},
        {"sc_rumor.php", {}},
        {"sc_mail_box.php", page},
        {"do_get_mail.php", {{"id_mail", me.mails[0].id_mail}}},
        {"sc_arrest_list.php", {}},
        {"do_arrest_get_mission.php", {{"id_lut_arrest", 1}}},
        {"sc_sector_refresh_quest.php", {}},
        {"sc_object_monster.php", object("arr_mob")},
        {"sc_object_pvp.php", object("arr_user")},
        {"sc_object_pvp_dummy.php", object("arr_death")},
        {"sc_object_colony.php", object("arr_colony")},
        {"do_monster.php", object("arr_mob")},
        {"do_result_monster.php", {{"is_win", 1}}},
        {"do_pvp_dummy.php", object("arr_death")},
        {"do_result_pvp_dummy.php", {{"is_win", 0}}},
        {"do_pvp.php", object("arr_user")},
        {"do_result_pvp.php", {{"is_win", 1}}},
        {"do_colony.php", object("arr_colony")},
        {"do_result_colony.php", {{"is_win", 1}, {"itct_num_401", 1}, {"itct_live_num_401", 2}}},
        {"sc_my_colony.php", {}},
        {"do_colony_itct_change.php", {{"id_colony", sector["arr_colony"][0]["id_object"].AsInt()}, {"itct_num_401", 1}}},
        {"do_colony_withdraw.php", {{"id_colony", sector["arr_colony"][0]["id_object"].AsInt()}}},
        {"do_named_power_battle.php", {{"id_named", 10'009}}},
        {"do_pvp_revenge.php", {{"id_object", 500'010}, {"id_revenge", 1}}},
        {"sc_sector_refresh_useranddeath.php", {}},  // after the fights, since it brings other players
        {"sc_universe.php", {}},
        {"do_sector_move.php", {{"id_sector", 3}, {"is_uranium_move", 1}}},
        {"sc_battle_log.php", page},
        {"sc_battle_log_ship.php", {{"id_you_user", 500'010}}},
        {"sc_rank.php", page},
        {"sc_legendary_ship.php", page},
        {"do_change_info.php", {{"change_type", 2}, {"change_value", "FI"}}},
        {"do_change_painting.php", {{"id_painting", 704}}},
    };
    // clang-format on
    for (const auto& [script, fields] : calls) Do(script, fields);
    for (const char* counted : {"food_num", "iron_num", "core_num", "uranium_num"})
        EXPECT_GE(Do("sc_basic.php")["arr_basic"][counted].AsLong(), 0) << counted;

    // Asks for the number of the last line first, so that the answer to her own line holds what
    // came after it. The name and number in the request belong to somebody else and must be
    // ignored.
    const int heard = Ask("sc_chat.php", {{"id_sector", 0}, {"id_chat", 0}})["id_chat_last"].AsInt();
    const JsonValue said =
        Ask("do_chat.php",
            {{"id_sector", 0}, {"id_chat", heard}, {"id_user", 77}, {"user_name", "Somebody else"}, {"msg", "Hello?"}});
    const JsonValue line = said["arr_chat"][said["arr_chat"].Count() - 1];
    EXPECT_EQ(line["msg"].AsText(), "Hello?");
    EXPECT_EQ(line["id_user"].AsInt(), me.id) << "the session tells who speaks";
    EXPECT_EQ(line["user_name"].AsText(), "Captain");
    EXPECT_EQ(Ask("sc_chat.php", {{"id_sector", 0}, {"id_chat", said["id_chat_last"].AsInt()}})["arr_chat"].Count(), 0);
    for (int i = 0; i < 60; ++i) {  // A full channel forgets its oldest lines.
        const std::string words = Concat("Line ", i);
        const JsonValue reply = Ask("do_chat.php", {{"id_sector", 0}, {"id_chat", 0}, {"msg", words}});
        ASSERT_EQ(reply["arr_chat"][0]["msg"].AsText(), words);
    }
}

// When an answer got lost, the game asks again. After a result or a new login the same question is another attack.
TEST_F(LargeShip, AnAttackIsPaidOnceUntilItsResultHasCome) {
    Login();
    const JsonValue sector = Do("sc_sector_new.php");
    for (const auto& [list, attack, result] : {std::tuple("arr_npc", "do_npc.php", "do_result_npc.php"),
                                               {"arr_mob", "do_monster.php", "do_result_monster.php"},
                                               {"arr_user", "do_pvp.php", "do_result_pvp.php"},
                                               {"arr_death", "do_pvp_dummy.php", "do_result_pvp_dummy.php"},
                                               {"arr_colony", "do_colony.php", "do_result_colony.php"}}) {
        const int open = sector[list][0]["dt_shield"].AsInt() > 0 ? 1 : 0;
        const JsonObject enemy = {{"id_object", sector[list][open]["id_object"].AsInt()}, {"is_uranium_enter", 0}};
        const auto begin = [&] {
            const int64_t before = Me().stocks.food;
            const std::string answer = Text(attack, enemy);
            EXPECT_EQ(Text(attack, enemy), answer) << attack;
            return before - Me().stocks.food;
        };
        const int64_t price = begin();
        EXPECT_GT(price, 0) << attack;
        // A result closes the attack, even a defeat, and so does a login. The same question is
        // then a new attack at the full price.
        Do(result, {{"is_win", 0}});
        EXPECT_EQ(begin(), price) << attack << " after a defeat";
        Login();
        EXPECT_EQ(begin(), price) << attack << " after she has left the battle";
    }
}

TEST_F(ServerTest, ARevengeIsUsedUpOnlyByItsBattle) {
    constexpr int kDefeat = 7, kRival = 500'010;
    Login();
    server.Arrange([](Captain& captain) {
        for (const int defeat : {kDefeat, kDefeat + 1})
            captain.logs.push_back({.id_pvp_result = defeat, .id_you_user = kRival, .id_revenge = -1});
    });
    const JsonObject revenge = {{"id_object", kRival}, {"id_revenge", kDefeat}};
    Do("do_pvp_revenge.php", revenge);
    Do("do_pvp_revenge.php", revenge);
    Login();  // She has closed the game before the battle began.
    // -1 stands for a revenge that is still open. Starting the battle doesn't use it up; the
    // result does and sets it to 0.
    EXPECT_EQ(Me().logs[0].id_revenge, -1);
    Do("do_pvp_revenge.php", revenge);
    Do("do_result_pvp_revenge.php", {{"is_win", 1}});
    EXPECT_EQ(Me().logs[0].id_revenge, 0);
    EXPECT_EQ(Me().logs[1].id_revenge, -1) << "the other defeat is still to be paid back";
    EXPECT_EQ(Me().logs.back().id_revenge, kDefeat);
}

// What the server's own sources put in quotes, the names of its scripts and of all the fields that it asks for among
// them.
std::set<std::string> QuotedWords() {
    std::set<std::string> words;
    for (const auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder().parent_path() / "server")) {
        std::istringstream text(Files::Read(file.path()).value_or(""));
        // Cuts the text at the quotes, so that code and quoted words take turns: from
        // Do("sc_home.php") come Do( and then sc_home.php. Words with anything but lower-case
        // letters, digits, underscores and dots are dropped, which leaves out messages.
        for (std::string code, word; std::getline(text, code, '"') && std::getline(text, word, '"');)
            if (word.find_first_not_of("abcdefghijklmnopqrstuvwxyz0123456789_.") == std::string::npos)
                words.insert(word);
    }
    return words;
}

TEST_F(LargeShip, SurvivesWhateverIsSentAndGivesNothingForIt) {
    Login();
    std::set<std::string> fields, scripts;
    for (const std::string& word : QuotedWords()) {
        if (word.ends_with(".php")) scripts.insert(word);
        else fields.insert(word);
        // Some names are put together with a number when they are asked for. parts_broken_per_
        // becomes parts_broken_per_0, and itct_num_40 becomes itct_num_401.
        if (word.ends_with("_") || word.ends_with("_40"))
            for (const char* number : {"0", "1", "401"}) fields.insert(word + number);
    }
    // skey must keep its real value, and the two scripts would change the session or the guild
    // that the rest runs with.
    for (const char* answered : {"skey", "do_login.php", "do_guild_dissolution.php"})
        fields.erase(answered), scripts.erase(answered);
    // Six amounts that no senseless request may raise. The three kinds of craft are added up into
    // one.
    const auto wealth = [this] {
        const Captain me = Me();
        return std::array<int64_t, 6>{me.stocks.food,    me.stocks.iron, me.stocks.core,
                                      me.stocks.uranium, me.medals,      me.craft1 + me.craft2 + me.craft3};
    };
    const auto send = [&](const char* value, const JsonObject& sound) {
        JsonObject known = sound;
        // The sound fields and the session come first. The closing brace is taken off to append
        // the rest with the senseless value, and each request adds it again.
        std::string body = known.Add("skey", skey).ToJson();
        body.pop_back();
        for (const std::string& field : fields)
            if (!known.Find(field)) body += ",\"" + field + "\":" + value;
        for (const std::string& script : scripts) {
            server.Arrange([](Captain& captain) { captain.stocks = {100'000, 100'000, 1'000, 1'000}; });
            const auto before = wealth();
            const JsonValue reply = JsonValue::Parse(server.Answer(script, body + "}"));
            EXPECT_TRUE(reply.IsObject() && reply["ecode_detail"].AsInt() != 99'999)
                << script << " stumbles over " << value;
            // Compares the amounts just for negative values without sound fields: a negative count
            // or price must not pay her. With sound fields a script may rightly give something.
            for (size_t i = 0; i < before.size() && *value == '-' && sound.Size() == 0; ++i)
                EXPECT_LE(wealth()[i], before[i]) << script << " gives something for " << value;
        }
    };
    const int enemy = Do("sc_sector_new.php")["arr_npc"][0]["id_object"].AsInt(),
              gun = FirstOfKind(*std::make_unique<Captain>(Me()), ATK_railgun)->id;
    // Wrong types, lists in texts, the ends of the 32-bit range and numbers far beyond it. 1e999
    // is more than a double can hold.
    for (const char* value : {"null", "\"\"", "\"x_@\"", "{}", "[null]", "\"[null,{}]\"", "-1", "-2147483648",
                              "2147483647", "-1e300", "1e300", "\"1e999\""}) {
        // First with nonsense throughout, then with real numbers of an enemy, a gun and so on, so
        // that the scripts get past their first checks and meet the nonsense further in.
        send(value, {});
        send(value, {{"id_object", enemy},
                     {"id_parts", gun},
                     {"kind_itct", 1},
                     {"kind_parts", ATK_large_vulcan},
                     {"id_lut_item", 100},
                     {"id_wave", 1}});
    }
    Do("do_ses_check.php", {{"long", std::string(100'000, 'x')}});
    // What isn't a JSON object with a session in it is answered like a request without login, and
    // the real session goes on.
    for (const char* noRequest : {"", "null", "7", "{", "[[[["})
        EXPECT_EQ(JsonValue::Parse(server.Answer("sc_basic.php", noRequest))["ecode_detail"].AsInt(), 1001);
    EXPECT_EQ(JsonValue::Parse(server.Answer("sc_basic.php", R"({"skey":")" + skey + "\"}"))["rst"].AsInt(), 1);
    // After all this the captain must still survive a save: written, read and written again, she
    // gives the same text.
    Captain again;
    ASSERT_TRUE(FromJson(ToJson(Me()), again));
    EXPECT_EQ(ToJson(again), ToJson(Me()));
}

}  // namespace
