// The selected part: its menu, its side panel and its details.
#include "base/construction/Repairs.h"
#include "core/widgets/GageListChildObject.h"
#include "partsui/PartFacts.h"
#include "partsui/SkillPartsDetail.h"
#include "partsui/UIPartsDetailPanel.h"
#include "partsui/UIPartsSideInfo.h"
#include "server/rules/Craft.h"
#include "server/rules/Ship.h"
#include "shared/replies/PartReplies.h"
#include "tests/partsui/PartsTest.h"

using testing::ElementsAre;

namespace {

// Drives the menu, side panel and detail panel of a selected part by scripted taps, then compares
// labels, the part's shared data and the server's copy. Tests pick a part by its kind with Select
// and tap menu buttons by number. Refusals have to be arranged before the tap that is to meet
// them. Where two requests must overlap, replies are held back with DelayReplies and released
// before Settle.
constexpr int kBusyGun = 504, kDamagedShield = DEF_section;  // as the large ship starts

class PartMenuTest : public PartsTest {
protected:
    // Leaves inactive buttons out, so a check sees the visible captions in menu order. The numbers
    // in tap steps count from one: for the damaged shield the third button is Repair.
    std::vector<std::string> Labels() const {
        std::vector<std::string> labels;
        for (const Ref<PartsBottomMenuBtn>& button : game->uiPartsBottomMenu->partsBottomMenuBtns)
            if (button->object->Active()) labels.push_back(button->txtName->text);
        return labels;
    }
};

TEST(SkillCharges, CountWholeCharges) {
    // With 150 still to load at 100 a charge, two of the three charges are incomplete and one is
    // whole. A rest of 900 exceeds all three and gives 0, not a negative number. A charge time of
    // 0 must not be divided by and counts as fully loaded.
    EXPECT_EQ(PartFacts::SkillCharges(3, 100, 150), 1);
    EXPECT_EQ(PartFacts::SkillCharges(3, 100, 0), 3);
    EXPECT_EQ(PartFacts::SkillCharges(3, 100, 900), 0);
    EXPECT_EQ(PartFacts::SkillCharges(3, 0, 150), 3);
}

TEST_F(PartMenuTest, ButtonsFollowKindAndState) {
    Select(PD_food);
    EXPECT_THAT(Labels(), ElementsAre("Info", "Upgrade", "Harvest"));
    Select(kBusyGun);
    EXPECT_THAT(Labels(), ElementsAre("Info", "Finish", "Cancel"));
    Select(kDamagedShield);
    EXPECT_THAT(Labels(), ElementsAre("Info", "Upgrade", "Repair"));
    Play({"tap partsBottomMenuBtns 3"});
    // The caption names the repair here, while the busy gun above says just Cancel.
    EXPECT_THAT(Labels(), ElementsAre("Info", "Finish", "Cancel repair"));
}

TEST_F(PartMenuTest, ARepairIsFinishedForUraniumUnlessThatIsRefused) {
    // The data object is taken before the repair starts, so the later checks look at the same
    // object that the menu works on.
    const Shared<Parts> shield = Select(kDamagedShield)->dataParts;
    Play({"tap partsBottomMenuBtns 3"});
    // Both scripts are refused, so what is checked below is the state the game keeps without help
    // from either reply.
    for (const char* script : {"do_parts_repair_finish.php", "sc_parts_repair.php"}) server.Refuse(script, 31);
    Play({"tap partsBottomMenuBtns 2", "tap PopupParent//btnOk"});
    CloseMessages();
    // A refused finish must neither mend the shield nor drop its entry from the running repairs.
    EXPECT_EQ(shield->durability, 62);
    EXPECT_EQ(ships->listRepair.size(), 1u);
    ExpectSameAsServer();

    // The repair is still running, so the same taps can now succeed.
    server.Behave();
    Select(kDamagedShield);
    Play({"tap partsBottomMenuBtns 2", "tap PopupParent//btnOk", "see 100%"});
    EXPECT_TRUE(ships->listRepair.empty());
    ExpectSameAsServer();
}

TEST_F(PartMenuTest, ASkillIsLoadedForUraniumUnlessThatIsRefused) {
    const Shared<Parts> part = PartOfKind(SKILL_spot_attack)->dataParts;
    server.Arrange([&](Captain& captain) {
        // The result of find is used at once, so the part has to be among the captain's parts. An
        // end in the future leaves loading time to pay for.
        std::ranges::find(captain.parts, part->id_parts, &OwnPart::id)->charged = captain.now + 3600;
    });
    // The refused round has to come first: a successful one uses up the remaining time and would
    // leave nothing to refuse.
    for (const bool refused : {true, false}) {
        refused ? server.Refuse("do_skill_charge_finish.php", 31) : server.Behave();
        Select(SKILL_spot_attack);
        Play({"tap partsBottomMenuBtns 3", "tap SkillReloadPop//btnOk"});
        CloseMessages();
        EXPECT_EQ(part->GetSkillChargeRemainTime() > 0, refused);
        ExpectSameAsServer();
    }
}

TEST_F(PartMenuTest, ASkillThatIsLoadedLateLeavesTheRepairOfItsPartAlone) {
    const int id = PartOfKind(SKILL_spot_attack)->dataParts->id_parts;
    server.Arrange([id](Captain& captain) {
        OwnPart& part = PartOf(captain, id);
        part.durability = 40;
        part.charged = captain.now + 3600;
    });
    // The game fetches the repairs and settles before replies are delayed, so that this answer is
    // no part of the race below.
    game->FetchRepairs();
    Settle();
    // The reply to the loading is held back until the repair has been ordered. When it comes in
    // late, it must not set the state back from repairing.
    Http::DelayReplies(1);
    PartOfKind(SKILL_spot_attack)->SkillFullCharge();
    ASSERT_TRUE(Repairs::Order(id));
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(PartOfKind(SKILL_spot_attack)->eState, EPartsState::repairing);
}

TEST_F(PartMenuTest, TwoRefusedChoicesLeaveASkillAsItWas) {
    const Shared<Parts> part = Select(SKILL_spot_attack)->dataParts;
    server.Refuse("do_change_use_skill.php", 31);
    Http::DelayReplies(1);
    // The second tap comes before the first refusal, so two changes are open at once. Taking them
    // back must end at the first value, 1, not at one in between.
    Do({"tap partsBottomMenuBtns 4", "tap partsBottomMenuBtns 4"});
    Http::DelayReplies(0);
    Settle();
    EXPECT_EQ(part->use_skill, 1);
}

TEST_F(PartMenuTest, ARepairThatTheServerDoesNotKnowIsAskedForOnce) {
    // The script may have been called while the screen was set up, so the difference is checked,
    // not the total.
    const int asked = server.Calls("sc_parts_repair.php");
    game->uiPartsBottomMenu->RepairParts(PartOfKind(PD_food)->dataParts);
    // Leaves time for a second request, which would show that the failed repair is asked for again
    // and again.
    Settle(30);
    EXPECT_EQ(server.Calls("sc_parts_repair.php"), asked + 1);
    Do({"see STRKEY#ERR#START#PARTS#REPAIR"});
}

TEST_F(PartMenuTest, ANameHasNoBlanksAndSixteenLettersAtMost) {
    const Shared<Parts> part = Select(PD_food)->dataParts;
    Play({"tap inputPartsName"});
    game->uiPartsSideInfo->inputPartsName->Set("");
    // Without its blank the first text has 7 letters. The 12 that follow would make 19, so the
    // last three are cut off and 7 + 9 = 16 remain.
    Play({"type Old oven", "type 0123456789AB", "see 16", "key Return"});
    EXPECT_EQ(part->parts_name, "Oldoven012345678");
    server.Arrange([&](Captain& captain) {
        EXPECT_EQ(std::ranges::find(captain.parts, part->id_parts, &OwnPart::id)->name, part->parts_name);
    });
}

TEST_F(PartMenuTest, RefusedNamesAreTakenBack) {
    const Shared<Parts> part = Select(PD_food)->dataParts;
    server.Refuse("do_change_info.php", 31, 13);
    Http::DelayReplies(5);
    // Both names are entered while replies are held back. When "Stove" is sent, "Oven" is still
    // unconfirmed, so undoing the second change must not bring back "Oven" but the empty name
    // before both.
    for (const char* name : {"type Oven", "type Stove"}) Do({"tap inputPartsName", name, "key Return", "sleep 0.1"});
    Http::DelayReplies(0);
    Settle();
    Do({"unseen Oven"});
    EXPECT_EQ(server.Calls("do_change_info.php"), 2);
    EXPECT_EQ(part->parts_name, "");
}

TEST_F(PartMenuTest, TheCentreAndTheHangarTellHowMuchOfTheirRoomIsTaken) {
    UIPartsDetailPanel& details = *game->uiPartsDetail;
    // The checks run inside Arrange because the expected numbers are worked out from the server's
    // own captain.
    server.Arrange([&](const Captain& captain) {
        for (const auto& [kind, taken] :
             {std::pair(Comandcenter, Population(captain, false)), {IC_hangar, CraftPopulation(captain, false)}}) {
            details.SetDetailPanel(PartOfKind(kind));
            // The separator belongs to the comparison: 3 taken fits "3 / 10" but not "35 / 40".
            EXPECT_THAT(details.gageObjects[0]->txtValue->text, testing::StartsWith(Concat(taken, " / ")));
        }
    });
}

TEST_F(PartMenuTest, EveryPartHasDetailsUnderItsOwnName) {
    UIPartsDetailPanel& details = *game->uiPartsDetail;
    for (const Ref<PartsController>& part : ships->myShip->listParts) {
        details.SetDetailPanel(part);
        details.SetItctStrgList();
        EXPECT_THAT(details.m_txt_detail_title->text, testing::EndsWith(Localized(part->generalLutParts->name)));
        // A gain is written as a signed number right before a closing tag, so this text would
        // announce a gain of nothing.
        for (const Ref<GageListChildObject>& row : details.skillPartsDetail->gageObjects)
            EXPECT_THAT(row->txtValue->text, testing::Not(testing::HasSubstr("+0<")));
    }
}

TEST_F(PartMenuTest, ASkillShowsWhatItsNextLevelSaves) {
    // Overwrites the delay in the row it was handed, so the expected texts rest on the test's
    // numbers and not on the table's.
    const auto level = [&](int number, int delay) {
        const Shared<GeneralLUTParts> row = www->GetGeneralParts(SKILL_nuclear, number);
        row->delay_time = delay;
        return row;
    };
    SkillPartsDetail& block = *game->uiPartsDetail->skillPartsDetail;
    // The saving is counted to the second row, 55 - 60 = -5, not to the third, which would give
    // -10.
    block.SetSkillPartsDetail(level(1, 60), level(2, 55), level(3, 50), false);
    EXPECT_EQ(block.gageObjects[1]->txtValue->text, "60<color=#00DF18FF>-5</color> s");
    // With two rows no saving is shown, though 50 is less than 60, and the coloured text of the
    // call before must be gone.
    block.SetSkillPartsDetail(level(1, 60), level(3, 50));
    EXPECT_EQ(block.gageObjects[1]->txtValue->text, "60 s");
}

}  // namespace
