// The whole road from the first question to the home screen, with the game's own server at the other end.
#include "engine/app/Http.h"
#include "engine/storage/Documents.h"
#include "net/WWWServer.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "tests/engine/World.h"

namespace {

class StartUpTest : public WorldTest {
protected:
    StartUpTest() {
        EXPECT_TRUE(server.Start());
        www = WWWServer::instance();
        www->server_1 = www->cur_server = server.Address();
    }
    ~StartUpTest() override { Http::Finish(5); }
    // Lets frames pass until a step of the road is done.
    void Until(const bool& done) {
        for (int frames = 0; !done && frames < 1000; ++frames) {
            Http::WaitForReply(5);
            App::Frame();
        }
        ASSERT_TRUE(done);
    }
    GameServer server;
    Ref<WWWServer> www;
};

TEST_F(StartUpTest, LeadsToTheHomeScreenInSpiteOfFailures) {
    bool version = false, tables = false, texts = false, login = false, basic = false, home = false, rest = false;
    server.AnswerGarbage("sc_server.php");
    www->GetServerVersion([&](int) { version = true; });
    while (server.Calls("sc_server.php") < 2) App::Frame();
    server.Behave();
    Until(version);

    for (const std::string& file : StaticTables::PATH_LUT) Documents::Delete(file);
    server.BreakOff("db_lut_item.php");
    int latest = 0;
    www->VersionAndLutCheck([&](int done, int total) { latest = done, tables = done == total; });
    while (server.Calls("db_lut_item.php") < 2) {
        Http::WaitForReply(5);
        App::Frame(0.5);
    }
    EXPECT_FALSE(tables);
    server.Behave();
    Until(tables);
    EXPECT_FALSE(www->dicLUTItem.Empty());

    www->CheckReqTranslate([&] { texts = true; });
    Until(texts);
    www->bNewGuestAcctount = true;
    www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { login = true; });
    Until(login);
    EXPECT_FALSE(PartsManager::instance()->listReqPartsMyShip.empty());
    www->ReqBasic([&](ReqBasicOutput&) { basic = true; });
    Until(basic);
    www->ReqHomeOne([&](ReqHomeOneOutput&) { home = true; });
    www->ReqSubHome([&](ReqSubHomeOutput&) { rest = true; });
    Until(home);
    Until(rest);
    EXPECT_GT(www->nx_basic->iron_num, 0);
}

}  // namespace
