// What the player owns while she looks: between two answers the game counts by itself, and must come to what its server
// keeps.
#include <sys/syscall.h>
#include <unistd.h>

#include <chrono>

#include "base/construction/Repairs.h"
#include "base/craft/UIInterceptorPanel.h"
#include "battle/parts/PartsController.h"
#include "core/player/PublicFunc.h"
#include "engine/services/Notifications.h"
#include "missions/BlackBoxManager.h"
#include "popups/PopupManager.h"
#include "popups/drawer/Modalpop.h"
#include "resources/ResManager.h"
#include "server/rules/Items.h"
#include "server/rules/Story.h"
#include "shared/replies/PartReplies.h"
#include "ship/PartsManager.h"
#include "ship/ShipData.h"
#include "ship/UITouchPop.h"
#include "tests/support/Home.h"

static int64_t turned = 0;  // how far somebody has set the device's clock ahead

// Defining this function in the test program puts it in front of the C library's, so system_clock
// reads the shifted time as well. It asks the kernel directly because a call to clock_gettime here
// would call itself. CLOCK_REALTIME alone is moved; the monotonic clock runs on unchanged, as it
// does when somebody sets a device's clock.
extern "C" int clock_gettime(clockid_t clock, timespec* time) noexcept {
    const long failed = syscall(SYS_clock_gettime, clock, time);
    if (clock == CLOCK_REALTIME) time->tv_sec += turned;
    return static_cast<int>(failed);
}

namespace {

constexpr int kGarden = 101, kSmelter = 102;

class OwnershipTest : public HomeTest {
protected:
    // The shift is a global and outlives the fixture. Taking it back here works even when an
    // ASSERT leaves the test early, so the next test starts with the true time.
    ~OwnershipTest() override { turned = 0; }

