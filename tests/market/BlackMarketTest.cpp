/*
 * Plays through the black market and the shops, draws and hunts reached from it, against a test
 * server whose replies can be refused, stalled or delayed. A test usually opens a tab, taps
 * through text commands, and then compares prices, panels, calls and the books of both sides. All
 * tabs fill the same scroll list, so a test waits for a row of the new tab before it reads one.
 * Commands count from 1, Child and the vectors from 0. Tests that need packages first add a
 * PublicVar object, which the game reads for their contents.
 */
#include "cells/ScrollViewItem.h"
#include "core/PublicVar.h"
#include "core/widgets/UIButton.h"
#include "engine/widgets/Canvas.h"
#include "game/home/UIMainSideBtn.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/UISector.h"
#include "market/Goods.h"
#include "market/PopBM.h"
#include "market/Shopping.h"
#include "market/inventory/ScrollViewCollector.h"
#include "market/inventory/UICollector.h"
#include "market/picks/ListBPPick.h"
#include "market/picks/PickGamePopup.h"
#include "market/picks/SubUIBPPick.h"
#include "missions/EventManager.h"
#include "server/rules/Shops.h"
#include "shared/Languages.h"
#include "shared/parts/PartTable.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "tests/market/Market.h"

namespace {

// Reads the number off a label by dropping the commas, so "3,000" gives 3000. Text without a
// leading number makes stoll throw, which fails the test.
int64_t AmountIn(const Ref<Label>& label) {
    std::string digits = label->text;
    std::erase(digits, ',');
    return std::stoll(digits);
}

// Takes each price from the row on screen before the purchase and subtracts it from a running sum.
// One comparison at the end then covers four shops, and the books show whether the server charged
// the same.
TEST_F(MarketTest, EachShopChargesThePriceThatItShows) {
    const Ref<Object> list = game->uiBlackMarket->scrollViewRect->content->object;
    int64_t uranium = Player().uranium_num;

    OpenShop(EBlackTap::eRes);
    uranium -= AmountIn(list->Child(0)->Get<ScrollViewItem>()->txtCostValue1);
    Do({"tap scrollviewItemBlackRes", "tap btnOk"});

    Do({"tap btnsRadioTap 2", "wait scrollviewItemBlackBp"});
    // Counted before the purchase, to show that buying a blueprint does not take its row away.
    const int rows = list->ChildCount();
    uranium -= AmountIn(list->FindByName("scrollviewItemBlackBp")->Get<ScrollViewItem>()->txtCostValue1);
    Do({"tap scrollviewItemBlackBp", "tap btnOk", "sleep 0.5"});
    EXPECT_EQ(list->ChildCount(), rows);  // the blueprints are still on offer

    Do({"tap btnsRadioTap 3"});
    // The amount starts at 1 and two taps on btnPlus make it 3, so three times the shown price is
    // due.
    uranium -= 3 * AmountIn(list->Child(0)->Get<ScrollViewItem>()->txtCostValue1);
    Do({"tap scrollviewItemBlackBp", "sleep 0.5", "tap btnPlus", "tap btnPlus", "tap btnSure", "tap btnOk",
        "gone SellPop", "sleep 0.5", "tap ItemRwdEff//btnOk", "gone ItemRwdEff"});

    // The wait matters here: until the collector's rows are in, Child(0) may still be a row of the
    // former tab, without a ScrollViewCollector.
    Do({"tap btnsRadioTap 6", "wait scrollviewCollector"});
    uranium -= AmountIn(list->Child(0)->Get<ScrollViewCollector>()->txtPrice);
    Do({"tap btnBuy", "tap btnOk", "wait ItemCraftEff"});

    EXPECT_EQ(Player().uranium_num, uranium);
    ExpectBooksAgree();
}

TEST_F(MarketTest, APackageWithAChoiceIsOnSaleOnceAllIsChosen) {
    Object::Make("settings")->Add<PublicVar>();  // It knows what the packages hold.
    OpenShop(EBlackTap::ePack);
    Do({"tap btnsRadioTap 2", "wait scrollviewItemPick", "tap scrollviewItemPackage//btnItem", "sleep 0.5"});
    const Button& buy = *popups->uiPopbm->item->btnItem;
    // The button is checked before each choice, so it has to stay locked after none, one and two
    // of them. Only the third may free it.
    for (const char* choice : {"1", "2", "3"}) {
        EXPECT_FALSE(buy.interactable) << choice;
        Do({Concat("tap Pop_Blackmarket_Package//btnSelect ", choice), "sleep 0.5", "tap arrSelectItem 3",
            "sleep 0.5"});
    }
    EXPECT_TRUE(buy.interactable);
}

// The player goes back while the purchase is under way, and the refusal comes when its panel is
// already closed. Closing once more at that point would take the market with it.
TEST_F(MarketTest, ARefusedPurchaseClosesOnlyItsOwnPanel) {
    OpenShop(EBlackTap::eItm);
    server.Refuse("do_buy_blueprint.php", 104);
    Do({"tap scrollviewItemBlackBp", "sleep 0.5"});
    // Half a second leaves time for the "back" between the tap and the reply.
    Http::DelayReplies(0.5);
    Do({"tap btnSure", "back", "gone SellPop", "tap okBtn"});
    Http::DelayReplies(0);
    Settle();
    EXPECT_TRUE(game->IsOnTop(game->uiBlackMarket));
}

// The tap follows the opening with no pause, so it meets the market while it is still coming in.
// The question has to appear all the same.
TEST_F(MarketTest, WhoIsQuickerThanTheOpeningMarketIsAskedAllTheSame) {
    game->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eRes);
    Do({"tap scrollviewItemBlackRes", "wait BasePopSelect 1"});
}

