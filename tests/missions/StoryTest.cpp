#include "engine/widgets/Widgets.h"
#include "map/UISector.h"
#include "market/ListAdAccRwd.h"
#include "missions/CBMoveToPlace.h"
#include "missions/ClientEventManager.h"
#include "missions/UIKivPannel.h"
#include "missions/UIListLogBook.h"
#include "missions/UILogBook.h"
#include "shared/replies/PlayerReplies.h"
#include "tests/support/Home.h"

using StoryTest = HomeTest;

TEST_F(StoryTest, ACardLeadsFromTheMapToItsPlace) {
    game->cbMoveToPlace->MoveToQuestPlace(static_cast<int>(EPLACE::Sector), {}, nullptr);
    Settle();
    ASSERT_TRUE(game->IsOnTop(game->uiSector));

    int arrivals = 0;
    game->cbMoveToPlace->MoveToQuestPlace(
        static_cast<int>(EPLACE::Logbook_mail), [&] { ++arrivals; }, nullptr);
    Settle(150);
    EXPECT_FALSE(game->IsOpen(game->uiSector));
    EXPECT_TRUE(game->IsOnTop(game->uiLogBook));
    EXPECT_EQ(game->uiLogBook->curTab, UILogBook::eMailBox);
    EXPECT_EQ(arrivals, 1);
    EXPECT_FALSE(game->objCantTouchImage->Active());
}

TEST_F(StoryTest, TheBlackMarketArrivesAndGivesTheScreenBack) {
    int ended = 0;
    ClientEventManager::instance()->StartClientEvent(41, 1, [&](int id_event) { ended = id_event; });
    for (int most = 40; most > 0 && ended == 0; --most) {
        Do({"touch 640 360"});
        Settle(40);
    }
    EXPECT_EQ(ended, 41);
    Settle(90);
    EXPECT_FALSE(popups->IsShowBlackMarket());
    EXPECT_FALSE(game->objCantTouchImage->Active());
}

TEST_F(StoryTest, AMissionsRewardCanBeAskedForAgainAfterARefusal) {
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    UILogBook& book = *game->uiLogBook;
    const Shared<BlackBox> done = book.listBlackBox.front();
    ASSERT_EQ(done->is_complete, 1);
    const int64_t food = www->nx_basic->food_num;

    server.Refuse("do_black_box_get_rwd.php", 96);
    Do({"tap btnCollect"});
    Settle();
    EXPECT_EQ(done->is_get_rwd, 0);
    EXPECT_EQ(www->nx_basic->food_num, food);
    Back();

    server.Behave();
    Do({"tap btnCollect"});
    Settle();
    EXPECT_GT(www->nx_basic->food_num, food);
    EXPECT_FALSE(book.listBlackBox.Contains(done));
}

TEST_F(StoryTest, AWeekOfAttendanceIsRewardedOnceTheServerAgrees) {
    game->OpenKiv();
    Settle();
    const UIKivPannel& kiv = *game->uiKiv;
    EXPECT_EQ(kiv.montlyAccTotal, 9);
    EXPECT_FALSE(kiv.arrListMonthlyAccRwd[1]->bAbleGet);

    server.Refuse("do_event_got_reward_acc.php", 96);
    Do({"tap btnIcon"});
    Settle();
    EXPECT_TRUE(kiv.arrListMonthlyAccRwd[0]->bAbleGet);
    Back();

    server.Behave();
    Do({"tap btnIcon"});
    Settle();
    EXPECT_FALSE(kiv.arrListMonthlyAccRwd[0]->bAbleGet);
}

TEST_F(StoryTest, KivsChannelHoldsThePanelUntilAllIsSaid) {
    game->OpenKiv();
    Settle();
    bool ended = false;
    game->uiKiv->StartDialog(141, [&] { ended = true; });
    Back();
    EXPECT_TRUE(game->IsOnTop(game->uiKiv));
    for (int most = 20; most > 0 && !ended; --most) Settle();
    EXPECT_TRUE(ended);
    Back();
    EXPECT_TRUE(game->IsMain());
}
