// The inventory's crafting pages: recipes, making and mixing.
#include "core/widgets/UIButton.h"
#include "game/home/UIMainPanel.h"
#include "market/inventory/ScrollViewInventoryItem.h"
#include "market/inventory/UIInventory.h"
#include "partsui/crafting/ItemCraftEffect.h"
#include "partsui/crafting/SubUICraftEquipMake.h"
#include "partsui/crafting/SubUICraftEquipMix.h"
#include "partsui/crafting/SubUICraftItem.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/equipment/GridViewEquip.h"
#include "shared/replies/FormationReplies.h"
#include "tests/partsui/PartsTest.h"

namespace {

// Plays the crafting pages through their buttons and compares the game with its server afterwards.
// The scripts name the widgets to tap, so the helpers depend on the right page being open.
class CraftingTest : public PartsTest {
protected:
    void Open(EInventoryTap tab) {
        game->OpenInventory(EInventoryPage::craft, tab);
        Settle();
    }
    int Owned(int kind) const { return inventory->GetHaveItem(kind)->item_num; }
    // Expects the making page with a free slot. Food and iron each ask for an amount, the chance
    // is read before the material is added, and the last tap starts the making.
    void MakePiece() {
        Play({"tap btnFoodAdd", "tap PopupParent//btnOk", "tap btnIronAdd", "tap PopupParent//btnOk", "see 47.64%",
              "tap btnMatAdd", "tap btnIcon", "tap PopupParent//btnOk", "tap btnCraftMake"});
    }
    // Taps the first tile and confirms, twice over. The button to confirm differs between pieces
    // and blueprints, so the caller names it.
    void PickTwo(const char* choose) {
        Play({"tap templateGridViewEquip", choose, "tap templateGridViewEquip", choose});
    }
};

TEST_F(CraftingTest, ARecipeIsAppliedOnlyWhenTheServerAgrees) {
    Open(EInventoryTap::craft_mat);
    server.Refuse("do_item_mix.php", 102);
    Play({"tap btnCrart", "sleep 2.5"});
    // The reveal must not open for a craft that was refused, and the time waited before gives it
    // the chance to do so wrongly.
    EXPECT_FALSE(PopupManager::IsOpenPop(popups->itemCraftEffect));
    CloseMessages();
    ExpectSameAsServer();

    server.Behave();
    Do({"tap btnPluss"});
    // The refresh must leave the chosen number alone: two are made and 5 are owned, where a single
    // craft in the next test ends with 4.
    inventory->RefreshMyItem();  // as after the answer to something else
    Play({"tap btnCrart", "wait ItemCraftEff 5"});
    EXPECT_EQ(Owned(101), 5);
    EXPECT_EQ(game->uiInventory->subUICraft->nCraftCount, 1);
    ExpectSameAsServer();
}

TEST_F(CraftingTest, ACraftThatIsLeftHalfwayStillArrives) {
    Open(EInventoryTap::craft_mat);
    // The page is left while the craft is still under way, and its result must be booked all the
    // same.
    Play({"tap btnCrart", "back", "sleep 2"});
    EXPECT_EQ(Owned(101), 4);
    ExpectSameAsServer();
}

TEST_F(CraftingTest, APieceIsMadeAndFinishedOrCollected) {
    Open(EInventoryTap::craft_make);
    const size_t before = Equipment::Spare().size();
    MakePiece();
    // The refusal concerns only the early finish. The making itself stays, so the same button
    // works once the server behaves.
    server.Refuse("do_equip_create_finish.php", 65);
    Play({"tap btnCraftfinish", "tap PopupParent//btnOk"});
    CloseMessages();
    server.Behave();
    Play({"tap btnCraftfinish", "tap PopupParent//btnOk", "wait ItemCraftEff"});
    CloseMessages();

    MakePiece();
    Back();
    Pass(5 * 3600);
    CloseMessages();
    Open(EInventoryTap::craft_make);
    // After five hours the piece is ready, and the same button now collects it without asking
    // first.
    Play({"see STRKEY#CRAFTEQUIPGET", "tap btnCraftfinish", "wait ItemCraftEff"});
    EXPECT_EQ(Equipment::Spare().size(), before + 2);
    for (const Shared<MyItem>& piece : Equipment::Spare()) {
        // The grade is read before the call, so the comparison holds even if GetEquipGrade were to
        // set it.
        const int told = piece->grade;
        EXPECT_EQ(piece->GetEquipGrade(*www, true), told) << piece->id_lut_item << " lies outside its grade's band";
    }
    ExpectSameAsServer();
}

TEST_F(CraftingTest, AFinishedPieceMarksTheMenuUntilSheHasSeenIt) {
    const Ref<UIButton> menu = game->uiMain->m_btn_inventory->object->Get<UIButton>();
    Open(EInventoryTap::craft_make);
    MakePiece();
    Back();
    Pass(5 * 3600);
    CloseMessages();
    // A visit to another screen brings the home screen back once more, and the mark has to outlast
    // that.
    game->OpenLogbook(0);
    Settle();
    Back();
    EXPECT_TRUE(menu->newMark->Active());
    Give({"do=item kind=101 count=1"});  // That fills the page anew on which she has left the inventory.
    EXPECT_TRUE(menu->newMark->Active());

    // The inventory is opened on a neighbouring page, because opening the making page itself would
    // already count as having seen the piece.
    Open(EInventoryTap::craft_mat);
    // Scripts count widgets from 1 and the array from 0, so this is the tab that "arrBtnTap 2"
    // taps.
    const Ref<Object> tab = game->uiInventory->arrBtnTap[1]->newMark;
    EXPECT_TRUE(tab->Active());
    Play({"tap arrBtnTap 2"});
    EXPECT_FALSE(tab->Active());
    Back();
    EXPECT_FALSE(menu->newMark->Active());
}

TEST_F(CraftingTest, AListOfSlotsThatComesLateLeavesWhatSheHasChosen) {
    Open(EInventoryTap::craft_make);
    const SubUICraftEquipMake& page = *game->uiInventory->subUICraftEquipMake;
    Http::DelayReplies(2);
    // Leaving the page and returning asks for the slots again. The slot and the food are chosen
    // while that answer is still two seconds away, and must still stand after it.
    Do({"tap arrBtnTap 1", "tap arrBtnTap 2", "tap List_CraftSlot 2", "tap btnFoodAdd", "tap PopupParent//btnOk"});
    Http::DelayReplies(0);
    Do({"sleep 3", "tap btnIronAdd", "tap PopupParent//btnOk"});
    Give({"do=item kind=101 count=1"});  // The list comes again.
    EXPECT_EQ(page.lastSelectitem->nIndex, 2);
    EXPECT_EQ(page.food, 10'000);

    Play({"tap btnCraftMake", "see STRKEY#EQUIPCREATING"});  // It takes the first slot that is free.
    EXPECT_EQ(page.lastSelectitem->nIndex, 1);
    Http::DelayReplies(2);
    Do({"tap List_CraftSlot 3", "tap btnFoodAdd", "tap PopupParent//btnOk", "tap arrBtnTap 1", "tap arrBtnTap 2"});
    EXPECT_EQ(page.lastSelectitem->nIndex, 1) << "The page begins anew.";
    // Slot 5 is chosen before the late list arrives. Its text is looked for after three seconds,
    // so the list has come and has not moved the choice.
    Do({"tap List_CraftSlot 5", "sleep 3", "see STRKEY#SLOTUNLOCK"});
    Http::DelayReplies(0);
}

TEST_F(CraftingTest, AListOfSlotsFromBeforeAMakingDoesNotHideIt) {
    Open(EInventoryTap::craft_mat);
    // Only the list asked for here is held back for six seconds. The making is sent later but
    // answered sooner, so the list that comes last knows nothing of it and must not overwrite it.
    Http::DelayReplies(6);
    Do({"tap arrBtnTap 2"});
    Http::DelayReplies(0);
    Do({"tap btnFoodAdd", "tap PopupParent//btnOk", "tap btnIronAdd", "tap PopupParent//btnOk", "tap btnCraftMake",
        "sleep 8", "see STRKEY#EQUIPCREATING"});
}

TEST_F(CraftingTest, AMakingGoesOnInTheBackground) {
    Open(EInventoryTap::craft_make);
    MakePiece();
    Play({"background 500"});
    // The seconds spent away have to come off the time left. It is read from the piece itself, not
    // from the text on the screen.
    EXPECT_LE(game->uiInventory->subUICraftEquipMake->lastSelectitem->equipItem->dt_create_end, 1300);
}

TEST_F(CraftingTest, OnlyPartnersOfAPieceCanBePicked) {
    Give({"do=item kind=999 count=2", "do=item kind=1008 count=1 grade=1", "do=item kind=1008 count=1 grade=4"});
    Open(EInventoryTap::craft_mix);
    SubUICraftEquipMix& page = *game->uiInventory->subUICraftEquipMix;
    const struct {
        int otherGrade;
        // A grade 1 piece goes with its own grade or an upgrader, a grade 4 piece only with its
        // own grade.
        std::set<int> grades;  // 0: the upgrader
    } cases[] = {{1, {0, 1}}, {4, {4}}};
    for (const auto& [otherGrade, grades] : cases) {
        page.CreateGridview(otherGrade, false);
        std::set<int> pickable;
        // A grey icon marks a tile that cannot be picked, so the set holds what is left.
        for (const auto& cell : page.object->GetAllInChildren<GridViewEquip>())
            if (!cell->imgEquipIcon->grey)
                pickable.insert(Equipment::IsUpgrader(*cell->equipItem) ? 0 : cell->equipItem->grade);
        EXPECT_EQ(pickable, grades);
    }
    // The grid was filled directly, without a pick behind it, so the page is reset before real
    // taps follow.
    page.ResetMix();
    // With one upgrader picked, a second one is refused, since an upgrader needs a piece. The
    // pause lets the message go before the next one is looked for.
    Play({"tap templateGridViewEquip", "tap subUiEquipInfo/btnBtn1", "tap templateGridViewEquip",
          "see STRKEY#ERR#UPGRADERSNEEDEQUIP", "sleep 4"});
    Play({Concat("tap templateGridViewEquip ", Equipment::Spare().size() - 1),  // The best stand last.
          "see STRKEY#ERR#UPGRADERSNEEDEQUIP#NOS"});
}

TEST_F(CraftingTest, TwoPiecesBecomeOneUnlessThatIsRefused) {
    Give({"do=item kind=1008 count=2 grade=1"});
    Open(EInventoryTap::craft_mix);
    const size_t before = Equipment::Spare().size();
    server.Refuse("do_equip_mix.php", 66);
    PickTwo("tap subUiEquipInfo/btnBtn1");
    Play({"tap btnMix"});
    CloseMessages();
    ExpectSameAsServer();

    server.Behave();
    // The pieces are picked anew without a reset, so a refused mix must have emptied both places
    // itself.
    PickTwo("tap subUiEquipInfo/btnBtn1");
    Play({"tap btnMix", "wait ItemCraftEff"});
    // Two pieces go and one comes.
    EXPECT_EQ(Equipment::Spare().size(), before - 1);
    ExpectSameAsServer();
}

TEST_F(CraftingTest, ARefusedMixOfBlueprintsEndsTheReveal) {
    Open(EInventoryTap::craft_mix);
    Play({"tap btnChangeMixRight"});
    PickTwo("tap subUiBpInfo//btnUse");
    server.Refuse("do_bp_mix.php", 112);
    Play({"tap btnMix", "sleep 2"});
    CloseMessages();
    // The reveal has begun before the answer. After the refusal it needs a moment to close, and
    // the inventory must then be on top again.
    Play({"sleep 2"});
    EXPECT_TRUE(game->IsOnTop(game->uiInventory));
    ExpectSameAsServer();

    server.Behave();
    game->uiInventory->subUICraftEquipMix->ResetMix();
    PickTwo("tap subUiBpInfo//btnUse");
    Play({"tap btnMix", "sleep 2"});
    // One call was refused and one went through, which shows that the button really asked again.
    EXPECT_EQ(server.Calls("do_bp_mix.php"), 2);
    ExpectSameAsServer();
}

}  // namespace