    // The first part of this kind on the ship. The result of the search is dereferenced at once,
    // so ask only for kinds the ship has.
    Ref<PartsController> Part(int kind) {
        const auto& parts = ships.myShip->listParts;
        return *std::ranges::find(parts, kind, [](const auto& part) { return part->kind_parts; });
    }
    // Missions changed through Arrange() are known to the server alone. This fetches them anew and
    // hands them to BlackBoxManager before the list is built.
    void ShowMissions() {
        www->ReqHomeOne([this](ReqHomeOneOutput& reply) {
            BlackBoxManager::instance()->SetBlackBox(reply.arrBlackBox);
            game->modalPopScrollView->SetModalPopScrollViewQuestOnly();
        });
        Settle(2);
    }
    // Counted wholly on the server's side, from its own now and its own harvest time, so that it
    // can be held against the game's GetPdTime(). It stays 0 if the server knows no part with that
    // id.
    int64_t SecondsSinceHarvest(int kind) {
        int64_t seconds = 0;
        server.Arrange([&](Captain& captain) {
            for (const OwnPart& part : captain.parts)
                if (part.id == Part(kind)->dataParts->id_parts) seconds = captain.now - part.harvested;
        });
        return seconds;
    }
    PartsManager& ships = *PartsManager::instance();
};

TEST_F(OwnershipTest, AHarvestBringsWhatTheServerStores) {
    const int64_t limit = ships.GetMyCCParts()->max_food_num;
    // Both sides get the same stock, with room for just 50 more, so that the two harvests together
    // must go over the limit.
    www->nx_basic->food_num = limit - 50;
    server.Arrange([&](Captain& captain) { captain.stocks.food = limit - 50; });
    Pass(Part(kSmelter)->generalLutParts->pd_sec / 2);
    server.Pass(7);  // the way there took long
    Part(kGarden)->Harvest(true);
    Part(kSmelter)->Harvest(true);
    // Looked at before Arrive(), so this is the sum the game has counted by itself. The comparison
    // after it shows that the answers bring it to the server's sum.
    EXPECT_GT(www->nx_basic->food_num, limit) << "nothing is thrown away";
    Arrive();
    ExpectTheServersStocks();

    // Now the store is full. A tap shows the menu, which asks her.
    const int harvests = server.Calls("do_get_pd.php");
    Pass(Part(kGarden)->generalLutParts->pd_sec);
    ships.CheckHarvest();
    Part(kGarden)->uiTouchPop->OnTouch();
    EXPECT_EQ(game->selectParts, Part(kGarden));
    Part(kGarden)->Harvest(true);
    Do({"see STRKEY#RESPRODUCTIONFULL", "back"});
    Arrive();
    // The count is unchanged, so neither the tap nor the harvest she backed out of has sent a
    // request.
    EXPECT_EQ(server.Calls("do_get_pd.php"), harvests);

    // One is refused while the other is on its way.
    Pass(Part(kSmelter)->generalLutParts->pd_sec / 2);
    // Only the server learns that the smelter is busy. The game still believes it can be
    // harvested, sends the request and has to take its own count back.
    server.Arrange([&](Captain& captain) {
        for (OwnPart& part : captain.parts) part.working |= part.id == Part(kSmelter)->dataParts->id_parts;
    });
    // With room in the store again, the harvests go out without the question about a full store.
    www->nx_basic->food_num = limit / 2;
    server.Arrange([&](Captain& captain) { captain.stocks.food = limit / 2; });
    Part(kGarden)->Harvest(true);
    Part(kSmelter)->Harvest(true);
    Arrive();
    ExpectTheServersStocks();
    EXPECT_GT(www->nx_basic->food_num, limit / 2);
}

TEST_F(OwnershipTest, WhatIsPaidAfterAHarvestStaysPaidWhenThatIsAnswered) {
    server.Obey("do=damage count=3 durability=40");
    game->FetchRepairs();
    Settle();
    // The harvest and the repair overlap in each round; what differs is which request, if any, the
    // server turns down.
    for (const char* refused : {"", "do_get_pd.php", "do_parts_repair.php"}) {
        SCOPED_TRACE(refused);
        Pass(Part(kGarden)->generalLutParts->pd_sec / 2);
        if (*refused) server.Refuse(refused, 31, 13);
        // Replies are held back for a second, so the repair is ordered and paid while the harvest
        // is still unanswered.
        Http::DelayReplies(1);
        Part(kGarden)->Harvest(true);
        // Held by its own reference, since the order may take it off the list and its price is
        // needed below.
        const Shared<BrokenParts> damage = ships.listBroken.front();
        ASSERT_TRUE(Repairs::Order(damage->id_parts));
        const int64_t left = www->nx_basic->food_num;
        Do({"sleep 1.5"});
        // The price is already gone from left. If the harvest's answer simply replaced the stock,
        // the price would come back: at a price of 200, food would rise to about left + 200. The
        // bound of left + 100 catches that, yet allows a small difference in the harvest itself.
        EXPECT_LT(www->nx_basic->food_num, left + damage->need_food / 2);
        Http::DelayReplies(0);
        Do({"sleep 2"});
        ClosePopups();
        ExpectTheServersStocks();
        server.Behave();
    }
}

TEST_F(OwnershipTest, AnUpgradeHarvestsAlsoIntoStoresThatStayFull) {
    const int64_t full = 2 * ships.GetMyCCParts()->max_food_num;  // after another harvest
    server.Arrange([&](Captain& captain) {
        for (OwnPart& part : captain.parts) part.working = false;
        OwnPart& garden = *std::ranges::find(captain.parts, kGarden, &OwnPart::kind);
        garden.level = 5;
        // A harvest time this far back means a full yield is waiting, which is why pd_num is
        // expected below.
        garden.harvested = 0;
        captain.stocks = {full, full, 10'000, 10'000};
    });
    www->ReLogin();
    Do({"wait ReLoginScene", "wait GameScene 20"});
    Settle();
    const Ref<PartsController> garden = Part(kGarden);
    // Read before the upgrade changes the part. The price stands in the row of the level to be
    // reached, 6, as the garden is at 5.
    const int made = garden->generalLutParts->pd_num, price = www->GetGeneralParts(kGarden, 6)->upgrade_food;
    GameManager::instance()->OnUpgradeParts(garden, EErrorMessage::none, {});
    Arrive();
    // With a limit of 1,000, a price of 300 and a yield of 100, this is 2,000 - 300 + 100 = 1,800.
    // That is still above the limit, and the yield must be added all the same.
    EXPECT_EQ(www->nx_basic->food_num, full - price + made);
    ExpectTheServersStocks();
    EXPECT_LT(garden->dataParts->GetPdTime(), 60);
}

TEST_F(OwnershipTest, WhoeverTurnsTheDevicesClockGainsAndLosesNothing) {
    Part(kGarden)->Harvest(true);
    Arrive();
    for (const int hours : {5, -5}) {
        turned = hours * 3600;
        using namespace std::chrono;
        // Makes sure that the shift really reaches system_clock. Without it the checks below would
        // pass even if nothing had been turned.
        ASSERT_GT(std::abs(duration<double>(system_clock::now().time_since_epoch()).count() - SteadyTime()), 3600);
        // Five hours are 18,000 seconds, so a count that followed the device's clock would miss 60
        // by far. The absolute value catches the turn backwards too, which would give a negative
        // time.
        EXPECT_LT(std::abs(Part(kGarden)->dataParts->GetPdTime()), 60) << hours;
        EXPECT_LT(std::abs(SecondsSinceHarvest(kGarden)), 60) << hours;
    }
}

TEST_F(OwnershipTest, ANewLoginSoonKnowsTheTimeOnBoard) {
    Settle(60 * 30);
    // The capture keeps the present send_time, and the wait ends as soon as it changes. The login
    // then comes right after a report.
    WaitFor("the next report", [this, report = www->send_time] { return www->send_time != report; });
    www->ReLogin();
    Do({"wait ReLoginScene", "wait GameScene 20"});
    Settle(15 * 30);
    EXPECT_GT(www->stay_time, 60);
}

TEST_F(OwnershipTest, TheViewOfOneShipIsNotTakenForAnothers) {
    PublicVar::mainCameraSize = 30;
    Play();
    EXPECT_EQ(PublicVar::mainCameraSize, 30);
    // With this flag the next Play() begins with another account, while the one above came back to
    // the same ship.
    www->bNewGuestAcctount = true;
    Play();
    EXPECT_EQ(PublicVar::mainCameraSize, 0);
}

TEST_F(OwnershipTest, NobodyIsRemindedOfAnothersWork) {
    const auto& phone = dynamic_cast<DeskNotifications&>(Notifications::Get());
    PublicFunc::instance()->SetNotificationPartsRepair(600);
    Play();
    EXPECT_EQ(phone.scheduled.size(), 1u);
    www->bNewGuestAcctount = true;
    Play();
    EXPECT_TRUE(phone.scheduled.empty());
}

// The order waits behind another request, and the server begins it ten minutes later than the screen.
TEST_F(OwnershipTest, CraftOrderedBeforeAPauseIsNotReadyBeforeTheServerSaysSo) {
    server.Arrange([](Captain& captain) { captain.orders.clear(), captain.craft1 = captain.craft2 = 0; });
    game->OpenInterceptor(false);
    Settle();
    // The game's own list is emptied like the server's, so the order below is the only one on
    // either side.
    ships.SetPdItct({}, {});
    const int before = ships.strgItct->itct_num_401;
    Http::DelayReplies(1);
    www->DoPartsRedesignSesCheck();
    // This frame lets the first request start, so that the craft order has to queue behind it.
    App::Frame();
    game->uiInterceptor->RealConstructItct(0, ships.GetMyItctStudyParts(1), www->GetLUTItct(1, 1));
    Pass(600);
    Http::DelayReplies(0);
    ships.CheckProductItct();
    Settle();
    ASSERT_EQ(ships.GetListPdItct().Count(), 1);
    // Ten minutes have passed on the screen, but the server has only just begun. Nothing may be
    // added to the stock yet.
    EXPECT_EQ(ships.strgItct->itct_num_401, before);
    server.Arrange([this](Captain& captain) {
        EXPECT_NEAR(static_cast<double>(ships.GetListPdItct()[0]->GetConstructRemainTime()),
                    static_cast<double>(captain.orders.at(0).end - captain.now), 2);
    });
}

TEST_F(OwnershipTest, AMissionsRewardIsGivenOnce) {
    constexpr int kFirstMonster = 5;
    server.Arrange([](Captain& captain) {
        AddMission(captain, kFirstMonster);
        for (Mission& mission : captain.missions) mission.complete = true, mission.rewarded = false;
    });
    ShowMissions();
    const auto bottles = [] { return PublicFunc::instance()->GetHaveItem(kBottleCap)->item_num; };
    const int before = bottles();
    // A reference to the live list: it shrinks with each reward taken, so the next one is again at
    // index 0.
    const auto& rewards = game->modalPopScrollView->listComQuestModal;
    const int promised = rewards.Count();
    ASSERT_GT(promised, 2);
    for (int taken = 0; taken < promised; ++taken) {
        ASSERT_EQ(rewards.Count(), promised - taken);
        rewards[0]->modalpop->btnClick->Click();
        EXPECT_TRUE(PopupManager::HoldsScreen()) << "a second tap would take it again";
        Settle();
        ClosePopups();
    }
    EXPECT_TRUE(rewards.empty());
    ExpectTheServersStocks();
    EXPECT_GT(bottles(), before);
    server.Arrange([&](Captain& captain) { EXPECT_EQ(CountOf(captain, kBottleCap), bottles()); });
}

TEST_F(OwnershipTest, OfTwoRewardsThatAreTakenTogetherTheSecondTellsWhatFoundNoRoom) {
    constexpr int kBuildWeapons = 28, kBeatZeta = 4;  // 2,000 food each
    // There is room for 3,000. The first reward of 2,000 fits and leaves 1,000, so the second has
    // 1,000 too much.
    const int64_t food = ships.GetMyCCParts()->max_food_num - 3'000;
    server.Arrange([food](Captain& captain) {
        captain.missions.clear();
        for (const int row : {kBuildWeapons, kBeatZeta}) AddMission(captain, row);
        for (Mission& mission : captain.missions) mission.complete = true;
        captain.stocks.food = food;
    });
    www->nx_basic->food_num = food;
    ShowMissions();
    // A copy, unlike in the test above, because taking a reward changes the list while the loop
    // walks over it.
    const auto rewards = game->modalPopScrollView->listComQuestModal;
    ASSERT_EQ(rewards.size(), 2u);
    // No Settle() between the clicks: the second reward is taken before the first has been
    // answered.
    for (const auto& reward : rewards) reward->modalpop->btnClick->Click();
    Settle(5);
    ASSERT_TRUE(PublicFunc::instance()->GetNoticPopMsg());
    EXPECT_EQ(PublicFunc::instance()->GetNoticPopMsg()->msg, "STRKEY#MAIL#REST");
    ExpectTheServersStocks();
}

TEST_F(OwnershipTest, WhatWasBuiltStandsAtItsNewLevelOnceTheServerAgrees) {
    // Gives an empty Ref once no part is being built or upgraded, which is how the end of the work
    // is seen below.
    const auto worked = [this] {
        const auto& parts = ships.myShip->listParts;
        const auto found =
            std::ranges::find_if(parts, [](const auto& part) { return part->dataParts->IsBuildAndUpgrade(); });
        return found == parts.end() ? Ref<PartsController>() : *found;
    };
    // The id is kept because worked() no longer finds the part when it is done.
    const int id = worked()->dataParts->id_parts, level = worked()->dataParts->level;
    const size_t count = ships.myShip->listParts.size();
    const auto tap = [&] {
        ships.CheckBuildingAndUpdade();
        Frames(1);
        worked()->uiTouchPop->btnTouch->Click();
        Settle();
    };
    tap();  // too early
    EXPECT_EQ(server.Calls("do_parts_upgrade_complete.php"), 0);
    Pass(134);
    server.Refuse("do_parts_upgrade_complete.php", 14, 15);
    tap();
    // After a refusal the part must still count as being worked on, at its old level; otherwise
    // worked() would be empty here and the next tap impossible.
    EXPECT_EQ(worked()->dataParts->level, level);
    Back();

    server.Behave();
    tap();
    EXPECT_FALSE(worked());
    const Ref<PartsController> part = ships.GetPartsController(id, *ships.myShip);
    EXPECT_EQ(part->generalLutParts->level, level + 1);
    EXPECT_FALSE(part->constructToolParent);
    EXPECT_EQ(ships.myShip->listParts.size(), count);
    EXPECT_NE(popups->IsShowPop(), 0);
    server.Arrange(
        [&](Captain& captain) { EXPECT_EQ(std::ranges::find(captain.parts, id, &OwnPart::id)->level, level + 1); });
}

TEST_F(OwnershipTest, QueuesGoOnWhileNobodyLooks) {
    server.Arrange([](Captain& captain) {
        captain.craft1 = captain.craft2 = 0;
        for (size_t i = 0; i < 9; ++i) captain.parts[i].durability = 40;
    });
    www->DoPartsRepairAll(false,
                          [this](DoPartsRepairOutput& reply) { game->ReceivedSptRepair(reply.arr_broken_parts); });
    for (int i = 0; i < 6; ++i) {
        www->DoItctConstruct(false, 1 + i % 2, i + 1, i, {});
        Arrive();
    }
    game->ShowPdItct();
    Settle();
    ASSERT_GT(ships.listRepairQueue.size(), 2u);
    ASSERT_GT(ships.GetListPdItct().size(), 4u);

    // What still runs, and for how long.
    const auto here = [this] {
        std::map<int, int64_t> left;
        for (const auto& repair : ships.listRepair) left[repair->id_parts] = repair->GetRepairRemainTime();
        for (const auto& order : ships.GetListPdItct())
            if (order->pd_index > 0) left[-order->pd_index] = order->GetConstructRemainTime();
        return left;
    };
    const auto there = [this] {
        std::map<int, int64_t> left;
        server.Answer("sc_parts_repair.php", Concat(R"({"skey":")", www->skey, "\"}"));  // settles what has ended
        server.Arrange([&](Captain& captain) {
            for (const OwnPart& part : captain.parts)
                if (part.repairEnd > 0) left[part.id] = part.repairEnd - captain.now;
            for (const CraftOrder& order : captain.orders)
                if (order.line > 0) left[-order.line] = order.end - captain.now;
        });
        return left;
    };
    for (int round = 0; round < 3; ++round) {
        Pass(180);
        ships.CheckRepair();
        ships.CheckProductItct();
        // Here game is the map of what the screen believes and hides the fixture's member of that
        // name. Equal sizes, together with each of the server's keys being found, mean that both
        // sides run exactly the same work.
        const auto game = here(), kept = there();
        EXPECT_FALSE(kept.empty()) << round;
        EXPECT_EQ(game.size(), kept.size()) << round;
        for (const auto& [what, seconds] : kept) {
            ASSERT_TRUE(game.contains(what)) << round << ": " << what;
            EXPECT_NEAR(static_cast<double>(game.at(what)), static_cast<double>(seconds), 2) << round << ": " << what;
        }
    }
}

}  // namespace
