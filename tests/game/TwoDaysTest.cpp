// One captain from noon to the next day's first login: what is promised on the first day is there on the second, and
// what counts by the day begins anew.
#include "core/player/PublicFunc.h"
#include "game/GameManager.h"
#include "server/rules/Time.h"
#include "shared/replies/EventReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "tests/support/Player.h"

namespace {

constexpr int kDay = 86'400, kFirstStay = 1, kLongestReportPause = 60;
constexpr int64_t kFirstStaySeconds = 300;

class TwoDaysTest : public PlayerTest {
protected:
    // The hangar is emptied on the server between joining and logging in, so that the craft
    // counted on the second day come from the order placed on the first.
    TwoDaysTest() : PlayerTest({.advanced = true}) {
        JoinAsGuest();
        server.Arrange([](Captain& captain) { captain.craft1 = captain.craft2 = captain.craft3 = 0; });
        LogIn();
    }
    static void LogIn() {
        ComeBack();
        Do({"sleep 3", "home"});
    }
    // A copy of what the server holds at this moment. Later values need another call.
    Captain Kept() {
        Captain kept;
        server.Arrange([&kept](Captain& captain) { kept = captain; });
        return kept;
    }
    static void WatchAdvert() {
        Do({"tap m_btn_adventure", "sleep 2", "listen", "approach 50005", "touch 640 360", "tap PopupParent//btnOk",
            "wait ItemRwdEff 20", "home"});
    }
    static int AdvertsLeft() {
        int left = 0;
        PublicFunc::instance()->CheckADViewCount(left);
        return left;
    }
    static const SubRewEvent& Rewards() { return *WWWServer::instance()->tempEventoutput->arr_event; }
    // Until her next report of the time on board has been counted and answered.
    void StayUntilTheNextReport() {
        // A change of the server's count shows that a report has come. It is looked for once a
        // second, and after 60 seconds without one the test is broken off.
        const int64_t counted = Kept().stay;
        for (int second = 0; Kept().stay == counted; ++second) {
            if (second == kLongestReportPause) throw std::runtime_error("her time on board isn't counted");
            Do({"sleep 1"});
        }
        // Leaves time for the answer, as Rewards() reads the client's side.
        Do({"sleep 1"});
    }
};

TEST_F(TwoDaysTest, WhatTheFirstPromisesTheSecondKeeps) {
    const int adverts = AdvertsLeft();
    WatchAdvert();
    WatchAdvert();
    EXPECT_EQ(AdvertsLeft(), adverts - 2);

    Do({"tap m_btn_menu", "sleep 0.5", "tap m_btn_itct", "sleep 1", "listen", "tap CraftCell", "tap CraftCell 2",
        "tap CraftCell", "tap CraftCell 2", "tap CraftCell 2", "tap btnItctProduction", "home"});

    // The gift for five minutes comes after five minutes.
    while (Kept().stay < kFirstStaySeconds) {
        EXPECT_FALSE(Rewards().stay->ids_get_reward.Contains(kFirstStay)) << "after " << Kept().stay << " seconds";
        Do({"pass 30"});
        StayUntilTheNextReport();
    }
    EXPECT_TRUE(Rewards().stay->ids_get_reward.Contains(kFirstStay));
    // Both are read before the gift is taken, as the expected sum starts from them.
    const int64_t food = Kept().stocks.food, gift = WWWServer::instance()->dicLUTStay.At(kFirstStay)->rwd_food_num;
    GameManager::instance()->OpenKiv();
    Do({"sleep 2", "tap arrBtnEventList 3", "tap btnReward", "tap PopupParent//btnOk", "wait ItemRwdEff 20", "home"});
    EXPECT_EQ(Kept().stocks.food, food + 2 * gift) << "an advert doubles it";
    EXPECT_EQ(WWWServer::instance()->nx_basic->food_num, food + 2 * gift);

    // Goes to one minute before midnight by the server's clock: at 46'800 seconds into the day,
    // 86'400 - 46'800 - 60 = 39'540 seconds pass. The adverts must still be used up then, and be
    // back a minute later without a new login.
    Do({Concat("pass ", kDay - Kept().now % kDay - 60)});
    EXPECT_EQ(AdvertsLeft(), adverts - 2);
    Do({"pass 60"});
    EXPECT_EQ(AdvertsLeft(), adverts);
    // One advert of the new day, so that a second refill at the login below would be noticed: the
    // count must still be one short.
    WatchAdvert();

    Do({"pass 7200"});
    LogIn();
    EXPECT_EQ(AdvertsLeft(), adverts - 1);
    EXPECT_TRUE(Rewards().stay->ids_get_reward.empty() && Rewards().stay->ids_got_reward.empty());
    // The login itself takes some seconds, so the new count needn't be zero.
    EXPECT_LT(WWWServer::instance()->stay_time, 60);
    const StrgItct& hangar = *PartsManager::instance()->strgItct;
    EXPECT_EQ(std::pair(hangar.itct_num_401, hangar.itct_num_402), std::pair(1, 3));
}

}  // namespace
