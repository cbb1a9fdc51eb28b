/*
 * Plays with colonies, their guards and the freighters that bring their load, and with flights to
 * other sectors, and compares the client's numbers with those from before. Several tests refuse a
 * request first and then let the server behave, so that the same action is seen both failing and
 * working. Freighters are made to appear by letting five hours pass and calling SettingUI. Checks
 * that stand before Settle look at what the client does at once, those after it at what the
 * server's answer has made of it.
 */
#include "core/widgets/UIButton.h"
#include "core/widgets/UICursor.h"
#include "game/home/UIPopTitlePanel.h"
#include "map/colonies/ColonyPdShip.h"
#include "map/colonies/UIColonyPanel.h"
#include "map/universe/UIUniverse.h"
#include "server/rules/Story.h"
#include "ship/PartsManager.h"
#include "tests/map/MapTest.h"

TEST_F(MapTest, AGuardIsSentOnlyWhenTheServerAgrees) {
    const UIColonyPanel& panel = *game->uiColony;
    // A reference, so it shows the count as it changes, while atHome below keeps the old one.
    const int& hangar = PartsManager::instance()->strgItct->itct_num_401;
    const auto sendOne = [&] {
        Do({"tap btnDeploy", "tap objListItctColonyDeploy", "tap objListItctGabage", "tap btnConfirm"});
        Tap("BasePopSelect//btnOk");
    };
    Do({"tap btnColony", "tap MyColony//btnBack"});  // The panel is still opening, and stays.
    Settle();
    const int guard = panel.colonyItct->itct_num_401, atHome = hangar;
    const std::string firepower = panel.txtValueDp->text;

    server.Refuse("do_colony_itct_change.php", 96);
    sendOne();
    EXPECT_EQ(panel.colonyItct->itct_num_401, guard);
    EXPECT_EQ(hangar, atHome);

    server.Behave();
    ClosePopups();
    sendOne();
    EXPECT_EQ(hangar, atHome - 1);
    game->OpenMyColony();
    Settle();
    EXPECT_EQ(panel.colonyItct->itct_num_401, guard + 1);
    EXPECT_NE(panel.txtValueDp->text, firepower);
}

TEST_F(MapTest, WhoTapsThroughTheColonyGuideInAHurryStaysAtTheColony) {
    Preferences::SetInt(Concat("PRE_COLONY_FIRST_", www->id_user), 1);
    OpenMap();
    Look("colony");
    constexpr int kNotes = 8;
    // Two taps more than there are notes. They must not reach the map, where a touch leaves the
    // colony, as the last one of this test does.
    for (int tap = 0; tap < kNotes + 2; ++tap) Do({"touch 640 360"});
    Settle();
    EXPECT_EQ(popups->IsShowPop(), 0);
    EXPECT_TRUE(map->bDetailMode);
    Do({"touch 640 360"});
    EXPECT_FALSE(map->bDetailMode);
}

TEST_F(MapTest, GivingUpTheLastColonyClosesThePanelAndFreesItOnTheMap) {
    OpenMap();
    Look("mycolony");
    Tap("btnShort1");
    Tap("btnGiveUp");
    Tap("BasePopSelect//btnOk");
    Settle();
    EXPECT_TRUE(game->IsOnTop(map));
    EXPECT_TRUE(map->ListMyColonyIcon.empty());
    Do({"see STRKEY#ATTACK"});
}

TEST_F(MapTest, AColonyGivenUpOnTheMapMakesRoomForAnother) {
    OpenMap();
    Look("mycolony");
    // The limit is set on the client by hand, so that the room made by giving up one colony can be
    // seen without owning them all.
    game->home->my_colony_num = kMostColonies;
    Tap("btnWithdraw");
    Tap("BasePopSelect//btnOk");
    EXPECT_EQ(game->home->my_colony_num, kMostColonies - 1);
}

