// What becomes of the ship editor's uploads on the server.
#include <gtest/gtest.h>

#include "engine/storage/Json.h"
#include "server/Accounts.h"
#include "server/GameServer.h"
#include "server/rules/Designs.h"
#include "server/rules/Space.h"
#include "shared/Envelope.h"
#include "tests/support/Fetch.h"

namespace {

// An upload with a single part.
std::string UploadOf(JsonObject fields, int kind = Comandcenter) {
    // The three fields are added to the caller's own, so a test names just what matters to it:
    // UploadOf({{"name", "first"}}) is a design called first with one command centre of level 1.
    // Since fields comes by value, Add changes a copy.
    return fields.Add("parts_num", 1).Add("kind_parts_0", kind).Add("parts_level_0", 1).ToJson();
}

TEST(Designs, TravelAsPlainJsonUnlessTheyAreWanted) {
    GameServer server;
    ASSERT_TRUE(server.Start());
    const auto get = [&server](const std::string& script) { return Fetch(server.Address() + script).body; };
    const auto post = [&server](const std::string& script, const std::string& text) {
        return Fetch(server.Address() + script, {{"p", text}}).body;
    };
    // A reply that is missing, or that can't be unsealed, turns into an empty text and so counts
    // as a failure, like a reply without rst 1.
    const auto succeeds = [](const std::optional<std::string>& reply) {
        return JsonValue::Parse(reply.value_or(""))["rst"].AsInt() == 1;
    };
    const std::string wanted = UploadOf({{"id_wanted", 20'001}});
    EXPECT_TRUE(succeeds(get("et_sc_npc_list.php")));
    EXPECT_TRUE(succeeds(post("et_do_add_npc.php", UploadOf({}))));
    EXPECT_TRUE(succeeds(Envelope::DecryptString(get("et_sc_wanted_list.php"))));
    EXPECT_TRUE(succeeds(Envelope::DecryptString(post("et_do_add_wanted.php", Envelope::EncryptString(wanted)))));
    // The same upload has just been accepted in its envelope, so what fails here is the plain text
    // alone.
    EXPECT_FALSE(succeeds(Envelope::DecryptString(post("et_do_add_wanted.php", wanted))));
}

TEST(Designs, AreOutOfReachOfOtherAddressesAndOfWebPages) {
    GameServer server;
    ASSERT_TRUE(server.Start());
    // A server that listened on all interfaces would answer here as well.
    const std::string port = server.Address().substr(server.Address().rfind(':'));
    // port runs from the last colon to the end of the address, so it brings the path along. Status
    // 0 is expected because nobody should answer there.
    EXPECT_EQ(Fetch("http://127.0.0.2" + port + "et_sc_npc_list.php").status, 0);
    const Fetched page =
        Fetch(server.Address() + "et_do_add_npc.php", {{"p", UploadOf({})}}, {"Origin: https://page.example"});
    EXPECT_EQ(page.status, 403);
    // Turned away before the script ran, so the upload could leave nothing behind.
    EXPECT_EQ(server.Calls("et_do_add_npc.php"), 0);
}

TEST(Designs, OutliveTheServerAndCountFrom1480) {
    // The process number keeps test runs that share a temporary folder apart.
    const std::filesystem::path file =
        std::filesystem::path(testing::TempDir()) / Concat("designs-", getpid(), ".json");
    // This server lives just for this statement. It has to be gone before the next line opens the
    // same file.
    GameServer({.file = file}).Answer("et_do_add_eventship.php", UploadOf({{"name", "first"}}));
    GameServer server({.file = file});
    server.Answer("et_do_add_eventship.php", UploadOf({{"name", "second"}}));
    // The designs so far are 1480 and 1481. The second goes, and the third still gets 1482: a
    // number that has been given out isn't used again.
    server.Answer("et_do_del_ai_user.php", R"({"id_ai_user":1481})");
    server.Answer("et_do_add_eventship.php", UploadOf({{"name", "third"}}));
    const JsonValue list = JsonValue::Parse(server.Answer("et_sc_eventship_list.php", ""))["arr_npc"];
    // Before the ASSERT, which would leave the test and the file behind.
    std::filesystem::remove(file);
    ASSERT_EQ(list.Count(), 2);
    EXPECT_EQ(list[0]["id_ai_user"].AsInt(), 1480);
    EXPECT_EQ(list[1]["id_ai_user"].AsInt(), 1482);
}

TEST(Designs, ThatCouldNotBeBuiltOrFoundAgainAreRefused) {
    GameServer server;
    // Half a million nested lists would exhaust the stack of a parser that recurses without a
    // limit, and the 200'000 names below would hold up one that compares each new name with those
    // before.
    const std::string deep = "{\"a\":" + std::string(500'000, '[') + std::string(500'000, ']') + ",\"b\":0}";
    std::string wide = "{";
    for (int i = 0; i < 200'000; ++i) wide += Concat("\"", i, "\":0,");
    for (const auto& [script, json] : {std::pair("et_do_add_npc.php", UploadOf({}, 77)),
                                       {"et_do_add_npc.php", UploadOf({}, 4007)},
                                       {"et_do_add_npc.php", UploadOf({{"parts_id_lut_equip_2_0", 5}})},
                                       {"et_do_add_npc.php", UploadOf({{"parts_x_0", 101}})},
                                       {"et_do_add_npc.php", UploadOf({{"parts_rotate_0", -1}})},
                                       {"et_do_add_npc.php", UploadOf({{"name", std::string(61, 'x')}})},
                                       {"et_do_add_npc.php", UploadOf({}).substr(0, 20)},
                                       {"et_do_add_npc.php", deep},
                                       {"et_do_add_npc.php", wide + "\"z\":0}"},
                                       {"et_do_add_npc.php", UploadOf({{"parts_num", 2'000'000'000}})},
                                       {"et_do_add_npc.php", UploadOf({{"id_ai_user", 1480}})},
                                       {"et_do_add_monster.php", UploadOf({{"id_ai_user", 1}})},  // a cruiser's id
                                       {"et_do_add_wanted.php", UploadOf({{"id_wanted", 200}})}})
        EXPECT_EQ(JsonValue::Parse(server.Answer(script, json))["rst"].AsInt(), 0) << json.substr(0, 100);
}

TEST(Designs, ARevisedEnemyTakesThePlaceOfItsPlanAtItsLevelAlone) {
    Accounts accounts;
    const Accounts::Use use(accounts);
    const auto partsOf = [](int level, int id_object) {
        SectorObject ship;
        ship.object_type = OBJ_npc;
        ship.object_level = level;
        ship.id_object = id_object;
        return ShipOf(ship).Count();
    };
    for (const Design::Kind kind : {Design::Kind::Npc, Design::Kind::Wanted}) {
        Design design = designs::Load(designs::OfKind(kind)[2].id, {kind});
        // A wanted captain's plan goes with design.wanted, so the object must carry that number;
        // for the other kind the test takes 100'000. The next number up must still get a ship that
        // wasn't revised.
        const int id_object = kind == Design::Kind::Wanted ? design.wanted : 100'000;
        EXPECT_EQ(partsOf(design.level, id_object), design.parts.Count());
        design.parts.resize(1);
        designs::Save(design);
        EXPECT_EQ(partsOf(design.level, id_object), 1);
        EXPECT_GT(partsOf(design.level, id_object + 1), 1);
    }
    EXPECT_GT(partsOf(4, 100'000), 1);
}

}  // namespace
