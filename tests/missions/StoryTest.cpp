/*
 * Plays the story side of the game, from mission cards, scenes and talks to the logbook,
 * attendance gifts and adverts, against a test server that can refuse, delay or drop its answers.
 * A test arranges the captain's record on the server, lets the game fetch it, acts by taps or
 * direct calls, and then looks at the game, the server or both. What is arranged on the server
 * reaches the game with a later reply, so the order is arrange, ask, wait, act. Managers such as
 * BlackBoxManager are reached through instance(), and some tests carry them across a new login.
 */
#include "base/construction/UIUpgradePanel.h"
#include "battle/parts/PartsController.h"
#include "battle/screens/UIComment.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/UIButton.h"
#include "engine/widgets/Widgets.h"
#include "game/home/AttackedAlarmPopup.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/UISector.h"
#include "market/adverts/ListAdAccRwd.h"
#include "missions/BlackBoxManager.h"
#include "missions/CBMoveToPlace.h"
#include "missions/ClientEventManager.h"
#include "missions/EventManager.h"
#include "missions/events/UIKivPannel.h"
#include "missions/logbook/SubUIBattleLog.h"
#include "missions/logbook/UIListLogBook.h"
#include "missions/logbook/UILogBook.h"
#include "popups/celebrations/ItemRwdEffect.h"
#include "popups/celebrations/SubUIRwdItem.h"
#include "popups/story/DialogPopup.h"
#include "server/rules/Story.h"
#include "server/rules/Time.h"
#include "shared/ObjectKinds.h"
#include "shared/PartKinds.h"
#include "shared/replies/BattleReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "tests/support/Home.h"
#include "tests/support/Player.h"

class StoryTest : public HomeTest {
protected:
    // Returns before the reply is there. Callers wait with Arrive before they rely on the missions
    // that SetBlackBox has taken over.
    static void AskForMissions() {
        const auto came = [](ReqHomeOneOutput& home) { BlackBoxManager::instance()->SetBlackBox(home.arrBlackBox); };
        WWWServer::instance()->ReqHomeOne(came);
    }
    // Replaces the missions on the server and fetches the new list. Tests that call this can
    // therefore reach their mission as captain.missions[0].
    void HaveOnlyMission(int id_lut_black_box) {
        server.Arrange([=](Captain& captain) {
            captain.missions.clear();
            AddMission(captain, id_lut_black_box);
        });
        AskForMissions();
        Arrive();
    }
};

TEST_F(StoryTest, ACardLeadsFromTheMapToItsPlace) {
    game->cbMoveToPlace->MoveToQuestPlace(static_cast<int>(EPLACE::Sector), {}, nullptr);
    Settle();
    ASSERT_TRUE(game->IsOnTop(game->uiSector));

    // Counted instead of flagged, so that a second call of the callback would show.
    int arrivals = 0;
    game->cbMoveToPlace->MoveToQuestPlace(
        static_cast<int>(EPLACE::Logbook_mail), [&] { ++arrivals; }, nullptr);
    Settle(150);
    EXPECT_FALSE(game->IsOpen(game->uiSector));
    EXPECT_TRUE(game->IsOnTop(game->uiLogBook));
    EXPECT_EQ(game->uiLogBook->curTab, UILogBook::eMailBox);
    EXPECT_EQ(arrivals, 1);
    // An image left active here would keep taking the touches after the journey.
    EXPECT_FALSE(game->objCantTouchImage->Active());
}

TEST_F(StoryTest, ACardThatIsTappedWhileTheMapOpensLeadsNowhereLater) {
    game->OpenSector(-1, false, false, -1);
    // Short enough to stop in the middle of the opening animation, which the next line makes sure
    // of.
    Settle(2);
    ASSERT_TRUE(game->bChangeUIAnimation);
    game->cbMoveToPlace->MoveToQuestPlace(static_cast<int>(EPLACE::Logbook_mail), {}, nullptr);
    Settle();
    ASSERT_TRUE(game->IsOnTop(game->uiSector));
    // Had the card been kept for later, leaving the map would now lead to the logbook instead of
    // the home screen.
    Back();
    Settle(90);
    EXPECT_TRUE(game->IsMain());
}

TEST_F(StoryTest, TheWeaponCardPassesOverAGunThatTheCommandCentreHoldsBack) {
    server.Obey(Concat("do=level level=5 kind=", static_cast<int>(ATK_wide_laser)));  // Still the weakest.
    // The level was changed on the server alone, so a login and a fresh scene bring it into the
    // game. The scene has its own GameManager, which is why game is fetched again below.
    Play();
    Screens::Load("GameScene");
    Settle(30);
    game = GameManager::instance();
    const auto card = Make<QuestModal>();
    card->id_lut_modal = 177;
    game->cbMoveToPlace->MoveToQuestPlace(static_cast<int>(EPLACE::Main), {}, card);
    Settle();
    // The wide laser at level 5 is still the weakest gun, but the card must pass on to the next
    // choice.
    EXPECT_EQ(game->uiUpgrade->partsController->kind_parts, ATK_guidemissile);
}

TEST_F(StoryTest, ASecondTapOnRevengeIsNoSecondAttack) {
    // The 604800 seconds are seven days.
    Do({"server do=attack", "pass 604800"});  // It waits until she is back.
    game->OpenLogbook(UILogBook::eBattleLog);
    Settle();
    Http::DelayReplies(2);
    // The second tap comes after 2.5, when the first answer, delayed by 2, has been due. A guard
    // that lasts just until the answer would let it through.
    Do({"tap btnRevenge", "sleep 2.5", "tap btnRevenge"});
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(server.Calls("do_pvp_revenge.php"), 1);
}