// The shop is asked for twice while a purchase question is open, once by the food button and once
// by a direct call. Two steps back, one for the question and one for the market, must then be
// enough to reach the main screen.
TEST_F(MarketTest, TheMarketDoesNotOpenASecondTimeOverItsOwnQuestion) {
    OpenShop(EBlackTap::eBpt);
    Do({"tap btnsRadioTap 3", "tap scrollviewItemBlackBp", "sleep 1", "tap ResouceInfo/btnFood", "sleep 1"});
    game->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eUrn);  // as the offer of uranium does
    Do({"sleep 1", "back", "sleep 1", "back", "sleep 1"});
    EXPECT_TRUE(game->IsMain());
}

// The map is opened first, so the panels lie over it and hand the screen back to it. Full alpha
// shows that the side buttons have been faded in again.
TEST_F(MarketTest, TheMapHasItsSideButtonsAgainAfterTheCollectorAndAfterADraw) {
    const CanvasGroup& sideButtons = *game->uiMainSideBtn->object->Get<CanvasGroup>();
    game->OpenSector(-1, false, false, -1);
    Settle(90);
    Do({"market collector", "wait scrollItem", "sleep 0.5", "back", "sleep 1"});
    EXPECT_EQ(sideButtons.alpha, 1);

    OpenShop(EBlackTap::eBpt);
    // The draw hides the market and the market hides the map's buttons, so they have to come back
    // through two layers.
    Do({"tap scrollviewItemPick", "tap btnOk", "tap btnTake", "gone PickPop", "sleep 2", "back", "sleep 1"});
    EXPECT_TRUE(game->IsOnTop(game->uiSector));
    EXPECT_EQ(sideButtons.alpha, 1);
}

