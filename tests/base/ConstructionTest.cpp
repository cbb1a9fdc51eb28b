// The construction ship's panels: the shop, repairs, upgrades and the production of interceptors.
#include <gmock/gmock.h>

#include "base/construction/PartOffers.h"
#include "base/construction/Repairs.h"
#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/construction/UIUpgradeSptPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "battle/parts/PartsController.h"
#include "cells/ScrollViewItem.h"
#include "core/Utills.h"
#include "core/player/PublicFunc.h"
#include "core/widgets/GageListChildObject.h"
#include "core/widgets/UIButton.h"
#include "game/home/UIMainPanel.h"
#include "missions/BlackBoxManager.h"
#include "server/rules/Story.h"
#include "shared/replies/PartReplies.h"
#include "shared/replies/PlayerReplies.h"
#include "ship/PartsManager.h"
#include "tests/support/Home.h"

using testing::ElementsAre;

namespace {

// Tests open a panel, tap their way through it and compare what the game shows with the server.
// The two derived fixtures start with repairs under way or with the interceptor panel open, and
// each brings its own ExpectServerAgrees, which reads the panel's list again from the server.
class ConstructionTest : public HomeTest {
protected:
    void Open(EConstructPage page, EConstructTap tab = EConstructTap::functional) {
        game->OpenConstruction(page, tab);
        Settle(30);
    }
    // Tells the game too, as a reply would.
    void SetStocks(int64_t food, int64_t iron, int64_t uranium) {
        server.Obey(Format("do=stocks food={0} iron={1} uranium={2}", food, iron, uranium));
        game->ShowResUpdate(food, iron, www->nx_basic->core_num, uranium);
    }
    // Food and iron stand at the centre's limits, so whatever is paid back afterwards finds no
    // room.
    void FillStores() {
        const auto centre = ships->GetMyCCParts();
        SetStocks(centre->max_food_num, centre->max_iron_num, 0);
    }
    std::array<int64_t, 3> Stocks() const {
        return {www->nx_basic->food_num, www->nx_basic->iron_num, www->nx_basic->uranium_num};
    }
    // Gives food, iron and uranium in the same order as Stocks, so the two arrays can be compared
    // directly. Arrange has to run the function before it returns, as the result is read right
    // after it.
    std::array<int64_t, 3> StocksOfServer() {
        std::array<int64_t, 3> stocks{};
        server.Arrange([&](Captain& captain) {
            stocks = {captain.stocks.food, captain.stocks.iron, captain.stocks.uranium};
        });
        return stocks;
    }