// After both, her menu was gone for good.
TEST_F(StoryTest, SheEitherVisitsAnOpponentOrTakesRevenge) {
    Do({"server do=attack"});
    game->OpenLogbook(UILogBook::eBattleLog);
    Settle();
    const UIListLogBook& battle = *game->uiLogBook->contentsLogBook[UILogBook::eBattleLog];
    // Feeds a raw touch to the middle of a button. The finger's number keeps two touches apart, so
    // both buttons can be pressed in one frame.
    const auto press = [](const Ref<Button>& button, int finger, Touch::Phase phase) {
        const Rect& rect = *button->object->rect;
        Input::Feed({.finger = finger, .position = rect.ToScreen(rect.Own().Centre()), .phase = phase});
    };
    Http::DelayReplies(2);
    // Both fingers go down in one frame and up in the next. The visit is fed first and wins; the
    // revenge must not send its request.
    for (const Touch::Phase phase : {Touch::Phase::Began, Touch::Phase::Ended}) {
        press(battle.subUICommonbattle->btnGotoShip, 1, phase);
        press(battle.btnRevenge, 2, phase);
        App::Frame();
    }
    // The answer is still on its way here. The back key must not bring up buttons that would start
    // something else meanwhile.
    Do({"sleep 1", "back", "sleep 0.5"});
    EXPECT_EQ(Tour::Look().buttons, std::vector<std::string>());
    EXPECT_EQ(server.Calls("sc_object_pvp_revenge.php"), 0);
    Http::DelayReplies(0);
    // After the visit her menu has to work again, which the revenge proves by reaching the battle.
    Do({"wait btnLegendShipBack", "sleep 2", "tap btnLegendShipBack", "sleep 2", "tap btnRevenge", "wait BattleScene"});
}

// The result of one would be taken for that of the other.
TEST_F(StoryTest, NoOtherBattleBeginsBeforeOneOfTheStoryThatIsOnItsWay) {
    game->OpenSector(-1, false, false, -1);
    Settle();
    // Holds the answer back, so that there is a stretch in which the battle has been asked for but
    // has not begun.
    Http::DelayReplies(2);
    ClientEventManager::instance()->PowerBattleStart(NAMED_noisy_pig);
    Do({"sleep 0.5", "back", "sleep 0.5"});
    // With no button to tap and the map still on top, neither a touch nor the back key can start
    // another battle.
    EXPECT_EQ(Tour::Look().buttons, std::vector<std::string>());
    EXPECT_TRUE(game->IsOnTop(game->uiSector));
    Http::DelayReplies(0);
    Do({"wait BattleScene 10"});
}

TEST_F(StoryTest, NobodyAsksWhetherSheLeavesWhenABattleOfTheStoryIsOnItsWay) {
    Settle();
    Http::DelayReplies(2);
    // The same wait as in the test before, but from the home screen, where the back key would
    // bring up a question.
    ClientEventManager::instance()->PowerBattleStart(NAMED_noisy_pig);
    Do({"sleep 0.5", "back", "sleep 0.5"});
    EXPECT_EQ(PopupManager::instance()->IsShowPop(), 0);
    Http::DelayReplies(0);
    Do({"wait BattleScene 10"});
}

TEST_F(StoryTest, TheBlackMarketArrivesAndGivesTheScreenBack) {
    int ended = 0;
    ClientEventManager::instance()->StartClientEvent(41, 1, [&](int id_event) { ended = id_event; });
    game->home->is_menu_equip = 0;
    game->EquipMenuAppearCheck();  // The lesson has to wait, or else the screen stays black.
    // Touches the screen to move the scene on until the callback reports its end. The limit of 40
    // lets a scene that hangs fail the test instead of blocking it.
    for (int most = 40; most > 0 && ended == 0; --most) {
        Do({"touch 640 360"});
        Settle(40);
    }
    // The callback hands over the id of the event, so 41 shows that this one ended and not some
    // other.
    EXPECT_EQ(ended, 41);
    Settle(90);
    EXPECT_FALSE(popups->IsShowBlackMarket());
    EXPECT_FALSE(game->objCantTouchImage->Active());
}

TEST_F(StoryTest, TheBlackMarketArrivesThoughALoginHasInterruptedIt) {
    constexpr int kArrival = 1;
    // This scene is cut off by the login below before it ends. What it leaves behind must not stop
    // the same scene from starting again.
    ClientEventManager::instance()->StartClientEvent(0, kArrival, {});
    Settle(10);
    Play();
    Screens::Load("GameScene");
    Settle(30);
    game = GameManager::instance();
    bool ended = false;
    ClientEventManager::instance()->StartClientEvent(0, kArrival, [&](int) { ended = true; });
    for (int most = 40; most > 0 && !ended; --most) {
        Do({"touch 640 360"});
        Settle(40);
    }
    EXPECT_TRUE(ended);
}

