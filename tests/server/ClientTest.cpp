// The game and its server understand each other.
#include "shared/PartKinds.h"
#include "shared/replies/ShopReplies.h"
#include "ship/PartsManager.h"
#include "tests/support/Game.h"

namespace {

class LargeShipTest : public GameTest {
protected:
    LargeShipTest() : GameTest({.advanced = true}) {}
};

TEST_F(LargeShipTest, TheClientReadsWhatTheServerSays) {
    Play();
    int parts = 0;
    server.Arrange([&](Captain& captain) { parts = captain.parts.Count(); });
    EXPECT_EQ(PartsManager::instance()->listReqPartsMyShip.Count(), parts);
    EXPECT_EQ(www->nx_basic->spt_level, 3);
    EXPECT_TRUE(www->GetLUTAtkParts(ATK_large_vulcan, 1));

    int events = -1, missions = -1;
    www->ReqHomeOne([&](ReqHomeOneOutput& home) {
        events = home.arrEvent.Count();
        missions = home.arrBlackBox.Count();
        for (const auto& event : home.arrEvent) EXPECT_TRUE(event->lut);
    });
    bool notices = false;
    www->ReqSubHome([&](ReqSubHomeOutput& sub) { notices = sub.homeNotice && sub.homeNotice->is_mail_notice == 1; });
    Arrive();
    EXPECT_GT(events, 0);
    EXPECT_GT(missions, 0);
    EXPECT_TRUE(notices);

    // Somebody logs in elsewhere, and this session is over.
    server.Arrange([](Captain& captain) { captain.skey = "another"; });
    int detail = 0;
    www->DoSesCheck([](BaseOutput&) {}, [&](const DefaultMsg& reply) { detail = reply.ecode_detail; });
    Arrive();
    EXPECT_EQ(detail, 1001);
}

// The connection was open from before, and closes without a word: only then would it be tried anew by itself.
TEST_F(LargeShipTest, APurchaseWhoseAnswerGetsLostIsMadeOnce) {
    Play();
    server.HangUp(GameServer::kAllScripts);
    int refused = 0;
    www->DoBuyRes(1, {}, [&](const DefaultMsg&) { ++refused; });
    Arrive();
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(server.Calls("do_buy_res.php"), 1);
}

}  // namespace
