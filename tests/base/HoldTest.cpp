// The hold and the formations: what stands on the ship is what the server has there.
#include "base/construction/Repairs.h"
#include "base/construction/UIConstructionPanel.h"
#include "base/hold/ButtonFormation.h"
#include "base/hold/SubUICargoEditLayout.h"
#include "base/hold/UICargoPanel.h"
#include "base/hold/UIFormationSide.h"
#include "dormant/ScrollViewFormation.h"
#include "dormant/SubUICargoFormation.h"
#include "dormant/UIFormationPop.h"
#include "engine/drawing/Camera.h"
#include "engine/templates/Templates.h"
#include "engine/widgets/Canvas.h"
#include "game/home/UIMainPanel.h"
#include "partsui/equipment/Equipment.h"
#include "server/rules/Ship.h"
#include "shared/replies/FormationReplies.h"
#include "tests/partsui/PartsTest.h"

namespace {

// Plays a captain who stows parts, takes them out again and edits, saves and applies formations,
// by scripted input against a server that the tests control. The constructor leaves the hold open,
// so a test begins there. After a step the client's ship, its formation in force and its hold are
// compared with the server's record of the captain. The client keeps its own copy of that state,
// so a test that sets damage by hand for both has to set it twice. Refusals and delayed replies
// show what the client does while the two could drift apart.
class HoldTest : public PartsTest {
protected:
    HoldTest() {
        Preferences::SetInt(Concat("PRE_CARGO_FIRST_ENTER_", www->id_user), 0);
        game->OpenCargo({});
        Settle();
    }
    void Stow(int kind) {
        Select(kind);
        Play({"tap partsBottomMenuBtns 1"});
    }
    // Compares places as sets of id, x and y, so the order of the lists doesn't matter. A part
    // that was moved, lost or added on one side alone makes the sets differ.
    void ExpectSameShipAsServer() {
        std::set<std::array<int, 3>> ours, inFormation, theirs;
        for (const Ref<PartsController>& part : ships->myShip->listParts)
            ours.insert({part->dataParts->id_parts, part->dataParts->x, part->dataParts->y});
        // The number of the current formation counts from one and the list from zero: formation 1
        // is read at index 0.
        for (const auto& entry : UIFormationSide::FormationAt(www->nx_basic->current_formation - 1)->arr_parts)
            inFormation.insert({entry->id_parts, entry->x, entry->y});
        server.Arrange([&](Captain& captain) {
            for (const OwnPart& part : captain.parts)
                if (!part.stored) theirs.insert({part.id, part.x, part.y});
            // The server keeps stowed parts in the same list and only marks them as stored, so its
            // total is the ship and the hold together. With 20 parts on the ship and 1 in the hold
            // it must have 21.
            EXPECT_EQ(captain.parts.size(), ours.size() + ships->myShip->listCargo.size());
        });
        EXPECT_EQ(ours, theirs);
        EXPECT_EQ(inFormation, theirs);
        ExpectSameAsServer();
    }
    // Unlocks the second formation and opens it in the editor.
    void EditSecondFormation() {
        // The second button is tapped twice because the first tap only leads to the question that
        // btnOk confirms. The slot can be picked and edited after that.
        Play({"tap FormationSide//btnArrow", "tap arr_btnformation 2", "tap PopupParent//btnOk",
              "tap arr_btnformation 2", "tap btnEdit"});
    }
    size_t InHold() const { return ships->myShip->listCargo.size(); }
};

TEST_F(HoldTest, AStowedPartLeavesItsEquipmentAndComesBackByTap) {
    Equipment::PutIn(*PartOfKind(ATK_vulcan), inventory->GetHaveItem(1008), 1);
    Stow(ATK_vulcan);
    EXPECT_EQ(InHold(), 1u);
    ExpectSameShipAsServer();

    // A refused request must leave the part where it was, on the client too: the hold still counts
    // one and the ships still agree.
    server.Refuse("do_parts_cargo_out.php", 42);
    Play({"tap holdList//scrollItem"});
    CloseMessages();
    EXPECT_EQ(InHold(), 1u);
    ExpectSameShipAsServer();

    // The same tap has to work once the server answers as usual, so the refusal may leave nothing
    // behind that blocks the part.
    server.Behave();
    Play({"tap holdList//scrollItem"});
    EXPECT_EQ(InHold(), 0u);
    ExpectSameShipAsServer();
}

TEST_F(HoldTest, TheWholeShipLiesBesideTheList) {
    const Rect &list = *game->uiCargo->canvasRenderer->object->rect,
               &aside = *game->uiCargo->subUICargoLayout->object->rect;
    const auto onScreen = [&](float x) { return Camera::Main()->ToScreen({x, 0, 0}).x; };
    // The ship reaches from firstObjectPosX to the left by shipSizeX, so the difference is its
    // left end. That end must lie to the right of the list's right edge on the screen.
    const auto expectBeside = [&] {
        EXPECT_GT(onScreen(ships->myShip->firstObjectPosX - ships->myShip->shipSizeX),
                  list.ToScreen(list.Own().High()).x);
    };
    expectBeside();
    Play({"tap FormationSide//btnArrow", "tap arr_btnformation 1",
          "tap btnEdit"});  // The formation in force has a list on each side.
    expectBeside();
    // In the editor the right end counts as well, since the second list begins there.
    EXPECT_LT(onScreen(ships->myShip->firstObjectPosX), aside.ToScreen(aside.Own().low).x);
    Play({"tap subUICargoLayout/btnCancel", "tap PopupParent//btnOk"});
    expectBeside();
    Stow(ATK_vulcan);  // The camera followed the part.
    expectBeside();
}

TEST_F(HoldTest, ADamagedPartThatIsTappedOutCanBeRepaired) {
    // The record is held on its own, because the part is off the ship while its damage is set.
    const Shared<Parts> gun = PartOfKind(ATK_vulcan)->dataParts;
    Stow(ATK_vulcan);
    // The damage is set here and on the server while the part lies in the hold. Only taking it out
    // can then bring it into the list of broken parts.
    gun->durability = 40;
    server.Arrange([&](Captain& captain) {
        for (OwnPart& part : captain.parts)
            if (part.id == gun->id_parts) part.durability = gun->durability;
    });
    Play({"tap holdList//scrollItem"});
    // Exactly one entry: none would leave the part without a repair, and two would list it twice.
    EXPECT_EQ(std::ranges::count(ships->listBroken, gun->id_parts, &BrokenParts::id_parts), 1);
}

TEST_F(HoldTest, APartThatIsDraggedOutJoinsTheFormation) {
    // The place has to be read before the part is stowed, while it still stands there.
    const Vec3 place = PartOfKind(ATK_vulcan)->object->Position();
    Stow(ATK_vulcan);
    // The script counts in units of the canvas and the camera in pixels of the screen. At a scale
    // factor of 2, pixel 600 becomes 300.
    const Vec2 drop = Camera::Main()->ToScreen(place) / Canvas::Of(*game->uiCargo->object)->ScaleFactor();
    Play({Format("drag holdList//scrollItem {0} {1} 0.6", drop.x, drop.y).c_str()});
    EXPECT_EQ(InHold(), 0u);
    ExpectSameShipAsServer();
}

// The back key, then a second finger on the button that leaves the hold.
TEST_F(HoldTest, NobodyLeavesTheHoldWhileAPartIsCarriedOutOfIt) {
    Stow(ATK_vulcan);
    const auto leave = [&] {
        const Rect& back = *game->uiCargo->btnShip->object->rect;
        Do({"back"});
        for (const Touch::Phase phase : {Touch::Phase::Began, Touch::Phase::Ended}) {
            // This finger has a number of its own, so the drag of the first one goes on. The
            // frames after each phase let the press be handled before the release.
            Input::Feed({.finger = 1, .position = back.ToScreen(back.Own().Centre()), .phase = phase});
            Frames(2);
        }
    };
    // The part is already being carried when she tries to leave, so both attempts must fail and
    // the release still puts it on the ship.
    Do({"press holdList//scrollItem", "move by 60 0", "move by 500 50"});
    leave();
    Play({"release"});
    EXPECT_TRUE(game->IsOnTop(game->uiCargo));
    EXPECT_EQ(InHold(), 0u);
    ExpectSameShipAsServer();

    // Once she has left, the drag that she began before takes nothing out.
    Stow(ATK_vulcan);
    // A move of 15 is not yet a drag that holds her back, so this time leaving works. The longer
    // moves that follow belong to a hold that is closed.
    Do({"press holdList//scrollItem", "move by 15 0"});
    leave();
    Do({"move by 60 0", "move by 500 50"});
    Play({"release"});
    EXPECT_TRUE(game->IsMain());
    EXPECT_EQ(InHold(), 1u);
    ExpectSameShipAsServer();
}

TEST_F(HoldTest, TheInterfaceComesBackHoweverADragOfTheWholeShipEnds) {
    Play({"tap FormationSide//btnArrow", "tap arr_btnformation 1", "tap btnEdit", "tap btnSelectAll"});
    // The back key comes in the middle of the drag, between two moves, and the finger is lifted
    // only afterwards.
    Do({"press MyShip//parts_def_section_lv8", "move by 60 60", "back", "move by 20 20"});
    Play({"release", "sleep 1"});
    EXPECT_EQ(CanvasGroup::Above(*game->uiPanel).alpha, 1);
}

TEST_F(HoldTest, ASaleBringsWhatWasShown) {
    const size_t before = ships->myShip->listParts.size();
    Select(ATK_vulcan);
    // The second question is answered only if it comes up, so the sale goes through with or
    // without it.
    Play({"tap partsBottomMenuBtns 2", "tap PartsSellPopup//btnOk", "if BasePopSelect tap BasePopSelect//btnOk"});
    EXPECT_EQ(ships->myShip->listParts.size(), before - 1);
    ExpectSameShipAsServer();
}

TEST_F(HoldTest, AFormationIsSavedAndAppliedUnlessThatIsRefused) {
    EditSecondFormation();
    Play({"tap scrollRect//scrollItem"});  // The gun that is being upgraded was set aside.
    Stow(ATK_vulcan);
    Play({"tap subUICargoLayout/btnSave", "tap PopupParent//btnOk"});
    // Saving the second formation without the gun must not touch the ship that flies the first
    // one.
    EXPECT_EQ(InHold(), 0u);  // The first formation is still in force.
    ExpectSameShipAsServer();

    // The refusal must leave both the number of the formation and the ship as they were, with the
    // gun still aboard.
    server.Refuse("do_formation_apply.php", 54);
    Play({"tap arr_btnformation 2"});
    CloseMessages();
    EXPECT_EQ(www->nx_basic->current_formation, 1);
    ExpectSameShipAsServer();

    server.Behave();
    Play({"tap arr_btnformation 2"});
    // Now the formation is applied, and the gun that it leaves out goes into the hold.
    EXPECT_EQ(InHold(), 1u);
    ExpectSameShipAsServer();
}

// Her store is full, and still she loses nothing.
TEST_F(HoldTest, WhatAnIronWorksHasMadeIsHersWhenItLeavesTheShip) {
    EditSecondFormation();
    Play({"tap scrollRect//scrollItem"});
    Stow(PD_iron);
    Play({"tap subUICargoLayout/btnSave", "tap PopupParent//btnOk"});
    // The iron is filled up to its limit, so whatever the works has made finds no ordinary room.
    Give({Concat("do=stocks iron=", ships->GetMyCCParts()->max_iron_num).c_str()});
    // Lets one round of production end, then takes the works off the ship by the given steps. With
    // 1000 iron in store and 50 made, at least 1050 must be there afterwards, above the limit. The
    // sum is taken before the steps, while the works can still be found.
    const auto leave = [this](std::initializer_list<std::string> steps) {
        Pass(PartOfKind(PD_iron)->generalLutParts->pd_sec);
        const int64_t all = www->nx_basic->iron_num + PartOfKind(PD_iron)->generalLutParts->pd_num;
        Select(PD_iron);
        Play(steps);
        EXPECT_GE(www->nx_basic->iron_num, all) << *steps.begin();
        ExpectSameShipAsServer();
    };
    leave({"tap arr_btnformation 2"});
    // The first formation includes the works, so applying it brings the works back for the next
    // way of leaving.
    Play({"tap arr_btnformation 1"});
    leave({"tap partsBottomMenuBtns 1"});  // into the hold
    Play({"tap holdList//scrollItem"});
    leave({"tap arr_btnformation 1", "tap btnEdit", Concat("select ", PD_iron), "tap partsBottomMenuBtns 1",
           "tap subUICargoLayout/btnSave", "tap PopupParent//btnOk"});
    Play({"tap holdList//scrollItem"});
    // The sale comes last because the works is gone for good after it.
    leave({"tap partsBottomMenuBtns 2", "tap PartsSellPopup//btnOk", "if BasePopSelect tap BasePopSelect//btnOk"});
}

TEST_F(HoldTest, NobodyRepairsAllBeforeItsPriceCountsThePartsOutOfTheHold) {
    EditSecondFormation();
    Play({"tap scrollRect//scrollItem"});
    Stow(ATK_vulcan);
    Play({"tap subUICargoLayout/btnSave", "tap PopupParent//btnOk"});
    server.Obey("do=damage count=40 durability=40");
    game->FetchRepairs();
    Play({"tap arr_btnformation 2"});
    // The price with the damaged gun in the hold is the one to compare with later.
    const int64_t withoutIt = Repairs::PriceOfRest().food;

    Http::DelayReplies(1);
    // The reply is held back, so the page of repairs opens while the gun is still on its way out
    // of the hold. A price shown now would leave the gun out, which is why the button has to wait.
    Do({"tap arr_btnformation 1"});
    game->OpenConstruction(EConstructPage::repair, EConstructTap::none);
    const Ref<Button> repairAll = game->uiConstruction->m_btn_repair_immediately;
    EXPECT_FALSE(repairAll->interactable);
    Http::DelayReplies(0);
    Settle();
    EXPECT_TRUE(repairAll->interactable);
    EXPECT_GT(Repairs::PriceOfRest().food, withoutIt);
}

TEST_F(HoldTest, ASlowServerSellsOneSlotAtATime) {
    Play({"tap FormationSide//btnArrow"});
    const Rect& slot = *game->uiFormationSideBtn->arr_btnformation[1]->btn->object->rect;
    // The place is worked out once and touched by its coordinates, so the second touch lands there
    // whatever has opened meanwhile.
    const glm::ivec2 place = slot.ToScreen(slot.Own().Centre());
    Http::DelayReplies(3);
    // Each round takes about half a second and the reply three, so the second touch comes while
    // the first purchase is still open. It must not lead to a second request.
    for (int times = 0; times < 2; ++times)  // The next slot costs more than this popup says.
        Do({Concat("touch ", place.x, " ", place.y), "sleep 0.5",
            "if BasePopupSelectRes tap BasePopupSelectRes//btnOk"});
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(server.Calls("do_formation_add.php"), 1);
}

TEST_F(HoldTest, WhatIsSetAsideBlocksSavingAndReturnsOnLeaving) {
    EditSecondFormation();
    Play({"tap btnRemoveAll", "tap subUICargoLayout/btnSave", "see STRKEY#NOTYETPARTSONEDITLAYOUT"});
    // One part stays on the ship even when all are removed, so the count goes from 1 to 2 when the
    // first one returns.
    EXPECT_EQ(ships->myShip->listParts.size(), 1u);
    EXPECT_THAT(game->uiMain->txtAllPower->text, testing::HasSubstr(">0/"));
    CloseMessages();
    Play({"tap scrollRect//scrollItem"});
    EXPECT_EQ(ships->myShip->listParts.size(), 2u);
    Play({"tap subUICargoLayout/btnCancel", "tap PopupParent//btnOk"});
    EXPECT_FALSE(ships->bEditLayoutMode);
    ExpectSameShipAsServer();
}

TEST_F(HoldTest, AWreckThatTheEditorTriesOutStaysOneWhenARepairEnds) {
    const Shared<Parts> gun = PartOfKind(ATK_vulcan)->dataParts;
    Stow(ATK_vulcan);
    // The gun becomes a wreck while it lies in the hold, and the editor then puts it on the ship
    // only for a trial.
    gun->durability = 0;
    EditSecondFormation();
    Play({"tap holdList//scrollItem"});
    ASSERT_TRUE(PartOfKind(ATK_vulcan));
    // Resetting the list of repairs goes over the ship while the wreck stands there, and must not
    // make it whole.
    game->ResetRepairList();
    EXPECT_EQ(gun->durability, 0);
}

TEST_F(HoldTest, ALoginDuringTheEditorEndsIt) {
    EditSecondFormation();
    ships->bPaintShowmode = true;  // and that of a coat of paint, which touches on parts end
    www->ReLogin();
    Do({"wait ReLoginScene", "wait GameScene 20"});
    Settle(90);
    // The login loads the scene anew, so the managers have to be fetched again before they are
    // used.
    game = GameManager::instance();
    popups = PopupManager::instance();
    CloseMessages();
    EXPECT_FALSE(ships->bPaintShowmode);
    game->OpenCargo({});
    Settle();
    Stow(ATK_vulcan);
    EXPECT_EQ(InHold(), 1u);
    ExpectSameShipAsServer();
}

TEST_F(HoldTest, TheEditorDoesNotOpenWhileTheHoldCloses) {
    Play({"tap FormationSide//btnArrow", "tap arr_btnformation 1"});
    Input::FeedKey("Escape");
    Settle(5);
    // The button is clicked directly, so the click arrives even though the hold is already on its
    // way out.
    game->uiFormationSideBtn->btnEdit->Click();
    Settle();
    EXPECT_TRUE(game->IsMain());
    EXPECT_FALSE(ships->bEditLayoutMode);
}

TEST_F(HoldTest, APartThatIsBeingStowedWhenTheEditorOpensStaysInTheHold) {
    Select(ATK_vulcan);
    // Nothing settles between stowing and opening the editor, so the editor starts before the
    // stowing is done. Leaving it must not put the gun back from an older picture of the ship.
    game->uiCargo->OnPartsCargo();
    game->uiCargo->SelectDispatch(0);
    Settle();
    game->uiCargo->ExitEditLayout();
    Settle();
    EXPECT_EQ(InHold(), 1u);
    ExpectSameShipAsServer();
}

TEST_F(HoldTest, AFormationIsJudgedByWhatItLeavesOut) {
    // Builds a trial formation from a copy of the first one, takes out the given kinds and has it
    // judged in the second place.
    const auto without = [this](auto... kinds) {
        const auto formation = Make<FormationInfoNew>(*UIFormationSide::FormationAt(0));
        for (const int kind : {kinds...}) {
            const int id_parts = PartOfKind(kind)->dataParts->id_parts;
            std::erase_if(formation->arr_parts, [=](const auto& entry) { return entry->id_parts == id_parts; });
        }
        // Whatever an earlier trial left is cut off first, so the new formation always lands at
        // index 1, the one that is checked.
        ships->listFormatonInfoNew.resize(1);
        ships->listFormatonInfoNew.push_back(formation);
        return game->uiFormationSideBtn->CheckFormation(1);
    };
    EXPECT_EQ(game->uiFormationSideBtn->CheckFormation(3), EErrorFormation::add);
    EXPECT_EQ(without(504), EErrorFormation::construct);
    EXPECT_EQ(without(DEF_section), EErrorFormation::none);
    // The same formation was fine a moment ago. Only the repair that now runs on the section
    // forbids leaving it out.
    game->uiPartsBottomMenu->RepairParts(PartOfKind(DEF_section)->dataParts);
    Settle();
    EXPECT_EQ(without(DEF_section), EErrorFormation::repair);
    // The hold is made just as large as the gun. If the gun takes 5, the limit is 5: the gun alone
    // still fits, and with the food works it is too much.
    www->nx_basic->cargo_max_population = www->GetLUTParts(ATK_vulcan)->population_parts;
    EXPECT_EQ(without(ATK_vulcan), EErrorFormation::none);
    EXPECT_EQ(without(ATK_vulcan, PD_food), EErrorFormation::cargo_inc);
}

// The second formation leaves out a gun, the food works and the craft factory.
TEST_F(HoldTest, PartsComeOutOfTheHoldAsTheServerHasThem) {
    constexpr int kOrders = 8;
    const std::array leftOut = {PartOfKind(ATK_vulcan)->dataParts, PartOfKind(PD_food)->dataParts,
                                PartOfKind(IC_production)->dataParts};
    const auto& [gun, foodWorks, factory] = leftOut;
    // The second layout is a copy of the first without the three parts, and the craft start at
    // zero so that they can be counted at the end.
    server.Arrange([&](Captain& captain) {
        captain.hold = 500;
        captain.craft1 = captain.craft2 = captain.craft3 = 0;
        Layout& other = captain.layouts.emplace_back(captain.layouts[0]);
        for (const Shared<Parts>& part : leftOut)
            std::erase_if(other.places, [&](const Place& place) { return place.id_parts == part->id_parts; });
    });
    // The layout was made on the server alone, so the client has to fetch it before its buttons
    // are set up again.
    www->ReqFormationNew([this](ReqFormationNewOutput& told) { ships->SetForamtionInfo(told.arr_formation); });
    Give({});
    game->uiFormationSideBtn->InitFormationBtns();
    for (int i = 0; i < kOrders; ++i) www->DoItctConstruct(false, 1, i + 1, i, {});
    game->OpenInterceptor(false);
    Settle();
    Back();
    const auto ordersOfServer = [this] {
        size_t orders = 0;
        server.Answer("sc_parts_repair.php", Concat(R"({"skey":")", www->skey, "\"}"));  // settles what has ended
        server.Arrange([&](Captain& captain) { orders = captain.orders.size(); });
        return orders;
    };

