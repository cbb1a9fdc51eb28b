/*
 * Opens the tabs of the ranking screen against the local server and reads the labels they fill.
 * HasMedals changes the captain on the server only, so the screen shows new medals once something
 * asks for them again, such as opening or choosing a tab. Players, guilds and legends share one
 * list of rows, which is why late replies, failed pages and leftovers of another tab matter here.
 */
#include "core/player/PublicFunc.h"
#include "core/widgets/SubUIListReward.h"
#include "engine/app/Tour.h"
#include "engine/templates/Templates.h"
#include "game/home/UIMainPanel.h"
#include "resources/UILocalizingText.h"
#include "server/rules/Rivals.h"
#include "shared/replies/SocialReplies.h"
#include "ship/PartsManager.h"
#include "social/ranking/ScrollViewRanking.h"
#include "social/ranking/SubUIRankingLeague.h"
#include "social/ranking/SubUIRankingRanking.h"
#include "social/ranking/SubUIRankingReward.h"
#include "social/ranking/UIRanking.h"
#include "tests/support/Home.h"

namespace {

class RankingTest : public HomeTest {
protected:
    // The key holds the player's id, which is known only after the login in the constructor of
    // HomeTest.
    RankingTest() { Preferences::SetInt(Concat("PRE_PVP_MENU_OPEN_1_", www->id_user), 1); }

    void Open(int tab) {
        game->OpenRanking(tab);
        Settle();
    }
    void Choose(int tab) {
        screen->OnRadioButton(tab);
        Settle(5);
    }
    void PullPastTheEnd() {
        // The list must already stand at its end, so that the drag of 300 pulls beyond it and asks
        // for the next page.
        list->rectScrollView->SetPosition({0, 0});
        Tour::Step("drag 700 250 700 550 0.4");
        Settle(20);
    }
    void HasMedals(int medals) {
        server.Arrange([medals](Captain& captain) { captain.medals = medals; });
    }

