// The game as players have it: the client's own session with the local server, over loopback.
//
//     TEST_F(GameTest, RefusedRepairGivesTheIronBack) {
//         Play();
//         server.Refuse("do_parts_repair.php", 31, 13);
//         ...
#pragma once

#include "core/PublicVar.h"
#include "engine/app/Http.h"
#include "engine/basics/Clock.h"
#include "engine/basics/SteadyTime.h"
#include "net/WWWServer.h"
#include "server/Captain.h"
#include "server/GameServer.h"
#include "shared/replies/PlayerReplies.h"
#include "tests/engine/World.h"
#include "tests/support/TestServer.h"

class GameTest : public WorldTest {
protected:
    explicit GameTest(const GameServer::Options& options = {}) : server(options) {
        www = WWWServer::instance();
        www->server_1 = www->server_2 = www->cur_server = server.Address();
    }
    ~GameTest() override { Http::Finish(5); }

    // Frames pass until all that travels has arrived.
    void Arrive(double patience = kPatience) {
        const auto arrived = [framesWithoutRequest = 0]() mutable {
            framesWithoutRequest = Http::Pending() > 0 ? 0 : framesWithoutRequest + 1;
            return framesWithoutRequest > 1;
        };
        WaitFor("the last reply", arrived, kFrame, patience);
    }
    // Logs a guest in, up to the point at which the home screen is built. When nobody can, as with a table that the
    // game refuses, only the first test waits for long.
    void Play() {
        static bool ready = true;
        const double patience = std::exchange(ready, false) ? kPatience : 2;
        www->VersionAndLutCheck([](int, int) {});
        Arrive(patience);
        www->ReqLogin(100, "", "", [&](ReqLoginOutput&) { www->ReqBasic([&](ReqBasicOutput&) { ready = true; }); }, {});
        Arrive(patience);
        EXPECT_TRUE(ready);
    }
    void ExpectTheServersStocks() { server.ExpectStocks(*www->nx_basic); }
    // On both sides at once.
    static void Pass(int64_t seconds) { PassTime(static_cast<double>(seconds)); }

    TestServer server;
    Ref<WWWServer> www;
};
