/*
 * Checks what watched adverts pay, both for a single advert and for the rewards reached after a
 * number of them. OfferAfter puts the server and the player's record at the same count and opens
 * the offer. The tests then tap rewards, let the server refuse or accept, and compare the stocks
 * on both sides. Commands count the icons from 1, while arrListAdAccRwd counts from 0.
 */
#include "core/IfAlive.h"
#include "market/adverts/ADAbleRwdPopup.h"
#include "market/adverts/ListAdAccRwd.h"
#include "server/rules/Time.h"
#include "shared/Trade.h"
#include "tests/market/Market.h"

namespace {

class AdvertTest : public MarketTest {
protected:
    // The count is written on both sides, since a difference would look like a fault in the
    // rewards. The day is set to today, because a count of another day would not hold.
    void OfferAfter(int watched) {
        server.Arrange([watched](Captain& captain) {
            captain.adverts = watched;
            captain.advertDay = Today(captain);
        });
        Player().ad_count = watched;
        popups->OpenAdAbleRwdPopup("", "", "", "", {}, {});
        Settle(15);
    }
};

// The request lies outside the offer at both ends. Its 1,000,000 comes out as goods.high and its 0
// as goods.low, while core and uranium end at 3 and 5 whatever was asked.
TEST_F(AdvertTest, TheServerPaysNoMoreThanAnOfferCanHold) {
    const NxBasic before = Player();
    www->DoGetAdRwd(1'000'000, 0, 99, 1'000, 50, IfAlive(game.Get(), &GameManager::ReceivedDoGetAdRwd));
    ExpectBooksAgree();
    const Trade::Range goods = Trade::AdvertGoods(game->GetCCLevel());
    EXPECT_EQ(Player().food_num, before.food_num + goods.high);
    EXPECT_EQ(Player().iron_num, before.iron_num + goods.low);
    EXPECT_EQ(Player().core_num, before.core_num + 3);
    EXPECT_EQ(Player().uranium_num, before.uranium_num + 5);
    EXPECT_EQ(Player().ad_count, before.ad_count + 1);
}

// Five adverts reach the first reward but not the second. The tap on the second must send nothing,
// so the two calls counted below are the refused attempt and the repeated one.
TEST_F(AdvertTest, OnlyAReachedRewardCanBeTakenAndARefusedOneCanBeTakenAgain) {
    OfferAfter(5);
    server.Refuse("do_event_got_reward_acc.php", 49);
    Do({"tap btnIcon 2", "tap btnIcon 1", "tap okBtn"});
    ExpectBooksAgree();

    server.Behave();
    Do({"tap btnIcon 1", "wait ItemRwdEff"});
    EXPECT_FALSE(popups->adAbleRwdPopup->arrListAdAccRwd[0]->IsAbleGetRwd());
    EXPECT_EQ(server.Calls("do_event_got_reward_acc.php"), 2);
    ExpectBooksAgree();
}

TEST_F(AdvertTest, AdvertsAndTheirRewardsCountAnewFromMidnightOn) {
    OfferAfter(20);
    Do({"tap btnIcon 1", "wait ItemRwdEff"});
    // A whole day in seconds passes midnight exactly once, whatever time the test starts at.
    Pass(86'400);
    int left = 0;
    EXPECT_TRUE(PublicFunc::instance()->CheckADViewCount(left));
    EXPECT_EQ(left, Player().ad_count_max);
    // The first reward was taken before midnight. It must be open again once enough adverts have
    // been watched on the new day.
    OfferAfter(5);
    EXPECT_TRUE(popups->adAbleRwdPopup->arrListAdAccRwd[0]->IsAbleGetRwd());
}

// The fourth reward leads to a draw, which needs the screen for itself. The offer has to come back
// after a refusal as well as after the drawn reward is taken.
TEST_F(AdvertTest, TheOfferStepsAsideForADrawnRewardHoweverTheDrawEnds) {
    OfferAfter(20);
    server.Refuse("do_event_got_reward_acc.php", 49);
    Do({"tap btnIcon 4", "tap okBtn", "wait ADAbleRwdPopup"});

    server.Behave();
    Do({"tap btnIcon 4", "tap btnTake", "wait ADAbleRwdPopup"});
    EXPECT_TRUE(game->IsMain());
    ExpectBooksAgree();
}

}  // namespace