// The shop is entered through the stocks bar of another panel. The first "back" has to lead to
// that panel and the second to the main screen, with the bar fully visible both times.
TEST_F(MarketTest, APanelFromWhichTheShopWasOpenedHasItsStocksAgain) {
    const CanvasGroup& stocks = *game->uiResouce->object->Get<CanvasGroup>();
    const auto openInfo = [] { Do({"select 1", "sleep 0.5", "tap partsBottomMenuBtns 1"}); };
    const auto openColonies = [this] { game->OpenMyColony(); };
    // Two lambdas have two different types, so they are wrapped in std::function to stand in one
    // list.
    for (const std::function<void()>& open : {std::function<void()>(openInfo), std::function<void()>(openColonies)}) {
        open();
        Do({"sleep 1", "tap ResouceInfo/btnCore", "sleep 1", "back", "sleep 1"});
        ASSERT_FALSE(game->IsMain());
        EXPECT_EQ(stocks.alpha, 1);
        Do({"back", "sleep 1"});
        ASSERT_TRUE(game->IsMain());
        EXPECT_EQ(stocks.alpha, 1);
    }
}

// One turned card out of eleven must not let "back" through, and the count of 1 shows that the
// attempt turned no others. btnSkip then turns the rest, which opens the way out.
TEST_F(MarketTest, ElevenCardsMustAllBeTurnedBeforeThePlayerMayLeave) {
    const int64_t uranium = Player().uranium_num;
    OpenShop(EBlackTap::eBpt);
    Do({"tap scrollviewItemPick 2", "tap btnOk", "wait btnSkip", "tap card3", "sleep 0.5", "back", "sleep 1"});
    EXPECT_TRUE(game->IsOnTop(game->uiBlueprintPickGame));
    EXPECT_EQ(game->uiBlueprintPickGame->subUIBPPick->opencnt, 1);

    Do({"tap btnSkip", "tap buttons/btnBack", "gone PickPop", "see STRKEY#TITLE#BLACKMARKET"});
    EXPECT_EQ(Player().uranium_num, uranium - 3000);
    ExpectBooksAgree();
}

// Blueprints of a family follow one another, so the first one plus 2 is the third and its label
// must end in 3. The same card is filled again for each language, so nothing of the previous text
// may remain.
TEST_F(MarketTest, ACardShowsTheNumberOfItsBlueprintInEveryLanguage) {
    ListBPPick& card = *game->uiBlueprintPickGame->subUIBPPick->listBp[0];
    for (const Language& language : kLanguages) {
        PublicFunc::instance()->SetLanguage(language.number);
        card.SetListBpPick(PartFamilyOf(ATK_tron).blueprint + 2, {});
        EXPECT_TRUE(card.txtNumber->text.ends_with('3')) << language.file << ": " << card.txtTitle->text;
    }
}

TEST_F(MarketTest, ARefusedDrawGivesTheMarketBack) {
    OpenShop(EBlackTap::eBpt);
    server.Refuse("do_pick_blueprint.php", 104);
    // After a refusal the draw closes by itself, without a tap. The message is left for the player
    // to confirm.
    Do({"tap scrollviewItemPick", "tap btnOk", "wait PickPop", "gone PickPop", "tap okBtn"});

    server.Behave();
    Do({"tap scrollviewItemPick", "tap btnOk", "tap btnTake", "gone PickPop", "sleep 2"});
    // The second draw succeeds, and the market must be fully visible after it. A refused first
    // draw may not leave it faded.
    EXPECT_EQ(game->uiBlackMarket->backCanvasGroup->alpha, 1);
    Back();
    EXPECT_TRUE(game->IsMain());
    ExpectBooksAgree();
}

TEST_F(MarketTest, WhoCanNotPayForADrawIsToldSoAndSendsNothing) {
    OpenShop(EBlackTap::eBpt);
    // Brings the stock to 2999, one short of the price of 3000. From 10,000, for example, it adds
    // -7001.
    game->AddResUpdate(0, 0, 0, 2999 - Player().uranium_num);
    Do({"tap scrollviewItemPick 2", "tap btnOk", "see STRKEY#NEED#MORE#URANIUM"});
    // The draw never started, so nothing else would lift the touch block. Left on, it would lock
    // the market.
    EXPECT_FALSE(game->uiBlackMarket->imgBlockTouch->Active());
    EXPECT_EQ(server.Calls("do_pick_blueprint.php"), 0);
}

