// The whole road from the first question to the home screen, with the game's own server at the other end.
#include "engine/app/Http.h"
#include "engine/storage/Documents.h"
#include "net/WWWServer.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "tests/engine/World.h"

namespace {

// Joins the real WWWServer to a GameServer that the test starts itself. Replies come in their own
// time, so each step is awaited by a flag that its callback sets, or by the number of calls the
// server has counted.
class StartUpTest : public WorldTest {
protected:
    StartUpTest() {
        // A constructor cannot use the ASSERT macros, because they return, so a failed start is
        // only recorded here.
        EXPECT_TRUE(server.Start());
        www = WWWServer::instance();
        www->server_1 = www->cur_server = server.Address();
    }
    // Runs before the members are destroyed, so open requests are finished while the server still
    // exists.
    ~StartUpTest() override { Http::Finish(5); }
    // The count runs over all calls to the script, and more may come between two looks, hence "at
    // least".
    void WaitForCalls(int count, const std::string& script) {
        WaitFor(script, [&] { return server.Calls(script) >= count; });
    }
    GameServer server;
    Ref<WWWServer> www;
};

TEST_F(StartUpTest, LeadsToTheHomeScreenInSpiteOfFailures) {
    bool version = false, tables = false, texts = false, login = false, basic = false, home = false, rest = false;
    server.AnswerGarbage("sc_server.php");
    www->GetServerVersion([&](int) { version = true; });
    // The second call proves that garbage led to a new question; only then does the server begin
    // to behave.
    WaitForCalls(2, "sc_server.php");
    server.Behave();
    WaitFor("the server's version", [&] { return version; });

    // Without files every table has to be fetched, the one that breaks off included.
    for (const std::string& file : StaticTables::PATH_LUT) Documents::Delete(file);
    server.BreakOff("db_lut_item.php");
    int latest = 0;
    www->VersionAndLutCheck([&](int done, int total) { latest = done, tables = done == total; });
    WaitForCalls(2, "db_lut_item.php");
    // One table is still missing, so done cannot have reached total.
    EXPECT_FALSE(tables);
    server.Behave();
    WaitFor("the tables", [&] { return tables; });
    EXPECT_FALSE(www->dicLUTItem.Empty());

    www->CheckReqTranslate([&] { texts = true; });
    WaitFor("the texts", [&] { return texts; });
    www->bNewGuestAcctount = true;
    www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { login = true; });
    WaitFor("the login", [&] { return login; });
    // The ship is already there when the login is told, with no request of the test's own.
    EXPECT_FALSE(PartsManager::instance()->listReqPartsMyShip.empty());
    www->ReqBasic([&](ReqBasicOutput&) { basic = true; });
    WaitFor("the player's record", [&] { return basic; });
    // Both questions go out together and may be answered in either order, so each has its own
    // flag.
    www->ReqHomeOne([&](ReqHomeOneOutput&) { home = true; });
    www->ReqSubHome([&](ReqSubHomeOutput&) { rest = true; });
    WaitFor("the home screen", [&] { return home; });
    WaitFor("the rest of the home screen", [&] { return rest; });
    EXPECT_GT(www->nx_basic->iron_num, 0);
}

}  // namespace
