/*
 * Drives the inventory screen by taps against a test server: sorting, sales by count and in
 * batches, gift boxes, and the purchase of more slots. The fixture opens the screen over the
 * captain whom MarketTest provides, so each test starts with it settled. Several tests let the
 * server refuse a request first and then accept the same one. ExpectBooksAgree compares the game's
 * copy with the server's, so stocks that a test sets by hand must be set on both sides.
 */
#include "core/Utills.h"
#include "game/home/UIResouceInfoPanel.h"
#include "market/Goods.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "market/inventory/SubUIInventoryItem.h"
#include "shared/tables/GeneralLUTParts.h"
#include "ship/PartsManager.h"
#include "tests/market/Market.h"

namespace {

class InventoryTest : public MarketTest {
protected:
    static constexpr int kMonsterEye = 19, kMonsterBrain = 28, kBlueBrain = 29, kArtifact = 100;

    InventoryTest() {
        game->OpenInventory(EInventoryPage::inven, EInventoryTap::all);
        Settle(30);
    }

    // Clicks the first cell with this id directly, without a touch. FAIL needs a void function and
    // leaves this helper alone, so the test goes on after a miss.
    void TapItem(int id_lut_item) {
        for (const auto& cell : game->uiInventory->subUIinven->listInven)
            if (cell->myItem->id_lut_item == id_lut_item) return cell->btnItem->Click();
        FAIL() << "no item " << id_lut_item;
    }