TEST_F(MapTest, AColonyIsShownWithItsNewGuardWhenItsPanelHasClosed) {
    OpenMap();
    Look("mycolony");
    const std::string title = game->uiPoptitle->m_txt_poptitle->text;
    Tap("btnShort1");
    Do({"tap btnDeploy", "tap objListItctGabage", "tap btnConfirm"});
    Tap("BasePopSelect//btnOk");
    const int guard = game->uiColony->colonyItct->itct_num_401;
    Back();
    EXPECT_TRUE(map->bDetailMode);
    // A guard of 7 is shown as x7.
    Do({Concat("see x", guard)});
    EXPECT_EQ(game->uiPoptitle->m_txt_poptitle->text, title);
    EXPECT_FALSE(map->btnBlackMarket->object->Active());
}

TEST_F(MapTest, AFreighterThatIsRefusedTakesItsLoadBackAndWaits) {
    Pass(5 * 3600);
    game->SettingUI();
    Settle();
    ASSERT_EQ(game->listColonyPDShip.size(), 1u);
    const Ref<ColonyPdShip> ship = game->listColonyPDShip[0];
    const int64_t iron = www->nx_basic->iron_num, load = ship->colonyMail->strg_num;
    const int mails = game->homeNotice->is_mail_notice;

    server.Refuse("do_get_mail.php", 96);
    // A touch 2.5 above the ship misses and takes nothing, one 1.6 beside it hits.
    EXPECT_FALSE(ship->CheckAndPlayColonyPdShipHarvest(ship->object->Position() + Vec3(0, 2.5f, 0)));
    EXPECT_TRUE(ship->CheckAndPlayColonyPdShipHarvest(ship->object->Position() + Vec3(1.6f, 0, 0)));
    // The load is booked before the server has answered, and must be taken back after the refusal.
    EXPECT_EQ(www->nx_basic->iron_num, iron + load);
    Settle();
    EXPECT_EQ(www->nx_basic->iron_num, iron);
    EXPECT_EQ(game->homeNotice->is_mail_notice, mails);

    server.Behave();
    // The second call comes before the answer to the first and must not book the load again.
    ship->HarvestColonyPdShip();
    ship->HarvestColonyPdShip();
    Settle();
    EXPECT_EQ(www->nx_basic->iron_num, iron + load);
    // The Ref turns false when its object is gone.
    EXPECT_FALSE(ship);
    EXPECT_TRUE(game->listColonyPDShip.empty());
    EXPECT_EQ(game->homeNotice->is_mail_notice, mails - 1) << "or the logbook keeps its dot for nothing";
}

TEST_F(MapTest, AllFreightersAreWithinReach) {
    server.Arrange([](Captain& captain) {
        for (Colony& colony : captain.colonies) colony.mine = true;
    });
    Pass(5 * 3600);
    game->SettingUI();
    Settle(120);
    ASSERT_EQ(game->listColonyPDShip.size(), static_cast<size_t>(kMostColonies));
    // Each tap must take away one freighter, so one that is hidden or out of reach leaves the list
    // filled at the end.
    for (int i = 0; i < kMostColonies; ++i) DoAndSettle({"tap ColonyPDShip"}, 60);
    EXPECT_TRUE(game->listColonyPDShip.empty());
}

TEST_F(MapTest, TheMissionsMakeWayForAFreighterUnlessSheOpenedThemHerself) {
    const Ref<ModalPopScrollView> missions = game->modalPopScrollView;
    // Waits first, so that a panel on the move has come to rest.
    const auto areOpen = [&] {
        Do({"sleep 3"});
        return missions->IsOpenModalPopObject();
    };
    Do({"home"});
    missions->ForcedOpenClose(true);  // for news
    EXPECT_TRUE(areOpen());
    Pass(5 * 3600);
    game->SettingUI();
    EXPECT_FALSE(areOpen());
    missions->OnArrow();
    EXPECT_TRUE(areOpen());
    // This time the missions are opened by force and no longer by her, so they stay shut while the
    // freighter waits and open by themselves once it is harvested.
    missions->ForcedOpenClose(true);
    EXPECT_FALSE(areOpen());
    game->listColonyPDShip.at(0)->HarvestColonyPdShip();
    EXPECT_TRUE(areOpen());
}