    Ref<PartsManager> ships = PartsManager::instance();
    // The base class is built before this member, so game can already be used here.
    Ref<UIConstructionPanel> panel = game->uiConstruction;
};

TEST_F(ConstructionTest, TheShopSortsKindsIntoTabsAndLeavesSomeOut) {
    // A kind that is not open has to be missing from the shop, which the case with -1 for it
    // checks below.
    www->GetLUTParts(ATK_laser)->is_open = 0;
    const std::array<PartRows, 4> tabs = PartsByShopTab(*www);
    // Gives the tab of a kind, or -1 if there is none. The count must be exactly 1, so a kind
    // listed twice in the same tab is not taken as found.
    const auto tabOf = [&tabs](int kind) {
        for (size_t tab = 0; tab < tabs.size(); ++tab)
            if (std::ranges::count(tabs[tab], kind, &GeneralLUTParts::kind_parts) == 1) return static_cast<int>(tab);
        return -1;
    };
    const std::pair<int, int> cases[] = {{POWER_system, 0}, {IC_hangar, 0},   {GUILD_PARTS01, 0},  {ATK_vulcan, 1},
                                         {ATK_tron, 1},     {DEF_section, 2}, {SKILL_nuclear, 3},  {Comandcenter, -1},
                                         {ATK_laser, -1},   {514, -1},        {MON_IC_hangar, -1}, {LEGEND_RANK1, -1}};
    for (const auto& [kind, tab] : cases) EXPECT_EQ(tabOf(kind), tab) << kind;
}

TEST_F(ConstructionTest, EveryPartOfTheShopCanBeLookedAt) {
    Open(EConstructPage::construct);
    for (int tab = 0; tab < 4; ++tab) {
        panel->OnRadioButtonTap(static_cast<EConstructTap>(tab));
        for (const Ref<ScrollViewItem>& cell : panel->listItemShop) {
            // Cells without a card in this tab are hidden and have nothing to click.
            if (!cell->Shown()) continue;
            cell->btnItem->Click();
            EXPECT_EQ(ships->tempShopLut, cell->generalLut);
            // A grey card can still be opened, but its part cannot be bought. The reverse is not
            // checked, since the button may be off for other reasons.
            if (cell->IsGrayScaleConstruct()) {
                EXPECT_FALSE(panel->m_btn_detail_buy->interactable) << cell->generalLut->kind_parts;
            }
        }
    }
}

TEST_F(ConstructionTest, ATapOrTheBackButtonClosesTheDetailsBeforeThePanel) {
    Open(EConstructPage::construct, EConstructTap::attak);
    // Each way out closes the details alone and leaves the panel on top, so the next round can
    // open a card again.
    for (const char* leave : {"touch 640 300", "tap m_panel_back", "tap arrBtnPage 2"}) {
        Do({"tap ShopCell", "sleep 1.5"});
        EXPECT_TRUE(panel->bDetailMode);
        Do({leave, "sleep 1.5"});
        EXPECT_FALSE(ships->tempShopLut) << leave;
        EXPECT_FALSE(panel->m_panel_detailview->Shown());
        EXPECT_TRUE(game->IsOnTop(panel));
    }
    Back();
    EXPECT_TRUE(game->IsMain());
}

TEST_F(ConstructionTest, WhoOwnsAllThatTheCentreAllowsHearsWhetherALargerOneAllowsMore) {
    Open(EConstructPage::construct);
    // Lowers the limit for this level of the centre alone, so the part she has already fills it
    // while larger centres keep their own numbers.
    www->dicLUTPartsNumLimit[{game->GetCCLevel(), PD_food}] = 1;
    for (const auto& [kind, reason] :
         {std::pair(PD_food, "see STRKEY#MAX#BUILD#NUM"), std::pair(IC_production, "see STRKEY#FULL#PARTS#COUNT")}) {
        const auto kindOf = [](const Ref<ScrollViewItem>& cell) { return cell->generalLut->kind_parts; };
        (*std::ranges::find(panel->listItemShop, kind, kindOf))->btnItem->Click();
        // The last touch closes the details again, so that the second kind starts from the list as
        // the first did.
        Do({"sleep 1.5", "tap m_btn_detail_buy", "sleep 0.5", reason, "sleep 4", "touch 640 300", "sleep 1.5"});
    }
}

TEST_F(ConstructionTest, TheNextPartOpensAsSoonAsItsCardIsSeen) {
    Open(EConstructPage::construct, EConstructTap::attak);
    // The second card is tapped one second after the details were left, and the tap has to count
    // although the list has only just come back.
    Do({"tap ShopCell", "sleep 1.5", "back", "sleep 1", "tap ShopCell 2", "sleep 1.5"});
    EXPECT_TRUE(ships->tempShopLut);
    EXPECT_TRUE(panel->bDetailMode);
}

TEST_F(ConstructionTest, ANewPartMarksTheMenuUntilItHasBeenSeenEvenByOneWhoBuysIt) {
    const Ref<Object> dot = game->uiMain->m_btn_menu->object->Get<UIButton>()->newMark;
    PublicFunc::instance()->ShowPartsNewMark(ATK_vulcan);
    // Setting a mark does not yet light the dot; this check carries it over to the menu.
    game->CheckNewMark();
    ASSERT_TRUE(dot->Active());
    Open(EConstructPage::construct, EConstructTap::attak);
    // Buying leads straight to the ship and skips the usual way out of the panel, yet the mark has
    // to go all the same.
    Do({"tap ShopCell", "sleep 1", "tap m_btn_detail_buy", "sleep 2"});
    EXPECT_FALSE(dot->Active());
}

TEST_F(ConstructionTest, EachCompleteSetOfBlueprintsMarksItsGunOnce) {
    PublicFunc& inventory = *PublicFunc::instance();
    // The set belongs to level 1, so it is what building the gun takes and not what an upgrade
    // takes.
    const Shared<LUTBpSet> blueprints = www->GetLUTBpSet(www->GetGeneralParts(ATK_energyball, 1)->upgrade_bp_set);
    inventory.ShowPartsNewMark(ATK_energyball);  // Her level offers it.
    // The mark for her level is used up first, so that a mark seen later comes from the
    // blueprints.
    inventory.RemovePartsNewMark(ATK_energyball);
    // Two rounds, because using up the first set must make room for a new mark when the next set
    // is complete.
    for (int set = 0; set < 2; ++set) {
        inventory.AddMyItem(*blueprints);
        EXPECT_TRUE(inventory.CheckPartsNewMark(ATK_energyball));
        inventory.RemovePartsNewMark(ATK_energyball);  // She has seen it in the shop.
        inventory.RefreshMyItem();                     // as after each fight
        EXPECT_FALSE(inventory.CheckPartsNewMark(ATK_energyball));
        inventory.DelMyItem(*blueprints);  // The gun is built.
    }
}

TEST_F(ConstructionTest, WhatTheLevelsUnlockMarksTheMenuOnlyUntilEachTabHasBeenSeen) {
    // Starts at level 2 and ends when the table has no further row, which gives a null pointer.
    for (int level = 2; const Shared<GeneralLUTParts> centre = www->GetGeneralParts(Comandcenter, level); ++level)
        PublicFunc::instance()->ReSetNewMarkWithCCUpgrade(*centre);
    ASSERT_TRUE(PublicFunc::instance()->CheckPartsNewMark(0));
    Open(EConstructPage::construct, EConstructTap::functional);
    // Open has already shown the functional tab, so these three are the ones still unseen.
    for (const auto tab : {EConstructTap::attak, EConstructTap::defence, EConstructTap::skill})
        panel->OnRadioButtonTap(tab);
    EXPECT_FALSE(PublicFunc::instance()->CheckPartsNewMark(0));
}

TEST_F(ConstructionTest, ABoughtPartGoesOntoTheShipToBePlaced) {
    Open(EConstructPage::construct, EConstructTap::attak);
    Do({"tap ShopCell", "sleep 1", "tap m_btn_detail_buy", "sleep 2"});
    EXPECT_TRUE(game->IsMain());
    ASSERT_TRUE(ships->tempShopPartscontroller && ships->tempShopLut);
    // Tab 1 holds the guns, and the first card was tapped, so the part on the ship must be of the
    // kind in its first row.
    EXPECT_EQ(ships->tempShopPartscontroller->kind_parts, panel->listShop[1].front()->kind_parts);
}

// Repairs are compared as a map from a part's id to the end of its repair and its place in the
// queue, so the order of the lists does not matter.
class RepairTest : public ConstructionTest {
protected:
    // Four robots are at work and two parts wait; one more is damaged.
    RepairTest() {
        server.Obey("do=damage count=6 durability=40");
        Open(EConstructPage::repair);
        // The ordered part leaves the list of damaged ones, so the same tap reaches the next part
        // each time.
        for (int part = 0; part < 6; ++part) Do({"tap BrokenCell"});
        Arrive();
    }
    // The end of each part's repair, or its place in the queue.
    std::map<int, std::pair<int64_t, int>> Repairs() const {
        std::map<int, std::pair<int64_t, int>> repairs;
        for (const auto& damage : game->listAllBroken) repairs[damage->id_parts] = {damage->IsRepiar(), damage->queue};
        return repairs;
    }
    void ExpectServerAgrees() {
        Arrive();
        // Taken before the page is opened again, since that replaces the game's own reckoning with
        // the server's list. The two must be equal.
        const auto shown = Repairs();
        EXPECT_EQ(Stocks(), StocksOfServer());
        panel->OnRadioButtonPage(EConstructPage::repair);
        Arrive();
        EXPECT_EQ(shown, Repairs());
    }
};

TEST_F(RepairTest, TheQueueMovesUpAsOnTheServer) {
    EXPECT_EQ(ships->listRepair.size(), 4u);
    // None of the four robots is free.
    EXPECT_EQ(panel->txtRepair->text, "0/4");
    ExpectServerAgrees();
    // One more order makes three that wait, and calling one of them off leaves two again.
    Do({"tap BrokenCell", "tap RepairQueueCell 2"});
    EXPECT_EQ(ships->listRepairQueue.size(), 2u);
    ExpectServerAgrees();
    // This one was being repaired, so its robot is free for the first in the queue: four stay at
    // work and one still waits.
    Do({"tap btnRepairParts 2"});
    EXPECT_EQ(ships->listRepair.size(), 4u);
    EXPECT_EQ(ships->listRepairQueue.size(), 1u);
    ExpectServerAgrees();
    ::Repairs::FinishNow(ships->listRepair.back()->id_parts, 5);
    // The last one waiting has taken the robot of the finished repair.
    EXPECT_TRUE(ships->listRepairQueue.empty());
    ExpectServerAgrees();
}

TEST_F(RepairTest, WhatTheServerRefusesIsTakenBack) {
    // Kept from before the first refusal. Every step below has to come back to exactly this, the
    // price included.
    const auto repairs = Repairs();
    const auto stocks = Stocks();
    server.Stall("sc_parts_repair.php", 0.2);  // The page must not need the new list for it.
    for (const char* script : {"do_parts_repair.php", "do_parts_repair_cancel.php"}) server.Refuse(script, 31, 13);
    // The three taps order a repair, call off one that waits and call off one that a robot is
    // working on.
    for (const char* step : {"tap BrokenCell", "tap RepairQueueCell 1", "tap btnRepairParts 3"}) {
        Do({step, "wait BasePop 5"});
        EXPECT_EQ(Repairs(), repairs) << step;
        EXPECT_EQ(Stocks(), stocks) << step;
        Back();
    }
    server.Refuse("do_parts_repair_finish.php", 31, 13);
    ::Repairs::FinishNow(ships->listRepair.back()->id_parts, 5);
    Do({"wait BasePop 5"});
    EXPECT_EQ(Repairs(), repairs);
    EXPECT_EQ(Stocks(), stocks);
    Back();
    // Without a list from the server the game has to restore the old state from what it remembers
    // itself.
    server.Refuse("sc_parts_repair.php", 31);
    Http::DelayReplies(1);
    Do({"tap BrokenCell", "tap RepairQueueCell 3"});  // The order is called off before it has been answered.
    Http::DelayReplies(0);
    Arrive();
    EXPECT_EQ(Repairs(), repairs);
    EXPECT_EQ(Stocks(), stocks);
}

TEST_F(RepairTest, AllAreOrderedBeforeTheServerAnswersAndARefusalTakesThatBack) {
    ::Repairs::FinishAll({});
    Arrive();
    // All robots are free by now, and the six newly damaged parts have not been ordered.
    server.Obey("do=damage count=6 durability=40");
    panel->OnRadioButtonPage(EConstructPage::repair);
    Arrive();
    const auto repairs = Repairs();
    const auto stocks = Stocks();
    server.Refuse("do_parts_repair_all.php", 31, 13);
    // The refusal comes first because it leaves all six parts damaged, so the second round can
    // press the same button.
    for (const bool refused : {true, false}) {
        Http::DelayReplies(1);
        Do({"tap m_btn_repair_immediately"});
        // The reply is still held back, so it is the game itself that has emptied the list.
        EXPECT_TRUE(ships->listBroken.empty());
        const auto ordered = Repairs();
        Http::DelayReplies(0);
        Arrive();
        // A refusal brings back the state before the tap; a granted order leaves what was shown
        // before the answer came.
        EXPECT_EQ(Repairs(), refused ? repairs : ordered);
        if (refused) EXPECT_EQ(Stocks(), stocks);
        if (refused) Back();
        server.Behave();
    }
    ExpectServerAgrees();
}

TEST_F(RepairTest, AnOlderListDoesNotTakeBackWhatWasOrderedSince) {
    Http::DelayReplies(1);
    // The list is asked for before the tap and arrives after it, so it knows nothing of the new
    // order.
    www->ReqSptRepair(IfAlive(game.Get(), &GameManager::ReceivedSptRepair));
    Do({"tap BrokenCell"});
    Http::DelayReplies(0);
    Settle();
    // Two waited from the start, and the new one makes three.
    EXPECT_EQ(ships->listRepairQueue.size(), 3u);
    ExpectServerAgrees();
}

TEST_F(RepairTest, FinishingAllCostsWhatTheButtonSaysAndThenAllCanBeRepairedAtOnce) {
    const int64_t uranium = www->nx_basic->uranium_num;
    // While repairs are running, this button finishes them for uranium. Further down, with none
    // running, it orders all the damaged parts for food.
    Do({"tap m_btn_repair_immediately", "sleep 0.3"});
    const int price = std::stoi(panel->txtRepairImmediately->text);
    Do({"tap BasePopSelect//btnOk"});
    Settle(5);
    EXPECT_EQ(www->nx_basic->uranium_num, uranium - price);
    EXPECT_TRUE(ships->listRepair.empty());

    server.Obey("do=damage count=3 durability=40");
    panel->OnRadioButtonPage(EConstructPage::repair);
    Arrive();
    int64_t food = 0;
    // The button shows the sum over all damaged parts: needs of 1,200, 800 and 500 would give
    // 2,500.
    for (const auto& damage : ships->listBroken) food += damage->need_food;
    EXPECT_EQ(panel->txtRepairFood->text, Utills::GetComma1000(food));
    // From here on the variable holds what must be left in the store. It has to be reckoned before
    // the tap takes the price.
    food = www->nx_basic->food_num - food;
    Do({"tap m_btn_repair_immediately"});
    Settle(5);
    EXPECT_EQ(www->nx_basic->food_num, food);
    EXPECT_TRUE(ships->listBroken.empty());
    ExpectServerAgrees();
}

TEST_F(RepairTest, AWreckStaysOneWhenTheListIsLateAfterABattle) {
    // Finds the part anew at each call, because loading the scene rebuilds the ship.
    const auto wreck = [this] {
        return ships->GetPartsController(ships->listReqPartsMyShip[1]->id_parts, *ships->myShip);
    };
    // The second part of the captain is the one looked up above, so both lists have to keep the
    // same order.
    server.Arrange([](Captain& captain) { captain.parts[1].durability = 0; });
    panel->OnRadioButtonPage(EConstructPage::repair);
    Arrive();
    Pass(86'400);  // All repairs end meanwhile.
    // The home scene gets no list of repairs, so nothing but the ship's own record can say that
    // the part is still a wreck.
    server.Refuse("sc_parts_repair.php", 31);
    Screens::Load("GameScene");
    Settle(120);
    EXPECT_EQ(wreck()->dataParts->durability, 0);
}

TEST_F(RepairTest, ADeclinedOfferLeavesThePartInTheListAndAnAcceptedOneEmptiesTheStore) {
    SetStocks(1, 100'000, 500);
    Do({"tap BrokenCell", "wait ResBuyPopup 2"});
    Back();
    // The declined part is still the first in the list, so the same tap asks for it again. The
    // single unit of food is used up and uranium pays for the rest.
    Do({"tap BrokenCell", "sleep 0.5", "tap ResBuyPopup//btnOk"});
    EXPECT_EQ(www->nx_basic->food_num, 0);
    ExpectServerAgrees();
    EXPECT_LT(www->nx_basic->uranium_num, 500);
}

TEST_F(RepairTest, OneThatIsCalledOffWithFullStoresIsPaidBackByMail) {
    // The repairs were paid for in the constructor, so the price that comes back now meets full
    // stores and goes to the mail.
    FillStores();
    Do({"tap RepairQueueCell", "see STRKEY#MAIL#REST"});
    ExpectServerAgrees();
}

// Tests tap kinds of interceptors and follow their orders from the factory's lines to its queue.
// An order runs on a line at once if one is free and waits otherwise.
class CraftTest : public ConstructionTest {
protected:
    CraftTest() {
        server.Arrange([](Captain& captain) {
            captain.craft1 = captain.craft2 = 0;
            captain.craft3 = 1;
        });
        game->OpenInterceptor(false);
        Settle(30);
    }
    // The kind, the line and whether it waits, for each order.
    std::vector<std::array<int, 3>> Orders() const {
        std::vector<std::array<int, 3>> orders;
        // The exact place in the queue is left out; what counts is whether an order waits, so a
        // renumbered queue is still equal.
        for (const auto& order : ships->GetListPdItct())
            orders.push_back({order->type, order->pd_index, order->queue_index > 0});
        return orders;
    }
    void ExpectServerAgrees() {
        Arrive();
        // As with the repairs, the game's own orders are kept before the panel is opened again and
        // reads the server's.
        const auto shown = Orders();
        EXPECT_EQ(Stocks(), StocksOfServer());
        game->OpenInterceptor(false);
        Arrive();
        EXPECT_EQ(shown, Orders());
    }
    // One order for each line the factory has at its level, so that the next one has to wait.
    void FillLines() {
        for (int line = 0; line < ships->GetMyItctPdParts(false)->generalLutParts->itct_pd_num; ++line)
            Do({"tap CraftCell"});
    }

    Ref<UIInterceptorPanel> craft = game->uiInterceptor;
};

TEST_F(CraftTest, OrdersOfAKindShareACellOfTheQueueAndTakeALineThatBecomesFree) {
    FillLines();
    // Taps of the first kind twice, the second once and the first again give cells of 2, 1 and 1:
    // an order joins only the cell before it, not an earlier one of its kind. The cells stand 160
    // apart.
    Do({"tap CraftCell", "tap CraftCell", "tap CraftCell 2", "tap CraftCell"});
    std::vector<std::pair<int, float>> cells;
    for (const auto& cell : craft->listCreateItctQueue) cells.emplace_back(cell->count, cell->GetRect()->at.x);
    EXPECT_THAT(cells, ElementsAre(std::pair(2, 10), std::pair(1, 170), std::pair(1, 330)));
    ExpectServerAgrees();
    // Four orders wait. One is called off, and another moves into the line that the second tap
    // frees, which leaves two.
    Do({"tap CraftQueueCell 2", "tap btnItctProduction 1"});
    EXPECT_EQ(craft->itctsQueue.size(), 2u);
    ExpectServerAgrees();
}

TEST_F(CraftTest, HoldingFillsTheHangarAndRoomThatReturnsCanBeOrderedAgain) {
    Do({"hold CraftCell 8"});
    ExpectServerAgrees();
    const size_t full = Orders().size();
    EXPECT_TRUE(craft->listCreateItct[0]->imgSlider->grey);
    Do({"tap CraftCell", "see STRKEY#ERR#MAX#ITCT#POPULATION"});
    // Takes the last order away on both sides without a cancellation. SetPopulation then has to
    // find the room again, so that one more order fills the hangar just as before.
    ships->GetListPdItct().pop_back();
    server.Arrange([](Captain& captain) { captain.orders.pop_back(); });
    craft->SetPopulation();
    Do({"tap CraftCell"});
    EXPECT_EQ(Orders().size(), full);
    ExpectServerAgrees();
}

TEST_F(CraftTest, WithoutAWorkingFactorySheIsToldThatSheNeedsOne) {
    // Changed in the game alone, so the message comes from its own check and not from a refusal.
    ships->GetMyItctPdParts(false)->dataParts->level = 0;
    Do({"tap CraftCell", "see STRKEY#ERR#NOPRODUCTION#ITCT"});
}

TEST_F(CraftTest, WhatTheServerRefusesIsTakenBack) {
    FillLines();
    Do({"tap CraftCell 2", "tap CraftCell"});
    Arrive();
    const auto orders = Orders();
    const auto stocks = Stocks();
    server.Stall("sc_itct_construct.php", 0.2);  // The panel must not need the new list for it.
    for (const char* script : {"do_itct_construct.php", "do_itct_construct_cancel.php", "do_itct_construct_finish.php"})
        server.Refuse(script, 31, 13);
    // In turn these order, call off one that waits, call off one on a line and finish everything.
    for (const char* step :
         {"tap CraftCell", "tap CraftQueueCell", "tap btnItctProduction", "tap m_btn_Itct_immediately"}) {
        Do({step, "wait BasePop 5"});
        EXPECT_EQ(Orders(), orders) << step;
        EXPECT_EQ(Stocks(), stocks) << step;
        Back();
    }
    // The refused finish must also give the button back, or nothing could be finished until the
    // panel is opened again.
    EXPECT_TRUE(craft->m_btn_Itct_immediately->interactable);
    server.Refuse("sc_itct_construct.php", 31);
    Http::DelayReplies(1);
    Do({"tap CraftCell 2", "tap CraftQueueCell 3"});  // The order is called off before it has been answered.
    Http::DelayReplies(0);
    Arrive();
    EXPECT_EQ(Orders(), orders);
    EXPECT_EQ(Stocks(), stocks);
}

TEST_F(CraftTest, OneThatIsCalledOffWithFullStoresIsPaidBackByMail) {
    Do({"tap CraftCell"});
    Arrive();
    // Filled after the order has been paid for, so that its price no longer fits in.
    FillStores();
    Do({"tap btnItctProduction", "see STRKEY#MAIL#REST"});
    ExpectServerAgrees();
}

TEST_F(CraftTest, AnOlderListDoesNotTakeBackWhatWasOrderedSince) {
    game->OpenInterceptor(false);  // by a second tap on the menu's button
    // Clicked before the list asked for above can arrive, so that list still shows no order.
    craft->listCreateItct[0]->btnItem->Click();
    Settle();
    EXPECT_EQ(Orders().size(), 1u);
    ExpectServerAgrees();
}

TEST_F(CraftTest, FinishingRightAfterAnOrderAsksForItsPrice) {
    SetStocks(100'000, 100'000, 1);
    // Both clicks fall into the same frame, so the finish is asked for before the order has been
    // answered.
    craft->listCreateItct[0]->btnItem->Click();
    craft->m_btn_Itct_immediately->Click();
    Settle(10);
    // One uranium does not cover the price, and no request to finish may have gone out.
    EXPECT_EQ(server.Calls("do_itct_construct_finish.php"), 0);
    ClosePopups();

    SetStocks(100'000, 100'000, 500);
    Do({"tap m_btn_Itct_immediately"});
    ExpectServerAgrees();
    EXPECT_EQ(ships->strgItct->itct_num_401, 1);
    EXPECT_TRUE(Orders().empty());
}

TEST_F(CraftTest, NothingIsOrderedOrCalledOffWhileAllIsBeingFinished) {
    FillLines();
    Do({"tap CraftCell"});
    Arrive();
    // Counts the orders on the lines and the one that waits, since finishing covers both.
    const int ordered = static_cast<int>(Orders().size());
    Http::DelayReplies(0.5f);
    craft->m_btn_Itct_immediately->Click();
    // The finish is still unanswered here. This order and the cancellation after it must both come
    // to nothing, or the number built would differ from the number ordered.
    craft->listCreateItct[0]->btnItem->Click();
    craft->OnIndexSelectItem(ships->GetListPdItct().back());
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(ships->strgItct->itct_num_401, ordered);
    EXPECT_TRUE(Orders().empty());
    ExpectServerAgrees();
}

TEST_F(CraftTest, ACancelledOrderTakesNothingFromTheMission) {
    constexpr int kCraftMission = 11, kCraftGoal = 23;
    server.Arrange([](Captain& captain) { AddMission(captain, kCraftMission); });
    BlackBoxManager& missions = *BlackBoxManager::instance();
    www->ReqHomeOne([&missions](ReqHomeOneOutput& home) { missions.SetBlackBox(home.arrBlackBox); });
    Arrive();
    // Each round orders two, calls one off and finishes the other, so the mission counts 1 and
    // then 2. A cancelled order neither adds to the count nor lowers it.
    for (const int built : {1, 2}) {
        Do({"tap CraftCell", "tap CraftCell", "tap btnItctProduction", "tap m_btn_Itct_immediately"});
        Settle();
        EXPECT_EQ(missions.GetBlackBoxHaveValue(kCraftGoal), built);
    }
}

TEST_F(ConstructionTest, TheUpgradePanelShowsEveryPartAndSaysWhatStandsInTheWay) {
    UIUpgradePanel& upgrade = *game->uiUpgrade;
    Ref<PartsController> power, factory = ships->GetMyItctPdParts(false);
    for (const Ref<PartsController>& part : ships->myShip->listParts) {
        // Goes through the whole ship, so the panel has to cope with each kind of part on it.
        upgrade.SetUpgradePanel(part);
        EXPECT_EQ(upgrade.lastLevelInfo->kind_parts, part->kind_parts);
        if (part->kind_parts == POWER_system) power = part;
    }
    upgrade.SetUpgradePanel(power);
    EXPECT_FALSE(upgrade.m_btn_upgrade_upgrade->interactable);

    factory->generalLutParts->itct_pd_acc = 100;
    upgrade.SetUpgradePanel(factory);
    EXPECT_THAT(upgrade.gageObjects[1]->txtValue->text, testing::StartsWith("0<"));

    const Shared<LUTItctPdParts> next = www->GetLUTItctPdParts(IC_production, factory->dataParts->level + 1);
    // Clears the limits of centre, blueprints and core from the next level, so that only food and
    // damage can stand in the way below.
    next->cc_level_limit = next->upgrade_bp_set = next->upgrade_core = 0;
    // A null note means that none is shown. Missing food brings a note but leaves the button
    // working, while a destroyed factory blocks it.
    const struct {
        int food, durability;
        const char* note;
        bool works;
    } cases[] = {{9'000'000, 100, nullptr, true},
                 {9'000'000, 0, "STRKEY#DESTROYED#PARTS", false},
                 {0, 100, "STRKEY#NEED#MORE#FOOD", true}};
    for (const auto& state : cases) {
        SetStocks(state.food, 9'000'000, 500);
        factory->dataParts->durability = state.durability;
        // Without an argument the panel shows its last part again, which is the factory from
        // above.
        upgrade.SetUpgradePanel();
        EXPECT_EQ(upgrade.m_btn_upgrade_upgrade->interactable, state.works);
        EXPECT_EQ(upgrade.m_rect_upgrade_note->object->Active(), state.note != nullptr);
        if (state.note) {
            EXPECT_EQ(upgrade.m_txt_upgrade_errmsg->text, Localized(state.note));
        }
    }
}

TEST_F(ConstructionTest, TheConstructionShipRisesUntilItsHighestLevel) {
    // Exactly the uranium for levels 4 and 5, so that nothing is left after the second upgrade.
    SetStocks(1000, 1000, www->GetLUTSPT(4)->upgrade_uranium + www->GetLUTSPT(5)->upgrade_uranium);
    Open(EConstructPage::none, EConstructTap::sptupgrade);
    Do({"wait UpgradeSpt 2", "sleep 0.5", "tap UpgradeSpt//m_btn_upgrade_upgrade", "sleep 0.5",
        "tap BasePopSelect//btnOk"});
    Settle(10);
    EXPECT_EQ(www->nx_basic->spt_level, 4);
    // The panel stays open while there is another level to reach; after level 5 it closes by
    // itself.
    EXPECT_TRUE(game->IsOnTop(game->uiUpgradeSpt));
    Do({"see Lv.4"});

    Do({"sleep 1", "tap UpgradeSpt//m_btn_upgrade_upgrade", "sleep 0.5", "tap BasePopSelect//btnOk"});
    Settle(10);
    Do({"sleep 1"});
    EXPECT_EQ(www->nx_basic->spt_level, 5);
    EXPECT_EQ(www->nx_basic->uranium_num, 0);
    EXPECT_FALSE(game->uiUpgradeSpt->m_btn_upgrade_upgrade->interactable);
    EXPECT_FALSE(game->IsOnTop(game->uiUpgradeSpt));
    EXPECT_FALSE(panel->btnConstructionUpgrade->interactable);
    // The fifth level brings a fifth robot, and with nothing to repair all of them are free.
    EXPECT_EQ(panel->txtRepair->text, "5/5");
}

TEST_F(ConstructionTest, ALateAnswerToTheLastLevelClosesNoOtherPanel) {
    // Game and server both start one level below the highest, so that the next upgrade is the one
    // that closes its panel.
    server.Arrange([](Captain& captain) { captain.shipLevel = 4; });
    www->nx_basic->spt_level = 4;
    SetStocks(0, 0, www->GetLUTSPT(5)->upgrade_uranium);
    Open(EConstructPage::none, EConstructTap::sptupgrade);
    // The answer is held back long enough for the back button to close the upgrade panel first.
    Http::DelayReplies(3);
    Do({"wait UpgradeSpt 2", "sleep 0.5", "tap UpgradeSpt//m_btn_upgrade_upgrade", "sleep 0.5",
        "tap BasePopSelect//btnOk", "sleep 0.5", "back"});
    Http::DelayReplies(0);
    Settle(240);
    EXPECT_EQ(www->nx_basic->spt_level, 5);
    // The upgrade panel is gone already, so the closing that belongs to the last level must not
    // hit the construction panel, which is now on top.
    EXPECT_TRUE(game->IsOnTop(panel));
}

}  // namespace