TEST_F(StoryTest, TheBackKeyDoesNotSlipPastTheHandThatLeadsToTheUniverse) {
    constexpr int kUniverseOpens = 9;
    game->OpenSector(-1, false, false, -1);
    Settle(90);
    ClientEventManager::instance()->StartClientEvent(0, kUniverseOpens, {});
    // Makes the month's gifts due while the hand is showing. The routine has to hold them back
    // until the lesson is over, and the panel is expected on top only at the end.
    game->uiKiv->bAbleMonthRwd = true;
    game->StartRoutine(&GameManager::CoCheckMonthRwd);
    Back();
    ASSERT_TRUE(game->IsOnTop(game->uiSector)) << "neither left nor covered by the month's gifts";
    // The notice is touched away for as long as it shows, since the number of touches it takes is
    // not fixed here.
    Do({"tap btnEffect", "sleep 1", "while LogbookNoticePop touch 640 100", "sleep 1.5", "tap btnEffect"});
    Input::FeedKey("Escape");  // while the hand is on its way to the next place
    Settle(90);
    Do({"tap btnEffect"});
    Settle(120);
    EXPECT_EQ(www->nx_basic->id_sector, 2);
    EXPECT_TRUE(game->IsOnTop(game->uiKiv)) << "now they come";
    Settle(30);
    EXPECT_EQ(game->uiResouce->object->Get<CanvasGroup>()->alpha, 0) << "the map's stocks would cover the tabs";
}

TEST_F(StoryTest, ARefusedBattleOfTheStoryDoesNotBegin) {
    game->OpenSector(-1, false, false, -1);
    Settle(90);
    server.Refuse("do_named_power_battle.php", 30);
    ClientEventManager::instance()->LazalgulEvent();
    Settle(120);
    // Both marks of a battle live outside the screen. If a refusal left one set, the game would go
    // on as though the battle had begun.
    EXPECT_FALSE(PublicFunc::instance()->bBattleIng);
    EXPECT_EQ(PublicVar::nBattleObjectid, 0);
}

TEST_F(StoryTest, AMissionsRewardCanBeAskedForAgainAfterARefusal) {
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    UILogBook& book = *game->uiLogBook;
    // A shared pointer of its own, so the mission can still be looked for after the list has
    // dropped it.
    const Shared<BlackBox> done = book.listBlackBox.front();
    ASSERT_EQ(done->is_complete, 1);
    const int64_t food = www->nx_basic->food_num;

    server.Refuse("do_black_box_get_rwd.php", 96);
    Do({"tap btnCollect"});
    Settle();
    // The refusal must leave the mission unpaid in the game too, or the second tap on btnCollect
    // would have nothing to ask for.
    EXPECT_EQ(done->is_get_rwd, 0);
    EXPECT_EQ(www->nx_basic->food_num, food);
    Back();

    server.Behave();
    Do({"tap btnCollect"});
    Settle();
    EXPECT_GT(www->nx_basic->food_num, food);
    EXPECT_FALSE(book.listBlackBox.Contains(done));
}

TEST_F(StoryTest, AMissionTellsWhichRandomBlueprintCame) {
    constexpr int kErrandForBlueprint = 194;
    HaveOnlyMission(kErrandForBlueprint);
    // The game fetched the mission before it was complete. Opening the logbook must bring the new
    // state, or there is no btnCollect to tap.
    server.Arrange([](Captain& captain) { captain.missions[0].complete = true; });
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    // With the list empty, the single item found afterwards can only be the reward.
    PublicFunc::instance()->listMyItem.clear();
    Do({"tap btnCollect"});
    Settle();
    ASSERT_EQ(PublicFunc::instance()->listMyItem.size(), 1u);
    const auto blueprint = www->GetLUTItem(PublicFunc::instance()->listMyItem[0]->id_lut_item);
    EXPECT_EQ(blueprint->is_bp, 1);
    // The name on the screen must belong to the item that was really added, not to a placeholder
    // for a random one.
    EXPECT_EQ(popups->itemRwdEffect->listRwd[0]->txtItemName->text, Localized(blueprint->name));
}

TEST_F(StoryTest, AMissionThatPaysASecondRandomBlueprintTellsThatItCameByMail) {
    constexpr int kOldMenus = 184;
    HaveOnlyMission(kOldMenus);
    server.Arrange([](Captain& captain) {
        captain.missions[0].complete = true;
        // Without older mails, the mark on the mail tab can come only from the blueprint that is
        // sent there.
        captain.mails.clear();
    });
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    www->nx_basic->food_num = www->nx_basic->iron_num = 0;  // so there is room for all the rest
    Do({"tap btnCollect"});
    Settle(5);
    ASSERT_TRUE(PublicFunc::instance()->GetNoticPopMsg());
    EXPECT_EQ(PublicFunc::instance()->GetNoticPopMsg()->msg, "STRKEY#MAIL#REST");
    EXPECT_TRUE(game->uiLogBook->btnsRadioTap[UILogBook::eMailBox]->newMark->Active());
}

TEST_F(StoryTest, TheLogbooksDotStaysAsLongAsAMissionsRewardWaits) {
    constexpr int kPatrols = 190;
    HaveOnlyMission(kPatrols);
    // Mails and battle logs light the same dot, so both are cleared and the mission remains as its
    // only cause.
    server.Arrange([](Captain& captain) {
        captain.mails.clear();
        captain.logs.clear();
    });
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    Back();
    const Ref<Object> dot = game->uiMainSideBtn->btnLogBook->object->Get<UIButton>()->newMark;
    // Makes sure that the dot is dark while the mission is incomplete. Otherwise the check after
    // its completion would prove nothing.
    ASSERT_FALSE(dot->Active());

    server.Arrange([](Captain& captain) { captain.missions[0].complete = true; });
    AskForMissions();
    Arrive();
    AnnounceCompletedMission(true);
    game->CheckNewMark();  // as for a new entry of the menu
    EXPECT_TRUE(dot->Active());
    // Here the reward is collected on the home screen, without opening the logbook, and the dot
    // must go out all the same.
    Do({"sleep 3", "tap objReward", "wait ItemRwdEff"});
    Settle();
    EXPECT_FALSE(dot->Active());
}