    game->uiFormationSideBtn->arr_btnformation[1]->btn->Click();
    Settle();
    server.Arrange([&](Captain& captain) { PartOf(captain, gun->id_parts).durability = 0; });
    gun->durability = 0;
    Pass(86'400);
    Settle();
    // A whole day has passed, yet orders remain, because the factory that builds them lies in the
    // hold. The server must have stopped at the same number.
    const size_t waiting = ships->GetListPdItct().size();
    EXPECT_GT(waiting, 0u);
    EXPECT_EQ(ordersOfServer(), waiting);
    server.Arrange([this](const Captain& captain) {
        EXPECT_EQ(game->uiCargo->GetInventoryPopulation(), Population(captain, true));
    });

    game->uiFormationSideBtn->arr_btnformation[0]->btn->Click();
    Settle();
    EXPECT_EQ(PartOfKind(ATK_vulcan)->eState, EPartsState::destroyed);
    // The day in the hold must not count as production: the clock of the food works shows less
    // than a minute.
    EXPECT_LT(foodWorks->GetPdTime(), 60);
    Pass(86'400);
    Settle();
    EXPECT_TRUE(ships->GetListPdItct().empty());
    EXPECT_EQ(ordersOfServer(), 0u);
    // All eight orders became craft, none lost and none built twice by the stay in the hold.
    EXPECT_EQ(ships->strgItct->itct_num_401, kOrders);
}

TEST_F(HoldTest, ThePageOfFormationsOffersNoneWhilePartsAreDamaged) {
    const auto page = Instantiate<SubUICargoFormation>("Blocks/SubUICargoFormation", game->uiCargo->object);
    const auto formation = Make<FormationInfo>();
    formation->str_name = "Spear";
    formation->str_formation = inventory->GetPartsFormationString();
    page->InitFormation(game->uiCargo);
    // The second entry is null, so the page also has to cope with a place that has no formation.
    page->SetFormations({formation, nullptr});
    page->ShowFormationUI(0.3f);
    Play({"sleep 1", "see Spear", "tap formationCell", "see STRKEY#ERRORCANTUSEFORMATION"});
    EXPECT_FALSE(page->uiFormationpop->IsShowPop());
}

}  // namespace