TEST_F(MapTest, AFreighterAsksOnlyBeforeAFullStore) {
    Pass(5 * 3600);
    const int limit = PartsManager::instance()->GetMyCCParts()->max_iron_num;
    server.Obey(Concat("do=stocks iron=", limit));
    game->SettingUI();
    Settle();
    const Ref<ColonyPdShip> ship = game->listColonyPDShip.at(0);
    // Both sides need the same stock: Obey sets the server's, this line the client's.
    www->nx_basic->iron_num = limit;
    ship->HarvestColonyPdShip();
    Do({"see STRKEY#RESPRODUCTIONFULL", "tap btnNo", "sleep 1"});
    EXPECT_TRUE(ship->object->Active());

    // With room for a single unit there is no question. The store is filled just to its limit, and
    // a message tells of the rest.
    server.Obey(Concat("do=stocks iron=", limit - 1));
    www->nx_basic->iron_num = limit - 1;
    ship->HarvestColonyPdShip();
    EXPECT_EQ(www->nx_basic->iron_num, limit);
    Settle();
    Do({"see STRKEY#MAIL#REST"});
    EXPECT_EQ(www->nx_basic->iron_num, limit);
}

TEST_F(MapTest, AFlightWhoseSectorDoesNotLoadIsCaughtUpOnTheMap) {
    OpenMap();
    Tap("btnUniverse");
    Settle();
    // Without food the flight can't be paid for. The old stock is kept to be given back below.
    const int64_t food = std::exchange(www->nx_basic->food_num, 0);
    Do({"tap sector//btnSector 2", "sleep 1", "tap btnEntrance", "see STRKEY#RES#BUY#TO#URANIUM"});
    popups->OnBackPopUp();
    www->nx_basic->food_num = food;  // She changed her mind, and the button still works.
    // The flight itself succeeds and is paid for. Only the list of the new sector fails to come.
    server.Refuse("sc_sector_new.php", 106);
    Tap("btnEntrance");
    EXPECT_EQ(www->nx_basic->id_sector, 2);
    EXPECT_LT(www->nx_basic->food_num, food);
    EXPECT_FALSE(popups->IsLoading());

    server.Behave();
    ClosePopups();
    Tap("btnEntrance");
    Settle();
    EXPECT_TRUE(game->IsOnTop(map));
    EXPECT_EQ(SectorManager::instance()->listNpc[0]->id_lut_sector, 2);
    // One call in all: the second tap fetched the list and neither flew nor paid again.
    EXPECT_EQ(server.Calls("do_sector_move.php"), 1);
}

TEST_F(MapTest, AGuidedFlightThatIsRefusedStaysFree) {
    constexpr int kFirstFlightMission = 13;
    server.Arrange([](Captain& captain) { AddMission(captain, kFirstFlightMission); });
    OpenMap();
    game->OpenUniverse();
    Settle();
    game->uiUniverse->SetUniverseEventEnter();
    game->uiUniverse->selectSector = 2;
    const int64_t food = www->nx_basic->food_num;
    server.Refuse("do_sector_move.php", 30);
    // The refused try must not use up the free flight, so the second one still costs nothing.
    game->uiUniverse->OnEntrance();
    Settle();
    server.Behave();
    game->uiUniverse->OnEntrance();
    Settle();
    EXPECT_EQ(www->nx_basic->id_sector, 2);
    EXPECT_EQ(www->nx_basic->food_num, food);
}

TEST_F(MapTest, AFlightEndsWithHerShipInSight) {
    OpenMap();
    // Moves her ship out of sight, where a cursor points to it. After the flight that cursor must
    // be gone.
    Do({"drag 900 360 300 200 0.3", "sleep 1.5"});
    ASSERT_TRUE(map->myShipCursor->object->Shown());
    FlyTo(2);
    EXPECT_TRUE(game->IsOnTop(map));
    Do({"see STRKEY#GLIESE"});
    EXPECT_FALSE(map->myShipCursor->object->Shown());
}