TEST_F(StoryTest, ATabThatHasBeenReadGetsNoNewDotFromTheRestOfAMail) {
    server.Arrange([this](Captain& captain) {
        captain.logs.clear();
        captain.mails.clear();
        // Leaves room for 1 iron. Of the 1,000 in the mail 999 do not fit, which brings the notice
        // about the rest. The game's copy gets the same stock.
        captain.stocks.iron = game->PM()->GetMyCCParts()->max_iron_num - 1;
        www->nx_basic->iron_num = captain.stocks.iron;
        SendMail(captain, "A present", "For you").iron_num = 1'000;
    });
    server.Obey("do=attack");
    // Would light the dot of the battle tab. Opening that tab counts as reading it, so the dot
    // must be dark before the mail is collected.
    game->homeNotice->is_battle_log_notice = 1;
    game->OpenLogbook(UILogBook::eBattleLog);
    Settle();
    const Ref<Object> dot = game->uiLogBook->btnsRadioTap[UILogBook::eBattleLog]->newMark;
    ASSERT_FALSE(dot->Active());
    Do({"tap btnsRadioTap 3", "sleep 0.5", "tap btnCollect"});
    Settle();
    // Confirms that there was a rest at all; without one the dot would have had no reason to
    // return.
    EXPECT_TRUE(PublicFunc::instance()->GetNoticPopMsg());
    EXPECT_FALSE(dot->Active());
}

TEST_F(StoryTest, TheWheelLoadsTheRestOfTheLogbookOnce) {
    constexpr size_t kBattles = 15;
    server.Obey("do=attack");
    // One attack leaves one log, which is copied until there are 15, more than the first page
    // loads.
    server.Arrange([](Captain& captain) { captain.logs.resize(kBattles, captain.logs.front()); });
    game->OpenLogbook(UILogBook::eBattleLog);
    Settle();
    // A reference, so the size read at the end includes what the wheel has loaded.
    const List<Shared<BattleLog>>& loaded = game->uiLogBook->listBattleLog;
    ASSERT_LT(loaded.size(), kBattles);
    Http::DelayReplies(2);
    // Twenty turns with pauses of 0.1 take about as long as the delayed reply. Many of them fall
    // while the next page is on its way, and a second request for it would push the count past 15.
    for (int turn = 0; turn < 20; ++turn) Do({"wheel -5 300 300", "sleep 0.1"});
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(loaded.size(), kBattles);
}

TEST_F(StoryTest, AMailThatWasNotCollectedCanBeAlthoughTheListIsRefusedToo) {
    constexpr int kPresent = 777;
    server.Arrange([](Captain& captain) { SendMail(captain, "A present", "For you").uranium_num = kPresent; });
    game->OpenLogbook(UILogBook::eMailBox);
    Settle();
    const int64_t uranium = www->nx_basic->uranium_num;
    server.Refuse("do_get_mail.php", 92);
    // The list is refused as well, so the game cannot repair its copy of the mail by loading it
    // again. The mail must stay collectable by itself.
    server.Refuse("sc_mail_box.php", 92);
    Do({"tap btnCollect"});
    Settle();
    ClosePopups();
    EXPECT_EQ(www->nx_basic->uranium_num, uranium);

    server.Behave();
    Do({"tap btnCollect"});
    Settle();
    EXPECT_EQ(www->nx_basic->uranium_num, uranium + kPresent);
}

TEST_F(StoryTest, OfTwoMailsTheSecondTellsWhatFoundNoRoom) {
    // The first mail's 2,000 fit into the 3,000 and leave 1,000. Of the second mail's 2,000 the
    // other 1,000 find no room, so the notice belongs to the second.
    constexpr int kEach = 2'000, kRoom = 3'000;
    const int64_t food = PartsManager::instance()->GetMyCCParts()->max_food_num - kRoom;
    server.Arrange([food](Captain& captain) {
        for (const char* title : {"One", "Another"}) SendMail(captain, title, "For you").food_num = kEach;
        captain.stocks.food = food;
    });
    www->nx_basic->food_num = food;
    game->OpenLogbook(UILogBook::eMailBox);
    Settle();
    Do({"tap btnCollect", "sleep 1"});
    // Clears what the first mail brought up, so that the notice found below comes from the second.
    ClosePopups();
    Do({"tap btnCollect"});
    Settle(5);
    ASSERT_TRUE(PublicFunc::instance()->GetNoticPopMsg());
    EXPECT_EQ(PublicFunc::instance()->GetNoticPopMsg()->msg, "STRKEY#MAIL#REST");
    ExpectTheServersStocks();
}

TEST_F(StoryTest, AMissionThatEndsInTheLogbookIsPaidOnce) {
    constexpr int kEquipmentMission = 18;
    HaveOnlyMission(kEquipmentMission);
    Settle();
    const ModalPopScrollView& drawer = *game->modalPopScrollView;
    const auto isKnown = [&] {
        return std::ranges::count(drawer.listQuestModal, kEquipmentMission, &QuestModal::id_lut_black_box) > 0;
    };
    // The card must be in the drawer first, or its absence at the end would say nothing.
    ASSERT_TRUE(isKnown());

    server.Arrange([](Captain& captain) { captain.missions[0].complete = true; });
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    Do({"tap btnCollect"});
    Settle();
    Back();
    Back();
    ASSERT_TRUE(game->IsMain());
    // A card that stayed in either list would offer at home a mission that the logbook has already
    // paid.
    EXPECT_FALSE(isKnown());
    EXPECT_TRUE(drawer.listComQuestModal.empty());
}