    Ref<UIRanking> screen = game->uiRanking;
    Ref<SubUIRankingRanking> list = screen->subUiRanking;
    // A reference, so that rows added by later pages are seen. It is taken from list, and list
    // from screen, so the three must stay declared in this order.
    List<Ref<ScrollViewRanking>>& rows = list->listScrollRank;
};

TEST_F(RankingTest, EqualScoresShareARankAcrossPagesAndAFailedPageCanBeAskedAgain) {
    // She ties with the tenth rival, and a page has ten rows, so the tie spans two pages: row 9 is
    // hers, row 10 the rival's. Both have rank 10, and the next is 12 because 11 is used up.
    HasMedals(Rivals::All()[9].medals);
    Open(UIRanking::eRanking);
    ASSERT_EQ(rows.size(), 10u);
    server.Refuse("sc_rank.php", 0);
    PullPastTheEnd();
    Back();  // the message
    EXPECT_EQ(rows.size(), 10u);
    server.Behave("sc_rank.php");
    PullPastTheEnd();
    ASSERT_EQ(rows.size(), 20u);
    std::string ranks;
    for (int i = 8; i < 12; ++i) ranks += rows[i]->txtRank->text + " ";
    EXPECT_EQ(ranks, "9 10 10 12 ");
    EXPECT_EQ(list->txtMyRangking->text, "10");
    EXPECT_NE(rows[9]->ProfileName().find(www->GetUserName()), std::string::npos) << "she has not chosen a name yet";
}

TEST_F(RankingTest, AFailedFirstPageOffersAnotherTry) {
    server.Refuse("sc_legendary_ship.php", 0);
    Open(UIRanking::eDeath);
    Back();  // the message
    EXPECT_FALSE(screen->uiLoading->Shown());
    server.Behave("sc_legendary_ship.php");
    Tour::Step("tap btnRetry");
    Settle(5);
    EXPECT_EQ(rows.size(), 10u);
    EXPECT_TRUE(rows[0]->Shown());
}

TEST_F(RankingTest, AReplyForATabThatWasLeftFillsNothing) {
    Open(UIRanking::eLeagueRanking);
    server.Stall("sc_rank.php", 0.1);
    // Choose would settle and let the stalled reply arrive while its tab is still open. This way
    // it comes after the change to guilds, and 10 rows instead of 20 show that it was dropped.
    screen->OnRadioButton(UIRanking::eRanking);
    Choose(UIRanking::eUnion);
    ASSERT_EQ(rows.size(), 10u);
    EXPECT_TRUE(rows[0]->objUnionLeft->Active());
    game->uILocalizingText->IntLocalizing();
    EXPECT_FALSE(list->objBottomInfo->Active());  // she has no guild
}

TEST_F(RankingTest, AfterAFightItShowsHerNewMedalsAndTheTimeThatIsLeft) {
    HasMedals(760);
    Open(UIRanking::eRanking);
    const std::string season = list->txtSeasonTime->text;
    Back();
    Pass(3600);
    HasMedals(800);
    game->SettingUI();  // asks for her standing, as after a fight
    Settle();
    Open(UIRanking::eRanking);
    EXPECT_EQ(list->txtMyMedal->text, "800");
    EXPECT_EQ(list->txtMyRangking->text, std::to_string(RankOf(800)));
    EXPECT_NE(list->txtSeasonTime->text, season);
}

TEST_F(RankingTest, AListThatStaysFollowsTheLanguage) {
    constexpr int kGerman = 15;
    Open(UIRanking::eRanking);
    ASSERT_EQ(rows[0]->txtMedal->text, "6,250");
    PublicFunc::instance()->SetLanguage(kGerman);
    game->uILocalizingText->IntLocalizing();
    // No frame has passed since the change of language, so the row must write the number it
    // already holds anew.
    EXPECT_EQ(rows[0]->txtMedal->text, "6.250");
}

TEST_F(RankingTest, TheArrowCountsFromTheFirstLookOfTheDayWithinATier) {
    HasMedals(760);
    Open(UIRanking::eRanking);
    const auto change = [this](int medals) {
        HasMedals(medals);
        // Going to another tab and back makes the ranking ask again; choosing it is also what a
        // player would do to see the change.
        Choose(UIRanking::eDeath);
        Choose(UIRanking::eRanking);
        return list->txtChangeMyRangking->Shown() ? list->txtChangeMyRangking->text : "";
    };
    EXPECT_EQ(change(800), Concat("<color=#2bf09b>", RankOf(760) - RankOf(800), "</color>"));
    // Counted from the first look at 760 and not from the 800 just seen. The number carries no
    // sign; the colour tells rise from fall.
    EXPECT_EQ(change(720), Concat("<color=#f7365c>", RankOf(720) - RankOf(760), "</color>"));
    ++www->id_user;
    EXPECT_EQ(change(720), "");  // another player of this device
    // The new player's first look was at 720, so there is something to compare with, but 2000 lies
    // in another tier.
    EXPECT_EQ(change(2000), "");
}

TEST_F(RankingTest, WithoutALeagueOnlyGuildsAndLegendsOpen) {
    HasMedals(0);
    Open(UIRanking::eRanking);  // brings the news that she has no tier any more
    Back();
    Open(UIRanking::eLeagueRanking);
    // Opening a league tab from home falls back to the guilds, while choosing one on the open
    // screen leaves the tab as it is and shows a message.
    EXPECT_EQ(screen->curTab, UIRanking::eUnion);
    Choose(UIRanking::eRanking);
    EXPECT_EQ(screen->curTab, UIRanking::eUnion);
    Tour::Step("see STRKEY#DONOTSHOWRANKING");
}

TEST_F(RankingTest, ALegendWithoutCaptainIsVisitedAndARefusedVisitLeavesTheScreenFree) {
    Open(UIRanking::eDeath);
    server.Refuse("sc_battle_log_ship.php", 0);
    rows[2]->btnVisit->Click();
    Settle();
    EXPECT_FALSE(PopupManager::HoldsScreen());
    Back();  // the message
    server.Behave("sc_battle_log_ship.php");
    rows[2]->btnVisit->Click();
    Settle(120);
    ASSERT_TRUE(PartsManager::instance()->legendShip);
    // Row 2 is the third legend, hence the number at the end of the name.
    EXPECT_TRUE(game->uiMain->mTxtName->text.ends_with(" Destroyer #3")) << game->uiMain->mTxtName->text;
    Back();
    EXPECT_FALSE(PartsManager::instance()->legendShip);
    EXPECT_TRUE(game->IsOnTop(screen));
    EXPECT_FALSE(PopupManager::HoldsScreen());
}

TEST_F(RankingTest, LegendsShowTheBonusesOfTheirRankAndNamesDoNothing) {
    const Ref<ScrollViewRanking> row = Instantiate(list->scrollItem);
    // One row serves all cases, so the label may still hold the text of the rank before; whether
    // its parent is active decides if the bonus is shown.
    const auto shown = [](const Label& bonus) { return bonus.object->Parent()->Active() ? bonus.text : "-"; };
    LegendaryDeath legend;
    legend.name = "<size=99>\nMo";
    // Both bonuses shrink from rank 1 to 2, rank 14 has only the first and 48 only the second. 102
    // still gets one, 103 none.
    const std::pair<int, const char*> cases[] = {{1, "15% 15%"}, {2, "14.58% 14.58%"}, {14, "12% -"},
                                                 {48, "- 12%"},  {102, "- 7%"},        {103, "- -"}};
    for (const auto& [rank, bonuses] : cases) {
        row->SetItem(rank, legend, [] {});
        EXPECT_EQ(shown(*row->txtDeathAtk) + " " + shown(*row->txtDeathHps), bonuses) << rank;
    }
    // The bracket in the name is replaced, so that it cannot change the text size, and the line
    // break becomes a space.
    EXPECT_EQ(row->txtName3->text, "<size=18>Lv.0</size> <lt>size=99> Mo");
}

TEST_F(RankingTest, TheTableMarksHerGradeAndRewardsNameTheirRanges) {
    HasMedals(850);  // tier 9: the top of the third grade
    Open(UIRanking::eLeagueRanking);
    Tour::Step("tap btnInfoLeague");
    const auto& steps = screen->subUiLeague->arrSubUiListLeague;
    for (int i = 0; i < steps.Count(); ++i) EXPECT_EQ(steps[i]->objNameTag->Shown(), i == 2) << i;
    EXPECT_EQ(steps[2]->arrImgRangking[0]->colour, Colour::White);
    EXPECT_EQ(steps[2]->txtMedalValue->text, "550+");

    Choose(UIRanking::eRanking);
    Tour::Step("tap btnLeagueRwd");
    std::string titles;
    for (const auto& reward : screen->objLeagueRwd->GetAllInChildren<SubUIListReward>())
        titles += reward->txtTitle->text + "|";
    // A reward for one rank has a plain title. A range begins one past the end before it: after 3
    // comes 4 to 10, then 11 to 50.
    EXPECT_EQ(titles, "Rank 1|Rank 2|Rank 3|Rank 4\n ~ Rank 10|Rank 11\n ~ Rank 50|Rank 51\n ~ Rank 100|");
}

}  // namespace