TEST_F(MarketTest, TwoQuickTapsRenewTheSpecialShopOnceAndARefusalCostsNothing) {
    const int64_t uranium = Player().uranium_num;
    OpenShop(EBlackTap::ePack);
    Http::DelayReplies(1);
    // Replies take 1 second. The first list is asked for at 0 and comes at 1, the second is asked
    // for at 0.5 and comes at 1.5. The check at 1.2 falls between them, when a list has come but
    // not the one for this tab.
    Do({"tap btnsRadioTap 4", "sleep 0.5", "tap btnsRadioTap 6", "sleep 0.7"});
    EXPECT_FALSE(game->uiBlackMarket->btnRef->interactable) << "only the list of resources has come";
    Http::DelayReplies(0);
    Settle(40);
    // The place is worked out beforehand because the second tap is a bare touch on the screen. It
    // reaches the spot whatever state the button is in by then.
    const Rect& renew = *game->uiBlackMarket->btnRef->object->rect;
    const Vec2 place = renew.ToScreen(renew.Own().Centre());
    Http::DelayReplies(1);
    Do({"tap btnRef", Concat("touch ", place.x, " ", place.y)});
    Http::DelayReplies(0);
    Settle(40);
    // The fee is taken once, although the second touch came while the first request was waiting
    // for its reply.
    EXPECT_EQ(Player().uranium_num, uranium - Player().change_collector_uranium);

    server.Refuse("do_refresh_specialshop_list.php", 83);
    // The tab must show its goods again after the refusal, not stay empty, and the books show that
    // no fee was kept.
    Do({"tap btnRef", "tap okBtn", "wait scrollviewCollector"});
    ExpectBooksAgree();
}