TEST_F(StoryTest, AWeekOfAttendanceIsRewardedOnceTheServerAgrees) {
    game->OpenKiv();
    Settle();
    const UIKivPannel& kiv = *game->uiKiv;
    // A total of 9 is enough for the first reward of the list but not for the second.
    EXPECT_EQ(kiv.montlyAccTotal, 9);
    EXPECT_FALSE(kiv.arrListMonthlyAccRwd[1]->bAbleGet);

    server.Refuse("do_event_got_reward_acc.php", 96);
    Do({"tap btnIcon"});
    Settle();
    // Still open after the refusal, so the next tap on btnIcon can ask again.
    EXPECT_TRUE(kiv.arrListMonthlyAccRwd[0]->bAbleGet);
    Back();

    server.Behave();
    Do({"tap btnIcon"});
    Settle();
    EXPECT_FALSE(kiv.arrListMonthlyAccRwd[0]->bAbleGet);
}

TEST_F(StoryTest, ADayOfAMonthThatHasEndedGivesWayToTheFirst) {
    // Sets on the server how many gifts of the month she has taken and marks today's as still
    // open. The game learns of it with its next request for events.
    const auto tell = [this](int taken) {
        server.Arrange([taken](Captain& captain) {
            captain.attendedMonth = taken;
            captain.attendDay = 0;
        });
    };
    tell(4);
    // Makes the game ask for the events again. With 4 gifts taken it must offer the fifth.
    game->sendReqEvent = false;
    Settle(90);
    const auto& month = www->tempEventoutput->arr_event->attend_monthly;
    ASSERT_EQ(month->id_reward, 5);
    // The server starts over while the game still shows the fifth gift. The answer to btnReward
    // has to correct the game, which then offers the first.
    tell(0);
    // The panel may have opened by itself while the game settled.
    if (!game->IsOpen(game->uiKiv)) game->OpenKiv();
    Settle();
    Do({"tap btnReward"});
    Settle();
    Do({"tap btnNo"});
    Settle(90);
    // Read afresh through www, since a newer reply may have replaced the object that month refers
    // to.
    EXPECT_EQ(www->tempEventoutput->arr_event->attend_monthly->id_reward, 1);
}

