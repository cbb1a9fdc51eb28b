// Equipment is fitted, changed and taken out; whatever the server refuses, no piece is doubled or lost.
#include "engine/drawing/Camera.h"
#include "partsui/UIPartsSideInfo.h"
#include "partsui/equipment/Equipment.h"
#include "partsui/equipment/GridViewEquip.h"
#include "partsui/equipment/SubUIEquipGrid.h"
#include "partsui/equipment/UIEquipPanel.h"
#include "tests/partsui/PartsTest.h"

using testing::ElementsAre;

namespace {

// Works on one selected part of the ship. Open() sets it, so the helpers that read the list or the
// slots may only be used after it. Changes show at once and the server answers later;
// ExpectSameAsServer() then tells whether both agree.
class EquipmentTest : public PartsTest {
protected:
    void Open(int kind, int slot = 0) {
        part = PartOfKind(kind);
        game->OpenEquip(part, slot);
        Settle();
    }
    // Gives the kinds in the order of the grid, which is also the order in which scripts count the
    // tiles.
    std::vector<int> Listed() const {
        std::vector<int> kinds;
        for (const auto& cell : game->uiEquip->gridView->object->GetAllInChildren<GridViewEquip>())
            kinds.push_back(cell->equipItem->id_lut_item);
        return kinds;
    }
    void Choose(int kind) {
        const std::vector<int> kinds = Listed();
        // Scripts count from 1. A kind that is not listed gives a number past the last tile. The
        // text built here lives until Play() returns, so passing its c_str() is allowed.
        Play({Concat("tap listGridViewEquip ", std::ranges::find(kinds, kind) - kinds.begin() + 1).c_str()});
    }
    void Fit(int kind) {
        Choose(kind);
        Play({"tap selectEquip/btnBtn1"});
    }
    // An empty slot reads as 0 and keeps its place, so gaps show in the comparison.
    std::vector<int> Slots() const {
        std::vector<int> kinds;
        for (const Shared<MyItem>& item : part->dataParts->arr_my_item) kinds.push_back(item ? item->id_lut_item : 0);
        return kinds;
    }
    Ref<PartsController> part;
};

TEST_F(EquipmentTest, TheGridListsWhatFitsThePart) {
    Give({"do=item kind=902 count=1", "do=item kind=999 count=1"});
    Open(PD_food);
    // The list is exact: 902 is there because it is made for this part, and 999, which was given
    // too, is not.
    EXPECT_THAT(Listed(), ElementsAre(902, 1008, 1009, 1013));
    // The part changes while the panel stays open, so the list has to be filled anew, this time
    // without 902.
    game->SelectParts(PartOfKind(ATK_vulcan), false);
    EXPECT_THAT(Listed(), testing::IsSupersetOf({1002, 1006, 1008}));
    EXPECT_THAT(Listed(), testing::Not(testing::Contains(902)));
}

TEST_F(EquipmentTest, TheWholeShipIsSeenAgainAfterALookAtOnePart) {
    Camera& camera = *Camera::Main();
    // The widest zoom is set before the home view settles, and only the settled view is kept for
    // comparison.
    camera.size = game->m_cameramoveandzoom->maxzoomOrtherSize;
    game->SettleHomeView();
    Settle();
    const Vec2 place = camera.object->Position();
    const float size = camera.size;
    const auto expectSameView = [&] {
        // Compared exactly, so the view has to return to its very numbers and not just come close
        // to them.
        EXPECT_EQ(Vec2(camera.object->Position()), place);
        EXPECT_EQ(camera.size, size);
    };
    Open(PD_food);
    EXPECT_LT(camera.size, size);
    game->OnBack();
    Settle();
    expectSameView();
    Select(GUILD_PARTS01);
    EXPECT_NE(Vec2(camera.object->Position()), place);
    game->DropSelection();
    Settle();
    expectSameView();
}

TEST_F(EquipmentTest, WhatIsFittedChangesTheNumbers) {
    Open(Comandcenter);
    // The value without equipment is kept, because taking everything out must lead back to it
    // exactly.
    const int bare = part->GetHP();
    Fit(1008);
    EXPECT_GT(part->GetHP(), bare);
    Play({"tap btnSlot3"});
    Fit(1013);
    // The second piece went into the third slot, and the gap between them must not close up.
    EXPECT_THAT(Slots(), ElementsAre(1008, 0, 1013));

    Play({"tap btnSlot3"});
    Fit(1009);
    // A slot that is already filled asks before its piece is changed.
    Play({"tap PopupParent//btnOk"});
    EXPECT_THAT(Slots(), ElementsAre(1008, 0, 1009));
    ExpectSameAsServer();

    Play({"tap btnSlot1", "tap slotEquip/btnBtn1"});
    EXPECT_THAT(Slots(), ElementsAre(0, 0, 1009));
    Play({"tap btnAllUnEquip"});
    EXPECT_EQ(part->GetHP(), bare);
    ExpectSameAsServer();
}

TEST_F(EquipmentTest, ThePowerSystemsReachStaysInSightWhileMoreIsFitted) {
    Give({"do=item kind=926 count=1"});
    Open(POWER_system);
    Fit(ePower_supply);
    Fit(1008);
    // The second piece has nothing to do with the reach. Its fitting must not hide what the first
    // one brought into sight.
    EXPECT_TRUE(ships->myShip->effPowerSuply->Shown());
    Play({"tap btnAllUnEquip"});
    EXPECT_FALSE(ships->myShip->effPowerSuply->Shown());
}

TEST_F(EquipmentTest, APieceIsDraggedWithoutTheShipAndATapOnItsCardBringsAPartBack) {
    www->bLoadData = true;  // Until then fingers don't move the view.
    Open(ATK_vulcan);
    const auto place = [] { return Vec2(Camera::Main()->object->Position()); };
    const Vec2 inSight = place();
    Choose(1008);
    Play({"drag selectEquip by -700 0 0.3"});
    // The drag began on the card of the chosen piece, so it moves the piece and not the view. The
    // next drag begins beside the panel and does move it.
    EXPECT_EQ(place(), inSight);
    Play({"drag 700 400 100 400 0.3"});
    EXPECT_GT(glm::distance(place(), inSight), 5);
    const auto& cards = game->uiEquip->listPartsScrollView;
    const auto card = std::ranges::find(cards, game->uiEquip->lastScrollItem) - cards.begin() + 1;
    Play({Concat("tap listScrollViewParts ", card)});
    // The camera glides back to the part, so a small remainder is allowed here.
    EXPECT_LT(glm::distance(place(), inSight), 0.1f);
}

TEST_F(EquipmentTest, TheBackKeyClosesAQuestionAndLeavesThePartSelected) {
    Open(Comandcenter);
    Fit(1008);
    Play({"tap btnSlot1"});
    Fit(1009);
    // The slot was taken, so a question is open. The first step back closes only that, the second
    // drops the part, and the panel stays through both.
    Back();
    EXPECT_EQ(popups->IsShowPop(), 0);
    EXPECT_EQ(game->selectParts, part);
    Back();
    EXPECT_FALSE(game->selectParts);
    EXPECT_TRUE(game->IsOnTop(game->uiEquip));
}

TEST_F(EquipmentTest, RefusedChangesAreTakenBack) {
    Open(Comandcenter);
    // Fitted before the server begins to refuse, so each attempt starts from a state that both
    // sides know.
    Fit(1008);
    for (const char* script : {"add", "change", "remove", "remove_all"})
        server.Refuse(Concat("do_formation_equip_", script, ".php"), 61);
    const std::function<void()> attempts[] = {
        [&] { Fit(1009); },
        [&] {
            Play({"tap btnSlot1"});
            Fit(1009);
            Play({"tap PopupParent//btnOk"});
        },
        [&] {
            Play({"tap btnSlot1", "tap slotEquip/btnBtn1"});
        },
        [&] { Play({"tap btnAllUnEquip"}); },
    };
    for (const auto& attempt : attempts) {
        attempt();
        EXPECT_NE(popups->IsShowPop(), 0);
        CloseMessages();
        EXPECT_THAT(Slots(), ElementsAre(1008, 0, 0));
        // The parts are set again from the formation. A change that was taken back on the part but
        // left in the formation would show up here.
        ships->ReSetPartsWithFormation(-1);  // The formation agrees, too.
        ExpectSameAsServer();
    }
}

TEST_F(EquipmentTest, APieceThatGoesOutAgainBeforeTheAnswerStaysOut) {
    Open(Comandcenter);
    Fit(1008);
    // The delay starts only after the first piece is in, so it holds back just the answers to the
    // change and the removal. The late answer to the change must not put the piece back.
    Http::DelayReplies(1);
    const Shared<MyItem> piece = inventory->GetHaveItem(1009);
    Equipment::Change(*part, piece, 1);
    Equipment::TakeOut(*part, piece);
    Http::DelayReplies(0);
    Settle();
    ships->ReSetPartsWithFormation(-1);
    ExpectSameAsServer();
}

TEST_F(EquipmentTest, ChangesThatBuildOnARefusedOneEndAsOnTheServer) {
    Open(Comandcenter);
    const Shared<MyItem> first = inventory->GetHaveItem(1008), second = inventory->GetHaveItem(1009);
    const Ref<PartsController> other = PartOfKind(ATK_vulcan);
    const std::function<void()> laterChanges[] = {
        [&] { Equipment::PutIn(*part, second, 1); },
        [&] { Equipment::PutIn(*other, first, 1); },
        [&] { Equipment::TakeAllOut(*part); },
    };
    // Each later change follows a removal that is refused, once with the additions and the removal
    // of all refused as well, and once with those accepted. That makes six rounds.
    for (const bool bothRefused : {true, false})
        for (const auto& change : laterChanges) {
            Equipment::PutIn(*part, first, 1);
            Settle();
            server.Refuse("do_formation_equip_remove.php", 63);
            if (bothRefused)
                for (const char* script : {"add", "remove_all"})
                    server.Refuse(Concat("do_formation_equip_", script, ".php"), 61);
            Http::DelayReplies(1);
            // Both changes are made before either answer is in, so the second rests on a removal
            // that the server will not accept.
            Equipment::TakeOut(*part, first);
            change();
            Http::DelayReplies(0);
            Settle();
            CloseMessages();
            ships->ReSetPartsWithFormation(-1);
            ExpectSameAsServer();
            // The next round begins by putting a piece in, which the refusals would otherwise
            // stop.
            server.Behave();
        }
}

TEST_F(EquipmentTest, APartTakesOnlyOneOfWhatIsMadeForIt) {
    Give({"do=item kind=902 count=2"});
    Open(PD_food);
    Fit(902);
    // A second piece of the same kind was given and could be chosen, but the part already carries
    // one, so only the message appears.
    Fit(902);
    Do({("see " + Localized("STRKYE#ERR#UNIQUEEQUIP")).c_str()});
    EXPECT_THAT(Slots(), ElementsAre(902, 0, 0));
}

TEST_F(EquipmentTest, APieceMadeForAPartMakesRoomForAnotherOne) {
    Give({"do=item kind=902 count=2"});
    Open(PD_food);
    Fit(902);
    const int first = part->dataParts->arr_my_item[0]->id_item;
    Play({"tap btnSlot1"});
    Fit(902);
    Play({"tap PopupParent//btnOk"});
    EXPECT_THAT(Slots(), ElementsAre(902, 0, 0));
    // Both pieces are of kind 902, so only their own ids can show that they were exchanged.
    EXPECT_NE(part->dataParts->arr_my_item[0]->id_item, first);
    ExpectSameAsServer();
}

TEST_F(EquipmentTest, APartThatIsTappedAgainKeepsItsList) {
    Open(ATK_vulcan);
    const std::vector<int> listed = Listed();
    // Selecting the part that is already selected must not empty or reorder the grid.
    game->SelectParts(part, false);
    EXPECT_EQ(Listed(), listed);
}

TEST_F(EquipmentTest, APieceThatWasOnlyLookedAtStaysInItsSlot) {
    Open(Comandcenter);
    Fit(1008);
    Play({"tap btnMyShip"});
    Open(Comandcenter, 1);
    Play({"tap slotEquip/closeMark"});
    // The piece is chosen but its button is not tapped. The tap on the slot that follows must not
    // be taken for a wish to fit it.
    Choose(1009);
    Play({"tap btnSlot2"});
    EXPECT_THAT(Slots(), ElementsAre(1008, 0, 0));
    ExpectSameAsServer();
}

}  // namespace