    int64_t PriceOf(int id_lut_item) const { return www->dicLUTItem.At(id_lut_item)->sell_cost; }
    // Empties the food on both sides. Afterwards food_num equals the proceeds of a sale, and the
    // stores have room for them.
    void MakeRoomInStores() {
        server.Obey("do=stocks food=0");
        Player().food_num = 0;
    }
    // The question about full stores comes only where they are.
    void AgreeToAll() {
        // The first question needs time to appear, or the wait would find no popup and end at
        // once.
        Settle(20);
        WaitFor("the last question", [this] {
            if (popups->IsShowPop() != 0) DoAndSettle({"tap btnOk"}, 20);
            return popups->IsShowPop() == 0;
        });
    }
};

TEST_F(InventoryTest, BlueprintsComeFirstAndTheUpgraderLeadsTheBetterEquipment) {
    const auto item = [](int id, int count, int grade = 1) {
        return Make<MyItem>(MyItem{.id_lut_item = id, .item_num = count, .grade = grade});
    };
    // Expected are 78, 19, 999, then 912 with grade 4 before 912 with grade 2. The entry with
    // count 0 and the one with id 4711 are left out.
    const List<Shared<MyItem>> items = {item(912, 1, 2), item(19, 1), item(999, 1), item(912, 1, 4),
                                        item(78, 1),     item(28, 0), item(4711, 1)};
    game->uiInventory->SetInvenList(items);
    EXPECT_EQ(game->uiInventory->listInvenMyItem[0],
              (List<Shared<MyItem>>{items[4], items[1], items[2], items[3], items[0]}));
}

TEST_F(InventoryTest, ASaleByCountClosesItsPanelAndARefusedOneGivesTheItemsBack) {
    const int eyes = Owned(kMonsterEye);
    server.Refuse("do_item_sell.php", 109);
    TapItem(kMonsterEye);
    Do({"tap btnSale", "sleep 0.5", "tap btnSure", "if BasePopSelect tap btnOk", "tap okBtn", "gone SellPop"});
    EXPECT_EQ(Owned(kMonsterEye), eyes);

    server.Behave();
    MakeRoomInStores();
    // The item is still selected from the refused try. One tap on plus makes the count 2, hence
    // twice the price.
    Do({"tap btnSale", "sleep 0.5", "tap btnPlus", Concat("see ", 2 * PriceOf(kMonsterEye)), "tap btnSure"});
    AgreeToAll();
    EXPECT_EQ(Player().food_num, 2 * PriceOf(kMonsterEye));
    EXPECT_TRUE(game->IsOnTop(game->uiInventory));
    EXPECT_EQ(Owned(kMonsterEye), eyes - 2);
    ExpectBooksAgree();
}

TEST_F(InventoryTest, ABatchSaleSellsTheWholeStacksThatAreStillTicked) {
    const int64_t proceeds = Owned(kMonsterEye) * PriceOf(kMonsterEye) + Owned(kMonsterBrain) * PriceOf(kMonsterBrain);
    MakeRoomInStores();
    Do({"tap btnSaleAll"});
    // The second tap on kBlueBrain takes its tick away. kArtifact is tapped once, yet it adds
    // nothing to the proceeds and must still be owned.
    for (const int id : {kMonsterEye, kBlueBrain, kArtifact, kMonsterBrain, kBlueBrain}) TapItem(id);
    Do({"tap subUiBatchSale/btnSale", "see " + Utills::GetComma1000(proceeds)});
    PublicFunc::instance()->RefreshMyItem();  // An answer takes the ticks away while she is asked.
    AgreeToAll();
    EXPECT_EQ(Player().food_num, proceeds);
    EXPECT_EQ(Owned(kMonsterEye), 0);
    EXPECT_EQ(Owned(kMonsterBrain), 0);
    EXPECT_GT(Owned(kBlueBrain), 0);
    EXPECT_GT(Owned(kArtifact), 0);
    ExpectBooksAgree();
}

TEST_F(InventoryTest, TwoQuickTapsOpenOneGiftAndARefusedOneStaysShut) {
    const int gifts = Owned(kGiftBox);
    server.Refuse("do_gotcha.php", 105);
    TapItem(kGiftBox);
    Do({"tap btnUse", "wait PickPop", "gone PickPop", "tap okBtn"});

    server.Behave();
    const Ref<Button> use = game->uiInventory->subUIinven->object->FindByName("btnUse")->Get<Button>();
    // Two clicks in a row, with no wait for an answer between them.
    use->Click();
    use->Click();
    Do({"wait btnTake"});
    game->uiResouce->btnCore->Click();  // No shop opens over a gift, although its button is within reach for a moment.
    Do({"tap btnTake", "gone PickPop", "see STRKEY#TITLE#INVENTORY"});
    EXPECT_EQ(Owned(kGiftBox), gifts - 1);
    ExpectBooksAgree();
}

TEST_F(InventoryTest, GiftsStaySelectedUntilTheLastOneIsOpened) {
    TapItem(kGiftBox);
    // Here left is what remains after this opening: with two boxes it runs 1, 0, and the selection
    // must be empty at 0.
    for (int left = Owned(kGiftBox) - 1; left >= 0; --left) {
        Do({"tap btnUse", "wait btnTake", "tap btnTake", "gone PickPop"});
        const Shared<MyItem> selected = game->uiInventory->subUIinven->SelectedItem();
        EXPECT_EQ(selected ? selected->id_lut_item : 0, left > 0 ? kGiftBox : 0) << left;
    }
}

TEST_F(InventoryTest, TheNoticeAboutFullStoresDoesNotGiveAwayAGift) {
    const auto centre = game->PM()->GetMyCCParts();
    Player().food_num = centre->max_food_num;
    Player().iron_num = centre->max_iron_num;
    server.Obey(Concat("do=stocks food=", Player().food_num, " iron=", Player().iron_num));
    Settle();  // The notices from before are over.
    TapItem(kGiftBox);
    Do({"tap btnUse", "wait btnTake"});
    // The rest needs a gift that the full stores cannot take.
    ASSERT_EQ(game->uiBlueprintPickGame->reward_id, Goods::kFood) << "With these dice there was food in it.";
    EXPECT_FALSE(popups->GetShowingNotice());
    Do({"tap btnTake", "gone PickPop", "see STRKEY#MAIL#REST"});
    ExpectBooksAgree();
}

TEST_F(InventoryTest, AFullInventoryOffersRoomWhichARefusalTakesBack) {
    const int slots = Player().inven_num;
    EXPECT_TRUE(game->CheckInventoryEmpty(kMonsterEye, {}, slots));  // it stacks
    server.Refuse("do_add_inven.php", 6);
    // An item that does not stack needs a slot of its own, and all are taken, so the offer of more
    // room opens.
    EXPECT_FALSE(game->CheckInventoryEmpty(912, {}, slots));
    Do({"tap btnOk", "tap okBtn"});
    EXPECT_EQ(Player().inven_num, slots);

    server.Behave();
    Do({"tap btnAddInvenCount", "tap btnOk"});
    ExpectBooksAgree();
    EXPECT_EQ(Player().inven_num, slots + 50);

    PublicFunc::instance()->DelMyItem(kMonsterEye, 1000, true);
    EXPECT_FALSE(game->CheckInventoryEmpty(kMonsterEye, {}, slots + 50));  // Used up, it needs room again.
}

}  // namespace