TEST_F(StoryTest, MidnightBringsTheNextGiftToWhoeverIsStillThere) {
    Settle(90);
    ASSERT_FALSE(www->tempEventoutput->arr_event->attend_monthly->haveReward);
    const int mails = game->homeNotice->is_mail_notice;
    // A gift for staying that she has earned but not taken. When the day changes it must arrive as
    // a mail, which raises the mail notice.
    server.Arrange([](Captain& captain) { captain.stayReached = {1}; });
    // 86,400 seconds are one day.
    Pass(86'400);
    Settle(90);
    EXPECT_GT(game->homeNotice->is_mail_notice, mails) << "the gift that she has left lying";
    EXPECT_TRUE(www->tempEventoutput->arr_event->attend_monthly->haveReward);
    // Reports exactly the time that the first stay gift asks for, so it is the lower bound that
    // counts as reached.
    server.Arrange([this](Captain& captain) { captain.stay = www->dicLUTStay.begin()->second->stay_time; });
    www->ReqStay();
    Settle(90);
    EXPECT_FALSE(www->tempEventoutput->arr_event->stay->ids_get_reward.empty());
    EXPECT_FALSE(game->IsOpen(game->uiKiv)) << "nothing opens by itself in the middle of the game";
}

TEST_F(StoryTest, AnotherDayOfTheServerBringsItsGiftWhateverTheDeviceSays) {
    const auto report = [this](int stay) {
        server.Arrange([stay](Captain& captain) { captain.stay = stay; });
        www->ReqStay();
        Settle(90);
    };
    report(200);
    server.Arrange([](Captain& captain) { captain.attendDay = 0; });
    // The stay has grown from 200 to 250, so this is the same day. The gift that has just become
    // due on the server must not show yet.
    report(250);
    ASSERT_FALSE(www->tempEventoutput->arr_event->attend_monthly->haveReward);
    // The stay has dropped from 250 to 0, which only a new day of the server explains. The game
    // must now fetch the events, though the device's clock was not moved.
    report(0);
    EXPECT_TRUE(www->tempEventoutput->arr_event->attend_monthly->haveReward);
}

TEST_F(StoryTest, TheMonthsGiftWaitsUntilSheHasClosedWhatSheAskedFor) {
    server.Arrange([](Captain& captain) { captain.attendedMonth = captain.attendDay = 0; });
    www->ReqEvent([this](ReqEventOutput& events) { game->uiKiv->ReceivedEvent(UIKivPannel::eMontly, events); });
    Arrive();
    // Keeps the opening of the interceptor waiting for its answer while the routine looks for a
    // moment to show the gifts.
    Http::DelayReplies(1);
    game->OpenInterceptor(false);
    game->StartRoutine(&GameManager::CoCheckMonthRwd);
    Do({"sleep 3"});
    Http::DelayReplies(0);
    ASSERT_FALSE(game->IsOpen(game->uiKiv)) << "it would lie behind";
    // Closing what she asked for gives the routine its moment, so the panel comes without another
    // request.
    Back();
    EXPECT_TRUE(game->IsOnTop(game->uiKiv));
}

TEST_F(StoryTest, KivsChannelHoldsThePanelUntilAllIsSaid) {
    game->OpenKiv();
    Settle();
    bool ended = false;
    game->uiKiv->StartDialog(141, [&] { ended = true; });
    // During the talk the back key must not close the panel, or the callback that ends the talk
    // would be left without it.
    Back();
    EXPECT_TRUE(game->IsOnTop(game->uiKiv));
    for (int most = 20; most > 0 && !ended; --most) Settle();
    EXPECT_TRUE(ended);
    EXPECT_FALSE(game->uiKiv->objKivDialog->Active()) << "her gifts follow the talk";
    // Opened from the button the talk can be left at once: a single press of back leads home.
    Do({"tap btnChannel"});
    Back();
    EXPECT_TRUE(game->IsMain());
    game->OpenKiv();
    EXPECT_FALSE(game->uiKiv->objKivDialog->Active()) << "and come first next time";
}

TEST_F(StoryTest, TwoTalksThatAreDueTogetherPlayOneAfterTheOther) {
    constexpr int kAfterZeta = 34, kAfterBob = 59;
    // Pairs of the event's own id and its row in the table. Both are due, and the talks must come
    // in this order.
    server.Arrange([](Captain& captain) { captain.events = {{9001, kAfterZeta}, {9002, kAfterBob}}; });
    www->ReqHomeOne([](ReqHomeOneOutput& home) { EventManager::instance()->MainCheckWithData(home.arrEvent, false); });
    Settle();
    for (const int pack : {405, 411}) {
        EventManager::instance()->CompleteCheck();
        EXPECT_EQ(popups->dialogPopup->id_dialog_pack, pack);
        // It takes two presses to be rid of a talk. The next CompleteCheck must then bring the
        // other one and not the same again.
        Back();
        Back();
    }
    EXPECT_EQ(popups->IsShowPop(), 0);
    // An event still marked as running would keep its talk from counting as done.
    for (const int row : {kAfterZeta, kAfterBob}) EXPECT_FALSE(EventManager::instance()->IsEventIngCheck(row));
}

TEST_F(StoryTest, ASceneThatIsDueDuringANewLoginWaitsForTheHomeScreen) {
    constexpr int kTalk = 34, kScene = 86;
    server.Arrange([](Captain& captain) { captain.events = {{9001, kTalk}, {9002, kScene}}; });
    www->ReLogin();
    // From here the answer arrives with no home screen to play the scene on.
    WaitFor("the home screen to go", [] { return !GameManager::IsCreate(); });
    bool heard = false;
    www->DoEventComplete(9001, [&heard](DoEventCompleteOutput& reply) {
        EventManager::instance()->EventCompleteEnd(reply);
        heard = true;
    });
    WaitFor("the answer", [&heard] { return heard; });
    // Completing the talk makes the scene due. Starting it now would create its manager without a
    // screen, so it must not exist yet.
    EXPECT_FALSE(ClientEventManager::IsCreate());
}

TEST_F(StoryTest, PagesOfMissionsFitTogetherAlsoAfterAReward) {
    int all = 0;
    server.Arrange([&](Captain& captain) {
        // Twelve more missions, 151 to 162, make the list longer than the page of 10 that is
        // loaded first.
        for (int row = 151; row <= 162; ++row) AddMission(captain, row);
        // Taken before the reward is collected, and expected again at the end.
        all = captain.missions.Count();
    });
    game->OpenLogbook(UILogBook::eBlackBox);
    Settle();
    Do({"tap btnCollect"});
    Settle();
    Back();
    const UILogBook& book = *game->uiLogBook;
    EXPECT_EQ(book.listBlackBox.Count(), 10);
    for (int pull = 0; pull < 3; ++pull) Do({"drag 300 100 300 520 0.4"});
    Settle(90);
    // Paging by position can repeat or skip a row once the list has changed. As many different ids
    // as entries, and as many as the server had, rule out both.
    std::set<int> different;
    for (const Shared<BlackBox>& mission : book.listBlackBox) different.insert(mission->id_black_box);
    EXPECT_EQ(book.listBlackBox.Count(), all);
    EXPECT_EQ(std::ssize(different), all);
}

TEST_F(StoryTest, ProgressMadeBetweenTwoReportsCountsUnlessItIsRefused) {
    constexpr int kRaiseWeaponsGoal = 177;
    HaveOnlyMission(www->dicLUTBlackBoxGoal.At(kRaiseWeaponsGoal)->id_lut_black_box);
    BlackBoxManager& missions = *BlackBoxManager::instance();
    const auto raise = [&missions] { missions.PartsUpgrade(ATK_vulcan, 2); };
    const auto reports = [this] { return server.Calls("do_black_box_check.php"); };
    const int before = reports();
    // The second raise happens while the first report is unanswered. It must wait for its turn and
    // not get lost.
    raise();
    raise();
    // The second one leaves when the first has been answered.
    WaitFor("two reports", [&] { return reports() >= before + 2; });
    raise();
    Settle();
    EXPECT_EQ(missions.GetBlackBoxHaveValue(kRaiseWeaponsGoal), 3);

    server.Refuse("do_black_box_check.php", 94);
    raise();
    raise();
    Settle();
    // The two refused raises are taken back: 3 remain, not 5.
    EXPECT_EQ(missions.GetBlackBoxHaveValue(kRaiseWeaponsGoal), 3);
}

TEST_F(StoryTest, AnOlderReplyThatComesLateTakesNoProgressBack) {
    constexpr int kRaiseWeaponsGoal = 177;
    HaveOnlyMission(www->dicLUTBlackBoxGoal.At(kRaiseWeaponsGoal)->id_lut_black_box);
    BlackBoxManager& missions = *BlackBoxManager::instance();
    const int before = server.Calls("sc_home.php");
    Http::DelayReplies(1);
    AskForMissions();
    // The server must have read the question before the raises, so that its delayed reply carries
    // the old value.
    WaitFor("the question", [&] { return server.Calls("sc_home.php") > before; });
    // The reports that follow are answered without delay and overtake the older reply. When that
    // one lands, the two raises must still count.
    Http::DelayReplies(0);
    missions.PartsUpgrade(ATK_vulcan, 2);
    Settle();
    missions.PartsUpgrade(ATK_vulcan, 2);
    Settle();
    EXPECT_EQ(missions.GetBlackBoxHaveValue(kRaiseWeaponsGoal), 2);
}

TEST_F(StoryTest, AListThatIsRefusedLeavesNoSpinner) {
    server.Refuse("sc_mail_box.php", 92);
    game->OpenLogbook(UILogBook::eMailBox);
    Settle();
    // The list ends its loading on a refusal too, not just when mails arrive.
    EXPECT_FALSE(game->uiLogBook->uiLoading->Active());
}

TEST_F(StoryTest, AnAttackRingsTheAlarmOnceAndTakesOneComment) {
    // One attack, then two, then none: the last round shows that attacks already announced do not
    // ring again.
    for (const int attacks : {1, 2, 0}) {
        int lost = 0;
        // Read before and after the attacks, so lost becomes the medals they cost; with 100 before
        // and 90 after it is 10, and the screen shows -10.
        server.Arrange([&lost](const Captain& captain) { lost = captain.medals; });
        for (int i = 0; i < attacks; ++i) server.Obey("do=attack");
        server.Arrange([&lost](const Captain& captain) { lost -= captain.medals; });
        // Leaving the home screen and returning makes the game look for new attacks.
        game->OpenLogbook(UILogBook::eMailBox);
        Settle();
        Back();
        ASSERT_EQ(PopupManager::IsOpenPop(popups->attakedAlarmPopup), attacks > 0);
        if (attacks == 0) break;
        EXPECT_GT(lost, 0);
        Do({"see " +
                Format(Localized("STRKEY#ALARMATTACKED#CONTENTS"), Localized("STRKEY#ALARMATTACKED#SHIP"), attacks),
            Concat("see ", -lost)});
        Back();
    }

    game->OpenLogbook(UILogBook::eBattleLog);
    Settle();
    server.Refuse("do_battle_comment.php", 93);
    // The tag is typed on purpose: the server must receive the words exactly as written.
    Do({"tap inputTxt", "type <b>Soon", "tap btnSend"});
    Settle();
    Back();
    server.Behave();
    Do({"tap btnSend"});  // The words are still in the field.
    Settle();
    // The button goes once the comment is accepted, so a battle takes no second one.
    Do({"gone btnSend 0"});
    server.Arrange([](Captain& captain) { EXPECT_EQ(captain.logs.back().user_2_comment, "<b>Soon"); });
}

TEST_F(StoryTest, AnAdvertDoublesTheDaysGiftOnBothSides) {
    server.Arrange([](Captain& captain) { captain.attendedMonth = captain.attendDay = 0; });
    // The reply needs no handling here, because the game keeps it in tempEventoutput, where the
    // panel finds it.
    www->ReqEvent([](ReqEventOutput&) {});
    Settle();
    game->OpenKiv();
    Settle();
    // The first day's food twice, on top of what she has now. It is worked out before the gift
    // changes the stocks.
    const int64_t doubled = www->nx_basic->food_num + 2 * www->dicLUTAttendMonthly.At(1)->rwd_food_num;
    // A skipped advert must not ask for the gift, so the two rounds together lead to a single
    // request.
    for (const std::string end : {"skipped", "finished"}) {
        Do({"advert " + end, "tap btnReward", "tap ShowAdPopSelect//btnOk", "sleep 8"});
        Settle();
    }
    EXPECT_EQ(server.Calls("do_event_got_reward.php"), 1);
    EXPECT_EQ(www->nx_basic->food_num, doubled);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(captain.stocks.food, doubled); });
}

