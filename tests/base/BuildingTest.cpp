// Buying, upgrading and moving parts: whatever the server answers, the ship on the screen ends up as the server's.
#include "base/construction/Repairs.h"
#include "base/construction/UIConstructionPanel.h"
#include "base/craft/UIInterceptorPanel.h"
#include "boot/settings/UIOption.h"
#include "cells/ScrollViewItem.h"
#include "core/widgets/UIButton.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "game/home/UIMainPanel.h"
#include "game/home/UIResouceInfoPanel.h"
#include "map/universe/UIUniverse.h"
#include "market/UIBlackMarketPanel.h"
#include "partsui/UIPartsSideInfo.h"
#include "popups/drawer/ModalPopScrollView.h"
#include "server/rules/Ship.h"
#include "ship/HomeZoom.h"
#include "ship/UITouchPop.h"
#include "tests/partsui/PartsTest.h"

namespace {

// Tests order work through the game's own calls or by tapping, let the replies come in, and then
// hold the ship on the screen against the captain on the server. Parts are kept by id, since a
// reload can replace the objects behind them. An answer is chosen with Refuse, Stall or Behave
// before the step it is meant for.
class BuildingTest : public PartsTest {
protected:
    // A robot is at work on a gun from the start.
    BuildingTest() {
        // An upgrade takes the blueprints named in the row of the next level, so a gun of level 1
        // gets the set of level 2.
        for (const int kind : {ATK_vulcan, ATK_large_vulcan}) {
            const auto next = www->GetGeneralParts(kind, PartOfKind(kind)->dataParts->level + 1);
            // A number below 1 means that this level asks for no set, so there is none to look up.
            if (next->upgrade_bp_set < 1) continue;
            for (const auto& [item, count] : www->GetLUTBpSet(next->upgrade_bp_set)->Items())
                if (item > 0) server.Obey(Format("do=item kind={0} count={1}", item, count));
        }
        Give({"do=stocks food=1000000 iron=1000000 uranium=50000"});
        game->RebuildHomeShip();
    }
    int IdOf(int kind) const { return PartOfKind(kind)->dataParts->id_parts; }
    Ref<PartsController> Part(int id) const { return ships->GetPartsController(id, *ships->myShip); }
    void Upgrade(int id) { game->OnUpgradeParts(Part(id), EErrorMessage::none); }
    // The price follows from the time left at this moment, so work has to be under way in the
    // game's own record. The server need not have answered its order yet.
    void Finish(int id) {
        game->FinishPartsNow(id, inventory->GetUraniumFromTime(Part(id)->dataParts->GetBuildRemainTime(), true));
    }
    // Buys the first card of the tab and leaves the gun on the ship without a fixed place. The
    // order goes out with btnOk; until then btnCancel or the back button drops it.
    void PlaceGun() {
        game->OpenConstruction(EConstructPage::construct, EConstructTap::attak);
        Settle(30);
        Do({"tap ShopCell", "sleep 1", "tap m_btn_detail_buy", "sleep 2"});
    }
    // One cell is one unit of the world, so cells {3, 0} end three units to the right of the
    // start.
    void Drag(int id, Vec2 cells) {
        // The camera answers in pixels, while the drag command wants units of the canvas: at a
        // scale of 1.5, pixel 300 becomes 200.
        const auto onScreen = [this](Vec3 place) {
            return Camera::Main()->ToScreen(place) / Canvas::Of(*game->uiPanel)->ScaleFactor();
        };
        // Both ends of the drag carry the odd offset, so the distance between them is exactly the
        // cells asked for.
        const Vec3 place = Part(id)->object->Position() + Part(id)->GetOddOffset();
        const Vec2 from = onScreen(place), to = onScreen(place + Vec3(cells, 0));
        Do({Format("drag {0} {1} {2} {3} 0.4", from.x, from.y, to.x, to.y).c_str()});
    }
    // Lets outstanding replies arrive and closes their messages first, because a comparison in
    // between would see an order that one side does not know yet.
    void ExpectServerAgrees() {
        Settle(10);
        CloseMessages();
        // Sets make the order of the two lists irrelevant, and the id in front keeps equal guns
        // apart.
        std::set<std::array<int, 6>> ours, theirs;
        for (const Ref<PartsController>& part : ships->myShip->listParts) {
            const Parts& record = *part->dataParts;
            // The place comes from the object on the screen and not from the record, so a part
            // drawn in the wrong cell is noticed even when its record is right. The cast cuts off
            // fractions: 3.9 counts as 3.
            const Vec3 place = part->object->Position();
            ours.insert({record.id_parts, record.level, record.IsBuildAndUpgrade(), static_cast<int>(place.x),
                         static_cast<int>(place.y), record.use_skill});
        }
        server.Arrange([&](Captain& captain) {
            for (const OwnPart& part : captain.parts)
                theirs.insert({part.id, part.level, part.working, part.x, part.y, part.defends});
        });
        EXPECT_EQ(ours, theirs);
        ExpectSameAsServer();
    }
};

TEST_F(BuildingTest, APurchaseIsDroppedRefusedOrderedAndCalledOff) {
    const size_t before = ships->myShip->listParts.size();
    PlaceGun();
    Play({"tap rectTransform//btnCancel"});
    ExpectServerAgrees();
    PlaceGun();
    Back();
    ExpectServerAgrees();

    PlaceGun();
    server.Refuse("do_parts_construct.php", 31, 13);
    Play({"tap rectTransform//btnOk"});
    CloseMessages();
    server.Behave();
    // The refused gun still waits for its place, so the same button orders it again without
    // another visit to the shop.
    Play({"tap rectTransform//btnOk"});
    ASSERT_EQ(ships->myShip->listParts.size(), before + 1);
    ExpectServerAgrees();

    // A new part stands last in the list. The ASSERT above matters here, as without a new part
    // this would be the id of an older one.
    const int id = ships->myShip->listParts.back()->dataParts->id_parts;
    // The refusal comes first because it leaves the part standing, to be called off again in the
    // second round.
    for (const bool refused : {true, false}) {
        refused ? server.Refuse("do_parts_construct_cancel.php", 31, 13) : server.Behave();
        game->CancelPartsConstruct(id);
        Play({"sleep 0.3", "tap BasePopSelect//btnOk"});
        ExpectServerAgrees();
        // A refusal counts as 1: with 20 parts before, 21 remain after the refused round and 20
        // after the granted one.
        EXPECT_EQ(ships->myShip->listParts.size(), before + refused);
    }
}

TEST_F(BuildingTest, SheIsToldOfAPriceThatFoundNoRoomInTheStores) {
    // The centre's limit for food serves for iron as well, so neither has room for a price that is
    // paid back.
    const int64_t store = www->GetLUTCCParts(1, game->GetCCLevel())->max_food_num;
    // Takes the cancelling method as a pointer to member, so that an upgrade and a new part go
    // through the same steps.
    const auto callOff = [&](int id, void (GameManager::*cancel)(int)) {
        Give({Format("do=stocks food={0} iron={0}", store).c_str()});
        // Cleared first, so that the 1 expected below can only come from this cancellation.
        game->homeNotice->is_mail_notice = 0;
        (*game.*cancel)(id);
        Play({"sleep 0.3", "tap BasePopSelect//btnOk", "see STRKEY#MAIL#REST"});
        ExpectServerAgrees();
        EXPECT_EQ(game->homeNotice->is_mail_notice, 1);
        EXPECT_EQ(www->nx_basic->food_num, store);
    };
    const auto working = std::ranges::find_if(ships->myShip->listParts, [](const Ref<PartsController>& part) {
        return part->dataParts->IsBuildAndUpgrade();
    });
    ASSERT_NE(working, ships->myShip->listParts.end());
    callOff((*working)->dataParts->id_parts, &GameManager::CancelPartsUpgrade);
    PlaceGun();
    Play({"tap rectTransform//btnOk"});
    callOff(ships->myShip->listParts.back()->dataParts->id_parts, &GameManager::CancelPartsConstruct);
}

TEST_F(BuildingTest, WhatIsBuiltAtOnceStandsHoweverQuicklyItsBubbleIsTapped) {
    // Chosen by hand instead of by a tap on a card; OpenBatchFromShop goes on from this row.
    ships->tempShopLut = www->GetGeneralParts(PD_iron, 1);
    game->OpenBatchFromShop();
    Settle();
    const size_t before = ships->myShip->listParts.size();
    game->OnBuyParts();
    // Steps frame by frame instead of settling, so that the bubble is clicked in the first frame
    // in which it exists, and again in each later one that still has it.
    for (int frames = 0; frames < 20; ++frames) {
        Http::WaitForAll(10);
        App::Frame();
        // Until the list has grown, its last part is an older one, whose bubble must be left
        // alone.
        if (ships->myShip->listParts.size() == before) continue;
        if (const Ref<UITouchPop> bubble = ships->myShip->listParts.back()->uiTouchPop) bubble->btnTouch->Click();
    }
    ExpectServerAgrees();
    EXPECT_EQ(ships->myShip->listParts.size(), before + 1);
}

TEST_F(BuildingTest, TheMissionsMakeWayForANewPartAndComeBack) {
    const Ref<ModalPopScrollView> missions = game->modalPopScrollView;
    missions->OnArrow();
    PlaceGun();
    // The list has to be away while the gun waits for its place and open again once btnOk has
    // ordered it.
    EXPECT_FALSE(missions->IsOpenModalPopObject());
    Play({"tap rectTransform//btnOk", "sleep 1"});
    EXPECT_TRUE(missions->IsOpenModalPopObject());
}

TEST_F(BuildingTest, TheShipStaysAboveTheGaugesWhileAPartIsPlacedAndTheCameraComesBack) {
    constexpr float kGauges = 180, kFarOff = 50;
    Camera& camera = *Camera::Main();
    // Projects the ship's lowest row through the camera at each call, so the number changes with
    // the view although the ship stays where it is.
    const auto lowestRow = [&] { return camera.ToScreen(Vec3(0, ships->myShip->bottomObjectPosY, 0)).y; };
    camera.size = game->m_cameramoveandzoom->maxzoomOrtherSize;
    game->SettleHomeView();
    Settle();
    const float before = lowestRow();
    PlaceGun();
    EXPECT_GT(lowestRow(), kGauges);
    www->bLoadData = true;  // Until then fingers don't move the view.
    Play({"drag 1000 300 1000 200 0.3"});
    // The view must really have been dragged away, by more than 50 pixels; otherwise its return
    // below would prove nothing.
    EXPECT_GT(std::abs(lowestRow() - before), kFarOff);
    Play({"tap rectTransform//btnCancel", "sleep 1"});
    EXPECT_NEAR(lowestRow(), before, 1);
}

TEST_F(BuildingTest, ButtonsKeepTheirDistanceFromAPartOnScreensOfAnyShape) {
    const Camera& camera = *Camera::Main();
    // The height stays at 720, so only the shape changes: 4:3, 16:9 and 13:6.
    for (const int width : {960, 1280, 1560}) {
        App::Open({.width = width, .height = 720, .headless = true});
        // The width of a cell in pixels, as the distance between two points of the world that are
        // one unit apart.
        const float cell = camera.ToScreen({1, 0, 0}).x - camera.ToScreen({0, 0, 0}).x;
        EXPECT_NEAR(CellOnCanvas() * Canvas::Of(*game->uiPanel)->ScaleFactor(), cell, 0.01f) << width;
    }
}

TEST_F(BuildingTest, ALegendsPartCannotBeDeclined) {
    game->home->pvp_flag = 1;
    game->OfferLegendParts();
    Settle();
    // The back button is tried as well, and the part must still be on offer after it.
    Back();
    Play({"tap modalController//btnArrow"});
    EXPECT_TRUE(game->uiPartsSideInfo->btnOk->object->Shown());
    EXPECT_FALSE(game->uiPartsSideInfo->btnCancel->object->Shown());
}

TEST_F(BuildingTest, ARefusedLegendsPartGivesWayToTheOldOne) {
    server.Obey("do=medals count=6300");
    // OfferLegendParts goes by pvp_flag, so setting the flag picks the rank that is asked for.
    const auto claim = [&](int rank) {
        game->home->pvp_flag = rank;
        game->OfferLegendParts();
        Settle();
        Play({"tap rectTransform//btnOk"});
    };
    claim(1);
    ExpectServerAgrees();
    claim(20);  // which is not hers
    EXPECT_NE(popups->IsShowPop(), 0);
    // The refused part may not stay behind as one that waits for its place, while the part of rank
    // 1 has to be back on the ship.
    EXPECT_FALSE(ships->tempShopPartscontroller);
    EXPECT_TRUE(PartOfKind(LEGEND_RANK1));
    ExpectServerAgrees();
    game->home->pvp_flag = 1;  // as the next battle tells
    game->OfferLegendParts();
    EXPECT_FALSE(ships->tempShopPartscontroller) << "she has that one";
}

TEST_F(BuildingTest, ALegendsPartWaitsUntilABoughtOneHasItsPlace) {
    PlaceGun();
    game->home->pvp_flag = 1;
    game->bPlayLegendPartsCreateAnimation = true;
    // Coming home from a panel is the moment at which the game offers the legend's part. The first
    // time the bought gun still waits for its place, so the offer has to hold back.
    const auto leaveAPanel = [&] {
        game->OpenOption(EOptionTap::none);
        Settle();
        Back();
    };
    leaveAPanel();
    Play({"tap rectTransform//btnCancel"});  // which a legend's part does not have
    leaveAPanel();
    EXPECT_EQ(ships->tempShopPartscontroller->kind_parts, LEGEND_RANK1);
}

TEST_F(BuildingTest, EachStepOfAnUpgradeIsTakenBackWhenItIsRefused) {
    const int id = IdOf(ATK_vulcan), level = Part(id)->dataParts->level;
    const int gun = IdOf(ATK_large_vulcan);
    // The order matters, since each step starts from what the granted run of the one before has
    // left. The small gun is upgraded and finished; the large one, already at work, is called off,
    // ordered anew and completed when its time is up.
    const std::pair<const char*, Action> steps[] = {
        {"do_parts_upgrade.php", [&] { Upgrade(id); }},
        {"do_parts_upgrade_finish.php", [&] { Finish(id); }},
        {"do_parts_upgrade_cancel.php",
         [&] {
             game->CancelPartsUpgrade(gun);
             Do({"sleep 0.5", "tap BasePopSelect//btnOk"});
         }},
        {"do_parts_upgrade.php", [&] { Upgrade(gun); }},
        {"do_parts_upgrade_complete.php",
         [&] {
             // One second past the end, because completing costs nothing and so needs work whose
             // time has run out.
             Pass(Part(gun)->dataParts->GetBuildRemainTime() + 1);
             game->CompleteParts(gun);
         }},
    };
    for (const auto& [script, step] : steps)
        for (const bool refused : {true, false}) {
            SCOPED_TRACE(Concat(script, refused ? " refused" : ""));
            refused ? server.Refuse(script, 31, 13) : server.Behave();
            // Counted as a difference, as do_parts_upgrade.php occurs twice in the table. Exactly
            // one more call also shows that a refused order is not sent again by itself.
            const int calls = server.Calls(script);
            step();
            ExpectServerAgrees();
            EXPECT_EQ(server.Calls(script), calls + 1);
        }
    EXPECT_EQ(Part(id)->dataParts->level, level + 1);
}

TEST_F(BuildingTest, ARefusedCommandCentreHasTheStoresOfItsOldLevel) {
    const int id = IdOf(Comandcenter);
    const int64_t room = game->uiResouce->maxfood;
    Upgrade(id);
    Settle();
    server.Refuse("do_parts_upgrade_finish.php", 31, 13);
    Finish(id);
    // The game shows the larger stores before the server has answered. Without this check the old
    // number below could mean that nothing had ever changed.
    ASSERT_GT(game->uiResouce->maxfood, room);
    Settle();
    EXPECT_EQ(game->uiResouce->maxfood, room);
}

TEST_F(BuildingTest, WithANewCommandCentreNobodySeesThePricesOfTheOldOne) {
    // Opens the universe, chooses a sector, reads the price of the flight and returns home, so
    // that the next call starts from the same place.
    const auto flightPrice = [this] {
        Do({"tap m_btn_adventure", "sleep 2", "tap btnUniverse", "sleep 1.5", "if BasePop back",
            "tap sector//btnSector 3", "sleep 1"});
        const std::string price = game->uiUniverse->txtCostValue->text;
        Do({"home", "sleep 1"});
        return price;
    };
    const std::string price = flightPrice();
    // From here on the panel gets no fresh price, so what it shows is what the game has kept.
    server.Refuse("sc_universe.php", 31);
    EXPECT_EQ(flightPrice(), price) << "it still holds";
    const int id = IdOf(Comandcenter);
    Upgrade(id);
    Settle();
    PartOfKind(PD_food)->Harvest(true);  // The new level waits behind it.
    Finish(id);
    game->OpenBlackMarket(EBlackMenu::eBlack, EBlackTap::eRes);
    Settle();
    // The offer is a tenth of the new centre's store, rounded down: a limit of 250,000 gives
    // 25,000.
    EXPECT_EQ(game->uiBlackMarket->listResShop.front()->num, ships->GetMyCCParts()->max_food_num / 10);

    Do({"home", "sleep 1"});
    // With the list still refused, a dash has to stand where the old centre's price was.
    EXPECT_EQ(flightPrice(), "-");
}

TEST_F(BuildingTest, TheQuestionWhetherToCallWorkOffGoesWithTheWork) {
    const int id = IdOf(ATK_vulcan);
    Upgrade(id);
    Settle();
    Do({Concat("select ", ATK_vulcan), "sleep 1", "tap partsBottomMenuBtns 3", "wait BasePopSelect"});
    Pass(Part(id)->dataParts->GetBuildRemainTime() + 1);  // She looks at it, so it is done by itself.
    // Nobody answers the question; it has to close by itself within the time given.
    Do({"gone BasePopSelect 2"});
}

TEST_F(BuildingTest, AFinishedLaboratoryMarksTheMenuUntilItsInterceptorHasBeenSeen) {
    const int id = IdOf(IC_stydy_natter);
    const Ref<Object> dot = game->uiMain->m_btn_itct->object->Get<UIButton>()->newMark;
    ASSERT_FALSE(dot->Active());
    game->home->is_menu_interceptor = 1;
    // The level is set on both sides, or the upgrade would lead to different levels here and on
    // the server.
    server.Arrange([id](Captain& captain) { PartOf(captain, id).level = 1; });
    Part(id)->dataParts->level = 1;
    Upgrade(id);
    Settle();
    Finish(id);
    ExpectServerAgrees();
    EXPECT_TRUE(dot->Active());
    game->InitGameScene();  // back from a battle
    Settle();
    Back();
    // Neither rebuilding the home scene nor a fresh check may clear the mark; that is left to a
    // visit to the interceptor panel below.
    game->CheckNewMark();
    EXPECT_TRUE(dot->Active());
    game->OpenInterceptor(false);
    Settle();
    EXPECT_TRUE(game->uiInterceptor->listCreateItct[0]->bNewMark);
    Back();
    EXPECT_FALSE(dot->Active());
}

TEST_F(BuildingTest, ChangesThatTravelTogetherEndAsOnTheServer) {
    const int id = IdOf(ATK_vulcan), level = Part(id)->dataParts->level;
    server.Arrange([id](Captain& captain) { PartOf(captain, id).durability = 40; });
    game->FetchRepairs();
    Settle();
    server.Refuse("do_parts_upgrade.php", 31, 13);
    // Upgrade and Finish go out without a pause, so the finish rests on an order that is about to
    // be refused and has to be undone together with it.
    Upgrade(id);
    EXPECT_TRUE(PopupManager::HoldsScreen()) << "the next question counts with what this leaves";
    Finish(id);
    ExpectServerAgrees();
    EXPECT_EQ(Repairs::Of(id)->level, level) << "its repair has the price of that level";

    server.Behave();
    // The slow answer keeps the first order open while two more are given, one of them for the
    // same gun.
    server.Stall("do_parts_upgrade.php", 0.2);
    Upgrade(id);
    Finish(IdOf(ATK_large_vulcan));
    Finish(id);
    ExpectServerAgrees();
    EXPECT_EQ(Part(id)->dataParts->level, level + 1);
}

TEST_F(BuildingTest, AGunThatIsUpgradedAndRepairedAtOnceGoesOnWithWhateverIsLeft) {
    // Leaves the part damaged, in repair and under upgrade at the same time. Of the two, the
    // upgrade decides which bubble is shown.
    const auto startBoth = [this](int id) {
        server.Arrange([id](Captain& captain) { PartOf(captain, id).durability = 40; });
        game->FetchRepairs();
        Settle();
        Upgrade(id);
        EXPECT_TRUE(Repairs::Order(id));
        Settle();
        ships->RefreshBubbles();
        EXPECT_EQ(Part(id)->uiTouchPop->eType, ETouchPop::Upgrade);
    };
    const int gun = IdOf(ATK_vulcan), large = IdOf(ATK_large_vulcan);
    startBoth(gun);
    Repairs::FinishNow(gun, 0);
    EXPECT_EQ(Part(gun)->eState, EPartsState::upgrading);
    Finish(gun);
    EXPECT_EQ(Part(gun)->eState, EPartsState::stay);
    ExpectServerAgrees();

    // Now the other way round: the upgrade ends first, and the part has to fall back to its repair
    // instead of coming to rest.
    startBoth(large);
    Finish(large);
    EXPECT_EQ(Part(large)->eState, EPartsState::repairing);
    Repairs::FinishNow(large, 0);
    EXPECT_EQ(Part(large)->eState, EPartsState::stay);
    ExpectServerAgrees();
}

TEST_F(BuildingTest, ASkillGoesOnChargingWhileItsPartIsUpgraded) {
    constexpr int64_t kCharge = 7'200, kWait = 600;  // seconds
    const int id = IdOf(SKILL_spot_attack);
    server.Arrange([=](Captain& captain) {
        OwnPart& part = PartOf(captain, id);
        part.level = 1;
        part.working = true;
        part.workEnd = captain.now + kWait;
        part.charged = captain.now + kCharge;
    });
    // Logging in again makes the game read the arranged record afresh.
    www->ReLogin();
    Do({"wait ReLoginScene", "gone ReLoginScene 30", "wait GameScene 30"});
    Settle(90);
    Pass(kWait + 2);
    // The scene has been loaded anew, so the manager held until now belongs to the old one.
    game = GameManager::instance();
    game->CompleteParts(id, {});
    EXPECT_EQ(Part(id)->dataParts->level, 2);
    // Of 7,200 seconds 600 have passed, so about 6,600 must be left; the 30 allow for the time the
    // login takes.
    EXPECT_NEAR(Part(id)->dataParts->GetSkillChargeRemainTime(), kCharge - kWait, 30);
}

// The answer comes while nothing at home may change.
TEST_F(BuildingTest, AnOrderThatIsAnsweredDuringABattleHoldsAfterwards) {
    const int id = IdOf(ATK_vulcan);
    server.Stall("do_parts_upgrade.php", 0.3);
    Upgrade(id);
    // The answer is held back for 0.3 seconds, so the battle is already open when it arrives.
    PublicFunc::instance()->AddScene("BattleScene");
    Settle();
    PublicFunc::instance()->UnloadScene("BattleScene");
    Settle(300);
    game = GameManager::instance();
    popups = PopupManager::instance();
    EXPECT_TRUE(Part(id)->dataParts->IsBuildAndUpgrade());
    ExpectServerAgrees();
}

TEST_F(BuildingTest, AnUpgradeThatIsOrderedLateEndsLater) {
    const Shared<Parts> record = PartOfKind(ATK_vulcan)->dataParts;
    server.Stall("do_parts_upgrade_finish.php", 0.2);
    Finish(IdOf(ATK_large_vulcan));
    Upgrade(record->id_parts);  // Its order waits until the other one is answered.
    Pass(300);
    Settle();
    server.Arrange([&](Captain& captain) {
        const OwnPart& part = *std::ranges::find(captain.parts, record->id_parts, &OwnPart::id);
        // Both ends are compared as time left. If the game counted from the tap and not from the
        // late order, the two would drift apart.
        EXPECT_LE(std::abs(record->GetBuildRemainTime() - (part.workEnd - captain.now)), 2);
    });
}

TEST_F(BuildingTest, ADraggedPartStaysOnlyWhereItFitsAndTheServerAgrees) {
    const Shared<Parts> record = Select(ATK_large_vulcan)->dataParts;
    const int x = record->x;
    const struct {
        Vec2 cells;
        bool refused;
        int moved;
    } cases[] = {{{-3, 0}, false, 0}, {{3, 0}, true, 0}, {{3, 0}, false, 3}};
    // With x at 10, the part ends at 10, 10 and 13: the first place does not fit although the
    // server would agree, the second is refused by the server, and the third holds.
    for (const auto& drag : cases) {
        drag.refused ? server.Refuse("do_formation_redesign.php", 31, 13) : server.Behave();
        Select(ATK_large_vulcan);
        Drag(record->id_parts, drag.cells);
        game->DropSelection();
        ExpectServerAgrees();
        EXPECT_EQ(record->x, x + drag.moved);
    }
}

}  // namespace
