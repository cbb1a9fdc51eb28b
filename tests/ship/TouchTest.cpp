// What a finger does to the ship at home, and the robots and tools that come and go with work on it.
#include "base/construction/UIConstructionPanel.h"
#include "base/construction/UIUpgradePanel.h"
#include "base/robots/ConstructToolParent.h"
#include "base/robots/ConstructionShipController.h"
#include "engine/drawing/Camera.h"
#include "engine/widgets/Canvas.h"
#include "game/home/CargoAD.h"
#include "missions/CBMoveToPlace.h"
#include "popups/BasePopup.h"
#include "shared/replies/EventReplies.h"
#include "ship/PartsMoveAndReOder.h"
#include "ship/UITouchPop.h"
#include "tests/partsui/PartsTest.h"

namespace {

// Plays touches on the running game by way of tour steps. Part positions are cells in the world,
// while a tour wants units of the interface, so At converts between them.
class TouchTest : public PartsTest {
protected:
    // A step of a tour at the middle of a part, or so many cells beside it.
    void At(const char* verb, const PartsController& part, Vec2 cells = Vec2(0)) {
        // The odd offset leads from a part's position to its visible middle. Pixels are divided by
        // the canvas's scale because the tour counts in units of the interface.
        const Vec3 place = part.object->Position() + part.GetOddOffset() + Vec3(cells, 0);
        const Vec2 units = Camera::Main()->ToScreen(place) / Canvas::Of(*game->uiPanel)->ScaleFactor();
        Do({Format("{0} {1} {2}", verb, units.x, units.y).c_str()});
        Frames(5);
    }
    // Leaves the gun lying on the command centre, where it can't stay, and still selected. A
    // failed ASSERT_NE ends only this helper, not the test that called it.
    void LayGunOnCentre() {
        const Vec3 start = gun->object->Position();
        Select(gun->kind_parts);
        At("press", *gun);
        At("move", *ships->GetMyCCPartsController());
        Do({"release"});
        ASSERT_NE(gun->object->Position(), start);
        Play({"sleep 1"});
    }
    float InterfaceAlpha() const { return CanvasGroup::Above(*game->uiPanel).alpha; }
    const Ref<PartsController> gun = PartOfKind(ATK_large_vulcan);
};

TEST_F(TouchTest, ATapSelectsAPartAndAnotherTapLetsGoOfIt) {
    // The second tap falls once on the part itself and once eight cells to the right of its
    // middle; both must end the selection.
    for (const Vec2 second : {Vec2(0), Vec2(8, 0)}) {
        At("touch", *gun);
        Settle(30);
        EXPECT_EQ(game->selectParts, gun);
        At("touch", *gun, second);
        Settle(30);
        EXPECT_FALSE(game->selectParts);
    }
}

TEST_F(TouchTest, AnAdvertBesideTheShipTakesOnlyTheTapsOnIt) {
    game->home->is_menu_cargo = 0;
    game->home->is_cargo_ad = 1;
    game->ShowCargoAD();
    Settle(300);  // It comes from afar.
    const auto touch = [&](Vec2 cells) {
        const Vec3 place = game->cargoAD->object->Position();
        const Vec2 units = Camera::Main()->ToScreen(place + Vec3(cells, 0)) / Canvas::Of(*game->uiPanel)->ScaleFactor();
        Do({Format("touch {0} {1}", units.x, units.y)});
        Frames(5);
        return popups->IsShowPop() != 0;
    };
    // The misses come first, because the hit leaves a popup open and each later call would then
    // return true.
    EXPECT_FALSE(touch({0, -6}));
    EXPECT_FALSE(touch({6, 0}));
    EXPECT_TRUE(touch({0, 0}));
}

TEST_F(TouchTest, ATapBesideTheBubbleOfAPartThatMakesUraniumDoesNotSelectIt) {
    const Ref<PartsController> maker = PartOfKind(ATK_railgun);
    maker->generalLutParts->pd_type = 4;  // no table of our server has such a part
    maker->generalLutParts->pd_sec = 10;
    // With pd_sec at 10 this is long enough for something to be ready. The assertion below makes
    // sure that the bubble is really there before the tap goes beside it.
    Pass(20);
    Settle(60);
    ASSERT_TRUE(maker->uiTouchPop->IsFullyShown());
    At("touch", *maker, {2.6f, 0});
    Settle(30);
    EXPECT_FALSE(game->selectParts);
}

TEST_F(TouchTest, TheTimesOfNeighboursStayNearTheirPartsAndDoNotCoverEachOther) {
    server.Obey("do=damage count=8 durability=5");
    Give({"do=stocks food=1000000 iron=1000000"});
    game->RebuildHomeShip();
    game->OpenConstruction(EConstructPage::repair, EConstructTap::none);
    Play({"sleep 1", "tap m_btn_repair_immediately", "back", "sleep 1"});
    // Zoomed out this far, the parts move close together on the screen and their plates compete
    // for room.
    Camera::Main()->size = 45;
    Frames(3);
    List<Area> plates;
    for (const Ref<UITouchPop>& bubble : ships->listTouchPop) {
        if (!bubble || !bubble->GetVisible() || !bubble->imgTimePanel->Shown()) continue;
        const Rect& plate = *bubble->imgTimePanel->object->rect;
        const Vec2 low = plate.ToScreen(plate.Own().low), high = plate.ToScreen(plate.Own().High());
        // Two plates overlap only if each starts before the other ends on both axes. Plates that
        // merely share an edge are allowed.
        for (const Area& other : plates)
            EXPECT_FALSE(glm::all(glm::lessThan(low, other.High())) && glm::all(glm::lessThan(other.low, high)));
        plates.push_back({low, high - low});
        const Vec3 part = bubble->parts->object->Position() + bubble->parts->GetOddOffset();
        EXPECT_LT(glm::distance(Camera::Main()->ToScreen(part), plates.back().Centre()), 1.5f * plates.back().size.y);
    }
    // Without enough plates the checks in the loop would pass without having compared anything.
    EXPECT_GE(plates.size(), 4u);
}

TEST_F(TouchTest, TheTimesAroundTheSelectedPartDoNotFlicker) {
    // Every part is put under work, so that all of them want to show a time at once.
    for (PartsController& part : ships->myShip->AllParts()) {
        part.dataParts->GetTimeSet();
        part.dataParts->dt_upgrade_end = 4000;
        part.dataParts->is_complete = 0;
    }
    Frames(40);
    // Returns a filtered copy, leaving the manager's own list alone. Comparing two copies a frame
    // apart also notices when one bubble takes the place of another and the number stays the same.
    const auto shown = [this] {
        List<Ref<UITouchPop>> bubbles = ships->listTouchPop;
        std::erase_if(bubbles, [](const Ref<UITouchPop>& bubble) { return !bubble || !bubble->IsFullyShown(); });
        return bubbles;
    };
    for (const int kind : {Comandcenter, IC_stydy_natter, IC_stydy_marceline, ATK_guidemissile, ATK_wide_laser}) {
        Select(kind);
        const auto before = shown();
        EXPECT_FALSE(before.empty());
        Frames(1);
        EXPECT_TRUE(shown() == before) << kind;
    }
}

TEST_F(TouchTest, ALongPressPicksAPartUpAndItFollowsCellByCell) {
    const Vec3 start = gun->object->Position();
    At("press", *gun);
    EXPECT_FALSE(game->selectParts);
    // The gun isn't selected here, so it has to be held for a while before it can be dragged. A
    // move of 2.2 cells then puts it exactly 2 cells further, and the interface is hidden until
    // the release.
    Do({"sleep 2.2"});
    At("move", *gun, {2.2f, 0});
    EXPECT_EQ(gun->object->Position(), start + Vec3(2, 0, 0));
    EXPECT_EQ(InterfaceAlpha(), 0);
    Do({"release"});
    Settle(30);
    EXPECT_EQ(InterfaceAlpha(), 1);
}

TEST_F(TouchTest, ADragThatIsInterruptedLeavesThePartWhereItWas) {
    const Vec3 start = gun->object->Position();
    Select(gun->kind_parts);
    At("press", *gun);
    At("move", *gun, {3, 0});
    ASSERT_NE(gun->object->Position(), start);
    // The screen opens while the finger is still down. The release that comes afterwards belongs
    // to a drag that is already over, so it must neither move the gun nor send a formation to the
    // server.
    game->OpenConstruction(EConstructPage::none, EConstructTap::none);
    Settle(30);
    Do({"release"});
    Settle(30);
    EXPECT_EQ(gun->object->Position(), start);
    EXPECT_EQ(InterfaceAlpha(), 1);
    EXPECT_EQ(server.Calls("do_formation_redesign.php"), 0);
}

TEST_F(TouchTest, WhileAPartIsDraggedNoOtherFingerTapsWhatHasOpenedMeanwhile) {
    Select(gun->kind_parts);
    At("press", *gun);
    At("move", *gun, {3, 0});
    popups->OpenBasePopup("Hello");
    Settle(30);
    const Rect& ok = *popups->basePopup->okBtn->object->rect;
    // Feeds finger 1 directly, since the tour's own finger is still holding the gun. Returns
    // whether the popup has closed, so the same tap fails during the drag and works after it.
    const auto tapOk = [&] {
        for (const Touch::Phase phase : {Touch::Phase::Began, Touch::Phase::Ended})
            Input::Feed({.finger = 1, .position = ok.ToScreen(ok.Own().Centre()), .phase = phase});
        Settle(30);
        return popups->IsShowPop() == 0;
    };
    Do({"sleep 5"});  // However long she thinks, the part stays under her finger.
    EXPECT_FALSE(tapOk());
    EXPECT_EQ(InterfaceAlpha(), 0);
    Do({"release"});
    EXPECT_TRUE(tapOk());
}

TEST_F(TouchTest, APartThatLiesOnAnotherGoesBackWhenItsEquipmentIsOpened) {
    const Vec3 start = gun->object->Position();
    LayGunOnCentre();
    // Opening a slot ends the unfinished move, and the gun must return to its last valid place
    // instead of staying on the centre.
    Play({"tap btnSlot1"});
    EXPECT_EQ(gun->object->Position(), start);
}

TEST_F(TouchTest, APartThatLiesOnAnotherGoesBackWhenACardOffersAnUpgrade) {
    const Vec3 start = gun->object->Position();
    LayGunOnCentre();
    const auto card = Make<QuestModal>();
    card->id_lut_modal = 60;
    // Here the move is ended by a card that leads to the upgrade screen, without any touch on the
    // part or its buttons.
    game->cbMoveToPlace->MoveToQuestPlace(static_cast<int>(EPLACE::Main), {}, card);
    EXPECT_TRUE(game->IsOnTop(game->uiUpgrade));
    EXPECT_EQ(gun->object->Position(), start);
}

TEST_F(TouchTest, ATapOnTheConstructionShipOpensTheShop) {
    const Ref<Object> camera = Camera::Main()->object;  // at some zooms the ship hovers below the formation keys
    // Moving the camera right and down shifts the ship left and up on the screen, clear of the
    // keys.
    camera->SetPosition(camera->Position() + Vec3(8, -4, 0));
    At("touch", *game->constructionShip);
    Settle(30);
    EXPECT_TRUE(game->IsOnTop(game->uiConstruction));
}

TEST_F(TouchTest, ToolsGoHomeHoweverEarlyTheWorkEnds) {
    // With 0 frames the work ends before the tools have lived through a single one; with 300 they
    // have had time to get going. In each case the copied Ref must turn false, which means that
    // the tools are gone and not merely hidden.
    for (const int frames : {0, 10, 300}) {
        gun->ShowTool(true, true);
        const Ref<ConstructToolParent> tools = gun->constructToolParent;
        ASSERT_TRUE(tools);
        Frames(frames);
        gun->CloseTool(false, false);
        Do({"sleep 8"});
        EXPECT_FALSE(tools) << frames;
    }
}

}  // namespace