TEST_F(StoryTest, AnAdvertDoublesOneGiftThoughTheAnswerGetsLost) {
    const auto offerGift = [this] {
        server.Arrange([](Captain& captain) { captain.attendDay = 0; });
        www->ReqEvent([](ReqEventOutput&) {});
        Settle();
        game->OpenKiv();
        Settle();
    };
    server.Arrange([](Captain& captain) { captain.attendedMonth = 0; });
    offerGift();
    const int64_t doubled = www->nx_basic->food_num + 2 * www->dicLUTAttendMonthly.At(1)->rwd_food_num;
    // The request goes without a reply, and the game has to ask again. However often it does, the
    // gift must be added once on both sides.
    server.AnswerNothing("do_event_got_reward.php");
    Do({"advert finished", "tap btnReward", "tap ShowAdPopSelect//btnOk", "sleep 6"});
    server.Behave();
    Do({"sleep 5"});
    Settle();
    EXPECT_EQ(www->nx_basic->food_num, doubled);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(captain.stocks.food, doubled); });

    Back();
    Back();
    offerGift();
    const int calls = server.Calls("do_event_got_reward.php");
    // More than one call proves that the request was repeated.
    EXPECT_GT(calls, 1);
    // The advert seen before has been used up by the first gift. This one is skipped, so nothing
    // may be requested on the strength of the old one.
    Do({"advert skipped", "tap btnReward", "tap ShowAdPopSelect//btnOk", "sleep 8"});
    EXPECT_EQ(server.Calls("do_event_got_reward.php"), calls);
}