// The countdown has to fetch the new list without a tap.
TEST_F(MarketTest, TheSpecialShopRenewsItselfAtMidnight) {
    OpenShop(EBlackTap::eSpecialShop);
    const auto offers = [this] {
        // Compares the offers by id, since a renewed list holds new objects even where the goods
        // are alike.
        std::vector<int> products;
        for (const auto& offer : game->uiBlackMarket->listSpecialShop) products.push_back(offer->id_special_shop);
        return products;
    };
    const auto yesterday = offers();
    const int lists = server.Calls("sc_shop_special.php");
    // One second more than the time left puts the clock just past the renewal.
    Pass(www->GetSpecialShopTime() + 1);
    Settle(150);
    EXPECT_NE(offers(), yesterday);
    // A fresh countdown starts near the 86,400 seconds of a day, so a value above 86,000 means it
    // was set anew. Exactly one more request shows that the end of the countdown did not ask again
    // and again.
    EXPECT_GT(www->GetSpecialShopTime(), 86'000);
    EXPECT_EQ(server.Calls("sc_shop_special.php"), lists + 1);
    // Buying from the new list proves that its ids are those the server knows now.
    Do({"tap btnBuy", "tap btnOk"});
    ExpectBooksAgree();
}

// The sale's reply is held for a second while the renewal is tapped. If both ran at once, the
// stocks in the sale's reply could overwrite the fee, so the renewal has to wait its turn.
TEST_F(MarketTest, AFeeThatIsPaidDuringASaleStaysPaid) {
    OpenShop(EBlackTap::eSpecialShop);
    Http::DelayReplies(1);
    Shopping::Sell({PublicFunc::instance()->listMyItem[0]->id_lut_item}, {1});
    Do({"tap btnRef"});
    EXPECT_EQ(server.Calls("do_refresh_specialshop_list.php"), 0);  // It waits for the sale.
    Http::DelayReplies(0);
    Settle(90);
    EXPECT_EQ(server.Calls("do_refresh_specialshop_list.php"), 1);
    ExpectBooksAgree();
}

// There is room for 400,000 and each purchase brings 300,000. The first is stored whole, the
// second finds room for 100,000, and the remaining 200,000 go to the mail.
TEST_F(MarketTest, OfTwoPurchasesTheSecondTellsWhatFoundNoRoom) {
    constexpr int kOffered = 300'000, kRoom = 400'000;
    const int64_t food = PartsManager::instance()->GetMyCCParts()->max_food_num - kRoom;
    // The stock is set on the server here and in the player's record below, so both sides work out
    // the same room.
    server.Arrange([food](Captain& captain) {
        captain.stocks.food = food;
        SpecialShop(captain) = {{captain.NewId(), Goods::kFood, 100, 0, kOffered, 2, 0}};
    });
    Player().food_num = food;
    OpenShop(EBlackTap::eSpecialShop);
    for (const char* stored : {"see x300000", "see x100000"})
        Do({"tap btnBuy", "tap btnOk", stored, "while ItemCraftEff back"});
    Do({"see STRKEY#MAIL#REST"});
    ExpectBooksAgree();
}

// The refusal must stop the turning mark and put a message in its place, or the tab would seem to
// load for ever.
TEST_F(MarketTest, AListThatDoesNotComeLeavesNoLoadingMark) {
    server.Refuse("sc_res_shop.php", 103);
    OpenShop(EBlackTap::eRes);
    Do({"tap okBtn", "gone uiRotateAnim", "see STRKEY#RANKING#FAILED"});
}

TEST_F(MarketTest, OffersOfUraniumThatDidNotComeAreAskedForWhenTheirTabOpens) {
    Object::Make("settings")->Add<PublicVar>();  // It knows what the packages hold.
    game->uiBlackMarket->FetchOffers();
    Settle();
    server.Refuse("sc_uranium_shop.php", 103);
    // Emptying the list and handing in a reply without uranium offers makes the market ask for
    // them separately, and that request is refused.
    game->uiBlackMarket->listUraShop = {};
    game->uiBlackMarket->SetUraniumShop(PackageShopOutput());  // Some servers list them apart from the packages.
    Settle();
    Do({"tap okBtn"});
    // Opening the tab asks again. It is refused again, but the packages that are already known
    // must still be shown.
    OpenShop(EBlackTap::eUrn);
    Do({"tap okBtn", "wait scrollviewItemPackage"});
    EXPECT_FALSE(game->uiBlackMarket->txtNoItemInMarket->object->Active()) << "It would lie over the packages.";
    server.Behave();
    // With the server willing, a further opening has to fetch the offers and show their rows.
    OpenShop(EBlackTap::eUrn);
    Do({"gone uiRotateAnim", "wait scrollviewItemBlackRes"});
}

TEST_F(MarketTest, ThePackOfBlueprintsJoinsThemWhenTheOffersComeLate) {
    Object::Make("settings")->Add<PublicVar>();  // It knows what the packages hold.
    // Makes sure that no offers have come before the tab opens, otherwise nothing would be late.
    ASSERT_TRUE(game->uiBlackMarket->listPackShop.empty());
    // Only the packages are held up. The blueprints come at once and the package has to join them
    // afterwards.
    server.Stall("sc_package_shop.php", 0.3);
    OpenShop(EBlackTap::eBpt);
    Do({"wait scrollviewItemPick", "wait scrollviewItemPackage"});
}

TEST_F(MarketTest, WhenTheOffersComeLateNoBlueprintMovesFromUnderHerFinger) {
    // Fetches the offers again and tells which row is on top after they have arrived.
    const auto firstRow = [this] {
        game->uiBlackMarket->FetchOffers();
        Settle();
        return game->uiBlackMarket->scrollViewRect->content->object->Child(0)->name;
    };
    OpenShop(EBlackTap::eBpt);
    Object::Make("settings")->Add<PublicVar>();  // It knows what the packages hold.
    EXPECT_EQ(firstRow(), "scrollviewItemPick");
    // The package is waited for, so it is in the list but not on top. The purchase then gives the
    // list a reason to be rebuilt, and the order must hold even so.
    Do({"wait scrollviewItemPackage", "tap scrollviewItemBlackBp", "tap btnOk", "sleep 1"});
    EXPECT_EQ(firstRow(), "scrollviewItemPick") << "she may buy another one";
    // A new opening may sort the list afresh, since nobody is about to tap a row yet.
    OpenShop(EBlackTap::eBpt);
    EXPECT_EQ(firstRow(), "scrollviewItemPackage") << "it stands there when it has come before";
}

// The reply names a single package. The comparison covers the whole map, so it also fails if a
// package beyond these four is listed.
TEST_F(MarketTest, PackagesThatTheServerDoesNotNameAreSoldOutOrLeftOut) {
    Object::Make("settings")->Add<PublicVar>();  // It knows what the packages hold.
    PackageShopOutput reply;
    reply.arr_packages = Make<PackageList>();
    reply.arr_packages->nx_growth_pack = Make<PackageServerItem>();
    game->uiBlackMarket->SetPackageShop(reply);

    std::map<std::string, bool> buyable;
    for (const auto& package : game->uiBlackMarket->listPackShop) buyable[package->pid] = package->GetAbleBuy();
    EXPECT_EQ(buyable, (std::map<std::string, bool>{{"nx_growth_pack", true},
                                                    {"nx_premium_pack", true},
                                                    {"nx_upgradeparts_pack", false},
                                                    {"nx_upgradeplus_pack", false}}));
    // The three tabs must also open with a list as short as this.
    for (const EBlackTap tab : {EBlackTap::ePack, EBlackTap::eBpt, EBlackTap::eUrn}) OpenShop(tab);
}

TEST_F(MarketTest, WhoTapsAPriceInMoneyGetsAnAnswer) {
    Object::Make("settings")->Add<PublicVar>();
    // Waits until the notice has gone before it returns. Otherwise the next check could be met by
    // the notice of the tap before.
    const auto expectAnswer = [this] {
        Do({"see STRKEY#COMINGSOON"});
        EXPECT_TRUE(popups->bShowingNotice);
        Settle(90);
        EXPECT_FALSE(popups->bShowingNotice);
    };
    OpenShop(EBlackTap::ePack);
    Do({"tap btnsRadioTap 2", "tap btnsRadioTap 1", "tap scrollviewItemPackage//btnItem"});
    expectAnswer();
    Do({"tap scrollviewItemPackage//btnItem 5", "tap Pop_Blackmarket_Package//btnItem"});
    expectAnswer();
    Do({"back", "tap btnsRadioTap 5", "tap scrollviewItemBlackRes"});
    expectAnswer();
}

// The refused hunt must cost nothing, so after two attempts exactly one charge is missing. The
// second tap also shows that the button was freed.
TEST_F(MarketTest, AHuntTakesAChargeAndARefusedOneFreesItsButton) {
    OpenShop(EBlackTap::eWanted, EBlackMenu::eWanted);
    const int charges = game->uiBlackMarket->tempOutput->GetNowChargeCount();
    server.Refuse("do_arrest_get_mission.php", 108);
    Do({"tap scrollViewWanted/btnFuncion", "tap okBtn"});

    server.Behave();
    Do({"tap scrollViewWanted/btnFuncion", "see STRKEY#WANTED#PROGRESSING"});
    EXPECT_EQ(game->uiBlackMarket->tempOutput->GetNowChargeCount(), charges - 1);
}

// The table's size is the number of the last hunt, so one more stands for a captain who has
// finished them all. The dot must show for the first and be gone for the second.
TEST_F(MarketTest, TheLastWantedShipHasADotAndNobodyAfterIt) {
    const int last = www->dicLUTArrest.Size();
    for (const int hunt : {last, last + 1}) {
        server.Arrange([hunt](Captain& captain) { captain.hunt = hunt; });
        // The new number reaches the game only with a fresh reply, so it is asked for before the
        // marks are checked.
        www->ReqSubHome([this](ReqSubHomeOutput& rest) { game->ReceivedSubHome(rest); });
        Settle();
        game->CheckNewMark();
        EXPECT_EQ(game->uiBlackMarket->btnWanted->object->Get<UIButton>()->newMark->Active(), hunt == last);
    }
}

// The map was loaded before the hunt began, so the hunted ship is not among its objects yet.
// Closing the market has to put it there, where the last command looks for it.
TEST_F(MarketTest, WhomSheHuntsFromTheMapIsOnItWhenTheMarketCloses) {
    game->OpenSector(-1, false, false, -1);
    Settle(30);
    OpenShop(EBlackTap::eWanted, EBlackMenu::eWanted);
    Do({"tap scrollViewWanted/btnFuncion", "wait DialogPop", "sleep 1", "while DialogPop back", "back", "sleep 2",
        "approach 20001"});
}

TEST_F(MarketTest, RumoursAndTheWantedShipLoseTheirDotsOnceTheyHaveBeenSeen) {
    const auto dotOf = [this](EBlackMenu menu) {
        return game->uiBlackMarket->btnsMenuRadio[static_cast<size_t>(menu)]->newMark;
    };
    server.Arrange([](Captain& captain) {
        captain.rumors.clear();
        // Both rumours are made unheard, so that the second can follow the first.
        for (const int questOfRumour : {31, 32}) std::erase(captain.quests, questOfRumour);
    });
    // Cleared first, so the dot checked below has to come from the events in the reply.
    game->homeNotice->is_rumor_notice = 0;
    www->ReqHomeOne([](ReqHomeOneOutput& home) { EventManager::instance()->MainCheckWithData(home.arrEvent, false); });
    Settle();
    game->homeNotice->is_arrest_notice = 1'000;
    game->CheckNewMark();
    ASSERT_TRUE(dotOf(EBlackMenu::eRumor)->Active() && dotOf(EBlackMenu::eWanted)->Active());

    OpenShop(EBlackTap::eWanted, EBlackMenu::eWanted);
    EXPECT_FALSE(dotOf(EBlackMenu::eWanted)->Active());
    Do({"tap btnsMenuRadio 2", "wait scrollViewItemRumor", "tap scrollViewItemRumor", "wait DialogPop", "sleep 1",
        "while DialogPop back"});
    // Who has heard the first is told of the second, and finds it on top.
    EXPECT_TRUE(dotOf(EBlackMenu::eRumor)->Active());
    EXPECT_EQ(game->uiBlackMarket->listRumor.size(), 2u);
    Do({"tap scrollViewItemRumor"});
    Settle();
    // Counting the marks again must not bring back the dot of a rumour that has been heard.
    game->CheckNewMark();  // as after the purchase of a blueprint
    EXPECT_FALSE(dotOf(EBlackMenu::eRumor)->Active());
}

// Opening the collector is the first call for his list and the expired goods cause the second.
// Once he is closed, expired goods must cause none.
TEST_F(MarketTest, TheCollectorTakesHisPriceAndIsAskedForANewListOnlyWhileHeIsOpen) {
    Do({"market collector", "wait scrollItem", "sleep 0.5", "tap btnBuy", "tap btnOk", "wait ItemCraftEff", "sleep 1"});
    EXPECT_EQ(Owned(601), 40 - game->uiCollector->listItem.front()->price);
    ExpectBooksAgree();
    // This step takes away the effect of the purchase, and the collector stays open beneath it.
    // The Back after the first count is the one that closes him.
    Back();

    const auto runOut = [this] {
        // Leaves the goods one second, so the 5 seconds of sleep go well past the end.
        for (const auto& product : game->uiCollector->listItem) product->dt_refresh_item = 1;
        Do({"sleep 5"});
    };
    runOut();
    EXPECT_EQ(server.Calls("sc_shop_collector.php"), 2);
    Back();
    runOut();
    EXPECT_EQ(server.Calls("sc_shop_collector.php"), 2);
}

// The question about a paid renewal is still open when the free one happens. Its answer would then
// pay for replacing goods that the player has not seen, so it must send nothing.
TEST_F(MarketTest, WhoeverIsAskedWhileTheCollectorRenewsHisGoodsDoesNotPayForOthers) {
    Do({"market collector", "wait scrollItem"});
    // Ten seconds are left. The question opens after about 2 of them, and the 15 that follow run
    // past the end.
    Pass(game->uiCollector->remindTime - 10);
    Do({"sleep 2", "tap btnRefresh", "sleep 15"});
    EXPECT_GT(game->uiCollector->remindTime, 20'000);
    Do({"tap btnOk"});
    Settle(5);
    EXPECT_EQ(server.Calls("do_refresh_collectorshop_list.php"), 0);
}

// The second call is refused, and the count stays at two during the pause, so a refusal does not
// set off a stream of requests. Later the collector has to ask again by himself, which the running
// countdown proves.
TEST_F(MarketTest, AfterARefusedRenewalTheCollectorIsAskedAgain) {
    Do({"market collector", "wait scrollItem"});
    server.Refuse("sc_shop_collector.php", 0);
    for (const auto& product : game->uiCollector->listItem) product->dt_refresh_item = 1;
    Do({"tap okBtn", "sleep 5"});
    EXPECT_EQ(server.Calls("sc_shop_collector.php"), 2);
    server.Behave("sc_shop_collector.php");
    Do({"sleep 15"});
    EXPECT_GT(game->uiCollector->remindTime, 0);
}

// No frames run in the background, so a countdown that only counts frames would fall behind. Each
// has to drop by at least the 500 seconds that passed.
TEST_F(MarketTest, CountdownsGoOnInTheBackground) {
    Do({"market collector", "wait scrollItem"});
    const int collector = game->uiCollector->remindTime;
    Do({"background 500", "sleep 2"});
    EXPECT_LE(game->uiCollector->remindTime, collector - 500);
    Back();

    // Sets the end far enough ahead that the countdown cannot run out during the 500 seconds.
    server.Arrange([](Captain& captain) { captain.chargesFull = captain.now + 5'000; });
    OpenShop(EBlackTap::ePack, EBlackMenu::eWanted);
    const int64_t charges = game->uiBlackMarket->tempOutput->dt_remain_full_charge;
    Do({"background 500", "sleep 2"});
    EXPECT_LE(game->uiBlackMarket->tempOutput->dt_remain_full_charge, charges - 500);
}

// Of the ten inputs only " +42 " may be sent: spaces around the number and one plus sign are
// allowed. Refused are empty text, letters, separators, fractions, a double sign, 0 and negative
// numbers, 10000001 as too large, and 99999999999, which does not even fit into 32 bits.
TEST_F(MarketTest, TheGameOfNumbersSendsOnlyWholeNumbersInItsRange) {
    Do({"market numbers", "wait PickGamePop"});
    for (const char* typed : {"", "abc", "1,000", "1.5", "0", "-5", "+-5", "10000001", "99999999999", " +42 "}) {
        popups->pickGamePopup->inputTxt->Set(typed);
        popups->pickGamePopup->inputBtn->Click();
        // Lets a reply come in before the next input, so a request still under way cannot be what
        // holds the next one back.
        Arrive();
    }
    EXPECT_EQ(server.Calls("do_pick_game_enter.php"), 1);
    EXPECT_EQ(popups->pickGamePopup->output->my_cur_pick_num, 42);
}

}  // namespace