TEST_F(StoryTest, AnAdvertThatBroughtNothingDoublesTheNextGiftWhichComesByMailWhenTheStoresAreFull) {
    const int64_t full = PartsManager::instance()->GetMyCCParts()->max_food_num;
    server.Arrange([full](Captain& captain) {
        captain.attendedMonth = captain.attendDay = 0;
        // Full on both sides, so none of the gift's food fits and it has to travel by mail.
        captain.stocks.food = full;
        captain.mails.clear();
    });
    www->nx_basic->food_num = full;
    www->ReqEvent([](ReqEventOutput&) {});
    Settle();
    game->OpenKiv();
    Settle();
    server.Refuse("do_event_got_reward.php", 49);
    // The advert is watched to its end, but the gift is refused. The advert must stay to her
    // credit.
    Do({"advert finished", "tap btnReward", "tap ShowAdPopSelect//btnOk", "sleep 8", "tap okBtn"});
    server.Behave();
    // This advert is skipped, yet the gift is requested and doubled, thanks to the one she watched
    // before.
    Do({"advert skipped", "tap btnReward", "tap ShowAdPopSelect//btnOk", "sleep 1", "see STRKEY#MAIL#REST"});
    Settle();
    EXPECT_FALSE(popups->IsOpenPop(popups->itemRwdEffect)) << "an empty one";
    ExpectTheServersStocks();
    server.Arrange([this](Captain& captain) {
        // Stops the lambda before the first mail is read, in case there is none.
        ASSERT_EQ(captain.mails.size(), 1u);
        EXPECT_EQ(captain.mails[0].food_num, 2 * www->dicLUTAttendMonthly.At(1)->rwd_food_num);
        EXPECT_EQ(captain.attendedMonth, 1);
    });
}

TEST_F(StoryTest, ReportsThatWaitedAreNotSentForTheNextPlayer) {
    constexpr int kCraftMission = 11, kCraftGoal = 23;
    HaveOnlyMission(kCraftMission);
    BlackBoxManager& missions = *BlackBoxManager::instance();
    const int before = server.Calls("do_black_box_check.php");
    Http::DelayReplies(0.5f);
    // The first report leaves at once, and the other two wait for its answer.
    for (const int craft : {1, 2, 3}) missions.CheckConstructItct(craft, 0, 0);
    // Stands for another player's login. The waiting reports belong to the one before and must be
    // dropped, so the calls rise by one and not by three.
    ++www->id_user;
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(server.Calls("do_black_box_check.php"), before + 1);

    AskForMissions();
    Arrive();
    missions.CheckConstructItct(1, 0, 0);  // Nor do the other's craft count.
    EXPECT_EQ(missions.GetBlackBoxHaveValue(kCraftGoal), 1);
}

// With the managers that outlive a screen.
TEST_F(PlayerTest, ANewLoginLosesNoReportOfAMission) {
    constexpr int kRaiseWeaponsGoal = 177;
    JoinAsGuest();
    const int mission = WWWServer::instance()->dicLUTBlackBoxGoal.At(kRaiseWeaponsGoal)->id_lut_black_box;
    server.Arrange([mission](Captain& captain) {
        captain.missions.clear();
        AddMission(captain, mission);
    });
    // PlayerTest has no helper for this, so the missions are fetched by hand.
    WWWServer::instance()->ReqHomeOne(
        [](ReqHomeOneOutput& home) { BlackBoxManager::instance()->SetBlackBox(home.arrBlackBox); });
    Do({"sleep 1"});
    Http::DelayReplies(1);
    for (int part = 0; part < 3; ++part) BlackBoxManager::instance()->PartsUpgrade(ATK_vulcan, 2);
    // Lets the first report leave. The login then falls between its sending and its answer, with
    // two more still waiting.
    App::Frame();
    WWWServer::instance()->ReLogin();
    Http::DelayReplies(0);
    Do({"wait ReLoginScene", "wait GameScene 20", "sleep 3"});
    // The player is the same after the login, so the waiting reports must be sent after all. Both
    // the game and the server have to arrive at 3.
    EXPECT_EQ(BlackBoxManager::instance()->GetBlackBoxHaveValue(kRaiseWeaponsGoal), 3);
    server.Arrange([mission](Captain& captain) {
        EXPECT_EQ(std::ranges::find(captain.missions, mission, &Mission::row)->goals[0].value, 3);
    });
}

TEST_F(GameTest, AReportThatHearsLateOfALoginIsSentAtOnce) {
    constexpr int kRaiseWeaponsGoal = 177;
    const auto takeMissions = [](ReqHomeOneOutput& home) {
        BlackBoxManager::instance()->SetBlackBox(home.arrBlackBox);
    };
    Play();
    server.Arrange([=, this](Captain& captain) {
        captain.missions.clear();
        AddMission(captain, www->dicLUTBlackBoxGoal.At(kRaiseWeaponsGoal)->id_lut_black_box);
    });
    www->ReqHomeOne(takeMissions);
    Arrive();
    www->cur_server = "http://127.0.0.1:1/nx/";  // Nobody listens there, so the report pauses before its next try.
    BlackBoxManager::instance()->PartsUpgrade(ATK_vulcan, 2);
    Arrive();
    www->cur_server = server.Address();
    Play();
    www->ReqHomeOne(takeMissions);
    Arrive();
    // A login ends the pause of the report, so it has to leave within these 60 frames and not when
    // its next try would have been due.
    for (int frame = 0; frame < 60; ++frame) App::Frame();
    Arrive();
    server.Arrange([](Captain& captain) { EXPECT_EQ(captain.missions[0].goals[0].value, 1); });
}
